#pragma once

#include "Classes/widgets/PopUp.h"
#include "Classes/widgets/RecordList.h"

// Who has come how high in the tower.
class TowerRankView : public PopUp {
public:
    static Ref<TowerRankView> create() { return createWithInit<TowerRankView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;

private:
    Ref<RecordList> _rankList;
};
