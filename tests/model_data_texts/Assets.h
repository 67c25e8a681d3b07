#pragma once
#include <json/json.h>

#include <fstream>
#include <iterator>
#include <sstream>
#include <string>

inline std::string readAsset(const std::string& name, const std::string& folder = SOURCE_DIR "/assets/") {
    std::ifstream file(folder + name, std::ios::binary);
    EXPECT_TRUE(file) << name << " can't be read";
    return {std::istreambuf_iterator<char>(file), {}};
}

inline Json::Value parse(const std::string& text, const std::string& what) {
    Json::Value value;
    std::string errors;
    std::istringstream in(text);
    Json::CharReaderBuilder builder;
    builder["failIfExtra"] = true;
    EXPECT_TRUE(Json::parseFromStream(builder, in, &value, &errors)) << what << ": " << errors;
    return value;
}

inline Json::Value readTable(const std::string& name, const char* root = nullptr) {
    auto value = parse(readAsset(name), name);
    return root ? value[root] : value;
}
