#include <filesystem>

#include "Classes/data/DataManager.h"
#include "Classes/fight/FightScene.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

// So that many battles fit into a test: most pictures stay, and the map has no scenery.
void makeQuick() {
    engine::Files::write("scene_13.map", "nothing");
    static std::vector<Ref<engine::Texture>> kept;
    for (const auto& file : std::filesystem::directory_iterator(GAME_ART)) {
        const std::string name = file.path().filename();
        if (!name.ends_with(".png")) continue;
        for (const char* begin : {"fx_", "fly_", "enter_", "barrier.", "general1.", "dizuo.", "ani_", "specialskill_"})
            if (name.starts_with(begin)) kept.push_back(engine::TextureCache::load(name));
    }
}

bool prepare() {
    engine::Files::setSearchFolders(
        {engine::Files::writableFolder(), GAME_ASSETS "/", GAME_ASSETS "/ui/", GAME_ART "/"});
    makeQuick();
    addFightScene();  // nothing else: the way out of the battle leads nowhere here
    return true;
}

}  // namespace

// Whatever a record says, the battle ends and the player gets out of it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static const bool ready = prepare();
    (void)ready;
    DataManager::shareDataManager().getUser()->setGuideID(9);
    const auto& scenes = GameSceneControl::getInstance();
    FightScene::start({reinterpret_cast<const char*>(bytes), size}, fighttype::tutorial);
    // No step takes longer than a wave's entry.
    const FightScene* fight = FightScene::getInstance();
    float left = 60 + 20 * float(fight ? fight->getWarSteps().size() : 0);
    for (constexpr float frame = 0.25f; scenes.fromFight && left > 0; left -= frame) engine::Stage::get().update(frame);
    if (scenes.fromFight) std::abort();
    engine::Stage::get().reset();
    return 0;
}
