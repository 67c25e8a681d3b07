#include "Classes/fight/UpFightLayer.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

constexpr int markTag = 9, victoryTag = 8, defeatTag = 18, nicknameTag = 18;
constexpr float beforeMark = 0.5f, markSeconds = 3, nicknameEvery = 1;
constexpr int lastGuideOfFirstBattle = 2;
constexpr float fanfareSeconds = 3;  // by the clock: what is left of the fanfare once the result shows

// What the player's VIP level allows.
int topSpeed() {
    const int vip = player().getVipLevel();
    return vip < 1 ? 2 : vip < 4 ? 3 : 4;
}

std::string speedKey() {
    return format("speed_%d", player().getUserID());
}

// Everything runs a step faster than the level says.
float timeScaleOf(int speed) {
    return float(speed + 1);
}

bool isTower() {
    return battleTarget().getMaptype() == fighttype::tower;
}
bool isFirstBattle() {
    return battleTarget().getMaptype() == fighttype::tutorial;
}

void setIcon(Sprite& icon, const std::string& frame) {
    icon.setFrame(FrameCache::find(frame, "general1.plist"));
}

void putInMiddle(Node& node, Size room) {
    const Size size = node.contentSize();
    node.setPosition((room.width - size.width) / 2, (room.height - size.height) / 2);
}

template <class T>
void closeAndForget(Weak<T>& view) {
    if (const auto open = view.lock()) open->removeFromParent();
    view = nullptr;
}

}  // namespace

Ref<UpFightLayer> UpFightLayer::open(Node* owner) {
    return readLayoutAs<UpFightLayer>("FightingUI2.ccbi", GameSceneControl::screenClasses(), owner);
}

void UpFightLayer::bind(Binder& layout) {
    layout.member("_turnCout", _TurnCout)
        .member("_boCout", _BoCout)
        .member("_self_fightpoint", _SelfFightpoint)
        .member("_target_fightpoint", _TargetFightpoint)
        .member("_map_name", _MapName)
        .member("_self_formation_lv", _SelfFormationLV)
        .member("_target_formation_lv", _TargetFormationLV)
        .member("_self_formation_name", _SelfFormationName)
        .member("_target_formation_name", _TargetFormationName)
        .member("_self_formation_type", _SelfFormationType)
        .member("_target_formation_type", _TargetFormationType)
        .member("_self_formation", _SelfFormation)
        .member("_taget_formation", _TargetFormation)
        .member("_speedMenuItem", _SpeedMenuItem)
        .member("_speedSprite", _SpeedSprite);
    layout.handler("doFigthAddspend:", &UpFightLayer::doFigthAddspendEvent);
}

// ---- Speed

void UpFightLayer::onEnter() {
    Layer::onEnter();
    initFomation();
    _speed = std::clamp(Settings::integer(speedKey(), 1), 1, topSpeed());
    reflashSpeedSprite();
}

void UpFightLayer::onExit() {
    if (_speed != Settings::integer(speedKey(), 1)) {  // else the way home would wait for the disk in vain
        Settings::set(speedKey(), _speed);
        Settings::flush();
    }
    Stage::get().setTimeScale(1);
    Layer::onExit();
}

void UpFightLayer::doFigthAddspendEvent() {
    _speed = _speed < topSpeed() ? _speed + 1 : 1;
    reflashSpeedSprite();
}

void UpFightLayer::reflashSpeedSprite() {
    _SpeedSprite->setFrameName(format("barrier_fight_speed_X%d.png", _speed));
    Stage::get().setTimeScale(timeScaleOf(_speed));
}

// ---- Formations

void UpFightLayer::setDefTacitics(int number) {
    _defTacitics = number;
    if (isOnStage()) initFomation();
}

void UpFightLayer::initFomation() {
    const gameobject::Tactics* own = player().activeFormation();
    _SelfFormation->setVisible(own);
    if (own) {
        _SelfFormationLV->setText(std::to_string(own->getLevel()));
        _SelfFormationName->setText(own->getName());
        setIcon(*_SelfFormationType, format("nature_%d.png", own->getID()));
    }
    const auto& tables = util::tables();
    const gameobject::Tactics* other = _defTacitics > 0 ? tables.getTacticsByNumber(_defTacitics) : nullptr;
    _TargetFormation->setVisible(other);
    if (other) {
        _TargetFormationLV->setText(std::to_string(other->getLevel()));
        _TargetFormationName->setText(other->getName());
        setIcon(*_TargetFormationType, gameobject::Tactics::getElementFileNameByTYPE(other->getAttr()));
    }
}

// ---- Banners

void UpFightLayer::setAnimationCallBack(Handler ended) {
    SequencePlayer::of(this)->onEnd({this, [ended = std::move(ended)](const std::string&) { ended(); }});
}

void UpFightLayer::play(const char* sequence, Handler ended) {
    setAnimationCallBack(std::move(ended));
    runSequence(this, sequence);
}

void UpFightLayer::kaiZhanBegin(Handler ended) {
    stopActions();
    // A new player's guide speaks first, when there is one.
    kaiZhanWaiting =
        player().getGuideID() <= lastGuideOfFirstBattle && GameSceneControl::getInstance().getPlayerGuide();
    if (kaiZhanWaiting)
        setAnimationCallBack(std::move(ended));
    else
        play("kaizhan", std::move(ended));
}

void UpFightLayer::kaiZhanXinShou(Handler ended) {
    play("kaizhan", std::move(ended));
}

void UpFightLayer::bossBegin(Handler ended) {
    play("boss", std::move(ended));
}

void UpFightLayer::qianJinBegin(Handler ended) {
    play("qianjin", std::move(ended));
}

void UpFightLayer::showSceneEffect() {
    const int map = battleTarget().getMapIndex();
    if (map != 2 && map != 3) return;
    if (const auto bubbles = Particles::create("bubbles.plist")) add(bubbles);
}

// ---- The end

void UpFightLayer::showFightResultAction(Ref<util::ReplyList> rewards, int success) {
    _rewards = std::move(rewards);
    _isSuccess = success;
    run(sequence({wait(beforeMark), call(this, &UpFightLayer::showResultMark), wait(markSeconds),
                  call(this, &UpFightLayer::endShowResultMark), call(this, &UpFightLayer::showResultLayer)}));
}

void UpFightLayer::showResultMark() {
    auto& scenes = GameSceneControl::getInstance();
    if (_isSuccess) {
        const auto& tower = player().getTowerData();
        if (scenes.getIsPVP() == returnto::tower && tower) tower->addVictory();
        return;
    }
    scenes.dramaMissionId = 0;  // no story after a lost battle
    const auto mark = readLayout("lose.ccbi", {}, this);
    if (!mark) return;
    putInMiddle(*mark, contentSize());
    add(mark, 0, markTag);
    runSequence(mark.get(), "show");
}

void UpFightLayer::endShowResultMark() {
    remove(childByTag(markTag));
}

void UpFightLayer::showResultLayer() {
    _SpeedMenuItem->setEnabled(false);
    if (_isSuccess)
        showSuccessedLayer();
    else
        showFailedLayer();
    const auto calm = [] { GameSceneControl::getInstance().keepMusic(GameSceneControl::calmMusic); };
    run(sequence({wait(fanfareSeconds * Stage::get().timeScale()), callAction({this, calm})}));
}

void UpFightLayer::showSuccessedLayer() {
    Stage::get().setTimeScale(2);
    const auto view = isFirstBattle()
                          ? nullptr
                          : readLayoutAs<BattleVictory>("WinResult.ccbi", GameSceneControl::screenClasses(), this);
    winResultView = view;
    if (!view) return GameSceneControl::getInstance().leaveFromFight();
    view->fillData(*_rewards, _isSuccess);
    add(view, 0, victoryTag);
}

void UpFightLayer::showFailedLayer() {
    auto& scenes = GameSceneControl::getInstance();
    Stage::get().setTimeScale(1);
    if (isFirstBattle() && scenes.getIsPVP() == returnto::firstFight) {
        fightEnded = scenes.getPlayerGuide() != nullptr;
        schedule(&UpFightLayer::openNicknameView, nicknameEvery);
        return;
    }
    const auto view = isTower() ? nullptr : readLayout("failedResult.ccbi", GameSceneControl::screenClasses(), this);
    failedResultView = view;
    if (!view) return scenes.leaveFromFight();
    putInMiddle(*view, Stage::get().windowSize());
    add(view, 0, defeatTag);
}

void UpFightLayer::openNicknameView(float) {
    if (fightEnded) return;
    unschedule(&UpFightLayer::openNicknameView);
    const auto view = util::Tool::openCCB("quming.ccbi");
    nicknameView = view;
    if (!view) return GameSceneControl::getInstance().leaveFromFight();
    putInMiddle(*view, Stage::get().windowSize());
    add(view, 0, nicknameTag);
}

void UpFightLayer::closeResults() {
    closeAndForget(winResultView);
    closeAndForget(failedResultView);
    closeAndForget(nicknameView);
}
