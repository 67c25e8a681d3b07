#pragma once

#include <json/value.h>

#include <string>

namespace server {

// All members of an object or list in one text: name, "~", value, sorted by the names' bytes.
std::string flat(const Json::Value& value);
std::string signature(const std::string& command, const std::string& userId, const std::string& flat,
                      const std::string& salt);

}  // namespace server
