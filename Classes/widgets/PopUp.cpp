#include "Classes/widgets/PopUp.h"

#include "Classes/widgets/Order.h"

bool PopUp::init() {
    if (!ColorLayer::init()) return false;
    setTouchPriority(order::menu, true);
    setTouchEnabled(true);
    return true;
}

void PopUp::bind(Binder& layout) {
    layout.handler("close:", &PopUp::close);
}

Ref<Node> PopUp::load(const std::string& layout) {
    return util::Tool::openCCB(layout);
}

void PopUp::show() {
    if (Scene* scene = Stage::get().sceneForBoxes()) scene->add(this, order::boxDepth);
}

void PopUp::close() {
    if (std::exchange(_isClosing, true)) return;
    SequencePlayer* player = SequencePlayer::of(this);
    if (!player || !player->has("close")) return closed();
    player->onEnd({this, &PopUp::closed});
    player->run("close");
}
