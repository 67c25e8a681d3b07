#pragma once

#include "Classes/control/Control.h"

namespace control {

struct SkillScreen : Screen {
    virtual void raised(const gameobject::UserHero& card, const gameobject::SkillDetail& skill) = 0;
    // A new skill for the card: drawn for it, or already its own.
    virtual void drawn(const gameobject::UserHero& card, const gameobject::SkillDetail* skill) = 0;
};

// The skills that heroes raise level by level.
class SkillControl : public Controller {
public:
    enum Skill { talent = 1, active = 2 };  // as the requests count them

    static SkillControl& shareSkillControl();

private:
    SkillControl();
};

}  // namespace control
