#pragma once

#include <array>
#include <functional>
#include <optional>

#include "Classes/data/PlayerScreens.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/main/HomeScreens.h"
#include "Classes/widgets/ClockWatch.h"
#include "Classes/widgets/ReadAhead.h"
#include "Classes/widgets/SceneLayer.h"

namespace gameobject {
class ActivityEctypal;
class Reward;
class UserDestiny;
class UserEquipment;
}  // namespace gameobject
struct HeroChoice;
enum class DUpgradeOpenType;

// Where a screen leads back to.
namespace viewtype {
enum { team = 0, destinyEquipment = 1, store = 3, destinyExtraction = 5 };
}

// The home scene's layer. It holds nearly all screens of the game; one full page is open at a time. There is none while
// another scene is on show.
class HomeScene : public SceneLayer, public Shows<RecordScreens> {
public:
    static Ref<HomeScene> create() { return createWithInit<HomeScene>(); }
    // With background and head-up display.
    static Ref<Scene> scene();
    static HomeScene* getInstance();
    static void releaseInstance();

    bool init() override;
    void onEnter() override;
    Node* fightPreparedParent() override { return contentLayer.get(); }
    void visibleAll() override;
    void renewed() override;
    std::function<void()> wayBack() override;

    // ---- The open screens
    // The open screen of a class; null while it is closed or closing.
    //     if (StoreMainView* store = home->screen<StoreMainView>()) store->refresh();
    template <class T>
    T* screen() const {
        for (const auto& open : _screens)
            if (auto* found = dynamic_cast<T*>(open.get())) return found;
        return nullptr;
    }
    bool hasOpenScreen() const;
    HomeScreen* screen(HomeSlot slot) const { return _screens[std::size_t(slot)].get(); }
    // Shows the open screen again, or closes the others and builds it. It is prepared before it enters the stage, an
    // open one at once. Null while the game doesn't have it, and the player reads that it isn't open yet.
    using Prepare = std::function<void(HomeScreen&)>;
    Ref<HomeScreen> open(HomeSlot slot, const Prepare& prepare = nullptr);
    //     openAs<DestinyExtraction>(HomeSlot::destinyExtraction, [=](auto& view) { view.setPenetrateLV(level); });
    template <class T, class F>
    Ref<T> openAs(HomeSlot slot, F prepare) {
        return cast<T>(open(slot, [&](HomeScreen& screen) {
            if (auto* fitting = dynamic_cast<T*>(&screen)) prepare(*fitting);
        }));
    }
    // For one hero: the screen is an AboutHero.
    bool openFor(HomeSlot slot, gameobject::UserHero* hero);

    // For a page that only an answer opens: the player wants to go there, until he goes elsewhere.
    void await(HomeSlot page) { _awaited = page; }
    // Null when something else has opened before the answer came: he is left there.
    static HomeScene* awaiting(HomeSlot page);

    static void tellNotOpen(const char* className);

    // ---- Openers. Each may be the handler of a button, and stands in its feature's folder (Screens.cpp).
    // These open with the server's answer.
    void askForBaokuView();
    void askForDestinyExtraction();
    // With a card it begins where cards are exchanged, also with an empty one (its id is 0).
    void openActivityView(gameobject::UserHero* toExchange = nullptr);
    void openBaokuEctype();
    void openBaokuView();
    void openCardInfo(gameobject::UserHero* hero);
    void openDailyReward();
    void openDailyView(const Ref<gameobject::Reward>& reward);
    void openDestinyEquipment(gameobject::UserHero* hero);
    void openDestinyExtraction(int level);
    void openDestinyInfo(gameobject::UserDestiny* destiny);  // one that a hero wears
    void openDestinyIntrduce();
    // What the hero could wear, on an empty place or in the place of another one.
    void openDestinyList(gameobject::UserHero* hero, gameobject::UserDestiny* replaced = nullptr);
    void openDestinyUpgrade(gameobject::UserDestiny* destiny, DUpgradeOpenType from);
    void openDragon();
    void openEctypeView(const gameobject::ActivityEctypal* ectypal);
    void openEquipmentInfo(gameobject::UserEquipment* piece, gameobject::UserHero* hero);
    void openFormation2();
    void openFriend();
    void openHeroCardMainInfo(gameobject::UserHero* hero);
    void openHeroCardSellView();       // what is left, where cards are being sold
    void openHeroCardTeam(float = 0);  // the default page
    void openHeroCardTeamMenu() { openHeroCardTeam(); }
    void openHeroEquipment(gameobject::UserHero* hero);
    void openHeroChooser(const HeroChoice& choice);  // in the list of heroes; include HeroChoice.h
    // What he could wear in the place of the type, where he may have a piece already.
    void openHeroEquipmentBagList(gameobject::UserHero* hero, int type, gameobject::UserEquipment* current = nullptr);
    void openHeroSoul(int tab);
    void openHerosFrame();
    void openHerosUpdate(gameobject::UserHero* hero) { openHerosUpdate(hero, {}); }
    void openHerosUpdate(gameobject::UserHero* hero, const gameobject::List<gameobject::UserHero>& materials);
    void openInfosList();
    void openJinHua(gameobject::UserHero* hero);
    void openPVPView();
    void openPracticeView();
    void openRecharge();
    void openSeaView();
    void openServerActivity();
    void openSkillUpdate(gameobject::UserHero* hero);
    void openStore(int view);
    void openSys();
    void openSystemView();
    void openTalkView();
    void openTowerView();
    void openTuJian();
    void openWelkinView();
    void openWorldMap();
    void showEquipDebrisDongHua(gameobject::UserEquipment* piece);  // one made of fragments
    void showSoluCardAnimationView1(gameobject::UserHero* hero);    // a card made of souls

    // ---- Where pages and pop-ups stand
    Ref<Layer> contentLayer, popupLayer;

    GAME_FIELD(int, View) = viewtype::team;
    GAME_FIELD(Ref<gameobject::UserHero>, UserHero);  // whose destiny or equipment was shown last

public:
    bool guideSignInShown = false;  // by the tutorial

private:
    void timeUpdate(float);
    void openDueSignIn(float);
    bool openWhereFightLeads();
    Ref<HomeScreen> build(const HomeScreenRow& row, const Prepare& prepare);
    static bool has(HomeSlot slot);
    static bool hasOrTells(HomeSlot slot);
    void close(const HomeScreenRow& row);

    ClockWatch _clock;
    int _nextBoxes = 0;                                      // not before then new boxes are asked for again
    const Ref<ReadAhead> _teamPictures = make<ReadAhead>();  // for the team page, which comes a little later
    std::array<Weak<HomeScreen>, std::size_t(HomeSlot::count)> _screens;
    std::optional<HomeSlot> _awaited;
    Weak<gameobject::UserHero> _about;  // whom the open page is about
    // The open page, or the one before it when it needs more than its slot or hero; null for the team.
    std::function<void(HomeScene&)> _reopen;
};

// Calls an opener of the home scene, if there is one now.
//     layout.handler("openStore:", &inHome<&HomeScene::openStore, viewtype::store>);
template <auto opener, auto... fixed, class... A>
void inHome(A... arguments) {
    if (HomeScene* home = HomeScene::getInstance()) (home->*opener)(fixed..., arguments...);
}

// Tells the scene switcher and the player's records about the home scene, its screens and the head-up display.
void addHomeScene();
