#pragma once

#include "Classes/object/Skill.h"
#include "Classes/widgets/PopUp.h"

class SkillUpdate;

// A hero's active skill beside another one that was drawn for him and may take its place.
class SkillReset : public PopUp {
public:
    static Ref<SkillReset> create() { return createWithInit<SkillReset>(); }
    void bind(Binder& layout) override;
    // Hero and drawn skill are the page's.
    void loadUserHero(SkillUpdate* page);
    void reload();

private:
    struct Place {
        Ref<Label> name, desc, level;
        Ref<Sprite> image;
        void show(const gameobject::SkillDetail* skill) const;
    };
    void reset();
    void replace();
    void send(const char* command);

    Weak<SkillUpdate> _page;
    Place _current, _drawn;
    Ref<Label> _leftValue;
    Ref<MenuItem> _btnReplace;
};
