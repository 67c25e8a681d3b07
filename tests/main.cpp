#include <unistd.h>

#include <filesystem>

#include "engine/base/Files.h"

#ifdef __SANITIZE_ADDRESS__
// What system libraries keep until the process ends.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libSDL2\n";
}
extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}
#endif

// Each test program writes into a folder of its own, never into the player's.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    const auto folder = std::filesystem::temp_directory_path() / ("heroes-test-" + std::to_string(getpid()));
    engine::Files::setWritableFolder(folder.string());
    const int result = RUN_ALL_TESTS();
    std::error_code error;
    std::filesystem::remove_all(folder, error);
    return result;
}
