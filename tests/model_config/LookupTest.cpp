/*
 * Asks small tables by their keys and checks which row answers when several match and what comes
 * back when none does. Each test that uses a database writes its folder first and builds the
 * ConfigDatabase on it afterwards. Other tests go on from the rows found: equipment is raised to
 * new levels, and the sign-in calendar is chosen by a clock held at a given time. The random and
 * lucky texts are mostly built straight from parsed JSON, without a folder.
 */
#include "Classes/data/RandTexts.h"
#include "TableFolder.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"

using namespace gameobject;
using util::ConfigDatabase;

namespace {

TEST(ConfigLookup, TheFirstRowWins) {
    const TableFolder folder{
        {"ectypalguanka.json", R"({"ectypalguanka":[{"mission_id":1,"ectypal_id":8,"mission_type":1},
            {"mission_id":2,"ectypal_id":7,"mission_type":0},{"mission_id":3,"ectypal_id":7,"mission_type":1},
            {"mission_id":3,"ectypal_id":7,"mission_type":1,"mission_level":9},
            {"mission_id":4,"ectypal_id":-1,"mission_type":1}]})"},
        {"equipmissionlist.json", R"({"equipmissionlist":[{"mission_id":5,"mission_main":1,"mission_secondary":2},
            {"mission_id":6,"mission_main":2,"mission_secondary":1},{"mission_id":7,"mission_main":1}]})"},
        {"missions.json", R"({"missions":[{"mission_main":2,"mission_level":1},{"mission_main":1,"mission_level":2},
            {"mission_main":1,"mission_level":3}]})"},
    };
    const ConfigDatabase database;
    EXPECT_EQ(database.getEctypalMissionByID(3), database.getEctypalMissions()[2].get());
    // With two arguments the first is the type and the second the ectypal id. Row 2 has the id 7
    // too, but type 0.
    EXPECT_EQ(database.getEctypalMissionByID(1, 7), database.getEctypalMissions()[2].get());
    // -1 is an id like any other here, not a sign for "any".
    EXPECT_EQ(database.getEctypalMissionByID(1, -1)->getMissionID(), 4);
    EXPECT_FALSE(database.getEctypalMissionByID(2, 7));
    EXPECT_EQ(database.getEquipMissionByID(1, 2)->getMissionID(), 5);
    EXPECT_EQ(database.getEquipMissionByID(2, 1)->getMissionID(), 6);
    // Mission 7 has no secondary number but still belongs to main mission 1.
    EXPECT_EQ(database.getEquipMissionsByID(1).size(), 2u);
    EXPECT_EQ(database.getMissionPositionByMap(1), 1);
    EXPECT_EQ(database.getMissionsByMap(1).at(1)->getMissionsLevel(), 3);
    // An empty optional is needed because 0 is a valid position, that of map 2.
    EXPECT_EQ(database.getMissionPositionByMap(3), std::nullopt);
    EXPECT_TRUE(database.getMissionsByMap(3).empty());
    EXPECT_FALSE(database.getHeroByID(0)) << "there is no such table";
}

TEST(ConfigLookup, ErrorTexts) {
    const std::string longText(300, 'x');
    const TableFolder folder{{"errors.txt", "1:first\n\n1:second\n-2:a:b\nno text\n30\n30:late\n4:" + longText}};
    const ConfigDatabase database;
    // Eight lines, of which only the blank one is dropped; lines without a colon are kept as
    // entries.
    EXPECT_EQ(database.getErrors().size(), 7u);
    // The text starts after the first colon, so "a:b" stays whole. The bare "30" comes before
    // "30:late" and hides it, and "no text" must not be found as code 0.
    const std::pair<int, std::optional<std::string>> cases[] = {
        {1, "first"}, {-2, "a:b"}, {4, longText}, {30, std::nullopt}, {0, std::nullopt}, {5, std::nullopt}};
    for (const auto& [code, text] : cases) EXPECT_EQ(database.getErrorByCode(code), text) << code;
}

TEST(ConfigLookup, EquipmentIsCopiedAndGrows) {
    const TableFolder folder{
        {"equiplist.json", R"({"equiplist":[{"equip_id":5,"type":1,"quality":3,"limit_level":20,"name":"刀",
            "addition":"{\"hit\":2,\"attack\":100,\"attack_prob\":0,\"armour\":4}"}]})"},
        {"equipsetlist.json", R"({"equipsetlist":[{"equipset_id":1,"equips":""},{"equipset_id":2,"equips":"[4,5]",
            "addition_4":"{\"elude_prob\":3}"},{"equipset_id":3,"equips":"[5,\"6\"]"}]})"},
    };
    const ConfigDatabase database;
    // Two calls give two objects, so raising one piece may change neither the other nor the table.
    const Ref<Equipment> copy = database.getEquipmentByID(5), other = database.getEquipmentByID(5);
    ASSERT_TRUE(copy);
    EXPECT_FALSE(database.getEquipmentByID(6));
    EXPECT_EQ(copy->getName(), "刀");
    // Two of the four entries become properties, and the attack of 100 is the first of them.
    ASSERT_EQ(copy->getEqProperty().size(), 2u);
    copy->load(11);
    EXPECT_EQ(copy->getLevel(), 11);
    // 100 + 12: the same growth as in the first case of the next test.
    EXPECT_EQ(copy->getEqProperty()[0]->getPropertyValue(), 112);
    for (const Equipment* untouched : {static_cast<const Equipment*>(other.get()), database.getEquipments()[0].get()}) {
        EXPECT_EQ(untouched->getLevel(), 1);
        EXPECT_EQ(untouched->getEqProperty()[0]->getPropertyValue(), 100);
    }
    EXPECT_EQ(folder.logged("equipsetlist.json, row 1, \"equips\""), 1) << "a set without pieces is a fault";
    // Piece 5 is in the sets 2 and 3, and the earlier set answers. Piece 6 is found although it is
    // written as text.
    EXPECT_EQ(database.getEquipSetByID(5)->getEquipsetID(), 2);
    EXPECT_EQ(database.getEquipSetByID(6)->getEquipsetID(), 3);
    EXPECT_FALSE(database.getEquipSetByID(7));
    EXPECT_EQ(database.getEquipSetByEquipsetID(2)->getEqProperty4().at(0)->getPropertyType(), EqProperty::Dodge);
}

TEST(ConfigLookup, EachTypeOfEquipmentRaisesItsStat) {
    struct Case {
        int type, quality, limit, from, to, kind, growth;
    };
    // Going from level 1 to 11 adds 12, but going back takes only 11, so the two don't cancel out.
    // The limit doesn't stop the level: 100 is reached with a limit of 10. Type 7 raises nothing,
    // nor does type 1 raise Hp. The last case stops at the largest int, 50 included, instead of
    // overflowing.
    const Case cases[] = {
        {1, 3, 20, 1, 11, EqProperty::Attack, 12},
        {1, 3, 20, 11, 1, EqProperty::Attack, -11},
        {4, 5, 40, 1, 2, EqProperty::Hp, 7},
        {3, 2, 0, 1, 10, EqProperty::PhysicalDefence, 7},
        {6, 2, 0, 1, 10, EqProperty::MagicDefence, 7},
        {2, 1, 10, 1, 100, EqProperty::Attack, 48},
        {5, 1, 0, 1, 100, EqProperty::Hp, 72},
        {2, 5, 50, 7, 7, EqProperty::Attack, 0},
        {7, 5, 50, 1, 50, EqProperty::Attack, 0},
        {1, 5, 50, 1, 50, EqProperty::Hp, 0},
        {5, 5, 100, 1, 2147483647, EqProperty::Hp, 2147483647 - 50},
    };
    for (const Case& one : cases) {
        const auto stat = EqProperty::create();
        stat->onInit(one.kind, 50, EqProperty::Flat);
        const auto equipment = Equipment::create();
        equipment->setEquipmentType(one.type);
        equipment->setQuality(one.quality);
        equipment->setLevelLimit(one.limit);
        // Has to be set before load, which grows the stat from the present level to the new one.
        equipment->setLevel(one.from);
        // The equipment shares this object, so the growth can be read from stat afterwards.
        equipment->setEqProperty({stat});
        equipment->load(one.to);
        EXPECT_EQ(stat->getPropertyValue(), 50 + one.growth) << "type " << one.type << " to " << one.to;
        EXPECT_EQ(equipment->getLevel(), one.to);
    }
}

TEST(ConfigLookup, SignInCalendarOfTheMonth) {
    const TableFolder folder{{"loginitems.json", R"({"loginitems":[{"type":1},{"type":2}]})"}};
    const ConfigDatabase database;
    // Noon in 2026, so that the time zone doesn't matter.
    const std::pair<double, int> cases[] = {{1769860800, 1}, {1769947200, 2}, {1772366400, 1}, {1796126400, 2}};
    for (const auto& [time, type] : cases) {
        engine::Clock::hold(time);
        EXPECT_EQ(database.getLoginItems().at(0)->getType(), type) << engine::Clock::local().date;
    }
    // The held time is shared by the whole process and would stay for the tests that follow.
    engine::Clock::release();
}

TEST(ConfigLookup, TheFirstBattleIsReadWhenItsFileIsThere) {
    TableFolder folder{{"heros.json", R"({"heros":[{"hero_id":3,"hero_name":"哪吒"}]})"}};
    ConfigDatabase database;
    // The missing file isn't remembered as an answer, so the same database finds it once it is
    // written.
    EXPECT_FALSE(database.getGuideWar());
    folder.write("guide_war.json", R"({"map_name":"归墟","monster":[{"hero_id_1":3},{}],"fightData":"f:1",
        "cards":[{"hero_id":"3","hero_level":60},null,{"hero_id":4,"hero_level":60},0,0,0,0,0,0,{"hero_id":3}]})");
    const GuideWar* war = database.getGuideWar();
    ASSERT_TRUE(war);
    EXPECT_EQ(war->getMapId(), 1);
    EXPECT_EQ(war->getMonsters().size(), 2u);
    EXPECT_EQ(war->getFightData(), "f:1");
    EXPECT_EQ(war->getCards()[0].heroID, 3);
    EXPECT_EQ(war->getCards()[0].level, 60);
    // Index 2 is hero 4, who isn't in heros.json; the null before him keeps its place.
    EXPECT_EQ(war->getCards()[2].heroID, 0) << "an unknown hero leaves his place empty";
    folder.write("guide_war.json", "");
    // Once read, the battle is kept: the emptied file is not looked at again.
    EXPECT_EQ(database.getGuideWar(), war);
}

TEST(RandTexts, TheLastTextIsSpare) {
    const auto file = [](const char* text) { return *engine::json::parse(text); };
    std::set<std::string> drawn;
    std::string text = "as it was";
    const RandNameData names(file(R"({"firstName":["a","b","x"],"mName":["1","2"],"wName":["3","x",7]})"));
    for (int i = 0; i < 500 && names.getRandName(text); ++i) drawn.insert(text);
    // mName and wName act as one list, 1, 2, 3, x, as the 7 is no text. The "x" at the end of it
    // and of firstName is never drawn, which leaves two times three names.
    EXPECT_EQ(drawn, (std::set<std::string>{"a1", "a2", "a3", "b1", "b2", "b3"}));

    text = "as it was";
    // A failed draw returns false and leaves the caller's text untouched, as checked below.
    EXPECT_FALSE(RandNameData(file(R"({"firstName":["a"]})")).getRandName(text));
    EXPECT_FALSE(RandPromptData(file(R"({"PromptInfo":3})")).getRandPrompt(text));
    EXPECT_FALSE(LuckUserName(file("[]")).getLuckUserName(text, 1));
    EXPECT_EQ(text, "as it was");
    // A lone prompt is not held back as a spare.
    EXPECT_TRUE(RandPromptData(file(R"({"PromptInfo":["one"]})")).getRandPrompt(text));
    EXPECT_EQ(text, "one");
}

TEST(RandTexts, LuckyNumbersHaveNames) {
    const auto list = [](int count) {
        Json::Value file;
        for (int i = 0; i < count; ++i) file["PlayerName"].append(std::to_string(i));
        return LuckUserName(file);
    };
    // The index is the number without its sign, modulo 100, plus 1, then modulo the count of
    // names. So 99 of 101 gives 100, 99 of 100 wraps to 0, and 7 of 3 gives 8 % 3 = 2. The
    // smallest int has no positive counterpart, yet must give 48 + 1 = 49.
    const std::tuple<int, int, const char*> cases[] = {
        {101, 0, "1"},  {101, 100, "1"}, {101, 99, "100"}, {101, -99, "100"}, {150, -2147483648, "49"},
        {100, 99, "0"}, {3, 7, "2"},     {1, 5, "0"},
    };
    for (const auto& [count, number, expected] : cases) {
        std::string name;
        EXPECT_TRUE(list(count).getLuckUserName(name, number));
        EXPECT_EQ(name, expected) << count << " names, number " << number;
    }
}

TEST(RandTexts, AMissingFileIsTriedAgain) {
    TableFolder folder;
    // Null for want of the file, but not for good: the next call tries again.
    EXPECT_FALSE(RandPromptData::getInstance());
    folder.write("randPrompt.json", R"({"PromptInfo":["a","b"]})");
    EXPECT_TRUE(RandPromptData::getInstance());
}

}  // namespace
