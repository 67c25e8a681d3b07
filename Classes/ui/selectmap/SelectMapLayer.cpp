/*
 * Drives the three tabs of one map: its normal missions, the elite mission and the hero battles.
 * onEnter loads the missions and chooses the first, then showMissions and showChosen draw from
 * _missions and _chosen; a tap on a row goes through choose back to showChosen. The other two tabs
 * put a question to MissionControl, and refreshElity, eliteNotTold and showHeroMissions take the
 * answers. Fights write their target into battleTarget before they call openFight. setMapIndex has
 * to come before onEnter, which looks up title and missions by _mapIndex.
 */
#include "Classes/ui/selectmap/SelectMapLayer.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/ui/practice/Enemies.h"
#include "Classes/ui/selectmap/SelectItem.h"
#include "Classes/widgets/ErrorAlert.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/HeroLook.h"
#include "Classes/widgets/Order.h"

using control::MissionControl;
using gameobject::Hero;
using gameobject::HeroMission;
using gameobject::User;
using util::tables;

namespace {

constexpr int neutralHero = 101;
constexpr int sweepStars = 3;
constexpr float tickSeconds = 1;

MainMenuLayer& hud() {
    return MainMenuLayer::getInstance();
}

int numberOf(const Missions& mission) {
    // Folds map and level into one number that can be compared with getNextMission: were the step
    // 100, map 3 level 7 would be 307. Levels have to stay below the step, or two missions could
    // share a number.
    return mission.getMapIndex() * User::missionStep + mission.getMapLevel();
}
int starsOf(const Missions& mission) {
    const auto found = player().mapMissionsStar.find(numberOf(mission));
    return found == player().mapMissionsStar.end() ? 0 : found->second;
}

void showAward(HeroCardIconItem& icon, const MissionItemCard& award) {
    // The sign tells the kind of award: 205 shows the card of hero 205, -205 the soul of the same
    // hero, so the lookup drops the sign.
    const Hero* hero = tables().getHeroByID(std::abs(award.getCardId()));
    if (!hero) hero = tables().getHeroByID(neutralHero);
    if (award.getCardId() > 0) return icon.setCardIcon(hero, award.getCardLev());
    const auto soul = gameobject::CardSoul::create();
    soul->setCard(hero);
    icon.setCardSoulIcon(soul.get(), false);
}

void openFight(int type, int id) {
    player().setPartnerHasLoaded(true);
    GameSceneControl::getInstance().openFightPreparedLayer(type, id);
}

}  // namespace

bool SelectMapLayer::init() {
    if (!MissionSelection::init()) return false;
    setTouchPriority(order::page, true);
    setTouchEnabled(true);
    return true;
}

void SelectMapLayer::bind(Binder& layout) {
    layout.member("_title", _title).member("_topMenu", _topMenu).member("_closedTab", _closedTab);
    layout.member("_closedHint", _closedHint).member("_abyssSelector", _abyssSelector);
    layout.member("_normalSelector", _normalSelector).member("_normalLayer", _normalLayer);
    layout.member("_elitySelector", _elitySelector).member("_elityLayer", _elityLayer);
    layout.member("_heroSelector", _heroSelector).member("_heroLayer", _heroLayer);
    layout.handler("doNormalEvent:", &SelectMapLayer::showMissions)
        .handler("doElityEvent:", &SelectMapLayer::showElite)
        .handler("doHeroEvent:", &SelectMapLayer::askForHeroMissions);

    layout.member("_list", _list).member("_normalTitle", _normalTitle).member("_awardsLabel", _awardsLabel);
    layout.member("_star1", _star1).member("_star2", _star2).member("_star3", _star3).member("_award", _award);
    layout.member("_sweep", _sweep).member("_sweepTen", _sweepTen);
    layout.handler("onHuayuan:", &SelectMapLayer::onHuayuan).handler("onHuayuanTen:", &SelectMapLayer::onHuayuanTen);

    layout.member("_valueTiLi", _valueTiLi).member("_currentScore", _currentScore);
    layout.member("_predictScore", _predictScore).member("_time", _time).member("_timeLabel", _timeLabel);
    layout.member("_resetBTN", _resetBTN).member("_intoBTN", _intoBTN).member("_mapSprite", _mapSprite);
    layout.handler("doReset:", &SelectMapLayer::offerReset).handler("doInto:", &SelectMapLayer::enterElite);

    layout.member("_heroTittle", _heroTittle).member("_heroIntro", _heroIntro).member("_member_card", _member_card);
    layout.member("_selectItem", _selectItem).member("_fightBTN", _fightBTN);
    layout.member("_name", _name).member("_tili", _tili);
    layout.handler("onSelect", &SelectMapLayer::onSelect).handler("onFight:", &SelectMapLayer::fightHeroes);
}

void SelectMapLayer::onLoaded() {
    _tabs = {{_normalSelector, {_normalLayer}}, {_elitySelector, {_elityLayer}}, {_heroSelector, {_heroLayer}}};
    _list->onTap(this, &SelectMapLayer::choose);
}

void SelectMapLayer::onEnter() {
    MissionSelection::onEnter();
    _title->setFrameName(format("barrier_title_%d.png", _mapIndex));
    _missions = tables().getMissionsByMap(_mapIndex);
    // Missions show up to the next one that the player hasn't cleared.
    const int next = player().getNextMission();
    std::erase_if(_missions, [=](const auto& mission) { return numberOf(*mission) > next; });
    // Puts the newest mission in front, where the next line picks it up. This relies on the table
    // listing the missions in ascending order.
    std::reverse(_missions.begin(), _missions.end());
    _chosen = _missions.empty() ? nullptr : _missions.front();
    showMissions();
    hud()._colorPartLayer->setVisible(true);
}

void SelectMapLayer::touchEnded(const Touch& touch) {
    if (_abyssSelector->isUnder(touch)) return HomeScene::tellNotOpen("The abyss");
    // showMissions disables these two selectors until the map is finished, so taps on them are
    // answered here. The text is read from the label even while showChosen keeps it hidden.
    for (const auto& tab : {_elitySelector, _heroSelector})
        if (!isFinished() && tab->isUnder(touch)) ErrorAlert::tell(_closedHint->text());
}

void SelectMapLayer::setSelector(int tab) {
    // The numbers match those of getSelector: 0 for missions, 1 for elite, 2 for heroes. Other
    // values change nothing.
    if (tab == 0) showMissions();
    if (tab == 1) showElite();
    if (tab == 2) askForHeroMissions();
}

void SelectMapLayer::back() {
    GameSceneControl::getInstance().visibleAll();
    battleTarget().setMapIndex(0);
    hud().bottomTurn2Cancel(&hud(), &MainMenuLayer::backHome, "世界地图");
}

// ---- Normal missions

bool SelectMapLayer::isFinished() const {
    // The integer division leaves the map of the next mission: were the step 100, a next mission
    // 401 would give 4, so map 3 is finished and map 4 isn't.
    return _mapIndex < player().getNextMission() / User::missionStep;
}

bool SelectMapLayer::isNewest(const Missions& mission) {
    return numberOf(mission) == player().getNextMission();
}

bool SelectMapLayer::canSweep() const {
    // A mission can be swept once it is no longer the newest and holds exactly 3 stars. With
    // nothing chosen the test ends before the dereference.
    return _chosen && !isNewest(*_chosen) && starsOf(*_chosen) == sweepStars;
}

std::string SelectMapLayer::sweepHint() const {
    const bool needsVip = canSweep() && player().getVipLevel() < rules::vipToSweepTen;
    return needsVip ? format("VIP%d可扫荡1次，VIP%d可扫荡10次", rules::vipToSweep, rules::vipToSweepTen) : "";
}

void SelectMapLayer::showMissions() {
    // Drops a hero answer that is still on its way, which would otherwise switch the tab under the
    // player.
    _awaitsHeroes = false;
    _tabs.choose(_normalSelector);
    for (const auto& tab : {_elitySelector, _heroSelector}) tab->setEnabled(isFinished());
    for (const auto& cover : _closedTab) cover->setVisible(!isFinished());
    showChosen();
}

void SelectMapLayer::choose(SelectItem* row) {
    _chosen = row->record()->mission;
    showChosen();
}

void SelectMapLayer::showChosen() {
    gameobject::List<ListedMission> listed;
    // The flags of a record can't change, so the whole list is built again for a new choice.
    for (const auto& mission : _missions)
        listed.push_back(make<ListedMission>(mission, isNewest(*mission), mission == _chosen));
    _list->show<SelectItem>(listed);
    const int stars = _chosen ? starsOf(*_chosen) : 0;
    _normalTitle->setText(_chosen ? _chosen->getMissionsName() : "");
    showStars({_star1, _star2, _star3}, stars <= 3 ? stars : 0);
    const gameobject::List<MissionItemCard> awards =
        _chosen ? _chosen->getMissionItems() : gameobject::List<MissionItemCard>{};
    for (std::size_t i = 0; i < _award.size(); ++i) {
        // Slots without an award are hidden, and awards beyond the last slot are left out: with 4
        // slots and 2 awards, slots 0 and 1 are filled while 2 and 3 disappear.
        _award[i]->setVisible(i < awards.size());
        if (i < awards.size()) showAward(*_award[i], *awards[i]);
    }
    // The mission decides whether the sweep buttons are seen, the VIP level whether they react, so
    // below that level they stay in view but disabled.
    _sweep->setVisible(canSweep());
    _sweep->setEnabled(player().getVipLevel() >= rules::vipToSweep);
    _sweepTen->setVisible(canSweep());
    _sweepTen->setEnabled(player().getVipLevel() >= rules::vipToSweepTen);
    _closedHint->setVisible(!isFinished() && !canSweep());
    hud().bottomDescriptionText(sweepHint());
}

void SelectMapLayer::fight(const Missions& mission) {
    const int needed = mission.getMissionsLevel();
    // A bag filled exactly to its size still passes: with room for 50 cards, the 51st stops the
    // fight.
    if (int(player().getUserHeros().size()) > rules::bagSize(player().getLevel()))
        return Alert::ask("您的背包不足，是否删除部分卡牌？", {&hud(), &MainMenuLayer::backHome});
    if (!hud().hasStamina(mission.getTili())) return;
    if (needed > player().getLevel()) return Alert::tell(format("您的等级不够，到%d等级才能开放", needed));
    battleTarget().setMapLevel(mission.getMapLevel());
    openFight(fighttype::mission, 0);
}

void SelectMapLayer::sweep(int times) {
    // The stamina has to cover the whole series before anything is sent: 10 sweeps at 6 each need
    // 60.
    if (!_chosen || !hud().hasStamina(_chosen->getTili() * times)) return;
    battleTarget().setMapLevel(_chosen->getMapLevel());
    MissionControl::shareMissionControl().sweep(_mapIndex, _chosen->getMapLevel(), times);
}

// ---- The elite mission

void SelectMapLayer::showElite() {
    _awaitsHeroes = false;
    _tabs.choose(_elitySelector);
    hud().bottomDescriptionText("");
    // What is known before the answer comes.
    _mapSprite->initWithFile(format("mini_%d.jpg", _mapIndex));
    _currentScore->setText(std::to_string(player().getPoint()));
    // The table's points stand in until refreshElity shows those of the answer. Without an entry
    // the label keeps its text.
    if (const auto* mission = tables().getMissionElityByID(_mapIndex))
        _predictScore->setText(std::to_string(mission->getMissionPoint()));
    MissionControl::shareMissionControl().ask("mission.getMissionInfo", {{"missionId", _mapIndex}});
}

int SelectMapLayer::coolDown() const {
    return std::max(elite.coolDownEnd - util::Tool::currentTimeNow(), 0);
}

// The time left, without whole hours.
void SelectMapLayer::showCoolDown() {
    constexpr int hour = 3600;
    _time->setText(util::Tool::getTimeBySec(coolDown() % hour));
}

void SelectMapLayer::refreshElity() {
    _valueTiLi->setText(std::to_string(elite.stamina));
    _currentScore->setText(std::to_string(player().getPoint()));
    _predictScore->setText(std::to_string(elite.points));
    _mapSprite->initWithFile(format("mini_%d.jpg", _mapIndex));
    // Exactly one of the two buttons shows after an answer: the reset while the time runs or no
    // challenge is left, the entry otherwise.
    const bool isCooling = coolDown() > 0, needsReset = isCooling || elite.challenge == 0;
    showCoolDown();
    _time->setVisible(isCooling);
    _timeLabel->setVisible(isCooling);
    _resetBTN->setVisible(needsReset);
    _intoBTN->setVisible(!needsReset);
    if (isCooling) schedule(&SelectMapLayer::timeUpdate, tickSeconds);
}

// Nothing could be done there; the tab asks again.
void SelectMapLayer::eliteNotTold() {
    // An answer that fails after the player has left the tab must not pull him back to the
    // missions.
    if (_elityLayer->isVisible()) showMissions();
}

void SelectMapLayer::timeUpdate(float) {
    showCoolDown();
    const bool needsReset = coolDown() > 0 && elite.challenge > 0;
    _resetBTN->setVisible(needsReset);
    _intoBTN->setVisible(!needsReset);
}

void SelectMapLayer::offerReset() {
    Alert::ask(format("是否花费%d水晶重置1次精英副本?", rules::eliteReset(elite.resets)),
               {this, &SelectMapLayer::reset});
}

void SelectMapLayer::reset() {
    MissionControl::shareMissionControl().send("mission.reset", {{"missionId", _mapIndex}});
}

void SelectMapLayer::enterElite() {
    openFight(fighttype::elite, 0);
}

// ---- Hero missions

// The tab opens with the answer, unless the player has chosen another one meanwhile.
void SelectMapLayer::askForHeroMissions() {
    // Set before the question goes out, so that even an immediate answer finds it;
    // showHeroMissions ignores answers while it is false.
    _awaitsHeroes = true;
    MissionControl::shareMissionControl().ask("mission.heroFightStatus", {{"missionId", _mapIndex}});
}

void SelectMapLayer::showHeroMissions(int fightsLeft) {
    if (!_awaitsHeroes) return;
    _tabs.choose(_heroSelector);
    hud().bottomDescriptionText(format("今日挑战次数剩余%d次", fightsLeft));
    for (std::size_t row = 0; row < _selectItem.size(); ++row) {
        // Rows count from 0 and hero missions from 1, so row 0 shows mission 1 of the map.
        const HeroMission* mission = tables().getHeroMissionByID(_mapIndex, int(row) + 1);
        if (!mission || row >= std::min(_name.size(), _tili.size())) continue;
        _tili[row]->setText(std::to_string(mission->getMissionManual()));
        _name[row]->setText(format("%d名上仙挑战模式", mission->getHeroCount()));
    }
    refreshHeroLayer(0);
}

void SelectMapLayer::onSelect(Node* row) {
    refreshHeroLayer(placeOf(_selectItem, row));
}

void SelectMapLayer::refreshHeroLayer(std::size_t row) {
    const HeroMission* mission = tables().getHeroMissionByID(_mapIndex, int(row) + 1);
    if (!mission) return;
    for (std::size_t i = 0; i < _selectItem.size(); ++i) {
        // The selected row is disabled as well as highlighted, so it can't be tapped again until
        // another one is chosen.
        _selectItem[i]->setEnabled(i != row);
        i == row ? _selectItem[i]->select() : _selectItem[i]->unselect();
    }
    _heroTittle->setText(mission->getMissionName());
    _heroIntro->setText(mission->getMissionDes());
    showEnemies(_member_card, mission->getMissionMonster());
}

void SelectMapLayer::fightHeroes(Node* button) {
    // The button's place among the fight buttons picks the mission, whichever row is selected at
    // the moment.
    const HeroMission* mission = tables().getHeroMissionByID(_mapIndex, int(placeOf(_fightBTN, button)) + 1);
    if (!mission || !hud().hasStamina(mission->getMissionManual())) return;
    battleTarget().setHeroMission(mission);
    battleTarget().setMapLevel(_mapIndex);
    openFight(fighttype::heroMission, mission->getMissionID());
}
