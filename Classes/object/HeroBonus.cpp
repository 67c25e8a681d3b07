#include "Classes/object/HeroBonus.h"

namespace gameobject {

namespace {

// Where a stat counts as a flat amount and as percent. Rates have no flat amount.
struct Places {
    int HeroBonus::*flatWhole = nullptr;
    int HeroBonus::*percentWhole = nullptr;
    float HeroBonus::*flat = nullptr;
    float HeroBonus::*percent = nullptr;
};

constexpr Places wholes(int HeroBonus::*flat, int HeroBonus::*percent) {
    return {flat, percent, nullptr, nullptr};
}
constexpr Places parts(float HeroBonus::*flat, float HeroBonus::*percent) {
    return {nullptr, nullptr, flat, percent};
}

// By EqProperty::Kind, from 1.
constexpr Places places[] = {
    wholes(&HeroBonus::Attack, &HeroBonus::AttackPercent),
    wholes(&HeroBonus::HP, &HeroBonus::HPPercent),
    parts(&HeroBonus::pDef, &HeroBonus::PDefAddPercent),
    parts(&HeroBonus::mDef, &HeroBonus::MDefAddPercent),
    parts(nullptr, &HeroBonus::CritAddPercent),
    parts(nullptr, &HeroBonus::BattingAddPercent),
    parts(nullptr, &HeroBonus::ToughnessAddPercent),
    parts(nullptr, &HeroBonus::DodgeAddPercent),
};

// What Destiny::Kind, from 1, is called there.
constexpr EqProperty::Kind destinyKinds[] = {
    EqProperty::Hp,    EqProperty::Attack,          EqProperty::Crit,        EqProperty::Toughness, EqProperty::Hit,
    EqProperty::Dodge, EqProperty::PhysicalDefence, EqProperty::MagicDefence};

// Calls with the field that the property belongs to; unknown kinds have none.
template <class F>
void change(HeroBonus& bonus, int kind, int valueType, F&& change) {
    if (kind < 1 || kind > int(std::size(places))) return;
    const Places& place = places[kind - 1];
    const bool isFlat = valueType == EqProperty::Flat;
    if (const auto whole = isFlat ? place.flatWhole : place.percentWhole) change(bonus.*whole);
    if (const auto part = isFlat ? place.flat : place.percent) change(bonus.*part);
}

}  // namespace

void HeroBonus::add(const EqProperty& property) {
    change(*this, property.getPropertyType(), property.getValueType(), [&](auto& field) {
        using Wide = std::conditional_t<std::is_integral_v<std::decay_t<decltype(field)>>, std::int64_t, float>;
        field = static_cast<std::decay_t<decltype(field)>>(Wide(field) + Wide(property.getPropertyValue()));
    });
}

void HeroBonus::assign(const Destiny& destiny) {
    const int kind = destiny.getPropertyType();
    if (kind < 1 || kind > int(std::size(destinyKinds))) return;
    change(*this, destinyKinds[kind - 1], destiny.getValueType(),
           [&](auto& field) { field = static_cast<std::decay_t<decltype(field)>>(destiny.getPropertyValue()); });
}

}  // namespace gameobject
