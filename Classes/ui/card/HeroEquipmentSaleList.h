#pragma once

#include "Classes/control/EquipmentControl.h"
#include "Classes/ui/card/HeroEquipmentBagCell.h"

// The player's equipment, in the hero frame beside his cards: all of it, or what can be sold.
class HeroEquipmentSaleList : public Layer, public Shows<control::EquipmentListScreen> {
public:
    static Ref<HeroEquipmentSaleList> create() { return createWithInit<HeroEquipmentSaleList>(); }
    void bind(Binder& layout) override { layout.member("_list", _list); }
    void onLoaded() override;

    void showPieces(bool toSell);
    void piecesGone() override;
    // Buttons of the bottom bar.
    void ok();
    void back();

    // The best first: by quality, type and level.
    static void sort(gameobject::List<gameobject::UserEquipment>& pieces);
    static int salePrice(const gameobject::Equipment& piece);

private:
    void tellSale();

    Ref<ChoiceList> _list;
    bool _toSell = false;
    ChoiceList::Ids _chosen;  // while the list only shows
};
