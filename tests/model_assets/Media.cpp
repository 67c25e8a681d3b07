#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "References.h"

namespace assets {

const std::vector<MediaName> mediaNames{
    {"heros.json", "hero_imgid", "head_%s.png", "icon_head1 icon_head2"},
    {"heros.json", "hero_imgid", "avatar_%s.png", "avatar1 avatar2"},
    {"heros.json", "hero_imgid", "soul_icon_%s.png", "herosoulicons"},
    {"heros.json", "hero_imgid", "sample_%s.png", ""},
    {"heros.json", "hero_imgid", "animation_avatar_%s.png", ""},
    {"skilldetail.json", "skill_img", "icon_spell_%s.png", "spellicon"},
    {"items.json", "item_img", "icon_store_%s.png", "store_icon"},
    {"equiplist.json", "resource", "equipment_icon_%s.png", "equipmenticons"},
    {"equipdebrislist.json", "resource", "debrisIcon_%s.png", "debrisIcons"},
    {"grid.json", "resource", "destiny_%s.plist", ""},
    {"sprite.json", "sprite_id", "longhun_long%s.png", "*"},
    {"opposeitems.json", "detail/json/{}", "pvp_icon_%s.png", "*"},
    {"dailytask.json", "type", "activity_award_icon_%s.png", "*"},
    {"missions.json", "mission_main", "barrier_title_%s.png", "*"},
    {"missionspecial.json", "mission_id", "mini_%s.jpg", ""},
    {"drama.json", "begin_drama/[]/role", "%s", ""},
    {"drama.json", "end_drama/[]/role", "%s", ""},

    {"missions.json", "mission_main", "scene_%s.map", ""},
    {"activityectypal.json", "id", "scene_%s.map", ""},
    {"equipmissionlist.json", "mission_main", "scene_%s.map", ""},
    {"guide_war.json", "map_id", "scene_%s.map", ""},

    {"spelleffectinfo.json", "has_xufa=1/xufa", "%s", ""},
    {"spelleffectinfo.json", "has_fly=1/fly_particle/?", "%s", ""},
    {"spelleffectinfo.json", "has_fly=1/fly_sprite/?", "%s", ""},
    {"spelleffectinfo.json", "has_fly=1/fly_animation_sprite/?", "%s", ""},
    {"spelleffectinfo.json", "has_out_come=1/out_come/,", "%s", ""},
    {"spelleffectinfo.json", "has_out_come=1/out_come_sound/?", "%s", ""},
    {"specialskill2.json", "skill_type=1|2/skill_ground", "specialskill_%s.plist", ""},
    {"specialskill2.json", "skill_type=1|2/skill_ground", "specialskill_%s_ground.png", "specialskill_grounds"},
    {"specialskill2.json", "skill_type=1|2/skill_ground", "specialskill_%s_line.png", "specialskill_grounds"},
    {"specialskill2.json", "skill_type=1/skill_word", "%s.png", "specialskill_words1"},
    {"specialskill2.json", "skill_type=1/skill_body", "%s.png", "specialskill_roles"},
    {"specialskill2.json", "skill_type=2/skill_word", "%s_1.png", "specialskill_words2"},
    {"specialskill2.json", "skill_type=2/skill_word", "%s_4.png", "specialskill_words2"},
    {"specialskill2.json", "skill_type=3/skill_word", "%s", ""},
};

namespace {

// Frames with their sheets; a file of its own needs no sheet.
std::map<std::string, std::string> readIndex(const std::string& artFolder) {
    std::map<std::string, std::string> sheets;
    std::ifstream index(artFolder + "/index.txt");
    for (std::string line; std::getline(index, line);) {
        std::istringstream words(line);
        std::string frame, sheet;
        if (!line.starts_with('#') && words >> frame >> sheet) sheets[frame] = sheet;
    }
    return sheets;
}

// Pictures come kind by kind. One that has begun counts as there as soon as at most a tenth of it, or one, is missing:
// whoever draws the rest isn't held up, and whoever loses or adds a single name hears of it.
bool isDrawn(size_t wanted, size_t missing) {
    return missing < wanted && missing <= std::max<size_t>(1, wanted / 10);
}

}  // namespace

Report checkMedia(const Tables& tables, const std::string& artFolder) {
    Report report;
    const auto frames = readIndex(artFolder);
    const auto isThere = [&](const std::string& name, const std::string& sheets) {
        namespace fs = std::filesystem;
        if (sheets.empty())
            return fs::exists(artFolder + "/" + name) || fs::exists(tables.folder() + "/" + name) ||
                   fs::exists(tables.folder() + "/ui/" + name);
        const auto frame = frames.find(name);
        const auto allowed = cut(sheets, ' ');
        return frame != frames.end() && frame->second != "-" &&
               (sheets == "*" || std::find(allowed.begin(), allowed.end(), frame->second) != allowed.end());
    };
    for (const MediaName& media : mediaNames) {
        const auto& rows = tables.rows(media.file);
        std::map<std::string, size_t> wanted;  // by name, with the first row that asks for it
        for (size_t row = 0; row < rows.size(); ++row)
            for (const std::string& value : valuesAt(rows[row], media.path)) {
                std::string name = media.name;
                wanted.emplace(name.replace(name.find("%s"), 2, value), row);
            }
        const std::string key = std::string(media.file) + ", " + media.path + ", " + media.name;
        if (wanted.empty() && !rows.empty()) report.idle.push_back(key);
        std::vector<std::string> missing;
        for (const auto& [name, row] : wanted)
            if (!isThere(name, media.sheets))
                missing.push_back(place(media.file, row) + ", " + media.path + ": no " + name +
                                  (*media.sheets ? std::string(" in sheet ") + media.sheets : ""));
        if (isDrawn(wanted.size(), missing.size()))
            report.broken.insert(report.broken.end(), missing.begin(), missing.end());
        else if (!wanted.empty())
            report.skipped.push_back(key + ": " + std::to_string(missing.size()) + " of " +
                                     std::to_string(wanted.size()) + " not there yet");
    }
    return report;
}

}  // namespace assets
