#include "Classes/util/Tool.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <limits>

#include "Classes/util/ZipArchiveDelegate.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Settings.h"

namespace util {

namespace {
std::unique_ptr<Tool> instance;

std::function<std::string()>& macAddressSource() {
    static std::function<std::string()> source;
    return source;
}
}  // namespace

Tool& Tool::shareTool() {
    if (!instance) instance = std::make_unique<Tool>();
    return *instance;
}

void Tool::clearInstance() {
    instance.reset();
}

std::string Tool::getMacAddress() {
    if (macAddressSource()) return macAddressSource()();
    return engine::Setup::text("macAddress", "02:00:00:00:00:01");
}

void Tool::setMacAddressSource(std::function<std::string()> source) {
    macAddressSource() = std::move(source);
}

int Tool::currentTimeNow() {
    return static_cast<int>(engine::Clock::now());
}

int Tool::timeAfter(int seconds) {
    const std::int64_t time = engine::Clock::now() + seconds;
    return int(std::clamp<std::int64_t>(time, 0, std::numeric_limits<int>::max()));
}

int Tool::currentDateNow() {
    return engine::Clock::local().date;
}

std::string Tool::countdown(int seconds) {
    const int left = std::max(seconds, 0);
    return engine::format("%02d:%02d:%02d", left / 3600, left / 60 % 60, left % 60);
}

std::string Tool::getTimeBySec(int seconds) {
    const std::string text = countdown(seconds);
    return seconds < 3600 ? text.substr(3) : text;
}

std::string Tool::longToTime(std::int64_t time) {
    const engine::LocalTime local = engine::Clock::local(time);
    return engine::format("[%02d:%02d:%02d]", local.hour, local.minute, local.second);
}

int Tool::getIntValue(const Json::Value& value) {
    return engine::json::looseInteger(value);
}

std::string Tool::getCStringValue(const Json::Value& value) {
    return engine::json::looseText(value);
}

int Tool::getEnumValue(const Json::Value& value, const std::map<int, std::string>& names) {
    const std::string text = engine::json::text(value);
    const auto found = std::find_if(names.begin(), names.end(), [&](const auto& one) { return one.second == text; });
    return found == names.end() ? 0 : found->first;
}

std::vector<std::string> Tool::split(std::string_view text, std::string_view delimiters) {
    std::vector<std::string> pieces;
    for (std::size_t start = text.find_first_not_of(delimiters); start != std::string_view::npos;) {
        const std::size_t end = std::min(text.find_first_of(delimiters, start), text.size());
        pieces.emplace_back(text.substr(start, end - start));
        start = text.find_first_not_of(delimiters, end);
    }
    return pieces;
}

std::vector<int> Tool::splitToIntger(std::string_view text, std::string_view delimiters) {
    std::vector<int> numbers;
    for (const std::string& piece : split(text, delimiters)) numbers.push_back(std::atoi(piece.c_str()));
    return numbers;
}

// One kind of blank after the other, so a blank outside a line feed keeps the line feed.
std::string Tool::trim(std::string text) {
    for (const char blank : {'\n', '\r', '\t', ' '}) {
        const std::size_t first = text.find_first_not_of(blank);
        if (first == std::string::npos) return {};
        text = text.substr(first, text.find_last_not_of(blank) - first + 1);
    }
    return text;
}

bool Tool::unCompress(const std::string& zipPath, const std::string& folder) {
    bool unpacked = false;
    {
        ZipArchiveDelegate archive;
        unpacked = archive.unopenFile(zipPath) && archive.unzipFileTo(folder);
    }
    std::remove(zipPath.c_str());
    return unpacked;
}

int Tool::randomBetweenInt(int upper, int lower) {
    if (upper == lower) return lower;
    srand48(std::time(nullptr) + lrand48());
    return lower + static_cast<int>(lrand48() % (upper - lower));
}

}  // namespace util
