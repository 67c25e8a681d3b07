#pragma once

#include <mutex>
#include <string>

// What the thread that fetches an update package tells the update screen, and the other way round.
struct UpdateTransfer {
    double _totalKB = 0;     // bytes, in spite of the name; 0 until the server has told the size
    double _currentKB = 0;   // bytes as well
    bool loadDate = false;   // a whole body has come
    int version = 282;       // installed: the screen sets it before the thread starts
    int packageVersion = 0;  // of the package that was fetched; the installed one when none came
};

// Puts downloaded files before the packaged ones, and fetches update packages.
class URLResourceLoader {
public:
    // On first use the writable folder becomes the first that files are looked for in.
    static URLResourceLoader& shareURLResourceLoader();

    // ---- On the update screen's thread. One at a time.
    // Fetches the package after the installed version into the writable folder; true when it came whole.
    bool updateVersion(const std::string& url);
    // Unpacks it there and deletes it. True when every file arrived; else none has changed.
    bool deflateMemory(const std::string& name = {});

    // ---- From any thread.
    UpdateTransfer transfer() const;
    // The installed version, for the next request.
    void setVersion(int version);

private:
    friend struct PackageTransfer;
    URLResourceLoader();
    void setSearchPath();

    std::string _folder;
    mutable std::mutex _lock;
    UpdateTransfer _transfer;
};
