#pragma once

#include <json/value.h>

#include <map>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Json.h"

// The server's records name their members once, in the words of the protocol:
//     struct Equipment {
//         int id = 0, equip_id = 0, level = 1;
//         void fields(auto& f) { f("id", id)("equip_id", equip_id)("level", level); }
//     };
// From that they are read (state files) and written (state files and replies). Members may be numbers, texts, records,
// lists of these, and tables with numbers as keys.
namespace server {

// A moment to come. Replies and state files tell the seconds until then; what the server keeps for itself tells the
// moment, {"at": 1735689600}, since time goes on while the server doesn't.
struct Until {
    int at = 0;
    int left() const { return std::max(at - int(engine::Clock::now()), 0); }
    // Nobody waits longer because the clock was set back.
    void atMost(int seconds) { at = std::min(at, int(engine::Clock::now()) + seconds); }
};

template <class T>
Json::Value toJson(const T& value, bool own = false, const std::set<std::string>& only = {});
template <class T>
void fromJson(const Json::Value& json, T& value);

class FieldWriter {
public:
    FieldWriter(bool own, const std::set<std::string>& only) : _own(own), _only(only) {}

    template <class T>
    FieldWriter& operator()(const char* name, const T& value) {
        if (_only.empty() || _only.count(name)) json[name] = toJson(value, _own);
        return *this;
    }
    // Kept in state files; the client never sees it.
    template <class T>
    FieldWriter& own(const char* name, const T& value) {
        return _own ? (*this)(name, value) : *this;
    }
    // The protocol writes some lists as texts that hold JSON.
    template <class T>
    FieldWriter& text(const char* name, const T& value) {
        std::string text = engine::json::write(toJson(value, _own));
        text.pop_back();  // the line feed
        return (*this)(name, text);
    }

    Json::Value json{Json::objectValue};

private:
    bool _own;
    const std::set<std::string>& _only;
};

class FieldReader {
public:
    explicit FieldReader(const Json::Value& json) : _json(json) {}

    template <class T>
    FieldReader& operator()(const char* name, T& value) {
        const Json::Value& member = engine::json::member(_json, name);
        if (!member.isNull()) fromJson(member, value);
        return *this;
    }
    template <class T>
    FieldReader& own(const char* name, T& value) {
        return (*this)(name, value);
    }
    template <class T>
    FieldReader& text(const char* name, T& value) {
        const Json::Value inner = engine::json::nested(engine::json::member(_json, name));
        if (!inner.isNull()) fromJson(inner, value);
        return *this;
    }

private:
    const Json::Value& _json;
};

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsTable : std::false_type {};
template <class T>
struct IsTable<std::map<int, T>> : std::true_type {};

template <class T>
Json::Value toJson(const T& value, bool own, const std::set<std::string>& only) {
    if constexpr (std::is_same_v<T, bool>) {
        return int(value);  // the protocol has no true and false
    } else if constexpr (std::is_same_v<T, int> || std::is_same_v<T, std::string>) {
        return value;
    } else if constexpr (std::is_same_v<T, Until>) {
        if (!own) return value.left();
        Json::Value moment;
        moment["at"] = value.at;
        return moment;
    } else if constexpr (IsVector<T>::value) {
        Json::Value list(Json::arrayValue);
        for (const auto& element : value) list.append(toJson(element, own));
        return list;
    } else if constexpr (IsTable<T>::value) {
        Json::Value table(Json::objectValue);
        for (const auto& [key, element] : value) table[std::to_string(key)] = toJson(element, own);
        return table;
    } else {
        FieldWriter writer(own, only);
        const_cast<T&>(value).fields(writer);  // a writer changes nothing
        return writer.json;
    }
}

template <class T>
void fromJson(const Json::Value& json, T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        value = engine::json::looseInteger(json) != 0;
    } else if constexpr (std::is_same_v<T, int>) {
        value = engine::json::looseInteger(json);
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = engine::json::looseText(json);
    } else if constexpr (std::is_same_v<T, Until>) {
        value.at = json.isObject() ? engine::json::looseInteger(engine::json::member(json, "at"))
                                   : int(engine::Clock::now()) + engine::json::looseInteger(json);
    } else if constexpr (IsVector<T>::value) {
        value.clear();
        if (!json.isArray()) return;
        for (const Json::Value& element : json) fromJson(element, value.emplace_back());
    } else if constexpr (IsTable<T>::value) {
        value.clear();
        if (!json.isObject()) return;
        for (auto member = json.begin(); member != json.end(); ++member)
            fromJson(*member, value[std::atoi(member.name().c_str())]);
    } else {
        FieldReader reader(json);
        value.fields(reader);
    }
}

}  // namespace server
