#pragma once

#include "Classes/control/Control.h"

namespace control {

// Goods and card draws, and the stamina that other screens buy.
class StoreControl : public Controller {
public:
    static StoreControl& shareStoreControl();

private:
    StoreControl();
};

}  // namespace control
