#pragma once

#include "Classes/widgets/Common.h"

// After a lost battle. It keeps all touches from the battle beneath until its button is pressed.
class FailedResultView : public Layer {
public:
    static Ref<FailedResultView> create() { return createWithInit<FailedResultView>(); }
    bool init() override;
    void bind(Binder& layout) override;
    void onLoaded() override;
    bool touchBegan(const Touch&) override { return true; }
    bool gathersTouches() const override { return true; }
    void close();

private:
    Ref<Menu> _menu;
};
