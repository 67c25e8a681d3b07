#pragma once
// Headers that nearly every file reaches by its own includes, compiled once. No others: a file that lacks an include
// then fails here, and not only where the phone's library is built without this.
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>
