#include "engine/base/MainQueue.h"

#include <mutex>
#include <utility>
#include <vector>

namespace engine {

namespace {

struct Queue {
    std::mutex mutex;
    std::vector<std::function<void()>> waiting;
    std::vector<std::function<void()>> spare;  // keeps its memory from frame to frame
};

// Never destroyed: detached threads may hand over work while the process ends.
Queue& queue() {
    static auto& queue = *new Queue;
    return queue;
}

}  // namespace

void onMainThread(std::function<void()> work) {
    if (!work) return;
    const std::lock_guard lock(queue().mutex);
    queue().waiting.push_back(std::move(work));
}

void runMainThreadWork() {
    std::vector<std::function<void()>> work = std::move(queue().spare);
    {
        const std::lock_guard lock(queue().mutex);
        work.swap(queue().waiting);
    }
    for (auto& item : work) {
        item();
        item = nullptr;  // what it holds goes in the order of the work
    }
    work.clear();
    queue().spare = std::move(work);
}

}  // namespace engine
