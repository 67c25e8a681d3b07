#include "Classes/data/Guide.h"
#include "Classes/data/Levels.h"
#include "Classes/data/Missions.h"
#include "Classes/data/Monsters.h"
#include "Classes/data/SpellEffectInfo.h"
#include "Classes/object/Row.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

using gameobject::Row;

void BasicProperties::read(Row& row) {
    row.whole("user_level", _UserLevel);
    row.whole("user_exp", _UserExp);
    row.whole("user_manual", _UserManual);
    row.whole("user_bag", _UserBag);
    row.whole("user_leaderships", _UserLeaderships);
    row.whole("user_maxfriends", _UserMaxFriends);
}

void Exp::read(Row& row) {
    row("hero_level", _Level);
    row("hero_lowexp", _Lowexp);
    row("hero_lowexptotal", _Lowexptotal);
    row("hero_highexp", _Highexp);
    row("hero_highexptotal", _Highexptotal);
}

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
        engine::log("cardid=%d,lev=%d", id, card->getCardLev());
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

std::vector<int> monsterIds(const std::string& text) {
    constexpr std::size_t mostWaves = 5;
    std::vector<int> ids = util::Tool::splitToIntger(text, ",");
    if (ids.size() > mostWaves) ids.resize(mostWaves);
    return ids;
}

void Monsters::read(Row& row) {
    static constexpr struct {
        const char *id, *level;
    } keys[] = {{"hero_id_1", "hero_level_1"}, {"hero_id_2", "hero_level_2"}, {"hero_id_3", "hero_level_3"},
                {"hero_id_4", "hero_level_4"}, {"hero_id_5", "hero_level_5"}, {"hero_id_6", "hero_level_6"},
                {"hero_id_7", "hero_level_7"}, {"hero_id_8", "hero_level_8"}, {"hero_id_9", "hero_level_9"}};
    row("monster_id", _MonsterID);
    row("monster_isboss", _Boss);
    for (std::size_t i = 0; i < _places.size(); ++i)
        row(keys[i].id, _places[i].heroID)(keys[i].level, _places[i].level);
}

void GuideWar::read(Row& row) {
    row.whole("map_id", _MapId);
    row("map_name", _MapName);
    row.with("cards", [this](const Json::Value& cards) {
        for (std::size_t i = 0; i < _cards.size(); ++i) {
            Row card(engine::json::element(cards, i), "guide_war.json, card", int(i) + 1);
            card("hero_id", _cards[i].heroID)("hero_level", _cards[i].level);
        }
    });
    row.records("monster", _Monsters);
    row("fightData", _FightData);
    engine::log("fightData:%s", _FightData.c_str());
}

void Guide::read(Row& row) {
    row("guideid", _GuideId);
    row("next_guideid", _NextGuideId);
    row("guide_type", _Type);
    row("dialog", _Str);
    row("touch_node", _TouchType);
    row("node_index", _Index);
    row("done_factor", _Factor);
    row("direction", _Direction);
    row("level", _Level);
    row("factor_count", _FactorCout);
    row("commit", _Commit);
    row("return_level", _ReturnLevel);
}

void SpellEffectInfo::read(Row& row) {
    row("spell_id", _SpellID);
    row("has_feature", _HasFeature);
    row("feature", _Feature);
    row("has_fly", _HasFly);
    row("fly_particle", _FlyParticle);
    row("fly_sprite", _FlySprite);
    row("fly_animation_sprite", _FlyAnimationSprite);
    row("fly_type", _FlyType);
    row("has_out_come", _HasOutCome);
    row("out_come_type", _OutComeType);
    row("has_xufa", _HasXufa);
    row("xufa", _Xufa);
    row("xufa_point", _XufaAPoint);
    row("out_come_sound", _OutComeSound);
    row.list("out_come", _OutCome);
    row.list("out_come_point", _OutComeAPoint, ";");
}
