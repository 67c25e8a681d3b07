#pragma once

#include "Classes/fight/FightScene.h"
#include "engine/base/Log.h"
#include "tests/GameScenes.h"

// A battle with teams of its own against three waves, without a server or a window: the player's heroes at 0 and 4, the
// enemies at 0 and 1, then one at 4, then one at 8.
class Battle : public GameScenes {
protected:
    static void SetUpTestSuite() {
        Files::write("guide_war.json", R"({"map_id":1,"map_name":"昆仑墟",
            "cards":[{"hero_id":1,"hero_level":10},null,null,null,{"hero_id":106,"hero_level":10},null,null,null,null],
            "monster":[{"hero_id_1":221,"hero_level_1":5,"hero_id_2":223,"hero_level_2":5},
                       {"hero_id_5":224,"hero_level_5":9},{"hero_id_9":224,"hero_level_9":9}]})");
        GameScenes::SetUpTestSuite();
    }
    Battle() {
        Stage::get().reset();
        scenes().setIsGuideComplete(true);
    }
    ~Battle() override {
        setLogHook({});
        FightScene::releaseInstance();
    }
    static void start(const std::string& record) {
        player().setGuideID(9);
        FightScene::start(record, fighttype::tutorial);
        Play::run(0);
    }
    // Steps frames until the condition holds; nothing here waits for a server.
    template <class F>
    static bool until(F condition, float seconds) {
        for (; seconds > 0 && !condition(); seconds -= Stage::frameInterval) Stage::get().update(Stage::frameInterval);
        return condition();
    }
    // As far as the beginning of this step, counted from 1.
    static void toStep(std::size_t number) {
        until([=] { return fight() && fight()->getStepIndex() >= number; }, 30);
    }
    static void startSteps(const std::string& record) {
        start(record);
        toStep(1);
    }
    static void run(float scaledSeconds) { Play::run(scaledSeconds / Stage::get().timeScale()); }

    static FightScene* fight() { return FightScene::getInstance(); }
    static RoleWidget1* role(int team, int place) { return fight()->getRole(team, place); }
    static int hp(int team, int place) { return role(team, place)->getRoleHPLine()->getCurrentHP(); }
    static Vec2 cell(int x, int y) { return fight()->getSceneManager()->getShowPoint(x, y); }
};
