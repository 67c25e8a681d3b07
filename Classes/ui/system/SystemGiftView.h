#pragma once

#include "Classes/control/ActivityControl.h"
#include "Classes/widgets/Common.h"

// Takes a gift code, and shows the player's own, for those who begin because of him.
class SystemGiftView : public Layer, public Shows<control::GiftScreen> {
public:
    static Ref<SystemGiftView> create() { return createWithInit<SystemGiftView>(); }
    void bind(Binder& layout) override;
    void onEnter() override;

    // ---- For the controller
    void reflashCode(const std::string& code, bool store) override;

private:
    void getAward();
    void openInviteView();

    Ref<EditBox> _inputLayer;
    Ref<Label> _mycode;
};
