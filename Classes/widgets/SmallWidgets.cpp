#include "Classes/widgets/SmallWidgets.h"

// ---- Counting label

void LabelChange::start(Node* target) {
    Action::start(target);
    update(0);
}

void LabelChange::update(float progress) {
    const float number = float(_from) + float(_to - _from) * progress;
    if (auto* label = dynamic_cast<Label*>(target())) label->setText(std::to_string(int(number)));
}

// ---- Sliding picture

void HiddenSprite::doAction() {
    constexpr float remains = 142;  // of the picture, in its place
    if (isRunningActions()) return;
    const float way = contentSize().height - remains;
    run(moveBy(1, {0, _isHidden ? -way : way}));
    _isHidden = !_isHidden;
}

// ---- Hero's head

bool IconSprite::init() {
    if (!Sprite::init()) return false;
    FrameCache::holdSheet("icon_head1.plist");
    FrameCache::holdSheet("icon_head2.plist");
    _count = Label::create({}, 15, "Helvetica");
    _count->setAnchor({0, 0});
    _count->setColor({0, 0, 0});
    add(_count);
    return true;
}

void IconSprite::showHead(const gameobject::Hero* hero) {
    const std::string name = format("head_%d.png", hero ? hero->getHeroIMGID() : 0);
    setFrameName(FrameCache::has(name) ? name : "head_0.png");
}

void IconSprite::initIconWithUsrHero(const gameobject::UserHero* hero) {
    showHead(hero->getHero().get());
    _count->setX(contentSize().width);
}

void IconSprite::initIconWithCardSoul(const gameobject::CardSoul* soul) {
    showHead(soul->getCard().get());
    _count->setText(std::to_string(soul->getCount()));
    _count->setX(contentSize().width - _count->contentSize().width);
}

void IconSprite::draw(Renderer& renderer, const Transform& toWorld) {
    Sprite::draw(renderer, toWorld);
    const Size size = contentSize();
    renderer.outline({0, 0, size.width, size.height}, toWorld, {});
}

// ---- Tooltip with a box

void NewPopLayer::InitPopContent() {
    const Size window = Stage::get().windowSize();
    _background = ColorLayer::create({0, 0, 0, 180}, {});
    _background->setIgnoreAnchor(false);
    _background->setAnchor({0.5f, 0.5f});
    _background->setPosition(window.width / 2, window.height / 2);
    _text = Label::create({}, 30);
    _background->add(_text);
}
