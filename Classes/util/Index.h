#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <unordered_map>

#include "Classes/util/GameObject.h"

namespace util {

// Finds the rows of a table by one or two of their fields, however long the table is. Of rows with equal fields the
// first one is found. It reads each row once, at the first question after the row came.
//     Index<Hero, &Hero::getHeroID> heroes{list};   heroes.find(101)
template <class T, auto... Fields>
class Index {
public:
    explicit Index(const gameobject::List<const T>& rows) : _rows(rows) {}

    template <class... Keys>
    const T* find(Keys... keys) const {
        static_assert(sizeof...(Keys) == sizeof...(Fields));
        for (; _read < _rows.size(); ++_read) {
            const T* row = _rows[_read].get();
            _found.try_emplace(join((row->*Fields)()...), row);
        }
        const auto found = _found.find(join(keys...));
        return found == _found.end() ? nullptr : found->second;
    }

private:
    static std::uint64_t join(int key) { return std::uint32_t(key); }
    static std::uint64_t join(int first, int second) { return join(first) << 32 | join(second); }

    const gameobject::List<const T>& _rows;
    mutable std::unordered_map<std::uint64_t, const T*> _found;
    mutable std::size_t _read = 0;
};

}  // namespace util
