#include "Classes/ui/card/HeroChooser.h"

#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"

namespace {

HeroChooser* openList(EselectType mode, int maximum, const HeroFrame::Cards& chosen, const HeroFrame::Cards& excluded) {
    HomeScene* home = HomeScene::getInstance();
    if (!home) return nullptr;
    home->openHerosFrame();
    auto* frame = home->screen<HeroFrame>();
    if (!frame) return nullptr;
    HeroChooser* list = frame->openHeroCardListView(mode, maximum, chosen, excluded, 0);
    frame->tagsVisible(false);
    return list;
}

}  // namespace

HeroChooser* HeroFrame::choose(EselectType mode, const std::string& text, Back back, int maximum, const Cards& chosen,
                               const Cards& excluded) {
    HeroChooser* list = openList(mode, maximum, chosen, excluded);
    if (list)
        MainMenuLayer::getInstance().bottomTurn2Confirm(
            list, &HeroChooser::ok, back == Back::toTeam ? &HeroChooser::backMeun : &HeroChooser::back, text);
    return list;
}

void HeroFrame::browse() {
    openList(EselectType::browse, 0, {}, {});
}
