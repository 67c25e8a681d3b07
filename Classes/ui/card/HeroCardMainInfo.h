#pragma once

#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardDestinyIcon.h"
#include "Classes/widgets/HeroLook.h"

// A hero with his destinies, and the ways to all that makes him stronger.
class HeroCardMainInfo : public HomePage, public AboutHero {
public:
    static Ref<HeroCardMainInfo> create() { return createWithInit<HeroCardMainInfo>(); }
    void bind(Binder& layout) override;
    void loaded(gameobject::UserHero* hero) override;

private:
    template <auto opener>
    void openFor();
    void selectCardhero();
    void selectPutResearch(Node* button);
    void reLoadUI();

    Ref<gameobject::UserHero> _hero;
    Ref<Node> _cardHero;
    Ref<Menu> _selectCardMeun, _extendMenu, _destinysMenu;
    StatLabels _values;
    std::vector<Ref<HeroCardDestinyIcon>> _researchIcon;
};
