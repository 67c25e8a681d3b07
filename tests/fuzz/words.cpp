#include "Classes/util/Filter.h"
#include "tests/fuzz/InputFile.h"

// The chat's forbidden words come with the tables, and players write what they like: the input's first line is said,
// the rest are the words. The list itself is full of them.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static InputFile file("filter.txt");
    static FILE* const silent = std::freopen("/dev/null", "w", stdout);  // the filter tells what it finds
    (void)silent;
    const std::string input(reinterpret_cast<const char*>(bytes), size);
    const std::size_t end = std::min(input.find('\n'), size), words = std::min(end + 1, size);
    util::Filter filter;
    filter.load(file.write(std::string_view(input).substr(words)));
    for (std::string text : {input.substr(0, end), input.substr(words)}) {
        const std::size_t before = text.size();
        filter.censor(text);
        if (text.size() > before) std::abort();
    }
    return 0;
}
