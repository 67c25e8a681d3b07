#pragma once

#include "Classes/object/Reward.h"
#include "Classes/util/Tool.h"

// What the player record keeps of single features.
namespace gameobject {

class TowerRank : public GameObject {
    GAME_RECORD(TowerRank);

    GAME_FIELD(int, Rank);
    GAME_FIELD(std::string, UserName);
    GAME_FIELD(int, TopScore);
};

class TowerUserData : public GameObject {
public:
    static Ref<TowerUserData> create() { return make<TowerUserData>(); }
    // A floor was won.
    void addVictory() {
        _TopScore = std::max(_TopScore, ++_CurScore);
        _IsAward = true;
    }

    GAME_FIELD(int, TopScore);
    GAME_FIELD(int, CurScore);
    GAME_FIELD(bool, IsAward);
    GAME_OPEN_FIELD(List<RewardItem>, AwardItems);  // of a climb, not paid out yet
    GAME_FIELD(int, BuyTimes);
    GAME_OPEN_FIELD(List<TowerRank>, Ranks);
    GAME_FIELD(std::int64_t, RankTime) = util::Tool::currentDateNow();  // the day it was made
};

class WelkinData : public GameObject {
public:
    static Ref<WelkinData> create() { return make<WelkinData>(); }

    GAME_FIELD(int, MissionID);
    GAME_FIELD(int, BossLV);
    GAME_FIELD(std::int64_t, Time);  // when today's boss leaves
    GAME_FIELD(std::int64_t, Told);  // when the server said so
    GAME_FIELD(int, Dekaron);        // tries left
};

class Wish : public GameObject {
    GAME_RECORD(Wish);
    // What the last wish brought must be claimed first.
    bool canWish() const { return _Wish > 0 && _Complete == 0 && _EndCD <= util::Tool::currentTimeNow(); }

    GAME_FIELD(int, Continuous);
    GAME_FIELD(int, CD);              // seconds, as last told; 0 none
    GAME_FIELD(std::int64_t, EndCD);  // the absolute time
    GAME_FIELD(int, Wish);            // left today
    GAME_FIELD(int, MaxWish);
    GAME_FIELD(int, Complete);  // above 0 while a reward waits
};

// A game server of the list.
class Server : public GameObject {
    GAME_RECORD(Server);

    GAME_FIELD(int, ID);
    GAME_FIELD(std::string, Name);
    GAME_FIELD(std::string, IP);
    GAME_FIELD(int, AID);
};

}  // namespace gameobject
