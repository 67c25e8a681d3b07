// What each kind of row becomes, and the tables that do more than list their rows.
#include "TableFolder.h"

using namespace gameobject;
using util::ConfigDatabase;

namespace {

// Writes each reward as "id x count" with a space behind it, also after the last, so a whole list
// compares as one text. The branch is chosen at compile time by which getters the reward type has.
template <class T>
std::string idsAndCounts(const List<T>& rewards) {
    std::string text;
    for (const auto& reward : rewards) {
        if constexpr (requires { reward->getAwardID(); }) {
            text += std::to_string(reward->getAwardID()) + "x" + std::to_string(reward->getAwardNum()) + " ";
        } else if constexpr (requires { reward->getNumber(); }) {
            text += std::to_string(reward->getID()) + "x" + std::to_string(reward->getNumber()) + " ";
        } else {
            text += std::to_string(reward->getID()) + "x" + std::to_string(reward->getNum()) + " ";
        }
    }
    return text;
}

TEST(ConfigTables, HeroesAndSkills) {
    const TableFolder folder{
        {"heros.json", R"({"heros":[
            {"hero_id":1,"hero_name":"石猴","hero_group":"3,,x,12","hero_crit":7.9,"hero_defense":12,
             "hero_defense_up":1.5,"hero_job":4,"hero_occupation":9},
            {"hero_id":2,"hero_group":7}]})"},
        {"skilldetail.json", R"({"skilldetail":[
            {"skill_id":5,"skill_no":20003,"skill_requirement":"{\"gold\":5000,\"soul\":40}"},
            {"skill_no":20004,"skill_requirement":"{gold"}, {"skill_no":20005}]})"},
        {"specialskill2.json", R"([{"skill_id":"95","skill_type":true,"skill_word":"word"}])"},
        {"groups.json", R"({"groups":[{"group_id":4,"group_cards":",a,, b,","batting":5,"hp":10}]})"},
    };
    const ConfigDatabase database;

    const Hero* hero = database.getHeroByID(1);
    ASSERT_TRUE(hero);
    // Empty pieces are dropped, but a piece that is no number stays as 0: "3,,x,12" gives 3, 0,
    // 12.
    EXPECT_EQ(hero->getHeroGroups(), (std::vector{3, 0, 12}));
    // Integer fields cut the fraction off, 7.9 to 7, while the growth per level below keeps its
    // 1.5.
    EXPECT_EQ(hero->getHeroCrit(), 7);
    EXPECT_EQ(hero->getHeroDefense(), 12);
    EXPECT_EQ(hero->getHeroDefenseUp(), 1.5f);
    // The value comes from hero_job; the 9 in hero_occupation is not used.
    EXPECT_EQ(hero->getHeroOccupation(), 4);
    // A bare number where a list in text form is usual counts as a list of one.
    EXPECT_EQ(database.getHeroByID(2)->getHeroGroups(), std::vector{7});
    EXPECT_EQ(database.getHeroByName("石猴"), hero);
    EXPECT_FALSE(database.getHeroByName("")) << "a hero without a name isn't found by none";

    const SkillDetail* skill = database.getSkillDetailByNumber(20003);
    ASSERT_TRUE(skill && skill->getSkillRequirement());
    EXPECT_EQ(skill->getSkillID(), 5);
    // The requirement is JSON inside a JSON text, so it is parsed a second time; the skill's own
    // getters pass its numbers on.
    EXPECT_EQ(skill->getSkillGold(), 5000);
    EXPECT_EQ(skill->getSkillSoul(), 40);
    EXPECT_EQ(skill->getSkillRequirement()->getGold(), 5000);
    // A requirement that can't be parsed still gives an object, with zeros, whereas a row without
    // the field gives null. Callers have to check for null only in the second case.
    ASSERT_TRUE(database.getSkillDetailByNumber(20004)->getSkillRequirement());
    EXPECT_EQ(database.getSkillDetailByNumber(20004)->getSkillRequirement()->getGold(), 0);
    EXPECT_FALSE(database.getSkillDetailByNumber(20005)->getSkillRequirement());
    // Rows are counted from 1 in the log, so row 2 is skill 20004. The row that lacks the field
    // isn't reported.
    EXPECT_EQ(folder.logged("skilldetail.json, row 2, \"skill_requirement\": Json::Reader Parse error!"), 1);

    // The id is found although it is written as text, but true doesn't count as the number 1.
    EXPECT_EQ(database.getSpecialSkillByID(95)->getSkillType(), 0);
    EXPECT_EQ(database.getSpecialSkillByID(95)->getWord1(), "word");
    // Empty pieces go, yet spaces are kept: ",a,, b," gives "a" and " b".
    EXPECT_EQ(database.getGroupByID(4)->getMatchCard(), (std::vector<std::string>{"a", " b"}));
    EXPECT_EQ(database.getGroupByID(4)->getAddExact(), 5);
}

TEST(ConfigTables, TellWhatTheyCantUse) {
    const TableFolder folder{
        {"heros.json", R"({"heroes":[{"hero_id":1}]})"},
        {"items.json", R"({"items":[{"item_ext":12.0,"item_img":3000000000,"item_type":"7"}]})"},
        {"vip.json", R"({"vip":[{"vip_level":1,"upgrade_award":"{\"10\":1.5}"}]})"},
    };
    const ConfigDatabase database;
    // The rows stand under "heroes" instead of "heros", so the table stays empty and the log says
    // that there is no list.
    EXPECT_TRUE(database.getHeros().empty());
    // 12.0 is refused although it is whole, 3000000000 because it exceeds a 32-bit int, and 1.5
    // inside the nested award text. Each is logged exactly once.
    for (const char* line : {"heros.json: no list", "\"item_ext\": integer expected", "\"item_img\": integer expected",
                             "\"upgrade_award\": integers expected"})
        EXPECT_EQ(folder.logged(line), 1) << line;
    // A number written as text, "7", is accepted without a word.
    EXPECT_EQ(folder.logged("item_type"), 0);
}

TEST(ConfigTables, Battles) {
    const TableFolder folder{
        {"monsters.json",
         R"({"monsters":[{"monster_id":7,"monster_isboss":true,"hero_id_5":"1003","hero_level_5":12},{},0]})"},
        {"missions.json", R"({"missions":[{"mission_main":"3","mission_monster":"1,2,3,4,5,6",
            "mission_items":"{\"205\":1,\"1003\":\"2\",\"-1012\":1}"}]})"},
        {"spelleffectinfo.json", R"([{"spell_id":"12","has_fly":"0","has_xufa":2,"has_out_come":true,
            "out_come":"a.plist,,b.plist","out_come_point":"{0.5,0.2};{0.5,0.5}"}])"},
        {"heroguanka.json", R"({"heroguanka":[{"mission_main":1,"mission_secondary":2,"mission_monster":4005,
            "mission_award":"{\"1\":1}"},{"mission_main":1,"mission_secondary":3,"mission_monster":"4005,,4006"}]})"},
        {"stir.json", R"({"stir":[{"mission_main":1,"equipderis_drop":"[30,[30012]]","herodebris_drop":"[30]",
            "battleHero_drop":"[1001,\"1002\"]"}]})"},
        {"tower.json", R"({"tower":[{"tower_id":1,"tower_award":"{\"15\":2,\"1001\":1}"},{"tower_award":""}]})"},
        {"drama.json", R"([{"map_index":2,"begin_drama":[{"role":5,"pos":"1","content":"a"},{}],"end_drama":3}])"},
    };
    const ConfigDatabase database;

    const Monsters* wave = database.getMonsterByID(7);
    ASSERT_TRUE(wave);
    EXPECT_EQ(wave->getBoss(), 0);
    EXPECT_EQ(wave->getHero5ID(), 1003);
    // The columns count from 1 and the places from 0, so hero_level_5 lands at index 4.
    EXPECT_EQ(wave->getPlaces()[4].level, 12);
    EXPECT_EQ(database.getMonsters().size(), 3u) << "empty rows keep their place";
    EXPECT_EQ(folder.logged("Invalid JSON Node1"), 2);

    const Missions& mission = *database.getMissions().at(0);
    EXPECT_EQ(mission.getMapIndex(), 3);
    // A mission takes five monsters at most; the sixth of the list is dropped.
    EXPECT_EQ(monsterIds(mission.getMissionsMonster()), (std::vector{1, 2, 3, 4, 5}));
    std::vector<int> cards;
    for (const auto& card : mission.getMissionItems())
        cards.insert(cards.end(), {card->getCardId(), card->getCardLev()});
    // JSON objects hand out their keys in text order, not in file order and not by number:
    // "-1012", "1003", "205". The count given as "2" is read as 2.
    EXPECT_EQ(cards, (std::vector{-1012, 1, 1003, 2, 205, 1}));

    const SpellEffectInfo* spell = database.getSpellEffectInfoByID(12);
    ASSERT_TRUE(spell);
    EXPECT_FALSE(spell->getHasFly());
    EXPECT_TRUE(spell->getHasXufa());
    EXPECT_FALSE(spell->getHasOutCome()) << "flags are numbers";
    EXPECT_EQ(spell->getOutCome(), (std::vector<std::string>{"a.plist", "b.plist"}));
    // Points are parted by semicolons, since each holds a comma of its own.
    EXPECT_EQ(spell->getOutComeAPoint(), (std::vector<std::string>{"{0.5,0.2}", "{0.5,0.5}"}));

    EXPECT_EQ(database.getHeroMissionByID(1, 2)->getMissionMonster(), std::vector{4005});
    // The key 1 brings no award here, unlike in opposeitems.json, where it becomes "1x100".
    EXPECT_TRUE(database.getHeroMissionByID(1, 2)->getMissionAward().empty());
    EXPECT_EQ(database.getHeroMissionByID(1, 3)->getMissionMonster(), (std::vector{4005, 4006}));
    // The id is taken from the inner list of "[30,[30012]]". The plain "[30]" of the next field
    // has no inner list and gives 0.
    EXPECT_EQ(database.getTianGongMissionByID(1)->getDebrisEquipIDDrop(), 30012);
    EXPECT_EQ(database.getTianGongMissionByID(1)->getDebrisHeroIDDrop(), 0);
    EXPECT_EQ(database.getTianGongMissionByID(1)->getBattleHeroDrop(), (std::vector{1001, 1002}));
    // Text order again: "1001" comes before "15".
    EXPECT_EQ(idsAndCounts(database.getTowerByID(1)->getTowerAwards()), "1001x1 15x2 ");
    EXPECT_EQ(folder.logged("tower.json"), 0) << "an empty text is no fault";

    const DramaData* drama = database.getDramaByMap(2);
    // The empty entry {} is kept, so the positions in the list match the file.
    ASSERT_EQ(drama->getBeginDrama().size(), 2u);
    // Kinds are converted both ways: the number 5 becomes text, and the text "1" becomes a number.
    EXPECT_EQ(drama->getBeginDrama()[0]->getRole(), "5");
    EXPECT_EQ(drama->getBeginDrama()[0]->getPos(), 1);
    // A number in the place of the list gives no lines at all.
    EXPECT_TRUE(drama->getEndDrama().empty());
}

TEST(ConfigTables, Rewards) {
    const TableFolder folder{
        {"items.json", R"({"items":[{"item_id":52,"item_title":"金币","item_img":8,"item_des":"钱"}]})"},
        {"vip.json", R"({"vip":[{"vip_level":1,"upgrade_award":"{\"10\":1,\"2\":[[77,12],[78,13]],\"3\":\"5\"}"}]})"},
        {"opposeitems.json", R"({"opposeitems":[{"type":1,"level":3,"detail":"{\"1\":100,\"2\":\"5\",\"3\":[[1,2]]}"},
            {"id":8,"type":2,"level":3},{"id":9,"type":2,"level":3}]})"},
        {"tasks.json", R"({"tasks":[{"task_id":6,"task_requirement":"{\"tactics\":{\"key\":4},\"cards\":3}",
            "task_reward":"{\"52\":500,\"1001\":true}"},{"task_reward":"{"}]})"},
        {"dailytask.json", R"({"dailytask":[{"type":3,"done_num":5,"award":"{\"52\":\"7\"}"}]})"},
    };
    const ConfigDatabase database;

    const auto& vip = database.getVipByLevel(1)->getRewards();
    // The list under "2" becomes one reward for each pair, with count 0, and the text "5" under
    // "3" brings none. "10" goes before "2" because keys are sorted as text.
    EXPECT_EQ(idsAndCounts(vip), "10x1 2x0 2x0 ");
    // The first number of a pair is the card, the second the hero: [78,13].
    EXPECT_EQ(vip.at(2)->getCardId(), 78);
    EXPECT_EQ(vip.at(2)->getHeroId(), 13);

    EXPECT_EQ(database.getOpposeItems().size(), 3u);
    // Only the entry with a plain number becomes a reward; the text and the list of pairs are left
    // out.
    EXPECT_EQ(idsAndCounts(database.getOpposeItems()[0]->getOpposeItemDetail()), "1x100 ");
    // The first row has level 3 as well, but its type is 1. Of the two rows of type 2 the earlier
    // one, 8, is taken.
    EXPECT_EQ(database.getOpposeItemByLevel(3)->getOpposeItemID(), 8);
    EXPECT_FALSE(database.getOpposeItemByLevel(4));

    const Task* task = database.getTaskByID(6);
    EXPECT_EQ(task->getRequirementTactics(), 4);
    EXPECT_EQ(task->getRequirementTacticsLev(), 0);
    // A count of true is read as 0, yet the reward stays in the list. The assertion guards the two
    // indexes used below.
    ASSERT_EQ(idsAndCounts(task->getRewards()), "1001x0 52x500 ");
    EXPECT_EQ(task->getRewards()[0]->getItemName(), "") << "there is no such item";
    // Name, icon and description aren't in the task's row; they come from items.json by the id 52.
    EXPECT_EQ(task->getRewards()[1]->getItemName(), "金币");
    EXPECT_EQ(task->getRewards()[1]->getIconID(), 8);
    EXPECT_EQ(task->getRewards()[1]->getDiscription(), "钱");
    const DailyTask* daily = database.getDailyTaskByTypeID(3);
    EXPECT_EQ(daily->getNeedNum(), 5);
    EXPECT_EQ(daily->getCompleteNum(), 0);
    EXPECT_EQ(daily->getRewards().at(0)->getItemName(), "金币");
}

TEST(ConfigTables, SignInCalendarsHoldTwentyDays) {
    std::string rows;
    // 25 rows, five more than a calendar takes. Each ends in a comma, so another row has to follow
    // them.
    for (int i = 0; i < 25; ++i) rows += R"({"type":1,"day":)" + std::to_string(i + 1) + "},";
    const TableFolder folder{{"loginitems.json", R"({"loginitems":[{"type":2,"day":1},{"type":3},)" + rows +
                                                     R"({"type":2,"day":2,"detail":"{\"3\":100,\"21\":1}"}]})"}};
    const ConfigDatabase database;
    std::vector<int> icons;
    for (const auto& day : database.getLoginItemsFirst()) icons.push_back(day->getIcon());
    // The rows hold no icon: the numbers follow the pattern 1, 1, 2, 1, 3, repeated four times
    // over the twenty days.
    EXPECT_EQ(icons, (std::vector{1, 1, 2, 1, 3, 1, 1, 2, 1, 3, 1, 1, 2, 1, 3, 1, 1, 2, 1, 3}));
    // Day 20 at the end shows that the surplus rows are cut from the back and that the row of type
    // 3 took no place.
    EXPECT_EQ(database.getLoginItemsFirst().back()->getDay(), 20);
    ASSERT_EQ(database.getLoginItemsSecond().size(), 2u);
    EXPECT_EQ(idsAndCounts(database.getLoginItemsSecond()[1]->getDetails()), "21x1 3x100 ");
}

TEST(ConfigTables, FormationsKnowTheirNextLevel) {
    std::string rows;
    // Numbers at both edges of 100000 to 109999, out of order on purpose: the result depends on
    // the order of the rows.
    for (const int number : {100001, 99999, 100002, 109999, 110000, 20001, 20002}) {
        rows += (rows.empty() ? "" : ",") + std::string(R"({"tactics_no":)") + std::to_string(number) +
                R"(,"tactics_requirement":"{\"gold\":5000,\"level\":20}"})";
    }
    const TableFolder folder{{"tactics.json", R"({"tactics":[)" + rows + "]}"}};
    const ConfigDatabase database;
    std::vector<int> next;
    for (const auto& tactics : database.getTacticses()) {
        next.push_back(tactics->getNextTactics() ? tactics->getNextTactics()->getNomber() : 0);
    }
    // The next level is the following row, whatever its number: 99999 gets 100002, and 110000 gets
    // 20001. The numbers 100001, 100002 and 109999 get none although rows follow, and 20002 has
    // none because it is the last.
    EXPECT_EQ(next, (std::vector{0, 100002, 0, 0, 20001, 20002, 0}));
    EXPECT_EQ(database.getTacticsByNumber(20002)->getTacticsRequirement()->getLevel(), 20);
    // The type isn't the number in the file name: 8 gives nature_4.png, and 3 the picture for all.
    EXPECT_EQ(Tactics::getElementFileNameByTYPE(8), std::string("nature_4.png"));
    EXPECT_EQ(Tactics::getElementFileNameByTYPE(3), std::string("nature_all.png"));
}

// One row of the grid is spread into a record for each usable addition. The id is the level times
// 10000 plus the row's id, so addition_4 of row 7 becomes 40007.
TEST(ConfigTables, DestiniesHaveARecordForEachLevel) {
    const TableFolder folder{
        {"grid.json", R"({"grid":[{"id":7,"name":12,"quality":3,
            "addition_1":"{\"strike_prob\":5}", "addition_2":"{\"strike\":9,\"vitality\":3}",
            "addition_3":"", "addition_4":"{\"vitality\":0,\"strike\":9}", "addition_5":"{\"other\":1}",
            "addition_6":"{", "addition_11":"{\"hit\":1}"}]})"},
        {"gridexp.json", R"({"gridexp":[{"color":3,"exp_1":9,"exp_2":100,"exp_3":250,"exp_10":7,"exp_11":9}]})"},
    };
    const ConfigDatabase database;
    std::vector<std::vector<int>> found;
    for (const auto& one : database.getDestinys()) {
        found.push_back({one->getDestinyID(), one->getPropertyType(), one->getPropertyValue(), one->getValueType()});
    }
    // Only one property is kept: vitality goes before strike, but a vitality of 0 is passed over,
    // which leaves the 9 at level 4. An empty text makes no record, so 30007 is absent, while an
    // unknown name or broken text makes one of zeros. addition_11 is beyond the last level.
    EXPECT_EQ(found, (std::vector<std::vector<int>>{
                         {10007, 3, 5, 2}, {20007, 1, 3, 1}, {40007, 3, 9, 1}, {50007, 0, 0, 0}, {60007, 0, 0, 0}}));
    EXPECT_EQ(database.getDestinyByDestinyID(40007)->getLevel(), 4);
    EXPECT_EQ(database.getDestinyByDestinyID(40007)->getName(), "12");
    EXPECT_FALSE(database.getDestinyByDestinyID(30007));

    const DestinyExp* exp = database.getDestinyExpByQuality(3);
    std::vector<int> costs;
    for (int level = -1; level <= 11; ++level) costs.push_back(exp->getExp(level));
    // A level's cost stands in the column one higher: level 1 costs exp_2, 100, and level 9 costs
    // exp_10, 7. exp_1 and exp_11 are never asked for, and levels outside 1 to 9 cost 0.
    EXPECT_EQ(costs, (std::vector{0, 0, 100, 250, 0, 0, 0, 0, 0, 0, 7, 0, 0}));
    // The total adds the costs of the levels below the one given: level 3 is 100 + 250 = 350,
    // level 10 adds the 7. Higher levels change nothing, up to the largest int.
    const std::pair<int, int> totals[] = {{-5, 0}, {1, 0}, {3, 350}, {10, 357}, {2147483647, 357}};
    for (const auto& [level, total] : totals) EXPECT_EQ(database.getTotalDestinyExp(exp, level), total) << level;
    // There is no quality 9, so a null record goes in and counts as 0.
    EXPECT_EQ(database.getTotalDestinyExp(database.getDestinyExpByQuality(9), 4), 0);
}

TEST(ConfigTables, LocksTellTheirLevel) {
    const TableFolder folder(
        {{"lock2.json", R"([{"menu_name":"lm_Harder","level":"15","description":"%d级，%d，100%%，%s%n%"},
        {"menu_name":"lm_Harder","level":1},{"menu_name":"lm_Hard","level":999,"description":"%d"},
        {"menu_name":"LM_SEA","level":3}])"}});
    const ConfigDatabase database;
    EXPECT_EQ(database.lockInfoMap().size(), 3u);
    ASSERT_TRUE(database.getLockInfo(lm_Harder));
    // The first row of a name wins, so the level is 15 and not 1. Every %d is replaced and %%
    // becomes one sign, but %s, %n and a lone % at the end stay as they are.
    EXPECT_EQ(database.getLockInfo(lm_Harder)->getText(), "15级，15，100%，%s%n%");
    // At level 999 the text is left as written, with its %d.
    EXPECT_EQ(database.getLockInfo(lm_Hard)->getText(), "%d");
    // Names are matched with their case: "LM_SEA" isn't lm_Sea, and the row ends up under lm_None.
    EXPECT_EQ(database.getLockInfo(lm_None)->getLevel(), 3);
    EXPECT_FALSE(database.getLockInfo(lm_Sea));
    EXPECT_EQ(database.lockInfoMap().size(), 3u) << "asking adds nothing";
}

}  // namespace
