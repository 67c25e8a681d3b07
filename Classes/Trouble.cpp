#include "Classes/Trouble.h"

#include "engine/base/Http.h"
#include "engine/base/Json.h"
#include "engine/engine.h"
#include "engine/platform/Play.h"

using namespace engine;

namespace {

struct Fault {
    std::string command;
    int times;
    std::function<void(const HttpResponse&, const Http::Deliver&)> strike;
};

std::vector<Fault>& faults() {
    static auto& all = *new std::vector<Fault>;
    return all;
}

void meet(const HttpRequest& request, HttpResponse response, const Http::Deliver& deliver) {
    const std::string command = json::text(json::member(json::parse(request.body).value_or(Json::Value()), "m"));
    const auto fault = std::find_if(faults().begin(), faults().end(), [&](const Fault& one) {
        return !command.empty() && (one.command == command || one.command == "*");
    });
    if (fault == faults().end()) return deliver(response);
    const auto strike = fault->strike;
    if (--fault->times <= 0) faults().erase(fault);
    strike(response, deliver);
}

// COMMAND, how often, and what else the fault wants.
std::string add(const std::vector<std::string>& words, std::size_t wanted,
                std::function<void(const HttpResponse&, const Http::Deliver&)> strike) {
    if (words.size() < wanted || words.size() > wanted + 1) return "a command such as mall.buyItem is wanted, or *";
    faults().push_back({words[0], words.size() > wanted ? std::atoi(words[wanted].c_str()) : 1, std::move(strike)});
    Http::setTrouble(meet);
    return {};
}

}  // namespace

void addTroubleCommands() {
    using Words = std::vector<std::string>;
    addRoadCommand("lose", [](const Words& words) {
        return add(words, 1, [](const HttpResponse&, const Http::Deliver& deliver) {
            HttpResponse lost;
            lost.error = "lost on its way";
            deliver(lost);
        });
    });
    addRoadCommand("spoil", [](const Words& words) {
        return add(words, 1, [](HttpResponse response, const Http::Deliver& deliver) {
            response.body.resize(response.body.size() / 2);
            deliver(response);
        });
    });
    addRoadCommand("delay", [](const Words& words) {
        const float seconds = words.size() < 2 ? 0 : std::strtof(words[1].c_str(), nullptr);
        return add(words, 2, [seconds](const HttpResponse& response, const Http::Deliver& deliver) {
            Stage::get().scheduler().once(Scheduler::Tick::always([=](float) { deliver(response); }), seconds);
        });
    });
}
