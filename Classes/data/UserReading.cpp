// How a reply's "User" fills the player.
#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/RepeatMarkMsg.h"
#include "Classes/data/User.h"
#include "Classes/object/Rules.h"
#include "Classes/util/Row.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace json = engine::json;
using util::ConfigDatabase;

namespace gameobject {

namespace {

int memberOf(const Json::Value& object, const char* key) {
    return json::looseInteger(json::member(object, key));
}

// A number that stays as it is when the reply has something else there.
void readNumber(Row& row, const char* key, int& field) {
    row.with(key, [&](const Json::Value& value) {
        if (value.type() == Json::intValue || value.isString()) field = json::looseInteger(value);
    });
}

// Reads each object of the list: into the record that it names when the player has that one, so that whoever shows it
// stays right, else into a new one. So a list that comes twice doubles nothing.
template <class T, class Known, class Keep>
void readList(Row& row, const char* key, Known&& known, Keep&& keep) {
    row.with(key, [&](const Json::Value& list) {
        if (!list.isArray()) return;
        for (const Json::Value& element : list) {
            if (!element.isObject()) continue;
            const Ref<T> own = known(element);
            const Ref<T> record = own ? own : T::create();
            record->readJson(element);
            keep(record, own != nullptr);
        }
    });
}

template <class T>
T* firstWith(const List<T>& records, int (*idOf)(const T&), int id) {
    const auto found = std::find_if(records.begin(), records.end(), [=](const auto& one) { return idOf(*one) == id; });
    return id == 0 || found == records.end() ? nullptr : found->get();
}

int kindOf(const DebrisItem& item) {
    return item.getDebris() ? item.getDebris()->getDebrisID() : 0;
}
int destinyIdOf(const UserDestiny& item) {
    return item.getUserDestinyId();
}
int numberOf(const Friend& one) {
    return one.getID();
}

}  // namespace

// The order counts: the tutorial step looks at the level, destinies look for their cards.
void User::read(Row& row) {
    row("user_id", _UserID)("user_mac", _UserMAC);
    readNumber(row, "hero_captain", _HeroCaptain);
    row("user_status", _UserStatus)("nickname", _Nickname)("level", _Level);
    row.with("newbie", [this](const Json::Value& step) { readGuide(json::looseInteger(step)); });
    row("leaderships", _LeaderShips)("manual", _Manual);
    row.with("mission", [this](const Json::Value& mission) { readMission(json::looseInteger(mission)); });
    row.with("missionStar", [this](const Json::Value& stars) {
        if (!stars.isObject()) return;
        for (const std::string& mission : stars.getMemberNames()) {
            mapMissionsStar[json::looseInteger(mission)] = memberOf(stars, mission.c_str());
        }
    });
    row("treasure", _Treasure)("point", _Point)("tactics", _ActiveTactics);
    readNumber(row, "exp", _Exp);
    readNumber(row, "gold", _Gold);
    row("user_woodsoul", _Cause)("user_regdate", _UserREGDate);
    row.with("lefttime", [this](const Json::Value& seconds) {
        _UpdateManualTime = std::int64_t(util::Tool::currentTimeNow()) + json::looseInteger(seconds);
    });
    readOwned(row);
    row.with("hero_team", [this](const Json::Value& ids) { readTeam(ids, _FighterMemberscardID); });
    row.with("defend_team", [this](const Json::Value& ids) { readTeam(ids, _DefendMemberscardID); });
    row.with("UserLogin", [this](const Json::Value& login) { readSignIn(login); });
    row.with("UserExt", [this](const Json::Value& extras) { readExtras(extras); });
    row.with("monthlyVip", [this](const Json::Value& card) {
        if (!card.isObject()) return;
        _MonthVipTime = unsigned(util::Tool::currentTimeNow()) + unsigned(std::max(memberOf(card, "time"), 0));
        _MonthVipAward = memberOf(card, "award");
    });
    readNumber(row, "vip", _VipLevel);
    readNumber(row, "vipexp", _VipExp);
    row.with("markMsg", [this](const Json::Value& marks) {
        for (std::size_t i = 0; marks.isArray() && i < marks.size(); ++i) {
            const std::string mark = json::text(json::element(marks, i));
            engine::log("markmsg::%s", mark.c_str());
            if (!mark.empty()) getRepeatMarkMsg()->pushMsg(mark);
        }
    });
    row.with("immortalDate", [this](const Json::Value& dragon) {
        if (!dragon.isObject()) return;
        _DragonID = memberOf(dragon, "sprite_id");
        _DragonLevel = memberOf(dragon, "level");
        _DragonExp = memberOf(dragon, "reiki");
    });
    loadData();
}

void User::readOwned(Row& row) {
    readList<UserHero>(
        row, "UserHero",
        [this](const Json::Value& value) {
            UserHero* card = getUserHeroByID(memberOf(value, "card_id"));
            if (card) card->takeGearOff();  // it wears what the record names
            return card;
        },
        [this](const Ref<UserHero>& card, bool isKnown) {
            if (card->loadObjects() && !isKnown) _UserHeros.push_back(card);
        });

    // Whoever only asks to be a friend stands in a list of his own, and may have changed over.
    readList<Friend>(
        row, "Friends",
        [this](const Json::Value& entry) {
            const int id = memberOf(entry, "id");
            Friend* one = firstWith(_Friends, numberOf, id);
            return one ? one : firstWith(_FriendsInvate, numberOf, id);
        },
        [this](const Ref<Friend>& one, bool) {
            const bool asks = one->getInvite() == Friend::asks;
            auto &now = asks ? _FriendsInvate : _Friends, &before = asks ? _Friends : _FriendsInvate;
            std::erase(before, one);
            if (std::find(now.begin(), now.end(), one) == now.end()) now.push_back(one);
        });

    row.with("UserSoul", [this](const Json::Value& souls) {
        if (!souls.isObject()) return;
        _Soul = gameobject::Soul::create();
        _Soul->readJson(souls);
    });
    // This list always comes whole.
    const auto before = _UserDestinys;
    row.with("UserGrid", [&](const Json::Value& list) {
        if (list.isArray()) _UserDestinys.clear();
    });
    readList<UserDestiny>(
        row, "UserGrid", [&](const Json::Value& item) { return firstWith(before, destinyIdOf, memberOf(item, "id")); },
        [this](const Ref<UserDestiny>& item, bool) {
            if (item->loadObject()) _UserDestinys.push_back(item);
        });
    readList<DebrisItem>(
        row, "UserEquipDebris",
        [this](const Json::Value& item) { return firstWith(_UserEquipDebrises, kindOf, memberOf(item, "debris_id")); },
        [this](const Ref<DebrisItem>& item, bool isKnown) {
            if (!isKnown) _UserEquipDebrises.push_back(item);
        });
    readList<UserEquipment>(
        row, "UserEquips", [this](const Json::Value& piece) { return getUserEquipmentByID(memberOf(piece, "id")); },
        [this](const Ref<UserEquipment>& piece, bool isKnown) {
            if (!isKnown) _UserEquipments.push_back(piece);
        });
}

void User::dropAllBut(const Json::Value& user) {
    const auto drop = [&](const auto& owned, const char* list, const char* key, auto&& idOf, auto&& remove) {
        const Json::Value& named = json::member(user, list);
        if (!named.isArray()) return;
        std::set<int> ids, gone;
        for (const Json::Value& thing : named) ids.insert(memberOf(thing, key));
        for (const auto& one : owned)
            if (ids.count(idOf(*one)) == 0) gone.insert(idOf(*one));
        for (const int id : gone) remove(id);
    };
    drop(
        _UserHeros, "UserHero", "card_id", [](const UserHero& card) { return card.getCardID(); },
        [this](int id) { removeUserCardByID(id); });
    drop(
        _UserEquipments, "UserEquips", "id", [](const UserEquipment& piece) { return piece.getEquipmentCardID(); },
        [this](int id) { removeUserEquipmentById(id); });
    drop(
        _UserDestinys, "UserGrid", "id", [](const UserDestiny& item) { return item.getUserDestinyId(); },
        [this](int id) { removeDestinyById(id); });
    drop(_UserEquipDebrises, "UserEquipDebris", "debris_id", kindOf,
         [this](int id) { std::erase_if(_UserEquipDebrises, [=](const auto& item) { return kindOf(*item) == id; }); });
    // Both teams come whole.
    _FighterMembers.clear();
    _DefendMembers.clear();
}

template <class Slots>
void User::readTeam(const Json::Value& ids, Slots& slots) {
    if (!ids.isArray()) return;
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i] = json::looseInteger(json::element(ids, i));
}

// Goes on behind the last finished step, or further back where that step says so.
void User::readGuide(int lastStep) {
    const Guide* guide = util::tables().getGuideByID(lastStep);
    const bool resumes = guide && guide->getCommit() > 1 && _Level >= guide->getReturnLevel();
    _GuideID = std::max(resumes ? guide->getCommit() : int(std::int64_t(lastStep) + 1), 1);
}

void User::readMission(int mission) {
    _Mission = mission;
    const int map = mission / missionStep;
    const int missions = int(util::tables().getMissionsByMap(map).size());
    if (mission == 0) {
        _NextMission = missionStep + 1;
    } else if (mission % missionStep < missions) {
        _NextMission = mission + 1;
    } else {
        _NextMission = int(std::int64_t(map) * missionStep + missionStep + 1);
    }
}

void User::readSignIn(const Json::Value& login) {
    if (!login.isObject()) return;
    _Continuitylogin = memberOf(login, "continuitylogin");
    _Cumulativelogin = memberOf(login, "cumulativelogin");
    _Lastlogindate = memberOf(login, "lastlogindate");
    _Monthlogin = memberOf(login, "monthlogin");
    const auto claimed = unsigned(memberOf(login, "monthaward"));
    _Monthaward.assign(rules::signInDays, 0);
    for (std::size_t day = 0; day < _Monthaward.size(); ++day) _Monthaward[day] = claimed >> day & 1;
    _MonthawardTimes = int(std::count(_Monthaward.begin(), _Monthaward.end(), 1));
}

void User::readExtras(const Json::Value& value) {
    Row row(value, "UserExt");
    row.with("user_tactics", [this](const Json::Value& learned) {
        if (!learned.isArray()) return;
        for (const Json::Value& one : learned) setOrAddTactics(json::looseInteger(one));
        loadLearnedTacticses();
    });
    row("user_attrreset", _attrReset)("user_attrchange", _attrChange)("user_skillreset", _skillReset);
    row("intensive", _Intensive);
}

Json::Value User::writeJson(Json::Value value, bool wrap, const char* name) const {
    Json::Value fields = wrap || !value.isObject() ? Json::Value(Json::objectValue) : std::move(value);
    const std::pair<const char*, int> numbers[] = {
        {"user_id", _UserID},
        {"hero_captain", _HeroCaptain},
        {"user_status", _UserStatus},
        {"leaderships", _LeaderShips},
        {"manual", _Manual},
        {"treasure", _Treasure},
        {"level", _Level},
        {"exp", _Exp},
        {"gold", _Gold},
        {"user_regdate", _UserREGDate},
    };
    for (const auto& [key, number] : numbers) {
        if (number != 0) fields[key] = number;
    }
    if (!_UserMAC.empty()) fields["user_mac"] = _UserMAC;
    if (!_Nickname.empty()) fields["nickname"] = _Nickname;
    return wrap ? wrapped(std::move(fields), name) : fields;
}

}  // namespace gameobject
