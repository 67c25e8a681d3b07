#include "engine/layout/Binder.h"

#include "engine/base/Log.h"

namespace engine {

bool Binder::offer(const std::string& name, Node* node) const {
    const auto found = _members.find(name);
    if (found == _members.end()) return false;
    ENGINE_CHECK(found->second.take(node), nullptr);
    return true;
}

void Binder::fillGaps(const std::function<void(const std::string&)>& complain) const {
    for (const auto& [name, member] : _members)
        if (member.fill && member.fill()) complain(name);
}

}  // namespace engine
