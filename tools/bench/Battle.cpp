/*
 * Builds the battlefield that both public scenes share: ground, scenery, and three rows of six
 * heroes with shadow and life bar. Each hero is put together from his plist, whose decorations get
 * their own endless actions. For the hit battle the right army takes the best quality, and
 * strike() adds a spell, rising digits and a shaking role. Missing ground, shadow or hero pictures
 * make the whole scene null, while missing scenery is just left out.
 */
#include "Battle.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Plist.h"
#include "engine/scene/Action.h"
#include "engine/scene/Label.h"
#include "engine/scene/Sprite.h"

using namespace engine;

namespace {

constexpr int best = 5;  // of the qualities from 1
// One for each of the 18 places, row by row; the first three of every six stand on the left.
constexpr int heroes[] = {1, 101, 201, 301, 401, 501, 12, 112, 212, 312, 412, 512, 24, 124, 224, 324, 406, 506};

// Type 0 names a single frame; any other type names a plist, of which the first frame is taken. A
// null result makes figure() skip the decoration.
Ref<Sprite> picture(const Plist& decoration) {
    const std::string& name = decoration["sprit"].text();
    if (decoration["spritType"].integer() == 0) return Sprite::fromFrameName(name);
    const auto frames = FrameCache::framesOf(name + ".plist");
    return frames.empty() ? nullptr : Sprite::fromFrame(frames.front());
}

// The lowest byte comes first: 0xFF8000 gives 0, 128, 255.
Color unpack(int color) {
    const auto part = [color](int shift) { return static_cast<std::uint8_t>(color >> shift & 255); };
    return {part(0), part(8), part(16)};
}

float number(const Plist& values, const char* key) {
    return static_cast<float>(values[key].real());
}

// Types 1 to 4 read value1 as the duration and value2 as the target; any other type plays
// pictures.
Ref<Action> step(const Plist& values) {
    const float seconds = number(values, "value1"), target = number(values, "value2");
    switch (values["type"].integer()) {
        case 1:
            return fadeTo(seconds, static_cast<std::uint8_t>(target));
        case 2:
            // The color has passed through a float, which holds whole numbers of 24 bits exactly.
            return tintTo(seconds, unpack(static_cast<int>(target)));
        case 3:
            return scaleTo(seconds / 2, target / 2);
        case 4:
            return rotateTo(seconds, target);
        default: {
            // The sheet has to be in the cache before its frames are looked up by name.
            FrameCache::addSheet(values["filename"].text() + ".plist");
            PictureSequence pictures;
            for (const Plist& name : values["imagenames"].items())
                pictures.frames.push_back(FrameCache::find(name.text()));
            return play(pictures);
        }
    }
}

// A hero of the given quality, as his file describes him.
Ref<Node> figure(int hero, int quality) {
    const auto file = Plist::load(format("role_%d.plist", hero));
    auto body = Sprite::fromFile(format("animation_avatar_%d.png", hero));
    if (!file || !body) return nullptr;
    auto figure = Node::create();
    figure->add(body, (*file)["roleZ"].integer());
    // Qualities count from 1 but the lists from type0, so quality 5 reads type4.
    for (const Plist& values : (*file)[format("type%d", quality - 1)].items()) {
        const auto decoration = picture(values);
        if (!decoration) continue;
        decoration->setAnchor({number(values, "ax"), number(values, "ay")});
        // Positions and scales from the file are halved here, as the target of a scaling step is:
        // an x of 80 becomes 40.
        decoration->setPosition(number(values, "x") / 2, number(values, "y") / 2);
        decoration->setScale(number(values, "scale") / 2);
        decoration->setColor(unpack(values["color"].integer()));
        decoration->setOpacity(static_cast<std::uint8_t>(number(values, "alpha")));
        decoration->setBlend({static_cast<std::uint16_t>(values["src"].integer(1)),
                              static_cast<std::uint16_t>(values["dst"].integer(1))});
        // Each list becomes a sequence of its own, so fading, tinting, scaling, turning and
        // pictures run side by side. An empty list has nothing to repeat and is skipped.
        for (const char* list : {"actionalphas", "actioncolors", "actionsizes", "actionrotates", "actionframes"}) {
            std::vector<Ref<Action>> steps;
            for (const Plist& one : values[list].items()) steps.push_back(step(one));
            if (!steps.empty()) decoration->run(repeatForever(sequence(std::move(steps))));
        }
        figure->add(decoration, values["zOrder"].integer());
    }
    return figure;
}

// Returns a node even if pictures are missing, so the caller can place it without asking.
Ref<Node> lifeBar(int hero) {
    // Leaves out a child that couldn't be made, such as the icon at the end.
    const auto put = [](Node& parent, const Ref<Node>& child, Vec2 place) {
        if (!child) return;
        child->setPosition(place);
        parent.add(child);
    };
    auto bar = Node::create();
    const auto ground = Sprite::fromFrameName("hp_ground.png"), life = Sprite::fromFrameName("hp_progress.png"),
               plate = Sprite::fromFrameName("hp_lable_ground.png");
    if (!ground || !life || !plate) return bar;
    // With its anchor in the lower left corner, the life lies on the ground from corner to corner.
    life->setAnchor({0, 0});
    put(*ground, life, {});
    put(*bar, ground, {30, -30});
    const auto text = BitmapLabel::create(format("%d / %d", 700 + hero, 700 + hero), "common.fnt");
    text->setScale(0.3f);
    put(*plate, text, {15, 2});
    put(*bar, plate, {30, -20});
    // The remainder picks one of four icons: hero 101 gives 1, and so icon 2.
    put(*bar, Sprite::fromFrameName(format("hero_occupation_%d.png", hero % 4 + 1)), {-20, -30});
    return bar;
}

// The anchor is the middle of the lower edge, so feet is the point where the picture touches the
// ground.
void stand(Node& field, const std::string& file, Vec2 feet) {
    const auto sprite = Sprite::fromFile(file);
    if (!sprite) return;
    sprite->setAnchor({0.5f, 0});
    sprite->setPosition(feet);
    field.add(sprite);
}

// What a spell leaves on one of those it reaches, again and again.
void strike(Node& field, Node& role, int index) {
    auto pictures = PictureSequence{FrameCache::framesOf(index % 2 ? "fx_fire.plist" : "fx_thunder.plist"), 0.07f};
    if (pictures.frames.empty()) return;
    auto spell = Sprite::fromFrame(pictures.frames.front());
    spell->setAnchor({0.5f, 0.33f});
    // Spell and digits are children of the field, not of the role, so they don't shake with it.
    // They copy its position once, which must therefore be set before strike() is called.
    spell->setPosition(role.position());
    spell->run(repeatForever(play(std::move(pictures))));
    field.add(spell, 2);

    auto damage = DigitLabel::create(format("%d", 1234 + index * 37), "critNO.png", 77, 90, '.');
    damage->setAnchor({0.5f, 0.5f});
    damage->setScale(0.7f);
    damage->setPosition(role.position() + Vec2{0, 50});
    // The second move takes no time: the digits jump back and rise again from the same height.
    damage->run(repeatForever(sequence({moveBy(0.3f, {0, 20}), moveBy(0, {0, -20})})));
    field.add(damage, 1);

    // Turning takes 0.1 + 0.15 seconds and swaying 0.1 + 0.1 + 0.05, so both repeat every 0.25
    // seconds and stay in step. Each ends where it began, so the role doesn't drift.
    role.run(repeatForever(sequence({rotateTo(0.1f, 30), rotateTo(0.15f, 0)})));
    role.run(repeatForever(sequence({moveBy(0.1f, {20, 0}), moveBy(0.1f, {-20, 0}), wait(0.05f)})));
}

Ref<Scene> battle(bool isHit) {
    // Asks for one of the game's own files first, to give up before anything is built.
    if (!Files::exists("role_1.plist")) return nullptr;
    auto scene = Scene::create();
    auto field = Node::create();
    field->setPosition(0, -70);
    scene->add(field);
    for (int half = 0; half < 2; ++half) {
        const auto ground = Sprite::fromFile(half ? "bg_1b.jpg" : "bg_1a.jpg");
        if (!ground) return nullptr;
        ground->setAnchor({0, 0});
        ground->setPosition(896.0f * static_cast<float>(half), 0);
        field->add(ground);
    }
    for (const auto& [file, x, y] : {std::tuple{"gate", 880, 474},
                                     {"pine", 150, 480},
                                     {"rock", 330, 496},
                                     {"lamp", 640, 480},
                                     {"lamp", 1120, 480},
                                     {"pine", 70, 220}})
        stand(*field, format("deco_%s.png", file), {static_cast<float>(x), static_cast<float>(y)});

    // Figures and life bars look up frames by name, so these sheets must be loaded before the
    // loop.
    for (const char* sheet : {"anisprite_effect.plist", "barrier.plist", "general1.plist"}) FrameCache::addSheet(sheet);
    for (int i = 0; i < 18; ++i) {
        const int row = i / 6, column = i % 6;
        const bool isRight = column > 2;
        auto role = Node::create();
        // The right army skips one column, which leaves a gap in the middle: column 2 stands at
        // 192 + 256 = 448, column 3 at 192 + 512 = 704. The rows are at 570, 390 and 210.
        role->setPosition(192 + 128 * static_cast<float>(isRight ? column + 1 : column),
                          570 - 180 * static_cast<float>(row));
        const auto shadow = Sprite::fromFile("yingying.png");
        // Otherwise the qualities go round from 1 to 5 along the places.
        const auto hero = figure(heroes[i], isHit && isRight ? best : 1 + i % best);
        if (!hero || !shadow) return nullptr;
        shadow->setAnchor({0.5f, 0.7f});
        for (const Ref<Node>& part : {Ref<Node>(shadow), hero}) {
            // The negative scale mirrors the right army. The life bar is added separately, or its
            // text would be mirrored too.
            part->setScale(isRight ? -0.5f : 0.5f, 0.5f);
            role->add(part);
        }
        const auto life = lifeBar(heroes[i]);
        life->setPosition(0, -30);
        role->add(life);
        field->add(role);
        if (isHit && isRight) strike(*field, *role, i);
    }
    stand(*field, "deco_near_grass.png", {320, -16});
    stand(*field, "deco_near_grass.png", {960, -16});
    return scene;
}

}  // namespace

Ref<Scene> standingBattle() {
    return battle(false);
}

Ref<Scene> hitBattle() {
    return battle(true);
}
