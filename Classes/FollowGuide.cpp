#include "Classes/FollowGuide.h"

#include <set>

#include "Classes/ui/guide/PlayerGuide.h"
#include "Classes/widgets/GameSceneControl.h"
#include "engine/platform/Java.h"
#include "engine/platform/Play.h"

namespace {

constexpr float secondsBetween = 0.6f, longestIdle = 10, longest = 150;  // a battle may lie between two steps

// Whether there was something to do. The login, a name, a story, a message, a victory and the sign-in explain
// themselves.
bool doAsTold(const Guide* step) {
    static const NodePath login("_clickLogin"), story("DramaGuide AVGLayer"), words("PlayerGuide AVGLayer"),
        place("PlayerGuide place"), name("NicknameLayer _editBox"), victory("WinResultView _closeMenuItem"),
        signIn("DailyRewardView");
    const Size window = Stage::get().windowSize();
    Vec2 from, to;
    if (login.shown() && !PlayerGuide::openAlert())
        Play::tap("_clickLogin");
    else if (name.shown())
        Play::tap("random"), Play::tap("take");
    else if (victory.shown())
        Play::tap("WinResultView _closeMenuItem");
    else if (signIn.shown())
        Play::tap("_backHome");
    else if (story.shown() || words.shown())
        Play::tap(Vec2{window.width / 2, window.height / 2});
    else if (const Node* lit = place.shown(); !lit)
        return PlayerGuide::openAlert() && Play::tap("Alert _ok");
    else if (findDrag(*step, from, to))
        Play::drag(from, to, 0.5f);
    else
        Play::tap(Play::middleOf(*lit));
    return true;
}

}  // namespace

std::string followGuide(int step, bool restarts) {
    constexpr int mostTries = 12;
    int now = 0, tries = 0;
    float idle = 0;
    std::set<int> known;
    for (float waited = 0; waited < longest && tries < mostTries; waited += secondsBetween) {
        const auto& scenes = GameSceneControl::getInstance();
        const auto* guide = dynamic_cast<PlayerGuide*>(scenes.getPlayerGuide().get());
        const Guide* current = guide ? guide->getCurrentGuide() : nullptr;
        if (scenes.getIsGuideComplete()) return step == 0 ? "" : "the tutorial is over";
        if (current && current->getGuideId() == step) return {};
        if (current && current->getGuideId() != now) {
            now = current->getGuideId();
            tries = 0;
            waited = 0;
            if (restarts && known.insert(now).second) {
                java::receive("logoutSeuccess");
                continue;
            }
        }
        const bool acts = doAsTold(current);
        tries += acts;
        idle = acts ? 0 : idle + secondsBetween;
        if (idle > longestIdle) Play::tap("_backBtn");  // nobody stays on a page where nothing happens
        Play::run(secondsBetween);
    }
    return format("the tutorial doesn't go on from step %d", now);
}
