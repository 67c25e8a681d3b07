#include <unistd.h>

#include <filesystem>

#include "engine/base/Files.h"

// Each test program writes into a folder of its own, never into the player's.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    std::filesystem::current_path(BUILD_FOLDER);
    const auto folder = std::filesystem::temp_directory_path() / ("heroes-test-" + std::to_string(getpid()));
    engine::Files::setWritableFolder(folder.string());
    const int result = RUN_ALL_TESTS();
    std::error_code error;
    std::filesystem::remove_all(folder, error);
    return result;
}
