#pragma once

#include <optional>

#include "engine/scene/Label.h"
#include "engine/scene/Layer.h"

namespace engine {

class EditBox;

class EditDelegate {
public:
    virtual void editingBegan(EditBox*) {}
    virtual void editingEnded(EditBox*) {}
    virtual void textChanged(EditBox*, const std::string&) {}
    virtual void returnPressed(EditBox*) {}

protected:
    ~EditDelegate() = default;
};

// A line of text that the player types, through the system's input method. One is edited at a time.
class EditBox : public Layer {
public:
    static Ref<EditBox> create(Size size = {}, Ref<NineSlice> background = nullptr);
    bool init() override;

    void setBackground(Ref<NineSlice> background);
    // A text set by code stays whole; the limit holds for typing.
    void setText(const std::string& text);
    const std::string& text() const { return _text; }
    // What stands there to be read: a password is dots.
    std::string shownText() const;
    void setMaxLength(int characters) { _maxLength = characters; }  // 0: none
    void setFont(const std::string& font, float size);
    void setPlaceholder(const std::string& text);
    void setPlaceholderFont(const std::string& font, float size);
    void setPlaceholderColor(Color color);
    void setPassword(bool password);
    template <class T>
    void setDelegate(T* delegate) {
        _delegateOwner = delegate;
        _delegate = delegate;
    }
    void setDelegate(std::nullptr_t) { _delegateOwner = nullptr; }

    void beginEditing();
    void endEditing();
    bool isEditing() const { return current() == this; }
    static EditBox* current();

    // What the input method sends; tests type through the same calls.
    void type(const std::string& text);
    void compose(const std::string& unfinished);
    void eraseLast();
    void pressReturn();

    void setContentSize(Size size) override;
    void setVisible(bool visible) override;
    void onExit() override;
    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;

private:
    template <class... A>
    void tell(void (EditDelegate::*what)(EditBox*, A...), std::type_identity_t<A>... arguments);
    void show();
    void tick(float seconds);
    void changeTo(std::string text);

    Ref<NineSlice> _background;
    Ref<Label> _label;
    Ref<Label> _placeholder;
    Ref<ColorLayer> _caret;
    std::string _text;
    std::string _unfinished;
    Weak<Object> _delegateOwner;
    EditDelegate* _delegate = nullptr;
    Ref<Node> _elsewhere;  // hears taps beside the box
    std::optional<int> _finger;
    float _blink = 0;
    int _maxLength = 0;
    bool _password = false;
};

}  // namespace engine
