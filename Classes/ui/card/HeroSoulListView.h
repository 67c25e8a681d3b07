#pragma once

#include "Classes/control/HeroCardControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/RecordList.h"
#include "Classes/widgets/Tabs.h"

class HeroSoulCell;

// Souls of heroes and fragments of equipment, a tab each. A full stack becomes a whole one.
class HeroSoulListView : public HomePage, public Shows<control::SoulScreen> {
public:
    static Ref<HeroSoulListView> create() { return createWithInit<HeroSoulListView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void renewed() override { listreload(); }

    void setShowType(int tab);  // 1 souls, 2 fragments
    void listreload() override;

private:
    void openHeroSoul() { setShowType(1); }
    void openEquipDebris() { setShowType(2); }
    void amalgamate(HeroSoulCell* row);

    int _showType = 1;
    Ref<RecordList> _list;
    Ref<Sprite> _spriteAlert;
    Ref<MenuItem> _heroSoul, _equipDebris;
    Tabs _tabs;
};
