#include "Classes/object/Levels.h"

#include "Classes/util/Row.h"

using gameobject::Row;

void BasicProperties::read(Row& row) {
    row.whole("user_level", _UserLevel);
    row.whole("user_exp", _UserExp);
    row.whole("user_manual", _UserManual);
    row.whole("user_bag", _UserBag);
    row.whole("user_leaderships", _UserLeaderships);
    row.whole("user_maxfriends", _UserMaxFriends);
}

void Exp::read(Row& row) {
    row("hero_level", _Level);
    row("hero_lowexp", _Lowexp);
    row("hero_lowexptotal", _Lowexptotal);
    row("hero_highexp", _Highexp);
    row("hero_highexptotal", _Highexptotal);
}
