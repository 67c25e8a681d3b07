#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Classes/util/Tool.h"

namespace fs = std::filesystem;

// Whatever an archive holds, nothing is written beside the folder, and after a failure nothing in it either.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static const fs::path place = fs::temp_directory_path() / ("fuzz-archive-" + std::to_string(getpid()));
    const fs::path folder = place / "folder", zip = place / "archive.zip";
    fs::create_directories(folder);
    std::ofstream(zip, std::ios::binary).write(reinterpret_cast<const char*>(bytes), std::streamsize(size));
    const bool unpacked = util::Tool::unCompress(zip, folder.string() + "/");
    const auto count = std::distance(fs::directory_iterator(place), fs::directory_iterator());
    if (count != 1 || (!unpacked && !fs::is_empty(folder))) std::abort();
    fs::remove_all(place);
    return 0;
}
