#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "Classes/util/GameObject.h"

namespace util {

// What a reply holds for its controller, by keys. Records are ready to use, and the player is up to date already. A key
// that isn't there, or that holds something else, answers nothing or the default; of equal keys the last one counts.
class ReplyList : public gameobject::GameObject {
public:
    using Value = std::variant<int, std::string, Ref<Object>>;
    using Values = std::vector<Value>;

    bool has(const std::string& key) const { return find(key) != nullptr; }
    // Numbers may stand as texts and texts as numbers.
    std::optional<int> integer(const std::string& key) const;
    int integer(const std::string& key, int otherwise) const { return integer(key).value_or(otherwise); }
    std::string text(const std::string& key) const;
    std::vector<int> integers(const std::string& key) const;

    // "item" is a list of its own: record<ReplyList>("item"); "probeItem" is several.
    template <class T>
    Ref<T> record(const std::string& key) const {
        const Entry* entry = find(key);
        return entry && !entry->isList ? recordOf<T>(entry->values.front()) : nullptr;
    }
    template <class T>
    gameobject::List<T> records(const std::string& key) const {
        gameobject::List<T> found;
        const Entry* entry = find(key);
        if (!entry || !entry->isList) return found;
        for (const Value& value : entry->values)
            if (auto record = recordOf<T>(value)) found.push_back(std::move(record));
        return found;
    }

    void add(std::string key, Value value);
    void addList(std::string key, Values values);
    template <class T>
    void addRecords(std::string key, const gameobject::List<T>& records) {
        addList(std::move(key), Values(records.begin(), records.end()));
    }

    struct Entry {
        std::string key;
        Values values;
        bool isList;
    };
    // In the order in which the reply was read.
    const std::vector<Entry>& entries() const { return _entries; }

private:
    template <class T>
    static Ref<T> recordOf(const Value& value) {
        const auto* object = std::get_if<Ref<Object>>(&value);
        return object ? engine::cast<T>(*object) : nullptr;
    }
    const Entry* find(const std::string& key) const;

    std::vector<Entry> _entries;
};

}  // namespace util
