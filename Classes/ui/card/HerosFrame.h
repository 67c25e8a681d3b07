#pragma once

#include "Classes/control/HeroCardControl.h"
#include "Classes/ui/card/HeroCardListView.h"
#include "Classes/ui/card/HeroEquipmentSaleList.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/Tabs.h"

// The page of the lists of heroes and equipment: to sell, to look at, and to choose from for other pages.
class HerosFrame : public HomePage, public Shows<control::CardScreen> {
public:
    static Ref<HerosFrame> create() { return createWithInit<HerosFrame>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void renewed() override;
    void showBottomBar(MainMenuLayer&) override {}  // each list has its own
    void cardsChanged() override;

    // Opens page and chooser, with the choice's text in the bottom bar. Null where there is no home scene.
    static HeroCardListView* choose(const HeroChoice& choice);
    // The same to look at all cards.
    static void browse();

    HeroCardListView* openHeroCardListView(const HeroChoice& choice);
    HeroCardListView* chooser() const { return _chooser.get(); }
    void tagsVisible(bool visible);

    // ---- The tabs. One pair shows at a time: what can be sold, or everything.
    void hero_sale();
    void hero_preview();
    void SaleEquip();
    void Equip_preview();

private:
    static HeroCardListView* openFor(const HeroChoice& choice);
    void saleVisible(bool sale);
    bool showEquipment(bool toSell);

    Ref<HeroCardListView> _chooser;
    Ref<HeroEquipmentSaleList> _equipment;
    Ref<Layer> _frame;
    Ref<Sprite> _title;
    Ref<Node> _menuBg;
    Ref<MenuItem> _previewTag, _saleTag, _saleEquip, _equipTag;
    Tabs _tabs;
};
