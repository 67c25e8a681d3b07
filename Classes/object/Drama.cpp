/*
 * Reads the talks of a map: its row holds two lists, whose entries have role, position and text.
 */
#include "Classes/object/Drama.h"

#include "Classes/util/Row.h"

namespace gameobject {

void DramaContent::read(Row& row) {
    row("role", _Role);
    row("pos", _Pos);
    row("content", _Content);
}

void DramaData::read(Row& row) {
    row("map_index", _MapIndex);
    row.records("begin_drama", _BeginDrama);
    row.records("end_drama", _EndDrama);
}

}  // namespace gameobject
