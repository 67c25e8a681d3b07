// Beasts, weather, plants and signs.
#include <cmath>

#include "emblem.h"

namespace art {
namespace {

// Fixed colours for materials that should look the same whatever palette the caller passes.
// Everything else in a drawing comes from the Colors argument, so recolouring an emblem leaves
// these parts alone.
constexpr Color kSteel = rgb(0xd3dbe2), kWood = rgb(0x8a5a33), kSilk = rgb(0xf5efe0), kBone = rgb(0xf0e4cc),
                kLeaf = rgb(0x56a04a);
// Needed for the cos, sin and cairo arc calls, which take radians. The turns passed to Pen::at are
// in degrees, as in ten steps of 36, so the two units must not be mixed.
constexpr double kPi = 3.14159265358979323846;

// Like the drawings below, it works in a square of roughly -1 to 1 on both axes, with y growing
// downwards. Later shapes cover earlier ones, so the three flames must go from largest to smallest
// or the inner ones would vanish.
void flame(Pen& p, const Colors& c) {
    p.c.flame(0, 0.95, 1.95);
    p.paint(c.main);
    p.c.flame(0, 0.86, 1.2);
    p.flat(rgb(0xffb43a));
    p.c.flame(0, 0.8, 0.65);
    p.flat(rgb(0xfff0a8));
}

void wave(Pen& p, const Colors& c) {
    p.curve({{-0.95, 0.8, true},
             {-0.9, 0.1},
             {-0.4, -0.66},
             {0.3, -0.84},
             {0.8, -0.4},
             {0.66, 0.02, true},
             {0.5, -0.3},
             {0.18, -0.34},
             {-0.02, 0.06},
             {0.3, 0.5},
             {0.95, 0.56, true},
             {0.9, 0.84, true}})
        .paint(c.main);
    p.curve({{-0.7, 0.6}, {-0.62, 0.1}, {-0.26, -0.42}, {0.26, -0.58}, {0.56, -0.42}}, false)
        .thin(Color{1, 1, 1, 0.75}, 0.07);
    p.curve({{-0.42, 0.66}, {-0.36, 0.2}, {-0.16, -0.1}}, false).thin(Color{1, 1, 1, 0.6}, 0.06);
    // Only the first entry names std::pair. That fixes the element type of the list, and the bare
    // braces after it convert to the same type, so the first entry has to stay spelled out.
    for (const auto& [x, y] : {std::pair{0.86, -0.1}, {0.62, 0.22}, {0.95, 0.2}}) p.circle(x, y, 0.08).paint(kSilk);
}

void mountain(Pen& p, const Colors& c) {
    // The far peak goes first, in a darker shade, so that the near one overlaps its left slope.
    p.curve({{0.06, 0.74, true}, {0.34, 0.1}, {0.56, -0.26, true}, {0.74, 0.1}, {0.98, 0.74, true}})
        .paint(c.main.darker(0.2));
    p.curve({{-0.98, 0.74, true}, {-0.56, 0.06}, {-0.16, -0.86, true}, {0.16, -0.2}, {0.56, 0.74, true}}).paint(c.main);
    // The snow cap repeats the summit point (-0.16, -0.86) of the near peak. Move both together,
    // or the cap will no longer sit on the top.
    p.curve({{-0.38, -0.36, true},
             {-0.16, -0.86, true},
             {0.08, -0.38, true},
             {-0.06, -0.24, true},
             {-0.16, -0.4, true},
             {-0.28, -0.2, true}})
        .paint(kSilk, 0.16);
    // A pale band over y 0.6 to 0.94 hides the straight bottom edges of both peaks at 0.74.
    p.curve({{-0.98, 0.76}, {-0.5, 0.6}, {0, 0.76}, {0.5, 0.6}, {0.98, 0.76}, {0, 0.94}}).paint(kSilk, 0.2);
}

void lightning(Pen& p, const Colors& c) {
    p.poly({{0.2, -0.98}, {-0.56, 0.14}, {-0.08, 0.1}, {-0.3, 0.98}, {0.56, -0.22}, {0.08, -0.16}, {0.46, -0.98}})
        .paint(c.main);
}

void wind(Pen& p, const Colors& c) {
    p.curve({{-0.9, -0.2}, {0.1, -0.16}, {0.6, -0.3}, {0.5, -0.7}, {0.2, -0.6}, {0.26, -0.42}}, false)
        .line(c.main, 0.15);
    p.curve({{-0.7, 0.14}, {0.4, 0.14}, {0.86, 0.2}, {0.86, 0.52}, {0.62, 0.5}}, false).line(c.main.lighter(0.2), 0.14);
    p.curve({{-0.9, 0.46}, {-0.1, 0.44}, {0.28, 0.56}, {0.2, 0.84}, {0, 0.76}}, false).line(c.main, 0.13);
}

void leaf(Pen& p, const Colors& c) {
    p.curve({{0.86, -0.86, true}, {0.76, 0.1}, {0.1, 0.66}, {-0.66, 0.66, true}, {-0.7, -0.1}, {-0.06, -0.7}})
        .paint(c.main);
    p.curve({{0.7, -0.7}, {0, 0.02}, {-0.9, 0.92}}, false).line(c.main.darker(0.4), 0.05);
    // The midrib runs close to the diagonal y = -x, so (t, -t) is a point on it and each t starts
    // two side veins there. For t = 0.4 they leave (0.4, -0.4) for (0.36, -0.8) and (0.76, -0.34).
    for (const double t : {-0.3, 0.05, 0.4}) {
        p.poly({{t, -t}, {t - 0.04, -t - 0.4}}, false).detail(p.ink * 0.5);
        p.poly({{t, -t}, {t + 0.36, -t + 0.06}}, false).detail(p.ink * 0.5);
    }
}

void sprout(Pen& p, const Colors& c) {
    p.curve({{-0.6, 0.8}, {0, 0.6}, {0.6, 0.8}, {0, 0.94}}).paint(kWood);
    p.curve({{0, 0.76}, {0.04, 0.2}, {0, -0.1}}, false).line(c.main, 0.1);
    // Both leaves start on the stem, at y 0 and 0.1, just below its top at -0.1. They are painted
    // after it so that they cover the joint.
    p.curve({{0, 0, true}, {0.2, -0.5}, {0.84, -0.64, true}, {0.6, -0.06}}).paint(c.main);
    p.curve({{0, 0.1, true}, {-0.14, -0.36}, {-0.72, -0.5, true}, {-0.56, 0.04}}).paint(c.main.lighter(0.12));
}

void moon(Pen& p, const Colors& c) {
    // The crescent is one closed outline: down the outer left side from the upper horn to the
    // lower one at (0.84, 0.4), then back along the inner edge. The star that follows sits in the
    // hollow this leaves on the right.
    p.curve({{0.2, -0.92, true},
             {-0.56, -0.62},
             {-0.82, 0.1},
             {-0.4, 0.78},
             {0.36, 0.86},
             {0.84, 0.4, true},
             {0.3, 0.46},
             {-0.14, 0.06},
             {-0.14, -0.5}})
        .paint(c.metal.lighter(0.3));
    p.c.star(0.46, -0.3, 0.24, 0.09, 4);
    p.paint(kSilk);
}

void sun(Pen& p, const Colors& c) {
    // Ten rays at 36 degree steps close the full circle. Each is drawn pointing up and then turned
    // about the centre, so i = 3 lands at 108 degrees. The rays start at 0.56 from the centre,
    // which is the radius of the disc painted next; change the two together.
    for (int i = 0; i < 10; ++i)
        p.at(0, 0, 1, i * 36, [&] {
            p.curve({{-0.14, -0.56, true}, {0.02, -0.76}, {0.1, -1, true}, {0.16, -0.72}, {0.14, -0.56, true}})
                .paint(c.metal);
        });
    p.circle(0, 0, 0.56).paint(c.main);
    p.circle(0, 0, 0.4).thin(c.metal, 0.06);
}

void star(Pen& p, const Colors& c) {
    p.c.star(0, 0.06, 1, 0.44, 5);
    p.paint(c.main);
}

void cloud(Pen& p, const Colors& c) {
    p.c.cloud(-0.1, 0.2, 1.75);
    p.paint(c.main);
    p.curve({{-0.3, 0.2}, {-0.5, 0}, {-0.3, -0.2}, {-0.08, -0.06}, {-0.2, 0.08}}, false).thin(c.metal, 0.07);
    p.curve({{0.2, 0.22}, {0.1, 0.04}, {0.3, -0.04}, {0.42, 0.08}}, false).thin(c.metal, 0.06);
}

void claws(Pen& p, const Colors& c) {
    // The middle value is written 0.0 because the list type is deduced from its entries, and
    // mixing int with double would not compile. Each x shifts the same slanted gash sideways: for
    // -0.52 it runs from (-0.2, -0.9) down to (-0.86, 0.9).
    for (const double x : {-0.52, 0.0, 0.52}) {
        p.curve({{x + 0.32, -0.9, true}, {x + 0.16, -0.1}, {x - 0.34, 0.9, true}, {x - 0.1, 0}}).paint(c.main);
    }
}

void fist(Pen& p, const Colors& c) {
    p.rect(-0.34, 0.34, 0.7, 0.56, 0.06).paint(c.main);
    p.poly({{-0.34, 0.44}, {0.36, 0.44}}, false).line(c.metal, 0.1);
    p.curve({{-0.6, -0.4}, {0, -0.6}, {0.62, -0.36}, {0.66, 0.12}, {0.4, 0.42}, {-0.4, 0.42}, {-0.66, 0.1}})
        .paint(rgb(0xf0c496), 0.25);
    // Fingers are 0.3 wide but 0.28 apart, so neighbours overlap slightly and no gap shows. The
    // abs term lowers the outer ones: tops are at -0.592 for x = 0.14 and at -0.536 for x = 0.42.
    for (const double x : {-0.42, -0.14, 0.14, 0.42})
        p.rect(x - 0.15, -0.62 + std::abs(x) * 0.2, 0.3, 0.5, 0.13).paint(rgb(0xf0c496), 0.25);
    // The thumb comes last because it lies across the fingers.
    p.curve({{-0.6, 0.12}, {-0.1, -0.1}, {0.26, 0.02}, {0.2, 0.2}, {-0.3, 0.3}}).paint(rgb(0xf0c496), 0.25);
}

void palm(Pen& p, const Colors& c) {
    // Each finger is 0.9 long, so its lower end falls between -0.04 and 0.26. That is below the
    // top edge of the hand at -0.1, and the hand painted next hides all four ends. A corner radius
    // of half the width gives fully round tips.
    for (const auto& [x, top] : {std::pair{-0.33, -0.72}, {-0.1, -0.94}, {0.13, -0.88}, {0.35, -0.64}})
        p.rect(x - 0.11, top, 0.22, 0.9, 0.11).paint(c.main);
    p.curve({{-0.46, -0.1, true},
             {0.48, -0.1, true},
             {0.46, 0.46},
             {0.26, 0.94, true},
             {-0.24, 0.94, true},
             {-0.44, 0.5},
             {-0.88, 0.02},
             {-0.7, -0.14}})
        .paint(c.main);
    p.circle(0.02, 0.26, 0.2).thin(c.second, 0.07);
    p.c.star(0.02, 0.26, 0.12, 0.05, 4);
    p.flat(c.second);
}

void eye(Pen& p, const Colors& c) {
    // Five lashes fan out from -56 to 56 degrees around (0, 0.1), the height of the eye's corners.
    // They begin 0.62 from that point, clear of the upper lid.
    for (int i = -2; i <= 2; ++i)
        p.at(0, 0.1, 1, i * 28, [&] { p.poly({{0, -0.62}, {0, -0.95}}, false).line(c.metal, 0.07); });
    p.curve({{-0.98, 0.1, true}, {-0.4, -0.4}, {0.4, -0.4}, {0.98, 0.1, true}, {0.4, 0.54}, {-0.4, 0.54}})
        .paint(kSilk, 0.14);
    p.circle(0, 0.07, 0.36).paint(c.main);
    p.circle(0, 0.07, 0.16).flat(p.inkColor);
    // The highlight is off centre, up and to the left, and must follow the pupil or it would be
    // covered.
    p.circle(-0.12, -0.06, 0.08).flat({1, 1, 1});
}

// Also called by poison at half size. Of the palette it uses only c.main, for the glow in the
// sockets, so changes here show up in both emblems.
void skull(Pen& p, const Colors& c) {
    // The jaw goes down first so that the cranium, which reaches y 0.48, overlaps its upper edge.
    p.rect(-0.34, 0.4, 0.68, 0.42, 0.08).paint(kBone);
    p.curve({{-0.72, 0}, {-0.56, -0.64}, {0, -0.86}, {0.56, -0.64}, {0.72, 0}, {0.46, 0.48}, {-0.46, 0.48}})
        .paint(kBone);
    // Mirrored draws its body on both sides of the vertical axis, so only the side with positive x
    // is written out.
    p.mirrored([&] {
        p.oval(0.3, 0.02, 0.2, 0.22).flat(p.inkColor);
        p.circle(0.3, 0.04, 0.08).flat(c.main);
    });
    p.poly({{0, 0.2}, {0.09, 0.36}, {-0.09, 0.36}}).flat(p.inkColor);
    for (const double x : {-0.12, 0.0, 0.12}) p.poly({{x, 0.52}, {x, 0.8}}, false).detail(p.ink * 0.7);
}

void fang(Pen& p, const Colors& c) {
    p.curve({{-0.9, -0.5, true}, {0, -0.86}, {0.9, -0.5, true}, {0.7, 0.1}, {0, -0.14}, {-0.7, 0.1}}).paint(c.main);
    // The sign s flips every x, giving the left and right fang from one set of points. With s = -1
    // the tip lands at (-0.4, 0.92).
    for (const double s : {-1.0, 1.0})
        p.curve(
             {{s * 0.66, -0.2, true}, {s * 0.6, 0.4}, {s * 0.4, 0.92, true}, {s * 0.24, 0.3}, {s * 0.22, -0.3, true}})
            .paint(kBone);
    for (const double x : {-0.11, 0.11}) p.rect(x - 0.1, -0.34, 0.2, 0.3, 0.06).paint(kBone);
}

void paw(Pen& p, const Colors& c) {
    p.curve({{-0.5, 0.4}, {-0.2, 0}, {0.2, 0}, {0.5, 0.4}, {0.3, 0.78}, {0, 0.7}, {-0.3, 0.78}}).paint(c.main);
    for (const auto& [x, y] : {std::pair{-0.62, -0.04}, {-0.24, -0.46}, {0.24, -0.46}, {0.62, -0.04}}) {
        // The claw is painted before its toe so that the oval hides the base. The base sits 0.16
        // above the toe's centre, inside the 0.22 radius, while the tip at 0.44 stays visible.
        p.poly({{x - 0.09, y - 0.16}, {x, y - 0.44}, {x + 0.09, y - 0.16}}).paint(kBone);
        p.oval(x, y, 0.17, 0.22).paint(c.main);
    }
}

void feather(Pen& p, const Colors& c) {
    // The feather is drawn upright and tilted as a whole by 32 degrees, so its points can be
    // edited as if it stood straight. The shaft runs on to y 1, past the end of the vane at 0.6,
    // to form the quill.
    p.at(0, 0, 1, 32, [&] {
        p.curve({{0, -1, true}, {0.34, -0.5}, {0.28, 0.2}, {0.04, 0.6, true}, {-0.28, 0.2}, {-0.34, -0.5}})
            .paint(c.main);
        p.oval(0, -0.42, 0.17, 0.25).paint(c.metal);
        p.oval(0, -0.38, 0.09, 0.13).paint(c.second);
        p.poly({{0, -0.2}, {0, 1}}, false).line(kSilk, 0.05);
    });
}

void horns(Pen& p, const Colors& c) {
    // The horns come before the head because their roots, near x 0.2, lie inside its outline and
    // have to be covered by it.
    p.mirrored([&] {
        p.curve({{0.2, -0.1, true}, {0.66, -0.2}, {0.74, -0.9, true}, {1, -0.2}, {0.6, 0.26}, {0.24, 0.2, true}})
            .paint(kBone);
    });
    p.curve({{-0.4, -0.2}, {0, -0.32}, {0.4, -0.2}, {0.36, 0.4}, {0.26, 0.84}, {-0.26, 0.84}, {-0.36, 0.4}})
        .paint(c.main);
    p.mirrored([&] { p.poly({{0.08, 0.14}, {0.3, 0.02}}, false).line(rgb(0xffd34a), 0.07); });
    p.circle(0, 0.7, 0.13).line(c.metal, 0.06);
}

void snake(Pen& p, const Colors& c) {
    p.curve({{-0.7, 0.8}, {0, 0.9}, {0.66, 0.62}, {0.3, 0.3}, {-0.4, 0.2}, {-0.6, -0.16}, {0, -0.36}, {0.2, -0.6}},
            false)
        .line(c.main, 0.25);
    // The tongue is drawn before the head, which then hides its inner end. The head likewise
    // covers the open upper end of the body stroke.
    p.curve({{0.56, -0.52}, {0.9, -0.44}}, false).thin(kCinnabar, 0.05);
    p.curve({{0, -0.6}, {0.14, -0.94}, {0.5, -0.84}, {0.66, -0.56}, {0.3, -0.4}}).paint(c.main);
    p.circle(0.34, -0.72, 0.07).flat(rgb(0xffe26a));
    p.circle(0.35, -0.72, 0.03).flat(p.inkColor);
}

void dragon(Pen& p, const Colors& c) {
    p.curve({{-0.2, -0.5}, {-0.5, -0.8}, {-0.46, -1, true}}, false).line(c.metal, 0.09);
    p.curve({{0, -0.56}, {-0.14, -0.86}, {0.02, -1, true}}, false).line(c.metal, 0.09);
    // Five spines follow the back of the neck. From i = 0 to 4 the base moves from (-0.24, -0.36)
    // to (-0.48, 0.6) and the turn goes from -80 to -112 degrees, so they point left and gradually
    // downwards. The body painted afterwards covers their bases.
    for (int i = 0; i < 5; ++i)
        p.at(-0.24 - i * 0.06, -0.36 + i * 0.24, 1, -80 - i * 8, [&] {
            p.curve({{-0.13, 0, true}, {-0.04, -0.3}, {0.05, -0.5, true}, {0.14, 0, true}}).paint(c.second);
        });
    // Head, open mouth and neck are one outline. The mouth is the notch between the corners (0.92,
    // 0.02), (0.3, 0.12) and (0.76, 0.34), and the tooth drawn later hangs from its upper edge.
    p.curve({{-0.3, -0.44},
             {0.1, -0.66},
             {0.46, -0.4},
             {0.94, -0.24},
             {0.92, 0.02, true},
             {0.5, 0.06},
             {0.3, 0.12, true},
             {0.7, 0.2},
             {0.76, 0.34, true},
             {0.36, 0.42},
             {0.16, 0.66},
             {0.26, 0.96, true},
             {-0.5, 0.96, true},
             {-0.5, 0.2}})
        .paint(c.main);
    p.curve({{0.8, -0.22}, {1, -0.5}, {0.86, -0.72}}, false).line(c.metal, 0.05);
    p.poly({{0.74, 0.04}, {0.8, 0.17}, {0.66, 0.05}}).flat(kSilk);
    p.curve({{0.1, -0.36}, {0.26, -0.44}, {0.4, -0.3}}, false).line(c.metal, 0.06);
    p.circle(0.24, -0.24, 0.1).flat(rgb(0xfff0a0));
    p.circle(0.27, -0.23, 0.045).flat(p.inkColor);
}

void fish(Pen& p, const Colors& c) {
    // The tail is painted before the body, so its root disappears under it. The back fin comes
    // after the body and lies on top.
    p.curve({{-0.4, 0.3, true}, {-0.9, 0.14}, {-0.86, 0.7, true}, {-0.6, 0.86}, {-0.3, 0.6, true}}).paint(c.second);
    p.curve({{-0.44, 0.5, true}, {-0.36, -0.1}, {0.2, -0.7}, {0.84, -0.66, true}, {0.8, -0.1}, {0.3, 0.5}})
        .paint(c.main);
    p.curve({{-0.1, -0.42, true}, {-0.3, -0.84}, {0.24, -0.68, true}}).paint(c.second);
    p.circle(0.52, -0.42, 0.08).flat({1, 1, 1});
    p.circle(0.53, -0.42, 0.04).flat(p.inkColor);
    for (const double t : {0.0, 0.22})
        p.curve({{t - 0.3, -0.1 + t * 0.2}, {t - 0.02, 0.02}, {t - 0.02, 0.34 - t}}, false).detail(p.ink * 0.6);
}

void bird(Pen& p, const Colors& c) {
    // The tail feathers are authored pointing up. Turns of 174, 200 and 226 degrees swing them
    // down and to the left, away from the beak.
    for (const int a : {-26, 0, 26})
        p.at(-0.24, 0.3, 1, 200 + a, [&] {
            p.curve({{-0.07, 0, true}, {-0.12, -0.5}, {0, -0.8, true}, {0.12, -0.5}, {0.07, 0, true}}).paint(c.second);
        });
    // The far wing goes behind the body, and the near one is painted after it in a darker shade.
    // This order is what gives the bird depth.
    p.curve({{0.1, 0.1, true}, {-0.4, -0.1}, {-0.86, -0.72, true}, {-0.2, -0.66}, {0.24, -0.2}}).paint(c.second);
    p.curve(
         {{-0.34, 0.36}, {-0.1, -0.06}, {0.2, -0.3}, {0.3, -0.66}, {0.62, -0.66}, {0.62, -0.3}, {0.4, 0.2}, {0, 0.46}})
        .paint(c.main);
    p.poly({{0.66, -0.6}, {0.98, -0.44}, {0.64, -0.4}}).paint(c.metal);
    p.circle(0.48, -0.54, 0.05).flat(p.inkColor);
    p.curve({{0.36, -0.7}, {0.24, -0.94}, {0.1, -0.9}}, false).line(c.metal, 0.06);
    p.curve({{0.24, 0.1, true}, {0, 0.2}, {-0.2, 0.8, true}, {0.36, 0.5}, {0.46, 0.1}}).paint(c.second.darker(0.15));
}

void tree(Pen& p, const Colors& c) {
    p.curve({{-0.1, 0.1}, {-0.14, 0.6}, {-0.34, 0.94, true}, {0.36, 0.94, true}, {0.14, 0.6}, {0.16, 0.1}})
        .paint(kWood);
    p.curve({{0.06, 0.3}, {0.34, 0.1}}, false).line(kWood, 0.1);
    // The crowns are ovals flattened to 0.78 of their width, so r = 0.46 gives a height radius of
    // about 0.36. They cover the top of the trunk and the end of the branch, and the fruit must
    // come after them.
    for (const auto& [x, y, r] : {std::tuple{-0.5, -0.06, 0.38}, {0.52, -0.1, 0.36}, {0.0, -0.5, 0.46}})
        p.oval(x, y, r, r * 0.78).paint(c.main);
    for (const auto& [x, y] : {std::pair{-0.5, -0.1}, {0.1, -0.56}, {0.5, -0.04}, {-0.16, -0.34}})
        p.circle(x, y, 0.08).paint(c.second);
}

void flower(Pen& p, const Colors& c) {
    // Five petals at 72 degree steps all start at the centre. The disc of radius 0.18 painted last
    // hides where they meet, and the ring of dots at 0.3 stays outside it.
    for (int i = 0; i < 5; ++i) {
        p.at(0, 0, 1, i * 72, [&] {
            p.curve({{0, 0, true}, {0.42, -0.36}, {0.3, -0.86}, {0, -0.74, true}, {-0.3, -0.86}, {-0.42, -0.36}})
                .paint(c.main);
        });
    }
    for (int i = 0; i < 10; ++i) p.at(0, 0, 1, i * 36, [&] { p.circle(0, -0.3, 0.035).flat(c.metal); });
    p.circle(0, 0, 0.18).paint(c.metal);
}

void heart(Pen& p, const Colors& c) {
    p.curve({{0, -0.4, true},
             {0.4, -0.78},
             {0.86, -0.34},
             {0.56, 0.3},
             {0, 0.88, true},
             {-0.56, 0.3},
             {-0.86, -0.34},
             {-0.4, -0.78}})
        .paint(c.main);
    p.oval(-0.4, -0.36, 0.16, 0.12).flat(Color{1, 1, 1, 0.7});
}

void bagua(Pen& p, const Colors& c) {
    p.circle(0, 0, 0.95).paint(c.main);
    // Each of the eight positions shows the three bits of i as bars, so every combination appears
    // once, in counting order around the ring.
    for (int i = 0; i < 8; ++i) {
        p.at(0, 0, 1, i * 45, [&] {
            for (int line = 0; line < 3; ++line) {
                // Bars step inwards from y -0.84 to -0.64 and narrow from a half width of 0.2 to
                // 0.15 as they near the centre. The innermost ends at -0.58, clear of the central
                // disc of radius 0.48.
                const double y = -0.84 + line * 0.1, w = 0.2 - line * 0.025;
                // The shift binds tighter than the mask, so this tests bit number line of i, with
                // bit 0 on the outermost bar. A set bit gives a broken bar with a gap of 0.06. For
                // i = 5 the outer and inner bars are broken and the middle one is whole.
                if (i >> line & 1) {
                    p.rect(-w, y, w - 0.03, 0.06).flat(c.metal);
                    p.rect(0.03, y, w - 0.03, 0.06).flat(c.metal);
                } else {
                    p.rect(-w, y, 2 * w, 0.06).flat(c.metal);
                }
            }
        });
    }
    p.circle(0, 0, 0.48).paint(kSilk, 0.05);
    cairo_t* cr = p.c.cr();
    // cairo_arc joins on to any current point with a straight line, so leftovers of an earlier
    // path have to be dropped first.
    cairo_new_path(cr);
    // The dark half is traced from the top, down the right side to the bottom, then up around the
    // left of the lower small circle to the centre. The last arc runs in the negative direction,
    // around the right of the upper circle and back to the top. Each arc starts where the previous
    // one ended, which keeps the outline free of stray lines. The radii 0.48 and 0.24 depend on
    // each other and on the disc above.
    cairo_arc(cr, 0, 0, 0.48, -kPi / 2, kPi / 2);
    cairo_arc(cr, 0, 0.24, 0.24, kPi / 2, kPi * 1.5);
    cairo_arc_negative(cr, 0, -0.24, 0.24, kPi / 2, -kPi / 2);
    p.flat(p.inkColor);
    // Each dot takes the opposite colour of its surroundings: the upper lobe is light and the
    // lower one dark.
    p.circle(0, -0.24, 0.07).flat(p.inkColor);
    p.circle(0, 0.24, 0.07).flat(kSilk);
}

void rock(Pen& p, const Colors& c) {
    p.poly({{-0.86, 0.7}, {-0.76, -0.1}, {-0.3, -0.7}, {0.3, -0.8}, {0.78, -0.2}, {0.9, 0.7}}).paint(c.main);
    // The facet lines reuse corners of the outline and meet each other at (-0.1, -0.1) and (0.3,
    // 0.2). Moving a shared point means changing it everywhere it occurs, or the edges come apart.
    p.poly({{-0.3, -0.7}, {-0.1, -0.1}, {-0.76, -0.1}}, false).detail(p.ink * 0.7);
    p.poly({{-0.1, -0.1}, {0.3, 0.2}, {0.78, -0.2}}, false).detail(p.ink * 0.7);
    p.poly({{0.3, 0.2}, {0.2, 0.7}}, false).detail(p.ink * 0.7);
}

void ice(Pen& p, const Colors& c) {
    for (int i = 0; i < 6; ++i) {
        p.at(0, 0, 1, i * 60, [&] {
            p.poly({{0, 0}, {0, -0.9}}, false).line(c.main.lighter(0.3), 0.1);
            // Mirroring happens inside the turned frame, so the two twigs sit on either side of
            // their own arm rather than of the whole flake.
            p.mirrored([&] { p.poly({{0, -0.5}, {0.24, -0.74}}, false).line(c.main.lighter(0.3), 0.08); });
        });
    }
    p.poly({{0, -0.2}, {0.18, 0}, {0, 0.2}, {-0.18, 0}}).paint(kSilk);
}

// Also used by rain for its small drops, so a change of shape affects both emblems.
void drop(Pen& p, const Colors& c) {
    p.curve({{0, -0.96, true}, {0.3, -0.4}, {0.64, 0.2}, {0.4, 0.8}, {-0.4, 0.8}, {-0.64, 0.2}, {-0.3, -0.4}})
        .paint(c.main);
    p.curve({{-0.36, 0.24}, {-0.3, 0.54}, {-0.06, 0.66}}, false).thin(Color{1, 1, 1, 0.85}, 0.1);
}

void poison(Pen& p, const Colors& c) {
    for (const auto& [x, y, r] :
         {std::tuple{-0.46, 0.3, 0.4}, {0.46, 0.26, 0.42}, {-0.16, -0.22, 0.46}, {0.36, -0.34, 0.3}})
        p.circle(x, y, r).paint(c.main);
    // The skull is reused at half size, centred slightly low, and has to follow the large bubbles
    // to stand in front of them.
    p.at(0, 0.14, 0.5, 0, [&] { skull(p, c); });
    for (const auto& [x, y, r] : {std::tuple{-0.6, -0.66, 0.1}, {0.1, -0.88, 0.08}, {0.74, -0.7, 0.12}})
        p.circle(x, y, r).paint(c.main.lighter(0.25));
}

void spiral(Pen& p, const Colors& c) {
    std::vector<Spot> line;
    for (int i = 0; i <= 22; ++i) {
        // Dividing by 22.0 keeps the fraction from being cut to an integer. Over 23 points t goes
        // from 0 to 1, the angle covers 2.3 turns and the radius grows from 0.1 to 0.88. At i = 11
        // the radius is 0.49. Points are about 38 degrees apart, so more turns would need more
        // points to stay round.
        const double t = i / 22.0, a = t * 4.6 * kPi;
        line.push_back({(0.1 + 0.78 * t) * std::cos(a), (0.1 + 0.78 * t) * std::sin(a), false});
    }
    p.curve(line, false).line(c.main, 0.14);
}

void tails(Pen& p, const Colors& c) {
    // The order runs from the outermost pair inwards, so each tail overlaps its outer neighbour
    // and the middle one ends on top. Counting from -4 to 4 would make the fan lopsided. The
    // angles reach 76 degrees to either side.
    for (const int i : {-4, 4, -3, 3, -2, 2, -1, 1, 0}) {
        p.at(0, 0.8, 1, i * 19, [&] {
            p.curve({{-0.05, 0, true}, {-0.2, -0.7}, {0.02, -1.4, true}, {0.26, -0.8}, {0.05, 0, true}}).paint(c.main);
            // The pale tip shares the point (0.02, -1.4) with the tail, so the two have to change
            // together.
            p.curve({{-0.12, -1.02, true}, {0.02, -1.4, true}, {0.2, -1.04, true}, {0.06, -1.1}}).flat(kSilk);
        });
    }
}

void wings(Pen& p, const Colors& c) {
    p.mirrored([&] {
        // Feathers fan from 18 to 114 degrees and shorten on the way, from 1.02 at i = 0 to 0.7 at
        // i = 4. Alternating shades keep them apart, and the shoulder painted afterwards covers
        // their roots.
        for (int i = 0; i < 5; ++i)
            p.at(0.12, 0.1, 1, 18 + i * 24, [&] {
                p.curve({{-0.04, 0, true}, {-0.14, -0.6}, {0, -1.02 + i * 0.08, true}, {0.14, -0.6}, {0.06, 0, true}})
                    .paint(i % 2 ? c.main : c.main.lighter(0.18));
            });
        p.curve({{0.02, 0.2}, {0.3, -0.3}, {0.46, 0}, {0.3, 0.24}}).paint(c.second);
    });
}

void web(Pen& p, const Colors& c) {
    for (int i = 0; i < 8; ++i)
        p.at(0, 0, 1, i * 45 + 10, [&] { p.poly({{0, 0}, {0, -0.98}}, false).line(kSilk, 0.05); });
    for (const double r : {0.32, 0.62, 0.9}) {
        for (int i = 0; i < 8; ++i) {
            // The offset 0.17 is close to 10 degrees in radians, matching the turn of the spokes
            // above, so the threads meet them. Using sin for x and -cos for y measures the angle
            // from straight up, as the turned spokes do.
            const double a = i * kPi / 4 + 0.17, b = a + kPi / 4, m = (a + b) / 2;
            // The middle point is pulled in to 0.8 of the radius, which makes the thread sag
            // towards the centre between two spokes. On the ring of 0.9 it lies at 0.72.
            p.curve({{r * std::sin(a), -r * std::cos(a)},
                     {r * 0.8 * std::sin(m), -r * 0.8 * std::cos(m)},
                     {r * std::sin(b), -r * std::cos(b)}},
                    false)
                .line(kSilk, 0.04);
        }
    }
    p.circle(0.2, 0.26, 0.2).paint(c.main);
    p.circle(0.12, 0.04, 0.12).paint(c.main);
}

void slash(Pen& p, const Colors& c) {
    p.curve({{0.9, -0.86, true}, {0.7, 0.1}, {0, 0.72}, {-0.92, 0.86, true}, {-0.1, 0.3}, {0.4, -0.2}}).paint(c.main);
    p.curve({{0.8, -0.66}, {0.5, 0.06}, {-0.5, 0.72}}, false).thin(Color{1, 1, 1, 0.85}, 0.06);
}

void roar(Pen& p, const Colors& c) {
    // The factors 0.62 and 0.78 put the ends of each arc almost exactly at distance r from the
    // centre, so the three sizes read as parts of concentric circles.
    for (const double r : {0.5, 0.74, 0.98})
        p.mirrored([&] { p.curve({{r * 0.62, -r * 0.78}, {r, 0}, {r * 0.62, r * 0.78}}, false).line(c.second, 0.07); });
    p.curve({{-0.44, -0.1}, {0, -0.5}, {0.44, -0.1}, {0.3, 0.5}, {-0.3, 0.5}}).paint(c.main.darker(0.5));
    for (const double x : {-0.24, 0.12}) p.poly({{x, -0.34}, {x + 0.07, 0}, {x + 0.14, -0.34}}).paint(kBone);
    for (const double x : {-0.2, 0.08}) p.poly({{x, 0.5}, {x + 0.06, 0.24}, {x + 0.12, 0.5}}).paint(kBone);
}

void rain(Pen& p, const Colors& c) {
    // The drops are painted before the cloud, which covers any part that reaches up into it. The
    // cloud has a fixed grey because c.main already colours the drops.
    for (const auto& [x, y] : {std::pair{-0.56, 0.4}, {-0.2, 0.62}, {0.16, 0.4}, {0.52, 0.62}})
        p.at(x, y, 0.24, 12, [&] { drop(p, c); });
    p.c.cloud(-0.1, -0.3, 1.75);
    p.paint(rgb(0x8d99a8));
}

void sound(Pen& p, const Colors& c) {
    // Ring radii are 0.36, 0.64 and 0.92. With half the stroke added the outermost reaches about
    // 0.965, so a fourth ring at this spacing would leave the square.
    for (int i = 0; i < 3; ++i) p.circle(0, 0, 0.36 + i * 0.28).line(i % 2 ? c.second : c.main, 0.09);
    p.circle(0, 0, 0.16).paint(c.metal);
}

void tiger(Pen& p, const Colors& c) {
    // The ears go behind the head. The eyes and cheek stripes need a second mirrored pass further
    // down, because they must come after the head is painted.
    p.mirrored([&] {
        p.circle(0.56, -0.58, 0.24).paint(c.main);
        p.circle(0.56, -0.56, 0.11).flat(kSilk);
    });
    p.curve({{-0.76, 0.1}, {-0.64, -0.56}, {0, -0.78}, {0.64, -0.56}, {0.76, 0.1}, {0.44, 0.72}, {-0.44, 0.72}})
        .paint(c.main);
    p.curve({{-0.4, 0.36}, {0, 0.14}, {0.4, 0.36}, {0.26, 0.7}, {-0.26, 0.7}}).paint(kSilk, 0.1);
    for (const double y : {-0.58, -0.46, -0.34}) p.poly({{-0.2, y}, {0.2, y}}, false).detail(0.07);
    p.poly({{0, -0.6}, {0, -0.3}}, false).detail(0.07);
    p.mirrored([&] {
        p.curve({{0.14, -0.04, true}, {0.34, -0.2}, {0.5, -0.1, true}, {0.32, 0.04}}).paint(rgb(0xffe070));
        p.circle(0.32, -0.08, 0.05).flat(p.inkColor);
        p.poly({{0.74, 0.04}, {0.52, 0.1}}, false).detail(0.07);
        p.poly({{0.7, 0.26}, {0.5, 0.26}}, false).detail(0.07);
        p.poly({{0.1, 0.5}, {0.14, 0.68}, {0.2, 0.5}}).flat({1, 1, 1});
    });
    p.poly({{-0.1, 0.26}, {0.1, 0.26}, {0, 0.38}}).flat(p.inkColor);
    p.curve({{-0.24, 0.48}, {0, 0.42}, {0.24, 0.48}}, false).detail();
}

void turtle(Pen& p, const Colors& c) {
    p.mirrored([&] {
        p.oval(0.56, -0.34, 0.2, 0.14).paint(c.second);
        p.oval(0.56, 0.5, 0.2, 0.14).paint(c.second);
    });
    p.curve({{-0.2, -0.5, true}, {-0.2, -0.86}, {0, -0.98}, {0.2, -0.86}, {0.2, -0.5, true}}).paint(c.second);
    p.oval(0, 0.1, 0.66, 0.7).paint(c.main);
    p.poly({{-0.2, -0.2}, {0.2, -0.2}, {0.34, 0.1}, {0.2, 0.4}, {-0.2, 0.4}, {-0.34, 0.1}}).paint(c.main.lighter(0.18));
    // The seams start at 30 degrees so that they leave near the corners of the central plate,
    // about 0.36 from the shell's centre. They stop at 0.66, close to the rim.
    for (int i = 0; i < 6; ++i)
        p.at(0, 0.1, 1, i * 60 + 30, [&] { p.poly({{0, -0.36}, {0, -0.66}}, false).detail(p.ink * 0.7); });
}

void root(Pen& p, const Colors& c) {
    // The first two values give mirror images, and 0.35 adds a flatter strand between them.
    for (const double s : {-1.0, 1.0, 0.35})
        p.curve({{s * 0.1, 0.94}, {s * 0.5, 0.4}, {s * 0.1, 0}, {s * 0.46, -0.4}, {s * 0.2, -0.86}}, false)
            .line(c.main, 0.13);
    // The third value is the leaf's turn in whole degrees. It is an int because the first entry is
    // written as 50.
    for (const auto& [x, y, a] :
         {std::tuple{0.5, 0.36, 50}, {-0.46, 0.36, -50}, {0.4, -0.44, 40}, {-0.36, -0.5, -30}, {0.08, -0.2, -20}})
        p.at(x, y, 1, a, [&] { p.curve({{0, 0, true}, {0.13, -0.2}, {0, -0.42, true}, {-0.13, -0.2}}).paint(kLeaf); });
}

void fox(Pen& p, const Colors& c) {
    p.mirrored([&] {
        p.curve({{0.2, -0.44, true}, {0.5, -0.98, true}, {0.74, -0.2, true}}).paint(c.main);
        p.poly({{0.4, -0.46}, {0.52, -0.76}, {0.62, -0.36}}).flat(p.inkColor);
    });
    p.curve({{-0.78, -0.1},
             {-0.4, -0.52},
             {0, -0.56},
             {0.4, -0.52},
             {0.78, -0.1},
             {0.3, 0.46},
             {0, 0.84, true},
             {-0.3, 0.46}})
        .paint(c.main);
    p.mirrored([&] {
        // Each cheek starts at the chin corner (0, 0.84) of the head, so the two halves join
        // there. The nose is painted afterwards, over that joint.
        p.curve({{0, 0.84, true}, {0.12, 0.3}, {0.74, -0.04, true}, {0.34, 0.46}}).flat(kSilk);
        p.curve({{0.16, 0.08, true}, {0.34, -0.1}, {0.56, -0.14, true}, {0.38, 0.08}}).flat(rgb(0xffd45a));
        p.circle(0.36, -0.02, 0.05).flat(p.inkColor);
    });
    p.circle(0, 0.78, 0.1).flat(p.inkColor);
    p.c.flame(0, -0.16, 0.34);
    p.flat(kCinnabar);
}

void net(Pen& p, const Colors& c) {
    for (int i = -3; i <= 3; ++i) {
        // The two strands of each pass lean opposite ways but share the middle point (i * 0.25,
        // 0), which places a crossing there. Change that point in both or the mesh no longer lines
        // up.
        p.curve({{i * 0.28 - 0.4, -0.86}, {i * 0.25, 0}, {i * 0.28 + 0.4, 0.86}}, false).line(c.metal, 0.05);
        p.curve({{i * 0.28 + 0.4, -0.86}, {i * 0.25, 0}, {i * 0.28 - 0.4, 0.86}}, false).line(c.main, 0.05);
    }
}

void feet(Pen& p, const Colors& c) {
    for (const auto& [x, y] : {std::pair{-0.4, 0.3}, {0.4, -0.3}}) {
        p.oval(x, y + 0.16, 0.22, 0.36).paint(c.main);
        // The toes follow an arch: the middle one sits 0.34 above the foot's centre and the outer
        // ones, at i = -2 and 2, only 0.22.
        for (int i = -2; i <= 2; ++i) p.circle(x + i * 0.12, y - 0.34 + std::abs(i) * 0.06, 0.08).paint(c.main);
    }
}

void up(Pen& p, const Colors& c) {
    p.poly({{0, -0.95}, {0.72, -0.12}, {0.3, -0.12}, {0.3, 0.4}, {-0.3, 0.4}, {-0.3, -0.12}, {-0.72, -0.12}})
        .paint(c.main);
    p.rect(-0.3, 0.54, 0.6, 0.2, 0.04).paint(c.main);
}

}  // namespace

// Adds the drawings to the table under their names. The functions above have internal linkage, so
// other source files cannot name them and reach them through these entries. A new drawing needs a
// line here as well.
void addNature(Emblems& all) {
    all.insert({{"flame", flame},         {"wave", wave},     {"mountain", mountain},
                {"lightning", lightning}, {"wind", wind},     {"leaf", leaf},
                {"sprout", sprout},       {"moon", moon},     {"sun", sun},
                {"star", star},           {"cloud", cloud},   {"claws", claws},
                {"fist", fist},           {"palm", palm},     {"eye", eye},
                {"skull", skull},         {"paw", paw},       {"fang", fang},
                {"feather", feather},     {"horns", horns},   {"snake", snake},
                {"dragon", dragon},       {"fish", fish},     {"bird", bird},
                {"tree", tree},           {"flower", flower}, {"heart", heart},
                {"bagua", bagua},         {"rock", rock},     {"ice", ice},
                {"drop", drop},           {"poison", poison}, {"spiral", spiral},
                {"tails", tails},         {"wings", wings},   {"web", web},
                {"slash", slash},         {"roar", roar},     {"rain", rain},
                {"sound", sound},         {"tiger", tiger},   {"turtle", turtle},
                {"root", root},           {"fox", fox},       {"net", net},
                {"feet", feet},           {"up", up}});
}

}  // namespace art
