#include "Classes/ui/practice/PracticeView.h"

#include "Classes/control/PVPControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/main/HomeScene.h"

using namespace gameobject;

void PracticeView::bind(Binder& layout) {
    layout.member("_menu", _menu).member("_pvpBtn", _pvpBtn).member("_towerBtn", _towerBtn).member("_seaBtn", _seaBtn);
    layout.member("_baokuBtn", _baokuBtn).member("_welkinBtn", _welkinBtn).member("_pvpLabel", _pvpLabel);
    layout.member("_towerLabel", _towerLabel).member("_seaLabel", _seaLabel).member("_baokuLabel", _baokuLabel);
    layout.member("_welkinLabel", _welkinLabel);
    layout.handler("openPVPView:", &PracticeView::openPVPView)
        .handler("openTowerView:", &PracticeView::openTowerView)
        .handler("openSeaView:", &PracticeView::openSeaView)
        .handler("openBaokuView:", &PracticeView::openBaokuView)
        .handler("openWelkinView:", &PracticeView::openWelkinView);
}

void PracticeView::shown() {
    lock(lm_DouFa, *_pvpBtn, *_pvpLabel);
    lock(lm_PaTa, *_towerBtn, *_towerLabel);
    lock(lm_Sea, *_seaBtn, *_seaLabel);
    lock(lm_BaoKu, *_baokuBtn, *_baokuLabel);
    lock(lm_Welkin, *_welkinBtn, *_welkinLabel);
}

// A feature that the table doesn't know is open.
void PracticeView::lock(LockMenuType type, MenuItem& button, Label& text) const {
    const LockInfo* info = util::tables().getLockInfo(type);
    const bool open = !info || player().getLevel() >= info->getLevel();
    button.setEnabled(open);
    text.setVisible(!open);
    if (info) text.setText(format("%d级开启", info->getLevel()));
}

void PracticeView::openPVPView() {
    HomeScene::getInstance()->await(HomeSlot::pvpView);
    control::PVPControl::sharePVPControl().ask("oppose.getInfo");
}

void PracticeView::openTowerView() {
    HomeScene::getInstance()->openTowerView();
}

void PracticeView::openSeaView() {
    HomeScene::getInstance()->openSeaView();
}

void PracticeView::openBaokuView() {
    HomeScene::getInstance()->askForBaokuView();
}

void PracticeView::openWelkinView() {
    HomeScene::getInstance()->openWelkinView();
}
