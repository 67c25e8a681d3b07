#pragma once

#include <optional>

#include "engine/scene/Label.h"
#include "engine/scene/Layer.h"

namespace engine {

// A button with a title and a stretched background for each state. A state without its own uses the normal one.
class ControlButton : public Layer {
public:
    enum State { normal = 1, highlighted = 2, disabled = 4 };
    using Handler = Callback<void(Node*)>;

    static Ref<ControlButton> create(Ref<Label> title = nullptr, Ref<NineSlice> background = nullptr);
    bool init() override;

    void setTitle(const std::string& title, State state);
    void setTitleLabel(Ref<Label> label, State state);
    Label* titleLabel(State state) const;
    void setTitleColor(Color color, State state);
    virtual void setTitleFont(const std::string& font, State state);
    virtual void setTitleSize(float size, State state);
    void setBackground(Ref<NineSlice> background, State state);
    void setBackgroundFrame(Ref<SpriteFrame> frame, State state);

    void setHandler(Handler handler) { _handler = std::move(handler); }
    const Handler& handler() const { return _handler; }
    void setEnabled(bool enabled);
    bool isEnabled() const { return _enabled; }
    State state() const;

    void setContentSize(Size size) override;
    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    void onExit() override;

protected:
    // The label for a state that has none yet.
    virtual Ref<Label> makeTitleLabel();

private:
    // What a state's label has been given for itself; the rest follows the normal one.
    enum Own : unsigned { text = 1, font = 2, size = 4, color = 8, all = 15 };
    struct Look {
        Ref<Label> title;
        Ref<NineSlice> background;
        unsigned own = 0;
    };
    Look& look(State state);
    const Look& look(State state) const { return const_cast<ControlButton*>(this)->look(state); }
    Label& ownTitle(State state, Own what);
    void showState();
    void press(bool pressed);

    Look _looks[3];
    Handler _handler;
    std::optional<int> _finger;
    bool _enabled = true;
    bool _pressed = false;
};

}  // namespace engine
