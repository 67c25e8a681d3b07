#include "Classes/ui/card/HeroCardMenuCell.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/card/HerosFrame.h"
#include "Classes/ui/main/HomeScene.h"

namespace {

constexpr int backgrounds = 4;

void choose(EselectType mode, const char* text) {
    HerosFrame::choose({.mode = mode, .text = text, .back = HeroChoice::Back::toTeam});
}

struct Feature {
    gameobject::LockMenuType lock;
    void (*open)(HomeScene& home);
};

using namespace gameobject;
const Feature features[HeroCardMenuCell::count] = {
    {lm_ShengJi, [](HomeScene&) { choose(EselectType::update, "请选择您所需要升级的上仙"); }},
    {lm_JinHua, [](HomeScene&) { choose(EselectType::evolve, "请选择您所需要进化的上仙"); }},
    {lm_JiNeng, [](HomeScene&) { choose(EselectType::skill, "请选择您所需要升级的上仙"); }},
    {lm_CanWu, [](HomeScene& home) { home.askForDestinyExtraction(); }},
    {lm_MingGe, [](HomeScene&) { choose(EselectType::destiny, "请选择您需要装备命格的上仙"); }},
    {lm_ZhenFa, [](HomeScene& home) { home.openFormation2(); }},
    {lm_Dragon, [](HomeScene& home) { home.openDragon(); }},
    {lm_ZhuangBei, [](HomeScene&) { choose(EselectType::equipment, "请选择您需要装备的上仙"); }},
    {lm_SuiPian, [](HomeScene& home) { home.openHeroSoul(1); }},
    {lm_BeiBao, [](HomeScene& home) { home.openHerosFrame(); }},
};

const Feature* featureAt(int index) {
    return index >= 0 && index < HeroCardMenuCell::count ? &features[index] : nullptr;
}

}  // namespace

void HeroCardMenuCell::bind(Binder& layout) {
    layout.member("_sprite", _sprite).member("_btnSprite", _btnSprite);
    layout.member("_LockBtn", _LockBtn).member("_InfoSprite", _InfoSprite);
}

void HeroCardMenuCell::onInit(int index) {
    setIndex(index);
    setPressed(false);
    _sprite->setFrameName(format("team_btnbg_%d.png", index % backgrounds + 1));
    const LockInfo* lock = lockInfo();
    const int level = player().getLevel();
    _LockBtn->setVisible(lock && lock->getLevel() > level);
    _InfoSprite->setVisible(false);
}

void HeroCardMenuCell::setPressed(bool pressed) {
    _btnSprite->setFrameName(format("team_%d_%c.png", index() + 1, pressed ? 'd' : 'z'));
}

const LockInfo* HeroCardMenuCell::lockInfo() const {
    const Feature* feature = featureAt(index());
    return feature ? util::tables().getLockInfo(feature->lock) : nullptr;
}

void HeroCardMenuCell::clickBtn() {
    const Feature* feature = featureAt(index());
    HomeScene* home = HomeScene::getInstance();
    if (feature && home) feature->open(*home);
}
