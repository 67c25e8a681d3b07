// Tasks, and the marks that tell of something new.
#include <algorithm>
#include <optional>

#include "Classes/data/PlayerScreens.h"
#include "Classes/data/RecoverTimes.h"
#include "Classes/data/User.h"
#include "Classes/object/Rules.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Settings.h"

namespace gameobject {

namespace {

struct Progress {
    std::optional<bool> complete;  // null where the server tells
    std::string text;
};

Progress counted(int done, int needed) {
    return {done >= needed, engine::format("%d/%d", done, needed)};
}

Progress progressOf(const Task& task, const User& user) {
    enum Type { Level = 1, Mission, Formation, Heroes };
    switch (task.getTaskType()) {
        case Level:
            return counted(user.getLevel(), task.getRequirementLevel());
        case Mission: {
            const int done = user.getMission(), needed = task.getRequirementMission(), step = User::missionStep;
            return {done >= needed,
                    engine::format("%d-%d/%d-%d", done / step, done % step, needed / step, needed % step)};
        }
        case Formation: {
            const auto& all = user.getLearnedTacticses();
            const auto found = std::find_if(all.begin(), all.end(), [&](const Ref<Tactics>& one) {
                return one->getID() == task.getRequirementTactics();
            });
            // A formation that isn't learned stands in the list as well, with its first level.
            const bool isLearned = found != all.end() && (*found)->getLearn();
            const int level = isLearned ? (*found)->getLevel() : 0;
            const int needed = task.getRequirementTacticsLev();
            const bool complete = isLearned && level >= needed;
            return {complete, engine::format("%d/%d", complete ? level : 0, needed)};
        }
        case Heroes: {
            const auto& cards = user.getUserHeros();
            const auto owned = std::count_if(cards.begin(), cards.end(), [&](const Ref<UserHero>& card) {
                return card->getHero() && card->getHero()->getHeroQuality() == task.getRequirementHero();
            });
            return counted(int(owned), task.getRequirementHeroCount());
        }
        default:
            return {};
    }
}

std::string newInfoKey(int userID) {
    return "IS_NEW_INFO2_" + std::to_string(userID);
}

}  // namespace

void User::resetTaskComplete() {
    for (const auto& task : _CurrentTasks) {
        Progress progress = progressOf(*task, *this);
        task->setTaskProgress(std::move(progress.text));
        if (progress.complete) task->setIsComplete(*progress.complete);
    }
    setIsCompleteMission(canClaimTask() || canClaimDailyTask() || canWish() || canClaimStamina());
}

bool User::canClaimTask() const {
    return std::any_of(_CurrentTasks.begin(), _CurrentTasks.end(),
                       [](const Ref<Task>& task) { return task->getIsComplete() != 0; });
}

bool User::canClaimDailyTask() const {
    return std::any_of(_DailyTasks.begin(), _DailyTasks.end(),
                       [](const Ref<DailyTask>& task) { return task->getNeedNum() == task->getCompleteNum(); });
}

bool User::canWish() const {
    return _WishData && (_WishData->getComplete() > 0 || _WishData->canWish());
}

bool User::canClaimStamina() const {
    return isRecoverOpen() && _Manual < getMaxManual();
}

bool User::isRecoverOpen() const {
    const engine::LocalTime now = engine::Clock::local();
    const int window = rules::staminaWindow(now.hour);
    return window != 0 && engine::Settings::integer(recoverKey(_UserID)) != now.date * 10 + window;
}

bool User::notNeedSignIn() const {
    return _MonthawardTimes >= rules::signInDays || _Monthlogin == _MonthawardTimes;
}

bool User::isDayClaimed(int day) const {
    return day >= 1 && day <= int(_Monthaward.size()) && _Monthaward[std::size_t(day - 1)] != 0;
}

void User::claimDay(int day) {
    if (day < 1 || day > int(_Monthaward.size()) || isDayClaimed(day)) return;
    _Monthaward[std::size_t(day - 1)] = 1;
    ++_MonthawardTimes;
}

// Each of the device's players has a mark of his own.
bool User::getIsNewInfo() const {
    return engine::Settings::integer(newInfoKey(_UserID)) == 1;
}

void User::setIsNewInfo(bool isNew) {
    engine::Settings::set(newInfoKey(_UserID), int(isNew));
    engine::Settings::flush();
    onScreen(&HomeMarks::showNewInfo, isNew);
}

void User::setIsCompleteMission(bool complete) {
    _isCompleteMission = complete;
    onScreen(&HomeMarks::showCompleteMission, complete);
}

}  // namespace gameobject
