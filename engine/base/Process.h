#pragma once

namespace engine {

// Ends the program at once, whatever other threads do or wait for: nothing is torn down under their hands. What was
// printed is written out.
[[noreturn]] void endProcess(int status);

}  // namespace engine
