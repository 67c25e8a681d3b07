#pragma once

#include <json/value.h>

#include <deque>
#include <functional>
#include <string>

#include "engine/base/Http.h"

class GameLayerData;
namespace control {
class Control;
}

// The way to the game server: one signed request at a time. An order that comes while another request is under way is
// dropped, so that a double tap doesn't buy twice; a question waits for its turn. A reply whose signature is wrong
// counts as none.
class NetClient : public engine::Object {
public:
    static NetClient& shareNetClient();

    // The game server's URL. It stays through a change of the account.
    void setRequest(const std::string& url);
    const std::string& getRequest() const { return _request->url; }

    // The request has "c" (the user id), "m" (the command) and "p" (its parameters, if any). The reply goes to the
    // receiver, unless that is a screen which has closed meanwhile. False when it was dropped.
    bool sendData(control::Control* receiver, Json::Value request);
    bool sendData(GameLayerData* receiver, Json::Value request);
    // Goes out now or when its turn has come. One that waits for its turn or its answer isn't asked twice. Without an
    // answer it goes out once more when the player has closed the box that tells him so: his page would stay empty.
    void ask(control::Control* receiver, Json::Value request);
    // An order that waits for its turn like a question, since doing it twice does no harm: fetching a gift.
    void claim(control::Control* receiver, Json::Value request);
    bool isWaiting() const { return _waiting; }
    // What to ask when an order got no answer: the server may have done it, and nobody knows. It goes out at once,
    // again like each question, and as long as it isn't answered in place of each further order.
    void setRecovery(control::Control* receiver, Json::Value request);
    // The player is gone: nobody waits for an answer any more, nor hears that none came.
    void forgetAll();

    // Appends an object's or list's members as they are signed: name, "~", value, sorted by the names' bytes.
    static void valueToChars(std::string& out, const Json::Value& value);
    static bool responseValidate(const std::string& userId, const std::string& command, const std::string& flattened,
                                 const std::string& signature);

    // A screen that closes isn't answered any more.
    static void forget(const GameLayerData* receiver);

private:
    friend engine::Ref<NetClient> engine::make<NetClient>();
    NetClient();
    // A request and who hears of its answer.
    struct Query {
        Json::Value request;
        control::Control* controller = nullptr;
        GameLayerData* screen = nullptr;
        enum Kind { order, question, repetition } kind = order;
        bool operator==(const Query& other) const { return controller == other.controller && request == other.request; }
    };
    bool order(Query sent);
    void sendInTurn(Query sent);
    bool mustRecover() const { return _isBehind && _recovery.request; }
    bool send(Query sent);
    // The reply that counts; empty when there is none.
    std::string readReply(const Query& sent, const engine::HttpResponse& response);
    static void deliver(const Query& sent, const std::string& reply);
    void onHttpRequestCompleted(engine::HttpRequest* request, const engine::HttpResponse& response);
    void sendFailure();
    void askAgain();

    engine::Ref<engine::HttpRequest> _request;
    std::function<void()> _closeWaitingAlert;
    bool _waiting = false;
    bool _isTold = false;     // a box says already that no answer comes
    std::size_t _number = 0;  // of the request under way
    Query _sent, _recovery;
    bool _isBehind = false;  // the server may know more of the player than the game does
    std::deque<Query> _questions;
    std::vector<Query> _unanswered;  // questions whose failure the player is reading of
};
