#include "server/Game.h"

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/WholeFile.h"
#include "server/Commands.h"
#include "server/Guide.h"
#include "server/ReplyCheck.h"
#include "server/Residents.h"
#include "server/Signature.h"

namespace server {

bool Game::load(const std::string& state, std::string& problem) {
    const std::lock_guard lock(_lock);
    return _world.load(state, problem);
}

bool Game::keep(const std::string& file, std::string& problem) {
    namespace fs = std::filesystem;
    const std::lock_guard lock(_lock);
    const fs::path path = fs::path(file).replace_extension(".db");
    const fs::path state = path == file ? fs::path(file).replace_extension(".json") : fs::path(file);
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    Database database;
    if (!database.open(path, problem)) return false;
    World kept;
    if (!kept.load(database.read(), problem)) return false;
    const bool isNew = kept.players().empty();
    if (isNew && fs::exists(state, error) && !kept.load(engine::readWhole(state), problem)) {
        problem = state.string() + ": " + problem;
        return false;
    }
    if (!kept.players().empty()) _world = std::move(kept);
    if (isNew && !database.write(_world.save())) {
        problem = "the disk doesn't take it";
        return false;
    }
    addResidents(_world);
    _world.random.seed(std::random_device{}());  // another start, other luck
    _database = std::move(database);
    return true;
}

bool Game::knows(int userId) {
    const std::lock_guard lock(_lock);
    return _world.player(userId) != nullptr;
}

std::string Game::answer(const std::string& body) {
    const std::lock_guard lock(_lock);
    const Json::Value request = engine::json::parse(body).value_or(Json::Value());
    const std::string command = engine::json::text(engine::json::member(request, "m"));
    const std::string userId = engine::json::text(engine::json::member(request, "c"));
    const Json::Value& parameters = engine::json::member(request, "p");

    Trial trial(_world);
    Call call(_world, userId, parameters, chatIp, chatPort);
    int code = 0;
    try {
        if (command.empty() || userId.empty()) call.refuse(incomplete);
        if (signature(command, userId, flat(parameters), salt) !=
            engine::json::text(engine::json::member(request, "a")))
            call.refuse(wrongSignature);
        const Command function = findCommand(command);
        if (!function) call.refuse(unknownCommand);
        if (command != "user.login" && command != "channel.paid") call.player();
        function(call);
        // The tutorial reports its steps along with whatever the player does.
        if (command != "user.login" && call.has("newbie"))
            if (const Json::Value gifts = finishStep(call, call.number("newbie")); !gifts.empty())
                call.reply("newbie", gifts);
        // A reply that the client would misread is a mistake of this program: better none.
        const int player =
            command == "user.login" ? std::atoi(call.reply.json["c"].asCString()) : std::atoi(userId.c_str());
        call.reply("e", 0);
        if (const std::string fault = faultIn(command, call, trial.before(player), _world.player(player));
            !fault.empty()) {
            engine::log("Reply to %s withheld: %s", command.c_str(), fault.c_str());
            call.refuse(serverFault);
        }
        // What isn't on the disk hasn't happened.
        if (_database && !_database->write(trial.save())) call.refuse(serverFault);
        trial.keep();
    } catch (const Call::Refused& refused) {
        code = refused.code;
        call.reply = {};
    }

    Json::Value reply = std::move(call.reply.json);
    reply["e"] = code;
    const std::string signedText = flat(reply);
    reply["a"] = signature(command, userId, signedText, salt);
    reply["m"] = command;
    engine::log("%s of %s: %d", command.c_str(), userId.c_str(), code);
    std::string text = engine::json::write(reply);
    text.pop_back();  // the line feed
    return text;
}

}  // namespace server
