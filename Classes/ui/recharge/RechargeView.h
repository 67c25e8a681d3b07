#pragma once

#include "Classes/control/PurchaseControls.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/recharge/RechargeItemCell.h"
#include "Classes/ui/recharge/RechargeItemList.h"

// The recharge page: the player's VIP level with what the next one brings, and below it either all that money buys or
// what each level allows.
class RechargeView : public HomePage, public Shows<control::RechargeScreen> {
public:
    static Ref<RechargeView> create() { return createWithInit<RechargeView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void renewed() override { refresh(); }
    void timeUpdate(float) override;
    void showBottomBar(MainMenuLayer& bar) override;

    // ---- For the controller
    void refresh() override;

private:
    void showLevel();
    void awardDisplay();
    void showFirstGifts();
    void showGifts(const gameobject::Vip& next);
    void addGift(const std::string& picture, const std::string& frame, float scale, float x, const std::string& text);

    void openClick1View();
    void openClick2View();
    void openPrevView();
    void openNextView();
    void turnTo(bool products);
    void describeDisplay();

    Ref<Node> _highest;  // in place of what the next level brings
    Ref<Layer> _vipUpLayer, _vipUpLeveLayer, _awardLayer, _describeLayer;
    Ref<Label> _nextGradeLable, _crytralLable, _progressLable, _currentGradeLable;
    Ref<Label> _currentLable, _prevLable, _nextLable, _describeLable;
    Ref<Sprite> _prevbg, _nextbg, _vipFullBar;
    Ref<MenuItem> _onClick1, _onClick2;
    Ref<RechargeItemList> _listLayer;
    Ref<DigitLabel> _level, _describedLevel;
    Ref<ProgressBar> _progress;
    int m_describeLevel = 1;
};
