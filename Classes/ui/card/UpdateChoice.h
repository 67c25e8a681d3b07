#pragma once

#include "Classes/widgets/PopUp.h"

class HerosUpdate;

// Which quality the level-up page takes its materials from.
class UpdateChoice : public PopUp {
public:
    static Ref<UpdateChoice> create() { return createWithInit<UpdateChoice>(); }
    void bind(Binder& layout) override;
    void setPage(HerosUpdate* page) { _page = page; }

private:
    template <int quality>
    void choose();

    Weak<HerosUpdate> _page;
};
