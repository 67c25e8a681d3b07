#include "Classes/ui/activity/ActivityAwardList.h"

#include "Classes/control/ActivityControl.h"
#include "Classes/data/DataManager.h"
#include "Classes/ui/activity/ActivityAwardItemCell.h"

namespace {

template <class T, class F>
gameobject::List<T> doneFirst(gameobject::List<T> tasks, F&& isDone) {
    std::stable_partition(tasks.begin(), tasks.end(), isDone);
    return tasks;
}

}  // namespace

void ActivityAwardList::bind(Binder& layout) {
    layout.member("_list", _list);
}

void ActivityAwardList::onLoaded() {
    _list->onTap(this, &ActivityAwardList::touchRow);
}

void ActivityAwardList::shown(ActivityTab tab) {
    _daily = tab == ActivityTab::dailyTask;
    refresh();
    control::ActivityControl::shareActivityControl().ask(_daily ? "activity.getDailyTask" : "task.getTasks");
}

void ActivityAwardList::refresh() {
    if (_daily)
        _list->show<ActivityAwardItemCell>(doneFirst(
            player().getDailyTasks(), [](const auto& task) { return task->getCompleteNum() >= task->getNeedNum(); }));
    else
        _list->show<ActivityAwardItemCell>(
            doneFirst(player().getCurrentTasks(), [](const auto& task) { return task->getIsComplete() != 0; }));
}

void ActivityAwardList::touchRow(ActivityAwardItemCell* row) {
    row->touch();
}
