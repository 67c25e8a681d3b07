#include "Classes/ui/infos/InfoAwardItem.h"

void InfoAwardItem::bind(Binder& layout) {
    layout.member("_itemSprite", _itemSprite).member("_numLabel", _numLabel);
}

void InfoAwardItem::setMailAward(const gameobject::RewardItem& entry) {
    const auto picture = copyOf(entry);
    picture->setNum(0);  // the icon's own number would be too small here
    _itemSprite->setRewardItem(picture.get());
    _numLabel->setText("x" + std::to_string(entry.getNum()));
}
