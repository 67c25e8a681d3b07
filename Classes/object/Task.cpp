#include "Classes/object/Task.h"

#include "Classes/util/Row.h"
#include "engine/base/Json.h"

namespace json = engine::json;

namespace gameobject {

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

}  // namespace gameobject
