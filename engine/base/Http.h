#pragma once

#include <functional>
#include <string>

#include "engine/base/Callback.h"

namespace engine {

class HttpRequest;

struct HttpResponse {
    bool ok = false;  // the transfer was fine and the status 2xx
    int status = 0;
    std::string body;
    std::string error;
};

class HttpRequest : public Object {
public:
    enum class Method { get, post };
    using Done = Callback<void(HttpRequest*, const HttpResponse&)>;

    std::string url;
    Method method = Method::get;
    std::string body;
    std::string tag;
    // Pictures and the like: they wait for each other, and nobody else waits for them.
    bool inBackground = false;
    Ref<Object> data;
    Done done;
};

// Requests run one after the other on a worker thread, those in the background on another; each is answered exactly
// once, on the main thread, never inside send. The request's values are taken when it is sent, and the callback gets
// them as they were then, in a request of its own. Both can be sent again, also from the callback.
class Http {
public:
    // The result names it for giveUp.
    static std::size_t send(HttpRequest* request);
    // Nobody wants this answer any more, and others wait behind it: it ends now, as a failure, if it hasn't yet.
    static void giveUp(std::size_t number);
    // Something that was sent has no answer yet.
    static bool isWaiting();
    // For all requests, those that wait already too. The second is the longest silence of a server, the last one ends
    // every transfer, whatever the server does.
    static void setTimeouts(int connectSeconds, int readSeconds, int wholeSeconds = 60);
    // For plays: each answer goes through it, and it decides when and how to hand it on. Null ends that.
    using Deliver = std::function<void(const HttpResponse&)>;
    static void setTrouble(std::function<void(const HttpRequest&, HttpResponse, const Deliver&)> trouble);
    // A longer answer is a failure; its body is what came until then.
    static constexpr std::size_t longestBody = 16 << 20;
};

}  // namespace engine
