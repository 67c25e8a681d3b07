#include "Classes/ui/login/NicknameLayer.h"

#include "Classes/control/LoginControl.h"
#include "Classes/data/RandTexts.h"
#include "Classes/widgets/ErrorAlert.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {
constexpr int firstHero = 1;
}

Ref<NicknameLayer> NicknameLayer::openIn(Node* parent) {
    const auto screen = util::Tool::openCCBAs<NicknameLayer>("quming.ccbi");
    if (!screen) return nullptr;
    const Size window = Stage::get().windowSize(), size = screen->contentSize();
    screen->setPosition((window.width - size.width) / 2, (window.height - size.height) / 2);
    parent->add(screen);
    return screen;
}

void NicknameLayer::bind(Binder& layout) {
    layout.member("_inputSprite", _inputSprite);
    layout.handler("doOKEvent:", &NicknameLayer::doOKEvent).handler("doRandEvent:", &NicknameLayer::doRandEvent);
}

void NicknameLayer::onEnter() {
    Layer::onEnter();
    if (_editBox || !_inputSprite) return;
    FrameCache::holdSheet("general1.plist");
    const Size size = _inputSprite->contentSize();
    _editBox = EditBox::create(size, NineSlice::create("login_textbox.png"));
    _editBox->setName("_editBox");
    _editBox->setFont("LouLiTi.ttf", 25);
    _editBox->setPlaceholder("您的昵称");
    _editBox->setPlaceholderColor({255, 127, 0});
    _editBox->setDelegate(this);
    _editBox->setPosition(_inputSprite->position() + Vec2{size.width / 2, size.height / 2});
    _inputSprite->parent()->add(_editBox);
}

void NicknameLayer::doOKEvent() {
    if (_editBox->isVisible() && !_editBox->text().empty()) createRole();
}

bool NicknameLayer::createRole() {
    ErrorAlert::closeAll();
    return control::LoginControl::shareLoginControl().send(
        "user.reg", {{"nickname", _editBox->text()},
                     {"hero_id", firstHero},
                     {"channelId", DataManager::shareDataManager().getChannelId()}});
}

void NicknameLayer::doRandEvent() {
    std::string name;
    if (auto* names = RandNameData::getInstance(); names && names->getRandName(name)) _editBox->setText(name);
}

// A refused name stays in its box, to be changed.
void NicknameLayer::showCreated() {
    _editBox->setVisible(false);
    SequencePlayer::of(this)->onEnd({this, &NicknameLayer::finishShowCreate});
    runSequence(this, "luzidonghua");
}

void NicknameLayer::finishShowCreate() {
    SequencePlayer::of(this)->onEnd({});
    GameSceneControl::getInstance().leaveFromFight();
}
