#pragma once

#include "Classes/widgets/Alert.h"

// A short message that fades by itself and takes no touches.
//     ErrorAlert::create()->showAlert(ALERT_TYPE::ok, "金币不足");
class ErrorAlert : public Layer {
public:
    static Ref<ErrorAlert> create() { return createWithInit<ErrorAlert>(); }

    // Shows title and message as one text. The rest is taken as Alert takes it, and has no effect.
    void showAlert(ALERT_TYPE kind, const std::string& title, const std::string& message = {},
                   const std::string& picture = {}, Alert::Handler ok = {}, Alert::Handler cancel = {},
                   float seconds = 0, Alert::Timeout timeout = {});
    // Why a tap does nothing, once however often it comes.
    static void tell(const std::string& text);
    void close() { removeFromParent(); }
    // What the messages say is over: another answer is on its way.
    static void closeAll();
};
