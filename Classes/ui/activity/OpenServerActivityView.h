#pragma once

#include "Classes/ui/activity/ActivityLaohuji.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/Tabs.h"

// What a new server offers: hosts to meet, a card to turn, and the wheel.
class OpenServerActivityView : public HomePage, public Shows<control::HostScreen> {
public:
    static Ref<OpenServerActivityView> create() { return createWithInit<OpenServerActivityView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onEnter() override;
    void closing() override { _laohujiLayer->leave(); }
    void renewed() override;
    void refreshData() override;

private:
    void openHudong();
    void openFanpai();
    void openLaoHuJi();
    void doRefresh();
    void allowRefresh(float) { _refresh->setEnabled(true); }
    void openZhuboInfo(Node* sender);
    void doFanpaiView();

    Ref<ActivityLaohuji> _laohujiLayer;
    Ref<Sprite> _xuanpaiSprite, _fanpaiSprite, _rechargeSprite, _IconSprite;
    Ref<MenuItem> _openHudong, _openFanpai, _openLaoHuJi, _Fanpai, _refresh;
    Ref<Menu> _zhuboBtns;
    Ref<Node> _selects, _zhuboIcons, _zhuboNames, _playerNames, _dianjiNodes;
    Ref<Label> _price;
    Tabs _tabs;
};
