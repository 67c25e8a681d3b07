#include <GLES2/gl2.h>
#include <png.h>

#include <algorithm>
#include <chrono>

#include "engine/base/Files.h"
#include "engine/platform/Measures.h"
#include "engine/platform/Play.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

double clockTime() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

template <class F>
double cost(double (*now)(), F&& work) {
    const double start = now();
    work();
    return now() - start;
}

template <class F>
double median(double (*now)(), F&& work) {
    std::vector<double> costs(31);
    for (double& one : costs) one = cost(now, work);
    std::nth_element(costs.begin(), costs.begin() + 15, costs.end());
    return costs[15];
}

Image background() {
    const Size window = Stage::get().windowSize();
    Image image{static_cast<int>(window.width), static_cast<int>(window.height), {}};
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            for (const int part : {x / 5, y / 3, (x ^ y) & 255, 255})
                image.pixels.push_back(static_cast<std::uint8_t>(part));
    return image;
}

void draw(const std::function<void(Renderer&)>& picture) {
    Renderer& renderer = Renderer::get();
    renderer.drawAnew();
    renderer.beginFrame();
    picture(renderer);
    renderer.endFrame();
}

void drawFloor(const SpriteFrame& ground) {
    const Size window = Stage::get().windowSize();
    // Mixed with what lies below, as most pictures are: an opaque one is drawn more cheaply.
    draw([&](Renderer& renderer) {
        renderer.picture(ground, {0, 0, window.width, window.height}, {}, {.opacity = 254});
    });
}

}  // namespace

float Play::floors() {
    const auto ground = SpriteFrame::create(Texture::fromImage(background()));
    // Whatever else the machine does only adds to the time: the quickest of many frames tells.
    double floor = 1e9, picture = 1e9;
    for (int round = 0; round < 60; ++round) {
        floor = std::min(floor, cost(clockTime, [&] {
                             drawFloor(*ground);
                             glFinish();
                         }));
        picture = std::min(picture, cost(clockTime, [] {
                               draw([](Renderer& renderer) { Stage::get().draw(renderer); });
                               glFinish();
                           }));
    }
    return static_cast<float>(picture / floor);
}

double measures::floorToOpen() {
    const std::string file = Files::writableFolder() + "floor.png";
    background().writePng(file);
    // By the library alone: what makes the game's own way slower mustn't raise the floor, too.
    std::vector<std::uint8_t> pixels;
    return median(ownTime, [&] {
        png_image png{};
        png.version = PNG_IMAGE_VERSION;
        if (!png_image_begin_read_from_file(&png, file.c_str())) return;
        png.format = PNG_FORMAT_RGBA;
        pixels.resize(PNG_IMAGE_SIZE(png));
        png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr);
    });
}

double measures::floorToDraw() {
    const auto ground = SpriteFrame::create(Texture::fromImage(background()));
    return median(processorTime, [&] {
        drawFloor(*ground);
        glFinish();
    });
}

}  // namespace engine
