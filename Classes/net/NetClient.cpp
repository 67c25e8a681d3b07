#include "Classes/net/NetClient.h"

#include <map>

#include "Classes/control/Control.h"
#include "Classes/net/GameLayerData.h"
#include "Classes/net/MessageEncoder.h"
#include "Classes/net/NetHooks.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

using namespace engine;
using util::Tool;

namespace {

constexpr int timeoutSeconds = 10;

// Answers the text of a member and takes it out.
std::string take(Json::Value& object, const char* name) {
    std::string text = Tool::getCStringValue(json::member(object, name));
    if (object.isObject()) object.removeMember(name);
    return text;
}

// The log never tells what the login is proved with.
std::string withoutSecrets(Json::Value request) {
    if (json::member(json::member(request, "p"), "token")) request["p"]["token"] = "***";
    return Tool::trim(json::write(request));
}

// Numbers beyond 32 bits are signed as nothing, like all that is neither text nor integer.
std::string signedText(const Json::Value& value) {
    return value.isString() || value.isInt() ? Tool::getCStringValue(value) : std::string();
}

void tell(const char* title) {
    NetHooks::shareHooks().showAlert(title, "", {});
}

Ref<NetClient>& instance() {
    // Never destroyed: screens may close after everything else.
    static auto& instance = *new Ref<NetClient>;
    return instance;
}

}  // namespace

NetClient& NetClient::shareNetClient() {
    if (!instance()) instance() = make<NetClient>();
    return *instance();
}

NetClient::NetClient() : _request(make<HttpRequest>()) {
    Http::setTimeouts(timeoutSeconds, timeoutSeconds);
}

void NetClient::setRequest(const std::string& url) {
    _request = make<HttpRequest>();
    _request->url = url;
    _request->method = HttpRequest::Method::post;
    _request->tag = "POST test";
    _request->done = {this, &NetClient::onHttpRequestCompleted};
}

void NetClient::sendData(control::Control* receiver, Json::Value request) {
    send(std::move(request), "data", receiver, nullptr);
}

void NetClient::sendData(GameLayerData* receiver, Json::Value request) {
    send(std::move(request), "request", nullptr, receiver);
}

void NetClient::send(Json::Value request, const char* name, control::Control* controller, GameLayerData* screen) {
    if (_waiting || !request.isObject()) return;
    NetHooks::shareHooks().setPlayerGuideParam(request);

    std::string parameters;
    valueToChars(parameters, json::member(request, "p"));
    if (parameters.empty()) request.removeMember("p");
    request["a"] = MessageEncoder::encrypt(Tool::getCStringValue(json::member(request, "c")),
                                           Tool::getCStringValue(json::member(request, "m")), parameters);
    log("%s::%s", name, withoutSecrets(request).c_str());

    _controller = controller;
    _screen = screen;
    _waiting = true;
    _request->body = json::write(request);
    Http::send(_request.get());
    if (const auto& show = NetHooks::shareHooks().showWaiting)
        _closeWaitingAlert = show("连接中, 请稍后...", timeoutSeconds, {this, &NetClient::sendFailure});
}

void NetClient::sendFailure() {
    tell("数据连接错误，请重新加载...");
}

void NetClient::valueToChars(std::string& out, const Json::Value& value) {
    std::map<std::string, std::string> pieces;  // by the names' bytes
    for (auto member = value.begin(); member != value.end(); ++member) {
        std::string& piece = pieces[value.isArray() ? std::to_string(member.index()) : member.name()];
        if (member->isObject() || member->isArray())
            valueToChars(piece, *member);
        else
            piece = signedText(*member);
    }
    for (const auto& [name, piece] : pieces) out.append(name).append("~").append(piece);
}

bool NetClient::responseValidate(const std::string& userId, const std::string& command, const std::string& flattened,
                                 const std::string& signature) {
    return MessageEncoder::encrypt(userId, command, flattened) == signature;
}

void NetClient::onHttpRequestCompleted(HttpRequest* request, const HttpResponse& response) {
    // From here on the next request may be sent.
    _waiting = false;
    if (const auto close = std::exchange(_closeWaitingAlert, nullptr)) close();

    log("HTTP Status Code: %d, tag = %s", response.status, request->tag.c_str());
    if (!response.ok) {
        log("response failed");
        log("error buffer: %s", response.error.c_str());
        return tell("数据错误。请检测网络设置");
    }
    log("================>_responseData:::%s", response.body.c_str());
    auto reply = json::parse(response.body);
    if (!reply) return tell("解析服务器数据错误，请联系客服");

    const std::string signature = take(*reply, "a"), command = take(*reply, "m");
    std::string flattened;
    valueToChars(flattened, *reply);
    if (responseValidate(Tool::shareTool().getUID(), command, flattened, signature)) deliver(response.body);
}

void NetClient::deliver(const std::string& reply) {
    if (_controller) return _controller->receiveData(reply);
    if (!_screen) return;
    const Ref<Object> keep(dynamic_cast<Object*>(_screen));  // it may close itself
    _screen->receiveData(nullptr, reply);
}

void NetClient::forget(const GameLayerData* receiver) {
    if (instance() && instance()->_screen == receiver) instance()->_screen = nullptr;
}
