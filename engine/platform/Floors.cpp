#include <GLES2/gl2.h>

#include <chrono>

#include "engine/platform/Play.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

double milliseconds(const std::function<void(Renderer&)>& draw) {
    Renderer& renderer = Renderer::get();
    const auto start = std::chrono::steady_clock::now();
    renderer.drawAnew();
    renderer.beginFrame();
    draw(renderer);
    renderer.endFrame();
    glFinish();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

float Play::floors() {
    const Size window = Stage::get().windowSize();
    const auto width = static_cast<int>(window.width), height = static_cast<int>(window.height);
    Image image{width, height, {}};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (const int part : {x / 5, y / 3, (x ^ y) & 255, 255})
                image.pixels.push_back(static_cast<std::uint8_t>(part));
    const auto ground = SpriteFrame::create(Texture::fromImage(std::move(image)));
    // Mixed with what lies below, as most pictures are: an opaque one is drawn more cheaply.
    const auto drawFloor = [&](Renderer& renderer) {
        renderer.picture(*ground, {0, 0, window.width, window.height}, {}, {.opacity = 254});
    };
    const auto drawStage = [](Renderer& renderer) { Stage::get().draw(renderer); };
    // Whatever else the machine does only adds to the time: the quickest of many frames tells.
    double floor = 1e9, picture = 1e9;
    for (int round = 0; round < 60; ++round) {
        floor = std::min(floor, milliseconds(drawFloor));
        picture = std::min(picture, milliseconds(drawStage));
    }
    return static_cast<float>(picture / floor);
}

}  // namespace engine
