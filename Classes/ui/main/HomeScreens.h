#pragma once

#include <cstdint>
#include <span>

// The places for the home scene's screens, in the order in which visibleAll() closes them.
enum class HomeSlot {
    friendListView,
    dailyRewardView,
    heroCardTeam,
    herosFrame,
    storeMainView,
    formationView,
    pvpView,
    towerView,
    practiceView,
    systemView,
    activityView,
    skillUpdate,
    infosList,
    herosEvolve,
    rechargeView,
    iconShow,
    heroCardMainInfo,
    destinyEquipment,
    equipmentView,
    herosUpdate,
    destinyList,
    destinyExtraction,
    destinyUpgrade,
    destinyIntrduce,
    seaView,
    ectypeView,
    heroSoulListView,
    heroEquipmentBagList,
    baokuView,
    baokuEctype,
    equipmentInfo,
    welkinView,
    cardAnimationView,
    drawnCardView,
    drawnCardsView,
    dragonView,
    theFiveView,
    dailyRewardDonghua,
    openServerActivityView,
    // visibleAll() leaves these open.
    equipDebrisDongHua,
    talkView,
    count
};

// How a screen is opened and closed.
struct HomeScreenRow {
    enum Manner : std::uint8_t {
        usual = 0,
        popup = 1,      // stands above all pages
        over = 2,       // leaves the open screens open
        begins = 4,     // runs "begin"; else the layout starts by itself what it has to play
        atOnce = 8,     // closes without playing "close"
        byItself = 16,  // visibleAll() only forgets it
        stays = 32,     // visibleAll() leaves it alone
        silent = 64,    // opens without "hd.mp3"
    };

    HomeSlot slot;
    const char* className;         // as registered in GameSceneControl::screenClasses(); until then nothing opens
    const char* layout = nullptr;  // null: the class builds itself
    int manner = usual;

    bool isPage() const { return !(manner & (over | popup)); }
};

// A row for each slot, in the same order.
std::span<const HomeScreenRow> homeScreenRows();
