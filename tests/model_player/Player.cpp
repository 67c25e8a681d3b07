#include "Player.h"

#include <filesystem>

namespace {

// So many rows that no level is the last one of the table before the cap of the better heroes.
std::string rows(int count, const std::function<std::string(int)>& row) {
    std::string text;
    for (int i = 1; i <= count; ++i) text += (i > 1 ? "," : "") + row(i);
    return text;
}

std::string formation(int id, int level) {
    // Only level 3 of formation 2 has round numbers to calculate with.
    const bool known = id == 2 && level == 3;
    return engine::format(R"({"tactics_id":%d,"tactics_no":%d,"tactics_attr":6,"tactics_hp":%d,"tactics_attack":%d,
        "tactics_defense":%d,"tactics_sdefense":%d,"tactics_crit":%d,"tactics_dodge":%d,"tactics_batting":%d,
        "tactics_toughness":%d})",
                          id, level * 10000 + id, known ? 5 : 0, known ? 10 : 0, known ? 20 : 0, known ? 10 : 0,
                          known ? 1 : 0, known ? 2 : 0, known ? 3 : 0, known ? 4 : 0);
}

void writeTables() {
    const std::pair<const char*, std::string> tables[] = {
        {"heros", R"(
            {"hero_id":1,"hero_name":"哪吒","hero_quality":3,"hero_star":4,"hero_attr":2,"hero_hp":1000,
             "hero_hpincrement":100,"hero_attack":200,"hero_attackincrement":20,"hero_defense":40.5,
             "hero_defense_up":2,"hero_sdefense":30,"hero_sdefense_up":1.5,"hero_crit":5,"hero_dodge":4,
             "hero_batting":6,"hero_toughness":3,"hero_normalskill":10101,"hero_specialskill":10201,"hero_group":"7"},
            {"hero_id":2,"hero_name":"杨戬","hero_quality":2,"hero_star":3,"hero_hp":1500,"hero_attack":100,
             "hero_passiveskill":10301},
            {"hero_id":3,"hero_name":"雷震子","hero_quality":2,"hero_star":3,"hero_hp":100,"hero_attack":10},
            {"hero_id":4,"hero_name":"龙女","hero_quality":5,"hero_star":5,"hero_hp":800,"hero_hpincrement":50,
             "hero_attack":300,"hero_attackincrement":10,"hero_defense":20,"hero_defense_up":1,"hero_sdefense":10,
             "hero_sdefense_up":0.5,"hero_crit":1,"hero_dodge":2,"hero_batting":3,"hero_toughness":4,
             "hero_group":"8,9"})"},
        {"groups", R"(
            {"group_id":7,"group_cards":"杨戬,雷震子","hp":10,"att":5,"def":5,"crit":2,"toughness":1},
            {"group_id":8,"group_name":"东海","group_cards":"哪吒","hp":6,"att":2,"def":20,"spdf":10,"crit":9,
             "batting":5,"dodge":7,"toughness":11},
            {"group_id":9,"group_name":"东海","group_cards":"雷震子","hp":6})"},
        {"skilldetail", R"({"skill_no":10101,"skill_name":"火尖枪"},{"skill_no":20101,"skill_name":"火尖枪"})"},
        {"tactics", rows(20, [](int i) { return formation((i + 9) / 10, (i - 1) % 10 + 1); })},
        {"equiplist", R"(
            {"equip_id":2001,"type":1,"addition":"{\"attack\":50}"},
            {"equip_id":2002,"type":2,"addition":"{\"attack\":30,\"strike_prob\":2}"},
            {"equip_id":2003,"type":3,"addition":"{\"fence\":15}"},
            {"equip_id":2004,"type":4,"addition":"{\"blood\":200}"},
            {"equip_id":2011,"type":5,"addition":"{\"blood\":100}"},
            {"equip_id":2012,"type":6,"addition":"{\"vitality\":10,\"blood_prob\":5}"},
            {"equip_id":2021,"addition":"{\"attack\":11,\"attack_prob\":3,\"blood\":40,\"blood_prob\":4,
                \"fence\":7,\"fence_prob\":5,\"vitality\":9,\"vitality_prob\":15,\"strike\":500,\"strike_prob\":1,
                \"hit\":500,\"hit_prob\":2,\"tenacity\":500,\"tenacity_prob\":4,\"elude\":500,\"elude_prob\":8}"})"},
        {"equipsetlist", R"(
            {"equipset_id":1,"equips":"[2001,2002,2003,2004]","addition_2":"{\"attack_prob\":50}",
             "addition_4":"{\"blood_prob\":10,\"attack\":25}","addition_6":"{\"blood_prob\":20}"},
            {"equipset_id":2,"equips":"[2011,2012]","addition_2":"{\"fence_prob\":10,\"hit_prob\":4}"})"},
        {"equipdebrislist", R"({"debris_id":301,"equip_id":2001},{"debris_id":302,"equip_id":2002})"},
        {"grid", R"(
            {"id":31,"addition_1":"{\"vitality\":60}","addition_2":"{\"vitality\":120}"},
            {"id":32,"addition_1":"{\"aggressivity_prob\":10}"},
            {"id":33,"addition_1":"{\"vitality\":70}"},
            {"id":34,"addition_1":"{\"elude_prob\":3}"},
            {"id":35,"addition_1":"{\"vitality_prob\":30}"},
            {"id":36,"addition_1":"{\"aggressivity\":21}"},
            {"id":37,"addition_1":"{\"strike_prob\":16}"},
            {"id":38,"addition_1":"{\"tenacity_prob\":32}"},
            {"id":39,"addition_1":"{\"hit_prob\":20}"},
            {"id":40,"addition_1":"{\"physics\":6}"},
            {"id":41,"addition_1":"{\"physics_prob\":10}"},
            {"id":42,"addition_1":"{\"method\":8}"},
            {"id":43,"addition_1":"{\"method_prob\":25}"},
            {"id":44,"addition_1":"{\"strike\":500}"})"},
        {"sprite", R"(
            {"sprite_id":1,"level1_addition":"{\"attack\":5}","level2_addition":"{\"blood\":50}",
             "level3_addition":"{\"fence\":2}","level4_addition":"{\"vitality\":3}",
             "level5_addition":"{\"strike_prob\":1}","level6_addition":"{\"hit_prob\":1}",
             "level7_addition":"{\"tenacity_prob\":1}","level8_addition":"{\"elude_prob\":1}",
             "level9_addition":"{\"attack\":5}","level10_addition":"{\"blood\":50}"},
            {"sprite_id":2,"level1_addition":"{\"blood\":100}","level2_addition":"{\"attack\":7}",
             "level3_addition":"{\"blood\":1000}"},
            {"sprite_id":3,"level1_addition":"{\"attack_prob\":50}","level2_addition":"{\"blood_prob\":50}",
             "level3_addition":"{\"fence_prob\":50}","level4_addition":"{\"vitality_prob\":50}",
             "level5_addition":"{\"strike_prob\":3}","level6_addition":"{\"hit_prob\":5}",
             "level7_addition":"{\"tenacity_prob\":7}","level8_addition":"{\"elude_prob\":9}",
             "level9_addition":"{\"fence\":4}","level10_addition":"{\"vitality\":6}"})"},
        {"userexp", R"({"user_level":1,"user_exp":50,"user_bag":40,"user_leaderships":30,"user_maxfriends":10},
                       {"user_level":20,"user_exp":900,"user_bag":80,"user_leaderships":60,"user_maxfriends":25})"},
        {"exp", rows(70, [](int) { return std::string(R"({"hero_lowexp":100,"hero_highexp":100})"); })},
        {"missions", rows(5, [](int i) { return engine::format(R"({"mission_main":3,"mission_secondary":%d})", i); })},
        {"items", R"({"item_id":20,"item_type":1},{"item_id":100,"item_type":5})"},
    };
    for (const auto& [name, text] : tables) {
        engine::Files::write(std::string(name) + ".json", "{\"" + std::string(name) + "\":[" + text + "]}");
    }
    engine::Files::write("guide1.json", R"([{"guideid":12,"commit":10,"return_level":15},{"guideid":13,"commit":1}])");
}

}  // namespace

const char* const Player::threeCards = R"({
    "user_id":"10086","nickname":"abc","level":20,"gold":"1500","hero_captain":501,"hero_team":[502,503],
    "tactics":2,"UserExt":{"user_tactics":[30002]},"immortalDate":{"sprite_id":2,"level":3,"reiki":40},
    "UserHero":[
        {"card_id":"501","hero_id":"1","hero_level":"11","hero_grids":"[41,42,43,44]",
         "hero_equips":"[61,62,63,64,65,66]"},
        {"card_id":502,"hero_id":2,"hero_level":1,"hero_grids":"[]","hero_equips":"[]"},
        {"card_id":503,"hero_id":3,"hero_level":1}],
    "UserGrid":[{"id":41,"grid_id":33,"level":1},{"id":42,"grid_id":31,"level":2},{"id":43,"grid_id":32,"level":1},
                {"id":44,"grid_id":34,"level":1},{"id":45,"grid_id":35,"level":1}],
    "UserEquips":[{"id":61,"equip_id":2001,"level":1},{"id":62,"equip_id":2002,"level":1},
                  {"id":63,"equip_id":2003,"level":1},{"id":64,"equip_id":2004,"level":1},
                  {"id":65,"equip_id":2011,"level":1},{"id":66,"equip_id":2012,"level":1}],
    "UserEquipDebris":[{"debris_id":301,"num":4},{"debris_id":"302","num":"3"}],
    "Friends":[{"id":"9","user_id":"77","invite":0},{"id":"10","user_id":78,"invite":1}]})";

Player::Player() {
    // The tables are read once for the whole program.
    static const bool written = (writeTables(), true);
    (void)written;
    engine::Files::setSearchFolders({engine::Files::writableFolder()});
    engine::Clock::hold(now);
    for (const char* file : {"settings", "settings.old"})
        std::filesystem::remove(engine::Files::writableFolder() + file);
    engine::Settings::reload();
    DataManager::clearData();
    RepeatMarkMsg::clearInstance();
}

Player::~Player() {
    DataManager::clearData();
    engine::Clock::release();
}
