#include "server/Commands.h"
#include "server/Training.h"

namespace server {

void upgradeSkill(Call& call) {
    constexpr int talent = 1, active = 2;
    Card* card = find(call.player().cards, &Card::card_id, call.number("cardId"));
    if (!card) call.refuse(noSuchCard);
    const int which = call.number("skillId");
    if (which != talent && which != active) call.refuse(incomplete);
    const SkillPlace& skill = which == talent ? talentSkill : activeSkill;
    if (const int refusal = raiseSkill(call.player(), *card, skill)) call.refuse(refusal);
    call.reply(skill.own, card->*skill.number);
}

}  // namespace server
