/*
 * Sends requests to the game server one after the other and brings each receiver its reply, or the
 * news that there is none. All requests pass through send, which signs them and sets _waiting;
 * onHttpRequestCompleted clears it, checks and delivers the reply and then starts the next query
 * from _questions. An order without an answer sets _isBehind, and from then on _recovery, if there
 * is one, goes out in place of orders until it is answered. setRequest must come before the first
 * request, since it provides the URL and the completion handler.
 */
#include "Classes/net/NetClient.h"

#include <map>

#include "Classes/net/MessageEncoder.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/Receivers.h"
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
    // A reply can be valid JSON and yet no object, such as a list, and JsonCpp's removeMember
    // doesn't accept that.
    if (object.isObject()) object.removeMember(name);
    return text;
}

// The log never tells what the login is proved with.
std::string withoutSecrets(Json::Value request) {
    // The request came by value, so only this copy loses its token.
    if (json::member(json::member(request, "p"), "token")) request["p"]["token"] = "***";
    return Tool::trim(json::write(request));
}

// Numbers beyond 32 bits are signed as nothing, like all that is neither text nor integer.
std::string signedText(const Json::Value& value) {
    // 2147483647 is signed as its digits, while 2147483648, true and 1.5 give an empty text.
    return value.isString() || value.isInt() ? Tool::getCStringValue(value) : std::string();
}

// The Ref is empty until shareNetClient fills it, so forget can look here without creating a
// client.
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
    forgetAll();  // another server doesn't know what the last one was asked
    _request = make<HttpRequest>();
    _request->url = url;
    _request->method = HttpRequest::Method::post;
    _request->tag = "POST test";
    _request->done = {this, &NetClient::onHttpRequestCompleted};
}

bool NetClient::sendData(control::Control* receiver, Json::Value request) {
    return order({std::move(request), receiver, nullptr});
}

bool NetClient::sendData(GameLayerData* receiver, Json::Value request) {
    return order({std::move(request), nullptr, receiver});
}

// An order that rests on what may no longer be true isn't sent.
bool NetClient::order(Query sent) {
    if (!mustRecover()) return send(std::move(sent));
    // The caller gets false although a request may go out: it is the recovery, not his order.
    send(_recovery);
    return false;
}

void NetClient::setRecovery(control::Control* receiver, Json::Value request) {
    _recovery = {std::move(request), receiver, nullptr, Query::question};
    _isBehind = false;  // whoever sets the recovery has just heard everything
}

void NetClient::ask(control::Control* receiver, Json::Value request) {
    sendInTurn({std::move(request), receiver, nullptr, Query::question});
}

void NetClient::claim(control::Control* receiver, Json::Value request) {
    // The recovery goes first and the claim queues behind it. If the recovery is answered, the
    // claim follows; if not, its receiver hears notAnswered.
    if (mustRecover()) send(_recovery);
    sendInTurn({std::move(request), receiver, nullptr});
}

void NetClient::askAgain() {
    _isTold = false;
    for (Query& question : std::exchange(_unanswered, {})) {
        // readReply keeps only failed questions for another try, so a repetition that fails as
        // well isn't sent a third time.
        question.kind = Query::repetition;
        sendInTurn(std::move(question));
    }
}

void NetClient::sendInTurn(Query sent) {
    // Queries are equal when receiver and request are; the kind doesn't count. The same request
    // for another receiver is still queued.
    if (!_waiting)
        send(std::move(sent));
    else if (sent != _sent && std::find(_questions.begin(), _questions.end(), sent) == _questions.end())
        _questions.push_back(std::move(sent));
}

void NetClient::forgetAll() {
    _questions.clear();
    _unanswered.clear();
    // With _sent empty, the completion delivers nothing. _waiting stays set until that completion
    // comes.
    _sent = _recovery = {};
    _isBehind = false;
    if (_waiting) Http::giveUp(_number);  // the next login would wait behind this request
}

bool NetClient::send(Query sent) {
    if (_waiting || !sent.request.isObject()) return false;
    Json::Value request = sent.request;  // the receiver hears of the request as he sent it
    // Must come before the parameters are flattened, or the signature wouldn't cover what this
    // adds to them.
    onScreen(&TutorialMarks::setPlayerGuideParam, request);

    std::string parameters;
    valueToChars(parameters, json::member(request, "p"));
    // Absent or empty parameters are signed as an empty text, and "p" isn't sent at all.
    if (parameters.empty()) request.removeMember("p");
    request["a"] = MessageEncoder::encrypt(Tool::getCStringValue(json::member(request, "c")),
                                           Tool::getCStringValue(json::member(request, "m")), parameters);
    log("%s::%s", sent.controller ? "data" : "request", withoutSecrets(request).c_str());

    _waiting = true;
    _isTold = false;
    // Must come before sent is moved from below, since it is compared with each waiting query.
    std::erase(_questions, sent);  // somebody couldn't wait for his turn
    _request->body = json::write(request);
    _sent = std::move(sent);
    _number = Http::send(_request.get());
    if (auto* boxes = screen<MessageBoxes>())
        _closeWaitingAlert = boxes->showWaiting("连接中, 请稍后...", timeoutSeconds, {this, &NetClient::sendFailure});
    return true;
}

// The request is still under way here, so _waiting stays set. _isTold keeps readReply from opening
// a second box if it fails later; closing this box first resets that.
void NetClient::sendFailure() {
    _isTold = true;
    showAlert("数据连接错误，请重新加载...", {}, {this, &NetClient::askAgain});
}

void NetClient::valueToChars(std::string& out, const Json::Value& value) {
    std::map<std::string, std::string> pieces;  // by the names' bytes
    for (auto member = value.begin(); member != value.end(); ++member) {
        // List indices are sorted as text too, so "10" comes before "2".
        std::string& piece = pieces[value.isArray() ? std::to_string(member.index()) : member.name()];
        if (member->isObject() || member->isArray())
            valueToChars(piece, *member);
        else
            piece = signedText(*member);
    }
    // {"b": 2, "a": {"y": "1", "x": "2"}} becomes "a~x~2y~1b~2": the inner object is flattened
    // first and then stands as the value of "a".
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
    // Taken out before delivery, because the receiver may send its next request at once and that
    // fills _sent anew.
    const Query sent = std::exchange(_sent, {});
    if (sent.request) {
        const std::string reply = readReply(sent, response);
        // An unanswered order sets the flag, and the recovery's own result sets or clears it. This
        // must be settled before deliver, since the receiver may order something there.
        if (sent == _recovery || (sent.kind == Query::order && reply.empty())) _isBehind = reply.empty();
        deliver(sent, reply);
        // Only after an order: a failed recovery doesn't start itself again here, which would go
        // on without end while the server is silent.
        if (sent.kind == Query::order && mustRecover()) send(_recovery);
    }
    // Whoever heard the reply comes first. The server is silent when an order still can't go out.
    while (!_waiting && !_questions.empty()) {
        // Taken out of the queue first, since deliver may lead to new entries. The loop ends as
        // soon as a request is under way.
        const Query next = std::move(_questions.front());
        _questions.pop_front();
        if (next.kind == Query::order && mustRecover())
            deliver(next, {});
        else
            send(next);
    }
}

std::string NetClient::readReply(const Query& sent, const HttpResponse& response) {
    const auto fail = [&](const char* title) {
        if (sent.kind == Query::question) _unanswered.push_back(sent);
        if (!_isTold) showAlert(title, {}, {this, &NetClient::askAgain});
        return std::string();
    };
    if (!response.ok) {
        log("response failed");
        log("error buffer: %s", response.error.c_str());
        return fail("数据错误。请检测网络设置");
    }
    log("================>_responseData:::%s", response.body.c_str());
    auto reply = json::parse(response.body);
    if (!reply) return fail("解析服务器数据错误，请联系客服");

    // Both must be gone before the rest is flattened: the signature doesn't cover itself, and the
    // command enters the digest separately.
    const std::string signature = take(*reply, "a"), command = take(*reply, "m");
    std::string flattened;
    valueToChars(flattened, *reply);
    // The user id comes from our own request, so a reply signed for another user doesn't match.
    const std::string userId = Tool::getCStringValue(json::member(sent.request, "c"));
    const bool isSigned = responseValidate(userId, command, flattened, signature);
    // The receiver gets the body as it came, with "a" and "m" still in it.
    return isSigned ? response.body : std::string();
}

void NetClient::deliver(const Query& sent, const std::string& reply) {
    if (sent.controller) {
        if (reply.empty()) return sent.controller->notAnswered(sent.request);
        return sent.controller->receiveData(reply, sent.request);
    }
    if (!sent.screen) return;
    const Ref<Object> keep(dynamic_cast<Object*>(sent.screen));  // it may close itself
    if (reply.empty()) return sent.screen->notAnswered();
    sent.screen->receiveData(nullptr, reply);
}

void NetClient::forget(const GameLayerData* receiver) {
    // Only _sent can hold a screen: the queue, the unanswered questions and the recovery are
    // filled for controls alone.
    if (instance() && instance()->_sent.screen == receiver) instance()->_sent.screen = nullptr;
}

GameLayerData::~GameLayerData() {
    NetClient::forget(this);
}
