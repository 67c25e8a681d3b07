#pragma once

namespace engine {

// Ends the program at once, whatever other threads do or wait for: nothing is torn down under their hands. What was
// printed is written out.
[[noreturn]] void endProcess(int status);

// For sanitized builds: this process ends without a search for leaks. The checker crashes now and then on the threads of
// the drawing driver, after the test itself has passed.
void skipLeakCheck();

}  // namespace engine
