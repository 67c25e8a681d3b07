#pragma once

#include "Classes/ui/destiny/Stages.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardDestinyIcon.h"

// What can be drawn at each stage.
class DestinyIntrduce : public HomePage {
public:
    static Ref<DestinyIntrduce> create() { return createWithInit<DestinyIntrduce>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void showBottomBar(MainMenuLayer& bar) override;
    // A stage by the tag of its button.
    void setSelected(int tag);

private:
    void clickPinZhi(Node* button) { setSelected(button->tag()); }
    void openInfo(HeroCardDestinyIcon* icon);
    void back();

    StageMarks _marks;
    Ref<RecordList> _listLayer;
    Ref<Label> _descLabel;
    Ref<Menu> _intrducemeun;
};
