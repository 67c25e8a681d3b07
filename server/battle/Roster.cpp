#include "server/battle/Roster.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Json.h"

namespace json = engine::json;

namespace server::battle {

namespace {

constexpr int hunter = 2;
constexpr int levelStep = 10000, plainBlow = 1;

}  // namespace

std::vector<int> numbersIn(const std::string& text) {
    std::vector<int> numbers;
    for (std::size_t at = 0; at < text.size(); at = text.find(',', at), at += at != text.npos)
        numbers.push_back(std::atoi(text.c_str() + at));
    return numbers;
}

Roster::Roster(const Json::Value& heroes, const Json::Value& skills) {
    for (const Json::Value& row : heroes) {
        const auto whole = [&](const char* key) { return json::integer(json::member(row, key)); };
        const auto part = [&](const char* key) { return float(json::real(json::member(row, key))); };
        Hero hero;
        hero.id = whole("hero_id");
        hero.quality = whole("hero_quality");
        hero.job = whole("hero_job");
        hero.name = json::text(json::member(row, "hero_name"));
        hero.hp = whole("hero_hp");
        hero.hpUp = whole("hero_hpincrement");
        hero.attack = whole("hero_attack");
        hero.attackUp = whole("hero_attackincrement");
        hero.physical = part("hero_defense");
        hero.physicalUp = part("hero_defense_up");
        hero.magic = part("hero_sdefense");
        hero.magicUp = part("hero_sdefense_up");
        hero.crit = whole("hero_crit");
        hero.hit = whole("hero_batting");
        hero.dodge = whole("hero_dodge");
        hero.toughness = whole("hero_toughness");
        hero.talent = whole("hero_normalskill");
        hero.active = whole("hero_specialskill");
        hero.passive = whole("hero_passiveskill");
        hero.groups = numbersIn(json::text(json::member(row, "hero_group")));
        _heroes.emplace(hero.id, std::move(hero));
    }
    for (const Json::Value& row : skills) {
        const auto whole = [&](const char* key) { return json::integer(json::member(row, key)); };
        Skill skill;
        skill.number = whole("skill_no");
        skill.kind = Skill::Kind(whole("skill_type"));
        skill.reaches = whole("skill_method") == 2 ? whole("skill_pos") : 0;
        skill.count = whole("skill_attactsum");
        skill.power = whole("skill_mod");
        _skills.emplace(skill.number, skill);
    }
}

const Hero* Roster::hero(int id) const {
    const auto found = _heroes.find(id);
    return found == _heroes.end() ? nullptr : &found->second;
}

const Skill* Roster::skill(int number) const {
    const auto found = _skills.find(number);
    return found == _skills.end() ? nullptr : &found->second;
}

Fighter Roster::fighter(const Hero& hero, int level, int place, int talent, int active) const {
    Fighter fighter;
    fighter.place = place;
    fighter.hp = hero.hp + hero.hpUp * (level - 1);
    fighter.attack = hero.attack + hero.attackUp * (level - 1);
    fighter.physical = hero.physical + hero.physicalUp * float(level - 1);
    fighter.magic = hero.magic + hero.magicUp * float(level - 1);
    fighter.crit = float(hero.crit);
    fighter.hit = float(hero.hit);
    fighter.dodge = float(hero.dodge);
    fighter.toughness = float(hero.toughness);
    fighter.hunts = hero.job == hunter;
    fighter.talent = skill(talent ? talent : hero.talent);
    fighter.active = skill(active ? active : hero.active);
    fighter.passive = skill(hero.passive);
    fighter.blow = skill((fighter.talent ? fighter.talent->number / levelStep : 1) * levelStep + plainBlow);
    return fighter;
}

Fighter Roster::monster(const Hero& hero, int level, int place) const {
    constexpr float fury = 0.014F, hide = 0.03F;  // for each level
    // The first ones that a player meets hardly know how to hold a weapon.
    constexpr float clumsy = 0.6F, learning = 0.08F;
    Fighter monster = fighter(hero, level, place);
    monster.attack = int(float(monster.attack) * std::min(clumsy + learning * float(level), 1 + fury * float(level)));
    monster.physical *= 1 + hide * float(level);
    monster.magic *= 1 + hide * float(level);
    return monster;
}

Team Roster::wave(const Json::Value& row, int level) const {
    Team wave;
    for (int place = 0; place < places; ++place) {
        const std::string cell = std::to_string(place + 1);
        const int own = json::looseInteger(json::member(row, "hero_level_" + cell));
        if (const Hero* enemy = hero(json::looseInteger(json::member(row, "hero_id_" + cell))))
            wave.push_back(monster(*enemy, level > 0 ? level : own, place));
    }
    return wave;
}

}  // namespace server::battle
