#pragma once

#include "Classes/object/Task.h"
#include "Classes/widgets/RecordList.h"

// A task with what it brings. A lasting one has a button to claim it; a daily one is claimed with a tap on its row,
// which leads to where it is done until then.
class ActivityAwardItemCell : public ListRow {
public:
    static Ref<ActivityAwardItemCell> create() { return make<ActivityAwardItemCell>(); }
    void bind(Binder& layout) override;
    void show(gameobject::Task* task);
    void show(gameobject::DailyTask* task);
    void touch();

private:
    void showRewards(const gameobject::List<gameobject::TaskItem>& rewards);
    void showStamp(const char* picture, bool visible);
    void getReward();
    void getDailyTaskAward();
    void gotoCompleteTask();

    Ref<gameobject::Task> _task;
    Ref<gameobject::DailyTask> _dailyTask;
    Ref<Sprite> _iconSprite, _complete;
    Ref<Label> _awardTitleLabel, _awardTermLabel, _awardProgress, _hint;
    Ref<MenuItem> _getReward;
    std::vector<Ref<Label>> _awardDetails;
};
