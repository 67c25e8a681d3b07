// Single emblems, and emblems on the grounds that icons stand on.
#include "../lib/emblem.h"

#include <algorithm>

#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

Colors colorsOf(const Args& a) {
    Colors colors;
    if (!a.text("main").empty()) colors.main = toneColor(toneOf(a.text("main"))).lighter(0.12);
    if (!a.text("second").empty()) colors.second = toneColor(toneOf(a.text("second"))).lighter(0.12);
    return colors;
}

void drawEmblem(Canvas& c, const Args& a) {
    const double size = std::min(c.width(), c.height()) * 0.92;
    c.blurred(
        size * 0.04,
        [&](Canvas& shadow) {
            emblem(shadow, a.text("what"), c.width() / 2.0 + size * 0.02, c.height() / 2.0 + size * 0.04, size,
                   colorsOf(a), a.number("turn"));
            shadow.grey(1, 0);
        },
        0.6);
    emblem(c, a.text("what"), c.width() / 2.0, c.height() / 2.0, size, colorsOf(a), a.number("turn"));
}
const Kind emblemKind("emblem", drawEmblem);

}  // namespace
