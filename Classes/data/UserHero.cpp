#include "Classes/data/UserHero.h"

#include "Classes/data/DataManager.h"
#include "Classes/util/Row.h"
#include "engine/base/Json.h"

namespace json = engine::json;

namespace gameobject {

namespace {

// The lists of ids stand as JSON inside a text: "[31,32]".
void readIds(Row& row, const char* key, std::vector<int>& ids) {
    row.with(key, [&](const Json::Value& text) {
        ids.clear();
        const Json::Value list = json::nested(text);
        for (std::size_t i = 0; list.isArray() && i < list.size(); ++i) {
            ids.push_back(json::looseInteger(json::element(list, i)));
        }
    });
}

}  // namespace

Ref<UserHero> UserHero::create(int heroID, int level, int cardID) {
    const auto card = create();
    card->_HeroID = heroID;
    card->_HeroLevel = level;
    card->_CardID = cardID;
    return card->loadObjects() ? card : nullptr;
}

void UserHero::read(Row& row) {
    row("card_id", _CardID)("hero_id", _HeroID)("user_id", _UserID);
    row("hero_level", _HeroLevel)("hero_exp", _HeroEXP);
    row("hp", _HP)("hp", _HpFinal);
    row("attack", _Attack)("attack", _AttackFinal);
    row("currentSpleen", _CurrentSpleen)("spleenMax", _SpleenMax);
    row("isLife", _Life);
    row("hero_normalskill", _TalentSkillNO)("hero_specialskill", _ActiveSkillNO);
    row("hero_attr", _Attr);
    readIds(row, "hero_grids", _HeroGridIds);
    readIds(row, "hero_equips", _HeroEquipsIds);
}

Json::Value UserHero::writeJson(Json::Value value, bool wrap, const char* name) const {
    Json::Value fields = wrap || !value.isObject() ? Json::Value(Json::objectValue) : std::move(value);
    const std::pair<const char*, int> numbers[] = {
        {"card_id", _CardID},      {"hero_id", _HeroID}, {"user_id", _UserID}, {"hero_level", _HeroLevel},
        {"hero_exp", _HeroEXP},    {"hp", _HP},          {"attack", _Attack},  {"currentSpleen", _CurrentSpleen},
        {"spleenMax", _SpleenMax},
    };
    for (const auto& [key, number] : numbers) {
        if (number != 0) fields[key] = number;
    }
    if (_Life) fields["isLife"] = true;
    return wrap ? wrapped(std::move(fields), name) : fields;
}

bool UserHero::clone(const UserHero& source) {
    _CardID = source._CardID;
    _HeroID = source._HeroID;
    _UserID = source._UserID;
    _HeroLevel = source._HeroLevel;
    _HeroEXP = source._HeroEXP;
    _CurrentSpleen = source._CurrentSpleen;
    _SpleenMax = source._SpleenMax;
    _Life = source._Life;
    // These stay only when the hero is unknown; else they are computed below.
    _HP = source._HP;
    _HpAddPercent = source._HpAddPercent;
    _HpFinal = source._HpFinal;
    _Attack = source._Attack;
    _AttackAddPercent = source._AttackAddPercent;
    _AttackFinal = source._AttackFinal;
    _pDef = source._pDef;
    _PDefAddPercent = source._PDefAddPercent;
    _pDefFinal = source._pDefFinal;
    _mDef = source._mDef;
    _MDefAddPercent = source._MDefAddPercent;
    _mDefFinal = source._mDefFinal;
    _HeroGrid.insert(_HeroGrid.end(), source._HeroGrid.begin(), source._HeroGrid.end());
    return loadObjects();
}

void UserHero::loadHeroGrid(const User& user) {
    for (const auto& item : std::exchange(_HeroGrid, {})) {
        if (item->getUserHero() != this) continue;
        item->setUserHero(nullptr);
        item->setCardId(0);
    }
    for (const int id : _HeroGridIds) {
        UserDestiny* item = user.getUserDestinyById(id);
        if (!item) continue;
        item->setCardId(_CardID);
        item->setUserHero(this);
        _HeroGrid.push_back(item);
    }
}

void UserHero::loadHeroEquipment(const User& user) {
    for (const auto& piece : std::exchange(_HeroEquipses, {})) {
        if (piece->getUserHero() == this) piece->setUserHero(nullptr);
    }
    for (const int id : _HeroEquipsIds) {
        UserEquipment* piece = user.getUserEquipmentByID(id);
        if (!piece) continue;
        piece->setUserHero(this);
        _HeroEquipses.push_back(piece);
    }
}

void UserHero::takeGearOff() {
    _HeroGridIds.clear();
    _HeroEquipsIds.clear();
}

void UserHero::forgetGear() {
    _HeroGridIds.clear();
    _HeroGrid.clear();
    _HeroEquipsIds.clear();
    _HeroEquipses.clear();
}

}  // namespace gameobject
