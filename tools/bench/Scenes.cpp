/*
 * Makes the pictures and scenes that the measurements draw, all computed from indices so that
 * every run gets the same. Most scenes start from floorScene() and add sprites, clipped sprites or
 * a layout with changing labels; actionsScene() has nothing but moving nodes. Places, pixels and
 * images are shared with the bare OpenGL loop, so both draw the same quads. Textures and the
 * layout's files are made at first use and then kept.
 */
#include "Scenes.h"

#include <cmath>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/layout/Layout.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Action.h"
#include "engine/scene/Label.h"
#include "engine/scene/Sprite.h"

using namespace engine;

namespace {

constexpr int sheetSide = 1024;

// Both sheets hold the same picture but are separate textures, so going from one to the other is a
// real change of texture.
Ref<Texture> sheet(int index) {
    static Ref<Texture> sheets[2];
    if (!sheets[index]) sheets[index] = Texture::fromSource(sheetImage);
    return sheets[index];
}

// The way runs from -60 to 60 across and from -40 to 40 upwards: index 10 gives (3 - 3) * 20 = 0
// and (0 - 2) * 20 = -40. The second move undoes the first, so nodes never wander off.
Ref<Action> wander(int index) {
    const Vec2 way{static_cast<float>(index % 7 - 3) * 20, static_cast<float>(index % 5 - 2) * 20};
    return repeatForever(sequence({moveBy(1, way), moveBy(1, way * -1)}));
}

Ref<Sprite> wanderer(int index, int sheetIndex) {
    auto sprite = Sprite::fromTexture(sheet(sheetIndex), spritePixels(index));
    sprite->setPosition(spritePlace(index));
    sprite->run(wander(index));
    return sprite;
}

// Shows its child through a window of its own.
struct Opening : Node {
    void visit(Renderer& renderer, const Transform& toWorld) override {
        // The clip is given in the world's coordinates, so the node's own transform is applied
        // too. It must be popped after the children, or it would also cut what is drawn next.
        renderer.pushClip((toWorld * toParent()).apply(Rect{0, 0, contentSize().width, contentSize().height}));
        Node::visit(renderer, toWorld);
        renderer.popClip();
    }
};

// Gives every collected label a new text on each tick, so none can keep its old one. The labels'
// numbers are 1001 apart: at count 2 the second shows 74 + 1001 = 1075.
struct Counter : Node {
    std::vector<Ref<Label>> labels;
    int count = 0;
    void tick(float) {
        ++count;
        for (std::size_t i = 0; i < labels.size(); ++i)
            labels[i]->setText(std::to_string(count * 37 + static_cast<int>(i) * 1001));
    }
};

}  // namespace

// Scatters the sprites without random numbers, x from 18 to 1117 and y from 20 to 619. Index 6
// gives 1158 % 1100 + 18 = 76 and 582 + 20 = 602.
Vec2 spritePlace(int index) {
    return {static_cast<float>(index * 193 % 1100 + 18), static_cast<float>(index * 97 % 600 + 20)};
}

// Walks the sheet's cells row by row and starts again at the first cell after the last.
Rect spritePixels(int index) {
    const int perRow = sheetSide / static_cast<int>(spriteSide);
    return {static_cast<float>(index % perRow) * spriteSide, static_cast<float>(index / perRow % perRow) * spriteSide,
            spriteSide, spriteSide};
}

// Round pictures with soft edges, as figures and icons are.
Image sheetImage() {
    Image image{sheetSide, sheetSide, Image::Pixels(sheetSide * sheetSide * 4)};
    const int side = static_cast<int>(spriteSide);
    for (int y = 0; y < sheetSide; ++y)
        for (int x = 0; x < sheetSide; ++x) {
            const float dx = static_cast<float>(x % side) - spriteSide / 2,
                        dy = static_cast<float>(y % side) - spriteSide / 2;
            // Full inside the circle and falling to 0 over the last 4 pixels before its edge: 2
            // pixels inside, it is 0.5.
            const float light = std::clamp((spriteSide / 2 - std::hypot(dx, dy)) / 4, 0.0f, 1.0f);
            std::uint8_t* pixel = &image.pixels[static_cast<std::size_t>(y * sheetSide + x) * 4];
            // The alpha is multiplied by the light like the colors, which makes them
            // premultiplied. The cell's column and row set red and green, so the cells differ.
            for (const int part : {x / side * 12, y / side * 12, 128, 255})
                *pixel++ = static_cast<std::uint8_t>(static_cast<float>(part) * light);
        }
    return image;
}

Image backgroundImage() {
    Image image{1136, 640, {}};
    // The largest values are 1135 / 5 = 227 and 639 / 3 = 213, so all parts fit into a byte.
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            for (const int part : {x / 5, y / 3, (x ^ y) & 255, 255})
                image.pixels.push_back(static_cast<std::uint8_t>(part));
    return image;
}

// All floors share one texture; the sprite's position is the middle of 1136 by 640.
Ref<Scene> floorScene(std::uint8_t opacity) {
    static Ref<Texture> background;
    if (!background) background = Texture::fromSource(backgroundImage);
    auto scene = Scene::create();
    auto sprite = Sprite::fromTexture(background);
    sprite->setPosition(568, 320);
    sprite->setOpacity(opacity);
    scene->add(sprite);
    return scene;
}

Ref<Scene> oneSheetScene() {
    auto scene = floorScene();
    for (int i = 0; i < spriteCount; ++i) scene->add(wanderer(i, 0));
    return scene;
}

// Makes neighbours differ in how they are drawn. Of every four sprites, the first two use one
// sheet and the others the second; the second sprite is also additive and the fourth is clipped.
Ref<Scene> changingScene() {
    auto scene = floorScene();
    for (int i = 0; i < spriteCount; ++i) {
        auto sprite = wanderer(i, i / 2 % 2);
        if (i % 4 == 1) sprite->setBlend(additive);
        if (i % 4 != 3) {
            scene->add(sprite);
            continue;
        }
        auto opening = make<Opening>();
        opening->setContentSize({spriteSide, spriteSide});
        // The opening is moved back by a third of the side and its sprite forward by as much, so
        // together they come to spritePlace(i).
        opening->setPosition(spritePlace(i) - Vec2{spriteSide / 3, spriteSide / 3});
        // The opening takes over the wandering; otherwise the sprite would also move inside its
        // window.
        sprite->stopActions();
        sprite->setRotation(10);  // clipped upright pictures need no change
        sprite->setPosition(spriteSide / 3, spriteSide / 3);
        opening->add(sprite);
        opening->run(wander(i));
        scene->add(opening);
    }
    return scene;
}

Ref<Scene> screenScene(int changingLabels) {
    auto scene = floorScene();
    const auto layout = readLayout(layoutFile());
    // Without a layout the scene is just the floor.
    if (!layout) return scene;
    scene->add(layout);
    auto counter = make<Counter>();
    scene->add(counter);
    // Takes itself as an argument because a lambda can't name itself. It walks parents before
    // children and stops collecting at changingLabels; the layout has 8 * 5 = 40 labels, so a
    // larger number changes no more than those.
    const auto collect = [&](const auto& self, Node& node) -> void {
        if (auto* label = dynamic_cast<Label*>(&node);
            label && static_cast<int>(counter->labels.size()) < changingLabels)
            counter->labels.emplace_back(label);
        for (const auto& child : node.children()) self(self, *child);
    };
    collect(collect, *layout);
    if (changingLabels > 0) counter->schedule(&Counter::tick);
    return scene;
}

// A root with 8 cards, each of 6 pictures, 5 outlined texts and 6 nodes that only hold or take touches.
std::string layoutFile() {
    const std::string folder = Files::writableFolder(), name = "bench.ccbi";
    static bool written = false;
    // Only the first call writes the files; later ones just return the name.
    if (std::exchange(written, true)) return name;
    std::string frames;
    // The cards use frames up to b97, 7 * 12 + 5 + 8, so 120 are enough.
    for (int i = 0; i < 120; ++i) {
        const Rect pixels = spritePixels(i);
        frames += format("<key>b%d</key><dict><key>frame</key><string>{{%g,%g},{%g,%g}}</string></dict>", i,
                         static_cast<double>(pixels.x), static_cast<double>(pixels.y),
                         static_cast<double>(pixels.width), static_cast<double>(pixels.height));
    }
    Files::write("bench.plist", "<plist><dict><key>frames</key><dict>" + frames + "</dict></dict></plist>");
    sheetImage().write(folder + "bench.png");

    static const char* texts[] = {"诸葛亮", "Lv.%d", "生命 %d", "%d/300", "仙品阁"};
    std::string nodes;
    for (int card = 0; card < 8; ++card) {
        // Four cards in a row: card 5 is at 160 + 270 = 430 and 170 + 290 = 460.
        nodes += format("{\"slice\":\"b%d\",\"size\":[220,250],\"at\":[%d,%d],\"children\":[", card,
                        160 + 270 * (card % 4), 170 + 290 * (card / 4));
        for (int i = 0; i < 6; ++i)
            nodes += format("{\"sprite\":\"b%d\",\"at\":[%d,%d]},", card * 12 + i + 8, 40 + 70 * (i % 3),
                            60 + 120 * (i / 3));
        for (int i = 0; i < 5; ++i) {
            std::string text = texts[i];
            // Puts a number in place of the mark, so that cards show different texts: card 2 turns
            // "Lv.%d" into "Lv.35", from 2 * 17 + 1.
            if (const auto number = text.find("%d"); number != std::string::npos)
                text.replace(number, 2, std::to_string(card * 17 + i));
            nodes += format("{\"label\":\"%s\",\"fontSize\":20,\"outline\":[2,\"#402010\"],\"at\":[110,%d]},",
                            text.c_str(), 30 + 45 * i);
        }
        for (int i = 0; i < 6; ++i) nodes += "{\"node\":[]},";
        // Each child ends with a comma; the last one is turned into the bracket that closes the
        // list. The same is done for the layer below.
        nodes.back() = ']';
        nodes += "},";
    }
    for (int i = 0; i < 5; ++i) nodes += "{\"node\":[]},";
    nodes.back() = ']';
    Files::write(name, "{\"sheets\":[\"bench.plist\"],\"layer\":[" + nodes + "}");
    Files::forgetPaths();
    return name;
}

// The nodes have no picture and there is no floor, so the actions and the walk through the nodes
// are what remains to be measured.
Ref<Scene> actionsScene(int nodes) {
    auto scene = Scene::create();
    for (int i = 0; i < nodes; ++i) {
        auto node = Node::create();
        node->run(wander(i));
        scene->add(node);
    }
    return scene;
}
