#include "Classes/ui/card/HeroSoulCell.h"

#include "Classes/control/HeroCardControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Classes/widgets/Alert.h"

using control::HeroCardControl;
using gameobject::CardSoul;
using gameobject::DebrisItem;

void HeroSoulCell::bind(Binder& layout) {
    layout.member("_soulIcon", _soulIcon).member("_namelabel", _namelabel).member("_countlabel", _countlabel);
    layout.member("_progressBar", _progressBar).member("_okSprite", _okSprite).member("_noSprite", _noSprite);
    layout.member("_soulCellbg", _soulCellbg);
}

void HeroSoulCell::onLoaded() {
    const auto full = Sprite::fromFrameName("soul_tiao_di1.png");
    if (!full) return;
    _progress = ProgressBar::create(full.get());
    _progress->setAnchor({0, 0});
    _progressBar->add(_progress);
}

void HeroSoulCell::onInit(Object* stack) {
    _goal = goalOf(stack);
    if (const auto* souls = dynamic_cast<CardSoul*>(stack)) _soulIcon->setCardSoulIcon(souls, false);
    if (const auto* fragments = dynamic_cast<DebrisItem*>(stack)) _soulIcon->setDebrisIcon(fragments, false);
    _namelabel->setText(_goal.stackName);
    _countlabel->setText(format("%d/%d", _goal.owned, _goal.needed));
    if (_progress) _progress->setPercent(_goal.needed > 0 ? float(_goal.owned) * 100 / float(_goal.needed) : 0);
    _okSprite->setVisible(isFull());
    _noSprite->setVisible(!isFull());
}

void HeroSoulCell::setPressed(bool pressed) {
    _soulCellbg->setFrameName(pressed ? "soul_cell_d.png" : "soul_cell_z.png");
}

HeroSoulCell::Goal HeroSoulCell::goalOf(Object* stack) {
    if (const auto* souls = dynamic_cast<CardSoul*>(stack); souls && souls->getCard()) {
        const gameobject::Hero& hero = *souls->getCard();
        return {hero.getHeroName(),
                hero.getHeroName(),
                souls->getCount(),
                hero.getHeroSoul(),
                HeroCardControl::assemblePrice(hero),
                hero.getHeroID(),
                "hero.assemble",
                "heroId"};
    }
    if (const auto* fragments = dynamic_cast<DebrisItem*>(stack); fragments && fragments->getDebris()) {
        const gameobject::Debris& kind = *fragments->getDebris();
        const auto whole = util::tables().getEquipmentByID(kind.getEqID());
        return {kind.getDebrisName(), whole ? whole->getName() : "", fragments->getCount(), kind.getDebrisNum(),
                kind.getDebrisGlod(), whole ? kind.getEqID() : 0,    "equip.debrisMerge",   "debrisId"};
    }
    return {};
}

// The row may show another stack by the time the player agrees.
void HeroSoulCell::amalgamate() {
    if (_goal.id == 0) return Alert::tell("数据错误，请重新加载...");
    Alert::create()->showAlert(
        ALERT_TYPE::okCancel, format("合成【%s】", _goal.name.c_str()), format("消耗金币：%d", _goal.gold), "",
        Alert::Handler::always([goal = _goal] {
            HeroCardControl::shareHeroCardControl().send(goal.command, {{goal.parameter, std::to_string(goal.id)}});
        }));
}
