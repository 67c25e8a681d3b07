#pragma once

#include "Classes/widgets/Common.h"

// The choice among three roles. No screen leads to it: a new player begins with his first battle instead.
class LoginCreateLayer : public Layer {
public:
    static Ref<LoginCreateLayer> create() { return createWithInit<LoginCreateLayer>(); }
    void bind(Binder& layout) override;

    void begin();
    void selectRole(Node* sender);
    int getSelectedRole() const { return _selectedRole; }

private:
    std::vector<Ref<MenuItem>> _roles;
    int _selectedRole = 0;
};
