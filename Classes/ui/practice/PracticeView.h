#pragma once

#include "Classes/object/LockInfo.h"
#include "Classes/ui/main/HomeScreen.h"

// The practice modes. Each opens at a level of its own.
class PracticeView : public HomePage {
public:
    static Ref<PracticeView> create() { return createWithInit<PracticeView>(); }
    void bind(Binder& layout) override;
    void shown() override;

private:
    void lock(gameobject::LockMenuType type, MenuItem& button, Label& text) const;
    void openPVPView();
    void openTowerView();
    void openSeaView();
    void openBaokuView();
    void openWelkinView();

    Ref<Menu> _menu;
    Ref<MenuItem> _pvpBtn, _towerBtn, _seaBtn, _baokuBtn, _welkinBtn;
    Ref<Label> _pvpLabel, _towerLabel, _seaLabel, _baokuLabel, _welkinLabel;
};
