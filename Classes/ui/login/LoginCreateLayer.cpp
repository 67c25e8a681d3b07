#include "Classes/ui/login/LoginCreateLayer.h"

void LoginCreateLayer::bind(Binder& layout) {
    layout.member("role", _roles).handler("selectRole:", &LoginCreateLayer::selectRole);
}

void LoginCreateLayer::begin() {
    if (!_roles.empty()) selectRole(_roles.front().get());
}

// The chosen button is off, so that it shows as chosen.
void LoginCreateLayer::selectRole(Node* sender) {
    constexpr int roles = 3;
    const int index =
        int(std::ranges::find(_roles, sender, [](const auto& role) -> Node* { return role.get(); }) - _roles.begin());
    if (_selectedRole < int(_roles.size())) _roles[std::size_t(_selectedRole)]->setEnabled(true);
    if (index >= roles || index >= int(_roles.size())) return;
    stopActions();
    _roles[std::size_t(index)]->setEnabled(false);
    _selectedRole = index;
    runSequence(this, format("select%d", index));
}
