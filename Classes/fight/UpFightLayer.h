#pragma once

#include "Classes/fight/ResultScreens.h"
#include "Classes/util/GameObject.h"

// The head-up display over a battle: counters, both formations, the speed button, the banners, and what comes after the
// last blow. The battle writes its labels.
class UpFightLayer : public Layer {
public:
    static Ref<UpFightLayer> create() { return createWithInit<UpFightLayer>(); }
    // From its layout; null when that can't be read.
    static Ref<UpFightLayer> open(Node* owner);

    void bind(Binder& layout) override;
    void onEnter() override;
    void onExit() override;

    // ---- Speed: 1 to 4, as far as the player's VIP level goes
    int getSpeed() const { return _speed; }
    void doFigthAddspendEvent();

    // Shows both formations; the arena opponent's by its number (level x 10000 + id).
    void initFomation();
    void setDefTacitics(int number);
    int getDefTacitics() const { return _defTacitics; }

    // ---- Banners. Each ends with the handler.
    using Handler = Callback<void()>;
    void kaiZhanBegin(Handler ended);  // "fight!"; the tutorial may hold it back for a new player
    void kaiZhanXinShou(Handler ended);
    void bossBegin(Handler ended);
    void qianJinBegin(Handler ended);
    void setAnimationCallBack(Handler ended);

    // ---- The end: a mark of defeat, then the result's screen, which leads out of the battle
    void showFightResultAction(Ref<util::ReplyList> rewards, int success);
    void FightEnd() { fightEnded = true; }
    // Takes away what tells of the end.
    void closeResults();
    void showSceneEffect();  // bubbles, on the maps by the water

    // ---- What the tutorial asks and tells
    bool kaiZhanWaiting = false;       // the start waits until the tutorial clears this
    bool guideKaiZhanStarted = false;  // the tutorial has begun the start itself
    bool kaiZhanFinished = false;
    bool fightEnded = false;  // the lost first battle is over: the nickname screen opens once this is cleared
    Weak<Node> winResultView, failedResultView, nicknameView;

    GAME_FIELD(Ref<Label>, TurnCout);  // waves
    GAME_FIELD(Ref<Label>, BoCout);    // rounds
    GAME_FIELD(Ref<Label>, SelfFightpoint);
    GAME_FIELD(Ref<Label>, TargetFightpoint);
    GAME_FIELD(Ref<Label>, MapName);
    GAME_FIELD(Ref<Label>, SelfFormationLV);
    GAME_FIELD(Ref<Label>, TargetFormationLV);
    GAME_FIELD(Ref<Label>, SelfFormationName);
    GAME_FIELD(Ref<Label>, TargetFormationName);
    GAME_FIELD(Ref<Sprite>, SelfFormationType);
    GAME_FIELD(Ref<Sprite>, TargetFormationType);
    GAME_FIELD(Ref<Sprite>, SelfFormation);
    GAME_FIELD(Ref<Sprite>, TargetFormation);
    GAME_FIELD(Ref<MenuItem>, SpeedMenuItem);
    GAME_FIELD(Ref<Sprite>, SpeedSprite);

private:
    void reflashSpeedSprite();
    void play(const char* sequence, Handler ended);
    void showResultMark();
    void endShowResultMark();
    void showResultLayer();
    void showSuccessedLayer();
    void showFailedLayer();
    void openNicknameView(float);

    int _speed = 1;
    int _isSuccess = 0;
    int _defTacitics = 0;
    Ref<util::ReplyList> _rewards;
};
