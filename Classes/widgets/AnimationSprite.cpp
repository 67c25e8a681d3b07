#include "Classes/widgets/AnimationSprite.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int anybody = 412;  // whose pictures stand in for missing ones
constexpr Rect bodyPixels{0, 0, 350, 350};
constexpr float frameSeconds = 0.1f;
constexpr float feetBelow = 145;  // the middle of the body's picture

float real(const Plist& value, float otherwise = 0) {
    const auto read = static_cast<float>(value.real(otherwise));
    constexpr float far = 100000;
    return read > -far && read < far ? read : otherwise;
}

Color colorOf(const Plist& packed) {
    const int value = packed.integer();
    return {std::uint8_t(value), std::uint8_t(value >> 8), std::uint8_t(value >> 16)};
}

std::uint8_t opacityOf(const Plist& value) {
    return std::uint8_t(int(real(value)));
}

// Lengths in role files are in half points.
constexpr float half = 0.5f;

// What a decoration does, list by list; each goes round by itself.
struct Steps {
    const char* list;
    int type;
    Ref<Action> (*action)(float seconds, const Plist& value);
};
constexpr Steps steps[] = {
    {"actionalphas", 1, [](float seconds, const Plist& value) { return fadeTo(seconds, opacityOf(value)); }},
    {"actioncolors", 2, [](float seconds, const Plist& value) { return tintTo(seconds, colorOf(value)); }},
    {"actionsizes", 3, [](float seconds, const Plist& value) { return scaleTo(seconds * half, real(value) * half); }},
    {"actionrotates", 4, [](float seconds, const Plist& value) { return rotateTo(seconds, real(value)); }},
};
constexpr int pictureStep = 5;

Ref<Action> playPictures(const Plist& step) {
    FrameCache::holdSheet(step["filename"].text() + ".plist");
    PictureSequence pictures{{}, frameSeconds};
    for (const Plist& name : step["imagenames"].items())
        if (auto frame = FrameCache::find(name.text())) pictures.frames.push_back(std::move(frame));
    return pictures.frames.empty() ? nullptr : play(std::move(pictures));
}

template <class F>
void runRound(Sprite& sprite, const Plist& list, int type, F&& actionOf) {
    std::vector<Ref<Action>> round;
    for (const Plist& step : list.items())
        if (step["type"].integer() == type)
            if (auto action = actionOf(step)) round.push_back(std::move(action));
    if (!round.empty()) sprite.run(repeatForever(sequence(std::move(round))));
}

Ref<SpriteFrame> bodyOf(int role) {
    auto frame = SpriteFrame::fromFile(format("animation_avatar_%d.png", role), bodyPixels);
    return frame ? frame : SpriteFrame::fromFile(format("animation_avatar_%d.png", anybody), bodyPixels);
}

}  // namespace

AnimationSprite::AnimationSprite() {
    add(fundusSprite);
    add(roleSprite);
}

AnimationSprite::~AnimationSprite() {
    removeAllAnimateSprite();
}

Ref<AnimationSprite> AnimationSprite::create(const gameobject::UserHero* hero) {
    auto made = make<AnimationSprite>();
    return made->resetFundus(hero) ? made : nullptr;
}

Ref<AnimationSprite> AnimationSprite::create(int imageId) {
    auto made = make<AnimationSprite>();
    return made->init(imageId) ? made : nullptr;
}

bool AnimationSprite::resetFundus(const gameobject::UserHero* card) {
    removeAllAnimateSprite();
    if (!card || !card->getHero()) return false;
    const gameobject::Hero& hero = *card->getHero();
    isAnimated = initWithFile(hero);
    if (isAnimated) return true;
    removeAllAnimateSprite();
    return init(hero.getHeroIMGID());
}

bool AnimationSprite::initWithFile(const gameobject::Hero& hero) {
    const std::string file = format("role_%d.plist", hero.getHeroIMGID());
    const auto role = Plist::load(file);
    log("openfile %s %s", file.c_str(), role ? "success" : "fail");
    return role && initWithRole(*role, hero.getHeroQuality());
}

bool AnimationSprite::initWithRole(const Plist& role, int quality) {
    const int type = quality - 1;
    const Plist& decorations = role[format("type%d", type)];
    if (decorations.kind() != Plist::Kind::array) return false;
    for (const Plist& entry : decorations.items())
        if (!addAnimateSprite(entry)) return false;
    if (!initSprite(role["role"].integer(), type)) return false;

    const int bodyZ = role["roleZ"].integer(), pedestalZ = role["fundusZ"].integer();
    roleSprite->setZ(bodyZ == 0 && pedestalZ == 0 ? 1 : bodyZ);
    fundusSprite->setZ(pedestalZ);
    return true;
}

Ref<Sprite> AnimationSprite::makeSprite(const std::string& name, int kind) {
    if (kind == 0) return Sprite::fromFrame(FrameCache::find(name, "anisprite_effect.plist"));
    if (kind != 1) return nullptr;
    _sheets.push_back(FrameCache::holdSheet(name + ".plist"));
    const auto frames = FrameCache::framesOf(name + ".plist");
    return frames.empty() ? nullptr : Sprite::fromFrame(frames.front());
}

bool AnimationSprite::addAnimateSprite(const Plist& entry) {
    const std::string& name = entry["sprit"].text();
    const int kind = entry["spritType"].integer();
    const auto sprite = makeSprite(name, kind);
    if (!sprite) {
        log("AnimateSprite异常：%d,%s", kind, name.c_str());
        return false;
    }
    add(sprite, entry["zOrder"].integer());
    _decorations.push_back(sprite);

    sprite->setPosition(real(entry["x"]) * half, real(entry["y"]) * half);
    sprite->setAnchor({real(entry["ax"]), real(entry["ay"])});
    sprite->setOpacity(opacityOf(entry["alpha"]));
    sprite->setColor(colorOf(entry["color"]));
    sprite->setBlend(
        {std::uint16_t(entry["src"].integer(Blend::one)), std::uint16_t(entry["dst"].integer(Blend::one))});
    sprite->setScale(real(entry["scale"]) * half);

    for (const Steps& kindOfStep : steps)
        runRound(*sprite, entry[kindOfStep.list], kindOfStep.type,
                 [&](const Plist& step) { return kindOfStep.action(real(step["value1"]), step["value2"]); });
    runRound(*sprite, entry["actionframes"], pictureStep, playPictures);
    return true;
}

bool AnimationSprite::initSprite(int role, int type) {
    const auto body = bodyOf(role);
    std::string pedestal = format("fundus_%d.png", type);
    FrameCache::holdSheet("dizuo.plist");
    if (!FrameCache::has(pedestal)) pedestal = "fundus_0.png";
    const auto ground = FrameCache::find(pedestal);
    if (!body || !ground) return false;
    roleSprite->setFrame(body);
    fundusSprite->setFrame(ground);
    fundusSprite->setVisible(true);
    return true;
}

Ref<SpriteFrame> AnimationSprite::stillPicture(int imageId) {
    for (const int who : {imageId, anybody}) {
        const std::string name = format("avatar_%d.png", who);
        for (const char* sheet : {"avatar1.plist", "avatar2.plist"}) {
            if (!FrameCache::has(name)) FrameCache::holdSheet(sheet);
            if (FrameCache::has(name)) return FrameCache::find(name);
        }
    }
    return nullptr;
}

bool AnimationSprite::init(int imageId) {
    log("========================>\n资源%d出现异常", imageId);
    const auto picture = stillPicture(imageId);
    if (!picture) return false;
    roleSprite->setFrame(picture);
    roleSprite->setZ(0);
    fundusSprite->setVisible(false);
    isAnimated = false;
    return true;
}

// Decorations may show the body once more, breathing; those stand on their feet.
template <class F>
void AnimationSprite::eachOtherBody(F&& change) {
    for (const auto& decoration : _decorations)
        if (decoration->texture() == roleSprite->texture()) change(*decoration);
}

void AnimationSprite::tintBody(float delay, float seconds, Color color) {
    roleSprite->run(sequence({wait(delay), tintTo(seconds, color)}));
    eachOtherBody([&](Sprite& body) { body.run(sequence({wait(delay), tintTo(seconds, color)})); });
}

void AnimationSprite::lean(float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    roleSprite->setRotation(degrees);
    roleSprite->setPosition(feetBelow * std::sin(angle), feetBelow * (std::cos(angle) - 1));
    eachOtherBody([&](Sprite& body) { body.setRotation(degrees); });
}

void AnimationSprite::removeAllAnimateSprite() {
    for (const auto& decoration : _decorations) decoration->removeFromParent();
    _decorations.clear();
    _sheets.clear();
}
