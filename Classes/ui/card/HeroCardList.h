#pragma once

#include "Classes/ui/card/HeroCardItemCell.h"
#include "Classes/ui/main/HeroChoice.h"

// The player's cards to choose from. What for decides which are listed, in which order, and which may be chosen.
class HeroCardList : public ChoiceList {
public:
    using Heros = gameobject::List<gameobject::UserHero>;

    static Ref<HeroCardList> create() { return createWithInit<HeroCardList>(); }
    void open(const HeroChoice& choice);
    // Some of the player's cards have changed, or are no more.
    void cardsChanged();

    const HeroChoice& choice() const { return _choice; }
    // In the order of choosing; at first those that were chosen before.
    Heros selection() const;
    int leaderships() const;  // of the team that is being chosen
    int salePrice() const;    // of all that is chosen

    // The usual order begins with the team and goes on with the best; for feeding and selling the least come first.
    static void sortHeroCardList(Heros& cards, EselectType mode);
    static int salePrice(const gameobject::UserHero& card);
    // Who fights or defends the arena: neither food nor for sale.
    static HeroChoice::Cards inTeams();

    Ref<ListRow> rowAt(ListView* list, int index) override;
    void rowTouched(ListView* list, ListRow* row) override;
    // Tells in the bottom bar how the choice stands.
    void makeBottomInfo();

private:
    Heros getHeroCardList() const;
    bool isAllowed(int cardID) const;

    HeroChoice _choice;
};
