#pragma once

#include <gtest/gtest.h>

#include "Classes/GameSceneControl.h"
#include "Classes/data/DataManager.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/util/ConfigDatabase.h"
#include "engine/platform/Application.h"
#include "engine/platform/Play.h"

// The game's files and scenes with a player who has just logged in, without a server.
class MapFixture : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Files::setSearchFolders(
            {Files::writableFolder(), SOURCE_DIR "/assets/", SOURCE_DIR "/assets/ui/", ART_DIR "/"});
        addScenes();
    }
    MapFixture() {
        scenes.setIsGuideComplete(true);
        Stage::get().show(scene = Scene::create());
        Play::run(0);
    }
    ~MapFixture() override {
        scene = nullptr;
        MainMenuLayer::clearInstance();
        GameSceneControl::clearInstance();
        DataManager::clearData();
        Stage::get().reset();
        Window::close();
    }
    static gameobject::User& player() { return *DataManager::shareDataManager().getUser(); }
    static std::string pictureOf(const std::string& path) {
        const auto* sprite = dynamic_cast<Sprite*>(Play::find(path));
        return sprite && sprite->frame() ? sprite->frame()->name : "";
    }

    GameSceneControl& scenes = GameSceneControl::getInstance();
    const util::ConfigDatabase& tables = util::ConfigDatabase::shareConfigDatabase();
    Ref<Scene> scene;
};
