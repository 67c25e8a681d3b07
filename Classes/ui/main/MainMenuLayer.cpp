#include "Classes/ui/main/MainMenuLayer.h"

#include "Classes/control/StoreControl.h"
#include "Classes/control/UserControl.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/LockManager.h"

namespace {

constexpr float noticeSeconds = 6;  // in which a notice moves by its own width
constexpr float tickSeconds = 1;

Ref<MainMenuLayer> instance;

template <class T>
void write(const Ref<T>& label, int number) {
    label->setText(std::to_string(number));
}

}  // namespace

MainMenuLayer& MainMenuLayer::getInstance() {
    if (!instance) instance = util::Tool::openCCBAs<MainMenuLayer>("MainMenu.ccbi");
    if (!instance) {  // a broken layout leaves it empty
        instance = create();
        Binder::bindAlone(*instance);
    }
    return *instance;
}

void MainMenuLayer::clearInstance() {
    if (const auto menu = std::exchange(instance, nullptr)) menu->removeFromParent();
}

void MainMenuLayer::bind(Binder& layout) {
    layout.member("_vip", _vip).member("_userName", _userName).member("_level", _level).member("_notice", _notice);
    layout.member("_treasure", _treasure).member("_coin", _coin).member("_strength", _strength);
    layout.member("_zhenyuan", _zhenyuan).member("_yuanshen", _yuanshen);
    layout.member("_jifen", _jifen).member("_hunyu", _hunyu);
    layout.member("_expBar", _expBar).member("_energyBar", _energyBar).member("_addManualMenu", _addManualMenu);
    layout.member("_bottomMain", _bottomMain).member("_InfoStore", _InfoStore);
    layout.member("_bottomConfirm", _bottomConfirm).member("_bottomMenu2", _bottomMenu2);
    layout.member("_describeSprite", _describeSprite).member("_describeTxt", _describeTxt);
    layout.member("_backSprite", _backSprite).member("_ensureSprite", _ensureSprite);
    layout.member("_backBtn", _backBtn).member("_ensureBtn", _ensureBtn).member("_buyBtn", _buyBtn);
    layout.member("_resetBtn", _resetBtn).member("_fightBtn", _fightBtn);
    layout.member("_colorPartLayer", _colorPartLayer).member("_colorFullLayer", _colorFullLayer);

    using Menu = MainMenuLayer;
    layout.handler("selectIndex:", &inHome<&HomeScene::openHeroCardTeamMenu>)
        .handler("selectShop:", &inHome<&HomeScene::openStore, viewtype::store>)
        .handler("selectSys:", &inHome<&HomeScene::openSys>)
        .handler("selectInfo:", &inHome<&HomeScene::openInfosList>)
        .handler("selectFriends:", &inHome<&HomeScene::openFriend>)
        .handler("selectPractice:", &inHome<&HomeScene::openPracticeView>)
        .handler("selectFight:", &inHome<&HomeScene::openWorldMap>)
        .handler("openTalk:", &inHome<&HomeScene::openTalkView>)
        .handler("addManual:", &Menu::addManual);
}

void MainMenuLayer::onLoaded() {
    _staminaProgress = ProgressBar::inPlaceOf(_energyBar.get());
    _expProgress = ProgressBar::inPlaceOf(_expBar.get());
    _noticeStart = _notice->position();
}

void MainMenuLayer::onEnter() {
    Layer::onEnter();
    player().calculateExtProperty();
    refresh();
    schedule(&MainMenuLayer::timeUpdate, tickSeconds);
    bottomTurn2Main();
    // A change of the scene has cut it short.
    if (_noticeBusy) scrollNotice();
    schedule(&MainMenuLayer::uptime, tickSeconds);
}

void MainMenuLayer::refresh() {
    gameobject::User& user = player();
    user.loadData();
    _userName->setText(user.getNickname());
    write(_level, user.getLevel());
    write(_vip, user.getVipLevel());
    write(_coin, user.getGold());
    write(_treasure, user.getTreasure());
    write(_zhenyuan, user.getSoul()->getUserGoldSoul());
    write(_yuanshen, user.getSoul()->getUserUpgradeSoul());
    write(_jifen, user.getPoint());
    write(_hunyu, user.getIntensive());
    showStamina();
    const int levelExp = user.getCurrentLevelMAXEXP();
    _expProgress->setPercent(levelExp > 0 ? float(user.getExp()) / float(levelExp) * 100 : 0);
}

void MainMenuLayer::showStamina() {
    const int stamina = player().getManual();
    _strength->setText(format("%d / %d", stamina, player().getMaxManual()));
    _staminaProgress->setPercent(float(stamina) * 100 / rules::fullStamina);
}

void MainMenuLayer::timeUpdate(float seconds) {
    gameobject::User& user = player();
    const int now = util::Tool::currentTimeNow();
    if (user.getManual() < rules::fullStamina && now > user.getUpdateManualTime()) {
        user.setUpdateManualTime(now + rules::secondsForStamina);
        control::UserControl::shareUserControl().ask("user.GetManual");
        showStamina();
    }
    if (const auto& locks = GameSceneControl::getInstance().lockManager) locks->timeUpdate(seconds);
    notice();
}

// Lights the store's mark while a free card draw waits there.
void MainMenuLayer::uptime(float) {
    const auto& draw = player().getStoreData()->drawData;
    const int now = util::Tool::currentTimeNow();
    const bool isFree = draw && std::min(draw->special, draw->ultimate) <= now;
    _InfoStore->setVisible(isFree && _bottomMain->isVisible());
}

// ---- The notice line

bool MainMenuLayer::addNotice(const std::string& text) {
    const SceneType scene = GameSceneControl::getInstance().getCurrentSceneType();
    if (scene != SceneType::home && scene != SceneType::worldMap) return false;
    _notices.push_back(text);
    return true;
}

void MainMenuLayer::notice() {
    if (_noticeBusy || _notices.empty()) return;
    const std::string text = std::move(_notices.back());
    _notices.pop_back();
    log("msg:%s", text.c_str());
    _notice->setText(text);
    _notice->setPosition(_noticeStart);
    if (_notice->contentSize().width <= 0) return;
    _noticeBusy = true;
    scrollNotice();
}

// Moves the notice on until its last letter has left the strip.
void MainMenuLayer::scrollNotice() {
    const float end = -_notice->contentSize().width, way = _notice->position().x - end;
    const float seconds = way * noticeSeconds / _notice->contentSize().width;
    _notice->run(sequence({moveTo(seconds, {end, _noticeStart.y}), call(this, &MainMenuLayer::noticeDone)}));
}

void MainMenuLayer::noticeDone() {
    _notice->setText("");
    _noticeBusy = false;
}

// ---- Stamina for crystals

void MainMenuLayer::addManual() {
    if (player().getManual() == rules::fullStamina) return Alert::tell("体力充沛,无需购买体力!");
    Alert::ask(format("您需要花费%d水晶补满体力吗？", rules::feastPrice), {this, &MainMenuLayer::buyManual});
}

bool MainMenuLayer::hasStamina(int cost) {
    if (player().getManual() >= cost) return true;
    Alert::ask(format("您的体力不足，花费%d水晶可补满体力，是否继续？", rules::feastPrice),
               {this, &MainMenuLayer::buyManual});
    return false;
}

void MainMenuLayer::buyManual() {
    if (player().getTreasure() < rules::feastPrice)
        return Alert::ask("您目前的水晶无法购买体力，请先充值", {this, &MainMenuLayer::showRechargeView});
    control::StoreControl::shareStoreControl().send("mall.buyItem", {{"itemId", rules::feast}});
}

void MainMenuLayer::showRechargeView() {
    if (HomeScene* home = HomeScene::getInstance()) {
        home->openRecharge();
    } else {
        GameSceneControl::getInstance().setShowRecharge(true);
        backHome();
    }
    _colorPartLayer->setVisible(false);
}

void MainMenuLayer::backHome() {
    GameSceneControl::getInstance().changeScene(SceneType::home);
}

void MainMenuLayer::hideTints() {
    _colorPartLayer->setVisible(false);
    _colorFullLayer->setVisible(false);
}

// ---- The bottom bar

void MainMenuLayer::bottomTurn2Main() {
    _bottomMain->setVisible(true);
    _bottomConfirm->setVisible(false);
}

void MainMenuLayer::turnBottom(MenuItem* action, MenuItem::Handler act, MenuItem::Handler back,
                               const std::string& text) {
    _bottomMain->setVisible(false);
    _InfoStore->setVisible(false);
    _bottomConfirm->setVisible(true);
    for (const auto& button : {_ensureBtn, _buyBtn, _resetBtn, _fightBtn}) button->setVisible(button == action);
    _backBtn->setVisible(bool(back));
    _backSprite->setVisible(true);
    _ensureSprite->setVisible(action && back);
    bottomDescriptionText(text);
    if (action) {
        _describeSprite->setVisible(true);
        action->setHandler(std::move(act));
    }
    if (back) _backBtn->setHandler(std::move(back));
}

void MainMenuLayer::bottomDescriptionText(const std::string& text) {
    _describeTxt->setText(text);
    _describeSprite->setVisible(!text.empty());
}
