#include "engine/base/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "engine/base/MainQueue.h"

namespace engine {

namespace {

// What the worker needs: values only, since objects belong to the main thread.
struct Transfer {
    std::size_t number;
    HttpRequest::Method method;
    std::string url;
    std::string body;
};

struct Queue {
    std::mutex mutex;
    std::condition_variable news;
    std::deque<Transfer> transfers;
};

struct Worker {
    Queue orders, background;
    std::atomic<long> connectSeconds = 10;
    std::atomic<long> readSeconds = 10;
    std::atomic<long> wholeSeconds = 60;
    std::atomic<std::size_t> givenUp = 0;  // the last one of them

    // Main thread only: the requests as they were sent, until they are answered.
    std::unordered_map<std::size_t, Ref<HttpRequest>> waiting;
    std::size_t sent = 0;
    std::function<void(const HttpRequest&, HttpResponse, const Http::Deliver&)> trouble;
};

// Never destroyed: the program may end in the middle of a transfer.
Worker& worker() {
    static auto& worker = *new Worker;
    return worker;
}

// Taking fewer bytes than there are ends the transfer.
std::size_t append(const char* bytes, std::size_t size, std::size_t count, void* body) {
    auto& whole = *static_cast<std::string*>(body);
    if (whole.size() + size * count > Http::longestBody) return 0;
    whole.append(bytes, size * count);
    return size * count;
}

// Asked several times a second while bytes come, else once. Anything but 0 ends the transfer.
int isGivenUp(void* number, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return *static_cast<const std::size_t*>(number) == worker().givenUp;
}

HttpResponse perform(CURL* curl, const Transfer& transfer) {
    HttpResponse response;
    char error[CURL_ERROR_SIZE] = "";
    curl_easy_reset(curl);  // keeps the open connections
    curl_easy_setopt(curl, CURLOPT_URL, transfer.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, worker().connectSeconds.load());
    // A server that stays silent for so long, or next to silent, has timed out; a long answer that keeps coming hasn't.
    // But it must end, too: the others wait for it.
    constexpr long slowest = 100;  // bytes in a second
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, slowest);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, worker().readSeconds.load());
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, worker().wholeSeconds.load());
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, append);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &response.body);

    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, isGivenUp);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer.number);

    curl_slist* headers = nullptr;
    if (transfer.method == HttpRequest::Method::post) {
        headers = curl_slist_append(headers, "Expect:");  // else long bodies wait a second for a leave to be sent
        curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
        curl_easy_setopt(curl, CURLOPT_POST, 1L);
        // On a connection that was kept open, curl would send the request once more when it breaks before the answer:
        // the player would buy twice.
        curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, 1L);
        curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, 1L);
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, transfer.body.data());
    }
    const CURLcode code = curl_easy_perform(curl);
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_slist_free_all(headers);

    response.status = int(status);
    response.ok = code == CURLE_OK && status >= 200 && status < 300;
    if (code != CURLE_OK) response.error = *error ? error : curl_easy_strerror(code);
    if (code == CURLE_WRITE_ERROR) response.error = "The answer is too long";
    if (code == CURLE_OK && !response.ok) response.error = "HTTP status " + std::to_string(status);
    return response;
}

void deliver(std::size_t number, const HttpResponse& response) {
    const auto found = worker().waiting.find(number);
    if (found == worker().waiting.end()) return;
    const Ref<HttpRequest> request = found->second;
    worker().waiting.erase(found);
    request->done(request.get(), response);
}

void answer(std::size_t number, const HttpResponse& response) {
    const auto found = worker().waiting.find(number);
    if (!worker().trouble || found == worker().waiting.end()) return deliver(number, response);
    worker().trouble(*found->second, response, [number](const HttpResponse& changed) { deliver(number, changed); });
}

void work(Queue& queue) {
    CURL* curl = curl_easy_init();
    for (;;) {
        std::unique_lock lock(queue.mutex);
        queue.news.wait(lock, [&] { return !queue.transfers.empty(); });
        const Transfer transfer = std::move(queue.transfers.front());
        queue.transfers.pop_front();
        lock.unlock();
        auto response = perform(curl, transfer);
        onMainThread([number = transfer.number, response = std::move(response)] { answer(number, response); });
    }
}

}  // namespace

std::size_t Http::send(HttpRequest* request) {
    if (!request) return 0;
    static const bool started = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        for (Queue* queue : {&worker().orders, &worker().background}) std::thread(work, std::ref(*queue)).detach();
        return true;
    }();
    (void)started;

    auto copy = make<HttpRequest>();
    copy->url = request->url;
    copy->method = request->method;
    copy->body = request->body;
    copy->tag = request->tag;
    copy->inBackground = request->inBackground;
    copy->data = request->data;
    copy->done = request->done;
    const std::size_t number = ++worker().sent;
    worker().waiting[number] = copy;
    Queue& queue = copy->inBackground ? worker().background : worker().orders;
    {
        const std::lock_guard lock(queue.mutex);
        queue.transfers.push_back({number, copy->method, copy->url, copy->body});
    }
    queue.news.notify_one();
    return number;
}

void Http::giveUp(std::size_t number) {
    worker().givenUp = number;
}

void Http::setTrouble(std::function<void(const HttpRequest&, HttpResponse, const Deliver&)> trouble) {
    worker().trouble = std::move(trouble);
}

bool Http::isWaiting() {
    return !worker().waiting.empty();
}

void Http::setTimeouts(int connectSeconds, int readSeconds, int wholeSeconds) {
    worker().connectSeconds = std::max(connectSeconds, 1);
    worker().readSeconds = std::max(readSeconds, 1);
    worker().wholeSeconds = std::max(wholeSeconds, 1);
}

}  // namespace engine
