#pragma once

#include <string>
#include <vector>

#include "Classes/util/GameObject.h"

// The order marks whose payment the server hasn't confirmed yet. Marks stay through a change of the account. Someone
// with a clock calls update once a minute.
class RepeatMarkMsg : public Object {
public:
    static constexpr float interval = 60;  // seconds
    static constexpr int maxTries = 10;

    static RepeatMarkMsg* getInstance();
    static void clearInstance();

    void pushMsg(const std::string& mark);
    // Removes the first mark with this text; false when there is none.
    bool removeMsg(const std::string& mark);
    // Asks for one mark after the other; drops one that was asked for too often.
    void update(float seconds);

    GAME_FIELD(int, Index);  // whose turn it is

private:
    struct Entry {
        std::string mark;
        int tries = 0;
    };
    std::vector<Entry> _entries;
};
