#pragma once

#include <json/value.h>

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/util/GameObject.h"

class WarSteps;

namespace engine {
class LayoutClasses;
class Node;
class OffscreenPicture;
class Sprite;
struct Color;
}  // namespace engine

namespace gameobject {
class RewardItem;
}

namespace util {

class ReplyList;

// The small tools that nearly every part of the game uses, and the id that its requests carry. What answers or changes
// records is written beside them.
class Tool {
public:
    static Tool& shareTool();
    static void clearInstance();

    // ---- Identity
    // The player's id once logged in, before that the device's address.
    std::string getUID() const { return _uid.empty() ? getMacAddress() : _uid; }
    void setUID(std::string uid) { _uid = std::move(uid); }
    // Answered by the phone's Java side, which registers itself; else by the set-up file.
    static std::string getMacAddress();
    static void setMacAddressSource(std::function<std::string()> source);
    // The key under which the player's tutorial settings stand.
    static std::string getGuideKey();

    // ---- Time
    static int currentTimeNow();
    static int timeAfter(int seconds);                 // when so many seconds from now have passed
    static int currentDateNow();                       // YYYYMMDD
    static std::string getTimeBySec(int seconds);      // "01:01:01", "09:59"
    static std::string countdown(int seconds);         // "00:09:59"
    static std::string longToTime(std::int64_t time);  // "[08:05:03]"

    // ---- JSON of either kind
    static int getIntValue(const Json::Value& value);
    static std::string getCStringValue(const Json::Value& value);
    // Rewards as replies name them: {"1001":5,"2001":[[812,101],[813,104]]}, see RewardItem.
    static gameobject::List<gameobject::RewardItem> readJsonRewardItem(const Json::Value& rewards);
    // Brings the player up to date with a server's reply and adds what its controller needs to the list. False when it
    // is no reply, or when the server refused: then the player has read why, and the list names no command.
    static bool parseObjectJSON(ReplyList& list, const Json::Value& reply);
    // The number whose name the text is; 0 for any other.
    static int getEnumValue(const Json::Value& value, const std::map<int, std::string>& names);

    // ---- Records
    // The first record of any list whose field has the value: (list, &UserHero::getCardID, id). The tables have finders
    // of their own, see ConfigDatabase.
    template <class T, class Field, class Value>
    static T* getObjectFromArrayByID(const gameobject::List<T>& list, Field field, const Value& value) {
        for (const auto& one : list)
            if ((one.get()->*field)() == value) return one.get();
        return nullptr;
    }
    // The steps of a battle from its record. What it doesn't know is passed over.
    static gameobject::List<WarSteps> parseWarSteps(const std::string& text);

    // ---- Texts
    // Cuts at each of the delimiters; there are no empty pieces.
    static std::vector<std::string> split(std::string_view text, std::string_view delimiters);
    static std::vector<int> splitToIntger(std::string_view text, std::string_view delimiters);
    static std::string trim(std::string text);

    // Unpacks an archive into a folder, whose name ends with "/", and deletes it. Any damage leaves the folder's files
    // as they were. Runs on the update's thread.
    static bool unCompress(const std::string& zipPath, const std::string& folder);

    // ---- Layouts; these need the game's screens
    // Builds a screen, row or pop-up from its file, which may name the game's widgets and the given classes; null when
    // it can't be read.
    static engine::Ref<engine::Node> openCCB(const std::string& fileName);
    static engine::Ref<engine::Node> openCCB(const std::string& fileName, const engine::LayoutClasses& classes,
                                             engine::Node* owner = nullptr);
    template <class T, class... A>
    static engine::Ref<T> openCCBAs(const std::string& fileName, A&&... arguments) {
        return engine::cast<T>(openCCB(fileName, std::forward<A>(arguments)...));
    }
    // The sprite's shape in one colour, thicker by the size on each side: goes below the sprite as its outline.
    static engine::Ref<engine::OffscreenPicture> createStroke(engine::Sprite* sprite, float size, engine::Color color);

    // From lower to upper - 1.
    static int randomBetweenInt(int upper, int lower);
    // What a team's fight points are divided by: the same for any number of members.
    static float getFightPointFactor(int) { return 1; }
    // Phones open no web page from within the game.
    static void openURL(const std::string&) {}

private:
    std::string _uid;
};

}  // namespace util
