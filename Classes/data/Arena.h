#pragma once

#include "Classes/data/UserHero.h"

namespace gameobject {

// One place of a defending team.
class DefenderHeroData : public GameObject {
public:
    static Ref<DefenderHeroData> create() { return make<DefenderHeroData>(); }
    // Makes the card of this place. False when there is no such hero; the card then has no stats.
    bool loadHeroData(int cardID, int heroID, int level, int attr, const List<UserDestiny>& destinies,
                      const List<UserEquipment>& equipments);

    GAME_FIELD(Ref<const Hero>, Hero);
    GAME_FIELD(Ref<UserHero>, PlayerHero);
    GAME_FIELD(int, POS);  // 0 to 8
};

// Reads the pairs [kind, level] and [equipment id, level] that a line-up names. What the tables don't know is left out.
List<UserDestiny> readDestinyPairs(const Json::Value& pairs);
List<UserEquipment> readEquipmentPairs(const Json::Value& pairs);

class Defender : public GameObject {
public:
    static Ref<Defender> create() { return make<Defender>(); }

    GAME_OPEN_FIELD(List<DefenderHeroData>, DefenderHeros);
};

class PVPOpponent : public GameObject {
    GAME_RECORD(PVPOpponent);

    GAME_FIELD(int, Uid);
    GAME_FIELD(int, Level);
    // His dragon soul.
    GAME_FIELD(int, Sprite_id);
    GAME_FIELD(int, Sprite_level);
    GAME_FIELD(std::string, Nickname);
    GAME_FIELD(int, Lose);  // 1 beaten, 2 open to a fight
    GAME_FIELD(int, HeroId);
    GAME_FIELD(int, Rank);
    GAME_FIELD(int, Point);
    GAME_FIELD(int, Tactic);  // level x 10000 + formation
    GAME_OPEN_FIELD(List<DefenderHeroData>, Opponenter);
};

class PVPRank : public GameObject {
    GAME_RECORD(PVPRank);

    GAME_FIELD(std::string, Nickname);
    GAME_FIELD(int, Point);
};

// The player's own state in the arena.
class PVPBasic : public GameObject {
    GAME_RECORD(PVPBasic);

    GAME_FIELD(int, AvailableFight);
    GAME_FIELD(int, Victory);
    GAME_FIELD(int, BuyTimes);
    GAME_FIELD(int, ResetTimes);
    // Absolute times: the end of the cool-down, the next settlement.
    GAME_FIELD(int, ReflashTime);
    GAME_FIELD(int, ResidueSecond);
    GAME_FIELD(int, Rank);
    GAME_FIELD(int, Point);
    GAME_FIELD(int, DayAward);
    GAME_FIELD(int, WeekAward);
    GAME_FIELD(int, AwardType);  // the claim under way: 0 day, 1 week
    GAME_OPEN_FIELD(List<DefenderHeroData>, Defenders);
    GAME_OPEN_FIELD(List<PVPOpponent>, Opponents);
    GAME_OPEN_FIELD(List<PVPRank>, Ranks);
};

}  // namespace gameobject
