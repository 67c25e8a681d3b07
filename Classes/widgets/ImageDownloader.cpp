#include "Classes/widgets/ImageDownloader.h"

#include <filesystem>

#include "engine/base/WholeFile.h"

// ---- Download

ImageDownloader& ImageDownloader::getInstance() {
    static const auto instance = make<ImageDownloader>();
    return *instance;
}

void ImageDownloader::SendHttpRequest(const std::string& url, Ref<Node> layer, const std::string& fileName) {
    const auto record = make<imgstruct>();
    record->imageName = fileName;
    record->layer = layer;
    if (layer) record->observerName = ImageNotificationCenter::getInstance().addObserver(fileName, layer, false);

    const auto request = make<HttpRequest>();
    request->url = url;
    request->tag = "GET IMAGE";
    request->data = record;
    request->done = {this, &ImageDownloader::HttpRequestComplete};
    request->inBackground = true;
    Http::send(request.get());
}

void ImageDownloader::HttpRequestComplete(HttpRequest* request, const HttpResponse& response) {
    const Ref<imgstruct> record = cast<imgstruct>(request->data);
    if (!record) return;
    if (record->layer) ImageNotificationCenter::getInstance().removeObserver(record->observerName);
    if (!response.ok || !Files::write(record->imageName, response.body) || !record->layer) return;
    if (const auto sprite = ImageNotificationCenter::getSpriteFromWriteablePath(record->imageName))
        record->layer->add(sprite);
}

// ---- Placeholders

ImageNotificationCenter& ImageNotificationCenter::getInstance() {
    static const auto instance = make<ImageNotificationCenter>();
    return *instance;
}

std::string ImageNotificationCenter::addObserver(const std::string& imageName, Ref<Node> layer, bool option) {
    const auto record = make<imgstruct>();
    record->imageName = imageName;
    record->observerName = std::to_string(_count++);
    record->layer = std::move(layer);
    record->option = option;
    _notices.observe(record->observerName, {this, &ImageNotificationCenter::imageLoaded}, record);
    return record->observerName;
}

void ImageNotificationCenter::imageLoaded(Object* object) {
    const Ref<imgstruct> record(dynamic_cast<imgstruct*>(object));
    if (!record) return;
    log("imageLoaded success,imageName:%s", record->imageName.c_str());
    removeObserver(record->observerName);
    const auto sprite = getSpriteFromWriteablePath(record->imageName);
    if (!sprite || !record->layer || sprite->contentSize().width <= 0) return;
    sprite->setScale(record->layer->contentSize().width / sprite->contentSize().width);
    record->layer->add(sprite);
}

Ref<Sprite> ImageNotificationCenter::getSpriteFromWriteablePath(const std::string& fileName) {
    const std::string path = Files::writableFolder() + fileName;
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) return nullptr;
    Ref<Sprite> sprite = Sprite::fromTexture(Texture::fromBytes(readWhole(path)));
    if (!sprite) sprite = Sprite::fromFile("activity_sample.png");
    if (sprite) sprite->setAnchor({0, 0});
    return sprite;
}
