#include "Classes/object/SpellEffectInfo.h"

#include "Classes/util/Row.h"

using gameobject::Row;

void SpellEffectInfo::read(Row& row) {
    row("spell_id", _SpellID);
    row("has_feature", _HasFeature);
    row("feature", _Feature);
    row("has_fly", _HasFly);
    row("fly_particle", _FlyParticle);
    row("fly_sprite", _FlySprite);
    row("fly_animation_sprite", _FlyAnimationSprite);
    row("fly_type", _FlyType);
    row("has_out_come", _HasOutCome);
    row("out_come_type", _OutComeType);
    row("has_xufa", _HasXufa);
    row("xufa", _Xufa);
    row("xufa_point", _XufaAPoint);
    row("out_come_sound", _OutComeSound);
    row.list("out_come", _OutCome);
    row.list("out_come_point", _OutComeAPoint, ";");
}
