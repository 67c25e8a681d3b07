#pragma once

#include <json/value.h>

#include <string>
#include <string_view>

namespace server {

// The rows of one of the game's own tables: table("loginitems"). An empty list when there is none.
const Json::Value& table(const std::string& name);
// The first row whose key has the number; null without one.
const Json::Value& row(const std::string& name, const char* key, int number);
// A number of a row; 0 where there is none.
int valueOf(const Json::Value& row, std::string_view key);
// The player's level at which the game opens a feature: levelOpening("lm_Dragon").
int levelOpening(const std::string& feature);

// Any other of the game's files, whole.
std::string gameFile(const std::string& name);

}  // namespace server
