/*
 * Measures drawing and opening against a floor, the cost of one picture that fills the window.
 * Each measurement goes through medians, which runs its works in turn and times them by the clock
 * it is given. Play::floors answers how many such floors the stage's picture costs, while the
 * functions in measures answer a floor in the clock's own unit.
 */
#include <GLES2/gl2.h>
#include <png.h>

#include <algorithm>
#include <array>

#include "engine/base/Files.h"
#include "engine/platform/Measures.h"
#include "engine/platform/Play.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

// Of what works take by turns, so that whatever else the machine does slows them alike.
template <class... F>
std::array<double, sizeof...(F)> medians(double (*now)(), F&&... works) {
    constexpr std::size_t rounds = 31;
    std::array<std::array<double, rounds>, sizeof...(F)> costs;
    for (std::size_t round = 0; round < rounds; ++round) {
        // The fold below runs the works from left to right, so index ties each cost to its work's
        // place in the list.
        std::size_t index = 0;
        const auto measure = [&](auto& work) {
            const double start = now();
            work();
            costs[index++][round] = now() - start;
        };
        (measure(works), ...);
    }
    std::array<double, sizeof...(F)> middles;
    for (std::size_t i = 0; i < costs.size(); ++i) {
        // Of 31 sorted costs the one at index 15 is the middle. A few slow rounds don't move it,
        // as they would an average.
        std::nth_element(costs[i].begin(), costs[i].begin() + rounds / 2, costs[i].end());
        middles[i] = costs[i][rounds / 2];
    }
    return middles;
}

Image background() {
    const Size window = Stage::get().windowSize();
    Image image{static_cast<int>(window.width), static_cast<int>(window.height), {}};
    // Four bytes a pixel: at x = 10, y = 6 they are 2, 2, 12 and 255.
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
    // Both works end in glFinish, which waits until the drawing is done; otherwise one's drawing
    // could fall into the other's time.
    const auto [floor, picture] = medians(
        measures::processorTime,
        [&] {
            drawFloor(*ground);
            glFinish();
        },
        [] {
            draw([](Renderer& renderer) { Stage::get().draw(renderer); });
            glFinish();
        });
    return static_cast<float>(picture / floor);
}

double measures::floorToOpen() {
    const std::string file = Files::writableFolder() + "floor.png";
    background().write(file);
    // By the library alone: what makes the game's own way slower mustn't raise the floor, too.
    std::vector<std::uint8_t> pixels;
    return medians(ownTime, [&] {
        png_image png{};
        png.version = PNG_IMAGE_VERSION;
        if (!png_image_begin_read_from_file(&png, file.c_str())) return;
        // Set after the header is read, because that fills in the file's own format. It decides
        // the size: 1136 by 640 pixels take 2908160 bytes.
        png.format = PNG_FORMAT_RGBA;
        pixels.resize(PNG_IMAGE_SIZE(png));
        png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr);
    })[0];
}

double measures::floorToDraw() {
    const auto ground = SpriteFrame::create(Texture::fromImage(background()));
    return medians(processorTime, [&] {
        drawFloor(*ground);
        glFinish();
    })[0];
}

}  // namespace engine
