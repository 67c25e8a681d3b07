#include <algorithm>
#include <deque>
#include <map>

#include "engine/base/Clock.h"
#include "engine/base/Digest.h"
#include "engine/base/Http.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Settings.h"
#include "engine/platform/ChannelSdk.h"

namespace {

using Arguments = std::vector<std::string>;

struct Sdk {
    std::shared_ptr<XMUserListener> listener;
    std::deque<std::shared_ptr<PayCallBack>> payments;
    std::deque<std::shared_ptr<ExitCallBack>> exits;
    std::vector<GameProxy::Call> calls;
    bool byHand = false;

    void record(const char* name, Arguments arguments) { calls.push_back({name, std::move(arguments)}); }
    void answerSoon(const char* callback, Arguments arguments = {}) {
        engine::onMainThread([this, callback, arguments] {
            if (!byHand) GameProxy::answer(callback, arguments);
        });
    }
};

Sdk& sdk() {
    static auto& sdk = *new Sdk;
    return sdk;
}

std::string at(const Arguments& arguments, std::size_t index, const std::string& otherwise = {}) {
    return index < arguments.size() ? arguments[index] : otherwise;
}

template <class T>
std::shared_ptr<T> takeFirst(std::deque<std::shared_ptr<T>>& waiting) {
    if (waiting.empty()) return nullptr;
    auto first = std::move(waiting.front());
    waiting.pop_front();
    return first;
}

// Keeps the receiver until the call returns: it may be replaced meanwhile.
template <class Receiver>
bool tell(std::shared_ptr<Receiver> receiver, const std::function<void(Receiver&)>& answer) {
    if (receiver) answer(*receiver);
    return receiver != nullptr;
}

bool answerLogin(const Arguments& given) {
    using engine::Setup;
    const XMUser user(at(given, 0, Setup::text("channelToken", "token")), at(given, 1, Setup::text("channelUser", "1")),
                      at(given, 2, Setup::text("channelId", "0")), at(given, 3, Setup::text("channelProduct", "p1")));
    return tell<XMUserListener>(sdk().listener, [&](auto& to) { to.onLoginSuccess(user, at(given, 4, "login")); });
}

// Each callback with its arguments in their order; answers whether somebody waited for it.
const std::map<std::string, std::function<bool(const Arguments&)>> answers = {
    {"onLoginSuccess", answerLogin},
    {"onLoginFailed",
     [](const Arguments& given) {
         return tell<XMUserListener>(sdk().listener, [&](auto& to) { to.onLoginFailed(at(given, 0), at(given, 1)); });
     }},
    {"onLogout",
     [](const Arguments& given) {
         return tell<XMUserListener>(sdk().listener, [&](auto& to) { to.onLogout(at(given, 0)); });
     }},
    {"onPaySuccess",
     [](const Arguments& given) {
         return tell<PayCallBack>(takeFirst(sdk().payments), [&](auto& to) { to.onPaySuccess(at(given, 0)); });
     }},
    {"onPayFail",
     [](const Arguments& given) {
         return tell<PayCallBack>(takeFirst(sdk().payments), [&](auto& to) { to.onPayFail(at(given, 0)); });
     }},
    {"onGameExit",
     [](const Arguments&) { return tell<ExitCallBack>(takeFirst(sdk().exits), [](auto& to) { to.onGameExit(); }); }},
    {"onNo3rd",
     [](const Arguments&) { return tell<ExitCallBack>(takeFirst(sdk().exits), [](auto& to) { to.onNo3rd(); }); }},
};

struct Payment {
    std::string serverUrl, orderMark;
    int fen = 0;
    std::shared_ptr<PayCallBack> payer;
};

void tellServer(const Payment& payment);

// Nobody knows whether the server has heard of it.
void tellServerLater(const Payment& payment, std::int64_t due) {
    engine::onMainThread([=] { engine::Clock::now() < due ? tellServerLater(payment, due) : tellServer(payment); });
}

// The server hears of the payment before the player does, from the channel and not from the game. What he refuses isn't
// paid.
void tellServer(const Payment& payment) {
    const std::string channel = "channel", command = "channel.paid";
    const std::string parameters = "fen~" + std::to_string(payment.fen) + "markMsg~" + payment.orderMark;
    Json::Value notice;
    notice["c"] = channel;
    notice["m"] = command;
    notice["p"]["fen"] = payment.fen;
    notice["p"]["markMsg"] = payment.orderMark;
    notice["a"] = engine::md5Text(command + channel + parameters + engine::Setup::text("salt", "devsalt1"));

    const auto request = engine::make<engine::HttpRequest>();
    request->url = payment.serverUrl;
    request->method = engine::HttpRequest::Method::post;
    request->body = engine::json::write(notice);
    request->inBackground = true;  // the player goes on meanwhile
    request->done = engine::HttpRequest::Done::always([payment](auto*, const engine::HttpResponse& response) {
        constexpr int secondsBetween = 3;
        auto& payments = sdk().payments;
        const auto waits = std::find(payments.begin(), payments.end(), payment.payer);
        if (waits == payments.end()) return;  // forgotten meanwhile
        const auto reply = engine::json::parse(response.body).value_or(Json::Value());
        const Json::Value& refusal = engine::json::member(reply, "e");
        if (refusal.isNull()) return tellServerLater(payment, engine::Clock::now() + secondsBetween);
        payments.erase(waits);
        if (refusal == Json::Value(0))
            payment.payer->onPaySuccess(payment.orderMark);
        else
            payment.payer->onPayFail(payment.orderMark);
    });
    engine::Http::send(request.get());
}

}  // namespace

void GameProxy::SetUserListener(std::shared_ptr<XMUserListener> listener) {
    sdk().record("SetUserListener", {});
    sdk().listener = std::move(listener);
}

void GameProxy::Login(const std::string& extra) {
    sdk().record("Login", {extra});
    sdk().answerSoon("onLoginSuccess");
}

void GameProxy::Logout(const std::string& extra) {
    sdk().record("Logout", {extra});
    sdk().answerSoon("onLogout", {extra});
}

void GameProxy::Exit(std::shared_ptr<ExitCallBack> callback) {
    sdk().record("Exit", {});
    if (!callback) return;
    sdk().exits.push_back(std::move(callback));
    sdk().answerSoon("onNo3rd");
}

void GameProxy::Pay(int fen, const std::string& product, int count, const std::string& orderMark,
                    const std::string& serverUrl, std::shared_ptr<PayCallBack> callback) {
    sdk().record("Pay", {std::to_string(fen), product, std::to_string(count), orderMark, serverUrl});
    if (!callback) return;
    sdk().payments.push_back(callback);
    if (!sdk().byHand) tellServer({serverUrl, orderMark, fen, callback});
}

void GameProxy::SetExtRoleData(const std::string& json) {
    sdk().record("SetExtRoleData", {json});
}

const std::vector<GameProxy::Call>& GameProxy::calls() {
    return sdk().calls;
}
void GameProxy::clearCalls() {
    sdk().calls.clear();
    sdk().payments.clear();
    sdk().exits.clear();
}
void GameProxy::answerByHand(bool byHand) {
    sdk().byHand = byHand;
}

void GameProxy::answer(const std::string& callback, const std::vector<std::string>& arguments) {
    const auto found = answers.find(callback);
    if (!ENGINE_CHECK(found != answers.end(), "The channel has no such callback")) return;
    if (!found->second(arguments)) engine::log("Nobody waits for %s", callback.c_str());
}
