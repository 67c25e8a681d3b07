#pragma once

#include "Classes/ui/card/HeroCardList.h"

// The chooser of hero cards. Its buttons stand in the bottom bar; HerosFrame opens it.
class HeroCardListView : public Layer {
public:
    static Ref<HeroCardListView> create() { return createWithInit<HeroCardListView>(); }
    void bind(Binder& layout) override { layout.member("_list", _list); }

    void ok();
    void back();      // to the page that it was opened from
    void backMeun();  // to the team page

    HeroCardList& list() const { return *_list; }

private:
    gameobject::UserHero* contextHero() const;

    Ref<HeroCardList> _list;
};
