#include "Classes/GameFiles.h"

#include <filesystem>

#include "engine/base/Files.h"

void findGameFiles(const std::string& programFolder) {
    namespace fs = std::filesystem;
    std::error_code error;
    const fs::path beside = fs::weakly_canonical(programFolder, error);
    std::vector<std::string> folders;
    for (const fs::path& folder : {beside / "assets", fs::path(GAME_ASSETS), fs::path(GAME_ART)})
        for (const fs::path& place : {folder, folder / "ui"})
            if (fs::is_directory(place, error)) folders.push_back(place.string() + "/");
    engine::Files::setSearchFolders(folders);
}
