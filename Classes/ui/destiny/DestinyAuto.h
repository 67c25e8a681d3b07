#pragma once

#include "Classes/widgets/PopUp.h"

class DestinyUpgrade;

// Which qualities the upgrade page shall take its food from: a row for each, the least last.
class DestinyAuto : public PopUp {
public:
    static Ref<DestinyAuto> create() { return createWithInit<DestinyAuto>(); }
    void bind(Binder& layout) override;
    void setPage(DestinyUpgrade* page) { _page = page; }

private:
    void openDestinyUpgrade();
    void doSelect();
    void doSelectOne(Node* row);

    Weak<DestinyUpgrade> _page;
    Ref<Node> _selectAllSprite, _cancelSprite;
    std::vector<Ref<MenuItem>> _selectMenuItem;
    std::vector<Ref<Sprite>> _selectedSprite;
};
