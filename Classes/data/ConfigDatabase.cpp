#include "Classes/data/ConfigDatabase.h"

#include "Classes/object/Rules.h"
#include "Classes/util/Row.h"
#include "Classes/util/Sum.h"
#include "Classes/util/Tool.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Trace.h"

using gameobject::List;
using gameobject::Row;

namespace util {

namespace {

int changes = 0;  // of the files

// Calls the reader with each row of a file. They are a list under the root key, or the file itself without one.
template <class F>
void eachRow(const char* file, const char* root, F&& read) {
    const Json::Value document = ConfigDatabase::getJsonFromFile(file);
    const Json::Value& rows = root ? engine::json::member(document, root) : document;
    if (document.isNull()) return;  // the log tells of it already
    if (!rows.isArray()) return engine::log("%s: no list of rows", file);
    int number = 0;
    for (const Json::Value& element : rows) {
        Row row(element, file, ++number);
        if (!element.isObject() || element.empty()) engine::log("%s: Invalid JSON Node1", row.place().c_str());
        read(row);
    }
}

// Makes a record of each row and hands it on.
template <class T, class F>
void load(const char* file, const char* root, F&& keep) {
    eachRow(file, root, [&](Row& row) {
        const Ref<T> record = T::create();
        record->read(row);
        keep(record);
    });
}

template <class T>
void load(const char* file, const char* root, List<const T>& records) {
    load<T>(file, root, [&](const Ref<T>& record) { records.push_back(record); });
}

template <class Map, class Key>
const auto* findIn(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &*found->second;
}

// The calendar shows at most so many days, each with one of three chests.
void addLoginDay(const Ref<gameobject::Reward>& day, List<const gameobject::Reward>& calendar) {
    constexpr int chests[] = {1, 1, 2, 1, 3};
    if (calendar.size() == rules::signInDays) return;
    day->setIcon(chests[calendar.size() % std::size(chests)]);
    calendar.push_back(day);
}

// Each row is the next level of the one before, but after a top level another formation begins.
void addTactics(const Ref<gameobject::Tactics>& tactics, gameobject::Tactics*& last,
                List<const gameobject::Tactics>& all) {
    if (last && last->getLevel() != gameobject::Tactics::topLevel) last->setNextTactics(tactics.get());
    last = tactics.get();
    all.push_back(tactics);
}

}  // namespace

ConfigDatabase& ConfigDatabase::shareConfigDatabase() {
    static auto& databases = *new std::vector<std::unique_ptr<ConfigDatabase>>;  // never destroyed, see the class
    static int readAt = 0;
    if (databases.empty() || readAt != changes) databases.push_back(std::make_unique<ConfigDatabase>());
    readAt = changes;
    return *databases.back();
}

void ConfigDatabase::readAnew() {
    ++changes;
}

int ConfigDatabase::timesChanged() {
    return changes;
}

ConfigDatabase::ConfigDatabase() {
    loadConfig();
}

Json::Value ConfigDatabase::getJsonFromFile(const std::string& name) {
    auto document = engine::Files::readFirst(name, [](const std::string& file) {
        const std::string bytes = engine::Files::read(file);
        auto parsed = engine::json::parse(bytes);
        if (bytes.empty())
            engine::log("%s: file is open fail!", file.c_str());
        else if (!parsed)
            engine::log("%s: Json::Reader Parse error!", file.c_str());
        return parsed;
    });
    return document ? std::move(*document) : Json::Value();
}

// The order counts where a table looks into another: tasks take texts and pictures from the items.
void ConfigDatabase::loadConfig() {
    using namespace gameobject;
    const auto describeRewards = [this](const auto& task) {
        for (const Ref<TaskItem>& reward : task->getRewards()) {
            const Item* item = getItemByID(reward->getID());
            if (!item) continue;
            reward->setItemName(item->getTitle());
            reward->setIconID(item->getItemIMG());
            reward->setDiscription(item->getDes());
        }
    };

    load<Hero>("heros.json", "heros", [this](const Ref<Hero>& hero) {
        if (!hero->getHeroName().empty()) _heroByName.try_emplace(hero->getHeroName(), hero.get());
        _Heros.push_back(hero);
    });
    load<::BasicProperties>("userexp.json", "userexp", _BasicProperties);
    loadErrors();
    load<::Monsters>("monsters.json", "monsters", _Monsters);
    load<MissionSpecial>("missionspecial.json", "missionspecial", _MissionElities);
    load<::Missions>("missions.json", "missions", [this](const Ref<::Missions>& mission) {
        _missionPositionsByMap[mission->getMapIndex()].push_back(int(_Missions.size()));
        _Missions.push_back(mission);
    });
    load<Exp>("exp.json", "exp", _Exps);
    load<Group>("groups.json", "groups", _Groups);
    load<Item>("items.json", "items", _Items);
    load<Tactics>("tactics.json", "tactics",
                  [this, last = (Tactics*)nullptr](const auto& row) mutable { addTactics(row, last, _Tacticses); });
    load<SkillDetail>("skilldetail.json", "skilldetail", _SkillDetails);
    load<Guide>("guide1.json", nullptr, _Guides);
    engine::trace("%d", int(_Guides.size()));
    load<Reward>("loginitems.json", "loginitems", [this](const Ref<Reward>& day) {
        if (day->getType() == 1) addLoginDay(day, _LoginItemsFirst);
        if (day->getType() == 2) addLoginDay(day, _LoginItemsSecond);
    });
    load<Task>("tasks.json", "tasks", _Tasks);
    std::for_each(_Tasks.begin(), _Tasks.end(), describeRewards);
    load<Vip>("vip.json", "vip", _Vips);
    load<gameobject::SpecialSkill>("specialskill2.json", nullptr, _SpecialSkill);
    load<DramaData>("drama.json", nullptr, _Drama);
    load<SpellEffectInfo>("spelleffectinfo.json", nullptr, _SpellEffectInfos);
    load<LockInfo>("lock2.json", nullptr,
                   [this](const Ref<LockInfo>& lock) { _lockInfoMap.try_emplace(lock->getType(), lock); });
    load<Tower>("tower.json", "tower", _Towers);
    eachRow("grid.json", "grid", [this](Row& grid) { Destiny::readLevels(grid, _Destinys); });
    load<DestinyExp>("gridexp.json", "gridexp", _DestinyExps);
    load<ActivityEctypal>("activityectypal.json", "activityectypal", _ActivityEctypals);
    load<DailyTask>("dailytask.json", "dailytask", _DailyTasks);
    std::for_each(_DailyTasks.begin(), _DailyTasks.end(), describeRewards);
    load<EctypalMission>("ectypalguanka.json", "ectypalguanka", _EctypalMissions);
    load<Debris>("equipdebrislist.json", "equipdebrislist", _EquipDebrises);
    load<Equipment>("equiplist.json", "equiplist", _Equipments);
    load<Equipset>("equipsetlist.json", "equipsetlist", [this](const Ref<Equipset>& set) {
        for (const int id : set->getEquips()) _equipSetByMember.try_emplace(id, set.get());
        _EquipSets.push_back(set);
    });
    load<EquipMission>("equipmissionlist.json", "equipmissionlist", _EquipMissions);
    load<gameobject::TianGongMission>("stir.json", "stir", _TianGongMission);
    load<OpposeItem>("opposeitems.json", "opposeitems", [this](const Ref<OpposeItem>& reward) {
        if (reward->getOpposeItemType() == 2) _opposeItemLevelMap.try_emplace(reward->getOpposeItemLevel(), reward);
        _OpposeItems.push_back(reward);
    });
    load<DragonObj>("sprite.json", "sprite", _DragonObjs);
    load<HeroMission>("heroguanka.json", "heroguanka", _HeroMissions);
}

void ConfigDatabase::loadErrors() {
    const auto lines =
        engine::Files::readFirst("errors.txt", [](const std::string& file) -> std::optional<std::string> {
            std::string text = engine::Files::read(file);
            if (!text.empty()) return text;
            engine::log("%s: file is open fail!", file.c_str());
            return std::nullopt;
        });
    _errors = Tool::split(lines.value_or(""), "\n");
    for (const std::string& line : _errors) {
        const std::size_t colon = line.find(':');
        _errorByCode.try_emplace(std::atoi(line.c_str()),
                                 colon == std::string::npos ? std::string() : line.substr(colon + 1));
    }
}

void ConfigDatabase::loadGuideWar() const {
    const Json::Value document = getJsonFromFile("guide_war.json");
    if (document.isNull()) return;
    _guideWar = GuideWar::create();
    Row row(document, "guide_war.json");
    _guideWar->read(row);
    for (std::size_t i = 0; i < _guideWar->getCards().size(); ++i) {
        const int id = _guideWar->getCards()[i].heroID;
        const gameobject::Hero* hero = id < 1 ? nullptr : getHeroByID(id);
        if (hero) {
            engine::trace("guide-hero[%d]=%d,%s", int(i), id, hero->getHeroName().c_str());
        } else {
            _guideWar->clearCard(i);
        }
    }
}

const GuideWar* ConfigDatabase::getGuideWar() const {
    if (!_guideWar) loadGuideWar();
    return _guideWar.get();
}

const gameobject::Hero* ConfigDatabase::getHeroByName(const std::string& name) const {
    return findIn(_heroByName, name);
}

std::optional<std::string> ConfigDatabase::getErrorByCode(int code) const {
    const auto found = _errorByCode.find(code);
    return found == _errorByCode.end() || found->second.empty() ? std::nullopt : std::optional(found->second);
}

std::optional<int> ConfigDatabase::getMissionPositionByMap(int map) const {
    const auto found = _missionPositionsByMap.find(map);
    return found == _missionPositionsByMap.end() ? std::nullopt : std::optional(found->second.front());
}

List<const Missions> ConfigDatabase::getMissionsByMap(int map) const {
    List<const ::Missions> missions;
    const auto found = _missionPositionsByMap.find(map);
    if (found == _missionPositionsByMap.end()) return missions;
    for (const int position : found->second) missions.push_back(_Missions[position]);
    return missions;
}

const gameobject::Vip* ConfigDatabase::getVipByLevel(int level) const {
    // The log tells the way through the few levels.
    for (const auto& vip : _Vips) {
        engine::trace("vipL::%d", vip->getVipLevel());
        if (vip->getVipLevel() == level) return vip.get();
    }
    return nullptr;
}

List<const gameobject::EquipMission> ConfigDatabase::getEquipMissionsByID(int mainID) const {
    List<const gameobject::EquipMission> missions;
    std::copy_if(_EquipMissions.begin(), _EquipMissions.end(), std::back_inserter(missions),
                 [&](const auto& mission) { return mission->getMainId() == mainID; });
    return missions;
}

const gameobject::Equipset* ConfigDatabase::getEquipSetByID(int equipmentID) const {
    return findIn(_equipSetByMember, equipmentID);
}

Ref<gameobject::Equipment> ConfigDatabase::getEquipmentByID(int id, int level) const {
    const gameobject::Equipment* row = _equipmentByID.find(id);
    if (!row) return nullptr;
    List<gameobject::EqProperty> stats;
    for (const auto& stat : row->getEqProperty()) stats.push_back(copyOf(*stat));
    const auto copy = copyOf(*row);
    copy->setEqProperty(std::move(stats));
    copy->load(level);
    return copy;
}

int ConfigDatabase::getTotalDestinyExp(const gameobject::DestinyExp* exp, int level) const {
    std::int64_t total = 0;
    for (int i = 1; exp && i < std::min(level, gameobject::Destiny::topLevel + 1); ++i) total += exp->getExp(i);
    return inRange(total);
}

const List<const gameobject::Reward>& ConfigDatabase::getLoginItems() const {
    const int month = engine::Clock::local().date / 100 % 100;
    return month % 2 ? _LoginItemsFirst : _LoginItemsSecond;
}

const gameobject::LockInfo* ConfigDatabase::getLockInfo(gameobject::LockMenuType type) const {
    return findIn(_lockInfoMap, type);
}

const gameobject::OpposeItem* ConfigDatabase::getOpposeItemByLevel(int level) const {
    return findIn(_opposeItemLevelMap, level);
}

}  // namespace util
