#include "Classes/ui/destiny/DestinyAuto.h"

#include "Classes/ui/destiny/DestinyUpgrade.h"

void DestinyAuto::bind(Binder& layout) {
    layout.member("_selectAllSprite", _selectAllSprite).member("_cancelSprite", _cancelSprite);
    layout.member("_selectMenuItem", _selectMenuItem).member("_selectedSprite", _selectedSprite);
    layout.handler("openDestinyUpgrade:", &DestinyAuto::openDestinyUpgrade)
        .handler("doSelect:", &DestinyAuto::doSelect)
        .handler("doSelectOne:", &DestinyAuto::doSelectOne)
        .handler("closeDestinyAuto:", &DestinyAuto::close);
}

void DestinyAuto::doSelectOne(Node* row) {
    const std::size_t place = placeOf(_selectMenuItem, row);
    if (place < _selectedSprite.size()) _selectedSprite[place]->setVisible(!_selectedSprite[place]->isVisible());
}

void DestinyAuto::doSelect() {
    const bool all = _selectAllSprite->isVisible();
    for (const auto& mark : _selectedSprite) mark->setVisible(all);
    _selectAllSprite->setVisible(!all);
    _cancelSprite->setVisible(all);
}

void DestinyAuto::openDestinyUpgrade() {
    int qualities = 0;
    for (const auto& mark : _selectedSprite) qualities = qualities * 2 + mark->isVisible();
    close();
    if (const auto page = _page.lock()) page->autoSelect(qualities);
}
