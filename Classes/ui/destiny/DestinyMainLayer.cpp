#include "Classes/ui/destiny/DestinyMainLayer.h"

#include "Classes/control/DestinyControl.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"

void DestinyMainLayer::bind(Binder& layout) {
    _marks.bind(layout);
    layout.member("_prices", _prices).member("_summonPrice", _summonPrice);
    layout.handler("getoneDestiny:", &DestinyMainLayer::send<one>)
        .handler("getcallDestiny:", &DestinyMainLayer::getcallDestiny)
        .handler("getDestiny:", &DestinyMainLayer::send<ten>)
        .handler("openDestinyIntroduction:", &inHome<&HomeScene::openDestinyIntrduce>);
}

void DestinyMainLayer::onLoaded() {
    showNumbers(_prices, rules::goldForDestiny);
    _summonPrice->setText(std::to_string(rules::summon));
}

void DestinyMainLayer::setMeunEnable(int stage) {
    const bool isNew = !_marks.isLit(stage);
    _marks.light(stage);
    if (isNew) runSequence(this, "light");
}

template <DestinyMainLayer::Draw type>
void DestinyMainLayer::send() {
    control::DestinyControl::shareDestinyControl().send("penetrate.getGrid", {{"type", int(type)}});
}

// Leads to the fourth stage.
void DestinyMainLayer::getcallDestiny() {
    if (_marks.isLit(4) || _marks.isLit(5)) return Alert::tell("你已完成过召唤，可以直接参悟");
    send<summon>();
}
