#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

// The channel's login and payment. Answers come later, on the main thread, never inside the call.

class XMUser {
public:
    XMUser(std::string token, std::string userId, std::string channelId, std::string productCode)
        : _token(std::move(token)),
          _userId(std::move(userId)),
          _channelId(std::move(channelId)),
          _productCode(std::move(productCode)) {}
    const std::string& getToken() const { return _token; }
    const std::string& getUserId() const { return _userId; }
    const std::string& getChannelId() const { return _channelId; }
    const std::string& getProductCode() const { return _productCode; }

private:
    std::string _token, _userId, _channelId, _productCode;
};

class XMUserListener {
public:
    virtual ~XMUserListener() = default;
    virtual void onLoginSuccess(const XMUser& user, const std::string& extra) = 0;
    virtual void onLoginFailed(const std::string& reason, const std::string& extra) = 0;
    virtual void onLogout(const std::string& extra) = 0;
};

class PayCallBack {
public:
    virtual ~PayCallBack() = default;
    virtual void onPaySuccess(const std::string& text) = 0;
    virtual void onPayFail(const std::string& text) = 0;
};

class ExitCallBack {
public:
    virtual ~ExitCallBack() = default;
    virtual void onGameExit() = 0;  // left through the channel's own dialog
    virtual void onNo3rd() = 0;     // the channel has no dialog: the program ends
};

class GameProxy {
public:
    static void SetUserListener(std::shared_ptr<XMUserListener> listener);
    static void Login(const std::string& extra);
    static void Logout(const std::string& extra);
    static void Exit(std::shared_ptr<ExitCallBack> callback);
    static void Pay(int fen, const std::string& product, int count, const std::string& orderMark,
                    const std::string& serverUrl, std::shared_ptr<PayCallBack> callback);
    static void SetExtRoleData(const std::string& json);

    // ---- The stand-in for desktops and tests. Each call waits here until it is answered; normally that happens by
    // itself in the next frame: login succeeds, log-out is confirmed, the exit has no dialog. A payment succeeds once
    // the server has been told of it.
    struct Call {
        std::string name;
        std::vector<std::string> arguments;
    };
    static const std::vector<Call>& calls();
    static void clearCalls();  // and who waits for their answers
    // Tests choose the answers and their moment: with manual answers nothing comes until answer() says what.
    static void answerByHand(bool byHand);
    static void answer(const std::string& callback, const std::vector<std::string>& arguments = {});
};
