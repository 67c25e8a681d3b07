#pragma once

#include "Classes/data/Store.h"
#include "Classes/widgets/ChoiceList.h"

class MainMenuLayer;

// All that money buys. What is chosen is ordered from the bottom bar; a card isn't while one runs.
class RechargeItemList : public ChoiceList {
public:
    static Ref<RechargeItemList> create() { return createWithInit<RechargeItemList>(); }
    void onLoaded() override;

    // Shows the goods anew, with nothing chosen.
    void listreload();
    // Once a second, and after a payment: the cards count down.
    void checkRemainderTime();
    // False when nothing is chosen that can be bought.
    bool showBottomBar(MainMenuLayer& bar);

    // How long the running card lasts; empty without one.
    static std::string remainder();
    static bool isOnSale(const gameobject::MonthVipItem& product);

private:
    void chosenAnew();
    void buy();
    static void buyItem(int itemId);

    std::string _shownRemainder;
};
