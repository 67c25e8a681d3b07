#include "Classes/ui/card/HerosEvolve.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/card/HerosFrame.h"
#include "Classes/widgets/GameSceneControl.h"

using control::HeroCardControl;
using gameobject::UserHero;

namespace {

constexpr StatNames names{"hp", "att", "pDef", "mDef", "crit", "batting", "dodge", "toughness"};
constexpr Color enough{255, 255, 255}, lacking{255, 44, 44};

int topLevel(const gameobject::Hero& hero) {
    return DataManager::maxLevel(hero.getHeroQuality());
}

}  // namespace

void HerosEvolve::bind(Binder& layout) {
    bindStats(layout, _now.values, "Value", names);
    bindStats(layout, _next.values, "UpValue", names);
    layout.member("_lvValue", _now.level).member("_fightValue", _now.fight).member("_leaderValue", _now.leader);
    layout.member("_lvUpValue", _next.level)
        .member("_fightUpValue", _next.fight)
        .member("_leaderUpValue", _next.leader);
    layout.member("_spriteNode1", _now.figure).member("_spriteNode2", _next.figure);
    layout.member("_spriteNode3", _spriteNode3);
    layout.member("_namettf", _namettf).member("_needGhostValue", _needGhostValue);
    layout.member("_description", _description).member("_evolveValue", _evolveValue);
    layout.member("_occupation", _occupation).member("_wuxing", _wuxing).member("_bodyBack", _bodyBack);
    layout.member("_costLayer", _costLayer).member("_evolveBodyBack", _evolveBodyBack);
    layout.member("_main", _main).member("_ok", _ok);
    layout.handler("selectupGrade:", &HerosEvolve::selectupGrade).handler("evolve:", &HerosEvolve::evolve);
}

void HerosEvolve::loaded(UserHero* hero) {
    if (hero) _userHero = hero;
    reLoadUI();
}

void HerosEvolve::selectupGrade() {
    const int id = _userHero ? _userHero->getCardID() : 0;
    HerosFrame::choose({.mode = EselectType::evolve,
                        .text = "请选择您所需要进化的上仙",
                        .chosen = id ? HeroChoice::Cards{id} : HeroChoice::Cards{},
                        .context = id});
}

void HerosEvolve::evolve() {
    if (_userHero) HeroCardControl::shareHeroCardControl().send("hero.upgrade", {{"cardId", _userHero->getCardID()}});
}

// ---- What shows

void HerosEvolve::Column::clear() const {
    for (const auto& value : values) value->setText("0");
    for (const auto& label : {level, fight, leader}) label->setText("0");
    figure->setVisible(false);
}

void HerosEvolve::Column::show(const UserHero& hero) const {
    for (std::size_t i = 0; i < heroStatCount; ++i) values[i]->setText(heroStats[i].text(heroStats[i].total(hero)));
    level->setText(format("%d/%d", hero.getHeroLevel(), topLevel(*hero.getHero())));
    fight->setText(std::to_string(hero.getFightPoint()));
    leader->setText(std::to_string(hero.getHero()->getHeroLeaderships()));
    figure->setVisible(true);
    showFigure(*figure, hero);
}

void HerosEvolve::reLoadUI() {
    const int souls = player().getSoul()->getUserUpgradeSoul();
    _evolveValue->setText(std::to_string(souls));
    _evolveValue->setColor(enough);
    _now.clear();
    _next.clear();
    _now.level->setColor(enough);
    _needGhostValue->setText("0");
    _description->setText("");
    _main->setEnabled(!_isTelling);
    _ok->setEnabled(false);
    const bool isChosen = _userHero != nullptr;
    _main->setFade(isChosen ? 0 : 1);  // and still takes taps
    _bodyBack->setVisible(!isChosen);
    _evolveBodyBack->setVisible(true);
    for (const Ref<Node>& node :
         {Ref<Node>(_costLayer), Ref<Node>(_occupation), Ref<Node>(_wuxing), Ref<Node>(_namettf)})
        node->setVisible(isChosen);
    if (!isChosen) return;

    const gameobject::Hero& hero = *_userHero->getHero();
    _now.show(*_userHero);
    _namettf->setText(hero.getHeroName());
    showOccupation(*_occupation, hero.getHeroOccupation());
    showElement(*_wuxing, hero.getHeroAttr());
    const auto* next = util::tables().getHeroByID(hero.getHeroUpID());
    if (!next) return _description->setText("当前品质已达最高,无法进化");
    _next.show(*cardAs(*_userHero, next->getHeroID(), _userHero->getHeroLevel()));
    _evolveBodyBack->setVisible(false);

    const int needed = HeroCardControl::upgradeSouls(hero.getHeroQuality()), top = topLevel(hero);
    _needGhostValue->setText(std::to_string(needed));
    if (_userHero->getHeroLevel() < top) {
        _description->setText(format("进化所需等级%d级,当前等级%d级", top, _userHero->getHeroLevel()));
        _now.level->setColor(lacking);
    } else if (souls < needed) {
        _evolveValue->setColor(lacking);
    } else {
        _ok->setEnabled(!_isTelling);
    }
}

// ---- The story of the change. The card is the new hero already when it ends.

void HerosEvolve::evolves(const UserHero& card) {
    if (card.getCardID() != (_userHero ? _userHero->getCardID() : 0) || isClosing()) return reLoadUI();
    _isTelling = true;
    showStoryFigure(*_spriteNode3, *card.getHero());
    for (const auto& button : {_main, _ok}) button->setEnabled(false);
    SequencePlayer* player = SequencePlayer::of(this);
    if (!player) return jinhuaStoryComplete();
    player->onEnd({this, &HerosEvolve::jinhuaStoryComplete});
    player->run("jinhua");
    GameSceneControl::getInstance().playEffect("evolution.mp3");
}

void HerosEvolve::jinhuaStoryComplete() {
    if (SequencePlayer* player = SequencePlayer::of(this)) player->onEnd(nullptr);
    _isTelling = false;
    reLoadUI();
    runSequence(this, "reborn");
    Alert::create()->showAlert(ALERT_TYPE::ok, "恭喜您", "进化成功", "");
}
