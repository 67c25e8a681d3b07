#pragma once

#include <array>
#include <functional>

#include "Classes/control/DestinyControl.h"
#include "Classes/ui/SceneLayer.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/main/HomeScreens.h"

namespace gameobject {
class ActivityEctypal;
}

// Where a screen leads back to.
namespace viewtype {
enum { team = 0, destinyEquipment = 1, store = 3, destinyExtraction = 5 };
}

// The home scene's layer. It holds nearly all screens of the game; one full page is open at a time. There is none while
// another scene is on show.
class HomeScene : public SceneLayer,
                  public control::Shows<control::HomeScreens>,
                  public control::Shows<control::DestinyScreens> {
public:
    static Ref<HomeScene> create() { return createWithInit<HomeScene>(); }
    // With background and head-up display.
    static Ref<Scene> scene();
    static HomeScene* getInstance();
    static void releaseInstance();

    bool init() override;
    void onEnter() override;
    void timeUpdate(float seconds) override;
    Node* fightPreparedParent() override { return contentLayer.get(); }
    void visibleAll() override;

    // ---- The open screens
    // That of the class; none while it is closed or closing.
    //     if (StoreMainView* store = home->screen<StoreMainView>()) store->refresh();
    template <class T>
    T* screen() const {
        for (const auto& open : _screens)
            if (auto* found = dynamic_cast<T*>(open.get())) return found;
        return nullptr;
    }
    HomeScreen* screen(HomeSlot slot) const { return _screens[std::size_t(slot)].get(); }
    // Shows the open screen again, or closes the others and builds it; a new one is prepared before it enters the
    // stage. None, and a log line, while the game doesn't have it.
    using Prepare = std::function<void(HomeScreen&)>;
    Ref<HomeScreen> open(HomeSlot slot, const Prepare& prepare = nullptr);
    //     const auto view = home->openAs<DestinyExtraction>(HomeSlot::destinyExtraction, [&](DestinyExtraction& view) {
    //         view.setPenetrateLV(level);
    //     });
    template <class T, class F>
    Ref<T> openAs(HomeSlot slot, F prepare) {
        return cast<T>(open(slot, [&](HomeScreen& screen) {
            if (auto* fitting = dynamic_cast<T*>(&screen)) prepare(*fitting);
        }));
    }

    // ---- Openers. Each may be the handler of a button. What a screen needs besides is set here.
    void openHeroCardTeam(float seconds = 0);  // the default page
    void openHeroCardTeamMenu() { openHeroCardTeam(); }
    void openFriend();
    void openDailyReward(float = 0) { open(HomeSlot::dailyRewardView); }
    void openDailyView(const Ref<gameobject::Reward>& reward) override;
    void openHerosFrame() { open(HomeSlot::herosFrame); }
    void openHeroCardSellView();  // in the open hero frame
    void openStore(int view);
    void openInfosList() { open(HomeSlot::infosList); }
    void openFormation2() { open(HomeSlot::formationView); }
    void openPVPView();
    void openTowerView();
    void openPracticeView() { open(HomeSlot::practiceView); }
    void openSystemView() { open(HomeSlot::systemView); }
    void openSys() { openSystemView(); }
    void openActivityView() { open(HomeSlot::activityView); }
    void openRecharge();
    void openTuJian() { open(HomeSlot::iconShow); }
    void openSeaView() { open(HomeSlot::seaView); }
    void openEctypeView(const gameobject::ActivityEctypal* ectypal);
    void openHeroSoul(int tab);
    void openDestinyExtraction(int level) override;
    void openBaokuView() { open(HomeSlot::baokuView); }
    void openBaokuEctype();
    void openWelkinView() { open(HomeSlot::welkinView); }
    void openDragon() { open(HomeSlot::dragonView); }
    void openTalkView() { open(HomeSlot::talkView); }
    void openServerActivity() { open(HomeSlot::openServerActivityView); }
    void openCardInfo(gameobject::UserHero* hero);
    void openWorldMap();

    // ---- Where pages and pop-ups stand
    Ref<Layer> contentLayer, popupLayer;

    GAME_FIELD(int, View) = viewtype::team;
    GAME_FIELD(Ref<gameobject::UserHero>, UserHero);  // whose destiny or equipment was shown last

public:
    bool guideSignInShown = false;  // by the tutorial

private:
    void loadNextSheet(float);
    bool openWhereFightLeads();
    bool has(HomeSlot slot) const;
    void close(const HomeScreenRow& row);

    std::size_t _loadedSheets = 0;
    std::array<Weak<HomeScreen>, std::size_t(HomeSlot::count)> _screens;
};

// Tells the scene switcher and the player's records about the home scene, its screens and the head-up display.
void addHomeScene();
