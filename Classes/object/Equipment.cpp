#include "Classes/object/Equipment.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Classes/util/Row.h"
#include "engine/base/Json.h"

namespace json = engine::json;

namespace gameobject {

bool EqProperty::onInit(int kind, int value, int valueType) {
    _PropertyType = kind;
    _PropertyValue = value;
    _ValueType = valueType;
    return true;
}

void readStats(Row& row, const char* key, List<EqProperty>& stats) {
    static constexpr struct {
        const char* name;
        EqProperty::Kind kind;
        EqProperty::Value type;
    } known[] = {
        {"attack", EqProperty::Attack, EqProperty::Flat},
        {"attack_prob", EqProperty::Attack, EqProperty::Percent},
        {"blood", EqProperty::Hp, EqProperty::Flat},
        {"blood_prob", EqProperty::Hp, EqProperty::Percent},
        {"fence", EqProperty::PhysicalDefence, EqProperty::Flat},
        {"fence_prob", EqProperty::PhysicalDefence, EqProperty::Percent},
        {"vitality", EqProperty::MagicDefence, EqProperty::Flat},
        {"vitality_prob", EqProperty::MagicDefence, EqProperty::Percent},
        {"strike", EqProperty::Crit, EqProperty::Flat},
        {"strike_prob", EqProperty::Crit, EqProperty::Percent},
        {"hit", EqProperty::Hit, EqProperty::Flat},
        {"hit_prob", EqProperty::Hit, EqProperty::Percent},
        {"tenacity", EqProperty::Toughness, EqProperty::Flat},
        {"tenacity_prob", EqProperty::Toughness, EqProperty::Percent},
        {"elude", EqProperty::Dodge, EqProperty::Flat},
        {"elude_prob", EqProperty::Dodge, EqProperty::Percent},
    };
    row.members(key, [&](const std::string_view name, const Json::Value& member) {
        const auto stat = std::find_if(std::begin(known), std::end(known), [&](auto& one) { return one.name == name; });
        const int value = json::looseInteger(member);
        if (stat == std::end(known) || value <= 0) return;
        stats.push_back(EqProperty::create());
        stats.back()->onInit(stat->kind, value, stat->type);
    });
}

void Equipment::read(Row& row) {
    row("equip_id", _EquipmentID);
    row("name", _Name);
    row("discription", _Describle);
    row("limit_level", _LevelLimit);
    row("type", _EquipmentType);
    row("quality", _Quality);
    row("resource", _Resource);
    readStats(row, "addition", _EqProperty);
}

namespace {

// What each type is worn for, and how much of it all levels together give at quality and limit 1.
constexpr struct {
    int stat, growth;
} types[] = {{0, 0},
             {EqProperty::Attack, 80},
             {EqProperty::Attack, 80},
             {EqProperty::PhysicalDefence, 128},
             {EqProperty::Hp, 240},
             {EqProperty::Hp, 240},
             {EqProperty::MagicDefence, 128}};

const auto& typeOf(const Equipment& piece) {
    const int type = piece.getEquipmentType();
    return types[type >= 1 && type < int(std::size(types)) ? type : 0];
}

}  // namespace

int Equipment::mainStat() const {
    return typeOf(*this).stat;
}

void Equipment::load(int newLevel) {
    const int levels = int(unsigned(newLevel) - unsigned(_Level));
    _Level = newLevel;
    for (const auto& stat : _EqProperty) {
        if (stat->getPropertyValue() <= 0 || stat->getPropertyType() != mainStat()) continue;
        const double increase =
            double(std::int64_t(levels) * typeOf(*this).growth) * (_Quality + _LevelLimit / 10.0) * 0.6 / 199.0 + 0.5;
        stat->setPropertyValue(
            int(std::clamp<double>(stat->getPropertyValue() + std::trunc(increase), std::numeric_limits<int>::min(),
                                   std::numeric_limits<int>::max())));
        return;
    }
}

void Equipset::read(Row& row) {
    row("equipset_id", _EquipsetID);
    row("name", _Name);
    row("discription", _Describle);
    row.filled("equips").withNested("equips", [this](const Json::Value& ids) {
        for (std::size_t i = 0; ids.isArray() && i < ids.size(); ++i) {
            _Equips.push_back(json::looseInteger(json::element(ids, i)));
        }
    });
    readStats(row, "addition_2", _EqProperty2);
    readStats(row, "addition_4", _EqProperty4);
    readStats(row, "addition_6", _EqProperty6);
}

void Debris::read(Row& row) {
    row("debris_id", _DebrisID);
    row("name", _DebrisName);
    row("discription", _DebrisDis);
    row("consume_glod", _DebrisGlod);
    row("collect_num", _DebrisNum);
    row("resource", _DebrisResource);
    row("equip_id", _EqID);
}

}  // namespace gameobject
