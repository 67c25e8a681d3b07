#include "Classes/ui/custom/NetAlerts.h"

#include "Classes/data/PlayerHooks.h"
#include "Classes/net/NetHooks.h"
#include "Classes/ui/custom/ErrorAlert.h"

void showNetAlerts() {
    auto& hooks = NetHooks::shareHooks();
    hooks.showAlert = [](const std::string& title, const std::string& message, const NetHooks::Handler& ok) {
        Alert::create()->showAlert(ALERT_TYPE::ok, title, message, {}, Alert::Handler::always([ok] { ok(); }));
    };
    hooks.showWaiting = [](const std::string& title, float seconds, const NetHooks::Handler& timeout) {
        const auto alert = Alert::create();
        alert->showAlert(ALERT_TYPE::timed, title, {}, {}, {}, {}, seconds, timeout);
        return [alert] { alert->close(); };
    };
    PlayerHooks::shareHooks().showError = [](const std::string& text) {
        ErrorAlert::create()->showAlert(ALERT_TYPE::ok, text);
    };
}
