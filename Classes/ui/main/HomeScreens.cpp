#include "Classes/ui/main/HomeScreens.h"

namespace {

using enum HomeSlot;
using Row = HomeScreenRow;

constexpr Row rows[] = {
    {friendListView, "FriendListView", "FriendListView.ccbi"},
    {dailyRewardView, "DailyRewardView", "DailyRewardView.ccbi", Row::popup | Row::silent},
    {heroCardTeam, "HeroCardTeam", "HeroCardTeam.ccbi", Row::begins},
    {herosFrame, "HerosFrame", "herosFrame.ccbi", Row::atOnce},
    {storeMainView, "StoreMainView", "StoreMainView.ccbi"},
    {formationView, "FormationView", "FormationView2.ccbi", Row::begins},
    {pvpView, "PVPView", "PVPView.ccbi"},
    {towerView, "TowerView", "TowerView.ccbi"},
    {practiceView, "PracticeView", "PracticeView.ccbi"},
    {systemView, "SystemView", "SystemView.ccbi"},
    {activityView, "ActivityView", "ActivityView.ccbi"},
    {skillUpdate, "SkillUpdate", "skill.ccbi"},
    {infosList, "InfosList", "Infos.ccbi"},
    {herosEvolve, "HerosEvolve", "herosEvolve1.ccbi"},
    {rechargeView, "RechargeView", "RechargeView.ccbi"},
    {iconShow, "IconShow", "tujian.ccbi", Row::silent},
    {heroCardMainInfo, "HeroCardMainInfo", "HeroCardMainInfo.ccbi"},
    {destinyEquipment, "DestinyEquipment", "DestinyEquipment.ccbi"},
    {equipmentView, "EquipmentView", "equipment.ccbi"},
    {herosUpdate, "HerosUpdate", "herosUpdate.ccbi"},
    {destinyList, "DestinyList", "DestinyFrame.ccbi"},
    {destinyExtraction, "DestinyExtraction", "DestinyMainLayer.ccbi"},
    {destinyUpgrade, "DestinyUpgrade", "DestinyUpgrade.ccbi"},
    {destinyIntrduce, "DestinyIntrduce", "DestinyIntrduce.ccbi"},
    {seaView, "SeaView", "SeaView2.ccbi"},
    {ectypeView, "EctypeView", "EctypeView.ccbi"},
    {heroSoulListView, "HeroSoulListView", "HeroSoulListView.ccbi"},
    {heroEquipmentBagList, "HeroEquipmentBagList", "HeroEquipmentBagFrame.ccbi"},
    {baokuView, "BaokuView", "baokuView.ccbi"},
    {baokuEctype, "BaokuEctype", "baokuEctype.ccbi"},
    {equipmentInfo, "EquipmentInfo", "equipmentInfo.ccbi"},
    {welkinView, "WelkinView", "welkinView.ccbi"},
    {cardAnimationView, "StoreHeroCardAnimationView", "HeroCardDebrisAnimationView.ccbi",
     Row::popup | Row::over | Row::byItself | Row::silent},
    {drawnCardView, "StoreHeroCardAnimationView", "StoreHeroCardAnimationView.ccbi",
     Row::popup | Row::over | Row::byItself | Row::silent},
    {drawnCardsView, "StoreHeroCardAniTenView", "StoreHeroCardAniTenView.ccbi",
     Row::popup | Row::over | Row::byItself | Row::silent},
    {dragonView, "Dragon", "Dragon.ccbi"},
    {theFiveView, "TheFiveElementsVIew", "thefive.ccbi"},
    {dailyRewardDonghua, "DailyRewardDonghua", "signln.ccbi", Row::popup | Row::over | Row::byItself},
    {openServerActivityView, "OpenServerActivityView", "OpenServerActivityView.ccbi"},
    {equipDebrisDongHua, "EquipDebrisDongHua", "EquipDebrisDongHua.ccbi",
     Row::popup | Row::over | Row::stays | Row::silent},
    {talkView, "TalkSystem", "TalkSystemView.ccbi", Row::popup | Row::over | Row::stays | Row::silent},
};

constexpr bool standInOrder() {
    for (std::size_t i = 0; i < std::size(rows); ++i)
        if (rows[i].slot != HomeSlot(i)) return false;
    return std::size(rows) == std::size_t(HomeSlot::count);
}
static_assert(standInOrder());

}  // namespace

std::span<const HomeScreenRow> homeScreenRows() {
    return rows;
}
