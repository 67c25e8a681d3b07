#include "AllControls.h"
#include "Classes/net/ReturnToLogin.h"
#include "engine/base/Json.h"
#include "engine/base/WholeFile.h"
#include "engine/platform/ChannelSdk.h"
#include "tests/fuzz/ForgetStored.h"

using namespace engine;

namespace {

constexpr const char* commands[] = {
#define COMMAND(name, function) name,
#include "server/commands/list.inc"
#undef COMMAND
};

constexpr const char* nobody = "127.9.9.9";

void setUp() {
    Files::setSearchFolders({GAME_ASSETS "/"});
    Setup::override("chatServer", nobody);
}

}  // namespace

// Replies to every controller there is, as the answer to a command that they name, or else to any of the server's. What
// the request named stands in the reply, too.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static const std::string player = (setUp(), readWhole(FUZZ_FOLDER "/corpus/player/user_login"));
    auto reply = json::parse({reinterpret_cast<const char*>(bytes), size}).value_or(Json::Value());
    if (!reply.isObject()) reply = Json::Value(Json::objectValue);
    if (!json::member(reply, "m").isString()) reply["m"] = commands[size % std::size(commands)];
    if (reply.isMember("chatIp")) reply["chatIp"] = nobody;  // a hunt calls on no strangers
    Json::Value sent;
    sent["m"] = reply["m"];
    sent["p"] = reply;
    const std::string text = json::write(reply);

    forgetStored();
    returntologin::playerOnly();
    GameProxy::clearCalls();
    control::UserControl::shareUserControl().receiveData(player);
    for (control::Control* control : allControls()) {
        control->receiveData(text, sent);
        control->notAnswered(sent);
    }
    return 0;
}
