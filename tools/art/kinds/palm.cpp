// A hand of light as large as a hill, seen from below, with the wheel of the law in its palm.
#include <cmath>

#include "../lib/kind.h"
#include "../lib/pen.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

void drawPalm(Canvas& c, const Args&) {
    const double r = c.width() / 2.0;
    const Color skin = rgb(0xf2c45c), crease = rgb(0xa8641c);
    glow(c, r, r, r, rgb(0xffd870), 0.9);
    Pen pen(c, r, r * 1.06, r * 0.9, 0.022);
    pen.inkColor = rgb(0x5a2c0c);
    // Thumb first: the ball of the hand lies over it.
    pen.curve(
           {{-0.34, 0.3}, {-0.66, 0.02}, {-0.86, -0.3}, {-0.8, -0.42}, {-0.64, -0.38}, {-0.46, -0.14}, {-0.24, 0.02}})
        .paint(skin);
    struct Finger {
        double x, top, lean, wide;
    };
    for (const Finger& f : {Finger{0.42, -0.66, 0.16, 0.095},
                            {0.18, -0.9, 0.05, 0.108},
                            {-0.06, -0.98, -0.03, 0.112},
                            {-0.3, -0.84, -0.12, 0.108}}) {
        const double tip = f.x + f.lean, root = -0.1, middle = (f.top + root) / 2;
        pen.curve({{f.x - f.wide, root},
                   {(f.x + tip) / 2 - f.wide * 1.02, middle},
                   {tip - f.wide * 0.86, f.top + 0.1},
                   {tip, f.top},
                   {tip + f.wide * 0.86, f.top + 0.1},
                   {(f.x + tip) / 2 + f.wide * 1.02, middle},
                   {f.x + f.wide, root}})
            .paint(skin);
        for (const double at : {0.36, 0.68}) {
            const double x = f.x + f.lean * at, y = root + (f.top - root) * at;
            pen.curve({{x - f.wide * 0.7, y}, {x, y + 0.025}, {x + f.wide * 0.7, y}}, false).thin(crease, 0.014);
        }
    }
    pen.curve({{-0.44, -0.06},
               {-0.2, -0.17},
               {0.1, -0.18},
               {0.42, -0.1},
               {0.54, 0.08},
               {0.5, 0.42},
               {0.34, 0.74},
               {0.06, 0.86},
               {-0.24, 0.78},
               {-0.44, 0.5},
               {-0.5, 0.2}})
        .paint(skin, 0.28);
    pen.curve({{-0.42, 0.08}, {-0.1, 0.0}, {0.2, 0.02}, {0.46, 0.16}}, false).thin(crease, 0.016);
    pen.curve({{-0.4, 0.12}, {-0.2, 0.34}, {-0.14, 0.6}, {-0.2, 0.78}}, false).thin(crease, 0.016);
    pen.circle(0.1, 0.4, 0.25).thin(kCinnabar, 0.035);
    pen.circle(0.1, 0.4, 0.06).flat(kCinnabar);
    for (int i = 0; i < 8; ++i) {
        const double angle = i * kPi / 4;
        pen.poly({{0.1 + 0.06 * std::cos(angle), 0.4 + 0.06 * std::sin(angle)},
                  {0.1 + 0.3 * std::cos(angle), 0.4 + 0.3 * std::sin(angle)}},
                 false)
            .thin(kCinnabar, 0.028);
    }
}
const Kind palm("great_palm", drawPalm);

}  // namespace
