#include "server/Training.h"

#include "server/Call.h"
#include "server/Tables.h"

namespace server {

namespace {

enum Refusal {
    noUpgradeSouls = 20005,
    noGoldSouls = 20006,
    skillIsFullyGrown = 30008,
    dragonIsFullyGrown = 40007,
};

int expForNextLevel(const Dragon& dragon) {
    return rules::expForDragon(dragon.sprite_id, dragon.level);
}

}  // namespace

bool isFullyGrown(const Dragon& dragon) {
    return dragon.sprite_id >= rules::dragonStages && dragon.level >= rules::dragonLevels;
}

SkillLevel nextSkillLevel(const Card& card, const SkillPlace& skill) {
    constexpr int levelStep = 10000;
    const int number = card.*skill.number;
    const int now = number ? number : valueOf(row("heros", "hero_id", card.hero_id), skill.own);
    const Json::Value& next = row("skilldetail", "skill_no", now + levelStep);
    if (next.isNull()) return {};
    const Json::Value price = engine::json::nested(next["skill_requirement"]);
    return {now + levelStep, valueOf(price, "gold"), valueOf(price, "treasure"), valueOf(price, "soul")};
}

int raiseSkill(Player& player, Card& card, const SkillPlace& skill) {
    const SkillLevel next = nextSkillLevel(card, skill);
    if (next.number == 0) return skillIsFullyGrown;
    if (player.gold < next.gold) return noGold;
    if (player.treasure < next.crystals) return noCrystals;
    if (player.souls.user_goldsoul < next.souls) return noGoldSouls;
    player.gold -= next.gold;
    player.treasure -= next.crystals;
    player.souls.user_goldsoul -= next.souls;
    card.*skill.number = next.number;
    return 0;
}

int feedDragon(Player& player, DragonMeal meal) {
    Dragon& dragon = player.dragon;
    int souls = 0, crystals = 0, exp = 0;
    switch (meal) {
        case DragonMeal::one:
            souls = rules::dragonMeal, exp = 10;
            break;
        case DragonMeal::ten:
            souls = rules::tenDragonMeals, exp = 100;
            break;
        case DragonMeal::crystals:
            crystals = valueOf(row("sprite", "sprite_id", dragon.sprite_id), "treasure"), exp = 50 * dragon.sprite_id;
            break;
    }
    if (exp == 0) return incomplete;
    if (player.level < levelOpening("lm_Dragon")) return levelTooLow;
    if (isFullyGrown(dragon)) return dragonIsFullyGrown;
    if (player.souls.user_upgradesoul < souls) return noUpgradeSouls;
    if (player.treasure < crystals) return noCrystals;
    player.souls.user_upgradesoul -= souls;
    player.treasure -= crystals;
    dragon.reiki += exp;
    while (!isFullyGrown(dragon) && dragon.reiki >= expForNextLevel(dragon)) {
        dragon.reiki -= expForNextLevel(dragon);
        if (++dragon.level > rules::dragonLevels) dragon = {dragon.sprite_id + 1, 1, dragon.reiki};
    }
    // Nothing is left to grow into: its bar stays full.
    if (isFullyGrown(dragon)) dragon.reiki = expForNextLevel(dragon);
    return 0;
}

}  // namespace server
