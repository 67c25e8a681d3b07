// Actions on sprites and progress bars.
#include "engine/scene/Action.h"
#include "engine/scene/Sprite.h"

namespace engine {

namespace {

class Progress : public Action {
public:
    Progress(float seconds, std::optional<float> from, float to) : Action(seconds), _asked(from), _to(to) {}
    void start(Node* target) override {
        Action::start(target);
        _bar = dynamic_cast<ProgressBar*>(target);
        _from = _asked.value_or(_bar ? _bar->percent() : 0);
        if (_bar && _asked) _bar->setPercent(_from);
    }
    void update(float progress) override {
        if (ProgressBar* bar = _bar.get()) bar->setPercent(progress >= 1 ? _to : _from + (_to - _from) * progress);
    }
    Ref<Action> copy() const override { return make<Progress>(duration(), _asked, _to); }
    Ref<Action> reverse() const override { return _asked ? make<Progress>(duration(), _to, *_asked) : copy(); }

private:
    std::optional<float> _asked;
    float _from = 0;
    float _to;
    Weak<ProgressBar> _bar;
};

class Pictures : public Action {
public:
    explicit Pictures(PictureSequence pictures)
        : Action(pictures.secondsEach * static_cast<float>(pictures.frames.size())), _pictures(std::move(pictures)) {}
    void start(Node* target) override {
        Action::start(target);
        _sprite = dynamic_cast<Sprite*>(target);
        _before = _sprite && _pictures.restore ? _sprite->frame() : nullptr;
        _shown = none;
        if (duration() > 0) update(0);
    }
    void update(float progress) override {
        const auto count = _pictures.frames.size();
        const Ref<Sprite> sprite = _sprite.lock();
        if (!sprite || count == 0) return;
        // The slack makes up for frame times that add up to just below a border.
        const auto index = std::min(static_cast<std::size_t>(progress * static_cast<float>(count) + 1e-3f), count - 1);
        if (std::exchange(_shown, index) != index) sprite->setFrame(_pictures.frames[index]);
    }
    void stop() override {
        const Ref<Sprite> sprite = _sprite.lock();
        const Ref<SpriteFrame> before = std::exchange(_before, nullptr);
        if (sprite && before) sprite->setFrame(before);
    }
    Ref<Action> copy() const override { return make<Pictures>(_pictures); }
    Ref<Action> reverse() const override {
        PictureSequence reversed = _pictures;
        std::reverse(reversed.frames.begin(), reversed.frames.end());
        return make<Pictures>(std::move(reversed));
    }

private:
    static constexpr auto none = static_cast<std::size_t>(-1);
    PictureSequence _pictures;
    std::size_t _shown = none;
    Weak<Sprite> _sprite;
    Ref<SpriteFrame> _before;
};

}  // namespace

Ref<Action> progressTo(float seconds, float percent) {
    return make<Progress>(seconds, std::nullopt, percent);
}
Ref<Action> progressFromTo(float seconds, float from, float to) {
    return make<Progress>(seconds, from, to);
}
Ref<Action> play(PictureSequence pictures) {
    return make<Pictures>(std::move(pictures));
}

}  // namespace engine
