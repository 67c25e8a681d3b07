#include "Classes/ui/store/StoreItemCell.h"

#include "Classes/widgets/HeroCardIconItem.h"

using gameobject::StoreItem;

void StoreItemCell::bind(Binder& layout) {
    layout.member("_namelabel", _namelabel).member("_desclabel", _desclabel).member("_pricelabel", _pricelabel);
    layout.member("_remainSprite", _remainSprite).member("_remainlabel", _remainlabel).member("_icon", _icon);
    layout.member("_gold", _gold).member("_ingot", _ingot).member("_jifen", _jifen);
    layout.member("_discountSprite", _discountSprite).member("_timeLimitSprite", _timeLimitSprite);
    layout.member("_selectedBack", _selectedBack).member("_selectedLabel", _selectedLabel);
    layout.member("_unselectedBack", _unselectedBack);
}

void StoreItemCell::onInit(StoreItem* goods) {
    const gameobject::Item& item = *goods->getItem();
    const int pay = goods->getPayType(), left = goods->getResidueNum();
    _icon->setFrameName(HeroCardIconItem::goodsPicture(item.getItemIMG()));
    _namelabel->setText(item.getTitle());
    _desclabel->setText(item.getDes());
    _pricelabel->setText(std::to_string(goods->getPrice()));
    _gold->setVisible(pay == StoreItem::Gold);
    _ingot->setVisible(pay == StoreItem::Crystals);
    _jifen->setVisible(pay == StoreItem::Points);
    _remainSprite->setVisible(left != StoreItem::unlimited);
    _remainlabel->setText(
        format(pay == StoreItem::Points && left > 0 ? "剩余兑换量:%d" : "剩余购买量:%d", std::max(left, 0)));
    _discountSprite->setVisible(goods->getDiscount());
    _timeLimitSprite->setVisible(goods->getTimeLimit());
}

void StoreItemCell::setStatus(SELECT_STATUS status) {
    const bool selected = status == SELECT_STATUS::selected;
    _unselectedBack->setVisible(!selected);
    _selectedBack->setVisible(selected);
    _selectedLabel->setVisible(selected);
}
