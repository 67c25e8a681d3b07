#include "Classes/ui/login/LoginScene.h"

#include "Classes/control/Screens.h"
#include "Classes/ui/login/GameBeginningLayer.h"
#include "Classes/ui/login/NicknameLayer.h"
#include "Classes/ui/login/ValidateUpdateLayer.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

// Where a login leads.
class AfterLogin : public Shows<control::SceneSwitcher> {
    void openHome() override { GameSceneControl::getInstance().changeScene(SceneType::home); }

    void startFirstBattle(const std::string& fightData) override {
        if (!GameSceneControl::getInstance().startFirstFight(fightData)) askForName();
    }

    // A new player whose first battle can't be shown is asked for his name at once.
    static void askForName() {
        const auto scene = Scene::create();
        const auto scenery = util::Tool::openCCB("LoginScenery.ccbi");
        if (scenery) scene->add(scenery);
        runSequence(scenery.get(), "naming");
        NicknameLayer::openIn(scene.get());
        Stage::get().show(scene);
    }
};

// Where a log-out leads.
struct AfterLogout : Shows<SceneKeeper> {
    void showLoginScene() override { GameSceneControl::getInstance().changeScene(SceneType::login); }
    void clearMainMenu() override { MainMenuLayer::clearInstance(); }
    void clearSceneControl() override { GameSceneControl::clearInstance(); }
    // Without an update screen the next login looks for packages.
    void startUpdate(const std::string& url) override {
        if (const auto open = ValidateUpdateLayer::getInstance()) open->start(url);
    }
};

}  // namespace

void addLoginScene() {
    GameSceneControl::screenClasses()
        .add<GameBeginningLayer>("GameBeginningLayer")
        .add<ServerList>("ServerList")
        .add<ServerItemCell>("ServerItemCell")
        .add<NicknameLayer>("NicknameLayer");
    GameSceneControl::addScene({SceneType::login, GameBeginningLayer::layer2Scene, {}, {}});

    static AfterLogin afterLogin;
    static AfterLogout afterLogout;
}
