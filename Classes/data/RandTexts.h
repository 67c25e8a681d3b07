#pragma once

#include <json/value.h>

#include <string>
#include <vector>

// Three lists of texts to pick from. getInstance() reads the list's file at the first call that finds it and answers
// null until then. The last text of each list is never drawn, so the files end with a spare one.

// Nicknames of two parts.
class RandNameData {
public:
    static RandNameData* getInstance();
    explicit RandNameData(const Json::Value& file);
    // False, and the name as it was, when a part has no texts. The same holds below.
    bool getRandName(std::string& name) const;

private:
    std::vector<std::string> _first, _second;
};

// Names for the lucky players, whom the server knows by numbers.
class LuckUserName {
public:
    static LuckUserName* getInstance();
    explicit LuckUserName(const Json::Value& file);
    bool getLuckUserName(std::string& name, int number) const;

private:
    std::vector<std::string> _names;
};

// Tips for the player.
class RandPromptData {
public:
    static RandPromptData* getInstance();
    explicit RandPromptData(const Json::Value& file);
    bool getRandPrompt(std::string& prompt) const;

private:
    std::vector<std::string> _prompts;
};
