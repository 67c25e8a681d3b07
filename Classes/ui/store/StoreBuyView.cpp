#include "Classes/ui/store/StoreBuyView.h"

#include "Classes/control/StoreControl.h"
#include "Classes/object/Rules.h"
#include "Classes/widgets/Alert.h"

using gameobject::StoreItem;

void StoreBuyView::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_countlabel", _countlabel).member("_namelabel", _namelabel).member("_menu", _menu);
    layout.member("_spriteLimit", _spriteLimit).member("_sprite1Limit", _sprite1Limit);
    layout.handler("onMinus10:", &StoreBuyView::change<-10>)
        .handler("onMinus:", &StoreBuyView::change<-1>)
        .handler("onAdd10:", &StoreBuyView::change<10>)
        .handler("onAdd:", &StoreBuyView::change<1>)
        .handler("onCancel:", &StoreBuyView::close)
        .handler("onAffirm:", &StoreBuyView::onAffirm);
}

void StoreBuyView::reloadUI(StoreItem* goods) {
    _goods = goods;
    // The count of last time may be more than what is left now.
    if (!goods->allows(goods->getCount())) goods->setCount(std::max(goods->getResidueNum(), 1));
    _namelabel->setText(goods->getItem()->getTitle() +
                        (goods->getPayType() == StoreItem::Points ? "是否兑换？" : "是否购买？"));
    showCount();
}

void StoreBuyView::showCount() {
    _countlabel->setText(std::to_string(_goods->getCount()));
}

template <int pieces>
void StoreBuyView::change() {
    const int count = _goods->getCount() + pieces;
    if (count < 1) return;
    if (!_goods->allows(count))
        return flash(_goods->getPayType() == StoreItem::Points ? *_sprite1Limit : *_spriteLimit);
    _goods->setCount(count);
    showCount();
}

void StoreBuyView::onAffirm() {
    buyItem();
    close();
}

void StoreBuyView::buyItem() const {
    const int id = _goods->getMallItemID();
    if (id == rules::feast && player().getManual() == player().getMaxManual())
        return Alert::tell("您目前的体力已满,无法购买!");
    control::StoreControl::shareStoreControl().send(
        "mall.buyItem", {{"itemId", std::to_string(id)}, {"buyNum", std::to_string(_goods->getCount())}});
}
