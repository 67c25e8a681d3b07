#include "Classes/ui/store/StoreHeroCardAniTenView.h"

#include "Classes/widgets/GameSceneControl.h"

void StoreHeroCardAniTenView::bind(Binder& layout) {
    layout.member("_spriteNode", _spriteNode).member("_stage", _stage);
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
    if (_shown == _heroes.size()) return showAll();
    _stage->show(*_heroes[_shown++]);
    runSequence(_stage.get(), "begin");
    GameSceneControl::getInstance().playEffect("getpiece.mp3");
    scheduleOnce(&StoreHeroCardAniTenView::showNext, secondsEach);
}

void StoreHeroCardAniTenView::showAll() {
    for (std::size_t i = 0; i < std::min(_heroes.size(), _spriteNode.size()); ++i) _spriteNode[i]->show(*_heroes[i]);
    _stage->setVisible(false);
    _menu->setVisible(true);
    runSequence(this, "end");
}

void StoreHeroCardAniTenView::doDetail() {
    GameSceneControl::getInstance().openCardInfo(_heroes);
    close();
}
