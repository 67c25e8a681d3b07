#include "Classes/ui/activity/DailyItemCell.h"

#include "Classes/data/DataManager.h"

void DailyItemCell::bind(Binder& layout) {
    layout.member("_spriteSelected", _spriteSelected).member("_spriteNormal", _spriteNormal);
    layout.member("_spriteDisable", _spriteDisable).member("_getedSprite", _getedSprite);
    layout.member("_lableDay", _lableDay).member("_number", _number).member("_gift", _gift);
}

void DailyItemCell::onInit(const gameobject::Reward*) {
    const bool isTaken = player().isDayClaimed(day());
    _spriteNormal->setVisible(!isTaken);
    _spriteDisable->setVisible(isTaken);
    _getedSprite->setVisible(isTaken);
    _gift->setVisible(!isTaken);
    _number->setText(std::to_string(day()));
}
