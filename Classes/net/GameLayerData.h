#pragma once

#include <string>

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
