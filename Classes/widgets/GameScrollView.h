#pragma once

#include "Classes/widgets/Common.h"

// The world map's view: opens at the map's upper right corner, later where the player left it.
class GameScrollView : public ScrollView {
public:
    static Ref<GameScrollView> create() { return createWithInit<GameScrollView>(); }
    using ScrollView::init;
    bool init() override;

    // Stays where the layout has put it the first time.
    void setNotCenter(bool notCenter) { _notCenter = notCenter; }
    bool getNotCenter() const { return _notCenter; }

    void onEnter() override;
    void touchEnded(const Touch& touch) override;

private:
    bool _notCenter = false;
    Vec2 _left;  // where the player left it, maybe beyond the edge; none when one of the two is 0
};
