#pragma once

#include "Classes/ui/card/HeroInfoList.h"
#include "Classes/widgets/HeroLook.h"
#include "Classes/widgets/SceneLayer.h"
#include "Classes/widgets/Tabs.h"

// All about a hero, over the whole window: his card with him alive in it, his strength, his skills, and whom he
// belongs to. Arrows and swipes lead through several heroes.
class HeroCardInfo : public CardInfo {
public:
    static Ref<HeroCardInfo> create() { return createWithInit<HeroCardInfo>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;

    void loadUserHero(gameobject::UserHero* hero) override;
    void loadUserHeros(const gameobject::List<gameobject::UserHero>& heros) override;
    void touchEnded(const Touch& touch) override;

private:
    // Name, level and description of a skill, with its picture.
    struct SkillPlace {
        Ref<Label> name, level, info;
        Ref<Sprite> picture;
        void show(const gameobject::SkillDetail* skill) const;
    };

    void selectItem(Node* sender);
    void previousCallBack() { turnTo(_current - 1); }
    void nextCallBack() { turnTo(_current + 1); }
    void turnTo(int index);
    void showArrows();
    void showStats(const gameobject::UserHero& hero);

    gameobject::List<gameobject::UserHero> _heros;  // to lead through
    int _current = 0;
    Ref<gameobject::UserHero> _hero;

    Ref<Label> _name, _qualityValue, _lvValue, _leaderValue, _labelFight, _introduction;
    StatLabels _values, _gains;
    SkillPlace _talent, _active;
    Ref<Sprite> _spriteBG, _occupation;
    std::vector<Ref<Sprite>> _stars, _lights;
    Ref<Node> _spriteNode;
    Ref<Layer> _introLayer, _nextLayer, _previousLayer;
    Ref<Menu> _selectMenu;
    Ref<MenuItem> _closeMenuItem, _openGroup, _closeGroup;
    Ref<Layer> _shuXLayer, _skillLayer;
    Ref<Sprite> _nature;
    Ref<HeroInfoList> _groupList;
    Tabs _tabs;
};
