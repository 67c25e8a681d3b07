#include <thread>

#include "../net_http/HttpServer.h"
#include "Classes/widgets/ImageDownloader.h"
#include "Widgets.h"
#include "engine/base/WholeFile.h"

namespace {

class Downloads : public Widgets {
protected:
    // A picture that is as wide as its name says.
    static std::string pictureOf(int width) {
        Image image{width, 2, Image::Pixels(std::size_t(width) * 8, 255)};
        const std::string path = testing::TempDir() + "download-" + std::to_string(getpid()) + ".png";
        image.write(path);
        std::string bytes = readWhole(path);
        std::remove(path.c_str());
        return bytes;
    }
    static bool until(const std::function<bool()>& condition) {
        for (int i = 0; i < 10000 && !condition(); ++i) {
            Play::run(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
};

TEST_F(Downloads, EachPictureFindsItsPlace) {
    HttpServer server;
    server.http.Get(R"(/picture/(\d+))", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(pictureOf(std::stoi(request.matches[1])), "image/png");
    });
    server.http.Get("/page", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("<html>", "text/html");
    });
    server.start();

    struct Place {
        const char* path;
        float width;  // 0: stays empty
        Ref<Node> node = Node::create();
    };
    std::vector<Place> places{{"/picture/30", 30}, {"/missing", 0}, {"/picture/50", 50}, {"/page", 624}};
    auto& downloader = ImageDownloader::getInstance();
    for (std::size_t i = 0; i < places.size(); ++i)
        downloader.SendHttpRequest(server.url + places[i].path, places[i].node, format("show%d.png", int(i)));
    downloader.SendHttpRequest(server.url + "/picture/70", nullptr, "alone.png");
    ASSERT_TRUE(until([] { return Files::exists("alone.png"); }));
    for (const Place& place : places) {
        const Node* picture = place.node->childAt(0);
        EXPECT_EQ(picture ? picture->contentSize().width : 0, place.width) << place.path;
    }
    EXPECT_FALSE(Files::exists("show1.png"));
}

TEST_F(Downloads, ANoticeFitsThePictureIntoItsPlace) {
    auto& center = ImageNotificationCenter::getInstance();
    ASSERT_TRUE(Files::write("fit.png", pictureOf(40)));
    const auto place = Node::create();
    place->setContentSize({100, 50});
    const std::string name = center.addObserver("fit.png", place, false);
    center.postNotification(name);
    center.postNotification(name);
    ASSERT_EQ(place->children().size(), 1u) << "a picture comes once";
    EXPECT_EQ(place->childAt(0)->scaleX(), 2.5f);
    center.postNotification(center.addObserver("nowhere.png", place, false));
    EXPECT_EQ(place->children().size(), 1u);
}

}  // namespace
