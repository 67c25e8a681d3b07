#pragma once

#include <json/value.h>

#include <functional>
#include <string>

#include "engine/base/Http.h"

class GameLayerData;
namespace control {
class Control;
}

// The way to the game server: one signed request at a time. What is sent while another request waits is lost without a
// word, and so is a reply whose signature is wrong.
class NetClient : public engine::Object {
public:
    static NetClient& shareNetClient();

    // The game server's URL. It stays through a change of the account.
    void setRequest(const std::string& url);
    const std::string& getRequest() const { return _request->url; }

    // The request has "c" (the user id), "m" (the command) and "p" (its parameters, if any). The reply goes to the
    // receiver, unless that is a screen which has closed meanwhile.
    void sendData(control::Control* receiver, Json::Value request);
    void sendData(GameLayerData* receiver, Json::Value request);
    bool isWaiting() const { return _waiting; }

    // Appends an object's or list's members as they are signed: name, "~", value, sorted by the names' bytes.
    static void valueToChars(std::string& out, const Json::Value& value);
    static bool responseValidate(const std::string& userId, const std::string& command, const std::string& flattened,
                                 const std::string& signature);

    // A screen that closes isn't answered any more.
    static void forget(const GameLayerData* receiver);

private:
    friend engine::Ref<NetClient> engine::make<NetClient>();
    NetClient();
    void send(Json::Value request, const char* name, control::Control* controller, GameLayerData* screen);
    void deliver(const std::string& reply);
    void onHttpRequestCompleted(engine::HttpRequest* request, const engine::HttpResponse& response);
    void sendFailure();

    engine::Ref<engine::HttpRequest> _request;
    std::function<void()> _closeWaitingAlert;
    bool _waiting = false;
    control::Control* _controller = nullptr;
    GameLayerData* _screen = nullptr;
};
