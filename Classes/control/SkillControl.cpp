#include "Classes/control/SkillControl.h"

#include "Classes/util/ConfigDatabase.h"
#include "Classes/util/Sum.h"

using gameobject::SkillDetail;
using gameobject::UserHero;

namespace control {

namespace {

constexpr int noSkill = 1000;  // what a reply says up to here is none

// The price stands at the level that it leads to; the reply names only the level.
void pay(const SkillDetail& level) {
    gameobject::User& user = player();
    user.setGold(util::difference(user.getGold(), level.getSkillGold()));
    user.setTreasure(util::difference(user.getTreasure(), level.getSkillTreasure()));
    user.getSoul()->setUserGoldSoul(util::difference(user.getSoul()->getUserGoldSoul(), level.getSkillSoul()));
}

void upgrade(const Answer& answer) {
    const int talent = answer.reply.integer("hero_normalskill", 0),
              active = answer.reply.integer("hero_specialskill", 0);
    const bool isTalent = talent > noSkill;
    const auto* level = util::tables().getSkillDetailByNumber(isTalent ? talent : active);
    if (!level || level->getSkillNO() <= noSkill) return;
    pay(*level);
    const Ref<UserHero> card(player().getUserHeroByID(answer.sent.integer("cardId")));
    if (!card) return;
    if (isTalent)
        card->setTalentSkillNO(talent);
    else
        card->setActiveSkillNO(active);
    card->loadObjects();
    onScreen(&SkillScreen::raised, *card, *level);
}

}  // namespace

SkillControl::SkillControl() : Controller({{"skill.upgrade", upgrade}}) {}

SkillControl& SkillControl::shareSkillControl() {
    static auto& instance = *new SkillControl;
    return instance;
}

}  // namespace control
