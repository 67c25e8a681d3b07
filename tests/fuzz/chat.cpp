/*
 * Compares what a frame reader yields from a whole input with what it yields from pieces of three
 * bytes.
 */
#include "Classes/net/ChatMessages.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const std::string_view input(reinterpret_cast<const char*>(bytes), size);
    // All at once and in pieces, the same must come out.
    std::string results[2];
    // With 10 bytes the steps are 11 and 3: one piece of 10, then pieces of 3, 3, 3 and 1.
    for (const std::size_t step : {size + 1, std::size_t(3)}) {
        chat::FrameReader reader;
        std::string& result = results[step == 3];
        for (std::size_t at = 0; at < size; at += step) {
            reader.add(input.substr(at, step));
            while (const auto message = reader.next()) {
                result += *message;
                const auto line = chat::WorldLine::read(*message);
                // Name and text are parts of the message, so together they cannot outgrow it.
                if (line && line->name.size() + line->text.size() > message->size()) std::abort();
            }
        }
    }
    if (results[0] != results[1]) std::abort();
    return 0;
}
