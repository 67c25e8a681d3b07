#pragma once

#include <vector>

#include "Classes/object/LockInfo.h"
#include "Classes/widgets/Common.h"

// Which features the player's level has opened. A button that is given to it is grey under a padlock until then; the
// padlock tells the level while it is held down, blinks once the level is reached, and bursts at the first tap.
class LockManager : public Object {
public:
    static Ref<LockManager> create() { return make<LockManager>(); }
    LockManager();

    // What the table doesn't know is open.
    static bool isUnLock(gameobject::LockMenuType type);
    // For a feature's button: true when the tap was for the padlock, and nothing else happens.
    bool isClickReadyUnlock(gameobject::LockMenuType type);
    // Null takes the button back.
    void setMenuItem(gameobject::LockMenuType type, MenuItem* item);
    // Once a second.
    void timeUpdate(float seconds);

private:
    enum class State { waiting, locked, ready, gone };
    struct Lock {
        Ref<const gameobject::LockInfo> info;
        Weak<MenuItem> item{};  // the button that the lock lies on
        State state = State::waiting;
        Weak<Node> padlock{};
    };
    Lock* find(gameobject::LockMenuType type);
    void cover(Lock& lock);
    void blink(const Lock& lock) const;
    void fillTooltip(Node* tooltip, Node* padlock);
    void burst(Node* padlock);

    std::vector<Lock> _locks;
};
