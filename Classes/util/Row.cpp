#include "Classes/util/Row.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/util/Sum.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace json = engine::json;

namespace gameobject {

namespace {

bool isEmptyText(const Json::Value& value) {
    return value.isString() && *value.asCString() == 0;
}

// Whether the number counts as it is; all others read as 0.
bool isUsable(const Json::Value& number) {
    return number.type() == Json::intValue && number.isInt();
}

bool hasOnlyUsableNumbers(const Json::Value& value) {
    if (value.isNumeric()) return isUsable(value);
    return std::all_of(value.begin(), value.end(), hasOnlyUsableNumbers);
}

}  // namespace

const Json::Value& Row::operator[](const char* key) const {
    return json::member(_value, key);
}

std::string Row::place() const {
    if (_above) return _above->place() + ", \"" + _file + "\"";
    const std::string place = _file ? _file : _place;
    return _number ? place + ", row " + std::to_string(_number) : place;
}

void Row::complain(const char* key, const char* expected, const Json::Value& found) const {
    std::string shown = json::write(found).substr(0, 60);
    while (!shown.empty() && shown.back() == '\n') shown.pop_back();
    engine::log("%s, \"%s\": %s expected, found %s", place().c_str(), key, expected, shown.c_str());
}

Row& Row::operator()(const char* key, int& field) {
    return take(key, (*this)[key], field);
}

Row& Row::take(const char* key, const Json::Value& member, int& field) {
    if (member.isNull()) return *this;
    if (!isUsable(member) && !member.isString()) complain(key, "integer", member);
    field = json::looseInteger(member);
    return *this;
}

Row& Row::operator()(const char* key, bool& field) {
    int value = field;
    (*this)(key, value);
    field = value != 0;
    return *this;
}

Row& Row::operator()(const char* key, float& field) {
    const Json::Value& member = (*this)[key];
    if (member.isNull()) return *this;
    if (!member.isNumeric()) complain(key, "number", member);
    field = static_cast<float>(json::real(member));
    return *this;
}

Row& Row::operator()(const char* key, std::string& field) {
    const Json::Value& member = (*this)[key];
    if (member.isNull()) return *this;
    if (!member.isString() && !member.isIntegral()) complain(key, "text", member);
    field = json::looseText(member);
    return *this;
}

Row& Row::whole(const char* key, int& field) {
    const Json::Value& member = (*this)[key];
    if (member.type() != Json::realValue) return take(key, member, field);
    field = json::integer(member);
    return *this;
}

Row& Row::list(const char* key, std::vector<int>& field, const char* delimiter) {
    std::vector<std::string> pieces;
    list(key, pieces, delimiter);
    for (const std::string& piece : pieces) field.push_back(number(piece.c_str()));
    return *this;
}

Row& Row::list(const char* key, std::vector<std::string>& field, const char* delimiter) {
    std::string text;
    (*this)(key, text);
    for (std::string& piece : util::Tool::split(text, delimiter)) field.push_back(std::move(piece));
    return *this;
}

Row& Row::filled(const char* key) {
    const Json::Value& member = (*this)[key];
    if (isEmptyText(member)) complain(key, "Json::Reader Parse error! JSON in a text", member);
    return *this;
}

int Row::number(const char* text) {
    return util::inRange(std::strtoll(text, nullptr, 10));
}

int Row::timeAfter(const Json::Value& seconds) {
    return util::Tool::timeAfter(json::looseInteger(seconds));
}

Row& Row::mark(const char* key, bool& field) {
    return with(key, [&](const Json::Value& value) { field = json::looseInteger(value) == 1; });
}

Json::Value Row::nested(const char* key) const {
    const Json::Value& member = (*this)[key];
    if (member.isNull()) return {};
    if (isEmptyText(member)) return {};
    Json::Value inner = json::nested(member);
    if (inner.isNull()) complain(key, "Json::Reader Parse error! JSON in a text", member);
    if (!hasOnlyUsableNumbers(inner)) complain(key, "integers", member);
    return inner;
}

Json::Value Row::nestedObject(const char* key) const {
    Json::Value inner = nested(key);
    if (inner.isNull() || inner.isObject()) return inner;
    complain(key, "Json::Reader Parse error! Object in a text", inner);
    return {};
}

void GameObject::readJson(const Json::Value& value) {
    Row row(value, "reply");
    read(row);
}

Json::Value GameObject::writeJson(Json::Value, bool, const char*) const {
    return {};
}

Json::Value GameObject::wrapped(Json::Value fields, const char* name) {
    Json::Value whole(Json::objectValue);
    whole[name] = std::move(fields);
    return whole;
}

}  // namespace gameobject
