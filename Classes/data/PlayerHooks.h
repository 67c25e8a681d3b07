#pragma once

#include <functional>
#include <string>

// What the player's records tell the screens and services above them. Whoever shows or sends such things registers
// itself here; without anyone nothing happens.
struct PlayerHooks {
    std::function<void(bool lit)> showNewInfo;                   // the home page's mark for notices
    std::function<void(bool lit)> showCompleteMission;           // its mark for something to claim
    std::function<void()> refreshPlayer;                         // the head-up display, after gold or crystals came
    std::function<bool(const std::string& text)> addNotice;      // the ticker; false while no screen has one
    std::function<void(const std::string& mark)> verifyPayment;  // asks the server whether an order was paid

    std::function<void(const std::string& text)> showError;                          // a message that fades by itself
    std::function<void(const std::string& text, int tag, int seconds)> addReminder;  // while the game isn't open

    static PlayerHooks& shareHooks();
};
