#pragma once

#include "Classes/control/EquipmentControl.h"
#include "Classes/ui/equipment/EqlevelUpView.h"
#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/EquipmentDetail.h"

// A piece that a hero wears, and what can be done with it.
class EquipmentInfo : public HomePage, public AboutHero, public Shows<control::RaisingScreen> {
public:
    static Ref<EquipmentInfo> create() { return createWithInit<EquipmentInfo>(); }
    void bind(Binder& layout) override;
    void showBottomBar(MainMenuLayer& bar) override;
    void load(gameobject::UserEquipment* piece, gameobject::UserHero* hero);
    void loaded(gameobject::UserHero* hero) override { _hero = hero; }
    void renewed() override;
    void closing() override;

    void raised(const gameobject::UserEquipment& piece) override;
    void notRaised() override;

private:
    void back();
    void openEquipmentUpdate();
    void openDischarge();
    void openExchange();

    Ref<gameobject::UserHero> _hero;
    Ref<gameobject::UserEquipment> _piece;
    Ref<EquipmentDetail> _detail;
    Weak<EqlevelUpView> _levelUp;
};
