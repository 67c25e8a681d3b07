#pragma once

#include "Classes/control/ActivityControl.h"
#include "Classes/widgets/Common.h"

// What the player gets for friends who began with his gift code, in five stages.
class SystemInviteView : public Layer, public Shows<control::InviteScreen> {
public:
    static Ref<SystemInviteView> create() { return createWithInit<SystemInviteView>(); }
    void bind(Binder& layout) override;
    void onEnter() override;

    // ---- For the controller
    void onInit() override;

private:
    void getAward(Node* button);

    std::vector<Ref<Sprite>> _awardBack;
    std::vector<Ref<ImageItem>> _awardBtn;
};
