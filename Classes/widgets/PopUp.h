#pragma once

#include "Classes/widgets/Common.h"

// A box over the whole scene, from a layout whose root is of its class. Nothing beneath it gets touches. A layout that
// can't be read opens nothing.
//     PopUp::open<FriendChoice>("FriendChoice.ccbi", [&](FriendChoice& choice) { choice.setFriend(entry); });
class PopUp : public ColorLayer {
public:
    template <class T, class F>
    static Ref<T> open(const std::string& layout, F&& prepare) {
        const auto box = cast<T>(load(layout));
        if (!box) return nullptr;
        prepare(*box);
        static_cast<PopUp&>(*box).show();
        return box;
    }
    template <class T>
    static Ref<T> open(const std::string& layout) {
        return open<T>(layout, [](T&) {});
    }

    using ColorLayer::init;
    bool init() override;
    // Takes "close:"; a subclass adds its own and calls this one.
    void bind(Binder& layout) override;
    bool touchBegan(const Touch&) override { return isVisible(); }
    bool gathersTouches() const override { return true; }

    // Plays "close", where the layout has it, and goes.
    void close();
    bool isClosing() const { return _isClosing; }

private:
    static Ref<Node> load(const std::string& layout);
    void show();
    void closed() { removeFromParent(); }
    bool _isClosing = false;
};
