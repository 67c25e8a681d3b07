#include "Classes/widgets/HeroCardDestinyIcon.h"

void HeroCardDestinyIcon::bind(Binder& layout) {
    layout.member("_sprite", _sprite).member("_showkuang", _showkuang).member("_showLV", _showLV);
    layout.member("_seleted", _seleted).member("_destinyName", _destinyName).member("_destinyLV", _destinyLV);
}

void HeroCardDestinyIcon::show(gameobject::UserDestiny* destiny) {
    setUserDestiny(destiny);
    setVisible(true);
    loadData();
}

void HeroCardDestinyIcon::show(const gameobject::Destiny* kind) {
    setDestiny(kind);
    setVisible(true);
    loadData();
}

void HeroCardDestinyIcon::loadData() {
    const gameobject::Destiny* destiny = _UserDestiny ? _UserDestiny->getDestiny().get() : _Destiny.get();
    if (!destiny) return;
    showPicture(format("destiny_%d.plist", destiny->getResource()));
    _showLV->setFrameName(format("hmi_icon_ring_%d_1.png", destiny->getQuality()));
    _showkuang->setFrameName(format("hmi_icon_ring_%d_2.png", destiny->getQuality()));
    _destinyLV->setText(std::to_string(destiny->getLevel()));
    _destinyName->setText(destiny->getName());
}

void HeroCardDestinyIcon::showPicture(const std::string& sheet) {
    constexpr float secondsEach = 0.125f;
    if (sheet == _sheet) return;
    _sheet = sheet;
    _held = FrameCache::holdSheet(sheet);
    const auto frames = FrameCache::framesOf(sheet);
    _sprite->stopActions();
    if (frames.empty()) return;
    _sprite->initWithFrame(frames.front());
    _sprite->run(repeatForever(play({frames, secondsEach, true})));
}

void HeroCardDestinyIcon::setVisibleType(int type) {
    if (type < 1 || type > 3) return;
    _showLV->setVisible(type == 2);
    _showkuang->setVisible(type != 2);
    _destinyName->setVisible(type != 3);
}
