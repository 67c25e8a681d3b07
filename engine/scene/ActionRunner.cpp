#include "engine/base/Log.h"
#include "engine/scene/Action.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {
// The actions of one node. Stopped ones leave a gap that closes after the update.
struct Track {
    const Node* key;  // null once the node is gone
    Weak<Node> target;
    bool paused = false;
    std::vector<Ref<Action>> actions;
};
}  // namespace

struct ActionRunner::State {
    std::vector<std::unique_ptr<Track>> tracks;
    std::unordered_map<const Node*, Track*> byTarget;
    bool updating = false;
    bool gaps = false;

    Track* find(const Node* target) const {
        const auto found = byTarget.find(target);
        return found == byTarget.end() ? nullptr : found->second;
    }
    void stopAt(Track& track, std::size_t place) {
        const Ref<Action> action = std::exchange(track.actions[place], nullptr);
        if (!action) return;
        gaps = true;
        action->stop();
        action->_taken = false;
    }
    void step(Track& track, float seconds) {
        const Ref<Node> target = track.target.lock();
        if (!target) {
            for (std::size_t i = 0; i < track.actions.size(); ++i) stopAt(track, i);
            return;
        }
        // What begins meanwhile waits for the next update.
        const std::size_t count = track.actions.size();
        for (std::size_t i = 0; i < count && !track.paused; ++i) {
            const Ref<Action> action = track.actions[i];
            if (action && action->step(seconds) >= 0 && track.actions[i] == action) stopAt(track, i);
        }
    }
    void closeGaps() {
        gaps = false;
        for (const auto& track : tracks) {
            std::erase(track->actions, nullptr);
            if (track->actions.empty() && track->key) byTarget.erase(track->key);
        }
        std::erase_if(tracks, [](const auto& track) { return track->actions.empty(); });
    }
};

ActionRunner::ActionRunner() : _state(std::make_unique<State>()) {}

ActionRunner::~ActionRunner() = default;

Action* ActionRunner::run(Ref<Action> action, Node* target, bool paused) {
    if (!ENGINE_CHECK(!action->_taken, "an action runs on one node at a time; a copy runs here")) {
        action = action->copy();
        if (!action) return nullptr;
    }
    Track* track = _state->find(target);
    if (track && !track->target) {
        forget(target);  // another node had this address
        track = nullptr;
    }
    if (!track) {
        track = _state->tracks.emplace_back(std::make_unique<Track>(Track{target, target, paused, {}})).get();
        _state->byTarget[target] = track;
    }
    track->paused = paused;
    track->actions.push_back(action);
    action->_taken = true;
    action->start(target);
    return action.get();
}

void ActionRunner::stop(const Node* target, const Action* action) {
    Track* track = _state->find(target);
    if (!track || !action) return;
    for (std::size_t i = 0; i < track->actions.size(); ++i) {
        if (track->actions[i] == action) return _state->stopAt(*track, i);
    }
}

void ActionRunner::stopAll(const Node* target) {
    Track* track = _state->find(target);
    if (!track) return;
    // Actions that a stopped one begins go on.
    const std::size_t count = track->actions.size();
    for (std::size_t i = 0; i < count; ++i) _state->stopAt(*track, i);
}

void ActionRunner::forget(const Node* target) {
    Track* track = _state->find(target);
    if (!track) return;
    _state->byTarget.erase(target);
    track->key = nullptr;
    for (std::size_t i = 0; i < track->actions.size(); ++i) _state->stopAt(*track, i);
    _state->gaps = true;
}

void ActionRunner::pause(const Node* target) {
    if (Track* track = _state->find(target)) track->paused = true;
}

void ActionRunner::resume(const Node* target) {
    if (Track* track = _state->find(target)) track->paused = false;
}

bool ActionRunner::isRunning(const Node* target) const {
    const Track* track = _state->find(target);
    return track && std::any_of(track->actions.begin(), track->actions.end(), [](const auto& a) { return a; });
}

bool ActionRunner::isPaused(const Node* target) const {
    const Track* track = _state->find(target);
    return track && track->paused;
}

void ActionRunner::update(float seconds) {
    if (!ENGINE_CHECK(!_state->updating, "actions can't be updated from inside an action")) return;
    _state->updating = true;
    const std::size_t count = _state->tracks.size();
    for (std::size_t i = 0; i < count; ++i) {
        Track& track = *_state->tracks[i];
        if (!track.paused || !track.target) _state->step(track, seconds);
    }
    _state->updating = false;
    if (_state->gaps) _state->closeGaps();
}

}  // namespace engine
