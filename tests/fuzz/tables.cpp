#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/RandTexts.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "tests/fuzz/MixValues.h"

namespace {

// One file under the names of all tables: each finds its own rows in it, by its root key or as a list.
class Folder {
public:
    Folder() {
        std::filesystem::create_directories(_path);
        for (const char* name : {"heros",
                                 "userexp",
                                 "monsters",
                                 "missionspecial",
                                 "missions",
                                 "exp",
                                 "groups",
                                 "items",
                                 "tactics",
                                 "skilldetail",
                                 "guide1",
                                 "loginitems",
                                 "tasks",
                                 "vip",
                                 "specialskill2",
                                 "drama",
                                 "spelleffectinfo",
                                 "lock2",
                                 "tower",
                                 "grid",
                                 "gridexp",
                                 "activityectypal",
                                 "dailytask",
                                 "ectypalguanka",
                                 "equipdebrislist",
                                 "equiplist",
                                 "equipsetlist",
                                 "equipmissionlist",
                                 "stir",
                                 "opposeitems",
                                 "sprite",
                                 "heroguanka",
                                 "guide_war"}) {
            std::filesystem::create_symlink("input", _path / (std::string(name) + ".json"));
        }
        std::filesystem::create_symlink("input", _path / "errors.txt");
        engine::Files::setSearchFolders({_path.string() + "/"});
    }
    ~Folder() { std::filesystem::remove_all(_path); }

    void write(std::string_view bytes) {
        std::ofstream(_path / "input", std::ios::binary).write(bytes.data(), std::streamsize(bytes.size()));
    }

private:
    std::filesystem::path _path =
        std::filesystem::temp_directory_path() / ("heroes-tables-" + std::to_string(getpid()));
};

void use(util::ConfigDatabase& database) {
    database.getGuideWar();
    for (const auto& equipment : database.getEquipments()) {
        database.getEquipmentByID(equipment->getEquipmentID())->load(equipment->getQuality());
    }
    for (const auto& exp : database.getDestinyExps()) database.getTotalDestinyExp(exp.get(), exp->getDevourExp());
    for (const auto& destiny : database.getDestinys()) {
        if (!database.getDestinyByDestinyID(destiny->getDestinyID())) std::abort();
    }
    for (const auto& [type, lock] : database.lockInfoMap()) lock->getText();
    for (const auto& mission : database.getMissions()) monsterIds(mission->getMissionsMonster());
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static Folder folder;
    const std::string_view text(reinterpret_cast<const char*>(bytes), size);
    folder.write(text);
    util::ConfigDatabase database;
    use(database);

    auto document = engine::json::parse(text);
    if (!document) return 0;
    std::string drawn;
    RandNameData(*document).getRandName(drawn);
    LuckUserName(*document).getLuckUserName(drawn, int(size));
    mixValues(*document, size);
    folder.write(engine::json::write(*document));
    util::ConfigDatabase mixed;
    use(mixed);
    return 0;
}
