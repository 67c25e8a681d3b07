#include "engine/layout/Binder.h"

#include "engine/base/Log.h"

namespace engine {

void Binder::offer(const std::string& name, Node* node) const {
    const auto found = _members.find(name);
    // Names that nobody asked for are fine.
    if (found != _members.end()) ENGINE_CHECK(found->second(node), nullptr);
}

}  // namespace engine
