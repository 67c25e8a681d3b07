#include <cmath>

#include "engine/scene/Label.h"
#include "tests/fuzz/InputFile.h"

using namespace engine;

// A bitmap font, and texts in it: one of its usual letters, one of whatever stands in the file.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static InputFile file("input.fnt", {FUZZ_FOLDER "/corpus/image/"});
    const std::string_view input(reinterpret_cast<const char*>(bytes), size);
    file.write(input);
    for (const std::string& text : {std::string("012 345\n天\n"), std::string(input.substr(0, 500))}) {
        const Size shown = BitmapLabel::create(text, "input.fnt")->contentSize();
        if (!std::isfinite(shown.width) || !std::isfinite(shown.height) || shown.width < 0) std::abort();
    }
    return 0;
}
