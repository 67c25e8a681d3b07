#pragma once

#include "Classes/object/Social.h"
#include "Classes/widgets/RecordList.h"

// A line of the chat. A long one takes more room.
class TalkCell : public RecordRow<gameobject::TalkMessage> {
public:
    static Ref<TalkCell> create() { return make<TalkCell>(); }
    static float heightFor(const gameobject::TalkMessage& line);
    void bind(Binder& layout) override;
    void onInit(gameobject::TalkMessage* line) override;

private:
    Ref<Label> _userName, _msgBody, _sendTime;
    Ref<NineSlice> _back;
    Ref<Node> _text;
};
