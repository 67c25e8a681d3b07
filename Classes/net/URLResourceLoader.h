#pragma once

#include <mutex>
#include <string>

// Why an update doesn't go on.
enum class UpdateProblem {
    none,
    noConnection,
    noPackage,     // the server has none, or doesn't say which version it brings
    notInstalled,  // damaged, too large, or the disk is full
};

// What the thread that fetches an update package tells the update screen, and the other way round.
struct UpdateTransfer {
    double _totalKB = 0;     // bytes, in spite of the name; 0 until the server has told the size
    double _currentKB = 0;   // bytes as well
    bool loadDate = false;   // a whole body has come
    int version = 282;       // installed: the screen sets it before the thread starts
    int packageVersion = 0;  // of the package that was fetched; the installed one when none came
    UpdateProblem problem = UpdateProblem::none;
};

// Puts downloaded files before the packaged ones, and fetches update packages.
class URLResourceLoader {
public:
    // The setting with the installed version.
    static constexpr const char* versionKey = "key_of_version1";

    // On first use the writable folder becomes the first that files are looked for in.
    static URLResourceLoader& shareURLResourceLoader();

    // ---- On the update screen's thread. One at a time.
    // Fetches the package after the installed version into the writable folder; true when it came whole. A version
    // alone, without a package, is fine too: false then, but no problem.
    bool updateVersion(const std::string& url);
    // Unpacks the package there and deletes it. True when every file arrived; else none has changed.
    bool deflateMemory(const std::string& name = {});

    // ---- From any thread.
    UpdateTransfer transfer() const;
    // The installed version, for the next request, of which nothing has come yet.
    void setVersion(int version);

    // ---- On the main thread.
    // Files of updates come before the packaged ones, at first and whenever one was installed.
    void setSearchPath();
    // For a game that can't start with its updates: they are passed over until they were fetched again. False when
    // they are already.
    bool forgetUpdates();

private:
    friend struct PackageTransfer;
    URLResourceLoader();

    std::string _folder;
    mutable std::mutex _lock;
    UpdateTransfer _transfer;
};
