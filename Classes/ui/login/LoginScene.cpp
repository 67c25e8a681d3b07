#include "Classes/ui/login/LoginScene.h"

#include "Classes/GameSceneControl.h"
#include "Classes/control/Screens.h"
#include "Classes/ui/login/GameBeginningLayer.h"
#include "Classes/ui/login/NicknameLayer.h"
#include "Classes/ui/login/ValidateUpdateLayer.h"

namespace {

// Calls a method of the login screen while there is one.
template <class... A>
auto onLogin(void (GameBeginningLayer::*method)(A...)) {
    return [method](A... arguments) {
        const Ref<GameBeginningLayer> login = GameBeginningLayer::getInstance();
        if (login) (login.get()->*method)(arguments...);
    };
}

// Where a login leads.
class AfterLogin : public control::Shows<control::SceneSwitcher> {
    void openHome() override { GameSceneControl::getInstance().changeScene(SceneType::home); }

    void startFirstBattle(const std::string& fightData) override {
        if (!GameSceneControl::getInstance().startFirstFight(fightData)) askForName();
    }

    // Without the battle at whose end he is asked for it.
    static void askForName() {
        const auto scene = Scene::create();
        const Size window = Stage::get().windowSize();
        if (const auto background = Sprite::fromFile("login_background.jpg")) {
            background->setPosition(window.width / 2, window.height / 2);
            scene->add(background);
        }
        NicknameLayer::openIn(scene.get());
        Stage::get().show(scene);
    }
};

}  // namespace

void addLoginScene() {
    GameSceneControl::addScene({SceneType::login, GameBeginningLayer::layer2Scene, {}, {}});

    NetHooks& hooks = NetHooks::shareHooks();
    hooks.showLoginScene = [] { GameSceneControl::getInstance().changeScene(SceneType::login); };
    hooks.clearSceneControl = GameSceneControl::clearInstance;
    hooks.enterGame = onLogin(&GameBeginningLayer::enterGame);
    hooks.showLoginAgain = onLogin(&GameBeginningLayer::showLoginAgain);
    hooks.openNotice = onLogin(&GameBeginningLayer::openNotice);
    hooks.startUpdate = [](const std::string& url) { ValidateUpdateLayer::sharedValidateUpdateLayer()->start(url); };

    static AfterLogin afterLogin;
}
