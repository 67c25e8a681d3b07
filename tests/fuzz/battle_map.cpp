#include "Classes/fight/SceneManager.h"
#include "engine/scene/Stage.h"

// A battle map may be cut or garbled anywhere: there is a ground to stand on, and what could be read plays on it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static const bool ready = (engine::Files::setSearchFolders({GAME_ART "/"}), true);
    (void)ready;
    const std::string input(reinterpret_cast<const char*>(bytes), size);
    const auto map = SceneManager::create();
    map->read({"input", input});
    if (map->getShowX(5) <= map->getShowX(3) || map->getShowY(2) <= map->getShowY(4)) std::abort();
    const auto ground = MapBackground::create();
    ground->read({"input", input});
    const auto scene = engine::Scene::create();
    scene->add(map->getMapBackground());
    scene->add(ground);
    engine::Stage::get().show(scene);
    for (int i = 0; i < 5; ++i) engine::Stage::get().update(0.1f);
    engine::Stage::get().reset();
    return 0;
}
