#include "Classes/object/Guide.h"

#include "Classes/util/Row.h"

using gameobject::Row;

void Guide::read(Row& row) {
    row("guideid", _GuideId);
    row("next_guideid", _NextGuideId);
    row("guide_type", _Type);
    row("dialog", _Str);
    row("touch_node", _TouchType);
    row("node_index", _Index);
    row("done_factor", _Factor);
    row("direction", _Direction);
    row("level", _Level);
    row("factor_count", _FactorCout);
    row("commit", _Commit);
    row("return_level", _ReturnLevel);
}
