#pragma once

#include "Classes/data/ConfigDatabase.h"
#include "Classes/net/NetScreens.h"
#include "Classes/ui/card/HeroCardTeam.h"
#include "Classes/ui/main/HomeScene.h"
#include "engine/base/Json.h"
#include "tests/GameScenes.h"

// The home scene of a player who has just logged in, without a server.
class Home : public GameScenes {
protected:
    static constexpr int now = 1766629800;

    Home() {
        Clock::hold(now);
        scenes().setIsGuideComplete(true);
        player().readJson(*json::parse(R"({"user_id":10086,"nickname":"悟空","level":12,"exp":30,"gold":50000,
            "treasure":49,"point":7,"manual":60,"leaderships":60,"lefttime":300,"vip":3,"newbie":102,
            "hero_captain":501,"hero_team":[502,503],
            "UserHero":[{"card_id":501,"hero_id":1,"hero_level":12},{"card_id":502,"hero_id":102,"hero_level":10},
                        {"card_id":503,"hero_id":43,"hero_level":8}],
            "UserSoul":{"user_goldsoul":11,"user_upgradesoul":22},"UserExt":{"intensive":33}})"));
        player().loadObjects();
    }
    ~Home() override { Clock::release(); }
    void enter() {
        scenes().changeScene(SceneType::home);
        Play::run(1.2f);  // the team page comes after half a second
    }

    static MainMenuLayer& menu() { return MainMenuLayer::getInstance(); }
    static HomeScene& home() { return *HomeScene::getInstance(); }
};

// What the player was told last, in the place of the boxes that he would see.
struct LastBox : Shows<MessageBoxes> {
    void showAlert(const std::string& title, const std::string& text, const Handler&) override {
        told = title;
        message = text;
    }
    std::function<void()> showWaiting(const std::string&, float, const Handler&) override {
        return [] {};
    }
    std::string told, message;
};
