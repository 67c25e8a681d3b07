#include "Classes/ui/store/StoreHeroCardView.h"

#include "Classes/control/StoreControl.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"

using gameobject::DrawData;

void StoreHeroCardView::bind(Binder& layout) {
    layout.member("_normal_time", _normal_time).member("_specialTime", _specialTime);
    layout.member("_freeLuckyBTN1", _freeLuckyBTN1).member("_freeLuckyBTN2", _freeLuckyBTN2);
    layout.member("_freeLuckyBTN3", _freeLuckyBTN3);
    layout.member("_timesLayer", _timesLayer).member("_freeLayer", _freeLayer).member("_usedUp", _usedUp);
    layout.member("_prices", _prices);
    layout.handler("freeLuckyDraw1:", &StoreHeroCardView::freeLuckyDraw1)
        .handler("freeLuckyDraw2:", &StoreHeroCardView::freeLuckyDraw2)
        .handler("freeLuckyDraw3:", &StoreHeroCardView::freeLuckyDraw3);
}

void StoreHeroCardView::onLoaded() {
    showNumbers(_prices, std::array{rules::goldForDraw, rules::draw, rules::tenDraws});
}

void StoreHeroCardView::onEnter() {
    constexpr float tickSeconds = 1;
    Layer::onEnter();
    uptime(0);
    schedule(&StoreHeroCardView::uptime, tickSeconds);
}

void StoreHeroCardView::uptime(float) {
    const auto& draw = player().getStoreData()->drawData;
    if (!draw) return;
    const auto showClock = [this](std::size_t kind, Label& clock, int next) {
        const int left = std::max(next - util::Tool::currentTimeNow(), 0);
        clock.setText(util::Tool::countdown(left));
        if (kind < _timesLayer.size()) _timesLayer[kind]->setVisible(left > 0);
        if (kind < _freeLayer.size()) _freeLayer[kind]->setVisible(left == 0);
    };
    showClock(0, *_normal_time, draw->special);
    showClock(1, *_specialTime, draw->ultimate);
    const auto allow = [this](std::size_t stamp, MenuItem& button, bool isLeft) {
        button.setEnabled(isLeft);
        if (stamp < _usedUp.size()) _usedUp[stamp]->setVisible(!isLeft);
    };
    allow(0, *_freeLuckyBTN2, draw->getDrawTimes() < rules::drawsADay);
    allow(1, *_freeLuckyBTN3, draw->getTenDrawTimes() < rules::tenDrawsADay);
}

bool StoreHeroCardView::isFreeDraw(int index) const {
    return index >= 0 && index < int(_freeLayer.size()) && _freeLayer[std::size_t(index)]->isVisible();
}

// ---- Drawing

void StoreHeroCardView::freeLuckyDraw1() {
    if (!isFreeDraw(0) && player().getGold() < rules::goldForDraw) return Alert::tell("金币不足");
    control::StoreControl::shareStoreControl().buyStoreCard(DrawData::forGold);
}

void StoreHeroCardView::freeLuckyDraw2() {
    buy(DrawData::forCrystals, isFreeDraw(1) || player().getTreasure() >= rules::draw);
}

void StoreHeroCardView::freeLuckyDraw3() {
    buy(DrawData::tenAtOnce, player().getTreasure() >= rules::tenDraws);
}

void StoreHeroCardView::buy(int kind, bool canPay) {
    if (!canPay) return Alert::ask("您的水晶不足，请先充值", {this, &StoreHeroCardView::showRechargeView});
    control::StoreControl::shareStoreControl().buyStoreCard(kind);
}

void StoreHeroCardView::showRechargeView() {
    inHome<&HomeScene::openRecharge>();
}
