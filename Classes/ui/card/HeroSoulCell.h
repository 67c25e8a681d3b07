#pragma once

#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/RecordList.h"

// Souls of a hero (gameobject::CardSoul) or fragments of a piece of equipment (gameobject::DebrisItem), on their way to
// a whole one.
class HeroSoulCell : public RecordRow<Object>, public PressableRow {
public:
    static Ref<HeroSoulCell> create() { return make<HeroSoulCell>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onInit(Object* stack) override;
    void setPressed(bool pressed) override;

    bool isFull() const { return _goal.owned >= _goal.needed; }
    // Asks whether to make a whole one of the stack, and tells the server.
    void amalgamate();

private:
    // What the stack becomes, and what for. An unknown one has no id.
    struct Goal {
        std::string stackName, name;
        int owned = 0, needed = 0, gold = 0, id = 0;
        const char *command = "", *parameter = "";
    };
    static Goal goalOf(Object* stack);

    Goal _goal;
    Ref<HeroCardIconItem> _soulIcon;
    Ref<Label> _namelabel, _countlabel;
    Ref<Sprite> _progressBar, _okSprite, _noSprite, _soulCellbg;
    Ref<ProgressBar> _progress;
};
