#include "Classes/widgets/NetAlerts.h"

#include "Classes/data/PlayerScreens.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/ReturnToLogin.h"
#include "Classes/widgets/ErrorAlert.h"

namespace {

struct Boxes : Shows<MessageBoxes>, Shows<ErrorBox>, Shows<LoginEnd> {
    // Several requests fail for one reason: what still stands there isn't told again.
    void showAlert(const std::string& title, const std::string& message, const Handler& ok) override {
        const auto isSame = [&](const Told& earlier) { return earlier.box && earlier.title == title; };
        if (message.empty() && std::any_of(_shown.begin(), _shown.end(), isSame)) return;
        tell(title, message, [ok] { ok(); });
    }
    std::function<void()> showWaiting(const std::string& title, float seconds, const Handler& timeout) override {
        const auto alert = Alert::create();
        alert->setLasting(true);  // until the answer is there nothing else can be asked
        alert->showAlert(ALERT_TYPE::timed, title, {}, {}, {}, {}, seconds, timeout);
        return [alert] { alert->close(); };
    }
    void closeAll() override {
        for (const Told& told : std::exchange(_shown, {}))
            if (const Ref<Alert> open = told.box.lock()) open->close();
    }
    void showError(const std::string& text) override { ErrorAlert::create()->showAlert(ALERT_TYPE::ok, text); }
    // Questions that waited for their turn are refused, too: one box tells it.
    void endLogin(const std::string& text) override {
        if (!_loginEnd) _loginEnd = tell("", text, returntologin::playerOnly);
    }

private:
    struct Told {
        Weak<Alert> box;
        std::string title;
    };

    template <class F>
    Ref<Alert> tell(const std::string& title, const std::string& message, F ok) {
        const auto alert = Alert::create();
        alert->setLasting(true);  // what it tells of is true in every scene
        alert->showAlert(ALERT_TYPE::ok, title, message, {}, Alert::Handler::always(ok));
        std::erase_if(_shown, [](const Told& earlier) { return !earlier.box; });
        _shown.push_back({alert, title});
        return alert;
    }

    Weak<Alert> _loginEnd;
    std::vector<Told> _shown;
};

}  // namespace

void showNetAlerts() {
    static Boxes boxes;
}
