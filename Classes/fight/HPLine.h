#pragma once

#include "Classes/object/Hero.h"
#include "Classes/widgets/Common.h"

// The hit points of a fighter: a bar with its numbers, and the sign of his class.
class HPLine : public Node {
public:
    static Ref<HPLine> create(const gameobject::Hero& hero) { return createWithInit<HPLine>(hero); }
    bool init(const gameobject::Hero& hero);

    void setHPMax(int hp) { _hpMax = hp; }
    int getHPMax() const { return _hpMax; }
    void setCurrentHP(int hp);  // at most all of them
    int getCurrentHP() const { return _currentHP; }
    // After the delay, and the bar follows slowly. Less than 0 is healing.
    void lose(int damage, float delay);

private:
    class Loss;
    void count(int hp);
    float percent() const { return _hpMax > 0 ? float(_currentHP) * 100 / float(_hpMax) : 0; }

    Ref<BitmapLabel> _label;
    Ref<ProgressBar> _fill;
    int _currentHP = 0;
    int _hpMax = 0;
};
