#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Files.h"

// Puts each input where the game finds it under its name, before all other files.
class InputFile {
public:
    explicit InputFile(std::string name, const std::vector<std::string>& others = {}) : _name(std::move(name)) {
        _folders = others;
        _folders.insert(_folders.begin(), "");
    }
    ~InputFile() { std::filesystem::remove_all(_place); }

    // Each time into another of two folders: a file that changes within a moment may pass for the one before.
    std::string write(std::string_view bytes) {
        const auto folder = _place / (std::exchange(_second, !_second) ? "b" : "a");
        std::filesystem::create_directories(folder);
        std::ofstream(folder / _name, std::ios::binary).write(bytes.data(), std::streamsize(bytes.size()));
        _folders.front() = folder.string() + "/";
        engine::Files::setSearchFolders(_folders);
        return folder / _name;
    }

private:
    const std::string _name;
    const std::filesystem::path _place =
        std::filesystem::temp_directory_path() / ("fuzz-" + _name + "-" + std::to_string(getpid()));
    std::vector<std::string> _folders;
    bool _second = false;
};
