#pragma once

#include "Classes/widgets/Common.h"

// The player's equipment, in the hero frame beside his cards.
class HeroEquipmentSaleList : public Layer {
public:
    virtual void showPieces(bool toSell) = 0;  // all that he owns
    virtual void ok() = 0;
    virtual void back() = 0;
};
