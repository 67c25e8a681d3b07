#include "Classes/object/Features.h"

#include "Classes/util/Row.h"

namespace gameobject {

void TowerRank::read(Row& row) {
    row("f", _TopScore)("n", _UserName);
}

void Wish::read(Row& row) {
    row("continuous", _Continuous)("cd", _CD);
    row.timeLeft("cd", _EndCD);
    row("wish", _Wish)("complete", _Complete)("maxtimes", _MaxWish);
}

void Server::read(Row& row) {
    row("id", _ID)("name", _Name)("ip", _IP)("aid", _AID);
}

}  // namespace gameobject
