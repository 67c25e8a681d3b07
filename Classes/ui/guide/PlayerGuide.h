#pragma once

#include <deque>

#include "Classes/net/NetScreens.h"
#include "Classes/ui/guide/AVGLayer.h"
#include "Classes/ui/guide/GuideOverlay.h"
#include "Classes/ui/guide/GuideTargets.h"
#include "Classes/widgets/Alert.h"

// Leads a new player through the game, a step of "guide1.json" after the other: it says something, or lights the place
// that he touches next. It lies over every scene until the last step is done.
//
// It never stands in the way: without anything to show it lets all touches through, and when a lit place doesn't do
// what it should, it opens the rest of the window as well.
class PlayerGuide : public Layer, public Shows<TutorialMarks> {
public:
    static Ref<PlayerGuide> create() { return createWithInit<PlayerGuide>(); }
    bool init() override;
    void onEnter() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

    // A finished step is reported by the request that its target sends, or by one of its own, until the server has it.
    void setPlayerGuideParam(Json::Value& request) override;
    void answered(const std::string& command, bool success) override;

    // ---- What the factors ask
    const Guide* getCurrentGuide() const { return _current; }
    bool hasSpoken() const { return _hasSpoken && !_avgLayer->isVisible(); }
    bool hasSucceeded(const std::string& command) const;  // since the step began
    void kaiZhanComplete();
    static Alert* openAlert();  // that waits for the player's answer
    static const Guide* stepBefore(const Guide& step);

private:
    void timeUpdate(float seconds);
    bool loadNextGuide();
    void begin(const Guide* step);

    // ---- What shows
    bool present();
    bool speak();
    bool pointAt();
    void say(const char* speaker);
    void follow();
    void clear();
    void setGuideVisibleFalse();

    // ---- When the player has lost the way
    bool waitsForLevel() const;
    void findWay();
    void leaveChapter();

    // ---- Reports to the server
    void submitGuide();
    bool liesAhead(int number) const;  // in this chapter

    const Guide* _current = nullptr;  // a row of the table
    bool _hasActed = false;           // has touched what was lit, or heard what was said
    bool _hasSpoken = false;          // and once is enough
    std::vector<std::string> _succeeded;
    GuideTarget _target;
    Rect _hole;
    float _tried = 0;  // seconds since the first touch that should have ended the step
    float _idle = 0;   // seconds without anything to show
    float _lost = 0;   // and without a reason to wait
    int _returns = 0;  // to earlier steps of this chapter

    const char* _carrier = nullptr;  // the request that the lit place sends, which reports the step
    bool _isReported = false;
    std::deque<int> _unreported;  // finished steps
    int _carried = 0;             // the step that the last request has reported, until that is settled

    Ref<GuideOverlay> _overlay;
    Ref<AVGLayer> _avgLayer;
};
