#pragma once

#include "Classes/data/Store.h"
#include "Classes/widgets/PopUp.h"

// How many pieces of the goods?
class StoreBuyView : public PopUp {
public:
    static Ref<StoreBuyView> create() { return createWithInit<StoreBuyView>(); }
    void bind(Binder& layout) override;
    void reloadUI(gameobject::StoreItem* goods);

private:
    template <int pieces>
    void change();
    void onAffirm();
    void showCount();
    void buyItem() const;

    Ref<gameobject::StoreItem> _goods;
    Ref<Label> _countlabel, _namelabel;
    Ref<Menu> _menu;
    Ref<Sprite> _spriteLimit, _sprite1Limit;
};
