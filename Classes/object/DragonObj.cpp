/*
 * Reads one table row into a DragonObj, with ten level columns going to readStats one after
 * another.
 */
#include "Classes/object/DragonObj.h"

#include "Classes/util/Row.h"

namespace gameobject {

void DragonObj::read(Row& row) {
    row("sprite_id", _DragonID);
    row("name", _Name);
    row("treasure", _Treasure);
    row("resource", _Resource);
    // The order counts: the place in _DragonProperty is the level less one.
    for (const char* key :
         {"level1_addition", "level2_addition", "level3_addition", "level4_addition", "level5_addition",
          "level6_addition", "level7_addition", "level8_addition", "level9_addition", "level10_addition"}) {
        readStats(row, key, _DragonProperty);
    }
}

}  // namespace gameobject
