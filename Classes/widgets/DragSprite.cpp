#include "Classes/widgets/DragSprite.h"

namespace {
constexpr Size cellSize{175, 175};
constexpr Vec2 figurePlace{87, 87};
constexpr int above = 100;  // whatever stands in the grid, as long as it is dragged
}  // namespace

bool DragSprite::init() {
    if (!Sprite::init()) return false;
    setAnchor({0.5f, 0.1f});  // near the figure's feet
    return true;
}

void DragSprite::setAnimationSprite(Ref<Node> figure) {
    removeAll(false);  // two cells may exchange their figures
    setContentSize(cellSize);
    _figure = std::move(figure);
    if (!_figure) return;
    _hasDrag = true;
    _figure->removeFromParent(false);
    _figure->setPosition(figurePlace);
    add(_figure);
}

Rect DragSprite::rect() const {
    const Size size = contentSize();
    return {position().x - size.width * anchor().x, position().y - size.height * anchor().y, size.width, size.height};
}

bool DragSprite::isTouchInside(const Touch& touch) const {
    return _figure && covers(touch.location);
}

void DragSprite::onEnter() {
    Sprite::onEnter();
    Stage::get().touches().add(this, 0, true);
}

void DragSprite::onExit() {
    Stage::get().touches().remove(this);
    putDown();
    Sprite::onExit();
}

bool DragSprite::touchBegan(const Touch& touch) {
    if (parent() && !parent()->isVisibleWithAncestors()) return false;
    if (_isDragged || !isTouchInside(touch)) return false;
    _origin = position();
    setZ(z() + above);
    return _isDragged = true;
}

void DragSprite::touchMoved(const Touch& touch) {
    setPosition(position() + touch.delta());
}

void DragSprite::touchEnded(const Touch& touch) {
    putDown();
    if (_userHero && isTouchInside(touch))
        _consume(this);
    else
        backOriginPlace();
}

void DragSprite::touchCancelled(const Touch&) {
    putDown();
    backOriginPlace();
}

void DragSprite::putDown() {
    if (std::exchange(_isDragged, false)) setZ(z() - above);
}
