#pragma once

#include "Classes/object/Dungeon.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/PopUp.h"

// Today's boss of the palace of heaven, with what he may leave behind.
class WelkinView : public HomePage {
public:
    static Ref<WelkinView> create() { return createWithInit<WelkinView>(); }
    void bind(Binder& layout) override;
    void shown() override;
    void renewed() override;
    void showBottomBar(MainMenuLayer& bar) override;
    void timeUpdate(float) override;

private:
    void showBoss(const gameobject::Hero& boss);
    void showDrops();
    void ok();
    void back();
    void openRuleBox();

    Ref<Label> _fightTimes, _reflashTime, _name, _lvValue, _skillname, _skillDes, _specialName, _specialDes;
    Ref<Sprite> _occupation, _spriteBG;
    std::vector<Ref<HeroCardIconItem>> _icon;  // heroes that may come over to him
    Ref<HeroCardIconItem> _equipDebrisIcon, _cardDebrisIcon;
    Ref<const gameobject::TianGongMission> _mission;
};

// The rules of the welkin.
class WelkinInfoView : public PopUp {
public:
    static Ref<WelkinInfoView> create() { return createWithInit<WelkinInfoView>(); }
};
