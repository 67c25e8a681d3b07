#include "Classes/data/UserItems.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/data/PlayerScreens.h"
#include "Classes/util/Row.h"
#include "Classes/util/Sum.h"
#include "engine/base/Json.h"

namespace json = engine::json;
using util::ConfigDatabase;

namespace gameobject {

void UserEquipment::read(Row& row) {
    const auto& database = util::tables();
    row("id", _EquipmentCardID);
    row.with("equip_id",
             [&](const Json::Value& id) { _Equipment = database.getEquipmentByID(json::looseInteger(id)); });
    row.with("level", [&](const Json::Value& level) {
        if (_Equipment) _Equipment->load(json::looseInteger(level));
    });
}

void UserDestiny::read(Row& row) {
    row("id", _UserDestinyId)("grid_id", _GridId)("level", _Level)("cur_exp", _Exp);
}

bool UserDestiny::loadObject() {
    if (_CardId > 0) _UserHero = player().getUserHeroByID(_CardId);
    if (_Level <= 0) return false;
    const auto id = std::int64_t(_Level) * Destiny::levelStep + _GridId;
    const bool fits = id == int(id);
    _Destiny = fits ? util::tables().getDestinyByDestinyID(int(id)) : nullptr;
    return _Destiny != nullptr;
}

void DebrisItem::read(Row& row) {
    row("num", _Count);
    row.with("debris_id",
             [this](const Json::Value& id) { _Debris = util::tables().getEquipDebrisByID(json::looseInteger(id)); });
}

void BountyReward::read(Row& row) {
    row("gold", _Gold)("treasure", _Treasure);
}

void BountyReward::userUpdate() const {
    User& user = player();
    user.setTreasure(util::sum(user.getTreasure(), _Treasure));
    user.setGold(util::sum(user.getGold(), _Gold));
    onScreen(&PlayerBar::refresh);
}

}  // namespace gameobject
