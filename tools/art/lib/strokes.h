// Strokes of a hair brush along any path, and pictures that glow: what effects, cut-ins and scenery are made of.
#pragma once

#include <functional>

#include "canvas.h"
#include "kind.h"

namespace art {

struct Point {
    double x = 0, y = 0;
};

// A way from 0 to 1.
using Way = std::function<Point(double)>;

Way bend(Point from, Point over, Point to);                                           // a simple curve
Way arc(Point middle, double radiusX, double radiusY, double degrees, double turns);  // from an angle on, clockwise

struct Brush {
    double width = 12;
    double dry = 0.25;   // how unevenly its hairs run out, 0 to 1
    double heavy = 0.5;  // where the stroke is widest, 0 start to 1 end
    double from = 0, to = 1;
};

// Each hair leaves its own line, so that the ends fray.
void brushStroke(Canvas& c, const Way& way, const Brush& brush, const Color& color, uint32_t seed);

// Small things that fly about. Sizes are across, angles in radians.
enum class Bit { Spark, Leaf, Drop, Shard, Stone, Dust, Petal, Flame };
void drawBit(Canvas& c, Bit bit, double x, double y, double size, double angle, const Color& color);

// Rises from 0 to 1 between the two times, softly.
double rise(double time, double from, double to);
// Rises, stays and falls again.
double swell(double time, double from, double full, double fade, double to);

// One moment of an effect. Ink lies below, light above it and shines on its surroundings. The line gives `phase`,
// `look`, `element` and `anchor`, the height at which the figure's middle stands; its feet are 78 below.
class Moment {
public:
    Moment(Canvas& canvas, const Args& args);

    double time;  // 0 to 1
    double x, heart, ground;
    int element;
    uint32_t seed;  // the same for all frames
    Canvas ink, light;

    // `paint(random, age, i)` for each member of a swarm that lives now; births are spread from `first` to `last`.
    template <class Paint>
    void swarm(int count, double first, double last, double life, Paint paint) const {
        for (int i = 0; i < count; ++i) {
            Random random(seed + static_cast<uint32_t>(i) * 101);
            const double born = first + (last - first) * i / count;
            const double age = (time - born) / (life * random.range(0.75, 1.25));
            if (age > 0 && age < 1) paint(random, age, i);
        }
    }
    // Bits thrown from a point, falling back.
    void burst(Bit bit, int count, double fromX, double fromY, double reach, double size, const Color& color,
               double start, double life = 0.5);

    // Puts both layers on the canvas.
    void finish(double glow = 7, double strength = 0.9);

private:
    Canvas& _canvas;
};

}  // namespace art
