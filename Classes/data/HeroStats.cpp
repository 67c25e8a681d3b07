// The stats of a hero card. Battles are fought on the server, which counts hit points by the same rules.
#include <limits>
#include <map>

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/data/UserHero.h"

namespace gameobject {

namespace {

using LineUp = std::vector<const UserHero*>;

// Sums of what servers and tables send stay within an int, whatever they send.
int toInt(std::int64_t value) {
    return static_cast<int>(value);
}
int toInt(float value) {
    // The negated comparison also catches NaN, which compares false with everything and so becomes
    // the smallest int. The upper limit rounds to 2147483648 as a float, and any float below that
    // fits an int.
    if (!(value > float(std::numeric_limits<int>::min()))) return std::numeric_limits<int>::min();
    return value < float(std::numeric_limits<int>::max()) ? int(value) : std::numeric_limits<int>::max();
}

// All partners that the group names are in the line-up; the card itself is none.
bool isComplete(const Group& group, const UserHero& card, const LineUp& lineUp) {
    // Partners are matched by hero name, not by id, and a line-up card whose hero is not loaded
    // matches nothing. A group that names nobody counts as complete.
    const auto& names = group.getMatchCard();
    return std::all_of(names.begin(), names.end(), [&](const std::string& name) {
        return std::any_of(lineUp.begin(), lineUp.end(), [&](const UserHero* other) {
            return other->getCardID() != card.getCardID() && other->getHero() &&
                   other->getHero()->getHeroName() == name;
        });
    });
}

}  // namespace

std::vector<const Group*> completeGroups(const Hero& hero, const std::function<bool(const Group&)>& isComplete) {
    std::vector<const Group*> complete;
    for (const int id : hero.getHeroGroups()) {
        const Group* group = util::tables().getGroupByID(id);
        const auto isSame = [&](const Group* other) {
            return !group->getName().empty() && other->getName() == group->getName();
        };
        // The null check has to come first, because isSame reads the group. Only groups already
        // found complete block a namesake: if the first of two equal names is incomplete, the
        // second can still count. Groups without a name never block each other.
        if (group && std::none_of(complete.begin(), complete.end(), isSame) && isComplete(*group))
            complete.push_back(group);
    }
    return complete;
}

bool UserHero::loadObjects() {
    return loadObjects(player());
}

bool UserHero::loadObjects(const User& owner) {
    // The bonuses are wrapped in a lambda because load must run them in the middle of its work,
    // after the old sums are cleared and the hero is set.
    return load([&] { calculateExtProperty(owner); });
}

bool UserHero::loadObjects(const List<DefenderHeroData>& lineUp, int tactics, int dragonID, int dragonLevel) {
    return load([&] { calculateExtProperty(lineUp, tactics, dragonID, dragonLevel); });
}

template <class F>
bool UserHero::load(F&& addLineUp) {
    const auto& database = util::tables();
    const Ref<const gameobject::Hero> hero = database.getHeroByID(_HeroID);
    // An unknown hero leaves before anything is reset, so the card keeps the values it had.
    if (!hero) return false;
    // Everything below adds to these sums, so they start from zero; otherwise loading a card twice
    // would double its bonuses.
    _Destiny = _Equip = _Dragon = {};
    clearPercents();
    addGear();
    if (_Attr == 0) _Attr = hero->getHeroAttr();
    // This must be set before addLineUp, which skips the partner groups while there is no hero. In
    // turn refresh comes after it, because it works the collected percents into the final stats.
    _Hero = hero;
    addLineUp();
    refresh();
    // Only a number still at 0 is taken from the hero's table row; one that the card already has
    // stays. The lookups below need the number, so this goes first.
    if (_TalentSkillNO == 0) _TalentSkillNO = hero->getHeroNormalSkill();
    if (_ActiveSkillNO == 0) _ActiveSkillNO = hero->getHeroSpecialSkill();
    if (auto* skill = database.getSkillDetailByNumber(_TalentSkillNO)) _TalentSkill = skill;
    if (auto* skill = database.getSkillDetailByNumber(_ActiveSkillNO)) _ActiveSkill = skill;
    return true;
}

void UserHero::addGear() {
    const auto& database = util::tables();
    for (const auto& item : _HeroGrid) {
        if (item->getDestiny()) _Destiny.assign(*item->getDestiny());
    }
    std::map<int, int> piecesBySet;
    for (const auto& piece : _HeroEquipses) {
        // A piece without its table entry gives neither its own bonus nor a count towards a set.
        if (!piece->getEquipment()) continue;
        calculateEquipsetProperty(piece->getEquipment()->getEqProperty());
        const Equipset* set = database.getEquipSetByID(piece->getEquipment()->getEquipmentID());
        if (set) ++piecesBySet[set->getEquipsetID()];
    }
    // Only the highest step that is reached counts.
    for (const auto& [id, pieces] : piecesBySet) {
        const Equipset& set = *database.getEquipSetByEquipsetID(id);
        // Steps replace each other: five pieces of a set bring the bonus for four and not also the
        // one for two, and a single piece brings none.
        if (pieces >= 6) {
            calculateEquipsetProperty(set.getEqProperty6());
        } else if (pieces >= 4) {
            calculateEquipsetProperty(set.getEqProperty4());
        } else if (pieces >= 2) {
            calculateEquipsetProperty(set.getEqProperty2());
        }
    }
}

void UserHero::calculateEquipsetProperty(const List<EqProperty>& properties) {
    for (const auto& property : properties) _Equip.add(*property);
}

void UserHero::addDragonArrt(const DragonObj* stage, int count) {
    if (!stage) return;
    const auto& properties = stage->getDragonProperty();
    // The count is cut to the length of the list, so a stage with fewer properties than levels
    // gives what it has. A count of 0 adds nothing.
    for (int i = 0; i < count && i < int(properties.size()); ++i) _Dragon.add(*properties[i]);
}

void UserHero::calculateExtProperty(const User& user) {
    // The line-up holds plain pointers that own nothing; the user keeps the cards alive while the
    // bonuses are added.
    LineUp lineUp;
    if (user.getCaptainObj()) lineUp.push_back(user.getCaptainObj().get());
    for (const auto& member : user.getFighterMembers()) lineUp.push_back(member.get());
    addLineUpBonuses(lineUp, user.activeFormation(), user.getDragonID(), user.getDragonLevel());
}

void UserHero::calculateExtProperty(const List<DefenderHeroData>& slots, int tactics, int dragonID, int dragonLevel) {
    LineUp lineUp;
    for (const auto& slot : slots) {
        // Empty slots are left out, so the partner check sees only cards that are really there.
        if (slot->getPlayerHero()) lineUp.push_back(slot->getPlayerHero().get());
    }
    addLineUpBonuses(lineUp, util::tables().getTacticsByNumber(tactics), dragonID, dragonLevel);
}

void UserHero::addLineUpBonuses(const LineUp& lineUp, const Tactics* tactics, int dragonID, int dragonLevel) {
    constexpr int dragonLevels = 10;
    const auto& database = util::tables();
    for (const UserHero* entry : lineUp) {
        // Bonuses are added only where the line-up contains this very card, found by its CardID. A
        // card outside the line-up ends up with its own values and its gear.
        if (entry->getCardID() != _CardID) continue;
        if (tactics) addPercents(*tactics);
        for (const auto& stage : database.getDragonObjs()) {
            // Stages below the present one count with up to ten properties, the present one with
            // those of its finished levels. With dragon 3 at level 4, stages 1 and 2 give up to
            // ten each and stage 3 gives its first three. Level 0 is treated like level 1 and
            // gives none of its own.
            if (stage->getDragonID() < dragonID) addDragonArrt(stage.get(), dragonLevels);
            // A level is finished when the next one has begun.
            if (stage->getDragonID() == dragonID) addDragonArrt(stage.get(), std::max(dragonLevel, 1) - 1);
        }
        if (!_Hero) continue;
        const auto complete = [&](const Group& group) { return isComplete(group, *this, lineUp); };
        for (const Group* group : completeGroups(*_Hero, complete)) addPercents(*group);
    }
}

void UserHero::addPercents(const Tactics& tactics) {
    // One operand is widened first so that the addition itself is done in 64 bits and cannot
    // overflow an int.
    _HpAddPercent = toInt(std::int64_t(_HpAddPercent) + tactics.getHP());
    _AttackAddPercent = toInt(std::int64_t(_AttackAddPercent) + tactics.getAttack());
    _PDefAddPercent += float(tactics.getDefense());
    _MDefAddPercent += float(tactics.getSdefanse());
    _BattingAddPercent += float(tactics.getBatting());
    _DodgeAddPercent += float(tactics.getDodge());
    _CritAddPercent += float(tactics.getCrit());
    _ToughnessAddPercent += float(tactics.getToughness());
}

void UserHero::addPercents(const Group& group) {
    _HpAddPercent = toInt(std::int64_t(_HpAddPercent) + group.getaddHp());
    _AttackAddPercent = toInt(std::int64_t(_AttackAddPercent) + group.getAddAtk());
    _PDefAddPercent += float(group.getAddDfs());
    _MDefAddPercent += float(group.getAddMDfs());
    _BattingAddPercent += float(group.getAddExact());
    _DodgeAddPercent += float(group.getaddDodge());
    _CritAddPercent += float(group.getaddCrit());
    _ToughnessAddPercent += float(group.getAddToughness());
}

void UserHero::clearPercents() {
    // The last four have to be cleared before each refresh, which adds the card's rates into these
    // same fields.
    _HpAddPercent = _AttackAddPercent = 0;
    _PDefAddPercent = _MDefAddPercent = 0;
    _BattingAddPercent = _DodgeAddPercent = _CritAddPercent = _ToughnessAddPercent = 0;
}

void UserHero::refresh() {
    if (!_Hero) return;
    // The table's base value is that of level 1, so growth counts from the level below: base 100
    // and growth 10 make 140 at level 5.
    const auto levels = std::int64_t(_HeroLevel) - 1;
    _HP = toInt(_Hero->getHeroHpIncrement() * levels + _Hero->getHeroHp());
    _Attack = toInt(_Hero->getHeroAttackIncrement() * levels + _Hero->getHeroAttack());
    _pDef = _Hero->getHeroDefenseUp() * float(levels) + _Hero->getHeroDefense();
    _mDef = _Hero->getHeroSDefenseUp() * float(levels) + _Hero->getHeroSDefense();

    // In single precision, as the server counts: 1500 with 30 percent more are 1949. The dragon soul's percents don't
    // count here.
    const auto withBonus = [](float base, float percent, float destiny, float equip, float dragon) {
        // Percents from all sources are summed before they multiply, and they raise only the
        // card's own value; the points of destiny, equipment and dragon come on top unchanged. A
        // base of 1000 with 30, 15 and 5 percent and 60 points in all gives 1500 + 60 = 1560.
        return base * (1 + percent / 100) + destiny + equip + dragon;
    };
    const auto sum = [](std::int64_t a, std::int64_t b, std::int64_t c) { return float(toInt(a + b + c)); };
    _HpFinal = toInt(withBonus(float(_HP), sum(_HpAddPercent, _Destiny.HPPercent, _Equip.HPPercent), float(_Destiny.HP),
                               float(_Equip.HP), float(_Dragon.HP)));
    _AttackFinal = toInt(withBonus(float(_Attack), sum(_AttackAddPercent, _Destiny.AttackPercent, _Equip.AttackPercent),
                                   float(_Destiny.Attack), float(_Equip.Attack), float(_Dragon.Attack)));
    _pDefFinal = withBonus(_pDef, _PDefAddPercent + _Destiny.PDefAddPercent + _Equip.PDefAddPercent, _Destiny.pDef,
                           _Equip.pDef, _Dragon.pDef);
    _mDefFinal = withBonus(_mDef, _MDefAddPercent + _Destiny.MDefAddPercent + _Equip.MDefAddPercent, _Destiny.mDef,
                           _Equip.mDef, _Dragon.mDef);

    // Rates are added up as they are, with no base to multiply. The member pointer picks the same
    // rate out of all three bonus sets. The result goes back into the field that held the
    // line-up's share, so a second refresh without clearPercents would count hero, destiny,
    // equipment and dragon again.
    const auto addRate = [this](float& rate, int own, float HeroBonus::*of) {
        rate = rate + _Destiny.*of + float(own) + _Equip.*of + _Dragon.*of;
    };
    addRate(_CritAddPercent, _Hero->getHeroCrit(), &HeroBonus::CritAddPercent);
    addRate(_BattingAddPercent, _Hero->getHeroBatting(), &HeroBonus::BattingAddPercent);
    addRate(_DodgeAddPercent, _Hero->getHeroDodge(), &HeroBonus::DodgeAddPercent);
    addRate(_ToughnessAddPercent, _Hero->getHeroToughness(), &HeroBonus::ToughnessAddPercent);
}

std::int64_t UserHero::getFightPoint() const {
    if (!_Hero) return 0;
    // Both defences are averaged and weigh five times: 100 and 60 count as 400.
    const int defence = toInt((_pDefFinal + _mDefFinal) / 2 * 5);
    const int strength = toInt(std::int64_t(_HpFinal) + _AttackFinal + defence);
    // The division drops its remainder before the stars multiply. Hit points 3000, attack 1000 and
    // defence 400 make 4400, which gives 36, and with 3 stars 36 * 10 = 360.
    return std::int64_t(strength / 120) * (std::int64_t(_Hero->getHeroStar()) + 7);
}

int UserHero::getCardSellPrice() const {
    constexpr int goldPerLevel[] = {0, 10, 20, 40, 100, 200};  // by quality
    const int quality = _Hero ? _Hero->getHeroQuality() : 0;
    // The check keeps the index inside the table, and a card without a loaded hero has quality 0
    // and sells for nothing. Quality 4 at level 30 brings 30 * 100 = 3000.
    if (quality < 1 || quality >= int(std::size(goldPerLevel))) return 0;
    return toInt(std::int64_t(_HeroLevel) * goldPerLevel[quality]);
}

void UserHero::loadGroupBuff(const Group* group) {
    if (group) _HP = toInt(std::int64_t(_HP) + group->getaddHp());
}

}  // namespace gameobject
