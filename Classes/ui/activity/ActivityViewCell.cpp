#include "Classes/ui/activity/ActivityViewCell.h"

void ActivityViewCell::bind(Binder& layout) {
    layout.member("_selector_img", _selector_img).member("_unselector_img", _unselector_img);
    layout.member("_infoSprite", _infoSprite);
}

void ActivityViewCell::onInit(ActivityTabLook* look) {
    _selector_img->setFrameName(format("activity_select%d.png", index() + 1));
    _unselector_img->setFrameName(format("activity_unselect%d.png", index() + 1));
    _selector_img->setVisible(look->chosen);
    _unselector_img->setVisible(!look->chosen);
    _infoSprite->setVisible(look->marked);
}
