#include "Classes/ui/activity/ActivityRecover.h"

#include "Classes/control/ActivityControl.h"
#include "Classes/data/RecoverTimes.h"

void ActivityRecover::bind(Binder& layout) {
    layout.member("_timeLayer", _timeLayer).member("_timeLabel", _timeLabel).member("_doRecover", _doRecover);
    layout.handler("doRecover:", &ActivityRecover::doRecover);
}

void ActivityRecover::refresh() {
    const bool isOpen = player().isRecoverOpen();
    _doRecover->setEnabled(isOpen);
    _timeLayer->setVisible(!isOpen);
    _timeLabel->setText("距离开放时间：" + timeToString(secondsToRecover(Clock::local().secondOfDay())));
}

void ActivityRecover::doRecover() {
    control::ActivityControl::shareActivityControl().claim("activity.renew");
}
