#include "Classes/util/ZipArchiveDelegate.h"

#include <unzip.h>

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <vector>

#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace {

// Everything is unpacked in here first.
constexpr const char* waitingRoom = "update-unpacked/";

bool staysInside(const std::string& name) {
    return !name.empty() && name.front() != '/' && ("/" + name + "/").find("/../") == std::string::npos;
}

std::uint32_t numberAt(std::istream& file, std::uint64_t position, int bytes) {
    std::uint32_t number = 0;
    file.seekg(static_cast<std::streamoff>(position));
    for (int i = 0; i < bytes; ++i) number |= static_cast<std::uint32_t>(file.get() & 0xFF) << 8 * i;
    return number;
}

// The files below one folder take the places of those below another.
bool moveFiles(const fs::path& from, const fs::path& to) {
    std::vector<fs::path> names;
    std::error_code error;
    for (const auto& entry : fs::recursive_directory_iterator(from, error)) {
        const fs::path name = entry.path().lexically_relative(from);
        if (entry.is_directory())
            fs::create_directories(to / name, error);
        else if (!fs::is_directory(to / name))
            names.push_back(name);
        else
            error = std::make_error_code(std::errc::is_a_directory);
        if (error) break;
    }
    for (auto name = names.begin(); name != names.end() && !error; ++name) fs::rename(from / *name, to / *name, error);
    if (error) engine::log("Unpacked files can't be moved to %s: %s", to.c_str(), error.message().c_str());
    return !error;
}

}  // namespace

bool ZipArchiveDelegate::unopenFile(const std::string& path) {
    unzipClose();
    _archive = unzOpen64(path.c_str());
    _path = path;
    return _archive != nullptr;
}

void ZipArchiveDelegate::unzipClose() {
    if (_archive) unzClose(_archive);
    _archive = nullptr;
}

bool ZipArchiveDelegate::unzipFileTo(const std::string& folder) {
    const std::string room = folder + waitingRoom;
    std::error_code error;
    fs::remove_all(room, error);
    fs::create_directories(room, error);
    const bool whole = !error && unzipAll(room) && moveFiles(room, folder);
    fs::remove_all(room, error);
    return whole;
}

bool ZipArchiveDelegate::unzipAll(const std::string& folder) {
    unz_global_info64 information;
    // One that was cut near its end may look empty.
    if (!_archive || unzGetGlobalInfo64(_archive, &information) != UNZ_OK || information.number_entry == 0)
        return false;
    int next = unzGoToFirstFile(_archive);
    for (ZPOS64_T count = 0; count < information.number_entry; ++count, next = unzGoToNextFile(_archive)) {
        Entry entry;
        if (next != UNZ_OK || !readEntry(entry)) return false;
        if (!staysInside(entry.name)) {
            engine::log("An archive's entry leads out of its folder: %s", entry.name.c_str());
            continue;
        }
        const fs::path path = folder + entry.name;
        const bool isFolder = entry.name.back() == '/';
        std::error_code error;
        fs::create_directories(isFolder ? path : path.parent_path(), error);
        if (error || (!isFolder && !unzipEntry(entry, path))) {
            engine::log("An archive is damaged at %s", entry.name.c_str());
            return false;
        }
    }
    return true;
}

bool ZipArchiveDelegate::readEntry(Entry& entry) const {
    unz_file_info64 information;
    if (unzGetCurrentFileInfo64(_archive, &information, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return false;
    entry.name.resize(information.size_filename);
    entry.size = information.uncompressed_size;
    return unzGetCurrentFileInfo64(_archive, nullptr, entry.name.data(), entry.name.size(), nullptr, 0, nullptr, 0) ==
               UNZ_OK &&
           entry.name.find('\0') == std::string::npos && nameIsGenuine(entry.name);
}

// No checksum covers the names, but each stands in the archive twice.
bool ZipArchiveDelegate::nameIsGenuine(const std::string& name) const {
    unz64_file_pos position;
    if (unzGetFilePos64(_archive, &position) != UNZ_OK) return false;
    std::ifstream file(_path, std::ios::binary);
    const std::uint64_t local = numberAt(file, position.pos_in_zip_directory + 42, 4);
    std::string other(numberAt(file, local + 26, 2), '\0');
    file.seekg(static_cast<std::streamoff>(local + 30));
    file.read(other.data(), static_cast<std::streamsize>(other.size()));
    return file && other == name;
}

bool ZipArchiveDelegate::unzipEntry(const Entry& entry, const std::string& path) const {
    if (unzOpenCurrentFile(_archive) != UNZ_OK) return false;
    std::ofstream file(path, std::ios::binary | std::ios::trunc);
    std::size_t size = 0;
    char bytes[4096];
    int count = 0;
    while (file && (count = unzReadCurrentFile(_archive, bytes, sizeof(bytes))) > 0) {
        file.write(bytes, count);
        size += static_cast<std::size_t>(count);
    }
    file.close();
    // Closing compares the checksum.
    const bool sound = unzCloseCurrentFile(_archive) == UNZ_OK;
    return sound && file && count == 0 && size == entry.size;
}
