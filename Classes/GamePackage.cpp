#include "Classes/GamePackage.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>

#include "Classes/net/URLResourceLoader.h"
#include "Classes/util/Tool.h"
#include "Classes/util/ZipArchiveDelegate.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Settings.h"

namespace fs = std::filesystem;

namespace {

constexpr std::size_t digestLength = 32;

bool copyPackaged(const char* name, std::ostream& to) {
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> file(SDL_RWFromFile(name, "rb"), SDL_RWclose);
    if (!file) return false;
    std::string bytes(1 << 16, '\0');
    while (const std::size_t count = SDL_RWread(file.get(), bytes.data(), 1, bytes.size()))
        to.write(bytes.data(), std::streamsize(count));
    return bool(to.flush());
}

bool unpackInto(const fs::path& folder) {
    const fs::path archive = folder / "game.zip";
    std::error_code error;
    fs::create_directories(folder, error);
    std::ofstream copy(archive, std::ios::binary);
    // The archive's own checksums tell when something is missing.
    return copyPackaged("game.zip", copy) && util::Tool::unCompress(archive, folder.string() + "/");
}

// Those downloaded for the package before would hide this one's files. What came after it is fetched again.
void removeOlderUpdates(const fs::path& assets) {
    const fs::path updates = engine::Files::writableFolder();
    ZipArchiveDelegate::finish(updates);  // or a cut one would still come
    engine::Settings::remove(URLResourceLoader::versionKey);
    engine::Settings::flush();
    std::error_code error;
    for (const fs::path& folder : {assets, assets / "ui"}) {
        fs::recursive_directory_iterator entry(folder, error);
        for (; !error && entry != end(entry); entry.increment(error))
            if (std::error_code none; !entry->is_directory(none))
                fs::remove(updates / entry->path().lexically_relative(folder), none);
    }
}

}  // namespace

std::string unpackedGame() {
    std::ostringstream digest;
    if (!copyPackaged("game.zip.md5", digest) || digest.str().size() < digestLength) return {};
    const fs::path all = engine::Files::writableFolder() + "package",
                   whole = all / digest.str().substr(0, digestLength);
    std::error_code error;
    if (fs::exists(whole, error)) return whole;
    fs::remove_all(all, error);
    const fs::path unfinished = all / "unfinished";
    const bool there = unpackInto(unfinished);
    if (there) {
        removeOlderUpdates(unfinished / "assets");
        fs::rename(unfinished, whole, error);
    }
    if (there && !error) return whole;
    engine::log("The game's files can't be unpacked into %s", all.c_str());
    fs::remove_all(all, error);
    return {};
}
