#include "Classes/net/NetClient.h"
#include "engine/base/Json.h"
#include "server/Signature.h"

// What client and server sign must be the same, whatever stands in a reply.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const auto value = engine::json::parse({reinterpret_cast<const char*>(bytes), size});
    if (!value) return 0;
    std::string flat;
    NetClient::valueToChars(flat, *value);
    if (flat != server::flat(*value)) std::abort();
    return 0;
}
