#include "Classes/ui/practice/EctypeView.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/GameSceneControl.h"

using util::tables;

namespace {

constexpr gameobject::LockMenuType locks[] = {gameobject::lm_General, gameobject::lm_Hard, gameobject::lm_Harder};

// Difficulty (from 1) and fights left stand in turn. What the server doesn't name hasn't been fought.
int fightsLeft(int difficulty) {
    const auto& counts = battleTarget().getEctypalMissionCounts();
    for (std::size_t i = 0; i + 1 < counts.size(); i += 2)
        if (counts[i] == difficulty + 1) return counts[i + 1];
    return rules::dungeonFightsADay;
}

}  // namespace

void EctypeView::bind(Binder& layout) {
    layout.member("_ectypeName", _ectypeName).member("_ectypeIntro", _ectypeIntro);
    _enemies.bind(layout);
    constexpr const char* names[] = {"general", "hard", "harder"};
    for (std::size_t i = 0; i < _difficulties.size(); ++i) {
        const std::string name = names[i];
        Difficulty& one = _difficulties[i];
        layout.member(name + "Btn", one.button).member("_" + name + "Label", one.lock);
        layout.member("_" + name + "Manual", one.manual).member("_" + name + "Mesage", one.message);
        layout.member("_" + name + "Lock", one.padlock);
    }
    layout.handler("ongeneralView:", &EctypeView::fight<0>)
        .handler("onhardView:", &EctypeView::fight<1>)
        .handler("onharderView:", &EctypeView::fight<2>);
}

void EctypeView::shown() {
    if (!_ectypal) return;
    _ectypeName->setText(_ectypal->getAETitle());
    _ectypeIntro->setText(_ectypal->getAEDiscription());
    for (std::size_t i = 0; i < _difficulties.size(); ++i) showDifficulty(i);
    if (const auto* easiest = tables().getEctypalMissionByID(0, _ectypal->getAEID())) {
        _enemies.show(easiest->getMissionMonster());
        for (const Difficulty& one : _difficulties) one.manual->setText(std::to_string(easiest->getMissionManual()));
    }
}

void EctypeView::renewed() {
    if (_ectypal) control::EctypeControl::shareEctypeControl().askForFights(_ectypal->getAEID());
}

void EctypeView::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(HomeScene::getInstance(), &HomeScene::openSeaView, "");
}

// Tomorrow other dungeons are open.
void EctypeView::timeUpdate(float) {
    if (_clock.hasJumped()) HomeScene::getInstance()->openSeaView();
}

void EctypeView::showDifficulty(std::size_t difficulty) {
    const Difficulty& one = _difficulties[difficulty];
    const auto* lock = tables().getLockInfo(locks[difficulty]);
    const bool open = !lock || player().getLevel() >= lock->getLevel();
    const int left = open ? fightsLeft(int(difficulty)) : rules::dungeonFightsADay;
    one.lock->setText(open ? "" : format("%d级开启", lock->getLevel()));
    one.padlock->setVisible(!open);
    one.button->setEnabled(open && left > 0);
    one.message->setText(left > 0 ? format("今日剩余挑战次数：%d/%d", left, rules::dungeonFightsADay)
                                  : "今日次数已用完");
}

template <int difficulty>
void EctypeView::fight() {
    const auto* mission = _ectypal ? tables().getEctypalMissionByID(difficulty, _ectypal->getAEID()) : nullptr;
    if (!mission) return;
    battleTarget().setEctypalMission(mission);
    if (!MainMenuLayer::getInstance().hasStamina(mission->getMissionManual())) return;
    GameSceneControl::getInstance().openFightPreparedLayer(fighttype::dungeon, mission->getMissionID());
}
