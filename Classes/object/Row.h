#pragma once

#include <json/value.h>

#include <cstdint>
#include <string>

namespace gameobject {

// A JSON object on its way into a record, read one key at a time:
//     void Exp::read(Row& row) { row("hero_level", _Level)("hero_lowexp", _LowExp)("hero_highexp", _HighExp); }
// An absent or null member leaves the field as it is. Integers may stand as numbers or as texts, texts as integers;
// any other kind reads as 0 or empty, and the log says where.
class Row {
public:
    // The place is for complaints: "exp.json, row 12".
    explicit Row(const Json::Value& value, std::string place = {}) : _value(value), _place(std::move(place)) {}

    Row& operator()(const char* key, int& field);
    Row& operator()(const char* key, unsigned& field);
    Row& operator()(const char* key, std::int64_t& field);
    Row& operator()(const char* key, bool& field);
    Row& operator()(const char* key, float& field);  // numbers only
    Row& operator()(const char* key, std::string& field);

    // For what has a shape of its own: calls the reader with the member when it is there.
    template <class F>
    Row& with(const char* key, F&& read) {
        const Json::Value& member = (*this)[key];
        if (!member.isNull()) read(member);
        return *this;
    }
    // The same for JSON that stands inside a text.
    template <class F>
    Row& withNested(const char* key, F&& read) {
        const Json::Value inner = nested(key);
        if (!inner.isNull()) read(inner);
        return *this;
    }

    // Null when absent.
    const Json::Value& operator[](const char* key) const;
    bool has(const char* key) const { return !(*this)[key].isNull(); }
    const Json::Value& value() const { return _value; }
    const std::string& place() const { return _place; }
    void complain(const char* key, const char* expected, const Json::Value& found) const;

private:
    Json::Value nested(const char* key) const;

    const Json::Value& _value;
    std::string _place;
};

}  // namespace gameobject
