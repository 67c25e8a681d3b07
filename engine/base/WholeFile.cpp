#include "engine/base/WholeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <future>
#include <vector>

#include "engine/base/Log.h"

namespace engine {

namespace {

class Descriptor {
public:
    // What is written belongs to the player: nobody else reads it.
    Descriptor(const std::string& path, int flags) : _number(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~Descriptor() {
        if (_number >= 0) ::close(_number);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    explicit operator bool() const { return _number >= 0; }
    operator int() const { return _number; }

private:
    int _number;
};

bool writeAll(const std::string& path, std::string_view bytes) {
    const Descriptor file(path, O_WRONLY | O_CREAT | O_TRUNC);
    if (!file) return false;
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(std::size_t(written));
    }
    return ::fsync(file) == 0;
}

}  // namespace

std::string programFolder() {
    std::error_code error;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
    return error ? std::string("./") : program.parent_path().string() + "/";
}

std::string readWhole(const std::string& path) {
    const Descriptor file(path, O_RDONLY);
    struct stat information;
    if (!file || ::fstat(file, &information) != 0 || !S_ISREG(information.st_mode)) return {};
    std::string bytes(std::size_t(information.st_size), '\0');
    std::size_t filled = 0;
    while (filled < bytes.size()) {
        const ssize_t got = ::read(file, bytes.data() + filled, bytes.size() - filled);
        if (got < 0 && errno == EINTR) continue;
        if (got <= 0) break;
        filled += std::size_t(got);
    }
    bytes.resize(filled);
    return bytes;
}

bool bringToDisk(const std::string& folder) {
    std::vector<std::string> paths{folder};
    std::error_code error;
    std::filesystem::recursive_directory_iterator entry(folder, error);
    // Not as a range, whose steps throw when the disk fails.
    for (; !error && entry != end(entry); entry.increment(error)) paths.push_back(entry->path());
    if (error) return false;

    // Each waits for the disk, which writes many of them in about the time of one.
    constexpr std::size_t atATime = 8;
    const auto bring = [&](std::size_t first) {
        for (std::size_t i = first; i < paths.size(); i += atATime) {
            const Descriptor one(paths[i], O_RDONLY);
            if (!one || ::fsync(one) != 0) return false;
        }
        return true;
    };
    std::vector<std::future<bool>> threads;
    for (std::size_t first = 0; first < atATime; ++first) threads.push_back(std::async(bring, first));
    return std::all_of(threads.begin(), threads.end(), [](auto& one) { return one.get(); });
}

bool writeWhole(const std::string& path, std::string_view bytes, const std::string& backup) {
    const std::string fresh = path + ".new";
    if (!writeAll(fresh, bytes)) {
        log("%s can't be written: error %d", path.c_str(), errno);
        ::unlink(fresh.c_str());
        return false;
    }
    // The old file has a name at every moment: first both, then the backup's alone.
    if (!backup.empty() && ::access(path.c_str(), F_OK) == 0) {
        ::unlink(backup.c_str());
        if (::link(path.c_str(), backup.c_str()) != 0 && ::rename(path.c_str(), backup.c_str()) != 0) {
            log("%s can't be kept: error %d", path.c_str(), errno);
        }
    }
    if (::rename(fresh.c_str(), path.c_str()) != 0) {
        log("%s can't be replaced: error %d", path.c_str(), errno);
        return false;
    }
    // Makes the new name last as well.
    if (const Descriptor folder(path.substr(0, path.rfind('/') + 1) + ".", O_RDONLY | O_DIRECTORY); folder) {
        ::fsync(folder);
    }
    return true;
}

}  // namespace engine
