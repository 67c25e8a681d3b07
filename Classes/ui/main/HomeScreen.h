#pragma once

#include "Classes/ui/Common.h"

// A page or pop-up of the home scene. HomeScene opens and closes it by its row in HomeScreens.cpp.
class HomeScreen : public Layer {
public:
    // The layout's opening sequence is over.
    virtual void begun() {}
    // Another screen opens: "close" plays next, and the buttons still work meanwhile.
    virtual void closing() {}
    // "close" is over.
    virtual void close() { removeFromParent(); }
    // From the home scene, once a second.
    virtual void timeUpdate(float) {}

    // From then on it must play nothing but its "close": it only leaves when that has ended.
    bool isClosing() const { return _isClosing; }

private:
    friend class HomeScene;
    void opened();
    void leave(bool playing);
    void left();

    bool _isClosing = false;
};
