// Members of a reply that set the player's own values.
#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/PlayerScreens.h"
#include "Classes/data/ReplyReaders.h"
#include "engine/base/Json.h"

namespace json = engine::json;
using gameobject::User;

namespace util::reply {

namespace {

template <class Slots>
void readTeam(const Json::Value& ids, Slots& slots) {
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i] = json::looseInteger(json::element(ids, i));
}

std::vector<int> readIntegers(const Json::Value& list) {
    std::vector<int> numbers;
    for (const Json::Value& element : list) numbers.push_back(json::looseInteger(element));
    return numbers;
}

int memberOf(const Json::Value& value, const char* key) {
    return json::looseInteger(json::member(value, key));
}

}  // namespace

void formation(const Member& member) {
    member.user.setActiveTactics(json::looseInteger(member.value) % gameobject::Tactics::levelStep);
    if (const auto& captain = member.user.getCaptainObj()) captain->loadObjects();
    for (const auto& card : member.user.getFighterMembers()) card->loadObjects();
}

void defendTeam(const Member& member) {
    member.user.getDefendMembers().clear();
    readTeam(member.value, member.user.getDefendMemberscardID());
    member.user.loadObjects();
}

void fightTeam(const Member& member) {
    member.user.getFighterMembers().clear();
    readTeam(member.value, member.user.getFighterMemberscardID());
    member.user.loadObjects();
}

// Nobody is captain and member at once: the others close up.
void captain(const Member& member) {
    User& user = member.user;
    user.setHeroCaptain(json::looseInteger(member.value));
    auto& slots = user.getFighterMemberscardID();
    const auto place = std::find(slots.begin(), slots.end(), user.getHeroCaptain());
    if (place != slots.end()) {
        std::rotate(place, place + 1, slots.end());
        slots.back() = 0;
        user.getFighterMembers().clear();
    }
    user.loadObjects();
}

void rechargeFlag(const Member& member) {
    member.user.setRechargeFlag(json::looseInteger(member.value));
}

void treasureHouse(const Member& member) {
    const Json::Value& left = json::member(member.value, "residueNum");
    const Json::Value& status = json::member(member.value, "fightStatus");
    if (!left.isNull()) member.user.setResidueNum(json::looseInteger(left));
    if (!status.isNull()) member.user.setBaokuStatus(json::looseInteger(status));
}

void dragon(const Member& member) {
    member.user.setDragonID(memberOf(member.value, "sprite_id"));
    member.user.setDragonExp(memberOf(member.value, "reiki"));
    member.user.setDragonLevel(memberOf(member.value, "level"));
}

void hosts(const Member& member) {
    member.user.setZhuboID(readIntegers(member.value));
}

void luckyPlayers(const Member& member) {
    member.user.setLuckUser(readIntegers(member.value));
}

// The client finds out by itself how far the normal tasks are; of the special ones the server tells.
void tasks(const Member& member) {
    auto& current = member.user.getCurrentTasks();
    const auto add = [&](int id, auto&& change) {
        for (const auto& task : util::tables().getTasks()) {
            if (task->getTaskID() != id) continue;
            current.push_back(copyOf(*task));
            change(*current.back());
        }
    };
    current.clear();
    const Json::Value& normal = json::member(member.value, "normal");
    if (normal.isArray())
        for (const Json::Value& id : normal)
            add(json::looseInteger(id), [](gameobject::Task& task) { task.setIsComplete(false); });
    member.user.resetTaskComplete();
    const Json::Value& special = json::member(member.value, "special");
    if (!special.isObject()) return;
    for (auto one = special.begin(); one != special.end(); ++one) {
        const bool done = json::looseInteger(*one) != 0;
        add(json::looseInteger(one.name()), [&](gameobject::Task& task) { task.setIsComplete(done); });
    }
}

// The list's places are the types; a count below 0 hides one.
void dailyTasks(const Member& member) {
    auto& current = member.user.getDailyTasks();
    current.clear();
    for (int type = 0; type < int(member.value.size()); ++type) {
        const gameobject::DailyTask* row = util::tables().getDailyTaskByTypeID(type);
        if (!row) continue;
        const auto task = copyOf(*row);
        task->setCompleteNum(json::looseInteger(member.value[type]));
        if (task->getCompleteNum() >= 0) current.push_back(task);
    }
}

void wish(const Member& member) {
    constexpr int reminder = 1;
    const bool known = member.user.getWishData() != nullptr;
    if (!known) member.user.setWishData(gameobject::Wish::create());
    const gameobject::Wish& wish = *member.user.getWishData();
    member.user.getWishData()->readJson(member.value);
    if (known && wish.getCD() > 0 && wish.getWish() > 0)
        onScreen(&Reminders::addReminder, "Hi，许愿时间到了哦！", reminder, wish.getCD());
}

}  // namespace util::reply
