#include "Classes/ui/store/StoreHeroCardAniTenView.h"

#include "Classes/widgets/GameSceneControl.h"

void StoreHeroCardAniTenView::bind(Binder& layout) {
    layout.member("_spriteNode", _spriteNode).member("_shade", _shade);
    layout.member("_menu", _menu).member("_ensureBtn", _ensureBtn);
    layout.handler("doClose:", &StoreHeroCardAniTenView::close)
        .handler("doDetail:", &StoreHeroCardAniTenView::doDetail);
}

void StoreHeroCardAniTenView::onEnter() {
    constexpr float darkness = 0.5f;
    HomePopUp::onEnter();
    scheduleOnce(&StoreHeroCardAniTenView::showNext, darkness);
}

bool StoreHeroCardAniTenView::touchBegan(const Touch& touch) {
    if (!HomePopUp::touchBegan(touch)) return false;
    if (!_menu->isVisible()) showNext(0);
    return true;
}

void StoreHeroCardAniTenView::showNext(float) {
    constexpr float secondsEach = 1.6f;
    unschedule(&StoreHeroCardAniTenView::showNext);
    if (_shown > 0) _spriteNode[_shown - 1]->stepBack();
    if (_shown == std::min(_heroes.size(), _spriteNode.size())) {
        _shade->setVisible(false);
        _menu->setVisible(true);
        return runSequence(this, "end");
    }
    _spriteNode[_shown]->appear(*_heroes[_shown]);
    ++_shown;
    GameSceneControl::getInstance().playEffect("getpiece.mp3");
    scheduleOnce(&StoreHeroCardAniTenView::showNext, secondsEach);
}

void StoreHeroCardAniTenView::doDetail() {
    GameSceneControl::getInstance().openCardInfo(_heroes);
    close();
}
