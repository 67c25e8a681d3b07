#pragma once

#include "engine/base/Json.h"
#include "server/Game.h"
#include "server/Signature.h"

// As the client sends it.
inline std::string signedRequest(const std::string& user, const std::string& command, const Json::Value& parameters) {
    Json::Value request;
    request["c"] = user;
    request["m"] = command;
    request["p"] = parameters;
    request["a"] = server::signature(command, user, server::flat(parameters), "devsalt1");
    return engine::json::write(request);
}

// A server with players of its own, asked as the client asks.
struct Server {
    server::Game game;

    // The players, in the words of state files.
    void begin(const std::string& players) {
        std::string problem;
        ASSERT_TRUE(game.load("{\"players\":[" + players + "]}", problem)) << problem;
    }

    Json::Value ask(const std::string& user, const std::string& command, const std::string& parameters) {
        return *engine::json::parse(game.answer(signedRequest(user, command, *engine::json::parse(parameters))));
    }
    int code(const std::string& user, const std::string& command, const std::string& parameters) {
        return ask(user, command, parameters)["e"].asInt();
    }
    // What the server knows of a player.
    Json::Value userOf(const std::string& account) {
        return ask("x", "user.login",
                   R"({"token":"","channelId":"","userId":")" + account + R"(","productCode":""})")["User"];
    }
};
