#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <ostream>

#include "engine/engine.h"
#include "engine/platform/Application.h"

namespace engine {

inline void PrintTo(const Color4& color, std::ostream* out) {
    *out << '(' << +color.r << ' ' << +color.g << ' ' << +color.b << ' ' << +color.a << ')';
}

}  // namespace engine

using namespace engine;

constexpr Color4 black{0, 0, 0, 255}, white{255, 255, 255, 255}, red{255, 0, 0, 255}, green{0, 255, 0, 255},
    blue{0, 0, 255, 255}, clear{0, 0, 0, 0};

inline Image plain(int width, int height, Color4 color) {
    Image image{width, height, {}};
    for (int i = 0; i < width * height; ++i)
        image.pixels.insert(image.pixels.end(), {color.r, color.g, color.b, color.a});
    return image;
}

inline void paint(Image& image, int x, int y, int width, int height, Color4 color) {
    for (int line = y; line < y + height; ++line)
        for (int column = x; column < x + width; ++column)
            std::memcpy(&image.pixels[static_cast<std::size_t>(line * image.width + column) * 4], &color, 4);
}

// Red upper left, green upper right, blue lower left, white lower right.
inline Image quarters(int side) {
    Image image = plain(side, side, red);
    paint(image, side / 2, 0, side / 2, side / 2, green);
    paint(image, 0, side / 2, side / 2, side / 2, blue);
    paint(image, side / 2, side / 2, side / 2, side / 2, white);
    return image;
}

// Its own folder for files, the log's lines, and nothing left over from the test before.
class FilesTest : public testing::Test {
protected:
    FilesTest() {
        std::filesystem::create_directories(folder);
        Files::setSearchFolders({folder});
        setLogHook([this](const std::string& line) { lines.push_back(line); });
    }
    ~FilesTest() override {
        setLogHook(nullptr);
        Stage::get().reset();
        FrameCache::clear();
        TextureCache::removeUnused();
        std::filesystem::remove_all(folder);
    }
    void write(const std::string& name, const std::string& text) {
        std::ofstream(folder + name) << text;
        Files::forgetPaths();
    }
    void write(const std::string& name, const Image& image) {
        image.write(folder + name);
        Files::forgetPaths();
    }
    // A sheet over "sheet.png": the frames' dictionaries, without the outermost tags.
    void writeSheet(const std::string& name, const std::string& frames, const std::string& texture = "sheet.png") {
        write(name, "<plist><dict><key>frames</key><dict>" + frames + "</dict><key>metadata</key><dict>" +
                        "<key>textureFileName</key><string>" + texture + "</string></dict></dict></plist>");
    }
    int linesWith(const std::string& text) const {
        return static_cast<int>(std::count_if(
            lines.begin(), lines.end(), [&](const std::string& line) { return line.find(text) != std::string::npos; }));
    }

    // Several checkouts may be tested at once.
    const std::string folder = testing::TempDir() + "render-" + std::to_string(getpid()) + "-" +
                               testing::UnitTest::GetInstance()->current_test_info()->name() + "/";
    std::vector<std::string> lines;
};

// A real drawing context off screen, one pixel for each point, and an empty scene on show.
class ScreenTest : public FilesTest {
protected:
    void SetUp() override { open(1136, 640); }
    void TearDown() override {
        Stage::get().reset();
        scene = nullptr;
        Window::close();
    }
    void open(int width, int height) {
        Window::close();
        ASSERT_TRUE(Window::open({.width = width, .height = height, .offscreen = true}));
        Stage::get().show(scene = Scene::create());
    }
    const RenderStats& draw(float seconds = 0) {
        Window::step(seconds);
        picture = Renderer::get().readScreen();
        return Renderer::get().lastFrame();
    }
    // Of the frame drawn last, in pixels from the lower left.
    Color4 at(int x, int y) const {
        Color4 color;
        std::memcpy(&color, &picture.pixels[static_cast<std::size_t>((picture.height - 1 - y) * picture.width + x) * 4],
                    4);
        return color;
    }
    static bool near(Color4 a, Color4 b, int slack = 2) {
        return std::abs(a.r - b.r) <= slack && std::abs(a.g - b.g) <= slack && std::abs(a.b - b.b) <= slack;
    }
    Ref<Sprite> show(const Image& image, Vec2 position) {
        auto sprite = Sprite::fromTexture(Texture::fromImage(image));
        sprite->setPosition(position);
        scene->add(sprite);
        return sprite;
    }

    Ref<Scene> scene;
    Image picture;
};
