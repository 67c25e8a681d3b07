#pragma once

#include "Classes/object/Destiny.h"
#include "Classes/object/Equipment.h"

namespace gameobject {

// What one source (destinies, equipment or the dragon soul) adds to a hero card. The names with "Percent" are percent.
struct HeroBonus {
    int HP = 0;
    int HPPercent = 0;
    int Attack = 0;
    int AttackPercent = 0;
    float CritAddPercent = 0;
    float BattingAddPercent = 0;
    float DodgeAddPercent = 0;
    float ToughnessAddPercent = 0;
    float pDef = 0;
    float PDefAddPercent = 0;
    float mDef = 0;
    float MDefAddPercent = 0;

    // Properties of equipment, sets and the dragon soul add up.
    void add(const EqProperty& property);
    // A destiny takes the place of an earlier one of the same kind.
    void assign(const Destiny& destiny);
};

}  // namespace gameobject

// The accessors of one source's bonuses: HERO_BONUS(Equip) gives getEquipHP, setEquipHP and so on, and _Equip.
#define HERO_BONUS_VALUE(type, Source, Name) \
    type get##Source##Name() const {         \
        return _##Source.Name;               \
    }                                        \
    void set##Source##Name(type value) {     \
        _##Source.Name = value;              \
    }

#define HERO_BONUS(Source)                               \
public:                                                  \
    const HeroBonus& get##Source##Bonus() const {        \
        return _##Source;                                \
    }                                                    \
    HERO_BONUS_VALUE(int, Source, HP)                    \
    HERO_BONUS_VALUE(int, Source, HPPercent)             \
    HERO_BONUS_VALUE(int, Source, Attack)                \
    HERO_BONUS_VALUE(int, Source, AttackPercent)         \
    HERO_BONUS_VALUE(float, Source, CritAddPercent)      \
    HERO_BONUS_VALUE(float, Source, BattingAddPercent)   \
    HERO_BONUS_VALUE(float, Source, DodgeAddPercent)     \
    HERO_BONUS_VALUE(float, Source, ToughnessAddPercent) \
    HERO_BONUS_VALUE(float, Source, pDef)                \
    HERO_BONUS_VALUE(float, Source, PDefAddPercent)      \
    HERO_BONUS_VALUE(float, Source, mDef)                \
    HERO_BONUS_VALUE(float, Source, MDefAddPercent)      \
                                                         \
protected:                                               \
    HeroBonus _##Source
