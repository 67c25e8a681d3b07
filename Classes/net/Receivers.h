#pragma once

#include <json/value.h>

#include <string>

// Who can hear the game server's replies; see NetClient.

namespace control {

// What takes the replies for one feature. Controllers live until the program ends.
class Control {
public:
    virtual ~Control() = default;
    virtual void receiveData(const std::string& reply, const Json::Value& sent = {}) = 0;
    // The server didn't answer this request, or its answer can't be trusted.
    virtual void notAnswered(const Json::Value& /* sent */) {}
};

}  // namespace control

// A screen that talks to the game server itself. It may close while it waits: the reply is dropped then.
class GameLayerData {
public:
    GameLayerData() = default;
    GameLayerData(const GameLayerData&) = delete;
    GameLayerData& operator=(const GameLayerData&) = delete;
    virtual ~GameLayerData();

    // The whole reply, its signature already checked. There is never a context. Nobody reads the result.
    virtual bool receiveData(void* context, const std::string& reply) = 0;
    // The server didn't answer, or its answer can't be trusted.
    virtual void notAnswered() {}
    // Builds the screen's own request and hands it to NetClient::sendData.
    virtual bool prepareData() = 0;
};
