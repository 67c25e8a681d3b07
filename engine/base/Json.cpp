#include "engine/base/Json.h"

#include <json/json.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <exception>
#include <limits>
#include <memory>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine::json {

namespace {

// The library throws when texts nest too deeply, and on numbers that it can't hold.
std::optional<Json::Value> parse(std::string_view text, std::string* errors) {
    // Making a reader takes longer than reading a short text.
    thread_local const std::unique_ptr<Json::CharReader> reader = [] {
        Json::CharReaderBuilder builder;
        builder["skipBom"] = false;
        builder["collectComments"] = false;
        builder["stackLimit"] = 500;
        return std::unique_ptr<Json::CharReader>(builder.newCharReader());
    }();
    try {
        Json::Value value;
        if (reader->parse(text.data(), text.data() + text.size(), &value, errors)) return value;
    } catch (const std::exception& error) {
        if (errors) *errors = error.what();
    }
    return std::nullopt;
}

std::string stringOf(const Json::Value& value) {
    const char *begin = nullptr, *end = nullptr;
    return value.getString(&begin, &end) ? std::string(begin, end) : std::string();
}

std::optional<Json::Value> loadOne(const std::string& name) {
    const std::string bytes = Files::read(name);
    if (bytes.empty()) {
        log("%s: missing or empty", name.c_str());
        return std::nullopt;
    }
    std::string errors;
    auto value = parse(bytes, &errors);
    if (!value) {
        for (char& c : errors) c = c == '\n' ? ' ' : c;
        log("%s: %s", name.c_str(), errors.c_str());
    }
    return value;
}

template <class Number>
bool fitsInt(Number number) {
    return number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
}

}  // namespace

std::optional<Json::Value> parse(std::string_view text) {
    return parse(text, nullptr);
}

std::optional<Json::Value> load(const std::string& name) {
    return Files::readFirst(name, loadOne);
}

int integer(const Json::Value& value, int otherwise) {
    if (value.type() != Json::intValue && value.type() != Json::uintValue && value.type() != Json::realValue) {
        return otherwise;
    }
    const double number = std::trunc(value.asDouble());
    return fitsInt(number) ? int(number) : otherwise;
}

double real(const Json::Value& value, double otherwise) {
    switch (value.type()) {
        case Json::intValue:
        case Json::uintValue:
        case Json::realValue:
            return value.asDouble();
        default:
            return otherwise;
    }
}

std::string text(const Json::Value& value, const std::string& otherwise) {
    return value.isString() ? stringOf(value) : otherwise;
}

int looseInteger(const Json::Value& value) {
    if (value.type() == Json::intValue) return fitsInt(value.asInt64()) ? int(value.asInt64()) : 0;
    if (!value.isString()) return 0;
    const long long number = std::strtoll(stringOf(value).c_str(), nullptr, 10);
    return int(std::clamp<long long>(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

std::string looseText(const Json::Value& value) {
    switch (value.type()) {
        case Json::stringValue:
            return stringOf(value);
        case Json::intValue:
            return std::to_string(value.asInt64());
        case Json::uintValue:
            return std::to_string(value.asUInt64());
        default:
            return {};
    }
}

const Json::Value& member(const Json::Value& object, std::string_view name) {
    const Json::Value* found = object.isObject() ? object.find(name.data(), name.data() + name.size()) : nullptr;
    return found ? *found : Json::Value::nullSingleton();
}

const Json::Value& element(const Json::Value& list, std::size_t index) {
    return list.isArray() && index < list.size() ? list[Json::ArrayIndex(index)] : Json::Value::nullSingleton();
}

Json::Value nested(const Json::Value& text) {
    if (!text.isString()) return {};
    return parse(stringOf(text)).value_or(Json::Value());
}

std::string write(const Json::Value& value) {
    static const auto builder = [] {
        Json::StreamWriterBuilder made;
        made["indentation"] = "";
        made["commentStyle"] = "None";
        made["emitUTF8"] = true;
        return made;
    }();
    return Json::writeString(builder, value) + "\n";
}

}  // namespace engine::json
