/*
 * Reads the input as a settings file, once as it is and once under a matching digest.
 */
#include "engine/base/Digest.h"
#include "engine/base/SettingsFile.h"

namespace settingsfile = engine::settingsfile;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const std::string_view input(reinterpret_cast<const char*>(bytes), size);
    settingsfile::read(input);
    // Past the digest, which keeps nearly everything else out.
    const std::string text(input.substr(std::min<std::size_t>(33, size)));
    // Of 40 bytes the last 7 are the text; 33 or fewer leave it empty.
    const auto values = settingsfile::read(engine::md5Text(text) + "\n" + text);
    if (values && settingsfile::read(settingsfile::write(*values)) != values) std::abort();
    return 0;
}
