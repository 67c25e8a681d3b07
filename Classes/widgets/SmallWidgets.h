#pragma once

#include "Classes/data/Soul.h"
#include "Classes/data/UserHero.h"
#include "Classes/widgets/PopLayerManager.h"

// Counts a label's number from one value to another.
class LabelChange : public Action {
public:
    static Ref<LabelChange> create(float seconds, int from, int to) { return make<LabelChange>(seconds, from, to); }

    void start(Node* target) override;
    void update(float progress) override;
    Ref<Action> copy() const override { return create(duration(), _from, _to); }
    Ref<Action> reverse() const override { return create(duration(), _to, _from); }

private:
    friend Ref<LabelChange> engine::make<LabelChange>(float&, int&, int&);
    LabelChange(float seconds, int from, int to) : Action(seconds), _from(from), _to(to) {}
    int _from, _to;
};

// Slides up out of its place and down again, each time it is told to.
class HiddenSprite : public Sprite {
public:
    static Ref<HiddenSprite> create() { return createWithInit<HiddenSprite>(); }
    void setIsHidden(bool hidden) { _isHidden = hidden; }
    bool getIsHidden() const { return _isHidden; }
    void doAction();  // does nothing while it still moves

private:
    bool _isHidden = false;
};

// A hero's head with a frame and, for souls, their number.
class IconSprite : public Sprite {
public:
    static Ref<IconSprite> create() { return createWithInit<IconSprite>(); }
    bool init() override;

    void initIconWithUsrHero(const gameobject::UserHero* hero);
    void initIconWithCardSoul(const gameobject::CardSoul* soul);
    Label* getCount() const { return _count.get(); }
    void setCount(Ref<Label> count) { _count = std::move(count); }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    void showHead(const gameobject::Hero* hero);
    Ref<Label> _count;
};

// A tooltip that brings a dark box with a text. It shows neither: the box stands in no scene, and the text stays empty.
class NewPopLayer : public PopLayer {
public:
    static Ref<NewPopLayer> create() { return createWithInit<NewPopLayer>(); }
    void InitPopContent();
    void setString(const std::string&) {}

private:
    Ref<ColorLayer> _background;
    Ref<Label> _text;
};
