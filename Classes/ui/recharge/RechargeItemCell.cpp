#include "Classes/ui/recharge/RechargeItemCell.h"

#include "Classes/object/Rules.h"
#include "Classes/ui/recharge/RechargeItemList.h"

using gameobject::MonthVipItem;

void RechargeItemCell::bind(Binder& layout) {
    layout.member("_namelabel", _namelabel).member("_pricelabel", _pricelabel).member("_desclabel", _desclabel);
    layout.member("_itemIcon", _itemIcon);
    layout.member("_selectedBack", _selectedBack).member("_unselectedBack", _unselectedBack);
}

void RechargeItemCell::onInit(const MonthVipItem* product) {
    const std::string left = product->isCard() ? RechargeItemList::remainder() : "";
    const char* card = product->getItemID() == rules::monthCard ? " 月卡生效中，剩余" : " 周卡生效中，剩余";
    _namelabel->setText(product->getTitle());
    _pricelabel->setText(format("%d元", product->getPrice()));
    _desclabel->setText(left.empty() ? product->getDes() : card + left);
    _itemIcon->setFrameName(format("yueka_icon_%d.png", product->getIconID()));
}

void RechargeItemCell::setStatus(SELECT_STATUS status) {
    setSelected(status == SELECT_STATUS::selected && RechargeItemList::isOnSale(*record()));
}

void RechargeItemCell::setSelected(bool selected) {
    _selectedBack->setVisible(selected);
    _unselectedBack->setVisible(!selected);
}
