#pragma once

#include "Classes/control/DragonControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroLook.h"

// The dragon soul grows through ten stages of ten levels. Each level strengthens every hero who fights.
class Dragon : public HomePage, public Shows<control::DragonScreen> {
public:
    static Ref<Dragon> create() { return createWithInit<Dragon>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void load() override;
    void renewed() override { load(); }
    void timeUpdate(float) override;

    // Adds what the first levels of a stage give.
    void addArrt(const gameobject::DragonObj* stage, int levels);
    using HeroBonus = gameobject::HeroBonus;
    HERO_BONUS(Dragon);

private:
    enum class Meal { one = 1, ten = 2, crystals = 3 };  // as the requests count them
    template <Meal meal>
    void summon();
    void showStages(int stage);
    void showBonuses();
    void showExp(int exp, int needed, bool hasRisen);

    int _shown = 0;  // stage and level; 0 before the first time
    Ref<ProgressBar> _bar;
    Ref<Label> _nowYuanShen, _nowShuiJin, _oneZhaoHuan, _tenZhaoHuan, _shuiJinZhaoHuan;
    Ref<Label> _exp, _nowLevel, _nowDragon, _nextAttr;
    Ref<Node> _expNode, _nowDragonJiao;
    Ref<Sprite> _expSprite, _dragonHua;
    StatLabels _values;
    std::vector<Ref<Label>> _dragon, _stairs;  // one for each stage, like the points
    std::vector<Ref<Sprite>> _point;
};
