#pragma once

#include <json/value.h>

#include <algorithm>
#include <vector>

// Changes in the bytes mostly end in files that are no JSON at all. Here the rows stay rows, but their values change
// places, so that keys hold the kinds and numbers of others.
inline void mixValues(Json::Value& value, std::size_t by) {
    if (value.empty() || (!value.isObject() && !value.isArray())) return;
    for (Json::Value& member : value) mixValues(member, by);
    if (!value.isObject() || value.begin()->isArray()) return;
    std::vector<Json::Value> values(value.begin(), value.end());
    std::rotate(values.begin(), values.begin() + std::ptrdiff_t(by % values.size()), values.end());
    std::copy(values.begin(), values.end(), value.begin());
}
