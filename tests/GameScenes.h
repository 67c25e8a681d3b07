#pragma once

#include <gtest/gtest.h>

#include "Classes/data/DataManager.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/GameSceneControl.h"
#include "engine/platform/Application.h"
#include "engine/platform/Play.h"

// All scenes with the game's own files, without a server: what the tests of screens begin with.
class GameScenes : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Files::setSearchFolders({Files::writableFolder(), SOURCE_DIR "/assets/", SOURCE_DIR "/assets/ui/",
                                 SOURCE_DIR "/tests/battles/", ART_DIR "/"});
        addScenes();
    }
    ~GameScenes() override { end(); }

    // The program ends; what the device remembers stays.
    static void end() {
        MainMenuLayer::clearInstance();
        GameSceneControl::clearInstance();
        DataManager::clearData();
        Stage::get().reset();
        Window::close();
    }

    static GameSceneControl& scenes() { return GameSceneControl::getInstance(); }
    static bool shows(const std::string& path) {
        const Node* node = Play::find(path);
        return node && node->isVisibleWithAncestors();
    }
    // What the path names, as this kind of node; a missing one is a mistake of the test.
    template <class T>
    static T& at(const std::string& path) {
        auto* node = dynamic_cast<T*>(Play::find(path));
        if (!node) throw std::runtime_error("there is no " + path);
        return *node;
    }
    static bool enabled(const std::string& path) {
        const auto* item = dynamic_cast<MenuItem*>(Play::find(path));
        return item && item->isEnabled();
    }
};
