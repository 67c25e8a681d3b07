#pragma once

#include "Classes/ui/fightPrepared/FightPreparedLayer.h"
#include "engine/base/Json.h"
#include "tests/GameScenes.h"

// The world map with a player and his team of five, without a server.
class Fights : public GameScenes {
protected:
    Fights() {
        Stage::get().setFrameSize({1136, 640});
        for (int hero = 1; hero <= 6; ++hero) Settings::remove(format("10086pos%d", hero));
        Settings::remove("pos6");
        logIn();
    }

    static void logIn() {
        scenes().setIsGuideComplete(true);
        read(me);
        player().loadObjects();
    }
    // As the server tells him, and as it may know him.
    static constexpr const char* me =
        R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":30,"exp":30,"gold":50000,"treasure":49,"point":7,"manual":60,
            "leaderships":60,"lefttime":300,"newbie":102,"mission":1003,"tactics":9,"hero_captain":501,
            "hero_team":[502,503,504,505],"UserExt":{"user_tactics":[10001,20002],"intensive":33},
            "UserHero":[{"card_id":501,"hero_id":1,"hero_level":12},{"card_id":502,"hero_id":102,"hero_level":10},
                        {"card_id":503,"hero_id":43,"hero_level":8},{"card_id":504,"hero_id":12,"hero_level":30},
                        {"card_id":505,"hero_id":16,"hero_level":1}]})";
    static void read(const std::string& user) { player().readJson(*json::parse(user)); }

    // The hero of one cell of the formation goes to another.
    static void drag(const FightPreparedLayer& screen, int from, int to) {
        Play::drag(middleOf(screen, from), middleOf(screen, to));
    }
    static Vec2 middleOf(const FightPreparedLayer& screen, int cell) {
        return Play::find("_fomatArea")->nodeToWorld(screen.getIndexSprite(cell)->position() + Vec2{0, 40});
    }
};
