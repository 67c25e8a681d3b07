#include "Classes/ui/practice/SeaView.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"

using gameobject::ActivityEctypal;

namespace {

// The table counts from Monday to Sunday, 1 to 7.
bool isOpenToday(const ActivityEctypal& dungeon) {
    const int today = Clock::local().weekday;
    const auto& days = dungeon.getAEOpenTime();
    return std::any_of(days.begin(), days.end(), [=](int day) { return day == today || (day == 7 && today == 0); });
}

// "周一、周四、周日"
std::string openDays(const ActivityEctypal& dungeon) {
    constexpr const char* names[] = {"一", "二", "三", "四", "五", "六", "日"};
    std::string text;
    for (const int day : dungeon.getAEOpenTime())
        if (day >= 1 && day <= 7) text += (text.empty() ? "周" : "、周") + std::string(names[day - 1]);
    return text;
}

const gameobject::List<const ActivityEctypal>& dungeons() {
    return util::tables().getActivityEctypals();
}

}  // namespace

void SeaView::bind(Binder& layout) {
    layout.member("_selectBtn", _selectBtn)
        .member("_openDays", _openDays)
        .handler("openSelect:", &SeaView::openSelectView);
}

void SeaView::shown() {
    showOpen();
}

void SeaView::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(HomeScene::getInstance(), &HomeScene::openPracticeView, "");
}

void SeaView::showOpen() {
    for (std::size_t i = 0; i < _selectBtn.size(); ++i)
        _selectBtn[i]->setEnabled(i < dungeons().size() && isOpenToday(*dungeons()[i]));
    for (std::size_t i = 0; i < _openDays.size(); ++i)
        _openDays[i]->setText(i < dungeons().size() ? openDays(*dungeons()[i]) : "");
}

void SeaView::openSelectView(Node* button) {
    for (std::size_t i = 0; i < _selectBtn.size(); ++i)
        if (_selectBtn[i].get() == button) _chosen = dungeons()[i];
    if (_chosen) control::EctypeControl::shareEctypeControl().askForFights(_chosen->getAEID());
}

void SeaView::fightsTold() {
    if (_chosen && !isClosing()) HomeScene::getInstance()->openEctypeView(_chosen.get());
}
