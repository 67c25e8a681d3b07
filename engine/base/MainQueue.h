#pragma once

#include <functional>

namespace engine {

// Work from any thread for the main thread: run in the order given, at the latest in the next frame.
void onMainThread(std::function<void()> work);
// Called by the frame loop. Work that arrives meanwhile waits for the next frame.
void runMainThreadWork();

}  // namespace engine
