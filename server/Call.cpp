#include "server/Call.h"

namespace server {

const Json::Value& Call::parameter(const char* name) const {
    const Json::Value& value = engine::json::member(_parameters, name);
    if (value.isNull()) refuse(incomplete);
    return value;
}

int Call::number(const char* name) const {
    const Json::Value& value = parameter(name);
    if (!value.isInt() && !value.isString()) refuse(incomplete);
    return engine::json::looseInteger(value);
}

std::string Call::text(const char* name) const {
    const Json::Value& value = parameter(name);
    if (!value.isInt() && !value.isString()) refuse(incomplete);
    return engine::json::looseText(value);
}

std::vector<int> Call::numbers(const char* name) const {
    const Json::Value& value = parameter(name);
    if (!value.isArray()) refuse(incomplete);
    std::vector<int> numbers;
    fromJson(value, numbers);
    return numbers;
}

}  // namespace server
