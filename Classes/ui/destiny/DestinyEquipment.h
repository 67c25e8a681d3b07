#pragma once

#include "Classes/control/DestinyControl.h"
#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardDestinyIcon.h"
#include "Classes/widgets/HeroLook.h"

// A hero, the destinies that he wears, and what they give him.
class DestinyEquipment : public HomePage, public AboutHero, public Shows<control::DestinySlotsScreen> {
public:
    static Ref<DestinyEquipment> create() { return createWithInit<DestinyEquipment>(); }
    void bind(Binder& layout) override;
    void onLoaded() override { reLoadUI(); }
    void loaded(gameobject::UserHero* hero) override;
    void reLoadUI() override;
    const Ref<gameobject::UserHero>& getUserHero() const { return _hero; }

private:
    gameobject::UserDestiny* destinyAt(std::size_t place) const;
    void openHeroCardInfo();
    void selectCardhero();
    void openDestinyMainLayer();
    void selectPutResearch(Node* button);

    Ref<gameobject::UserHero> _hero;
    HeroHeader _header;
    StatLabels _values;
    Ref<Menu> _selectCardMeun, _destinysMenu;
    Ref<Node> _bodyword;
    std::vector<Ref<HeroCardDestinyIcon>> _researchIcon;
};
