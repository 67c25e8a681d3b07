#include "server/Tables.h"

#include <limits>
#include <map>
#include <unordered_map>

#include "engine/base/Json.h"
#include "engine/base/WholeFile.h"

namespace json = engine::json;

namespace server {

namespace {

Json::Value load(const std::string& name) {
    const Json::Value file = json::parse(gameFile(name + ".json")).value_or(Json::Value());
    const Json::Value& rows = file.isArray() ? file : json::member(file, name);  // either form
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

int valueOf(const Json::Value& row, std::string_view key) {
    return json::looseInteger(json::member(row, key));
}

const Json::Value& row(const std::string& name, const char* key, int number) {
    static std::map<std::pair<std::string, std::string>, std::unordered_map<int, const Json::Value*>> indexes;
    const auto [index, isNew] = indexes.try_emplace({name, key});
    if (isNew)
        for (const Json::Value& one : table(name)) index->second.emplace(valueOf(one, key), &one);
    const auto found = index->second.find(number);
    return found == index->second.end() ? Json::Value::nullSingleton() : *found->second;
}

// An unknown feature never opens.
int levelOpening(const std::string& feature) {
    for (const Json::Value& lock : table("lock2"))
        if (json::text(json::member(lock, "menu_name")) == feature) return valueOf(lock, "level");
    return std::numeric_limits<int>::max();
}

}  // namespace server
