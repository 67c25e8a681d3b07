/*
 * Declares the page for a hero's two skills and what it shares with the boxes it opens. Three
 * callbacks feed it: loaded brings the hero, raised a skill that went up, and drawn a skill that
 * may replace the active one. The page holds references to hero and candidate, while SkillReset
 * reads them through the accessors and has to cope with null.
 */
#pragma once

#include "Classes/control/SkillControl.h"
#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroLook.h"

class LevelUpEffectView;
class SkillReset;

// A hero's two skills, and what their next levels cost.
class SkillUpdate : public HomePage, public AboutHero, public Shows<control::SkillScreen> {
public:
    static Ref<SkillUpdate> create() { return createWithInit<SkillUpdate>(); }
    void bind(Binder& layout) override;
    void onLoaded() override { reload(); }

    void loaded(gameobject::UserHero* hero) override;
    void raised(const gameobject::UserHero& card, const gameobject::SkillDetail& skill) override;
    void drawn(const gameobject::UserHero& card, const gameobject::SkillDetail* skill) override;

    // Offers to draw another active skill. No button of the layout leads there.
    void reset();
    void reload();
    // Null until a hero has been loaded. The pointer is borrowed; the page keeps the reference.
    gameobject::UserHero* hero() const { return _hero.get(); }
    const gameobject::SkillDetail* candidate() const { return _candidate.get(); }

private:
    struct Place {
        Ref<Label> name, desc, level, gold, souls;
        Ref<Sprite> image;
        void show(const gameobject::SkillDetail* skill) const;
    };
    const gameobject::SkillDetail* skillOf(control::SkillControl::Skill which) const;
    void selectupGrade();
    void talentUpdate();
    void activeUpdate();
    void isMeetCondition(const gameobject::SkillDetail* skill, control::SkillControl::Skill which);
    void showTargets(const gameobject::SkillDetail& skill);

    Ref<gameobject::UserHero> _hero;
    Ref<const gameobject::SkillDetail> _candidate;  // drawn, and not taken yet
    Ref<MenuItem> _body, _btnTalentUpdate, _btnActiveUpdate;
    // Weak, so that a closed box isn't kept alive from here; lock then gives null, and raised
    // opens a new one.
    Weak<LevelUpEffectView> _effect;
    Weak<SkillReset> _reset;
    HeroHeader _header;
    Place _talent, _active;
    Ref<Label> _gold, _zhenyuan, _skillRandomNO;
    Ref<Sprite> _skillRandom, _skillRandomOccupation;
    std::vector<Ref<Node>> _places;      // the enemy's lines
    std::vector<Ref<Sprite>> _position;  // what is hit there
};
