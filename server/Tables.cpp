#include "server/Tables.h"

#include <map>

#include "engine/base/Json.h"
#include "engine/base/WholeFile.h"

namespace json = engine::json;

namespace server {

namespace {

Json::Value load(const std::string& name) {
    const Json::Value file = json::parse(gameFile(name + ".json")).value_or(Json::Value());
    const Json::Value& rows = json::member(file, name);
    return rows.isArray() ? rows : Json::Value(Json::arrayValue);
}

}  // namespace

std::string gameFile(const std::string& name) {
    return engine::readWhole(GAME_ASSETS "/" + name);
}

// Requests are answered one after the other, see Game.
const Json::Value& table(const std::string& name) {
    static std::map<std::string, Json::Value> tables;
    const auto known = tables.find(name);
    return known != tables.end() ? known->second : tables.emplace(name, load(name)).first->second;
}

const Json::Value& row(const std::string& name, const char* key, int number) {
    for (const Json::Value& one : table(name))
        if (json::looseInteger(json::member(one, key)) == number) return one;
    return Json::Value::nullSingleton();
}

}  // namespace server
