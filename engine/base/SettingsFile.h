#pragma once

#include <json/value.h>

#include <optional>
#include <string>
#include <string_view>

// The settings file: the digest of what follows on the first line, then one JSON object.
namespace engine::settingsfile {

std::string write(const Json::Value& values);
// Null when anything is missing or changed.
std::optional<Json::Value> read(std::string_view bytes);

}  // namespace engine::settingsfile
