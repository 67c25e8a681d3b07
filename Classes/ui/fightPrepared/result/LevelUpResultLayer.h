#pragma once

#include "Classes/ui/main/MapScreens.h"

// What a new level has changed: level, stamina and leadership, before and after.
class LevelUpResultLayer : public LevelUpResult {
public:
    static Ref<LevelUpResultLayer> create() { return createWithInit<LevelUpResultLayer>(); }
    bool init() override;
    void bind(Binder& layout) override;
    void readData(gameobject::User* user) override;
    bool touchBegan(const Touch&) override { return isVisibleWithAncestors(); }
    bool gathersTouches() const override { return true; }
    void close();

private:
    Ref<Label> _LevelLabel, _LevelUpLabel, _ManualLabel, _ManualUpLabel, _LeaderShipsLabel, _LeaderShipsUpLabel;
    Ref<MenuItem> _closeMenuItem;
};
