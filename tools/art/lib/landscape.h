// Landscapes in ink and colour: ranges of mountains that sink into mist, and what stands in them.
#pragma once

#include "canvas.h"

namespace art {

struct Scenery {
    Color skyTop = rgb(0x2a3a55), skyBottom = rgb(0xf0c88a);
    Color far = rgb(0x9db0b8), near = rgb(0x1d2a2e), mist = rgb(0xf3dcb4);
    int ranges = 5;
    double top = 0.25,
           bottom = 0.85;  // where the ridges of the farthest and the nearest range lie, parts of the height
    double steep = 1;      // 0.3 hills, 1 mountains, 2 pillars of rock
    bool pines = true;
    uint32_t seed = 1;
};

// How a mountain is painted; the usual colours are those of the world map's ink and light.
struct Rock {
    Color top, foot;
    double snow = 0;  // how far it reaches down, part of the height
    Color shade = rgb(0x173b52), light = rgb(0xe8f4dc), ink = rgb(0x14333f), rim = rgb(0xffe6a0);
    double contrast = 1;  // less from afar
};
// One mountain whose foot sinks into mist, lit from the left.
void peak(Canvas& c, double x, double y, double wide, double high, const Rock& rock, Random& random);
void mountains(Canvas& c, const Scenery& scenery);
void heavenlyBody(Canvas& c, double x, double y, double radius, const Color& color);
void mistBand(Canvas& c, double y, double height, const Color& color, uint32_t seed);
void pine(Canvas& c, double x, double y, double size, const Color& color, uint32_t seed = 1);  // stands on (x, y)
void hall(Canvas& c, double x, double y, double size, const Color& color, int storeys, const Color& light);
void crane(Canvas& c, double x, double y, double size, const Color& color);

}  // namespace art
