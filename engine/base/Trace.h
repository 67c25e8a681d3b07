#pragma once

#include "engine/base/Log.h"

namespace engine {

// A line that tells only what was read. The log has it when the environment has GAME_TRACE.
void trace(const char* format, ...) ENGINE_PRINTF(1, 2);

}  // namespace engine
