#pragma once

#include <string>

#include "Classes/util/Screens.h"

// What the player's records tell the screens and services above them.

// The head-up display.
struct PlayerBar : Screen {
    virtual void refresh() = 0;                           // gold, crystals and all its other values
    virtual bool addNotice(const std::string& text) = 0;  // for the ticker; false while no scene shows one
    virtual void hideTints() {}                           // behind a screen that has closed
};

// What shows the player's records, when all of them came anew.
struct RecordScreens : Screen {
    virtual void renewed() = 0;
};

// The home page's marks.
struct HomeMarks : Screen {
    virtual void showNewInfo(bool lit) = 0;          // for notices
    virtual void showCompleteMission(bool lit) = 0;  // for something to claim
};

// A message that fades by itself.
struct ErrorBox : Screen {
    virtual void showError(const std::string& text) = 0;
};

// The server doesn't know the player any more: an OK below the message leads back to the login.
struct LoginEnd : Screen {
    virtual void endLogin(const std::string& text) = 0;
};

// Told by the phone while the game isn't open.
struct Reminders : Screen {
    virtual void addReminder(const std::string& text, int tag, int seconds) = 0;
};

// Asks the server whether an order was paid.
struct Payments : Screen {
    virtual void verifyPayment(const std::string& mark) = 0;
};
