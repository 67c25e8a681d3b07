#include "Classes/object/Row.h"

#include "Classes/object/GameObject.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace json = engine::json;

namespace gameobject {

const Json::Value& Row::operator[](const char* key) const {
    return json::member(_value, key);
}

void Row::complain(const char* key, const char* expected, const Json::Value& found) const {
    std::string shown = json::write(found).substr(0, 60);
    while (!shown.empty() && shown.back() == '\n') shown.pop_back();
    engine::log("%s, \"%s\": %s expected, found %s", _place.c_str(), key, expected, shown.c_str());
}

Row& Row::operator()(const char* key, int& field) {
    const Json::Value& member = (*this)[key];
    if (member.isNull()) return *this;
    if (!member.isNumeric() && !member.isString()) complain(key, "integer", member);
    field = json::looseInteger(member);
    return *this;
}

Row& Row::operator()(const char* key, unsigned& field) {
    int value = static_cast<int>(field);
    (*this)(key, value);
    field = static_cast<unsigned>(value);
    return *this;
}

Row& Row::operator()(const char* key, std::int64_t& field) {
    int value = 0;
    if (!has(key)) return *this;
    (*this)(key, value);
    field = value;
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

Json::Value Row::nested(const char* key) const {
    const Json::Value& member = (*this)[key];
    if (!member.isString() || member.asString().empty()) return {};
    Json::Value inner = json::nested(member);
    if (inner.isNull()) complain(key, "JSON in a text", member);
    return inner;
}

void GameObject::readJson(const Json::Value& value) {
    Row row(value);
    read(row);
}

}  // namespace gameobject
