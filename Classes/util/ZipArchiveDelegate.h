#pragma once

#include <string>

// An archive that comes from outside.
class ZipArchiveDelegate {
public:
    // An archive that unpacks to more is refused.
    static inline std::size_t mostBytes = 512 << 20;

    ZipArchiveDelegate() = default;
    ZipArchiveDelegate(const ZipArchiveDelegate&) = delete;
    ZipArchiveDelegate& operator=(const ZipArchiveDelegate&) = delete;
    ~ZipArchiveDelegate() { unzipClose(); }

    bool unopenFile(const std::string& path);
    // Replaces the files of the folder, whose name ends with "/", by those of the archive. False when anything in the
    // archive is damaged; then all files are as they were. Entries whose names lead out of the folder are left out.
    bool unzipFileTo(const std::string& folder);
    // Puts the files of an update in their places that was cut off while it did so: at any moment the folder holds one
    // whole version, or the next one together with what is still missing there. False when they can't be moved.
    static bool finish(const std::string& folder);
    void unzipClose();

private:
    struct Entry {
        std::string name;
        std::size_t size = 0;
    };
    bool unzipAll(const std::string& folder);
    bool readEntry(Entry& entry) const;
    bool nameIsGenuine(const std::string& name) const;
    bool unzipEntry(const Entry& entry, const std::string& path) const;

    void* _archive = nullptr;
    bool _empty = false;
    std::string _path;
};
