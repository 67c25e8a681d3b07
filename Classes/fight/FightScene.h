#pragma once

#include <map>

#include "Classes/fight/UpFightLayer.h"
#include "Classes/object/Arena.h"
#include "Classes/object/WarSteps.h"
#include "Classes/ui/SceneLayer.h"

// The battle: replays on a map, step by step, what the server has worked out. There is one at a time.
//
//     FightScene::start(answer.reply.text("fightData"), fighttype::mission, rewards);
class FightScene : public SceneLayer {
public:
    // The whole way in, for whoever has a battle's record: takes the running scene's place. When there is nobody to
    // fight, the player reads so and is led back. An arena opponent comes with his formation (level x 10000 + id).
    static void start(const std::string& fightData, int mapType, const util::ReplyList* rewards = nullptr,
                      gameobject::Defender* defender = nullptr, int defenderTactics = 0);

    // ---- The same step by step
    static Ref<FightScene> create();
    // None before the first one, and after it was left.
    static FightScene* getInstance();
    static void releaseInstance();
    // What the victory screen shows. Copied; may still be set anew while the battle runs. Null: nothing.
    void setFightResultArr(const util::ReplyList* rewards);
    // See fighttype. The battle's target (MapFormat) says who the enemies are. False when that is nobody.
    bool enterScene(const std::string& fightData, int mapType, gameobject::Defender* defender = nullptr);

    ~FightScene() override;
    void leaveFight() override;

    int defenderTactics = 0;
    Ref<UpFightLayer> upFightLayer;
    bool isSpecialSkillShown = false;  // a cut-in has been there
};
