#include "Classes/control/SkillControl.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/util/Sum.h"

using gameobject::SkillDetail;
using gameobject::UserHero;

namespace control {

namespace {

constexpr int noSkill = 1000;  // numbers up to here in a reply are no skills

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

const SkillDetail* skillIn(const Answer& answer) {
    const int number = answer.reply.integer("skillId", 0);
    return number > noSkill ? util::tables().getSkillDetailByNumber(number) : nullptr;
}

void reset(const Answer& answer) {
    player().setskillReset(answer.reply.integer("skillReset", 0));
    if (const Ref<UserHero> card{player().getUserHeroByID(answer.sent.integer("cardId"))})
        onScreen(&SkillScreen::drawn, *card, skillIn(answer));
}

void replace(const Answer& answer) {
    const SkillDetail* skill = skillIn(answer);
    const Ref<UserHero> card(player().getUserHeroByID(answer.sent.integer("cardId")));
    if (!skill || !card) return;
    card->setActiveSkillNO(skill->getSkillNO());
    card->loadObjects();
    onScreen(&SkillScreen::drawn, *card, skill);
}

}  // namespace

SkillControl::SkillControl()
    : Controller({{"skill.upgrade", upgrade}, {"skill.reset", reset}, {"skill.replace", replace}}) {}

SkillControl& SkillControl::shareSkillControl() {
    static auto& instance = *new SkillControl;
    return instance;
}

}  // namespace control
