/*
 * Carries the reports of the channel SDK and the phone's Java side into the game. A login from
 * either side becomes the same ChannelUser and goes to the login screen through onScreen; the ways
 * out lead back to the login or end the stage. The Java calls reach their handlers by name, once
 * answerPhone has registered them.
 */
#include "Classes/net/ChannelListeners.h"

#include "Classes/data/DataManager.h"
#include "Classes/data/RepeatMarkMsg.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/ReturnToLogin.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/platform/Java.h"
#include "engine/scene/Stage.h"

using engine::log;
using engine::java::Fields;

namespace {

// As much of a text as a login carries.
std::string cut(const std::string& text) {
    // Keeps at most 999 bytes and doesn't split a character at the end.
    return std::string(engine::cutAtCharacter(text, 999));
}

// A missing field stays distinct from an empty one: the first gives null, the second an empty
// text.
std::optional<std::string> field(const Fields& fields, const char* name) {
    const auto found = fields.find(name);
    return found == fields.end() ? std::nullopt : std::optional(cut(found->second));
}

void getUserInfo(const Fields& fields) {
    // The Java side's action takes the place of the SDK's product code.
    const ChannelUser user{field(fields, "token"), field(fields, "userId"), field(fields, "channelId"),
                           field(fields, "channelAction")};
    // Missing fields are printed as empty here, while the login screen still gets them as null.
    log("%s,%s,%s", user.userId.value_or("").c_str(), user.channelId.value_or("").c_str(),
        user.productCode.value_or("").c_str());
    onScreen(&LoginDoor::enterGame, user);
}

void paySuccess(const Fields& fields) {
    const auto mark = field(fields, "markMsg");
    log("markMsg::%s", mark.value_or("").c_str());
    // Without a mark nothing is noted down; an empty mark that was sent still is.
    if (mark) player().getRepeatMarkMsg()->pushMsg(*mark);
}

void validateUpdateStrat(const Fields& fields) {
    // Looked up directly rather than through field, so a long address isn't cut at 999 bytes.
    const auto url = fields.find("url");
    if (url != fields.end()) onScreen(&SceneKeeper::startUpdate, url->second);
}

}  // namespace

void XMUserListenerImpl::onLoginSuccess(const XMUser& user, const std::string&) {
    log("登陆成功！！ %s,%s,%s", user.getUserId().c_str(), user.getChannelId().c_str(), user.getProductCode().c_str());
    // Unlike the Java path, all four values are set here, even if empty.
    onScreen(&LoginDoor::enterGame, ChannelUser{cut(user.getToken()), cut(user.getUserId()), cut(user.getChannelId()),
                                                cut(user.getProductCode())});
}

void XMUserListenerImpl::onLoginFailed(const std::string& reason, const std::string&) {
    log("The channel refuses the login: %s", reason.c_str());
    onScreen(&LoginDoor::showLoginAgain);
}

void XMUserListenerImpl::onLogout(const std::string&) {
    log("Logged out of the channel");
    returntologin::all();
}

void ExitCallBackImpl::onGameExit() {
    returntologin::all();
}

void ExitCallBackImpl::onNo3rd() {
    engine::Stage::get().end();
}

void closeApp() {
    // The answer comes through one of the two callbacks above; the shared pointer lets it outlive
    // this function.
    GameProxy::Exit(std::make_shared<ExitCallBackImpl>());
}

void answerPhone() {
    engine::java::on("getUserInfo", getUserInfo);
    engine::java::on("paySuccess", paySuccess);
    // Registered with an empty handler, so this call has no effect in the game.
    engine::java::on("changeUser", [](const Fields&) {});
    engine::java::on("logoutSeuccess", [](const Fields&) { returntologin::all(); });
    engine::java::on("openNotice", [](const Fields&) { onScreen(&LoginDoor::openNotice); });
    engine::java::on("closeLoading", [](const Fields&) { onScreen(&LoginDoor::closeLoading); });
    engine::java::on("closeApp", [](const Fields&) {
        log("11111111");  // by this line the log tells that the phone has asked
        closeApp();
    });
    engine::java::on("validateUpdateStrat", validateUpdateStrat);
}
