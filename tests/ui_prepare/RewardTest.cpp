#include "Classes/control/FightControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Fights.h"

namespace {

// Answers to battles, and what the battle would be shown with.
class Rewards : public Fights, public Shows<control::BattleGround> {
protected:
    Rewards() { player().setPreLevel(player().getLevel()); }
    void enterBattle(const control::Battle& battle) override { fought = battle; }
    void answer(const std::string& command, const std::string& reply, const std::string& sent = "{}") {
        fought = {};
        control::FightControl::shareFightControl().receiveData(
            R"({"m":")" + command + R"(","e":0,"fightData":"1:1;s:1")" + reply + "}",
            *json::parse(R"({"m":")" + command + R"(","p":)" + sent + "}"));
    }
    // "gold 30, card 1": amounts, and of things how many.
    std::string rewards() const {
        std::string all;
        for (const auto& entry : fought.rewards->entries()) {
            const bool isThing = std::holds_alternative<Ref<Object>>(entry.values.front());
            all += (all.empty() ? "" : ", ") + entry.key + " " +
                   (isThing ? std::to_string(entry.values.size()) : fought.rewards->text(entry.key));
        }
        return all;
    }
    control::Battle fought;
};

TEST_F(Rewards, EachKindOfBattleBringsItsOwn) {
    const struct {
        const char *command, *reply, *rewards;
    } cases[] = {
        {"mission.fight", R"(,"item":{"gold":"30","exp":"8","card":[{"heroId":1,"heroLv":3,"cardId":700}]})",
         "gold 30, exp 8, card 1"},
        {"mission.fight", "", ""},
        {"mission.fightSpecial", R"(,"item":{"gold":"30"})", "gold 30"},
        {"mission.fightSpecial", R"(,"item":{"gold":"30"},"point":19,"manual":40)", "gold 30, point 12"},
        {"mission.heroFight", R"(,"item":{"gold":"30"},"point":19,"exp":35,"gold":50300,"treasure":49,"manual":30)",
         "point 0, exp 5, gold 300, treasure 0"},
        {"mission.heroFight", R"(,"item":{"gold":"30"})", ""},
        // Souls and cards come last; stamina and stones aren't shown.
        {"tower.fight", R"(,"items":[{"3003":4,"4003":[[701,3]],"52":500,"54":6,"8":1}])",
         "gold 500, soul 1, dropHeroDebris 1, card 1"},
        {"tower.fight", "", ""},
        {"activityectypal.fight", R"(,"items":[{"52":500}],"manual":20,"residue_num":1)", "gold 500"},
        {"equip.fight", R"(,"items":[],"dropIntensive":40,"dropEquip":{"801":1011},"dropDebris":{"2011":2})",
         "dropIntensive 7, dropEquip 1, dropDebris 1"},
        {"stir.fight",
         R"(,"todayOpen":2,"residueNum":1,"bossLevel":31,"dropHeroDebris":{"1":3},"dropEquipDeris":{"2011":4})",
         "dropHeroDebris 1, dropDebris 1, bossLevel 31"},
        {"stir.fight",
         R"(,"item":{"card":[{"heroId":1,"heroLv":1,"cardId":702}]},"dropHeroDebris":{"1":2},"bossLevel":32)",
         "card 1, dropHeroDebris 1, bossLevel 32"},
    };
    for (const auto& each : cases) {
        answer(each.command, each.reply);
        EXPECT_EQ(rewards(), each.rewards) << each.command << each.reply;
        EXPECT_EQ(fought.record, "1:1;s:1");
    }
    EXPECT_EQ(player().getGold(), 50300 + 500 + 500);
    EXPECT_EQ(player().getManual(), 20);
    EXPECT_EQ(player().getUserEquipments().size(), 1u);
    EXPECT_EQ(player().getUserEquipDebrises().front()->getCount(), 6);
    EXPECT_EQ(player().getWelkinData()->getBossLV(), 0) << "he fights as he was";
}

TEST_F(Rewards, StarsBelongToTheMissionThatWasFought) {
    battleTarget().setMapIndex(5);
    battleTarget().setMapLevel(5);
    answer("mission.fight", R"(,"figthStar":3)", R"({"missionMain":2,"missionSecondary":5})");
    EXPECT_EQ(player().mapMissionsStar, (std::map<int, int>{{2005, 3}}));
    EXPECT_EQ(player().getMissionStar(), 3);
    answer("oppose.fight", "");
    EXPECT_EQ(player().getMissionStar(), 0) << "the arena has none, whatever was won before";
}

TEST_F(Rewards, ExperienceThatFilledALevelCounts) {
    const int full = util::tables().getBasicPropertiesByLevel(30)->getUserExp();
    player().setExp(full - 10);
    answer("mission.heroFight", R"(,"exp":15,"User":{"level":31})");
    EXPECT_EQ(rewards(), "exp 25");
}

}  // namespace
