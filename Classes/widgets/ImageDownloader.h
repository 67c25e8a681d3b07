#pragma once

#include "Classes/widgets/Common.h"
#include "engine/base/Http.h"

// Fetches pictures that the server names by a web address into the writable folder, and shows them.
class ImageDownloader : public Object {
public:
    static ImageDownloader& getInstance();

    // The picture stands unscaled at the layer's lower left corner once it has come. When nothing comes, the layer
    // stays empty and the file as it was. Without a layer it only saves the file.
    void SendHttpRequest(const std::string& url, Ref<Node> layer, const std::string& fileName);

private:
    void HttpRequestComplete(HttpRequest* request, const HttpResponse& response);
};

// An awaited picture and its placeholder.
struct imgstruct : Object {
    std::string imageName;
    std::string observerName;
    Ref<Node> layer;
    bool option = false;
};

// Puts pictures into placeholders when it is told that they are there.
class ImageNotificationCenter : public Object {
public:
    static ImageNotificationCenter& getInstance();

    // Answers the name to post: "0", "1", "2" ... The picture is then scaled to the layer's width.
    std::string addObserver(const std::string& imageName, Ref<Node> layer, bool option);
    void removeObserver(const std::string& name) { _notices.remove(this, name); }
    void postNotification(const std::string& name, Object* object = nullptr) { _notices.post(name, object); }

    // Of a file in the writable folder: "activity_sample.png" when it is no picture, null when it isn't there.
    static Ref<Sprite> getSpriteFromWriteablePath(const std::string& fileName);

private:
    void imageLoaded(Object* record);

    Notices _notices;
    int _count = 0;
};
