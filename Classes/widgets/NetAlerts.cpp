#include "Classes/widgets/NetAlerts.h"

#include "Classes/data/PlayerScreens.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/ReturnToLogin.h"
#include "Classes/widgets/ErrorAlert.h"

namespace {

struct Boxes : Shows<MessageBoxes>, Shows<ErrorBox>, Shows<LoginEnd> {
    void showAlert(const std::string& title, const std::string& message, const Handler& ok) override {
        tell(title, message, [ok] { ok(); });
    }
    std::function<void()> showWaiting(const std::string& title, float seconds, const Handler& timeout) override {
        const auto alert = Alert::create();
        alert->showAlert(ALERT_TYPE::timed, title, {}, {}, {}, {}, seconds, timeout);
        return [alert] { alert->close(); };
    }
    void closeAll() override {
        for (const auto& box : std::exchange(_shown, {}))
            if (const Ref<Alert> open = box.lock()) open->close();
    }
    void showError(const std::string& text) override { ErrorAlert::create()->showAlert(ALERT_TYPE::ok, text); }
    // Questions that waited for their turn are refused, too: one box tells it.
    void endLogin(const std::string& text) override {
        if (!_loginEnd) _loginEnd = tell("", text, returntologin::playerOnly);
    }

private:
    template <class F>
    Ref<Alert> tell(const std::string& title, const std::string& message, F ok) {
        const auto alert = Alert::create();
        alert->setLasting(true);  // what it tells of is true in every scene
        alert->showAlert(ALERT_TYPE::ok, title, message, {}, Alert::Handler::always(ok));
        std::erase_if(_shown, [](const auto& earlier) { return !earlier; });
        _shown.push_back(alert);
        return alert;
    }

    Weak<Alert> _loginEnd;
    std::vector<Weak<Alert>> _shown;
};

}  // namespace

void showNetAlerts() {
    static Boxes boxes;
}
