#include "Classes/ui/activity/ActivityBoxes.h"

#include "Classes/control/ActivityControl.h"
#include "Classes/object/Rules.h"
#include "Classes/widgets/Alert.h"

using control::ActivityControl;

void ActivityBoxes::bind(Binder& layout) {
    layout.member("_box_btns", _box_btns).member("_activity_boxs", _activity_boxs);
    layout.member("_boxtimeLabel", _boxtimeLabel).member("_price", _price);
    layout.handler("getBoxAward:", &ActivityBoxes::getBoxAward).handler("doBoxrefresh:", &ActivityBoxes::doBoxrefresh);
}

void ActivityBoxes::refresh() {
    _price->setText(std::to_string(rules::newBoxes));
    const int opened = player().getBoxNum();
    for (int i = 0; i < int(_box_btns.size()); ++i) {
        _box_btns[i]->setVisible(i >= opened);
        _box_btns[i]->setEnabled(i == opened);
        _activity_boxs[i]->setVisible(i < opened);
    }
    timeUpdate();
}

void ActivityBoxes::timeUpdate() {
    const auto left = std::max<std::int64_t>(player().getRefreshTime() - util::Tool::currentTimeNow(), 0);
    _boxtimeLabel->setText("宝箱刷新倒计时 " + util::Tool::countdown(int(left)));
}

void ActivityBoxes::getBoxAward(Node* box) {
    const std::size_t number = placeOf(_box_btns, box) + 1;
    ActivityControl::shareActivityControl().claim("sercetBox.getsercetBox", {{"boxNum", std::to_string(number)}});
}

void ActivityBoxes::doBoxrefresh() {
    if (player().getBoxNum() == 0) return Alert::tell("宝箱开启后才能进行刷新");
    ActivityControl::shareActivityControl().send("sercetBox.refresh");
}
