#include "Classes/ui/activity/ActivityView.h"

#include "Classes/ui/main/HomeScene.h"

using gameobject::User;

namespace {

struct Page {
    const char* className;
    bool (User::*isWaiting)() const = nullptr;  // what lights its tab's mark
};

// In the order of ActivityTab.
constexpr Page pages[] = {
    {"ActivityAwardList", &User::canClaimDailyTask},
    {"ActivityAwardList", &User::canClaimTask},
    {"ActivityChange"},
    {"ActivityBoxes"},
    {"ActivityWish", &User::canWish},
    {"ActivityRecover", &User::canClaimStamina},
    {"ActivityShowList"},
};
constexpr std::size_t tabs = std::size_t(ActivityTab::activityShow);

}  // namespace

void ActivityView::bind(Binder& layout) {
    layout.member("_list", _list);
    layout.handler("openActivityList:", &ActivityView::openActivityShow)
        .handler("openSignInView:", &inHome<&HomeScene::openDailyReward>);
}

void ActivityView::onLoaded() {
    for (std::size_t tab = 0; tab < tabs; ++tab) _looks.push_back(make<ActivityTabLook>());
    _list->onTap(this, &ActivityView::chooseTab);
}

void ActivityView::shown() {
    if (!inner()) openPage(player().getCurrentTasks().empty() ? ActivityTab::activityReward : ActivityTab::dailyTask);
    showTabs();
}

void ActivityView::renewed() {
    control::ActivityControl::shareActivityControl().ask("activity.getHomeDate");
}

void ActivityView::timeUpdate(float) {
    showTabs();
    if (const auto page = inner<ActivityPage>()) page->timeUpdate();
}

void ActivityView::openPage(ActivityTab tab) {
    if ((tab != _tab || !inner()) && !openInner(pages[std::size_t(tab)].className)) return;
    _tab = tab;
    showTabs();
    if (std::size_t(tab) < tabs) _list->table()->reveal(int(tab));
    if (const auto page = inner<ActivityPage>()) {
        page->refresh();
        page->shown(tab);
    }
}

void ActivityView::openChangeShow(gameobject::UserHero* card) {
    _cardID = card->getCardID();
    openPage(ActivityTab::change);
}

void ActivityView::refreshPrompt() {
    showTabs();
    if (const auto page = inner<ActivityPage>()) page->refresh();
}

void ActivityView::chooseTab(ActivityViewCell* row) {
    openPage(ActivityTab(row->index()));
}

void ActivityView::showTabs() {
    bool changed = false;
    for (std::size_t tab = 0; tab < tabs; ++tab) {
        const auto set = [&](bool& shown, bool now) { changed = std::exchange(shown, now) != now || changed; };
        set(_looks[tab]->chosen, ActivityTab(tab) == _tab);
        set(_looks[tab]->marked, pages[tab].isWaiting && (player().*pages[tab].isWaiting)());
    }
    if (changed) _list->show<ActivityViewCell>(_looks);
}
