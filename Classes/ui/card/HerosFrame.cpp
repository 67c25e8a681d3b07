#include "Classes/ui/card/HerosFrame.h"

#include "Classes/data/DataManager.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

constexpr int anyNumber = 99;

const char* titleFor(EselectType mode) {
    switch (mode) {
        case EselectType::sale:
            return "tag_sale_title.png";
        case EselectType::browse:
        case EselectType::browseAll:
            return "tag_heros.png";
        case EselectType::updateMaterials:
            return "tag_choosemore.png";
        default:
            return "tag_chooseone.png";
    }
}

}  // namespace

void HerosFrame::bind(Binder& layout) {
    layout.member("_frame", _frame).member("_title", _title).member("_menuBg", _menuBg);
    layout.member("_previewTag", _previewTag).member("_saleTag", _saleTag);
    layout.member("_saleEquip", _saleEquip).member("_equipTag", _equipTag);
    layout.handler("hero_preview:", &HerosFrame::hero_preview)
        .handler("hero_sale:", &HerosFrame::hero_sale)
        .handler("Equip_preview:", &HerosFrame::Equip_preview)
        .handler("SaleEquip:", &HerosFrame::SaleEquip);
}

void HerosFrame::onLoaded() {
    _tabs = {{_previewTag, {}}, {_saleTag, {}}, {_saleEquip, {}}, {_equipTag, {}}};
}

// Whoever opens the page for nothing else sells.
void HerosFrame::shown() {
    if (!_chooser && !_equipment) hero_sale();
}

// ---- Choosing for other pages

HeroCardListView* HerosFrame::openFor(const HeroChoice& choice) {
    HomeScene* home = HomeScene::getInstance();
    HeroCardListView* chooser = nullptr;
    if (home)
        home->openAs<HerosFrame>(HomeSlot::herosFrame, [&](HerosFrame& frame) {
            chooser = frame.openHeroCardListView(choice);
            frame.tagsVisible(false);
        });
    return chooser;
}

HeroCardListView* HerosFrame::choose(const HeroChoice& choice) {
    HeroCardListView* chooser = openFor(choice);
    if (!chooser) return nullptr;
    const auto back = choice.back == HeroChoice::Back::toTeam ? &HeroCardListView::backMeun : &HeroCardListView::back;
    MainMenuLayer::getInstance().bottomTurn2Confirm(chooser, &HeroCardListView::ok, back, choice.text);
    if (choice.text.empty()) chooser->list().makeBottomInfo();
    return chooser;
}

void HerosFrame::browse() {
    if (HeroCardListView* chooser = openFor({}))
        MainMenuLayer::getInstance().bottomTurn2Cancel(chooser, &HeroCardListView::back, "");
}

HeroCardListView* HerosFrame::openHeroCardListView(const HeroChoice& choice) {
    if (_equipment) std::exchange(_equipment, nullptr)->removeFromParent();
    if (!_chooser) {
        _chooser =
            util::Tool::openCCBAs<HeroCardListView>("HeroCardListView.ccbi", GameSceneControl::screenClasses(), this);
        if (!_chooser) return nullptr;
        _frame->add(_chooser);
    }
    _chooser->list().open(choice);
    _title->setFrameName(titleFor(choice.mode));
    return _chooser.get();
}

void HerosFrame::renewed() {
    cardsChanged();
    if (_equipment) _equipment->piecesGone();
}

void HerosFrame::cardsChanged() {
    if (_chooser && !isClosing()) _chooser->list().cardsChanged();
}

// ---- Tabs

void HerosFrame::tagsVisible(bool visible) {
    for (const auto& tab : {_previewTag, _saleTag, _saleEquip, _equipTag}) tab->setVisible(visible);
    _menuBg->setVisible(visible);
}

void HerosFrame::saleVisible(bool sale) {
    tagsVisible(true);
    for (const auto& tab : {_saleTag, _saleEquip}) tab->setVisible(sale);
    for (const auto& tab : {_previewTag, _equipTag}) tab->setVisible(!sale);
}

void HerosFrame::hero_sale() {
    const auto chooser =
        openHeroCardListView({.mode = EselectType::sale, .maximum = anyNumber, .excluded = HeroCardList::inTeams()});
    if (!chooser) return;
    MainMenuLayer::getInstance().bottomTurn2Confirm(chooser, &HeroCardListView::ok, &HeroCardListView::back,
                                                    "出售卡牌");
    saleVisible(true);
    _tabs.choose(_saleTag);
}

void HerosFrame::hero_preview() {
    const auto chooser = openHeroCardListView({.mode = EselectType::browseAll, .maximum = anyNumber});
    if (!chooser) return;
    MainMenuLayer::getInstance().bottomTurn2Cancel(chooser, &HeroCardListView::back, "");
    saleVisible(false);
    _tabs.choose(_previewTag);
}

void HerosFrame::SaleEquip() {
    if (!showEquipment(true)) return;
    MainMenuLayer::getInstance().bottomTurn2Confirm(_equipment.get(), &HeroEquipmentSaleList::ok,
                                                    &HeroEquipmentSaleList::back, "出售装备");
    saleVisible(true);
    _tabs.choose(_saleEquip);
}

void HerosFrame::Equip_preview() {
    if (!showEquipment(false)) return;
    MainMenuLayer::getInstance().bottomTurn2Cancel(_equipment.get(), &HeroEquipmentSaleList::back, "");
    saleVisible(false);
    _tabs.choose(_equipTag);
}

bool HerosFrame::showEquipment(bool toSell) {
    if (!_equipment) {
        _equipment = util::Tool::openCCBAs<HeroEquipmentSaleList>("HeroEquipmentSaleList.ccbi");
        if (!_equipment) return false;
        _frame->add(_equipment);
    }
    if (_chooser) std::exchange(_chooser, nullptr)->removeFromParent();
    _equipment->showPieces(toSell);
    _title->setFrameName("equip_title.png");
    return true;
}
