#pragma once

#include "Classes/ui/fightPrepared/result/Spoils.h"
#include "Classes/ui/main/MapScreens.h"

// What a mission has brought when there is no battle to watch, over the world map: the spoils, and how the player's
// experience grows.
class FightResultLayer : public MissionResult {
public:
    static Ref<FightResultLayer> create() { return createWithInit<FightResultLayer>(); }
    bool init() override;
    void bind(Binder& layout) override;
    void fillData(util::ReplyList* rewards, int unused) override;
    bool touchBegan(const Touch&) override { return isVisibleWithAncestors(); }
    void close();

private:
    void showAmount(const Spoils::Amount& amount);
    void showExp();
    void levelup(float);

    int _gainedExp = 0;
    Ref<Label> _expGainLabel, _moneyGainLabel, _zhenyuanLabel, _yuanshenLabel, _pointGainLabel, _expLabel, _levelLabel;
    Ref<Sprite> _expBar, _expProgress, _star1, _star2, _star3, _hunyuSprite, _jifenSprite, _treasureSprite;
    Ref<Layer> _items;
    Ref<MenuItem> _closeMenuItem;
};
