/*
 * Fetches update packages over HTTP and puts their files before the packaged ones in the search
 * path. updateVersion asks for the version after the installed one and lets PackageTransfer stream
 * the body into a file in the writable folder; when that came whole, deflateMemory unpacks it
 * there. The downloading thread and the screen share _transfer, which is touched only under _lock.
 * setVersion has to name the new version before the next request, since updateVersion starts from
 * it.
 */
#include "Classes/net/URLResourceLoader.h"

#include <curl/curl.h>

#include <charconv>
#include <cstdio>
#include <limits>
#include <memory>
#include <random>

#include "Classes/util/Tool.h"
#include "Classes/util/ZipArchiveDelegate.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Settings.h"

namespace {

constexpr const char* packageName = "update-temp-package.zip";
constexpr long connectSeconds = 10;
// A server that sends nothing for so long is given up.
constexpr long stallSeconds = 30;

// The version is sent as divisor, quotient and rest, another divisor each time.
std::string requestFor(int version) {
    static thread_local std::mt19937 random{std::random_device{}()};
    const int divisor = static_cast<int>(random() % 1000) + 5;
    // With divisor 100 version 283 becomes flag=100,2,83&force=0; the divisor lies between 5 and
    // 1004, so it is never 0.
    return engine::format("flag=%d,%d,%d&force=%d", divisor, version / divisor, version % divisor, 0);
}

// "Version: 283" and the like, in any case; 0 for all other lines, such as "Via: 1.1 proxy".
int versionIn(const std::string& line) {
    if (line.empty() || (line.front() != 'V' && line.front() != 'v')) return 0;
    const auto pieces = util::Tool::split(line, ": \t\r\n");
    if (pieces.size() < 2) return 0;
    const char *begin = pieces[1].data(), *end = begin + pieces[1].size();
    int version = 0;
    const auto read = std::from_chars(begin, end, version);
    // updateVersion asks for version + 1, which would overflow at the largest int.
    const bool hasNext = version > 0 && version < std::numeric_limits<int>::max();
    // With "1.1" the reading stops at the dot, short of the end, and so it counts as no version.
    return read.ec == std::errc() && read.ptr == end && hasNext ? version : 0;
}

}  // namespace

// What the transfer's callbacks work on.
struct PackageTransfer {
    URLResourceLoader& loader;
    FILE* file = nullptr;
    std::size_t bytes = 0;
    int installed = 0;
    int version = 0;  // that the package brings
    UpdateProblem problem = UpdateProblem::noConnection;

    static std::size_t curlCallBackFileWrite(char* bytes, std::size_t size, std::size_t count, void* self) {
        auto& transfer = *static_cast<PackageTransfer*>(self);
        // Returning less than was given makes curl stop with CURLE_WRITE_ERROR, which run turns
        // into notInstalled. bytes never passes mostBytes, so the subtraction can't wrap.
        if (size * count > ZipArchiveDelegate::mostBytes - transfer.bytes) return 0;
        transfer.bytes += size * count;
        // fwrite counts items, curl wants bytes; a full disk gives fewer and ends the transfer
        // too.
        return std::fwrite(bytes, size, count, transfer.file) * size;
    }
    static std::size_t headerCallback(char* line, std::size_t size, std::size_t count, void* self) {
        auto& transfer = *static_cast<PackageTransfer*>(self);
        // "Via: 2 proxy" is no way back.
        if (const int version = versionIn({line, size * count}); version > transfer.installed)
            transfer.version = version;
        return size * count;
    }
    static int progress_func(void* self, curl_off_t total, curl_off_t current, curl_off_t, curl_off_t) {
        auto& loader = static_cast<PackageTransfer*>(self)->loader;
        // curl calls this on the downloading thread during curl_easy_perform, while the screen may
        // be reading the same numbers.
        const std::lock_guard lock(loader._lock);
        loader._transfer._totalKB = static_cast<double>(total);
        loader._transfer._currentKB = static_cast<double>(current);
        return 0;
    }

    // Else a body ends where the connection does, and none at all may be one that got lost.
    static bool bodyEndIsTold(CURL* curl) {
        // The length stays -1 when no Content-Length came; HTTP/2 and later mark a body's end
        // themselves, as does chunked transfer.
        curl_off_t length = -1;
        long protocol = 0;
        curl_header* chunks = nullptr;
        curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        curl_easy_getinfo(curl, CURLINFO_HTTP_VERSION, &protocol);
        return length >= 0 || protocol >= CURL_HTTP_VERSION_2_0 ||
               curl_easy_header(curl, "Transfer-Encoding", 0, CURLH_HEADER, -1, &chunks) == CURLHE_OK;
    }

    // True when a body has come whole.
    bool run(const std::string& url, const std::string& request) {
        const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
        if (!curl) return false;
        // curl_easy_setopt is variadic and doesn't convert numbers, hence the long values. curl
        // keeps only the pointer to the POST fields, so request must live until curl_easy_perform
        // returns.
        const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(curl.get(), option, value); };
        set(CURLOPT_URL, url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_POSTFIELDS, request.c_str());
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_CONNECTTIMEOUT, connectSeconds);
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, stallSeconds);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFOFUNCTION, progress_func);
        set(CURLOPT_XFERINFODATA, this);
        set(CURLOPT_WRITEFUNCTION, curlCallBackFileWrite);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HEADERFUNCTION, headerCallback);
        set(CURLOPT_HEADERDATA, this);
        const CURLcode code = curl_easy_perform(curl.get());
        long status = 0;
        curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
        // An empty body counts as a version without a package only if its end was told; otherwise
        // problem stays noConnection, as it does for curl errors other than a failed write.
        const bool versionOnly = bytes == 0 && bodyEndIsTold(curl.get());
        if (code == CURLE_WRITE_ERROR)
            problem = UpdateProblem::notInstalled;
        else if (code == CURLE_OK && (status / 100 != 2 || version == 0))
            problem = UpdateProblem::noPackage;
        else if (code == CURLE_OK && (bytes > 0 || versionOnly))
            problem = UpdateProblem::none;
        if (problem == UpdateProblem::none) return !versionOnly;
        engine::log("No package came: %s, status %ld, version %d", curl_easy_strerror(code), status, version);
        return false;
    }
};

URLResourceLoader& URLResourceLoader::shareURLResourceLoader() {
    // Never destroyed: a download may still run when the program ends.
    static auto& instance = *new URLResourceLoader;
    return instance;
}

URLResourceLoader::URLResourceLoader() : _folder(engine::Files::writableFolder()) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    ZipArchiveDelegate::finish(_folder);
    setSearchPath();
}

void URLResourceLoader::setSearchPath() {
    auto folders = engine::Files::searchFolders();
    if (!folders.empty() && folders.front() == _folder) return;
    folders.insert(folders.begin(), _folder);
    engine::Files::setSearchFolders(std::move(folders));
}

bool URLResourceLoader::forgetUpdates() {
    auto folders = engine::Files::searchFolders();
    // Nothing erased means the folder is passed over already, and the version setting is left
    // alone.
    if (std::erase(folders, _folder) == 0) return false;
    engine::Files::setSearchFolders(std::move(folders));
    engine::Settings::remove(versionKey);
    engine::Settings::flush();
    engine::log("The files of updates are passed over, and fetched again");
    return true;
}

bool URLResourceLoader::updateVersion(const std::string& url) {
    int version = 0;
    {
        // The lock ends before the transfer: progress_func takes the same mutex, which isn't
        // recursive, and would hang.
        const std::lock_guard lock(_lock);
        version = _transfer.version;
        _transfer.packageVersion = version;
        _transfer.loadDate = false;
        _transfer.problem = UpdateProblem::none;
    }
    engine::log("into updateVersion::%d", version);
    const std::string file = _folder + packageName;
    PackageTransfer transfer{*this, std::fopen(file.c_str(), "wb")};
    transfer.installed = version;
    bool came = transfer.file && transfer.run(url, requestFor(version + 1));
    // fclose writes out what is still buffered, so a full disk may show only here.
    if (!transfer.file || std::fclose(transfer.file) != 0) {
        came = false;
        transfer.problem = UpdateProblem::notInstalled;
    }
    // An incomplete or empty file is removed, so that no later unpacking meets it.
    if (!came) std::remove(file.c_str());

    const std::lock_guard lock(_lock);
    _transfer.loadDate = came;
    _transfer.problem = transfer.problem;
    // This holds for a version without a package too: installed 282 and "Version: 283" with an
    // empty body give packageVersion 283, no problem, and false.
    if (transfer.problem == UpdateProblem::none) _transfer.packageVersion = transfer.version;
    return came;
}

bool URLResourceLoader::deflateMemory(const std::string&) {
    const bool unpacked = util::Tool::unCompress(_folder + packageName, _folder);
    engine::Files::forgetPaths();
    // Taken only after the unpacking, so that transfer() needn't wait for the disk work.
    const std::lock_guard lock(_lock);
    if (!unpacked) _transfer.problem = UpdateProblem::notInstalled;
    return unpacked;
}

UpdateTransfer URLResourceLoader::transfer() const {
    // A copy made under the lock has fields that belong together.
    const std::lock_guard lock(_lock);
    return _transfer;
}

void URLResourceLoader::setVersion(int version) {
    const std::lock_guard lock(_lock);
    _transfer.version = version;
    // Else the next download would begin with the progress of the last.
    _transfer._totalKB = _transfer._currentKB = 0;
}
