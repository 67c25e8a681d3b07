#pragma once

#include "Classes/data/ConfigDatabase.h"
#include "tests/GameScenes.h"

// A scene and a player who has just logged in, without a server. He has heard the end of all maps.
class MapFixture : public GameScenes {
protected:
    MapFixture() {
        scenes.setIsGuideComplete(true);
        Settings::set("drama_end_" + std::to_string(player().getUserID()), 13);
        Stage::get().show(scene = Scene::create());
        Play::run(0);
    }
    static std::string pictureOf(const std::string& path) {
        const auto* sprite = dynamic_cast<Sprite*>(Play::find(path));
        return sprite && sprite->frame() ? sprite->frame()->name : "";
    }

    GameSceneControl& scenes = GameSceneControl::getInstance();
    const util::ConfigDatabase& tables = util::tables();
    Ref<Scene> scene;
};
