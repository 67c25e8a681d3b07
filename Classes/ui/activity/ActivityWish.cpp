#include "Classes/ui/activity/ActivityWish.h"

#include "Classes/control/ActivityControl.h"

using control::ActivityControl;

void ActivityWish::bind(Binder& layout) {
    layout.member("_timeWishLayer", _timeWishLayer).member("_timeWishLabel", _timeWishLabel);
    layout.member("_wishTimesLabel", _wishTimesLabel).member("_wishTimesLabel2", _wishTimesLabel2);
    layout.member("_doWish", _doWish).member("_doAward", _doAward);
    layout.handler("doWish:", &ActivityWish::doWish).handler("doAward:", &ActivityWish::doAward);
}

void ActivityWish::shown(ActivityTab) {
    if (!player().getWishData()) ActivityControl::shareActivityControl().ask("activity.getWish");
}

void ActivityWish::refresh() {
    const auto& wish = player().getWishData();
    _doWish->setEnabled(wish && wish->canWish());
    _doAward->setEnabled(wish && wish->getComplete() > 0);
    const int left = wish ? int(wish->getEndCD() - util::Tool::currentTimeNow()) : 0;
    _timeWishLayer->setVisible(left > 0);
    if (!wish) return;
    _timeWishLabel->setText("冷却时间：" + timeToString(left));
    const int most = wish->getMaxWish();
    _wishTimesLabel->setText(format("今日许愿次数：%d/%d", most - wish->getWish(), most));
    _wishTimesLabel2->setText(format("连续三天会有祝福哦\n%d/12", wish->getContinuous()));
}

void ActivityWish::doWish() {
    ActivityControl::shareActivityControl().claim("activity.wish");
}

void ActivityWish::doAward() {
    ActivityControl::shareActivityControl().claim("activity.getWishAward");
}
