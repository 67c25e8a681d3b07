#pragma once

#include "Classes/widgets/Common.h"

// The player's experience and stamina in the top middle, with the time to the next point of stamina. No screen shows it
// at present: the head-up display has the same values.
class MainUpMiddleLayer : public Layer {
public:
    static Ref<MainUpMiddleLayer> create() { return createWithInit<MainUpMiddleLayer>(); }
    void bind(Binder& layout) override;
    void onEnter() override;
    void refresh();
    // Asks for the stamina that has come back, when some is due.
    void timeUpdate(float);
    void loadManual();

private:
    Ref<Sprite> _expBar, _energyBar, _expFullBar;
    Ref<BitmapLabel> _strength, _remainTime, _exp;
    Ref<ProgressBar> _expProgress, _energyProgress;
    float _fullWidth = 0;
};
