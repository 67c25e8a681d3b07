/*
 * Hands a command its request parameters in the type it asks for. The getters share one lookup,
 * which refuses a member that is absent or null; they then test the JSON type before converting,
 * and a refusal leaves the command as an exception.
 */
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

template <class T>
std::vector<T> Call::list(const char* name) const {
    const Json::Value& value = parameter(name);
    if (!value.isArray()) refuse(incomplete);
    // Just the list itself is tested above; fromJson converts the elements loosely, one by one.
    std::vector<T> elements;
    fromJson(value, elements);
    return elements;
}

std::vector<int> Call::numbers(const char* name) const {
    return list<int>(name);
}

std::vector<std::string> Call::texts(const char* name) const {
    return list<std::string>(name);
}

}  // namespace server
