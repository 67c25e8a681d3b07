#pragma once

#include "Classes/control/Control.h"
#include "Classes/data/Store.h"
#include "engine/platform/ChannelSdk.h"

namespace control {

// The recharge page.
struct RechargeScreen : Screen {
    virtual void refresh() = 0;  // a payment has changed VIP level and cards
};

// Orders for money. The answer to an order starts its payment through the channel, whatever page is open by then.
class MonthVipControl : public Controller {
public:
    static MonthVipControl& shareMonthVipControl();

    // All that money buys; null for an unknown one.
    static const gameobject::List<const gameobject::MonthVipItem>& products();
    static const gameobject::MonthVipItem* productByID(int itemId);

private:
    MonthVipControl();
};

// Asks the server whether orders have been paid, and credits what they bring.
class RepeatMarkMsgControl : public Controller {
public:
    static RepeatMarkMsgControl& shareRepeatMarkMsgControl();
    // From here on it asks once a minute for one of the marks that wait, in every scene.
    static void start();

private:
    RepeatMarkMsgControl();
};

}  // namespace control

// What the channel tells of one order's payment.
class PayCallBackImpl : public PayCallBack {
public:
    explicit PayCallBackImpl(std::string mark) : _mark(std::move(mark)) {}
    void onPaySuccess(const std::string& text) override;
    void onPayFail(const std::string& text) override;

private:
    const std::string _mark;
};
