#pragma once

#include <json/value.h>

#include <optional>
#include <string>
#include <string_view>

// The only door through which JSON from outside comes in. Nothing here throws: a value of the wrong kind reads as the
// default, a missing member as null.
namespace engine::json {

// An empty optional for broken text. Comments are allowed; a byte-order mark and very deep nesting are errors.
std::optional<Json::Value> parse(std::string_view text);
// A file of the search folders; an empty optional when it is missing or broken, with one log line.
std::optional<Json::Value> load(const std::string& name);

// Strict: a number (its fraction is dropped), a number, a text.
int integer(const Json::Value& value, int otherwise = 0);
double real(const Json::Value& value, double otherwise = 0);
std::string text(const Json::Value& value, const std::string& otherwise = {});

// Tolerant: a signed 32-bit integer, or a text by its leading digits; a text, or an integer in decimal.
int looseInteger(const Json::Value& value);
std::string looseText(const Json::Value& value);

const Json::Value& member(const Json::Value& object, std::string_view name);
const Json::Value& element(const Json::Value& list, std::size_t index);
// JSON inside a text; null when the value is no text or the text no JSON.
Json::Value nested(const Json::Value& text);

// No blanks, members in ascending order, one line feed at the end, Chinese as it is.
std::string write(const Json::Value& value);

}  // namespace engine::json
