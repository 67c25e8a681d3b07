#include "server/ReplyCheck.h"

#include <algorithm>
#include <sstream>
#include <unordered_map>

#include "server/Rewards.h"
#include "server/Tables.h"
#include "server/battle/Record.h"

namespace json = engine::json;

namespace server {

namespace {

constexpr const char* kinds =
#include "server/replies.inc"
    ;

struct Member {
    std::string kind;
    bool optional = false;
};
using Members = std::map<std::string, Member>;

// Commands and records ("[user]") with their members.
const std::map<std::string, Members>& forms() {
    static const auto forms = [] {
        std::map<std::string, Members> forms;
        std::istringstream text(kinds);
        for (std::string line; std::getline(text, line);) {
            std::istringstream words(line);
            std::string form, name, kind;
            if (!(words >> form) || form.front() == '#') continue;
            Members& members = forms[form];
            while (words >> name >> kind) {
                if (kind.back() == ',') kind.pop_back();
                const bool optional = name.back() == '?';
                if (optional) name.pop_back();
                members[name] = {kind, optional};
            }
        }
        return forms;
    }();
    return forms;
}

// Whether one of the game's tables has the row.
bool isRow(const std::string& kind, int id) {
    static constexpr struct {
        std::string_view kind;
        const char *table, *key;
    } keys[] = {
        {"hero", "heros", "hero_id"}, {"piece", "equiplist", "equip_id"}, {"fragment", "equipdebrislist", "debris_id"},
        {"destiny", "grid", "id"},    {"item", "items", "item_id"},       {"level", "userexp", "user_level"},
    };
    const auto* found = std::find_if(keys, std::end(keys), [&](const auto& one) { return one.kind == kind; });
    return found != std::end(keys) && !row(found->table, found->key, id).isNull();
}

class Check {
public:
    Check(const Player* before, const Player* after) : _before(before), _after(after) {}

    // The first fault, with its place.
    std::string fault;

    void members(const Json::Value& value, const std::vector<const Members*>& forms, const std::string& place) {
        if (!value.isObject()) return blame(place, "is no object");
        for (auto member = value.begin(); member != value.end(); ++member) {
            const std::string name = member.name(), inner = place.empty() ? name : place + "." + name;
            const Member* known = nullptr;
            for (const Members* form : forms)
                if (const auto found = form->find(name); !known && found != form->end()) known = &found->second;
            if (known)
                check(*member, known->kind, inner);
            else
                blame(inner, "doesn't belong there");
        }
        for (const Members* form : forms)
            for (const auto& [name, member] : *form)
                if (!member.optional && !value.isMember(name))
                    blame(place.empty() ? name : place + "." + name, "is missing");
    }

    void blame(const std::string& place, const std::string& why) {
        if (fault.empty()) fault = place + " " + why;
    }

private:
    void check(const Json::Value& value, const std::string& kind, const std::string& place) {
        if (kind.front() == '[' || kind.front() == '{') {
            const bool list = kind.front() == '[';
            if (!(list ? value.isArray() : value.isObject())) return blame(place, list ? "is no list" : "is no object");
            const std::string inner = kind.substr(1, kind.size() - 2);
            for (const Json::Value& element : value) check(element, inner, place);
        } else if (kind == "t") {
            if (!value.isString()) blame(place, "is no text");
        } else if (kind == "reward") {
            reward(value, place);
        } else if (kind == "pair") {
            pair(value, "hero", place);
        } else if (kind == "notice") {
            if (!value.isArray() || value.size() != 5 || !value[3].isString()) blame(place, "is no notice");
        } else if (const auto record = forms().find("[" + kind + "]"); record != forms().end()) {
            members(value, {&record->second}, place);
        } else {
            number(value, kind, place);
        }
    }

    void number(const Json::Value& value, const std::string& kind, const std::string& place) {
        if (!value.isInt()) return blame(place, "is no integer");
        const int id = value.asInt();
        if (kind == "i") return;
        if (kind == "card") {
            // Who has no cards at all has no captain either.
            if (!_after || (!find(_after->cards, &Card::card_id, id) && (id != 0 || !_after->cards.empty())))
                blame(place, "names a card that the player hasn't");
        } else if (kind == "new") {
            if ((_before && owns(*_before, id)) || !_after || !owns(*_after, id) || !_new.insert(id).second)
                blame(place, "isn't the id of something new");
        } else if (!isRow(kind, id)) {
            blame(place, "names a " + kind + " that no table has: " + std::to_string(id));
        }
    }

    static bool owns(const Player& player, int id) {
        return find(player.cards, &Card::card_id, id) || find(player.equips, &Equipment::id, id) ||
               find(player.grids, &Destiny::id, id);
    }

    void pair(const Json::Value& value, const std::string& kind, const std::string& place) {
        if (!value.isArray() || value.size() != 2) return blame(place, "is no pair");
        number(value[0], "new", place);
        number(value[1], kind, place);
    }

    // {item: count}, or {item: [[own id, hero or piece], ...]}
    void reward(const Json::Value& value, const std::string& place) {
        if (!value.isObject()) return blame(place, "is no reward");
        for (auto gift = value.begin(); gift != value.end(); ++gift) {
            const int item = std::atoi(gift.name().c_str());
            if (!isRow("item", item)) return blame(place, "names an item that no table has: " + gift.name());
            const std::string pieces = piecesOf(item);
            if (pieces.empty())
                number(*gift, "i", place);
            else if (!gift->isArray())
                blame(place, "has no list of what item " + gift.name() + " brought");
            else
                for (const Json::Value& piece : *gift) pair(piece, pieces, place);
        }
    }

    const Player* _before;
    const Player* _after;
    std::set<int> _new;
};

// Nothing else survives the signature.
bool canBeSigned(const Json::Value& value) {
    if (value.isInt() || value.isString()) return true;
    if (!value.isArray() && !value.isObject()) return false;
    for (auto member = value.begin(); member != value.end(); ++member)
        if (member.name().find('~') != std::string::npos || !canBeSigned(*member)) return false;
    return true;
}

// What in a reply changes which members of "User": those can't be in it as well, or they count twice.
std::set<std::string> changesOf(const Json::Value& reply) {
    static const std::unordered_map<std::string, const char*> byName{{"gold", "gold"},
                                                                     {"treasure", "treasure"},
                                                                     {"exp", "exp"},
                                                                     {"manual", "manual"},
                                                                     {"point", "point"},
                                                                     {"vip", "vip"},
                                                                     {"vipexp", "vipexp"},
                                                                     {"tacticsId", "tactics"},
                                                                     {"captainHero", "hero_captain"},
                                                                     {"hero_team", "hero_team"},
                                                                     {"defend_team", "defend_team"},
                                                                     {"changeinfo", "immortalDate"},
                                                                     {"intensive", "UserExt"},
                                                                     {"dropIntensive", "UserExt"},
                                                                     {"upgradesoul", "UserSoul"},
                                                                     {"soul", "UserSoul"},
                                                                     {"dropHeroDebris", "UserSoul"},
                                                                     {"cards", "UserHero"},
                                                                     {"grids", "UserGrid"},
                                                                     {"dropEquip", "UserEquips"},
                                                                     {"dropDebris", "UserEquipDebris"},
                                                                     {"dropEquipDeris", "UserEquipDebris"}};
    std::set<std::string> changes;
    for (auto member = reply.begin(); member != reply.end(); ++member) {
        const std::string name = member.name();
        if (const auto found = byName.find(name); found != byName.end()) changes.insert(found->second);
        if (name == "items" || name == "newbie")
            for (const Json::Value& reward : *member)
                for (auto gift = reward.begin(); gift != reward.end(); ++gift)
                    changes.insert(userMemberOf(std::atoi(gift.name().c_str())));
        const auto haul = [&](const Json::Value& one) {
            if (one.isMember("card")) changes.insert("UserHero");
            if (one.isMember("soul")) changes.insert("UserSoul");
        };
        if (name == "item") haul(*member);
        if (name == "probeItem") std::for_each(member->begin(), member->end(), haul);
        if (name == "reward")
            for (const char* currency : {"gold", "treasure"})
                if (member->isMember(currency)) changes.insert(currency);
    }
    return changes;
}

std::string faultInTimes(const Json::Value& reply) {
    const Json::Value& user = json::member(reply, "User");
    for (const Json::Value& place : {reply, user})
        for (const char* name : {"lefttime", "residueTime"})
            if (const Json::Value& left = json::member(place, name); !left.isNull() && json::integer(left) <= 0)
                return std::string(name) + " isn't above 0";
    // Seconds in one, the end in the other.
    const int now = int(engine::Clock::now());
    if (json::integer(json::member(json::member(user, "monthlyVip"), "time")) > now / 2)
        return "User.monthlyVip.time isn't the time left";
    const Json::Value& card = json::member(reply, "monthlyVip");
    return !card.isNull() && json::integer(json::member(card, "time")) < now / 2 ? "monthlyVip.time isn't the end" : "";
}

}  // namespace

std::string faultIn(const std::string& command, const Call& call, const Player* before, const Player* after) {
    const Json::Value& reply = call.reply.json;
    if (!canBeSigned(reply)) return "there is something else than texts and integers, or a name with \"~\"";

    const auto form = forms().find(command);
    if (form == forms().end()) return "server/replies.inc doesn't know it";
    std::vector<const Members*> members{&form->second, &forms().at("[any]")};
    const auto module = forms().find(command.substr(0, command.find('.')) + ".*");
    if (module != forms().end()) members.push_back(&module->second);
    Check check(before, after);
    check.members(reply, members, "");
    if (!check.fault.empty()) return check.fault;

    const Json::Value& user = json::member(reply, "User");
    for (const std::string& change : changesOf(reply))
        if (user.isObject() && user.isMember(change)) return "User." + change + " is told twice";
    if (user.isObject() && user.isMember("newbie") && command != "user.login") return "User.newbie moves the tutorial";
    if (command == "tactics.upgrade" && reply.isMember("tacticsId")) return "tacticsId would activate the formation";
    if (const std::string fault = faultInTimes(reply); !fault.empty()) return fault;
    if (!reply.isMember("fightData")) return "";
    const Call::Battle battle = call.battle.value_or(Call::Battle());
    return battle::faultIn(json::text(reply["fightData"]), battle.players, battle.waves);
}

}  // namespace server
