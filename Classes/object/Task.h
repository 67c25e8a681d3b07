#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

// A reward of a task, with the texts and picture of its item.
class TaskItem : public GameObject {
public:
    static Ref<TaskItem> create() { return make<TaskItem>(); }

    GAME_FIELD(int, ID);
    GAME_FIELD(int, Number);
    GAME_FIELD(std::string, ItemName);
    GAME_FIELD(int, IconID);
    GAME_FIELD(std::string, Discription);
};
using DailyTaskItem = TaskItem;

class Task : public GameObject {
    GAME_RECORD(Task);

    GAME_FIELD(int, TaskID);
    GAME_FIELD(std::string, TaskTitle);
    GAME_FIELD(std::string, TaskDiscription);
    GAME_FIELD(int, TaskType);  // 0 the server decides, 1 level, 2 mission, 3 formation, 4 heroes of a quality
    GAME_FIELD(int, RequirementLevel);
    GAME_FIELD(int, RequirementMission);
    GAME_FIELD(int, RequirementTactics);
    GAME_FIELD(int, RequirementTacticsLev);
    GAME_FIELD(int, RequirementHero);
    GAME_FIELD(int, RequirementHeroCount);
    GAME_FIELD(int, IsComplete);
    GAME_FIELD(List<TaskItem>, Rewards);
    GAME_FIELD(std::string, TaskProgress);
};

class DailyTask : public GameObject {
    GAME_RECORD(DailyTask);

    GAME_FIELD(int, DailyTaskType);
    GAME_FIELD(std::string, DailyTaskTitle);
    GAME_FIELD(std::string, DailyTaskDiscription);
    GAME_FIELD(int, DailyTaskResource);
    GAME_FIELD(List<DailyTaskItem>, Rewards);
    GAME_FIELD(int, CompleteNum);
    GAME_FIELD(int, NeedNum);
};

// A banner of the activity centre.
class Activity : public GameObject {
    GAME_RECORD(Activity);

    GAME_FIELD(std::string, Picture);
    GAME_FIELD(std::string, Url);
};

}  // namespace gameobject
