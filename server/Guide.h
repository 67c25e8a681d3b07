#pragma once

#include "server/Call.h"

namespace server {

// The tutorial has come so far, and goes on there at the next login. Answers what its table gives for the step, which
// comes once.
Json::Value finishStep(Call& call, int step);

}  // namespace server
