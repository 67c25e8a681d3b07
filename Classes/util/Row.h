#pragma once

#include <json/value.h>

#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "Classes/util/GameObject.h"

namespace gameobject {

// A JSON object on its way into a record, read one key at a time:
//     void Exp::read(Row& row) { row("hero_level", _Level)("hero_lowexp", _Lowexp)("hero_highexp", _Highexp); }
// An absent or null member leaves the field as it is. Integers may stand as numbers or as texts, texts as integers;
// any other kind reads as 0 or empty, and the log says where.
class Row {
public:
    // The place is for complaints.
    explicit Row(const Json::Value& value, std::string place = {}) : _value(value), _place(std::move(place)) {}
    // "exp.json, row 12"; the file's name must outlive the row.
    Row(const Json::Value& value, const char* file, int number) : _value(value), _file(file), _number(number) {}

    Row& operator()(const char* key, int& field);
    Row& operator()(const char* key, bool& field);   // an integer that isn't 0; true itself is none
    Row& operator()(const char* key, float& field);  // numbers only
    Row& operator()(const char* key, std::string& field);
    template <class Enum, class = std::enable_if_t<std::is_enum_v<Enum>>>
    Row& operator()(const char* key, Enum& field) {
        int value = static_cast<int>(field);
        (*this)(key, value);
        field = static_cast<Enum>(value);
        return *this;
    }

    // A mark that only a 1 sets.
    Row& mark(const char* key, bool& field);
    // Servers tell how many seconds are left; records keep when that is.
    template <class Time>
    Row& timeLeft(const char* key, Time& field) {
        return with(key, [&](const Json::Value& seconds) { field = timeAfter(seconds); });
    }
    // A number whose fraction is dropped: 7.9 gives 7, where the reading above gives 0.
    Row& whole(const char* key, int& field);
    // The pieces of a text, appended. Empty pieces don't count.
    Row& list(const char* key, std::vector<int>& field, const char* delimiter = ",");
    Row& list(const char* key, std::vector<std::string>& field, const char* delimiter = ",");
    // An array of objects, appended as records.
    template <class T>
    Row& records(const char* key, List<T>& field) {
        const Json::Value& member = (*this)[key];
        if (!member.isNull() && !member.isArray()) complain(key, "list", member);
        int number = 0;
        if (member.isArray()) {
            for (const Json::Value& element : member) {
                Row row(element, place() + ", " + key, ++number);
                field.push_back(T::create());
                field.back()->read(row);
            }
        }
        return *this;
    }

    // For what has a shape of its own: calls the reader with the member when it is there.
    template <class F>
    Row& with(const char* key, F&& read) {
        const Json::Value& member = (*this)[key];
        if (!member.isNull()) read(member);
        return *this;
    }
    // The same for JSON that stands inside a text. An empty text stands for nothing, as in the forms below.
    template <class F>
    Row& withNested(const char* key, F&& read) {
        const Json::Value inner = nested(key);
        if (!inner.isNull()) read(inner);
        return *this;
    }
    // The same for an object inside a text, as a row of its own.
    template <class F>
    Row& inside(const char* key, F&& read) {
        const Json::Value inner = nestedObject(key);
        Row row(inner, *this, key);
        if (!inner.isNull()) read(row);
        return *this;
    }
    // The same for an object of names and values: calls the reader with each, by ascending names.
    template <class F>
    Row& members(const char* key, F&& read) {
        const Json::Value inner = nestedObject(key);
        for (auto member = inner.begin(); member != inner.end(); ++member) {
            const char* end = nullptr;
            read(member.memberName(&end), *member);
        }
        return *this;
    }
    // The same where the names are numbers, such as the items of a reward.
    template <class F>
    Row& numbered(const char* key, F&& read) {
        return members(key, [&](const char* name, const Json::Value& value) { read(number(name), value); });
    }

    // For texts of which an empty one is a fault like any other that isn't JSON: row.filled("equips").withNested(...)
    Row& filled(const char* key);

    // Null when absent.
    const Json::Value& operator[](const char* key) const;
    bool has(const char* key) const { return !(*this)[key].isNull(); }
    const Json::Value& value() const { return _value; }
    std::string place() const;
    void complain(const char* key, const char* expected, const Json::Value& found) const;

private:
    Row(const Json::Value& value, const Row& above, const char* key) : _value(value), _above(&above), _file(key) {}
    Row(const Json::Value& value, std::string place, int number)
        : _value(value), _place(std::move(place)), _number(number) {}

    Row& take(const char* key, const Json::Value& member, int& field);
    Json::Value nested(const char* key) const;
    Json::Value nestedObject(const char* key) const;
    static int number(const char* text);
    static int timeAfter(const Json::Value& seconds);

    const Json::Value& _value;
    // The place is put together only when something is wrong there.
    const Row* _above = nullptr;
    const char* _file = nullptr;
    std::string _place;
    int _number = 0;
};

}  // namespace gameobject
