#include "Classes/ui/activity/ActivityAwardItemCell.h"

#include "Classes/control/ActivityControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/activity/ActivityView.h"
#include "Classes/ui/main/HeroChoice.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/HeroCardIconItem.h"

using namespace gameobject;
using control::ActivityControl;

namespace {

// Where the daily tasks are done, by their types.
const struct {
    LockMenuType lock;
    void (*open)(HomeScene& home);
} places[] = {
    {lm_None, [](HomeScene& home) { home.openWorldMap(); }},
    {lm_None, [](HomeScene& home) { home.openWorldMap(); }},
    {lm_PaTa, [](HomeScene& home) { home.openTowerView(); }},
    {lm_DouFa, [](HomeScene& home) { home.openPVPView(); }},
    {lm_None, [](HomeScene& home) { home.openStore(viewtype::store); }},
    {lm_None,
     [](HomeScene& home) {
         if (auto* centre = home.screen<ActivityView>()) centre->openPage(ActivityTab::wish);
     }},
    {lm_Welkin, [](HomeScene& home) { home.openWelkinView(); }},
    {lm_Sea, [](HomeScene& home) { home.openSeaView(); }},
    {lm_BaoKu, [](HomeScene& home) { home.askForBaokuView(); }},
    {lm_None, [](HomeScene& home) { home.openWorldMap(); }},
    {lm_None,
     [](HomeScene& home) {
         home.openHeroChooser(
             {.mode = EselectType::update, .text = "请选择您所需要升级的上仙", .back = HeroChoice::Back::toTeam});
     }},
    {lm_None, [](HomeScene& home) { home.openFriend(); }},
    {lm_Dragon, [](HomeScene& home) { home.openDragon(); }},
    {lm_CanWu, [](HomeScene& home) { home.askForDestinyExtraction(); }},
};

Color colorOf(int item) {
    return item == rules::item::gold       ? Color{251, 229, 1}
           : item == rules::item::crystals ? Color{27, 191, 71}
                                           : Color{};
}

bool isDone(const DailyTask& task) {
    return task.getCompleteNum() == task.getNeedNum();
}

}  // namespace

void ActivityAwardItemCell::bind(Binder& layout) {
    layout.member("_iconSprite", _iconSprite).member("_complete", _complete).member("_getReward", _getReward);
    layout.member("_awardTitleLabel", _awardTitleLabel).member("_awardTermLabel", _awardTermLabel);
    layout.member("_awardProgress", _awardProgress).member("_awardDetails", _awardDetails).member("_hint", _hint);
    layout.handler("getReward:", &ActivityAwardItemCell::getReward);
}

void ActivityAwardItemCell::show(Task* task) {
    _task = task;
    _dailyTask = nullptr;
    const auto& rewards = task->getRewards();
    const int picture = rewards.empty() ? 1 : rewards.front()->getIconID();
    _iconSprite->setFrame(FrameCache::find(HeroCardIconItem::goodsPicture(picture)));
    _awardTitleLabel->setText(task->getTaskTitle());
    _awardTermLabel->setText(task->getTaskDiscription());
    _awardProgress->setText(task->getTaskProgress());
    showRewards(rewards);
    const bool isComplete = task->getIsComplete() != 0;
    showStamp("activity_award_z.png", isComplete);
    _getReward->setVisible(true);
    _getReward->setEnabled(isComplete);
    _hint->setText("");
}

void ActivityAwardItemCell::show(DailyTask* task) {
    _dailyTask = task;
    _task = nullptr;
    if (const auto icon = FrameCache::find(format("activity_award_icon_%d.png", task->getDailyTaskType())))
        _iconSprite->setFrame(icon);
    _awardTitleLabel->setText(task->getDailyTaskTitle());
    _awardTermLabel->setText(task->getDailyTaskDiscription());
    _awardProgress->setText(format("进度：%d/%d", task->getCompleteNum(), task->getNeedNum()));
    showRewards(task->getRewards());
    showStamp(isDone(*task) ? "activity_award_z.png" : "activity_daily_i.png", true);
    _getReward->setVisible(false);
    _getReward->setEnabled(false);
    _hint->setText(isDone(*task) ? "点击领取" : "点击前往");
}

void ActivityAwardItemCell::showRewards(const List<TaskItem>& rewards) {
    for (std::size_t i = 0; i < _awardDetails.size(); ++i) {
        _awardDetails[i]->setVisible(i < rewards.size());
        if (i >= rewards.size()) continue;
        _awardDetails[i]->setText(format("%s:%d", rewards[i]->getItemName().c_str(), rewards[i]->getNumber()));
        _awardDetails[i]->setColor(colorOf(rewards[i]->getID()));
    }
}

void ActivityAwardItemCell::showStamp(const char* picture, bool visible) {
    _complete->setFrame(FrameCache::find(picture));
    _complete->setVisible(visible);
}

void ActivityAwardItemCell::touch() {
    if (!_dailyTask) return;
    if (isDone(*_dailyTask))
        getDailyTaskAward();
    else
        gotoCompleteTask();
}

void ActivityAwardItemCell::getReward() {
    if (!_task) return;
    ActivityControl::shareActivityControl().claim(
        "task.submitTask",
        {{"taskId", _task->getTaskID()}, {"type", _task->getTaskType() == 0 ? "special" : "normal"}});
}

void ActivityAwardItemCell::getDailyTaskAward() {
    ActivityControl::shareActivityControl().claim("activity.getAward", {{"type", _dailyTask->getDailyTaskType()}});
}

void ActivityAwardItemCell::gotoCompleteTask() {
    const int type = _dailyTask->getDailyTaskType();
    HomeScene* home = HomeScene::getInstance();
    if (!home || type < 0 || type >= int(std::size(places))) return;
    const auto& place = places[type];
    const LockInfo* lock = place.lock == lm_None ? nullptr : util::tables().getLockInfo(place.lock);
    if (lock && lock->getLevel() > player().getLevel())
        return Alert::create()->showAlert(ALERT_TYPE::ok, "等级不足", format("需要%d级开启!", lock->getLevel()), {});
    place.open(*home);
}
