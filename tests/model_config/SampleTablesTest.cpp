// The tables that the game comes with, whole and broken.
#include "TableFolder.h"
#include "engine/base/Json.h"

using namespace gameobject;
using util::ConfigDatabase;

namespace {

const std::string assets = SOURCE_DIR "/assets/";

std::string read(const std::string& file) {
    std::ifstream in(assets + file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

std::size_t rows(const std::string& file) {
    const auto document = engine::json::parse(read(file));
    EXPECT_TRUE(document) << file;
    return document->isArray() ? document->size() : document->begin()->size();
}

TEST(SampleTables, EveryRowIsReadWithoutComplaint) {
    const TableFolder folder;
    engine::Files::setSearchFolders({assets});
    ConfigDatabase database;
    const std::pair<const char*, std::size_t> tables[] = {
        {"heros.json", database.getHeros().size()},
        {"userexp.json", database.getBasicProperties().size()},
        {"monsters.json", database.getMonsters().size()},
        {"missionspecial.json", database.getMissionElities().size()},
        {"missions.json", database.getMissions().size()},
        {"exp.json", database.getExps().size()},
        {"groups.json", database.getGroups().size()},
        {"items.json", database.getItems().size()},
        {"tactics.json", database.getTacticses().size()},
        {"skilldetail.json", database.getSkillDetails().size()},
        {"guide1.json", database.getGuides().size()},
        {"loginitems.json", database.getLoginItemsFirst().size() + database.getLoginItemsSecond().size()},
        {"tasks.json", database.getTasks().size()},
        {"vip.json", database.getVips().size()},
        {"specialskill2.json", database.getSpecialSkill().size()},
        {"drama.json", database.getDrama().size()},
        {"spelleffectinfo.json", database.getSpellEffectInfos().size()},
        {"lock2.json", database.lockInfoMap().size()},
        {"tower.json", database.getTowers().size()},
        {"grid.json", database.getDestinys().size() / Destiny::topLevel},
        {"gridexp.json", database.getDestinyExps().size()},
        {"activityectypal.json", database.getActivityEctypals().size()},
        {"dailytask.json", database.getDailyTasks().size()},
        {"ectypalguanka.json", database.getEctypalMissions().size()},
        {"equipdebrislist.json", database.getEquipDebrises().size()},
        {"equiplist.json", database.getEquipments().size()},
        {"equipsetlist.json", database.getEquipSets().size()},
        {"equipmissionlist.json", database.getEquipMissions().size()},
        {"stir.json", database.getTianGongMission().size()},
        {"opposeitems.json", database.getOpposeItems().size()},
        {"sprite.json", database.getDragonObjs().size()},
        {"heroguanka.json", database.getHeroMissions().size()},
    };
    for (const auto& [file, count] : tables) EXPECT_EQ(count, rows(file)) << file;
    EXPECT_TRUE(database.getGuideWar());
    for (const auto& stage : database.getDragonObjs()) EXPECT_EQ(stage->getDragonProperty().size(), 10u);
    for (const std::string& line : folder.log) {
        for (const char* complaint : {" expected, found ", "Invalid", "error!", "fail!"}) {
            EXPECT_EQ(line.find(complaint), std::string::npos) << line;
        }
    }
}

// All tables are broken in the same way but one, which must be there all the same.
TEST(SampleTables, ABrokenTableStopsNothing) {
    const std::pair<const char*, std::function<std::string(const std::string&)>> faults[] = {
        {"cut off", [](const std::string& text) { return text.substr(0, text.size() / 2); }},
        {"numbers for rows",
         [](const std::string& text) {
             return text.substr(0, text.find('[')) + "[1,null,\"a\",[]]" + (text[0] == '{' ? "}" : "");
         }},
        {"no list",
         [](const std::string& text) { return text[0] == '{' ? text.substr(0, text.find('[')) + "7}" : "7"; }},
    };
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator(assets))
        if (entry.is_regular_file()) files.push_back(entry.path().filename());
    for (const auto& [fault, breakIt] : faults) {
        TableFolder folder;
        for (const std::string& file : files) folder.write(file, breakIt(read(file)));
        folder.write("userexp.json", read("userexp.json"));
        ConfigDatabase database;
        database.getGuideWar();
        EXPECT_FALSE(database.getHeroByID(1)) << fault;
        EXPECT_TRUE(database.getBasicPropertiesByLevel(1)) << fault;
        EXPECT_GT(folder.logged("heros.json"), 0) << fault;
    }
}

}  // namespace
