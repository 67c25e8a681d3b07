/*
 * Keeps the game's settings in memory with a checked file behind them, and reads the setup values.
 * Calls to Settings go through store(), which loads the file at first use; changes only mark the
 * store, and nothing reaches the disk before flush. Setup shares none of this: its values come
 * from one JSON file, read once, and an override goes before them.
 */
#include "engine/base/Settings.h"

#include <map>

#include "engine/base/Digest.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/SettingsFile.h"
#include "engine/base/WholeFile.h"

namespace engine {

namespace settingsfile {

std::string write(const Json::Value& values) {
    const std::string text = json::write(values);
    return md5Text(text) + "\n" + text;
}

std::optional<Json::Value> read(std::string_view bytes) {
    constexpr std::size_t digest = 32;
    // The size is tested first, so that index 32, the place of the line break, exists.
    if (bytes.size() <= digest || bytes[digest] != '\n') return std::nullopt;
    const auto text = bytes.substr(digest + 1);
    // The digest covers the text after the line break, so a cut or edited file is refused even if
    // it is still good JSON.
    if (md5Text(text) != bytes.substr(0, digest)) return std::nullopt;
    auto values = json::parse(text);
    return values && values->isObject() ? values : std::nullopt;
}

}  // namespace settingsfile

namespace {

struct Store {
    Json::Value values{Json::objectValue};
    bool loaded = false;
    bool changed = false;
    bool fileIsWhole = false;  // only then may it become the backup

    static std::string path() { return Files::writableFolder() + "settings"; }
    static std::string backup() { return path() + ".old"; }

    // Starts from an empty store, so changes that were not flushed are lost. "loaded" is set even
    // when neither file can be read; the game then begins with no settings. After a load from the
    // backup fileIsWhole stays false, and the next save doesn't put the damaged file in the
    // backup's place.
    void load() {
        *this = {};
        loaded = true;
        for (const auto& file : {path(), backup()}) {
            const std::string bytes = readWhole(file);
            if (auto found = settingsfile::read(bytes)) {
                values = std::move(*found);
                fileIsWhole = file == path();
                return;
            }
            if (!bytes.empty()) log("%s is damaged", file.c_str());
        }
    }

    void save() {
        if (!changed) return;
        // When the write fails, "changed" stays set and the next flush tries again.
        if (!writeWhole(path(), settingsfile::write(values), fileIsWhole ? backup() : std::string())) return;
        changed = false;
        fileIsWhole = true;
    }
};

Store& store() {
    // Never deleted, so it can still be used while other static objects are destroyed.
    static auto& store = *new Store;
    if (!store.loaded) store.load();
    return store;
}

void put(const std::string& key, const Json::Value& value) {
    auto& known = store().values[key];
    // Setting an equal value leaves the store unmarked and saves a write.
    if (known == value) return;
    known = value;
    store().changed = true;
}

}  // namespace

int Settings::integer(const std::string& key, int otherwise) {
    return json::integer(json::member(store().values, key), otherwise);
}

bool Settings::flag(const std::string& key, bool otherwise) {
    const auto& value = json::member(store().values, key);
    // Only a JSON boolean counts; a stored 1 gives "otherwise".
    return value.isBool() ? value.asBool() : otherwise;
}

std::string Settings::text(const std::string& key, const std::string& otherwise) {
    return json::text(json::member(store().values, key), otherwise);
}

void Settings::set(const std::string& key, int value) {
    put(key, value);
}
void Settings::set(const std::string& key, bool value) {
    put(key, value);
}
void Settings::set(const std::string& key, const std::string& value) {
    put(key, value);
}

void Settings::remove(const std::string& key) {
    Json::Value removed;
    if (store().values.removeMember(key, &removed)) store().changed = true;
}

void Settings::flush() {
    store().save();
}
void Settings::reload() {
    store().load();
}

namespace {

Json::Value readSetup() {
    // The first file that holds an object supplies all values; the files are not merged.
    for (const auto& path : {programFolder() + "game.json", std::string("game.json"), Files::fullPath("game.json")}) {
        const std::string bytes = readWhole(path);
        if (bytes.empty()) continue;
        if (auto found = json::parse(bytes); found && found->isObject()) return std::move(*found);
        log("%s is no JSON object; it is passed over", path.c_str());
    }
    return Json::objectValue;
}

// Read when somebody first asks: a phone's game has found its files by then.
const Json::Value& setup(const std::string& key) {
    static const auto& values = *new Json::Value(readSetup());
    return json::member(values, key);
}

std::map<std::string, std::string>& overrides() {
    static auto& overrides = *new std::map<std::string, std::string>;
    return overrides;
}

}  // namespace

std::string Setup::text(const std::string& key, const std::string& otherwise) {
    const auto found = overrides().find(key);
    // An override with empty text still wins over the file.
    return found != overrides().end() ? found->second : json::text(setup(key), otherwise);
}

int Setup::integer(const std::string& key, int otherwise) {
    const auto found = overrides().find(key);
    // Overrides are kept as text, so the number is read from it here; "otherwise" plays no part
    // then.
    return found != overrides().end() ? json::looseInteger(found->second) : json::integer(setup(key), otherwise);
}

void Setup::override(const std::string& key, const std::string& value) {
    overrides()[key] = value;
}

}  // namespace engine
