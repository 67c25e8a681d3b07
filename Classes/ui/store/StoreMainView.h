#pragma once

#include "Classes/control/StoreControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/ChoiceList.h"
#include "Classes/widgets/ClockWatch.h"
#include "Classes/widgets/Tabs.h"

class StoreHeroCardView;

// The store: heroes to draw, goods to buy, and goods for points, a tab each.
class StoreMainView : public HomePage, public Shows<control::StoreScreen> {
public:
    static Ref<StoreMainView> create() { return createWithInit<StoreMainView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void timeUpdate(float) override;
    void showBottomBar(MainMenuLayer& bar) override;

    void openStoreHeroView();
    void openStoreItemView(bool buy);

    // ---- For the controller
    bool getBuyMode() const override { return _buyMode; }
    void refreshUI() override;
    void showAnimationView(gameobject::UserHero& hero) override;
    void showAnimationView(const gameobject::List<gameobject::UserHero>& heroes) override;

    Ref<Menu> _topMenu;
    Ref<StoreHeroCardView> _heroView;

private:
    void storeItem() { openStoreItemView(true); }
    void storeExchange() { openStoreItemView(false); }
    const gameobject::List<gameobject::StoreItem>& goods() const;
    void showGoods(ChoiceList::Ids chosen);
    void ok();
    void back();

    bool _buyMode = true;
    Ref<Layer> _main, _frame;
    Ref<ChoiceList> _list;
    Ref<MenuItem> _storeHero, _storeItem, _storeExchange;
    Ref<Sprite> _spriteLimit, _sprite1Limit;
    Tabs _tabs;
    ClockWatch _clock;
};
