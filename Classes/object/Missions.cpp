#include "Classes/object/Missions.h"

#include "Classes/util/Row.h"
#include "engine/base/Json.h"
#include "engine/base/Trace.h"

using gameobject::Row;

void Missions::read(Row& row) {
    _StarLevel = 0;
    row("mission_name", _MissionsName);
    row("mission_des", _MissionsDes);
    row("mission_main", _MapIndex);
    row("mission_secondary", _MapLevel);
    row("mission_type", _MissionsType);
    row("mission_monster", _MissionsMonster);
    row("mission_level", _MissionsLevel);
    row("mission_manual", _Tili);
    row.numbered("mission_items", [this](int id, const Json::Value& level) {
        const auto card = MissionItemCard::create();
        card->setCardId(id);
        card->setCardLev(engine::json::looseInteger(level));
        engine::trace("cardid=%d,lev=%d", id, card->getCardLev());
        _MissionItems.push_back(card);
    });
}

void MissionSpecial::read(Row& row) {
    row("mission_name", _MissionsName);
    row("mission_id", _MapIndex);
    row("mission_type", _MissionsType);
    row("mission_monster", _MissionsMonster);
    row("mission_level", _MissionsLevel);
    row("mission_point", _MissionPoint);
}
