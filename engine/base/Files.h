#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// Files are asked for by bare names and found in the search folders, the first hit wins.
class Files {
public:
    // Ends with "/". Made when it isn't there.
    static std::string writableFolder();
    static void setWritableFolder(const std::string& folder);

    static std::vector<std::string> searchFolders();
    static void setSearchFolders(std::vector<std::string> folders);
    // After files have come or gone: found paths are remembered until then.
    static void forgetPaths();

    // Whether a name that a server, table or archive gives, put behind a folder's, stays below that folder.
    static bool staysInside(const std::string& name);
    // Empty when there is none. Absolute paths are answered as they are when the file exists. Any thread may ask.
    static std::string fullPath(const std::string& name);
    static bool exists(const std::string& name) { return !fullPath(name).empty(); }
    // What `read` makes of the file, by its name. Where that is nothing, of the files of that name behind it: a broken
    // file of an update doesn't hide the packaged one.
    template <class F>
    static auto readFirst(const std::string& name, F&& read) {
        auto value = read(name);
        if (value) return value;
        for (const std::string& path : filesBehind(name))
            if ((value = read(path))) break;
        return value;
    }
    // The whole file; empty when it is missing or empty.
    static std::string read(const std::string& name);
    // Into the writable folder, whole or not at all.
    static bool write(const std::string& name, std::string_view bytes);

private:
    static std::vector<std::string> filesBehind(const std::string& name);
};

// Reads "{0.5,0.2}"; anything else gives zeros.
Vec2 pointFromText(std::string_view text);

}  // namespace engine
