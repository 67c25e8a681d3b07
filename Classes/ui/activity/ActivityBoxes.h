#pragma once

#include "Classes/ui/activity/ActivityPage.h"

// Secret boxes, to be opened one after the other until new ones come.
class ActivityBoxes : public ActivityPage {
public:
    static Ref<ActivityBoxes> create() { return createWithInit<ActivityBoxes>(); }
    void bind(Binder& layout) override;
    void refresh() override;
    void timeUpdate() override;

private:
    void getBoxAward(Node* box);
    void doBoxrefresh();

    std::vector<Ref<MenuItem>> _box_btns;
    std::vector<Ref<Node>> _activity_boxs;  // the same ones, opened
    Ref<Label> _boxtimeLabel, _price;
};
