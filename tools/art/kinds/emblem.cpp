// Single emblems.
#include "../lib/emblem.h"

#include <algorithm>

#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

void drawEmblem(Canvas& c, const Args& a) {
    castEmblem(c, a, c.width() / 2.0, c.height() / 2.0, std::min(c.width(), c.height()) * 0.92);
}
const Kind emblemKind("emblem", drawEmblem);

}  // namespace
