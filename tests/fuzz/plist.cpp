/*
 * Parses the input as a property list and reads each value in it as every kind, fitting or not.
 */
#include "engine/base/Plist.h"

namespace {

// Every way of reading, on every value.
double visit(const engine::Plist& value) {
    double sum = value.integer() + value.real() + value.boolean() + double(value.text().size());
    for (const auto& item : value.items()) sum += visit(item);
    // The lookup by name is tried as well, with an "x" that the member may lack.
    for (const auto& [name, member] : value.members()) sum += visit(member) + visit(value[name]["x"]);
    return sum;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const auto root = engine::Plist::parse({reinterpret_cast<const char*>(bytes), size});
    if (root) visit(*root);
    return 0;
}
