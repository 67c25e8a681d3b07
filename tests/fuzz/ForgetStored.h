#pragma once

#include <unistd.h>

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Settings.h"

// What the game stores lies in a folder of this program's own and is gone before the next input: notices that pile up
// would slow the hunt, and the player's own settings are none of its business.
inline void forgetStored() {
    static const struct Folder {
        // In memory where that can be: on a disk, every flush would wait.
        std::filesystem::path path =
            std::filesystem::exists("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path();
        Folder() {
            path /= "fuzz-stored-" + std::to_string(getpid());
            engine::Files::setWritableFolder(path);
        }
        ~Folder() { std::filesystem::remove_all(path); }
    } folder;
    std::filesystem::remove_all(folder.path);
    engine::Settings::reload();
}
