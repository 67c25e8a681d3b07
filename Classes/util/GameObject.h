#pragma once

#include <json/value.h>

#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"

using engine::make;
using engine::Object;
using engine::Ref;
using engine::Weak;

// A record's field with its accessors: GAME_FIELD(int, Level) gives getLevel, setLevel and the member _Level.
// A start value may follow: GAME_FIELD(int, Level) = 1;
#define GAME_FIELD(type, Name)      \
public:                             \
    const type& get##Name() const { \
        return _##Name;             \
    }                               \
    void set##Name(type value) {    \
        _##Name = std::move(value); \
    }                               \
                                    \
protected:                          \
    type _##Name

// The same for lists and tables that others fill and change in place: getUserHeros().push_back(card).
#define GAME_OPEN_FIELD(type, Name) \
public:                             \
    type& get##Name() {             \
        return _##Name;             \
    }                               \
    GAME_FIELD(type, Name)

// The usual head of a record that a table fills: its maker and its list of keys.
#define GAME_RECORD(Class)       \
public:                          \
    static Ref<Class> create() { \
        return make<Class>();    \
    }                            \
    void read(gameobject::Row& row) override

namespace gameobject {

class Row;

template <class T>
using List = std::vector<Ref<T>>;

// Base of the records that tables and replies fill. A subclass has create() and either lists its keys in read(row) or
// has a readJson(value) of its own. Both leave every field alone that the object doesn't name.
class GameObject : public Object {
public:
    GameObject() = default;
    // A record of its own with the same values. Records inside it are shared.
    GameObject(const GameObject&) : Object() {}

    virtual void read(Row&) {}
    void readJson(const Json::Value& value);
    // Adds the fields to the value, or, when wrapped, answers a new object that holds them under the name. Few records
    // have this.
    virtual Json::Value writeJson(Json::Value value, bool wrap, const char* name) const;

protected:
    static Json::Value wrapped(Json::Value fields, const char* name);
};

// A table's row that a player changes: his own copy.
//     const auto task = copyOf(*row);
//     task->setIsComplete(true);
template <class T>
Ref<T> copyOf(const T& record) {
    return make<T>(record);
}

}  // namespace gameobject
