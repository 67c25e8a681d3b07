#pragma once

#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/HeroLook.h"
#include "Classes/widgets/Tabs.h"

// A hero with what he wears, a place for each type of equipment, and what all of it adds to him.
class EquipmentView : public HomePage, public AboutHero {
public:
    static Ref<EquipmentView> create() { return createWithInit<EquipmentView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void loaded(gameobject::UserHero* hero) override;

private:
    void reLoadUI();
    void openHeroCardInfo();
    void selectPutResearch(Node* place);
    void openBaokuView();

    Ref<gameobject::UserHero> _hero;
    HeroHeader _header;
    Ref<MenuItem> _equipment, _destiny, _fabao;
    Ref<Menu> _selectCardMeun;
    Ref<Layer> _bodyword;
    std::vector<Ref<HeroCardIconItem>> _eqIcon;
    StatLabels _values;
};
