#pragma once

#include "engine/base/Json.h"
#include "server/Game.h"
#include "server/Signature.h"

// A server with players of its own, asked as the client asks.
struct Server {
    server::Game game;

    // The players, in the words of state files.
    void begin(const std::string& players) {
        std::string problem;
        ASSERT_TRUE(game.load("{\"players\":[" + players + "]}", problem)) << problem;
    }

    Json::Value ask(const std::string& user, const std::string& command, const std::string& parameters) {
        Json::Value request;
        request["c"] = user;
        request["m"] = command;
        request["p"] = *engine::json::parse(parameters);
        request["a"] = server::signature(command, user, server::flat(request["p"]), "devsalt1");
        return *engine::json::parse(game.answer(engine::json::write(request)));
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
