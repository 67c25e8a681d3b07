#include "Classes/ui/formation2/FormationItem.h"

namespace {
constexpr float secondsEach = 0.1f;
}

void FormationItem::bind(Binder& layout) {
    layout.member("_elementItem", _elementItem).member("_nameLabel", _nameLabel).member("_cellSprite", _cellSprite);
    layout.member("_cellSpriteNo", _cellSpriteNo).member("_cellglow", _cellglow).member("_cellSelect", _cellSelect);
    layout.member("_celldiSprite", _celldiSprite).member("_element", _element).member("_cellUpSprite", _cellUpSprite);
}

void FormationItem::onInit(gameobject::Tactics* formation) {
    const int id = std::max(formation->getID(), 1);
    const bool learned = formation->getLearn();
    _nameLabel->setText(formation->getName());
    _elementItem->setFrameName(format("nature_%d.png", id));
    _cellSprite->setFrameName(format("formation_cell_%d.png", id));
    for (const auto& picture : _cellUpSprite) picture->setFrameName(format("formation_cell_%d.png", id));
    _cellSpriteNo->setFrameName(format("formation_cellNo_%d.png", id));
    _cellglow->setFrameName(format("formation_cellglow_%d.png", id));
    _celldiSprite->setFrameName(learned ? "formation_celldiban_36.png" : "formation_celldiban_00.png");
    _cellSprite->setVisible(learned);
    _cellSpriteNo->setVisible(!learned);
    unselect();
}

void FormationItem::select() {
    playflash();
    _cellSelect->setVisible(true);
}

void FormationItem::unselect() {
    _element->stopActions();
    _element->setVisible(false);
    _cellSelect->setVisible(false);
}

// The formation's element lights up once.
void FormationItem::playflash() {
    const auto frames = FrameCache::framesOf(format("element%d.plist", std::max(record()->getID(), 1)));
    _element->stopActions();
    _element->setVisible(!frames.empty());
    if (!frames.empty()) _element->run(sequence({play({frames, secondsEach}), call(this, &FormationItem::flashed)}));
}

void FormationItem::flashed() {
    _element->setVisible(false);
}
