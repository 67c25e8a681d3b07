#include "Classes/ui/practice/TowerView.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/ui/practice/TowerItemCell.h"
#include "Classes/ui/practice/TowerRankView.h"
#include "Classes/widgets/ErrorAlert.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/LineUp.h"

using control::TowerControl;
using gameobject::Tower;

namespace {

const gameobject::List<const Tower>& floors() {
    return util::tables().getTowers();
}

// Null above the last floor that the table has.
const Tower* nextFloor() {
    constexpr int floorCount = 100;  // from its top on the last floor is asked for again, and the server ends the climb
    const int cleared = player().getTowerData()->getCurScore();
    const std::size_t place = std::size_t(cleared < floorCount ? cleared : cleared - 1);
    return place < floors().size() ? floors()[place].get() : nullptr;
}

bool isOnTop() {
    return player().getTowerData()->getCurScore() >= int(floors().size());
}

// As the player placed his heroes before his last battle, or one after the other.
Json::Value lineUp() {
    constexpr int remembered = 5;
    bool known = true;
    for (int hero = 1; hero <= remembered; ++hero) known = known && lineup::lastCell(hero) != 0;

    Json::Value entries(Json::arrayValue);
    int hero = 0;
    for (const auto& card : lineup::heroes()) {
        ++hero;
        entries.append(lineup::entry(*card, known ? lineup::lastCell(hero) : hero));
    }
    return entries;
}

}  // namespace

void TowerView::bind(Binder& layout) {
    layout.member("_topScore", _topScore).member("_curScore", _curScore).member("_reset", _reset);
    layout.member("_onekey", _onekey).member("_towerList", _towerList);
    layout.handler("rank:", &TowerView::openRank).handler("reset:", &TowerView::reset);
    layout.handler("onekey:", &TowerView::climb);
}

void TowerView::onLoaded() {
    _towerList->onTap(this, &TowerView::onFight);
}

void TowerView::shown() {
    _reset->setEnabled(false);
    _onekey->setEnabled(player().getVipLevel() >= rules::vipToClimb);
    // A new day, also one that a corrected clock brings, begins on the ground.
    const auto& tower = player().getTowerData();
    if (tower && tower->getRankTime() == util::Tool::currentDateNow())
        updateUI();
    else
        loadDate();
}

void TowerView::timeUpdate(float) {
    if (_clock.hasJumped()) loadDate();
}

void TowerView::loadDate() {
    TowerControl::shareTowerControl().ask("tower.enter", {{"rank", 1}});
}

void TowerView::showBottomBar(MainMenuLayer& bar) {
    const bool canClimb = player().getVipLevel() >= rules::vipToClimb;
    bar.bottomTurn2Cancel(HomeScene::getInstance(), &HomeScene::openPracticeView,
                          canClimb ? "" : format("VIP%d可一键登塔", rules::vipToClimb));
}

void TowerView::updateUI() {
    const auto& tower = player().getTowerData();
    if (!tower) return;
    _curScore->setText(isOnTop() ? "已登顶" : format("%d层", tower->getCurScore()));
    _topScore->setText(format("%d层", std::max(tower->getTopScore(), tower->getCurScore())));
    _reset->setEnabled(tower->getCurScore() > 0);

    gameobject::List<const Tower> reached;
    for (const auto& floor : floors())
        if (floor->getTowerID() <= tower->getCurScore() + 1) reached.insert(reached.begin(), floor);
    _towerList->show<TowerItemCell>(reached);
}

void TowerView::openRank() {
    if (player().getTowerData()) PopUp::open<TowerRankView>("TowerRankView.ccbi");
}

// ---- Down to the ground

void TowerView::reset() {
    const auto& tower = player().getTowerData();
    if (!tower) return;
    Alert::ask(format("重置万妖塔将花费水晶:%d", rules::towerReset(tower->getBuyTimes())), {this, &TowerView::onReset});
}

void TowerView::onReset() {
    TowerControl::shareTowerControl().send("tower.reset");
}

// ---- Up: floor by floor in battles to watch, or as far as the team comes without

void TowerView::onFight(TowerItemCell* row) {
    if (!row->getIsOpen()) return;
    const Tower* floor = row->record();
    player().setPartnerHasLoaded(true);
    battleTarget().setTower(floor);
    GameSceneControl::getInstance().openFightPreparedLayer(fighttype::tower, floor->getTowerID());
}

void TowerView::climb() {
    if (!player().getTowerData()) return;
    if (isOnTop()) return ErrorAlert::tell("已登顶，重置后可再登");
    if (const Tower* floor = nextFloor())
        TowerControl::shareTowerControl().send("tower.fight", {{"herosId", lineUp()}, {"floor", floor->getTowerID()}});
}

// The climb stops when the player leaves, and what it has brought is paid out.
void TowerView::onOnekey() {
    if (isClosing()) return TowerControl::settle();
    if (const Tower* floor = nextFloor())
        TowerControl::shareTowerControl().claim("tower.fight", {{"herosId", lineUp()}, {"floor", floor->getTowerID()}});
    else
        TowerControl::settle();
}
