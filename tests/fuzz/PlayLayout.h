/*
 * Builds a node tree from a layout's JSON, shows it in a new scene on the shared stage and runs
 * the sequences on its root. A layout that gives no root ends the call before the stage is
 * touched.
 */
#pragma once

#include "engine/base/Json.h"
#include "engine/layout/LayoutReader.h"
#include "engine/platform/Play.h"
#include "engine/scene/Stage.h"

using namespace engine;

// Reads a layout with all its kinds, then plays each of its sequences for a moment.
inline void playLayout(const Json::Value& text) {
    const LayoutClasses classes = LayoutClasses().add<Layer>("Screen");
    LayoutReader::Call call{classes, nullptr};
    const auto root = LayoutReader(call, "input.ccbi", 0).readText(text, {960, 640});
    if (!root) return;
    auto scene = Scene::create();
    scene->add(root);
    Stage::get().show(scene);
    const Json::Value& sequences = json::member(text, "sequences");
    if (sequences.isObject())
        for (const auto& name : sequences.getMemberNames()) {
            runSequence(root.get(), name);
            // The root is not rebuilt between sequences, so each one starts on nodes as the
            // earlier ones left them.
            Play::run(0.05f);
        }
    Play::describe();
    Stage::get().reset();
}
