#include "Classes/data/Soul.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/util/Row.h"
#include "Classes/util/Sum.h"
#include "engine/base/Json.h"

namespace json = engine::json;
using util::ConfigDatabase;

namespace gameobject {

void CardSoul::read(Row& row) {
    row.with("heroId", [this](const Json::Value& id) { _Card = util::tables().getHeroByID(json::looseInteger(id)); });
    row("soulNum", _Count);
}

void Soul::read(Row& row) {
    row("id", _ID)("user_id", _UserID);
    row("user_upgradesoul", _UserUpgradeSoul)("user_goldsoul", _UserGoldSoul)("user_woodsoul", _UserWoodSoul);
    row("user_watersoul", _UserWaterSoul)("user_firesoul", _UserFireSoul)("user_earthsoul", _UserEarthSoul);
    row.with("user_herosoul", [this](const Json::Value& list) {
        if (!list.isArray()) return;
        _CardSouls.clear();
        for (const Json::Value& one : list) {
            _CardSouls.push_back(CardSoul::create());
            _CardSouls.back()->readJson(one);
        }
    });
}

void Soul::addSoul(const Soul& gain) {
    const auto add = [&](int Soul::*count) { this->*count = util::sum(this->*count, gain.*count); };
    for (const auto count : {&Soul::_UserUpgradeSoul, &Soul::_UserGoldSoul, &Soul::_UserWoodSoul, &Soul::_UserWaterSoul,
                             &Soul::_UserFireSoul, &Soul::_UserEarthSoul}) {
        add(count);
    }
    for (const auto& gained : gain._CardSouls) {
        const auto own = std::find_if(_CardSouls.begin(), _CardSouls.end(), [&](const Ref<CardSoul>& one) {
            return one->getCard() && gained->getCard() && one->getCard()->getHeroID() == gained->getCard()->getHeroID();
        });
        if (own != _CardSouls.end()) {
            (*own)->setCount(util::sum((*own)->getCount(), gained->getCount()));
            continue;
        }
        _CardSouls.push_back(CardSoul::create());
        _CardSouls.back()->setCard(gained->getCard());
        _CardSouls.back()->setCount(gained->getCount());
    }
}

}  // namespace gameobject
