/*
 * Reads every value of the parsed input in each way the helpers offer, whether or not its kind
 * fits, then checks that the document survives writing.
 */
#include "engine/base/Json.h"

namespace json = engine::json;

namespace {

void visit(const Json::Value& value) {
    json::integer(value);
    json::real(value);
    json::text(value);
    json::looseInteger(value);
    json::looseText(value);
    json::nested(value);
    if (value.isObject()) {
        for (const auto& name : value.getMemberNames()) visit(json::member(value, name));
    }
    // Goes one past the end on purpose: an array of 3 is also asked for element 3, an empty one
    // for element 0.
    for (std::size_t i = 0; value.isArray() && i <= value.size(); ++i) visit(json::element(value, i));
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const auto value = json::parse({reinterpret_cast<const char*>(bytes), size});
    if (!value) return 0;
    visit(*value);
    // What was read can be written and read again.
    if (!json::parse(json::write(*value))) std::abort();
    return 0;
}
