#pragma once

#include <zip.h>

#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/WholeFile.h"

// The bytes of an update package with these files.
inline std::string archiveOf(const std::vector<std::pair<std::string, std::string>>& entries) {
    const std::string path = engine::Files::writableFolder() + "made.zip";
    const zipFile archive = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : entries) {
        const int method = content.size() > 20 ? Z_DEFLATED : 0;
        zipOpenNewFileInZip(archive, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, method, 9);
        zipWriteInFileInZip(archive, content.data(), unsigned(content.size()));
        zipCloseFileInZip(archive);
    }
    zipClose(archive, nullptr);
    const std::string bytes = engine::readWhole(path);
    std::filesystem::remove(path);
    return bytes;
}
