#include "Classes/ui/practice/BaokuView.h"

#include "Classes/data/TreasureHouse.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/Alert.h"

void BaokuView::bind(Binder& layout) {
    for (int i = 0; i < dungeonCount; ++i) layout.member("_Btn" + std::to_string(i + 1), _buttons[i]);
    layout.handler("openView1:", &BaokuView::openView<1>)
        .handler("openView2:", &BaokuView::openView<2>)
        .handler("openView3:", &BaokuView::openView<3>)
        .handler("openView4:", &BaokuView::openView<4>);
}

void BaokuView::shown() {
    reLoad();
}

void BaokuView::timeUpdate(float) {
    if (_clock.hasJumped()) renewed();
}

void BaokuView::renewed() {
    control::BaokuControl::shareBaokuControl().ask("equip.fightStatus");
}

// The dungeon under way is open, or any while another run is free.
void BaokuView::reLoad() {
    const int underWay = treasurehouse::dungeon();
    const bool free = underWay == 0 && player().getResidueNum() > 0;
    for (int i = 0; i < dungeonCount; ++i) _buttons[i]->setEnabled(free || underWay == i + 1);
    if (!isClosing()) showBottomBar(MainMenuLayer::getInstance());
}

void BaokuView::showBottomBar(MainMenuLayer& bar) {
    const int free = player().getResidueNum();
    if (free > 0)
        bar.bottomTurn2Reset(this, &BaokuView::doResetOK, &BaokuView::back, format("今日免费重置次数剩余%d次", free));
    else
        bar.bottomTurn2Buy(this, &BaokuView::doBuyOK, &BaokuView::back, "今日免费重置次数为0，可花水晶购买次数");
}

// The server learns of the choice with its first battle.
template <int dungeon>
void BaokuView::openView() {
    player().setBaokuStatus(dungeon * treasurehouse::step + treasurehouse::cleared());
    HomeScene::getInstance()->openBaokuEctype();
}

void BaokuView::doResetOK() {
    Alert::ask("是否确定重置副本?", {this, &BaokuView::sendResetOrBuy});
}

void BaokuView::doBuyOK() {
    const int price = rules::treasureHouseRun(player().getBuyFightNum());
    Alert::ask(format("今日免费重置次数以耗尽，是否花%d水晶购买?", price), {this, &BaokuView::sendResetOrBuy});
}

void BaokuView::sendResetOrBuy() {
    control::BaokuControl::shareBaokuControl().send("equip.reset");
}

void BaokuView::back() {
    HomeScene::getInstance()->openPracticeView();
}
