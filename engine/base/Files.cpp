#include "engine/base/Files.h"

#include <sys/stat.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/WholeFile.h"

namespace engine {

namespace {

struct Places {
    std::mutex mutex;
    std::string writable;
    std::vector<std::string> search{programFolder() + "assets/", "assets/"};
    std::unordered_map<std::string, std::string> found;
};

// Never destroyed: detached threads may ask for a path while the process ends.
Places& places() {
    static auto& places = *new Places;
    return places;
}

std::string asFolder(std::string folder) {
    if (!folder.empty() && folder.back() != '/') folder += '/';
    return folder;
}

std::string homeFolder() {
    for (const auto& [variable, below] : {std::pair{"XDG_DATA_HOME", "/heroes/"}, {"HOME", "/.local/share/heroes/"}}) {
        const char* value = std::getenv(variable);
        if (value && *value == '/') return std::string(value) + below;
    }
    return programFolder() + "data/";
}

bool isFile(const std::string& path) {
    struct stat information;
    return ::stat(path.c_str(), &information) == 0 && S_ISREG(information.st_mode);
}

// Whether the name can be a file's, and doesn't lead upwards.
bool isSound(const std::string& name) {
    return !name.empty() && name.find('\0') == std::string::npos &&
           ("/" + name + "/").find("/../") == std::string::npos;
}

}  // namespace

std::string Files::writableFolder() {
    const std::lock_guard lock(places().mutex);
    auto& folder = places().writable;
    if (folder.empty()) folder = homeFolder();
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return folder;
}

void Files::setWritableFolder(const std::string& folder) {
    const std::lock_guard lock(places().mutex);
    places().writable = asFolder(folder);
    places().found.clear();
}

std::vector<std::string> Files::searchFolders() {
    const std::lock_guard lock(places().mutex);
    return places().search;
}

void Files::setSearchFolders(std::vector<std::string> folders) {
    for (auto& folder : folders) folder = asFolder(std::move(folder));
    const std::lock_guard lock(places().mutex);
    places().search = std::move(folders);
    places().found.clear();
}

void Files::forgetPaths() {
    const std::lock_guard lock(places().mutex);
    places().found.clear();
}

bool Files::staysInside(const std::string& name) {
    return isSound(name) && name.front() != '/';
}

std::string Files::fullPath(const std::string& name) {
    if (!isSound(name)) return {};
    if (name.front() == '/') return isFile(name) ? name : std::string();
    const std::lock_guard lock(places().mutex);
    if (const auto known = places().found.find(name); known != places().found.end()) return known->second;
    for (const auto& folder : places().search) {
        if (std::string path = folder + name; isFile(path)) return places().found[name] = path;
    }
    return {};
}

std::vector<std::string> Files::filesBehind(const std::string& name) {
    const std::string first = fullPath(name);
    std::vector<std::string> others;
    if (first.empty() || name.front() == '/') return others;
    for (const auto& folder : searchFolders())
        if (std::string path = folder + name; path != first && isFile(path)) others.push_back(std::move(path));
    return others;
}

std::string Files::read(const std::string& name) {
    return readWhole(fullPath(name));
}

bool Files::write(const std::string& name, std::string_view bytes) {
    if (!ENGINE_CHECK(staysInside(name), "A file's name leads out of the writable folder")) {
        return false;
    }
    const std::string path = writableFolder() + name;
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    const bool written = writeWhole(path, bytes);
    const std::lock_guard lock(places().mutex);
    places().found.erase(name);  // it may lie in front of another one now
    return written;
}

Vec2 pointFromText(std::string_view text) {
    const auto skipBlanks = [&] { text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size())); };
    const auto take = [&](char expected) {
        skipBlanks();
        const bool there = text.starts_with(expected);
        if (there) text.remove_prefix(1);
        return there;
    };
    const auto number = [&](float& value) {
        take('+');
        skipBlanks();
        double read = 0;
        const std::size_t length = readNumber(text, read);
        text.remove_prefix(length);
        value = static_cast<float>(read);
        return length > 0 && std::isfinite(value);
    };
    Vec2 point;
    const bool whole = take('{') && number(point.x) && take(',') && number(point.y) && take('}');
    skipBlanks();
    return whole && text.empty() ? point : Vec2{};
}

}  // namespace engine
