#include "Classes/net/URLResourceLoader.h"

#include <curl/curl.h>

#include <charconv>
#include <cstdio>
#include <memory>
#include <random>

#include "Classes/util/Tool.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

constexpr const char* packageName = "update-temp-package.zip";
constexpr long connectSeconds = 10;
// A server that sends nothing for so long is given up.
constexpr long stallSeconds = 30;

// The version is sent as divisor, quotient and rest, another divisor each time.
std::string requestFor(int version) {
    static thread_local std::mt19937 random{std::random_device{}()};
    const int divisor = static_cast<int>(random() % 1000) + 5;
    return engine::format("flag=%d,%d,%d&force=%d", divisor, version / divisor, version % divisor, 0);
}

// "Version: 283" and the like; 0 for all other lines, such as "Via: 1.1 proxy".
int versionIn(const std::string& line) {
    if (line.empty() || line.front() != 'V') return 0;
    const auto pieces = util::Tool::split(line, ": \t\r\n");
    if (pieces.size() < 2) return 0;
    const char *begin = pieces[1].data(), *end = begin + pieces[1].size();
    int version = 0;
    const auto read = std::from_chars(begin, end, version);
    return read.ec == std::errc() && read.ptr == end && version > 0 ? version : 0;
}

}  // namespace

// What the transfer's callbacks work on.
struct PackageTransfer {
    URLResourceLoader& loader;
    FILE* file = nullptr;
    std::size_t bytes = 0;
    int version = 0;

    static std::size_t curlCallBackFileWrite(char* bytes, std::size_t size, std::size_t count, void* self) {
        auto& transfer = *static_cast<PackageTransfer*>(self);
        transfer.bytes += size * count;
        return std::fwrite(bytes, size, count, transfer.file) * size;
    }
    static std::size_t headerCallback(char* line, std::size_t size, std::size_t count, void* self) {
        if (const int version = versionIn({line, size * count})) static_cast<PackageTransfer*>(self)->version = version;
        return size * count;
    }
    static int progress_func(void* self, curl_off_t total, curl_off_t current, curl_off_t, curl_off_t) {
        auto& loader = static_cast<PackageTransfer*>(self)->loader;
        const std::lock_guard lock(loader._lock);
        loader._transfer._totalKB = static_cast<double>(total);
        loader._transfer._currentKB = static_cast<double>(current);
        return 0;
    }

    // True when a body has come whole.
    bool run(const std::string& url, const std::string& request) {
        const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
        if (!curl) return false;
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
        if (code == CURLE_OK && status / 100 == 2 && bytes > 0) return true;
        engine::log("No package came: %s, status %ld", curl_easy_strerror(code), status);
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
    setSearchPath();
}

void URLResourceLoader::setSearchPath() {
    auto folders = engine::Files::searchFolders();
    folders.insert(folders.begin(), _folder);
    engine::Files::setSearchFolders(std::move(folders));
}

bool URLResourceLoader::updateVersion(const std::string& url) {
    int version = 0;
    {
        const std::lock_guard lock(_lock);
        version = _transfer.version;
        _transfer.packageVersion = version;
        _transfer.loadDate = false;
    }
    engine::log("into updateVersion::%d", version);
    PackageTransfer transfer{*this, std::fopen((_folder + packageName).c_str(), "wb")};
    if (!transfer.file) return false;
    const bool came = transfer.run(url, requestFor(version + 1));
    const bool saved = std::fclose(transfer.file) == 0;
    if (!came || !saved) std::remove((_folder + packageName).c_str());

    const std::lock_guard lock(_lock);
    _transfer.loadDate = came && saved;
    if (_transfer.loadDate && transfer.version > 0) _transfer.packageVersion = transfer.version;
    return _transfer.loadDate;
}

bool URLResourceLoader::deflateMemory(const std::string&) {
    const bool unpacked = util::Tool::unCompress(_folder + packageName, _folder);
    engine::Files::forgetPaths();
    return unpacked;
}

UpdateTransfer URLResourceLoader::transfer() const {
    const std::lock_guard lock(_lock);
    return _transfer;
}

void URLResourceLoader::setVersion(int version) {
    const std::lock_guard lock(_lock);
    _transfer.version = version;
}
