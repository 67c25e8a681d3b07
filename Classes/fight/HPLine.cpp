#include "Classes/fight/HPLine.h"

#include "Classes/util/Sum.h"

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
    FrameCache::holdSheet("barrier.plist");
    FrameCache::holdSheet("general1.plist");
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

// Made when the step begins, so that the blow itself takes no memory.
class HPLine::Loss : public Action {
public:
    Loss(HPLine* line, int damage) : Action(changeSeconds), _line(line), _damage(damage) {}
    void start(Node* target) override {
        Action::start(target);
        const auto line = _line.lock();
        if (!line) return;
        _from = line->_fill->percent();
        line->count(util::difference(line->_currentHP, _damage));
        _to = line->percent();
    }
    void update(float progress) override {
        if (const auto line = _line.lock()) line->_fill->setPercent(_from + (_to - _from) * progress);
    }
    Ref<Action> copy() const override { return make<Loss>(_line.get(), _damage); }

private:
    const Weak<HPLine> _line;
    const int _damage;
    float _from = 0, _to = 0;
};

void HPLine::count(int hp) {
    _currentHP = std::min(hp, _hpMax);
    char text[32];
    std::snprintf(text, sizeof(text), "%d / %d", std::max(_currentHP, 0), _hpMax);  // a blow may take more than he has
    _label->setText(text);
}

void HPLine::setCurrentHP(int hp) {
    count(hp);
    _fill->setPercent(percent());
}

void HPLine::lose(int damage, float delay) {
    _fill->run(sequence({wait(delay), make<Loss>(this, damage)}));
}
