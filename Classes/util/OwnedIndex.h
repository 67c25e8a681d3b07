#pragma once

#include <unordered_map>

#include "Classes/util/GameObject.h"

namespace util {

// Finds a record in a list that others change as they like. It remembers where each id stood and looks through the
// list only when that isn't true any more.
template <class T, auto Id>
class OwnedIndex {
public:
    T* find(const gameobject::List<T>& list, int id) const {
        if (list.size() < _read) forget();
        readTo(list);
        const auto known = _positions.find(id);
        if (known != _positions.end() && (list[known->second].get()->*Id)() == id) return list[known->second].get();
        const auto found =
            std::find_if(list.rbegin(), list.rend(), [&](const auto& one) { return (one.get()->*Id)() == id; });
        if (found == list.rend()) return nullptr;
        forget();
        readTo(list);
        return found->get();
    }

private:
    void forget() const {
        _positions.clear();
        _read = 0;
    }
    void readTo(const gameobject::List<T>& list) const {
        for (; _read < list.size(); ++_read) _positions[(list[_read].get()->*Id)()] = _read;
    }

    mutable std::unordered_map<int, std::size_t> _positions;
    mutable std::size_t _read = 0;
};

}  // namespace util
