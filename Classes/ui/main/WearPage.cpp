#include "Classes/ui/main/WearPage.h"

#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/Alert.h"

void WearPage::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Confirm(this, &WearPage::ok, &WearPage::back, _prompt);
}

void WearPage::ok() {
    if (_list->chosen().empty()) return Alert::tell(format("没有选择%s!", _kind));
    const int id = _list->chosen().front();
    const auto wearer = wearerOf(id);
    if (!wearer) return putOn(id);
    Alert::ask(format("该%s以被 %s 装备,是否继续装备?", _kind, wearer->getHero()->getHeroName().c_str()),
               {this, [this, id](Node*) { putOn(id); }});
}
