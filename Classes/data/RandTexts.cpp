#include "Classes/data/RandTexts.h"

#include <cstdlib>

#include "Classes/data/ConfigDatabase.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"

namespace {

template <class T>
T* instanceFrom(const char* file) {
    static std::unique_ptr<T> instance;
    static int readAt = 0;
    const int changes = util::ConfigDatabase::timesChanged();
    const bool isOld = std::exchange(readAt, changes) != changes;
    if (!instance || isOld) {
        const Json::Value document = util::ConfigDatabase::getJsonFromFile(file);
        if (!document.isNull()) {
            instance = std::make_unique<T>(document);
            srand48(engine::Clock::now());
        }
    }
    return instance.get();
}

void append(const Json::Value& file, const char* key, std::vector<std::string>& texts) {
    const Json::Value& list = engine::json::member(file, key);
    for (std::size_t i = 0; list.isArray() && i < list.size(); ++i) {
        const Json::Value& text = engine::json::element(list, i);
        if (text.isString()) texts.push_back(engine::json::text(text));
    }
}

// Any but the last; the only one when there is no other. The list isn't empty.
const std::string& draw(const std::vector<std::string>& texts) {
    const std::size_t number = lrand48();
    return texts[texts.size() > 1 ? number % (texts.size() - 1) : 0];
}

}  // namespace

RandNameData* RandNameData::getInstance() {
    return instanceFrom<RandNameData>("randName.json");
}

RandNameData::RandNameData(const Json::Value& file) {
    append(file, "firstName", _first);
    append(file, "mName", _second);
    append(file, "wName", _second);
}

bool RandNameData::getRandName(std::string& name) const {
    if (_first.empty() || _second.empty()) return false;
    name = draw(_first);
    name += draw(_second);
    return true;
}

LuckUserName* LuckUserName::getInstance() {
    return instanceFrom<LuckUserName>("randPlayerName.json");
}

LuckUserName::LuckUserName(const Json::Value& file) {
    append(file, "PlayerName", _names);
}

bool LuckUserName::getLuckUserName(std::string& name, int number) const {
    constexpr std::size_t mostNames = 100;
    if (_names.empty()) return false;
    // 1 to 100: the first name is never used, unless the list is shorter than that.
    const std::size_t index = std::size_t(std::abs(std::int64_t(number))) % mostNames + 1;
    name = _names[index % _names.size()];
    return true;
}

RandPromptData* RandPromptData::getInstance() {
    return instanceFrom<RandPromptData>("randPrompt.json");
}

RandPromptData::RandPromptData(const Json::Value& file) {
    append(file, "PromptInfo", _prompts);
}

bool RandPromptData::getRandPrompt(std::string& prompt) const {
    if (_prompts.empty()) return false;
    prompt = draw(_prompts);
    return true;
}
