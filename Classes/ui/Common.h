#pragma once
// What every screen and widget starts from. Classes/ui/custom/Widgets.h adds the game's own widgets.
#include "Classes/util/Tool.h"
#include "engine/engine.h"

using namespace engine;
