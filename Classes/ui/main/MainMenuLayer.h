#pragma once

#include <vector>

#include "Classes/data/PlayerScreens.h"
#include "Classes/widgets/Common.h"

// The head-up display of home scene and world map: the player's values, the notice line, and the bottom bar. It moves
// from scene to scene. Each screen says what the bottom bar shows while it is open.
class MainMenuLayer : public Layer, public Shows<PlayerBar> {
public:
    static Ref<MainMenuLayer> create() { return createWithInit<MainMenuLayer>(); }
    // Made on first use.
    static MainMenuLayer& getInstance();
    static void clearInstance();

    void bind(Binder& layout) override;
    void onLoaded() override;
    void onEnter() override;

    // Shows all of the player's values.
    void refresh() override;

    // ---- The bottom bar: the main menu, or a text with a back button and one action
    //     MainMenuLayer::getInstance().bottomTurn2Confirm(this, &List::ok, &List::back, "设置队长");
    void bottomTurn2Main();
    template <class T, class Ok, class Back>
    void bottomTurn2Confirm(T* target, Ok ok, Back back, const std::string& text) {
        turnBottom(_ensureBtn.get(), {target, ok}, {target, back}, text);
    }
    template <class T, class Reset, class Back>
    void bottomTurn2Reset(T* target, Reset reset, Back back, const std::string& text) {
        turnBottom(_resetBtn.get(), {target, reset}, {target, back}, text);
    }
    template <class T, class Fight, class Back>
    void bottomTurn2Fight(T* target, Fight fight, Back back, const std::string& text) {
        turnBottom(_fightBtn.get(), {target, fight}, {target, back}, text);
    }
    template <class T, class Buy, class Back>
    void bottomTurn2Buy(T* target, Buy buy, Back back, const std::string& text) {
        turnBottom(_buyBtn.get(), {target, buy}, {target, back}, text);
    }
    template <class T, class Back>
    void bottomTurn2Cancel(T* target, Back back, const std::string& text) {
        turnBottom(nullptr, {}, {target, back}, text);
    }
    template <class T, class Ok>
    void bottomTurn2Ensure(T* target, Ok ok, const std::string& text) {
        turnBottom(_ensureBtn.get(), {target, ok}, {}, text);
    }
    void bottomDescriptionText(const std::string& text);

    // ---- Handlers that other screens use as well
    void addManual();  // offers to fill up the stamina
    // Whether the player has so much stamina; if not, offers to fill it up.
    //     if (!MainMenuLayer::getInstance().hasStamina(mission->getTili())) return;
    bool hasStamina(int cost);
    void showRechargeView();  // from any scene
    void backHome();

    // ---- The notice line. The newest text comes first.
    bool addNotice(const std::string& text) override;
    const std::vector<std::string>& getNotices() const { return _notices; }

    // Once a second while it is on the stage.
    void timeUpdate(float seconds);

    void hideTints() override;

    // ---- What screens reach. The tints lie behind an open screen.
    Ref<ColorLayer> _colorPartLayer, _colorFullLayer;
    Ref<Label> _describeTxt, _zhenyuan, _yuanshen, _jifen;
    Ref<Layer> _bottomConfirm;
    Ref<Menu> _bottomMain, _bottomMenu2;
    Ref<MenuItem> _backBtn, _ensureBtn, _buyBtn, _resetBtn, _fightBtn;

private:
    void turnBottom(MenuItem* action, MenuItem::Handler act, MenuItem::Handler back, const std::string& text);
    void showStamina();
    void uptime(float);
    void notice();
    void scrollNotice();
    void noticeDone();
    void buyManual();

    Ref<Label> _vip, _userName, _level, _notice, _hunyu;
    Ref<BitmapLabel> _treasure, _coin, _strength;
    Ref<Sprite> _InfoStore, _describeSprite, _backSprite, _ensureSprite, _expBar, _energyBar;
    Ref<Menu> _addManualMenu;
    Ref<ProgressBar> _expProgress, _staminaProgress;

    std::vector<std::string> _notices;
    bool _noticeBusy = false;
    Vec2 _noticeStart;
};
