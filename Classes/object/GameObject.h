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

namespace gameobject {

template <class T>
using List = std::vector<Ref<T>>;

// Base of the records that tables and replies fill. A subclass has create() and readJson(value), which leaves every
// field alone that the object doesn't name.
class GameObject : public Object {
public:
    GameObject() = default;
};

}  // namespace gameobject
