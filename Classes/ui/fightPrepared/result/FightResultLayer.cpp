#include "Classes/ui/fightPrepared/result/FightResultLayer.h"

#include "Classes/control/ChannelEvents.h"
#include "Classes/control/Control.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/HeroLook.h"
#include "Classes/widgets/Order.h"

namespace {

constexpr IconGrid grid{{110, 150}, {70, 150}, 110, 108, 102};
constexpr Vec2 barPlace{5, 10};
constexpr float growSeconds = 1;

}  // namespace

bool FightResultLayer::init() {
    if (!MissionResult::init()) return false;
    setTouchPriority(order::menu, true);
    setTouchEnabled(true);
    return true;
}

void FightResultLayer::bind(Binder& layout) {
    layout.member("_expGainLabel", _expGainLabel).member("_moneyGainLabel", _moneyGainLabel);
    layout.member("_zhenyuanLabel", _zhenyuanLabel).member("_yuanshenLabel", _yuanshenLabel);
    layout.member("_pointGainLabel", _pointGainLabel).member("_expLabel", _expLabel).member("_levelLabel", _levelLabel);
    layout.member("_expBar", _expBar).member("_expProgress", _expProgress).member("_items", _items);
    layout.member("_star1", _star1).member("_star2", _star2).member("_star3", _star3);
    layout.member("_hunyuSprite", _hunyuSprite).member("_jifenSprite", _jifenSprite);
    layout.member("_treasureSprite", _treasureSprite).member("_closeMenuItem", _closeMenuItem);
    layout.handler("close:", &FightResultLayer::close);
}

void FightResultLayer::fillData(util::ReplyList* rewards, int) {
    const Spoils spoils(*rewards);
    for (const auto& amount : spoils.amounts) showAmount(amount);
    grid.fill(*_items, spoils.icons);
    takeBossLevel(*rewards);

    const int stars = player().getMissionStar();
    showStars({_star1, _star2, _star3}, stars <= 3 ? stars : 0);
    showExp();
    scheduleOnce(&FightResultLayer::levelup, growSeconds);
}

void FightResultLayer::showAmount(const Spoils::Amount& amount) {
    // Three currencies share a place; the last one stays.
    const auto showCurrency = [&](const Ref<Sprite>& picture) {
        for (const auto& each : {_hunyuSprite, _jifenSprite, _treasureSprite}) each->setVisible(each == picture);
        _pointGainLabel->setText(amount.text);
    };
    switch (amount.kind) {
        case Spoils::Kind::gold:
            return _moneyGainLabel->setText(amount.text);
        case Spoils::Kind::exp:
            _gainedExp = std::atoi(amount.text.c_str());
            return _expGainLabel->setText(amount.text);
        case Spoils::Kind::upgradeSouls:
            return _yuanshenLabel->setText(amount.text);
        case Spoils::Kind::goldSouls:
            return _zhenyuanLabel->setText(amount.text);
        case Spoils::Kind::crystals:
            return showCurrency(_treasureSprite);
        case Spoils::Kind::points:
            return showCurrency(_jifenSprite);
        case Spoils::Kind::stones:
            return showCurrency(_hunyuSprite);
    }
}

// The bar grows from what it was; past a new level it begins anew.
void FightResultLayer::showExp() {
    const int exp = player().getExp(), full = player().getCurrentLevelMAXEXP();
    const std::int64_t before = std::int64_t(exp) - _gainedExp;
    const auto percent = [full](std::int64_t part) { return full > 0 ? float(part * 100 / full) : 0; };
    _levelLabel->setText(std::to_string(player().getLevel()));
    _expLabel->setText(format("%d/%d", exp, full));
    const auto picture = Sprite::fromFrameName("battle_exp_bar_u.png");
    _expProgress->setVisible(false);
    if (!picture) return;
    const auto bar = ProgressBar::create(picture.get());
    bar->setIgnoreAnchor(true);
    bar->setPosition(barPlace);
    _expBar->add(bar);
    if (before < 0)
        bar->run(sequence({progressFromTo(growSeconds / 2, std::max(100 - percent(-before), 0.0f), 100),
                           progressFromTo(growSeconds / 2, 0, percent(exp))}));
    else
        bar->run(progressFromTo(growSeconds, percent(before), percent(exp)));
}

void FightResultLayer::levelup(float) {
    control::noteLevelUp(player().getExp() < _gainedExp);
}

void FightResultLayer::close() {
    stopActions();
    GameSceneControl::getInstance().leaveFromFight();
}
