#include "Classes/ui/practice/BaokuEctype.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/TreasureHouse.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/GameSceneControl.h"

using gameobject::EquipMission;

void BaokuEctype::bind(Binder& layout) {
    layout.member("_list", _list).member("_ectypeName", _ectypeName).member("_ectypeIntro", _ectypeIntro);
    layout.member("_bossIcon", _bossIcon);
    _enemies.bind(layout);
}

void BaokuEctype::onLoaded() {
    _list->onTap(this, &BaokuEctype::choose);
}

void BaokuEctype::shown() {
    constexpr const char* titles[] = {"", "青龙副本", "白虎副本", "朱雀副本", "玄武副本"};
    const std::size_t dungeon = std::size_t(treasurehouse::dungeon());
    if (dungeon < std::size(titles)) _ectypeName->setText(titles[dungeon]);

    // After its last stage there is no next one.
    gameobject::List<const EquipMission> stages;
    for (int stage = treasurehouse::cleared() + 1; stage > 0; --stage)
        if (const auto* row = util::tables().getEquipMissionByID(int(dungeon), stage)) stages.emplace_back(row);
    _chosen = stages.empty() ? nullptr : stages.front();
    _list->show<BaokuItem>(stages);
    if (!_chosen) return;
    _ectypeIntro->setText(_chosen->getMissionDes());
    _enemies.show(_chosen->getMissionMonster());
    _bossIcon->setVisible(_enemies.boss->isVisible());
}

void BaokuEctype::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(this, &BaokuEctype::send, "");
}

// The answer opens the treasure house.
void BaokuEctype::send() {
    inHome<&HomeScene::askForBaokuView>();
}

void BaokuEctype::choose(BaokuItem* row) {
    _chosen = row->record();
    _enemies.show(_chosen->getMissionMonster());
    _bossIcon->setVisible(_enemies.boss->isVisible());
    _list->reload();
}

void BaokuEctype::fight(const EquipMission& stage) {
    if (!MainMenuLayer::getInstance().hasStamina(stage.getMissionManual())) return;
    if (player().getLevel() < stage.getMissionLevel())
        return Alert::tell(format("您的等级不够，到%d等级才能开放", stage.getMissionLevel()));
    player().setPartnerHasLoaded(true);
    battleTarget().setEquipMission(&stage);
    GameSceneControl::getInstance().openFightPreparedLayer(fighttype::treasureHouse, stage.getMissionID());
}

// ---- A stage

void BaokuItem::bind(Binder& layout) {
    layout.member("_name", _name).member("_tili", _tili).member("_barrierIdx", _barrierIdx);
    layout.member("_fightBTN", _fightBTN).member("_unsel", _unsel).member("_sel", _sel);
    layout.member("_newSprite", _newSprite).member("_passSprite", _passSprite);
    layout.handler("onFight:", &BaokuItem::onFight);
}

void BaokuItem::onInit(const EquipMission* stage) {
    const bool isNext = treasurehouse::cleared() < stage->getSecondId();
    _name->setText(stage->getMissionName());
    _tili->setText(std::to_string(stage->getMissionManual()));
    _barrierIdx->setText(std::to_string(stage->getSecondId()));
    _fightBTN->setEnabled(isNext);
    _newSprite->setVisible(isNext);
    _passSprite->setVisible(!isNext);
    const auto* page = HomeScene::getInstance()->screen<BaokuEctype>();  // the row doesn't stand in it yet
    const bool chosen = page && page->getEquipMission() == stage;
    _sel->setVisible(chosen);
    _unsel->setVisible(!chosen);
}

void BaokuItem::onFight() {
    if (auto* page = around<BaokuEctype>(this)) page->fight(*record());
}
