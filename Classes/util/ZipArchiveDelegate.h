#pragma once

#include <string>

// An archive that comes from outside.
class ZipArchiveDelegate {
public:
    ZipArchiveDelegate() = default;
    ZipArchiveDelegate(const ZipArchiveDelegate&) = delete;
    ZipArchiveDelegate& operator=(const ZipArchiveDelegate&) = delete;
    ~ZipArchiveDelegate() { unzipClose(); }

    bool unopenFile(const std::string& path);
    // Replaces the files of the folder, whose name ends with "/", by those of the archive. False when anything in the
    // archive is damaged; then all files are as they were. Entries whose names lead out of the folder are left out.
    bool unzipFileTo(const std::string& folder);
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
    std::string _path;
};
