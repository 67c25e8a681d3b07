#pragma once

#include <filesystem>
#include <fstream>

#include "Classes/data/ConfigDatabase.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

// A folder of tables, the only one that is searched while it lives, and the log of that time.
class TableFolder {
public:
    TableFolder(std::initializer_list<std::pair<const char*, std::string>> files = {}) {
        std::filesystem::create_directories(_folder);
        for (const auto& [name, text] : files) write(name, text);
        engine::Files::setSearchFolders({_folder});
        engine::setLogHook([this](const std::string& line) { log.push_back(line); });
    }
    ~TableFolder() {
        engine::setLogHook(nullptr);
        engine::Files::setSearchFolders(_before);
        std::filesystem::remove_all(_folder);
    }

    void write(const std::string& name, const std::string& text) {
        std::ofstream(_folder + name, std::ios::binary) << text;
        engine::Files::forgetPaths();
    }
    long logged(const std::string& part) const {
        return std::count_if(log.begin(), log.end(),
                             [&](const auto& line) { return line.find(part) != std::string::npos; });
    }

    std::vector<std::string> log;

private:
    std::vector<std::string> _before = engine::Files::searchFolders();
    std::string _folder = engine::Files::writableFolder() + "tables/";
};
