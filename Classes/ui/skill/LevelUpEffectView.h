#pragma once

#include "Classes/object/Skill.h"
#include "Classes/widgets/PopUp.h"

// A skill has risen: its picture shines, and goes by itself.
class LevelUpEffectView : public PopUp {
public:
    static Ref<LevelUpEffectView> create() { return createWithInit<LevelUpEffectView>(); }
    void bind(Binder& layout) override;
    void onEnter() override;
    void onInit(const gameobject::SkillDetail& skill);

private:
    Ref<Sprite> _skillSprite;
    Ref<Label> _name, _level;
};
