#pragma once

#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/RecordList.h"

// The world chat: a panel at the left edge of the home scene, of which only the handle shows until it is pulled out.
class TalkSystem : public HomeScreen {
public:
    static Ref<TalkSystem> create() { return createWithInit<TalkSystem>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onEnter() override;
    void timeUpdate(float) override { chcek(); }
    bool touchBegan(const Touch& touch) override;

    void openTalk();

private:
    void closeTalk();
    void sendMessage();
    void loadView();
    void chcek();

    Ref<Layer> _kuang;
    Ref<RecordList> _scrollView;
    Ref<EditBox> _editBox;
    Ref<MenuItem> _sendMenu;
    Ref<Label> _interval;
    bool _isOpen = false;
};

// The panel itself: nothing beneath it gets touches.
class TalkPanel : public Layer {
public:
    static Ref<TalkPanel> create() { return createWithInit<TalkPanel>(); }
    bool touchBegan(const Touch& touch) override { return isVisibleWithAncestors() && covers(touch.location); }
    bool gathersTouches() const override { return true; }
};
