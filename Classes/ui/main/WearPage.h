#pragma once

#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/ChoiceList.h"

// A page on which the player picks one thing for a hero to put on, from its layout's "_list". What another hero wears
// changes hands only when the player agrees.
class WearPage : public HomePage, public AboutHero {
public:
    void bind(Binder& layout) override { layout.member("_list", _list); }
    void loaded(gameobject::UserHero* hero) override { _hero = hero; }
    void showBottomBar(MainMenuLayer& bar) override;
    void renewed() override { back(); }  // the hero's page tells what he wears by now
    void ok();
    virtual void back() = 0;  // to the hero's page

protected:
    // What kind of thing it is ("装备"), and what the bottom bar asks for.
    WearPage(const char* kind, const char* prompt) : _kind(kind), _prompt(prompt) {}
    virtual Ref<gameobject::UserHero> wearerOf(int id) const = 0;
    virtual void putOn(int id) = 0;  // asks the server; the answer leads on

    Ref<gameobject::UserHero> _hero;
    Ref<ChoiceList> _list;

private:
    const char *const _kind, *const _prompt;
};
