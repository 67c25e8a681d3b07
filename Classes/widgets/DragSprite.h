#pragma once

#include "Classes/data/UserHero.h"
#include "Classes/widgets/Common.h"

// A cell that holds a hero's figure and follows the finger. What a drop means is the screen's business.
class DragSprite : public Sprite {
public:
    using Consume = Callback<void(DragSprite*)>;

    static Ref<DragSprite> create() { return createWithInit<DragSprite>(); }
    bool init() override;

    // Takes the figure from wherever it stands; its animations go on. Null empties the cell.
    void setAnimationSprite(Ref<Node> figure);
    Node* getAnimationSprite() const { return _figure.get(); }
    void setUserHero(gameobject::UserHero* hero) { _userHero = hero; }
    gameobject::UserHero* getUserHero() const { return _userHero.get(); }
    // Set by the first figure, and stays.
    void setHasDrag(bool hasDrag) { _hasDrag = hasDrag; }
    bool getHasDrag() const { return _hasDrag; }

    // Called when the player lets a hero go; it calls backOriginPlace() or moves the sprite.
    void setDragWithTarget(Consume consume) { _consume = std::move(consume); }
    template <class T, class M>
    void setDragWithTarget(T* target, M method) {
        setDragWithTarget({target, method});
    }
    // To where the last drag began.
    void backOriginPlace() { setPosition(_origin); }
    Rect rect() const;
    bool isTouchInside(const Touch& touch) const;

    void onEnter() override;
    void onExit() override;
    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override;

private:
    void putDown();

    Vec2 _origin;
    Ref<Node> _figure;
    Weak<gameobject::UserHero> _userHero;
    Consume _consume;
    bool _hasDrag = false;
    bool _isDragged = false;  // by one finger; others don't count
};
