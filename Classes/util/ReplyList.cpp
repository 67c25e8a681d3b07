#include "Classes/util/ReplyList.h"

#include <algorithm>
#include <cstdlib>

namespace util {

namespace {

std::optional<int> toInteger(const ReplyList::Value& value) {
    if (const int* number = std::get_if<int>(&value)) return *number;
    if (const auto* text = std::get_if<std::string>(&value)) return std::atoi(text->c_str());
    return std::nullopt;
}

}  // namespace

void ReplyList::add(std::string key, Value value) {
    Values values;
    values.push_back(std::move(value));
    _entries.push_back({std::move(key), std::move(values), false});
}

void ReplyList::addList(std::string key, Values values) {
    _entries.push_back({std::move(key), std::move(values), true});
}

const ReplyList::Entry* ReplyList::find(const std::string& key) const {
    const auto found =
        std::find_if(_entries.rbegin(), _entries.rend(), [&](const Entry& entry) { return entry.key == key; });
    return found == _entries.rend() ? nullptr : &*found;
}

std::optional<int> ReplyList::integer(const std::string& key) const {
    const Entry* entry = find(key);
    return entry && !entry->isList ? toInteger(entry->values.front()) : std::nullopt;
}

std::string ReplyList::text(const std::string& key) const {
    const Entry* entry = find(key);
    if (!entry || entry->isList) return {};
    if (const auto* text = std::get_if<std::string>(&entry->values.front())) return *text;
    const int* number = std::get_if<int>(&entry->values.front());
    return number ? std::to_string(*number) : std::string();
}

std::vector<int> ReplyList::integers(const std::string& key) const {
    std::vector<int> numbers;
    const Entry* entry = find(key);
    if (!entry || !entry->isList) return numbers;
    for (const Value& value : entry->values)
        if (const auto number = toInteger(value)) numbers.push_back(*number);
    return numbers;
}

}  // namespace util
