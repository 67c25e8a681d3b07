#pragma once

#include "Classes/control/Control.h"

// What the answers about the new server's wheel, hosts and cards change. ActivityControl's table names them.
namespace control {

struct WheelScreen : Screen {
    virtual void Rotation() = 0;
    // What the server has drawn: where the light stops, and what the player has then.
    virtual void setAward_num(int kind) = 0;
    virtual void setAwardItems(const gameobject::List<gameobject::RewardItem>& items) = 0;
    virtual void notDrawn() = 0;  // refused or unanswered
    virtual void settle() = 0;    // credits the prize at once, though the light still runs
};

// Hosts and lucky players.
struct HostScreen : Screen {
    virtual void refreshData() = 0;
};

void spinWheel(const Answer& answer);
void failToSpin(const Sent& sent);
void changeHosts(const Answer& answer);
void bookHost(const Answer& answer);
void failToBook(const Sent& sent);

}  // namespace control
