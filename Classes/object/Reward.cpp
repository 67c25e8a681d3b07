#include "Classes/object/Reward.h"

#include "Classes/object/LockInfo.h"
#include "Classes/object/Row.h"
#include "Classes/object/Task.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace json = engine::json;

namespace gameobject {

void Item::read(Row& row) {
    row.whole("item_id", _ItemID);
    row("item_title", _Title);
    row("item_des", _Des);
    row("item_img", _ItemIMG);
    row("item_type", _Type);
    row("item_num", _Num);
    row("item_ext", _Ext);
}

void addRewards(int id, const Json::Value& value, List<RewardItem>& rewards) {
    const auto add = [&] {
        rewards.push_back(RewardItem::create());
        rewards.back()->setID(id);
        return rewards.back();
    };
    if (value.type() == Json::intValue) add()->setNum(json::integer(value));
    if (!value.isArray()) return;
    for (const Json::Value& pair : value) {
        const auto reward = add();
        reward->setCardId(json::integer(json::element(pair, 0)));
        reward->setHeroId(json::integer(json::element(pair, 1)));
    }
}

void Reward::read(Row& row) {
    _Details.clear();
    row("id", _ID);
    row("type", _Type);
    row("day", _Day);
    row.filled("detail").numbered("detail", [this](int id, const Json::Value& count) {
        _Details.push_back(RewardItem::create());
        _Details.back()->setID(id);
        _Details.back()->setNum(json::looseInteger(count));
    });
}

void OpposeItem::read(Row& row) {
    row("id", _OpposeItemID);
    row("type", _OpposeItemType);
    row.filled("detail").numbered("detail", [this](int id, const Json::Value& count) {
        engine::log("%d,%d", id, json::looseInteger(count));
        if (!count.isArray()) addRewards(id, count, _OpposeItemDetail);
    });
    row("level", _OpposeItemLevel);
}

void Vip::read(Row& row) {
    row("vip_level", _VipLevel);
    row("upgrade_exp", _UpgradeExp);
    row("discription", _Discription);
    engine::log("discription:%s", _Discription.c_str());
    row.filled("upgrade_award").numbered("upgrade_award", [this](int id, const Json::Value& value) {
        engine::log("%d,%d", id, json::looseInteger(value));
        addRewards(id, value, _Rewards);
    });
    engine::log("_rewards->count():%d", int(_Rewards.size()));
}

namespace {

void readTaskRewards(Row& row, const char* key, List<TaskItem>& rewards) {
    row.filled(key).numbered(key, [&](int id, const Json::Value& count) {
        rewards.push_back(TaskItem::create());
        rewards.back()->setID(id);
        rewards.back()->setNumber(json::looseInteger(count));
    });
}

}  // namespace

void Task::read(Row& row) {
    row("task_id", _TaskID);
    row("task_type", _TaskType);
    row("task_title", _TaskTitle);
    row("task_discription", _TaskDiscription);
    row.filled("task_requirement").inside("task_requirement", [this](Row& needs) {
        needs("level", _RequirementLevel)("mission", _RequirementMission);
        Row tactics(needs["tactics"]), cards(needs["cards"]);
        tactics("key", _RequirementTactics)("value", _RequirementTacticsLev);
        cards("key", _RequirementHero)("value", _RequirementHeroCount);
    });
    readTaskRewards(row, "task_reward", _Rewards);
}

void DailyTask::read(Row& row) {
    row("title", _DailyTaskTitle);
    row("discription", _DailyTaskDiscription);
    row("type", _DailyTaskType);
    row("resource", _DailyTaskResource);
    row("done_num", _NeedNum);
    readTaskRewards(row, "award", _Rewards);
}

void Activity::read(Row& row) {
    row("pic", _Picture);
    row("url", _Url);
}

void LockInfo::read(Row& row) {
    static const std::map<int, std::string> names = {
        {lm_None, "lm_None"},           {lm_ShengJi, "lm_ShengJi"}, {lm_JinHua, "lm_JinHua"}, {lm_JiNeng, "lm_JiNeng"},
        {lm_CanWu, "lm_CanWu"},         {lm_MingGe, "lm_MingGe"},   {lm_ZhenFa, "lm_ZhenFa"}, {lm_Dragon, "lm_Dragon"},
        {lm_ZhuangBei, "lm_ZhuangBei"}, {lm_SuiPian, "lm_SuiPian"}, {lm_BeiBao, "lm_BeiBao"}, {lm_Sea, "lm_Sea"},
        {lm_DouFa, "lm_DouFa"},         {lm_PaTa, "lm_PaTa"},       {lm_BaoKu, "lm_BaoKu"},   {lm_Welkin, "lm_Welkin"},
        {lm_General, "lm_General"},     {lm_Hard, "lm_Hard"},       {lm_Harder, "lm_Harder"}};
    row.with("menu_name", [this](const Json::Value& name) {
        _Type = static_cast<LockMenuType>(util::Tool::getEnumValue(name, names));
    });
    row("level", _Level);
    row("description", _Description);
}

std::string LockInfo::getText() const {
    constexpr int neverOpens = 999;
    if (_Level >= neverOpens) return _Description;
    std::string text;
    for (std::size_t i = 0; i < _Description.size(); ++i) {
        const std::string_view sign = std::string_view(_Description).substr(i, 2);
        if (sign == "%d") {
            text += std::to_string(_Level), ++i;
        } else if (sign == "%%") {
            text += '%', ++i;
        } else {
            text += _Description[i];
        }
    }
    return text;
}

}  // namespace gameobject
