#pragma once

#include "Classes/ui/main/MapScreens.h"
#include "Classes/widgets/RecordList.h"

// A swept battle, as its row shows it.
struct SweptBattle : Object {
    SweptBattle(int number, util::ReplyList* rewards) : number(number), rewards(rewards) {}
    int number;  // from 1
    Ref<util::ReplyList> rewards;
};

// What sweeps have brought: a row for each battle, one after the other. From here the player may sweep again.
class SweepView : public SweepResults {
public:
    static Ref<SweepView> create() { return createWithInit<SweepView>(); }
    bool init() override;
    void bind(Binder& layout) override;
    void onLoaded() override;
    void showBattles(const gameobject::List<util::ReplyList>& battles) override;
    bool touchBegan(const Touch&) override { return true; }
    bool gathersTouches() const override { return true; }
    void close();

private:
    void reveal(float);
    void showUpLever();
    template <auto sweep>
    void again();

    gameobject::List<SweptBattle> _battles, _shown;
    Ref<Menu> _menu;
    Ref<MenuItem> _repeat10btn, _repeatbtn;
    Ref<RecordList> _list;
};

class SweepItem : public RecordRow<SweptBattle> {
public:
    static Ref<SweepItem> create() { return make<SweepItem>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onInit(SweptBattle* battle) override;

private:
    Ref<Label> _name, _exp, _gold, _yuanshen, _zhenyuan;
    Ref<Sprite> _itemNull;
    Ref<Layer> _iconLayer;
    std::string _nothing;  // the layout's own text for an amount
};
