#pragma once

#include "Classes/data/MapFormat.h"
#include "Classes/data/User.h"

// Owner of all that belongs to the player who is logged in.
class DataManager {
public:
    static DataManager& shareDataManager();
    // At logout: the next use starts with a new player.
    static void clearData();

    // The highest level that a hero of the quality reaches; 0 for an unknown quality.
    static int maxLevel(int quality);
    // The level of a card that holds so much experience since the level at the index (0 for level 1) began.
    static int atLevel(int exp, int startIndex, int quality);

    gameobject::User* getUser() const { return _user.get(); }
    void setUser(Ref<gameobject::User> user) { _user = std::move(user); }
    MapFormat* getMapFormat() const { return _mapFormat.get(); }
    void setMapFormat(Ref<MapFormat> target) { _mapFormat = std::move(target); }

    GAME_FIELD(std::string, ChannelId);  // as the channel's login told it

private:
    Ref<MapFormat> _mapFormat = MapFormat::create();
    Ref<gameobject::User> _user = gameobject::User::create();
};

// The player who is logged in. A login brings another one: ask anew each time.
inline gameobject::User& player() {
    return *DataManager::shareDataManager().getUser();
}
// Whom the next battle is against, and where.
inline MapFormat& battleTarget() {
    return *DataManager::shareDataManager().getMapFormat();
}
