#pragma once

#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/engine.h"
#include "engine/platform/Play.h"

// Writes layout files, reads them, and hears what the log says.
class Layouts : public testing::Test {
protected:
    void SetUp() override {
        engine::Files::setSearchFolders({engine::Files::writableFolder()});
        engine::setLogHook([this](const std::string& line) { _log += line + "\n"; });
        _scene = engine::Scene::create();
        engine::Stage::get().show(_scene);
        engine::Play::run(0);
    }
    void TearDown() override {
        engine::setLogHook({});
        engine::Stage::get().reset();
    }

    static void write(const std::string& file, const std::string& text) {
        ASSERT_TRUE(engine::Files::write(file, text));
        engine::Files::forgetPaths();
    }
    static engine::Ref<engine::Node> read(const std::string& text, const engine::LayoutClasses& classes = {},
                                          engine::Node* owner = nullptr) {
        write("test.ccbi", text);
        return engine::readLayout("test.ccbi", classes, owner);
    }
    // On the stage, as a screen is.
    engine::Ref<engine::Node> show(const std::string& text, const engine::LayoutClasses& classes = {}) {
        auto root = read(text, classes);
        if (root) _scene->add(root);
        return root;
    }
    bool heard(const std::string& text) const { return _log.find(text) != _log.npos; }

    engine::Ref<engine::Scene> _scene;
    std::string _log;
};
