#pragma once

#include <json/value.h>

#include <string>

#include "engine/base/Geometry.h"

namespace engine {

// A property's value as the file has it. Reads are tolerant: what can't be read gives the default.
class LayoutValue {
public:
    explicit LayoutValue(const Json::Value& value) : _value(value) {}
    int integer(int otherwise = 0) const;  // a colour too, as 0xRRGGBB
    float real(float otherwise = 0) const;
    std::string text(const std::string& otherwise = {}) const;
    Size size(Size otherwise = {}) const;
    const Json::Value& json() const { return _value; }

private:
    const Json::Value& _value;
};

}  // namespace engine
