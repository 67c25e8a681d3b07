// What the small records of the player read from replies.
#include "Classes/data/DataManager.h"
#include "Classes/data/PlayerHooks.h"
#include "Classes/object/Row.h"
#include "Classes/util/ConfigDatabase.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"

namespace json = engine::json;
using util::ConfigDatabase;
using util::Tool;

namespace gameobject {

namespace {

// A mark is set by 1 alone.
void readMark(Row& row, const char* key, bool& mark) {
    row.with(key, [&](const Json::Value& value) { mark = json::looseInteger(value) == 1; });
}

// Servers tell how many seconds are left; records keep when that is.
template <class Time>
void readTimeLeft(Row& row, const char* key, Time& time) {
    row.with(key, [&](const Json::Value& value) { time = Tool::timeAfter(json::looseInteger(value)); });
}

}  // namespace

// ---- Equipment, destinies, fragments

void UserEquipment::read(Row& row) {
    const auto& database = ConfigDatabase::shareConfigDatabase();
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
    if (_CardId > 0) _UserHero = DataManager::shareDataManager().getUser()->getUserHeroByID(_CardId);
    if (_Level <= 0) return false;
    const auto id = std::int64_t(_Level) * Destiny::levelStep + _GridId;
    const bool fits = id == int(id);
    _Destiny = fits ? ConfigDatabase::shareConfigDatabase().getDestinyByDestinyID(int(id)) : nullptr;
    return _Destiny != nullptr;
}

void DebrisItem::read(Row& row) {
    row("num", _Count);
    row.with("debris_id", [this](const Json::Value& id) {
        _Debris = ConfigDatabase::shareConfigDatabase().getEquipDebrisByID(json::looseInteger(id));
    });
}

void BountyReward::read(Row& row) {
    row("gold", _Gold)("treasure", _Treasure);
}

void BountyReward::userUpdate() const {
    User& user = *DataManager::shareDataManager().getUser();
    user.setTreasure(int(std::int64_t(user.getTreasure()) + _Treasure));
    user.setGold(int(std::int64_t(user.getGold()) + _Gold));
    if (const auto& refresh = PlayerHooks::shareHooks().refreshPlayer) refresh();
}

// ---- Souls

void CardSoul::read(Row& row) {
    row.with("heroId", [this](const Json::Value& id) {
        _Card = ConfigDatabase::shareConfigDatabase().getHeroByID(json::looseInteger(id));
    });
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
    const auto add = [&](int Soul::*count) { this->*count = int(std::int64_t(this->*count) + gain.*count); };
    for (const auto count : {&Soul::_UserUpgradeSoul, &Soul::_UserGoldSoul, &Soul::_UserWoodSoul, &Soul::_UserWaterSoul,
                             &Soul::_UserFireSoul, &Soul::_UserEarthSoul}) {
        add(count);
    }
    for (const auto& gained : gain._CardSouls) {
        const auto own = std::find_if(_CardSouls.begin(), _CardSouls.end(), [&](const Ref<CardSoul>& one) {
            return one->getCard() && gained->getCard() && one->getCard()->getHeroID() == gained->getCard()->getHeroID();
        });
        if (own != _CardSouls.end()) {
            (*own)->setCount(int(std::int64_t((*own)->getCount()) + gained->getCount()));
            continue;
        }
        _CardSouls.push_back(CardSoul::create());
        _CardSouls.back()->setCard(gained->getCard());
        _CardSouls.back()->setCount(gained->getCount());
    }
}

// ---- Store

void DrawData::setSpecial(int seconds) {
    special = Tool::timeAfter(seconds);
}

void DrawData::setUltimate(int seconds) {
    ultimate = Tool::timeAfter(seconds);
}

void DrawData::read(Row& row) {
    row("times", times);
    readTimeLeft(row, "special", special);
    readTimeLeft(row, "ultimate", ultimate);
    row("drawTimes", _DrawTimes)("tenDrawTimes", _TenDrawTimes);
}

void StoreItem::read(Row& row) {
    _ResidueNum = -1;
    _Count = 1;
    row("mallId", _MallItemID)("price", _Price)("residueNum", _ResidueNum)("type", _PayType);
    row.with("itemId", [this](const Json::Value& id) {
        _Item = ConfigDatabase::shareConfigDatabase().getItemByID(json::looseInteger(id));
    });
    readMark(row, "discount", _Discount);
    row("mallprice", _MallPrice);
    readMark(row, "timelimit", _TimeLimit);
}

// ---- Friends and mails

void Friend::read(Row& row) {
    row("id", _ID)("user_id", _UserID)("friend_id", _FriendID)("invite", _Invite)("nickname", _Nickname);
    row("level", _Level)("hero_id", _HeroID);
    readMark(row, "s", _Send);
    readMark(row, "r", _Receive);
}

void Mail::read(Row& row) {
    row("id", _ID)("discription", _Discription);
    // {"item id": count} as a text.
    row.withNested("award", [this](const Json::Value& items) {
        if (!items.isObject()) return;
        for (const std::string& id : items.getMemberNames()) {
            _Award.push_back(RewardItem::create());
            _Award.back()->setID(json::looseInteger(id));
            _Award.back()->setNum(json::looseInteger(items[id]));
        }
    });
}

// ---- Tower, wish, servers

void TowerRank::read(Row& row) {
    row("f", _TopScore)("n", _UserName);
}

void Wish::read(Row& row) {
    row("continuous", _Continuous)("cd", _CD);
    readTimeLeft(row, "cd", _EndCD);
    row("wish", _Wish)("complete", _Complete)("maxtimes", _MaxWish);
}

void Server::read(Row& row) {
    row("id", _ID)("name", _Name)("ip", _IP)("aid", _AID);
}

}  // namespace gameobject
