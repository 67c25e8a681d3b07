#include "Classes/ui/guide/GuideOverlay.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr std::uint8_t darkness = 127;
constexpr float frameBorder = 5, frameInset = 20;
constexpr float flightSeconds = 0.1f, bounceSeconds = 2, bounceWay = 10;
constexpr float aimSeconds = 0.6f, dragSeconds = 1.4f, restSeconds = 0.5f;

struct ArrowLook {
    const char* frame;
    Vec2 side;  // of the hole where it stands
    GuideOverlay::Arrow opposite;
};
constexpr ArrowLook arrows[] = {{"", {}, GuideOverlay::none},
                                {"guide_arrowhead_up.png", {0, -1}, GuideOverlay::down},
                                {"guide_arrowhead_down.png", {0, 1}, GuideOverlay::up},
                                {"guide_arrowhead_left.png", {1, 0}, GuideOverlay::right},
                                {"guide_arrowhead_right.png", {-1, 0}, GuideOverlay::left}};

constexpr float arrowLength = 64;
constexpr float pagePart = 0.8f;  // of the window's width: what is as wide needs no arrow

// 0 to 1 and back.
float wave(float seconds, float period) {
    return 0.5f - 0.5f * std::cos(seconds / period * 2 * std::numbers::pi_v<float>);
}

Ref<Sprite> picture(const char* frame) {
    const auto sprite = Sprite::fromFrameName(frame);
    return sprite ? sprite : Sprite::create();
}

}  // namespace

bool GuideOverlay::init() {
    FrameCache::holdSheet("guide.plist");
    for (auto& part : _dark) add(part = ColorLayer::create({0, 0, 0, darkness}));
    for (auto& corner : _corners) {
        corner = picture("guide_maks.png");
        corner->setOpacity(darkness);
        corner->setAnchor({0, 0});
        add(corner);
    }
    _frame = NineSlice::create("guide_rec.png", NineSlice::Insets{frameInset, frameInset, frameInset, frameInset});
    _frame->setName("place");
    _frame->setAnchor({0, 0});
    add(_frame);
    add(_arrow = Sprite::create());
    _arrow->setName("arrow");
    _finger = picture("guide_finger.png");
    _finger->setAnchor({0, 0.1f});
    add(_finger);
    return true;
}

void GuideOverlay::light(const Rect& hole, Arrow arrow, bool isBrightAbove) {
    const Size window = Stage::get().windowSize();
    const float left = std::clamp(hole.x, 0.0f, window.width), right = std::clamp(hole.right(), 0.0f, window.width);
    const float bottom = std::clamp(hole.y, 0.0f, window.height), top = std::clamp(hole.top(), 0.0f, window.height);
    const float end = isBrightAbove ? top : window.height;
    const Rect parts[] = {{0, 0, left, end},
                          {right, 0, window.width - right, end},
                          {left, 0, right - left, bottom},
                          {left, top, right - left, end - top}};
    for (std::size_t i = 0; i < _dark.size(); ++i) {
        _dark[i]->setPosition(parts[i].x, parts[i].y);
        _dark[i]->setContentSize({parts[i].width, parts[i].height});
    }
    // The picture is dark in its upper right corner.
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        const bool isLeft = i % 2 == 1, isLow = i / 2 == 1;
        Sprite& corner = *_corners[i];
        const Size size = corner.contentSize();
        const float side = std::min({size.width, hole.width / 2, hole.height / 2});
        corner.setVisible(size.width > 0);
        corner.setFlipX(isLeft);
        corner.setFlipY(isLow);
        corner.setScale(size.width > 0 ? side / size.width : 1);
        corner.setPosition(isLeft ? hole.x : hole.right() - side, isLow ? hole.y : hole.top() - side);
    }
    _frame->setVisible(true);
    _frame->setPosition(hole.x - frameBorder, hole.y - frameBorder);
    _frame->setContentSize({hole.width + 2 * frameBorder, hole.height + 2 * frameBorder});
    _frame->setOpacity(static_cast<std::uint8_t>(255 - 155 * wave(_seconds, bounceSeconds)));
    placeArrow(hole, arrow);
}

void GuideOverlay::placeArrow(const Rect& hole, Arrow arrow) {
    const Size window = Stage::get().windowSize();
    _arrow->setVisible(arrow > none && arrow <= right && hole.width < window.width * pagePart);
    if (!_arrow->isVisible()) return;
    const Vec2 middle{hole.x + hole.width / 2, hole.y + hole.height / 2};
    const auto beside = [&](const ArrowLook& look, float distance) {
        return middle + Vec2{look.side.x * (hole.width / 2 + distance), look.side.y * (hole.height / 2 + distance)};
    };
    const bool isCut = !Rect{0, 0, window.width, window.height}.contains(beside(arrows[arrow], arrowLength));
    const ArrowLook& look = arrows[isCut ? arrows[arrow].opposite : arrow];
    _arrow->setFrameName(look.frame);
    Vec2 place = beside(look, arrowLength / 2 - bounceWay * wave(_seconds, bounceSeconds));
    if (_arrowStart && _seconds < flightSeconds)
        place = *_arrowStart + (place - *_arrowStart) * (_seconds / flightSeconds);
    _arrow->setPosition(place);
}

void GuideOverlay::dim() {
    const Size window = Stage::get().windowSize();
    light({window.width, 0, 0, window.height}, none);
    for (const auto& corner : _corners) corner->setVisible(false);
    _frame->setVisible(false);
    hideDrag();
}

void GuideOverlay::nextPlace() {
    if (_arrow->isVisible()) _arrowStart = _arrow->position();
    _seconds = 0;
}

void GuideOverlay::showDrag(Vec2 from, Vec2 to) {
    // The finger comes down on the hero, draws him along, and lets go.
    const float time = std::fmod(_seconds, aimSeconds + dragSeconds + restSeconds);
    const float down = std::min(time / aimSeconds, 1.0f),
                up = std::max((time - aimSeconds - dragSeconds) / restSeconds, 0.0f);
    const float way = std::clamp((time - aimSeconds) / dragSeconds, 0.0f, 1.0f);
    _finger->setVisible(true);
    _finger->setScale(1 - 0.4f * (down - up));
    _finger->setPosition(from + (to - from) * way);
}
