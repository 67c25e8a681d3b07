#include "server/battle/Fight.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace server::battle {

namespace {

constexpr int levelStep = 10000;

// Spirit: what a fighter has at first, and gains for a turn and for a hit that he takes.
constexpr int fullSpirit = 100, firstSpirit = 55, turnSpirit = 30, hurtSpirit = 15;

// Percent, before the fighters' own rates.
constexpr float missChance = 5, mostMisses = 60, critChance = 5, mostCrits = 80;
constexpr float critDamage = 1.5F, spread = 0.1F;
// Blows are harder than attack and defence alone would make them, and harder with each round: nobody waits for an end.
constexpr float hardness = 1.7F, harderEachRound = 0.3F;
// Healers strike as long as everybody has more than this share of his hit points.
constexpr float healBelow = 0.8F;
// How likely somebody in the front, middle and rear line is aimed at.
constexpr std::array<int, 3> aim{12, 4, 1};

enum Side { Players, Enemies };

// Passive skills by their numbers, and what their percents add to.
struct Strengths {
    float shield = 0, courage = 0, dodge = 0, magic = 0, healing = 0, insight = 0;
};
constexpr struct {
    int skill;
    float Strengths::*strength;
} passives[] = {
    {901, &Strengths::shield}, {902, &Strengths::courage}, {903, &Strengths::dodge},
    {904, &Strengths::magic},  {905, &Strengths::healing}, {906, &Strengths::insight},
};

struct Standing {
    const Fighter* who = nullptr;  // null: nobody, or fallen
    int hp = 0, spirit = 0;
    Strengths strengths;
};
using Grid = std::array<Standing, places>;

struct Hit {
    int place, amount;
    bool dies, critical;
};

class Battle {
public:
    Battle(std::mt19937& random, std::string* record) : _random(random), _record(record) {}

    Outcome run(const Team& players, const std::vector<Team>& waves) {
        enter(Players, players);
        Outcome outcome;
        outcome.won = std::all_of(waves.begin(), waves.end(), [&](const Team& wave) { return beats(wave); });
        outcome.fallen = int(players.size()) - living(Players);
        outcome.actions = _actions;
        write("1:", _round, outcome.won ? ";s:1" : ";f:1");
        return outcome;
    }

private:
    void enter(Side side, const Team& team) {
        _sides[side] = {};
        for (const Fighter& fighter : team) {
            Standing& standing = _sides[side][fighter.place];
            standing = {&fighter, fighter.hp, firstSpirit, {}};
            for (const auto& [skill, strength] : passives)
                if (fighter.passive && fighter.passive->number % levelStep == skill)
                    standing.strengths.*strength = float(fighter.passive->power);
        }
    }

    int living(Side side) const {
        return int(
            std::count_if(_sides[side].begin(), _sides[side].end(), [](const Standing& one) { return one.who; }));
    }

    bool beats(const Team& wave) {
        if (_waves++ > 0) write("2:0|");
        enter(Enemies, wave);
        for (Standing& player : _sides[Players])
            if (player.who) player.hp = player.who->hp;
        for (_round = 1; _round <= mostRounds; ++_round) {
            fightRound();
            if (living(Enemies) == 0) return true;
            if (living(Players) == 0) return false;
        }
        _round = mostRounds;
        return false;
    }

    void fightRound() {
        // Who falls before his turn has none.
        std::array<int, 2> next{};
        const auto actNext = [&](Side side) {
            int& place = next[side];
            while (place < places && !_sides[side][place].who) ++place;
            if (place == places || living(Side(1 - side)) == 0) return false;
            act(side, place++);
            return true;
        };
        while (actNext(Players) | actNext(Enemies)) {
        }
    }

    void act(Side side, int place) {
        Standing& actor = _sides[side][place];
        const Fighter& who = *actor.who;
        const bool ready = actor.spirit >= fullSpirit && who.active;
        const Skill* skill = ready ? who.active : who.talent;
        if (skill && skill->kind == Skill::Heals && !needsHealing(side)) skill = who.blow;
        if (!skill) return;
        const bool heals = skill->kind == Skill::Heals;
        const Side reached = heals ? side : Side(1 - side);
        _hits.clear();
        for (const int target : heals ? mostHurt(side, *skill) : targets(reached, *skill, who.hunts))
            _hits.push_back(heals ? heal(actor, *skill, target, side) : strike(actor, *skill, target, reached));
        if (skill == who.active)
            actor.spirit = 0;
        else
            actor.spirit += turnSpirit;
        ++_actions;
        writeStep(side, place, reached, *skill);
    }

    // ---- Whom it reaches

    bool needsHealing(Side side) const {
        return std::any_of(_sides[side].begin(), _sides[side].end(), [](const Standing& one) {
            return one.who && float(one.hp) < healBelow * float(one.who->hp);
        });
    }

    const std::vector<int>& mostHurt(Side side, const Skill& skill) {
        const Grid& grid = _sides[side];
        collect(side, [&](int place) { return grid[place].hp < grid[place].who->hp; });
        const auto left = [&](int place) { return float(grid[place].hp) / float(grid[place].who->hp); };
        std::stable_sort(_targets.begin(), _targets.end(), [&](int a, int b) { return left(a) < left(b); });
        if (int(_targets.size()) > skill.count) _targets.resize(std::size_t(skill.count));
        return _targets;
    }

    const std::vector<int>& targets(Side side, const Skill& skill, bool hunts) {
        if (skill.reaches) {
            collect(side, [&](int place) { return skill.reaches >> place & 1; });
            // Nobody there: the nearest line with somebody.
            int line = 0;
            while (!(skill.reaches >> (3 * line) & 7)) ++line;
            for (const int other : {line, line - 1, line + 1, line - 2, line + 2})
                if (_targets.empty()) collect(side, [&](int place) { return place / 3 == other; });
            return _targets;
        }
        collect(side, [](int) { return true; });
        int wanted = std::min(skill.count, int(_targets.size()));
        if (wanted == int(_targets.size())) return _targets;
        // The chosen ones move to the front of the list.
        const auto weight = [&](int place) { return hunts ? aim[2 - place / 3] : aim[place / 3]; };
        for (int chosen = 0; chosen < wanted; ++chosen) {
            int all = 0;
            for (std::size_t i = chosen; i < _targets.size(); ++i) all += weight(_targets[i]);
            int left = int(_random() % unsigned(all));
            std::size_t found = chosen;
            while ((left -= weight(_targets[found])) >= 0) ++found;
            std::swap(_targets[chosen], _targets[found]);
        }
        _targets.resize(std::size_t(wanted));
        return _targets;
    }

    template <class F>
    void collect(Side side, F&& wanted) {
        _targets.clear();
        for (int place = 0; place < places; ++place)
            if (_sides[side][place].who && wanted(place)) _targets.push_back(place);
    }

    // ---- What it does

    Hit heal(const Standing& actor, const Skill& skill, int place, Side side) {
        Standing& target = _sides[side][place];
        const float points = attackOf(actor) * float(skill.power) / 100 * (1 + actor.strengths.healing / 100) * about();
        const int healed = std::clamp(int(points), 1, target.who->hp - target.hp);
        target.hp += healed;
        return {place, -healed, false, false};
    }

    Hit strike(const Standing& actor, const Skill& skill, int place, Side side) {
        Standing& target = _sides[side][place];
        const Fighter &by = *actor.who, &who = *target.who;
        const float misses = missChance + who.dodge + target.strengths.dodge - by.hit - actor.strengths.insight;
        if (happens(std::min(misses, mostMisses))) return {place, 0, false, false};
        const bool critical =
            happens(std::min(critChance + by.crit - who.toughness - target.strengths.insight, mostCrits));

        const bool physical = skill.kind == Skill::Physical;
        const float attack = attackOf(actor), defence = physical ? who.physical : who.magic;
        float points = attack * float(skill.power) / 100 * attack / (attack + defence) * hardnessNow() * about();
        points *= physical ? 1 - target.strengths.shield / 100 : 1 + actor.strengths.magic / 100;
        if (critical) points *= critDamage;
        const int damage = std::max(int(points), 1);
        target.hp -= damage;
        target.spirit += hurtSpirit;
        const bool dies = target.hp <= 0;
        if (dies) target.who = nullptr;
        return {place, damage, dies, critical};
    }

    // Heals don't get stronger with the rounds.
    float hardnessNow() const { return hardness * (1 + harderEachRound * float(_round - 1)); }

    float attackOf(const Standing& actor) const {
        return float(actor.who->attack) * (1 + actor.strengths.courage * float(_round - 1) / 100);
    }

    float random() { return float(_random() >> 8) / float(1 << 24); }
    bool happens(float percent) { return random() * 100 < percent; }
    float about() { return 1 - spread + 2 * spread * random(); }

    // ---- The record

    template <class... Part>
    void write(const Part&... parts) {
        if (_record) (append(parts), ...);
    }
    void append(const char* text) { *_record += text; }
    void append(int number) {
        char digits[12];
        _record->append(digits, std::to_chars(digits, std::end(digits), number).ptr);
    }

    void writeStep(Side side, int place, Side reached, const Skill& skill) {
        if (!_record) return;
        write("1:", _round, ";2:", side + 1, ";3:", place, ";4:", reached + 1);
        const auto list = [&](const char* key, auto&& value) {
            for (const Hit& hit : _hits) write(&hit == _hits.data() ? key : ",", int(value(hit)));
        };
        list(";5:", [](const Hit& hit) { return hit.place; });
        list(";6:", [](const Hit& hit) { return hit.amount; });
        list(";8:", [](const Hit& hit) { return hit.dies; });
        list(";9:", [](const Hit& hit) { return hit.critical; });
        write(";11:", skill.number, "|");
    }

    std::mt19937& _random;
    std::string* _record;
    std::array<Grid, 2> _sides;
    int _waves = 0, _round = 1, _actions = 0;
    std::vector<int> _targets;
    std::vector<Hit> _hits;
};

}  // namespace

Outcome fight(const Team& players, const std::vector<Team>& waves, std::mt19937& random, std::string* record) {
    return Battle(random, record).run(players, waves);
}

}  // namespace server::battle
