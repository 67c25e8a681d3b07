#pragma once

#include "server/World.h"

namespace server {

// Lets others live in the world of somebody who plays on his own machine: rivals in arena and tower, and people to
// meet. They are the same each time, so nobody saves them.
void addResidents(World& world);

}  // namespace server
