#include "Classes/ui/card/HeroSoulListView.h"

#include "Classes/ui/card/HeroSoulCell.h"

void HeroSoulListView::bind(Binder& layout) {
    layout.member("_list", _list).member("_spriteAlert", _spriteAlert);
    layout.member("_heroSoul", _heroSoul).member("_equipDebris", _equipDebris);
    layout.handler("openHeroSoul:", &HeroSoulListView::openHeroSoul)
        .handler("openEquipDebris:", &HeroSoulListView::openEquipDebris);
}

void HeroSoulListView::onLoaded() {
    _tabs = {{_heroSoul, {}}, {_equipDebris, {}}};
    _list->onTap(this, &HeroSoulListView::amalgamate);
    setShowType(1);
}

void HeroSoulListView::setShowType(int tab) {
    _showType = tab;
    _tabs.choose(tab == 1 ? _heroSoul : _equipDebris);
    listreload();
    _list->table()->reload();  // from its top
}

void HeroSoulListView::listreload() {
    if (_showType == 1)
        _list->show<HeroSoulCell>(player().getSoul()->getCardSouls());
    else
        _list->show<HeroSoulCell>(player().getUserEquipDebrises());
}

void HeroSoulListView::amalgamate(HeroSoulCell* row) {
    if (row->isFull()) return row->amalgamate();
    flash(*_spriteAlert);
}
