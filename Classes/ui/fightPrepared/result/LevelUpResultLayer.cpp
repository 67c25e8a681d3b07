#include "Classes/ui/fightPrepared/result/LevelUpResultLayer.h"

#include "Classes/data/DataManager.h"
#include "Classes/widgets/Order.h"

bool LevelUpResultLayer::init() {
    if (!LevelUpResult::init()) return false;
    setTouchPriority(order::menu, true);
    setTouchEnabled(true);
    return true;
}

void LevelUpResultLayer::bind(Binder& layout) {
    layout.member("_LevelLabel", _LevelLabel).member("_LevelUpLabel", _LevelUpLabel);
    layout.member("_ManualLabel", _ManualLabel).member("_ManualUpLabel", _ManualUpLabel);
    layout.member("_LeaderShipsLabel", _LeaderShipsLabel).member("_LeaderShipsUpLabel", _LeaderShipsUpLabel);
    layout.member("_closeMenuItem", _closeMenuItem).handler("close:", &LevelUpResultLayer::close);
}

void LevelUpResultLayer::readData(gameobject::User* user) {
    if (!user) return;
    const std::pair<Label*, int> values[] = {
        {_LevelLabel.get(), user->getPreLevel()},
        {_LevelUpLabel.get(), user->getLevel()},
        {_ManualLabel.get(), user->getPreManual()},
        {_ManualUpLabel.get(), user->getManual()},
        {_LeaderShipsLabel.get(), user->getPreLeaderShips()},
        {_LeaderShipsUpLabel.get(), user->getLeaderShips()},
    };
    for (const auto& [label, value] : values) label->setText(std::to_string(value));
}

void LevelUpResultLayer::close() {
    player().setStatusFlag(0);
    removeFromParent();
}
