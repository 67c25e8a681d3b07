#pragma once

#include "Classes/control/OpenServer.h"
#include "Classes/widgets/Common.h"

// A prize on the wheel.
class LaohujiCell : public Layer {
public:
    static Ref<LaohujiCell> create() { return createWithInit<LaohujiCell>(); }
    void bind(Binder& layout) override;
    void setIcon(int number);
    void light(bool on) { _selected->setVisible(on); }

private:
    Ref<Sprite> _selected, _laohuji_Icon;
};

// The wheel: a light runs around a ring of prizes and stops on the one that the server has drawn.
class ActivityLaohuji : public Layer, public Shows<control::WheelScreen> {
public:
    static Ref<ActivityLaohuji> create() { return createWithInit<ActivityLaohuji>(); }
    void bind(Binder& layout) override;
    void onEnter() override;
    void onExit() override;

    void light(int cell);  // alone, counted from 0 and around
    void showCount();      // of spins left, when the wheel stands still
    void leave();          // what a running spin brings, or an answer on its way, is there at once

    // ---- For the controller
    void Rotation() override;
    void setAward_num(int kind) override;
    void setAwardItems(const gameobject::List<gameobject::RewardItem>& items) override;
    void notDrawn() override { _isSpinning = false; }
    void settle() override;

    int getAward_num() const { return _stopCell; }
    const gameobject::List<gameobject::RewardItem>& getAwardItems() const { return _awardItems; }

private:
    void send();
    void advance(float seconds);
    int lastStep() const;
    float pause() const;
    void click();
    void stop();

    Ref<Node> _cellNodes;
    Ref<Label> _count;
    gameobject::List<gameobject::RewardItem> _awardItems;
    bool _isSpinning = false;  // from the press of the button on
    bool _isLeft = false;
    int _stopCell = 0;  // from 1
    int _firstStep = 0, _step = 0;
    float _waited = 0, _sinceClick = 0;
};
