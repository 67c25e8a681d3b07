#include "Classes/fight/HPLine.h"

namespace {

constexpr float changeSeconds = 0.2f;
constexpr float digitScale = 0.3f, plateRoom = 73;

Ref<Sprite> put(Node& parent, const std::string& frame, Vec2 place) {
    const auto sprite = Sprite::create();
    sprite->setFrameName(frame);
    sprite->setPosition(place);
    parent.add(sprite);
    return sprite;
}

}  // namespace

bool HPLine::init(const gameobject::Hero& hero) {
    FrameCache::addSheet("barrier.plist");
    FrameCache::addSheet("general1.plist");
    setContentSize({80, 5});

    const auto ground = put(*this, "hp_ground.png", {30, -30});
    const auto picture = Sprite::create();
    picture->setFrameName("hp_progress.png");
    _fill = ProgressBar::create(picture.get());
    _fill->setAnchor({0, 0});
    _fill->setPercent(100);
    ground->add(_fill, 2);

    const auto plate = put(*this, "hp_lable_ground.png", {30, -20});
    _label = BitmapLabel::create("", "common.fnt");
    _label->setAnchor({0, 0});
    _label->setScale(digitScale);
    _label->setPosition(15, 2);
    _label->setMostWidth(plateRoom / digitScale);
    plate->add(_label);

    const std::string sign = format("hero_occupation_%d.png", hero.getHeroOccupation());
    put(*this, FrameCache::has(sign) ? sign : "hero_occupation_0.png", {-20, -30});
    return true;
}

void HPLine::setCurrentHP(int hp, bool animate) {
    _currentHP = std::min(hp, _hpMax);
    _label->setText(format("%d / %d", _currentHP, _hpMax));
    const float percent = _hpMax > 0 ? float(_currentHP) * 100 / float(_hpMax) : 0;
    if (animate)
        _fill->run(progressTo(changeSeconds, percent));
    else
        _fill->setPercent(percent);
}
