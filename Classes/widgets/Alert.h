#pragma once

#include "Classes/widgets/DialogLayer.h"
#include "engine/scene/StretchedSprite.h"

enum class ALERT_TYPE { ok, okCancel, timed };

// The message box, one for each message. It stands in the scene from create() on.
//     Alert::ask("确定购买？", {this, &Store::buy});
class Alert : public DialogLayer {
public:
    using Handler = Callback<void(Node* alert)>;
    using Timeout = Callback<void()>;

    // With an OK button alone.
    static void tell(const std::string& text, Handler ok = {}) {
        create()->showAlert(ALERT_TYPE::ok, text, {}, {}, std::move(ok));
    }
    // With a button to cancel, too, which only closes it.
    static void ask(const std::string& question, Handler ok) {
        create()->showAlert(ALERT_TYPE::okCancel, question, {}, {}, std::move(ok));
    }

    static Ref<Alert> create() { return createWithInit<Alert>(); }
    ~Alert() override { count(false); }

    // "picture" has no effect. The timed box has no buttons and no message; it shows after half a second, lets
    // touches through until then, and closes when the seconds are over. Handlers run before the box closes.
    void showAlert(ALERT_TYPE kind, const std::string& title, const std::string& message, const std::string& picture,
                   Handler ok = {}, Handler cancel = {}, float seconds = 0, Timeout timeout = {});
    // The text of a server's error code, always with one button.
    void showErrorAlert(ALERT_TYPE kind, int code, const std::string& picture, Handler ok = {}, Handler cancel = {},
                        float seconds = 0, Timeout timeout = {});
    // Again: does nothing.
    void close();
    void visible() { setVisible(true); }

    // Goes on in the next scene when this one ends before the player has answered.
    void setLasting(bool lasting) { _lasting = lasting; }

    // The buttons, for whoever points at them; null for a timed box.
    Menu* getAlertMenu() const;
    // One that only tells that the game waits covers nothing that the player has opened.
    bool gathersTouches() const override { return getAlertMenu(); }
    // Whether any alert is on the screen.
    static bool existAlert() { return _open > 0; }

    void onExit() override;

protected:
    bool onInitDialog() override;

private:
    Ref<StretchedSprite> addBox(Vec2 place);
    void showBox(const std::string& title, const std::string& message, bool withCancel);
    void comeIn();
    void showTimed(const std::string& title, float seconds);
    void okEvent();
    void cancelEvent();
    void outTimeHandle(float seconds);
    void count(bool open);
    void goOn();

    Handler _ok, _cancel;
    Timeout _timeout;
    Ref<ColorLayer> _backdrop;
    bool _counted = false, _lasting = false, _closed = false;
    static int _open;
};
