#include "Classes/ui/card/HeroCardInfo.h"

#include "Classes/data/DataManager.h"

using gameobject::UserHero;

void HeroCardInfo::bind(Binder& layout) {
    CardInfo::bind(layout);
    layout.member("_name", _name).member("_qualityValue", _qualityValue).member("_lvValue", _lvValue);
    layout.member("_leaderValue", _leaderValue).member("_labelFight", _labelFight);
    layout.member("_introduction", _introduction);
    bindStats(layout, _values, "Value");
    bindStats(layout, _gains, "AddValue");
    layout.member("_talentName", _talent.name).member("_talentLv", _talent.level).member("_talentInfo", _talent.info);
    layout.member("_activeName", _active.name).member("_activeLv", _active.level).member("_activeInfo", _active.info);
    layout.member("_talentSkillSprite", _talent.picture).member("_activeSkillSprite", _active.picture);
    layout.member("_spriteBG", _spriteBG).member("_nature", _nature).member("_occupation", _occupation);
    layout.member("_spriteNode", _spriteNode).member("_stars", _stars).member("_light", _lights);
    layout.member("_introLayer", _introLayer).member("_skillLayer", _skillLayer).member("_groupList", _groupList);
    layout.member("_shuXLayer", _shuXLayer).member("_nextLayer", _nextLayer).member("_previousLayer", _previousLayer);
    layout.member("_selectMenu", _selectMenu).member("_closeMenuItem", _closeMenuItem);
    layout.member("_openGroup", _openGroup).member("_closeGroup", _closeGroup);
    layout.handler("selectItem:", &HeroCardInfo::selectItem)
        .handler("previous:", &HeroCardInfo::previousCallBack)
        .handler("next:", &HeroCardInfo::nextCallBack);
}

void HeroCardInfo::onLoaded() {
    const auto tab = [this](std::size_t place) { return Ref(_selectMenu->childAs<MenuItem>(place)); };
    _tabs = {{tab(0), {_introLayer}}, {tab(1), {_skillLayer}}, {tab(2), {_groupList}}};
    _tabs.choose(tab(0));
    showArrows();
}

void HeroCardInfo::selectItem(Node* sender) {
    _tabs.choose(Ref(dynamic_cast<MenuItem*>(sender)));
}

// ---- One hero

void HeroCardInfo::loadUserHero(UserHero* card) {
    if (!card || !card->getHero()) return;
    _hero = card;
    const gameobject::Hero& hero = *card->getHero();
    const QualityLook& quality = qualityLook(hero.getHeroQuality());
    _name->setText(hero.getHeroName());
    _qualityValue->setText(quality.word);
    _qualityValue->setColor(quality.color);
    for (const auto& light : _lights) light->setColor(quality.name);
    // He stands where the picture has him, so that he seems to step out of it.
    _spriteBG->initWithFile(format("sample_%d.png", hero.getHeroIMGID()));
    showFigure(*_spriteNode, *card);

    _lvValue->setText(format("%d/%d", card->getHeroLevel(), DataManager::maxLevel(hero.getHeroQuality())));
    _leaderValue->setText(std::to_string(hero.getHeroLeaderships()));
    _labelFight->setText(std::to_string(card->getFightPoint()));
    showElement(*_nature, card->getAttr());
    showOccupation(*_occupation, hero.getHeroOccupation());
    showStats(*card);

    _talent.show(card->getTalentSkill().get());
    _active.show(card->getActiveSkill().get());
    std::string story = hero.getHeroDesc();
    std::erase(story, '\n');
    _introduction->setText(story);
    showStars(_stars, hero.getHeroStar());
    _groupList->listreload(card);
}

void HeroCardInfo::showStats(const UserHero& hero) {
    for (std::size_t i = 0; i < heroStatCount; ++i) {
        const HeroStat& stat = heroStats[i];
        _values[i]->setText(stat.text(stat.base(hero)));
        showGain(stat, *_values[i], *_gains[i], stat.total(hero) - stat.base(hero));
    }
}

void HeroCardInfo::SkillPlace::show(const gameobject::SkillDetail* skill) const {
    for (const auto& label : {name, level, info}) label->setVisible(skill);
    picture->setVisible(skill);
    if (!skill) return;
    name->setText(skill->getSkillName());
    level->setText(std::to_string(skill->getLevel()));
    info->setText(skill->getSkillDesc());
    picture->setFrameName(format("icon_spell_%d.png", skill->getSkillIMG()));
}

// ---- Several heroes

void HeroCardInfo::loadUserHeros(const gameobject::List<UserHero>& heros) {
    if (heros.empty()) return;
    _heros.insert(_heros.end(), heros.begin(), heros.end());
    turnTo(0);
}

void HeroCardInfo::turnTo(int index) {
    if (_heros.empty()) return;
    _current = std::clamp(index, 0, int(_heros.size()) - 1);
    log("m_curHeroIdx = %d", _current);
    showArrows();
    loadUserHero(_heros[std::size_t(_current)].get());
}

void HeroCardInfo::showArrows() {
    _previousLayer->setVisible(_current > 0);
    _nextLayer->setVisible(_current + 1 < int(_heros.size()));
}

// A finger that goes to the right brings the next hero.
void HeroCardInfo::touchEnded(const Touch& touch) {
    constexpr float shortest = 20, steepest = 1;
    const Vec2 way = touch.location - touch.start;
    if (std::abs(way.x) <= shortest || std::abs(way.y) >= steepest * std::abs(way.x)) return;
    if (way.x > 0)
        nextCallBack();
    else
        previousCallBack();
}
