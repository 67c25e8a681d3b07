#include "Classes/object/Tactics.h"

#include "Classes/util/Row.h"

namespace gameobject {

void TacticsRequirement::read(Row& row) {
    row.whole("gold", _Gold);
    row.whole("treasure", _Treasure);
    row.whole("level", _Level);
}

void Tactics::read(Row& row) {
    row.whole("tactics_id", _ID);
    row("tactics_name", _Name);
    row("tactics_desc", _Desc);
    row.whole("tactics_attr", _Attr);
    row.whole("tactics_no", _Nomber);
    row.whole("tactics_attack", _Attack);
    row.whole("tactics_defense", _Defense);
    row.whole("tactics_sdefense", _Sdefanse);
    row.whole("tactics_hp", _HP);
    row.whole("tactics_crit", _Crit);
    row.whole("tactics_dodge", _Dodge);
    row.whole("tactics_batting", _Batting);
    row.whole("tactics_toughness", _Toughness);
    if (row.has("tactics_requirement")) _TacticsRequirement = gameobject::TacticsRequirement::create();
    row.filled("tactics_requirement").inside("tactics_requirement", [this](Row& inner) {
        _TacticsRequirement->read(inner);
    });
    row("tactics_dos", _Positions);
}

const char* Tactics::getElementFileNameByTYPE(int type) {
    switch (type) {
        case 1:
            return "nature_1.png";
        case 2:
            return "nature_2.png";
        case 4:
            return "nature_3.png";
        case 8:
            return "nature_4.png";
        case 16:
            return "nature_5.png";
        default:
            return "nature_all.png";
    }
}

}  // namespace gameobject
