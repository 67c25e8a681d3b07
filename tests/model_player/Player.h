#pragma once

#include <gtest/gtest.h>

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/data/PlayerScreens.h"
#include "Classes/data/RepeatMarkMsg.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Settings.h"

// A player and a new device for each test, and small tables whose sums a reader can do by hand.
struct Player : testing::Test {
    static constexpr int now = 1766629800;  // 2025-12-25, 10:30 in Shanghai

    Player();
    ~Player() override;

    static gameobject::User& user() { return *DataManager::shareDataManager().getUser(); }
    static Json::Value json(const std::string& text) { return engine::json::parse(text).value(); }
    // What the reader of replies does with "User".
    static bool login(const std::string& text) {
        user().readJson(json(text));
        return user().loadObjects();
    }
    // Three cards that fight together. The captain, 501, is at level 11 and wears four pieces of one set, two of
    // another, and four destinies.
    static const char* const threeCards;
};
