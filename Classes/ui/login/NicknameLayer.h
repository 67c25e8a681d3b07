#pragma once

#include "Classes/control/Screens.h"
#include "Classes/widgets/Common.h"

// A new player chooses his name after his first battle.
class NicknameLayer : public Layer, public EditDelegate, public Shows<control::NicknameScreen> {
public:
    static Ref<NicknameLayer> create() { return createWithInit<NicknameLayer>(); }
    // In the middle of the window.
    static Ref<NicknameLayer> openIn(Node* parent);

    void bind(Binder& layout) override;
    void onEnter() override;

    // Asks the server for the name in the box.
    bool createRole();
    void showCreated() override;

private:
    void doOKEvent();
    void doRandEvent();
    void finishShowCreate();

    Ref<Layer> _inputSprite;
    Ref<EditBox> _editBox;
};
