#include "Classes/ui/talk/TalkCell.h"

using gameobject::TalkMessage;

float TalkCell::heightFor(const TalkMessage& line) {
    constexpr std::size_t shortText = 40;  // in bytes: thirteen Chinese characters
    return line.getMsg().size() <= shortText ? 65 : 100;
}

void TalkCell::bind(Binder& layout) {
    layout.member("_userName", _userName).member("_msgBody", _msgBody).member("_sendTime", _sendTime);
    layout.member("_back", _back).member("_text", _text);
}

void TalkCell::onInit(TalkMessage* line) {
    constexpr float aroundText = 35;
    const float height = heightFor(*line), growth = height - contentSize().height;
    _userName->setText(line->getSrcName());
    _msgBody->setRoom(
        {_msgBody->dimensions().width, height - aroundText});  // wide letters take more lines than Chinese
    _msgBody->setText(line->getMsg());
    _sendTime->setText(util::Tool::longToTime(line->getTime()));
    setContentSize({contentSize().width, height});
    _back->setHeight(_back->contentSize().height + growth);
    _text->setY(_text->position().y + growth);
}
