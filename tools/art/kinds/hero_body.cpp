/*
 * Draws what a figure wears, holds and has behind it, as layered shapes whose colours and variants
 * come from the Look and its text arguments. Nothing is remembered between calls, so the picture
 * depends on order alone: the two functions for things behind must run before drawBody, drawRank
 * after it and drawInHand at the end. Heights are negative upwards from the ground at 0, with
 * shoulders near -54 and the belt near -34. Garments follow one pattern: the sleeve on the left
 * goes under the torso, the one on the right over it, and their shared measures make the pieces
 * meet.
 */
#include <algorithm>
#include <cmath>

#include "../lib/style.h"
#include "hero.h"

namespace art::hero {
namespace {

constexpr Color kWhite = rgb(0xfdf8ea);

// A row tells drawInHand where a held emblem goes and how far it leans. The size is half the box,
// so a spear of 52 with its middle at -47 would, if upright, span from -99 to 5, from over the
// head down to the ground.
struct Held {
    const char* name;
    double size, degrees, x, y;  // half the box; where its middle lies
};

// Long arms reach over the head, others are as long as an arm; the rest lies on the palm.
constexpr Held kHeld[] = {
    {"spear", 52, 14, 27, -47},      {"firespear", 52, 14, 27, -47}, {"trident", 52, 14, 27, -47},
    {"halberd", 52, 14, 27, -47},    {"glaive", 52, 14, 27, -47},    {"staff", 50, 16, 26, -45},
    {"khakkhara", 52, 8, 25, -47},   {"cane", 42, 4, 22, -42},       {"axe", 42, 18, 27, -47},
    {"hammer", 42, 18, 27, -47},     {"rake", 50, 16, 28, -47},      {"spade", 52, 14, 27, -47},
    {"flag", 34, 8, 31, -50},        {"whisk", 30, 20, 26, -46},     {"sword", 36, 24, 32, -58},
    {"saber", 36, 20, 29, -58},      {"rod", 34, 24, 31, -52},       {"fan", 28, 18, 26, -54},
    {"featherfan", 24, 14, 25, -50}, {"umbrella", 40, 10, 24, -58},  {"flute", 24, 10, 22, -38},
    {"bow", 38, 8, 25, -40},         {"pipa", 26, 10, 14, -36},      {"zither", 26, 8, 10, -32},
    {"brush", 26, -8, 25, -46},      {"scissors", 24, 14, 26, -50},  {"lantern", 15, 0, 24, -26},
    {"chain", 22, 0, 26, -30},       {"dagger", 22, 0, 27, -40},
};

// Human and monkey heads go with bare skin; for others the hand takes the colour of the fur, or
// the skin when no fur is named.
void hand(Pen& p, const Look& l, double x, double y) {
    p.circle(x, y, 3.6).paint(l.head == "human" || l.head == "monkey" ? l.skin : colorNamed(l.part("fur"), l.skin),
                              0.2);
}

// Side is -1 or 1 and mirrors every x. The wide form hangs down to -24, the narrow one ends near
// -33.5 at the wrist. Both start at (8, -52.5), inside the shoulder of torso, so that no gap opens
// there.
void sleeve(Pen& p, const Look& l, double side, const Color& color, bool wide) {
    if (wide) {
        p.curve({{side * 8, -52.5, true},
                 {side * 15, -50},
                 {side * 22, -38},
                 {side * 25, -24, true},
                 {side * 17, -24},
                 {side * 12, -32},
                 {side * 8, -40, true}})
            .paint(color);
        p.curve({{side * 25, -24}, {side * 20.6, -23}, {side * 16, -25}}, false).line(l.accent, 1.9);
    } else {
        p.curve({{side * 8, -52.5, true},
                 {side * 15, -51},
                 {side * 20, -42},
                 {side * 20.4, -33.6, true},
                 {side * 14.6, -33.4, true},
                 {side * 8.6, -42, true}})
            .paint(color);
        p.poly({{side * 20, -36}, {side * 14.4, -35.6}}, false).line(l.trim, 2.2);
    }
}

// The top is fixed at 9.4 on either side so that it fits under the belt; only the lower part
// follows the width. The hem is uneven on purpose of its points: with a width of 15 it reaches
// from -20 to 17, and with a hem of -6 its lowest wave is at -3.6.
void skirt(Pen& p, const Look& l, double width, double hem, const Color& color) {
    p.curve({{-9.4, -34, true},
             {-width - 2, -14},
             {-width - 5, hem, true},
             {-width * 0.55, hem + 2.2},
             {-width * 0.1, hem - 0.6},
             {width * 0.45, hem + 2.4},
             {width + 2, hem - 1.6, true},
             {width - 1, -16},
             {9.4, -34, true}})
        .paint(color);
    for (const double x : {-0.55, 0.5})
        p.curve({{x * 9, -30}, {x * width, -18}, {x * (width + 5), hem - 2}}, false).detail(0.7);
    // Repeats the points of the hem about 1.5 units higher as a border. If the hem's curve
    // changes, these points have to change with it.
    p.curve({{-width - 4.4, hem - 1.6},
             {-width * 0.55, hem + 0.6},
             {-width * 0.1, hem - 2},
             {width * 0.45, hem + 0.8},
             {width + 1.6, hem - 3}},
            false)
        .thin(l.accent, 2);
}

// The first two lines cross the chest from the left shoulder. The third comes from the right and
// stops at (0.6, -45.6), where it meets the white one, so the robe looks folded over.
void collar(Pen& p, const Look& l) {
    p.curve({{-6, -54.6}, {-1, -48}, {5, -39}}, false).line(kWhite, 2.8);
    p.curve({{-7.8, -53.6}, {-2.6, -46}, {3.4, -36.6}}, false).line(l.accent, 1.9);
    p.curve({{6, -54.6}, {3.4, -49}, {0.6, -45.6}}, false).line(kWhite, 2.4);
}

// Covers the heights from -37.6 to -30.6, where the torso ends and the skirt begins. It must be
// drawn after both, or their seam shows.
void belt(Pen& p, const Look& l) {
    p.curve(
         {{-10.4, -37.6, true}, {0, -35.6}, {10.4, -37.6, true}, {10.8, -32.6, true}, {0, -30.6}, {-10.8, -32.6, true}})
        .paint(l.accent);
    p.circle(0, -33.8, 2.9).paint(l.trim);
}

// Both toes point to the right, so the pair isn't mirrored. Garments call this first, because
// their lower edge has to cover the tops of the boots at -11.
void boots(Pen& p, const Look& l, double apart, const Color& color) {
    for (const double x : {-apart, apart - 0.6})
        p.curve({{x - 3.8, -11, true},
                 {x + 3.4, -11, true},
                 {x + 3.8, -4.6},
                 {x + 7, -1.6},
                 {x + 6.4, 1, true},
                 {x - 4.6, 1, true}})
            .paint(color);
    (void)l;
}

// Only the widths are scaled, never the heights, so collar, belt and sleeves still find the
// shoulders and the waist where they expect them.
void torso(Pen& p, const Color& color, double wide = 1) {
    p.curve({{-7 * wide, -54.6, true},
             {0, -53},
             {7 * wide, -54.6, true},
             {12.4 * wide, -50},
             {10.4 * wide, -42},
             {9.6 * wide, -33, true},
             {0, -31},
             {-9.6 * wide, -33, true},
             {-10.4 * wide, -42},
             {-12.4 * wide, -50}})
        .paint(color);
}

// The panel in front goes on before the belt, which hides its upper end at -32. The right sleeve
// closes the picture and lies over the belt's edge.
void robe(Pen& p, const Look& l) {
    boots(p, l, 7, rgb(0x37303a));
    sleeve(p, l, -1, l.cloth.darker(0.1), true);
    skirt(p, l, 15, -6, l.cloth);
    torso(p, l.cloth);
    p.curve({{-4, -32, true}, {4, -32, true}, {5.4, -10, true}, {0, -6, true}, {-5.4, -10, true}})
        .paint(l.accent.mix(l.cloth, 0.25));
    p.poly({{0, -22}, {2.4, -18.6}, {0, -15.2}, {-2.4, -18.6}}).paint(l.trim);
    collar(p, l);
    belt(p, l);
    sleeve(p, l, 1, l.cloth, true);
}

// Has no boots, since the skirt reaches down to the ground and slightly past it. The torso is
// narrowed to 0.84, which brings its shoulders in from 12.4 to about 10.4.
void dress(Pen& p, const Look& l) {
    sleeve(p, l, -1, l.accent.mix(l.cloth, 0.35), true);
    p.curve({{-7.6, -36, true},
             {-13, -18},
             {-24, -1, true},
             {-11, 2.6},
             {0, 0},
             {11, 3},
             {25, -2, true},
             {14, -18},
             {7.6, -36, true}})
        .paint(l.cloth);
    for (const double x : {-0.6, 0.0, 0.6}) p.curve({{x * 7, -33}, {x * 14, -16}, {x * 24, -1.6}}, false).detail(0.7);
    // A lighter panel over the folds; the waistband that follows covers its top edge.
    p.curve({{-5, -35, true}, {5, -35, true}, {9, -12}, {4, 0, true}, {-5, -1, true}, {-8.6, -13}})
        .paint(l.cloth.lighter(0.35), 0.2);
    torso(p, l.cloth.lighter(0.12), 0.84);
    p.curve({{-5, -54.6}, {0, -46.6}, {5, -54.6}}, false).line(l.accent, 2.2);
    p.curve({{-8.6, -39.6, true}, {0, -38}, {8.6, -39.6, true}, {8.4, -33.6, true}, {0, -32}, {-8.4, -33.6, true}})
        .paint(l.accent);
    p.curve({{1, -33}, {4, -24}, {2, -14}}, false).line(l.trim, 1.3);
    p.circle(1, -34.6, 2.1).paint(l.trim);
    sleeve(p, l, 1, l.accent.mix(l.cloth, 0.2), true);
}

void armor(Pen& p, const Look& l) {
    // Without a colour of its own the plate is made of the trim.
    const Color plate = colorNamed(l.part("plate"), l.trim);
    boots(p, l, 7.4, l.cloth.darker(0.5));
    p.curve({{-10, -33, true},
             {-13, -14},
             {-12, -8, true},
             {-2, -9, true},
             {0, -20},
             {2, -9, true},
             {12, -8, true},
             {13, -14},
             {10, -33, true}})
        .paint(l.cloth.darker(0.3));
    sleeve(p, l, -1, l.cloth.darker(0.15), false);
    for (const double s : {-1.0, 1.0}) {  // plates over the thighs
        p.curve(
             {{s * 2.6, -32, true}, {s * 11.6, -33, true}, {s * 17.6, -15, true}, {s * 8, -11.4}, {s * 3, -15, true}})
            .paint(plate);
        // Three seams across each plate. Every one starts 4.6 lower than the last and its outer
        // end moves out by 1.6, from 12.6 to 15.8, because the plate widens downwards.
        for (int i = 0; i < 3; ++i)
            p.curve({{s * 3.4, -26.6 + i * 4.6}, {s * 9, -24.6 + i * 4.8}, {s * (12.6 + i * 1.6), -27.4 + i * 4.8}},
                    false)
                .detail(0.75);
    }
    p.curve({{-3.6, -32, true}, {3.6, -32, true}, {4.6, -14, true}, {0, -9.6, true}, {-4.6, -14, true}})
        .paint(l.accent);
    torso(p, plate, 1.06);
    p.curve({{-9, -49}, {0, -46}, {9, -49}}, false).detail(0.8);
    p.circle(0, -43, 4.8).paint(plate.lighter(0.45));
    p.circle(0, -43, 2.1).paint(l.accent);
    belt(p, l);
    sleeve(p, l, 1, l.cloth, false);
    // The shoulder pieces wait until both sleeves are drawn, as they have to cover the tops of
    // them.
    p.mirrored([&] {
        p.curve({{5.6, -55.4, true}, {14, -57.6}, {20.4, -51}, {19, -43.6, true}, {13, -46}, {8, -47.6, true}})
            .paint(plate);
        p.curve({{9, -52.6}, {14, -52}, {18.4, -47.6}}, false).detail(0.8);
    });
    p.curve({{-6.6, -55}, {0, -51.4}, {6.6, -55}}, false).line(colorNamed(l.part("scarf"), l.accent), 3.4);
}

// The garment below is a lighter shade of the cloth, and the cloth itself is the piece draped
// across it. That is why sleeves, skirt and torso are all lightened by the same amount.
void cassock(Pen& p, const Look& l) {
    boots(p, l, 6.6, rgb(0x6a5a44));
    sleeve(p, l, -1, l.cloth.lighter(0.3), true);
    skirt(p, l, 14, -5, l.cloth.lighter(0.3));
    torso(p, l.cloth.lighter(0.3));
    p.curve({{-9, -54, true}, {-3, -52}, {10.6, -36}, {15, -12, true}, {2, -8}, {-15, -12, true}, {-11.4, -34}})
        .paint(l.cloth);
    // These lines and the two across them divide the draped cloth into patches. They run upwards
    // and closer together, from 7.4 apart at the foot to 4.6 at the chest.
    for (int i = 0; i < 3; ++i)
        p.curve({{-12.6 + i * 7.4, -14}, {-10.0 + i * 6.2, -30}, {-8.6 + i * 4.6, -44}}, false).thin(l.trim, 1.1);
    for (const double y : {-36.0, -24.0}) p.curve({{-13, y}, {0, y + 2.4}, {12, y + 1}}, false).thin(l.trim, 1.1);
    p.circle(7.4, -43.4, 2.6).line(l.trim, 1.2);
    sleeve(p, l, 1, l.cloth.lighter(0.3), true);
    // Nine beads hang on an arc from shoulder to shoulder. The angle runs from -1.32 to 1.32, so
    // the middle bead is the lowest at -41.6 and the outer ones sit near -50. They come after the
    // sleeve, which would cover some of them.
    for (int i = 0; i < 9; ++i) {
        const double a = (i - 4) * 0.33;
        p.circle(9 * std::sin(a), -52.6 + 11 * std::cos(a), 1.75).paint(rgb(0x8a4a2a));
    }
}

void bare(Pen& p, const Look& l) {
    const Color skin = l.head == "human" || l.head == "monkey" ? l.skin : colorNamed(l.part("fur"), l.skin);
    // Bare feet are the same shapes as boots, only painted in the colour of the skin.
    boots(p, l, 7.6, l.args.flag("barefoot") ? skin : l.accent.darker(0.4));
    for (const double s : {-1.0, 1.0})
        p.curve({{s * 1.6, -24, true}, {s * 11, -27}, {s * 13, -15}, {s * 11, -8.6, true}, {s * 3.6, -8.6, true}})
            .paint(l.cloth.darker(0.25));
    // This arm is drawn before the chest and the other one after it, just as the garments do with
    // their sleeves.
    p.curve({{-8, -52, true}, {-17, -49}, {-21.6, -40}, {-19, -32, true}, {-13.4, -34, true}, {-9, -42}})
        .paint(skin, 0.25);
    torso(p, skin, 1.12);
    p.curve({{-8, -45.6}, {-3, -43.4}, {0, -46}, {3, -43.4}, {8, -45.6}}, false).detail(0.8);
    p.poly({{0, -43}, {0, -36}}, false).detail(0.7);
    p.curve({{-12, -35, true},
             {0, -32},
             {12, -35, true},
             {16, -17},
             {6, -13, true},
             {0, -18},
             {-6, -13, true},
             {-16, -17}})
        .paint(l.cloth);
    belt(p, l);
    p.curve({{8, -52, true}, {17, -49}, {21.6, -40}, {20, -32, true}, {14, -34, true}, {9, -42}}).paint(skin, 0.25);
    // Bands around both forearms, which must follow the arms they lie on.
    for (const double s : {-1.0, 1.0}) p.poly({{s * 13.4, -36}, {s * 20.4, -35}}, false).line(l.trim, 2.6);
}

void belly(Pen& p, const Look& l) {  // an open robe over a round stomach
    boots(p, l, 8, l.args.flag("barefoot") ? l.skin : rgb(0x4a3a34));
    sleeve(p, l, -1, l.cloth.darker(0.1), true);
    skirt(p, l, 18, -6, l.cloth);
    p.curve({{-9, -54, true}, {9, -54, true}, {18, -38}, {16, -22}, {0, -16}, {-16, -22}, {-18, -38}}).paint(l.cloth);
    // Only a human head means skin here; any other takes its fur colour, or pink when none is
    // named.
    const Color skin = l.head == "human" ? l.skin : colorNamed(l.part("fur"), rgb(0xf4b6ac));
    p.curve({{-4.6, -54, true}, {4.6, -54, true}, {11.6, -40}, {11, -27}, {0, -20}, {-11, -27}, {-11.6, -40}})
        .paint(skin, 0.18);
    p.circle(0, -28, 1).flat(p.inkColor);
    p.curve({{-7, -45}, {-3, -43.6}, {0, -45.4}, {3, -43.6}, {7, -45}}, false).detail(0.7);
    // Stands in for the belt, which would cut across the stomach: a line that curves below it.
    p.curve({{-15, -23}, {0, -17}, {15, -23}}, false).line(l.accent, 2.8);
    sleeve(p, l, 1, l.cloth, true);
}

// Reaches as far as 41 to the sides, well beyond the sleeves, so it shows although drawBehind
// draws it before the body.
void sash(Pen& p, const Look& l) {  // a long silk ribbon blown by the wind
    const Color silk = colorNamed(l.part("silk"), l.accent.lighter(0.25));
    p.curve({{-10, -50}, {-30, -58}, {-36, -38}, {-27, -22}, {-40, -7}}, false).line(silk, 2.8);
    p.curve({{12, -50}, {31, -60}, {38, -42}, {30, -24}, {41, -10}}, false).line(silk, 2.8);
}

// The values are steps of the Look's form and are compared with >=, so their order is what makes
// each step keep the earlier ones. A form of 0 has none of them.
enum Form { Armoured = 1, UnderFlags, UnderFourFlags, InGlory };

}  // namespace

// Goes from the farthest layer to the nearest: rays and disc, then flags, then ribbons. The
// highest form therefore draws all of them.
void drawRankBehind(Pen& p, const Look& l) {
    const Color light = elementColor(l.element).lighter(0.45);
    if (l.form >= InGlory) {
        // Sixteen rays, 22.5 degrees apart, with tips at 61 and 53 from the centre in turn. Their
        // feet are at 44, so the disc and ring of radius 46 drawn afterwards cover them.
        for (int i = 0; i < 16; ++i)
            p.at(0, -52, 1, i * 22.5, [&] {
                p.poly({{-4, -44}, {0, i % 2 ? -53.0 : -61.0}, {4, -44}}).paint(i % 2 ? l.trim : light);
            });
        p.circle(0, -52, 46).flat(light.alpha(0.35));
        p.circle(0, -52, 46).line(l.trim, 3);
    }
    if (l.form >= UnderFlags) {
        // The outer pair comes first so that the inner flags overlap it. Each step is 30 degrees:
        // the second form shows flags at -30 and 30, the third adds those at -60 and 60.
        for (const int i : {-2, 2, -1, 1}) {
            const double s = i < 0 ? -1 : 1;
            if (std::abs(i) == 2 && l.form < UnderFourFlags) continue;
            p.at(0, -42, 1, i * 30, [&] {
                p.poly({{0, 0}, {0, -62}}, false).line(l.trim, 1.6);
                p.curve({{0, -61, true}, {s * 17, -55, true}, {s * 13, -45}, {s * 17, -36, true}, {0, -30, true}})
                    .paint(i % 2 ? l.accent : light.darker(0.25));
                p.circle(s * 7, -46, 3.2).flat(l.trim);
            });
        }
    }
    if (l.form >= Armoured) {
        const Color silk = light.mix(l.accent, 0.3);
        p.curve({{-11, -51}, {-33, -61}, {-41, -40}, {-31, -22}, {-45, -4}}, false).line(silk, 4.2);
        p.curve({{11, -51}, {34, -63}, {43, -44}, {33, -24}, {46, -6}}, false).line(silk, 4.2);
    }
}

// Adds to the garment that drawBody has just drawn, so it needs the same scale in force; figure
// calls both between one save and restore.
void drawRank(Pen& p, const Look& l) {
    if (l.form < Armoured) return;
    // The first form has pale metal plates; from the second on they take the colour of the trim.
    const Color plate = l.form >= UnderFlags ? l.trim : rgb(0xd4dde6), gem = elementColor(l.element).lighter(0.2);
    p.mirrored([&] {
        // The lower plate, 5 units down and darker, is drawn first, so the upper one overlaps it
        // like a scale.
        for (const double i : {1.0, 0.0})
            p.curve({{5, -56.4 + i * 5, true},
                     {14, -60 + i * 5},
                     {23 + i, -52 + i * 5},
                     {22 + i, -44.4 + i * 5, true},
                     {14, -47 + i * 5},
                     {8, -48 + i * 4, true}})
                .paint(i > 0 ? plate.darker(0.2) : plate);
        p.circle(15.6, -52.6, 2.5).paint(gem);
    });
    p.curve({{-8.4, -55.4}, {0, -47.4}, {8.4, -55.4}}, false).line(l.trim, 3);
    p.circle(0, -47.6, 3.3).paint(gem);
}

// One word chooses what stands behind the figure. Words without a branch of their own are taken as
// the name of an emblem, while the sash and the tail have flags too and can join any of the
// others.
void drawBehind(Pen& p, const Look& l) {
    const std::string back = l.part("back");
    const Color light = colorNamed(l.part("light"), l.element == 3 ? rgb(0x9fd8f0) : rgb(0xffd76a));
    if (back == "halo" || back == "flamehalo") {
        if (back == "flamehalo") {
            // The tongues stand in a circle with their feet at 27, and the ring and the disc drawn
            // next cover that edge.
            for (int i = 0; i < 16; ++i)
                p.at(0, kHeadHeight, 1, i * 22.5, [&] {
                    p.curve({{-4.4, -27, true}, {-2, -34}, {2.6, -39, true}, {4.6, -27, true}}).paint(rgb(0xf0692a));
                });
        }
        p.circle(0, kHeadHeight, 28).line(light, 2.6);
        p.circle(0, kHeadHeight, 27).flat(light.alpha(0.3));
    } else if (back == "moon") {
        p.circle(4, -66, 36).paint(rgb(0xfdf3c8), 0.08);
    } else if (back == "sun") {
        for (int i = 0; i < 12; ++i)
            p.at(0, -64, 1, i * 30, [&] { p.poly({{-5, -32}, {0, -45}, {5, -32}}).paint(rgb(0xf6a02c)); });
        p.circle(0, -64, 33).paint(rgb(0xf8c63e), 0.1);
    } else if (back == "flags") {
        // From the outside in, at 54 and 27 degrees to each side, so that the inner flags lie on
        // top.
        for (const int i : {-2, 2, -1, 1}) {
            p.at(0, -44, 1, i * 27, [&] {
                p.poly({{0, 0}, {0, -54}}, false).line(rgb(0x6a4a30), 1.4);
                const double s = i < 0 ? -1 : 1;
                p.curve({{0, -53, true}, {s * 15, -47, true}, {s * 12, -38}, {s * 15, -30, true}, {0, -24, true}})
                    .paint(l.accent);
                p.circle(s * 6, -39, 2.8).flat(l.trim);
            });
        }
    } else if (back == "wings" || back == "batwings") {
        const Color color = colorNamed(l.part("wing"), back == "wings" ? rgb(0xf2e6c8) : rgb(0x5a5a86));
        p.mirrored([&] {
            if (back == "wings") {
                // Counts down, so the lowest and shortest feather, at 112 degrees, is drawn first
                // and the upright one at 22 degrees lies over the rest. Lengths grow from 35 to 52
                // on the way.
                for (int i = 5; i >= 0; --i)
                    p.at(7, -46, 1, 22 + i * 18, [&] {
                        p.curve({{-3, 0, true}, {-6, -30}, {1, -52 + i * 3.4, true}, {7, -28}, {4, 0, true}})
                            .paint(i % 2 ? color : color.darker(0.14));
                    });
                p.curve({{5, -40}, {18, -64}, {28, -52}, {18, -38}}).paint(color.lighter(0.3));
            } else {
                p.curve({{6, -46, true},
                         {24, -80},
                         {48, -86, true},
                         {44, -68, true},
                         {52, -54, true},
                         {38, -52},
                         {36, -36, true},
                         {24, -42},
                         {8, -34, true}})
                    .paint(color);
                p.curve({{10, -46}, {28, -68}, {47, -84}}, false).detail(0.9);
                p.curve({{10, -44}, {30, -56}, {50, -55}}, false).detail(0.9);
            }
        });
    } else if (back == "tails") {
        const Color fur = colorNamed(l.part("fur"), rgb(0xf6efe2));
        const int count = l.args.integer("tails", 9);
        for (int i = 0; i < count; ++i) {
            // The tails spread over 150 degrees: nine of them stand 18.75 apart, from -75 to 75. A
            // single one leans at 50 degrees, which also avoids dividing by zero.
            const double a = count > 1 ? (i - (count - 1) / 2.0) * 150 / (count - 1) : 50;
            p.at(0, -18, 1, a, [&] {
                p.curve({{-3, 0, true}, {-10, -26}, {-3, -50}, {4, -58, true}, {11, -34}, {4, 0, true}}).paint(fur);
                p.curve({{-5.4, -44, true}, {-3, -50}, {4, -58, true}, {8.6, -44, true}, {2, -46}})
                    .flat(colorNamed(l.part("tip"), l.accent));
            });
        }
    } else if (back == "cape") {
        p.curve({{-9, -54, true},
                 {-20, -34},
                 {-33, -4, true},
                 {-18, 0},
                 {-4, -4},
                 {12, 0},
                 {25, -6, true},
                 {17, -34},
                 {9, -54, true}})
            .paint(l.accent.darker(0.12));
    } else if (back == "swords") {
        for (const int i : {-3, 3, -2, 2, -1, 1})
            p.at(0, -52, 1, i * 24, [&] {
                // The inner shift happens within the turned frame, so each sword moves 34 outwards
                // along its own direction and the six form a fan.
                p.at(0, -34, 23, 0, [&] { findEmblem("sword")(p, {l.accent, kWhite, l.trim}); });
            });
    } else if (back == "flames") {
        for (const auto& [x, y, size] :
             {std::tuple{-24.0, -14.0, 52.0}, {25.0, -12.0, 56.0}, {-9.0, -20.0, 80.0}, {13.0, -20.0, 76.0}}) {
            // The flame is laid as a path directly on the canvas and coloured by the pen. A
            // second, smaller one of 0.6 of the size makes the bright core.
            p.c.flame(x, y, size);
            p.paint(colorNamed(l.part("light"), rgb(0xf2672a)));
            p.c.flame(x, y - 3, size * 0.6);
            p.flat(colorNamed(l.part("light"), rgb(0xf2672a)).mix(rgb(0xfff0a0), 0.6));
        }
    } else if (back == "clouds") {
        for (const auto& [x, y, size] : {std::tuple{-22.0, -52.0, 44.0}, {27.0, -66.0, 40.0}, {24.0, -30.0, 36.0}}) {
            p.c.cloud(x, y, size);
            p.paint(colorNamed(l.part("light"), rgb(0xf4f0e6)), 0.2);
        }
    } else if (back == "heads") {  // of many-headed ones
        // The outer necks come first. For s of 2 the head sits at (30, -62), for 1 at (15, -71),
        // so the heads nearer the middle stand higher and overlap the others.
        for (const double s : {-2.0, 2.0, -1.0, 1.0}) {
            p.curve({{s * 4, -44}, {s * 18, -60}, {s * 14, -78 + std::abs(s) * 8}}, false)
                .line(colorNamed(l.part("fur"), rgb(0x3f8f6a)), 5.6);
            p.at(s * 15, -80 + std::abs(s) * 9, 0.42, 0, [&] {
                // The hat is removed from a copy. The Look holds its arguments by value, so the
                // figure's own head keeps its hat.
                Look small = l;
                small.args.set("hat", "");
                drawHead(p, small);
            });
        }
    } else if (back == "arms") {  // of three heads and six arms
        for (const int i : {-2, 2, -1, 1}) {
            // The outer pair is raised to -64 and the inner one stays at -40. The elbow lies 4
            // above the middle between shoulder and hand, which gives -60.5 and -48.5.
            const double s = i < 0 ? -1 : 1, y = std::abs(i) == 2 ? -64 : -40;
            p.curve({{s * 7, -49}, {s * 22, (-49 + y) / 2 - 4}, {s * 32, y}}, false).line(l.skin, 4.4);
            p.at(s * 34, y - 6, 12, s * 20, [&] {
                findEmblem(std::abs(i) == 2 ? "sword" : "ring")(p, {l.accent, kWhite, l.trim});
            });
        }
    } else if (back == "web") {
        p.at(0, -56, 48, 0, [&] { findEmblem("web")(p, {l.accent, kWhite, l.trim}); });
    } else if (back == "feathers") {  // a peacock's wheel
        for (int i = -6; i <= 6; ++i) {
            p.at(0, -30, 1, i * 14, [&] {
                static const Color kFive[] = {rgb(0x3f9a5a), rgb(0xe9dcc0), rgb(0x2f74bc), rgb(0xcc3b27),
                                              rgb(0xe0a93c)};
                // Adding 10 keeps the index from going negative, since i starts at -6 and the
                // remainder of a negative number is negative in C++: -6 gives 4, and 0 gives 0.
                p.curve({{-2, 0, true}, {-6, -46}, {0, -66, true}, {6, -46}, {2, 0, true}}).paint(kFive[(i + 10) % 5]);
                p.circle(0, -51, 3.4).paint(rgb(0x1f4f8a));
            });
        }
    } else if (back == "shell") {
        p.curve({{-25, -34}, {-17, -56}, {0, -62}, {17, -56}, {25, -34}, {17, -12}, {0, -7}, {-17, -12}})
            .paint(colorNamed(l.part("shell"), rgb(0x4a6a5a)));
    } else if (back == "bag") {
        p.curve({{-7, -50}, {-27, -60}, {-36, -38}, {-22, -22}, {-6, -28}})
            .paint(colorNamed(l.part("light"), rgb(0xc9a878)));
    } else if (!back.empty() && back != "sash") {
        p.at(-12, -58, 36, -24, [&] { findEmblem(back)(p, {l.accent, kWhite, l.trim}); });  // slung over the shoulder
    }
    // Runs after the branches above, so the ribbon lies over whatever else is on the back. It is
    // drawn once even if both the word and the flag ask for it.
    if (back == "sash" || l.args.flag("sash")) sash(p, l);
    if (l.args.flag("tail"))
        p.curve({{-6, -20}, {-24, -14}, {-33, -28}, {-26, -42}}, false)
            .line(colorNamed(l.part("fur"), rgb(0xb9682c)), 3.4);
}

void drawBody(Pen& p, const Look& l) {
    // Without a word for the clothes, women get the dress and everyone else the robe. An unknown
    // word throws, so a misspelt one can't leave a figure without a body.
    const std::string wear = l.args.text("wear", l.woman ? "dress" : "robe");
    if (wear == "robe") {
        robe(p, l);
    } else if (wear == "dress") {
        dress(p, l);
    } else if (wear == "armor") {
        armor(p, l);
    } else if (wear == "cassock") {
        cassock(p, l);
    } else if (wear == "bare") {
        bare(p, l);
    } else if (wear == "belly") {
        belly(p, l);
    } else {
        throw std::runtime_error("nobody wears " + wear);
    }
    // Only the left hand is drawn here, over the end of its sleeve. The right one is left to
    // drawInHand, because it must close over what it holds.
    hand(p, l, -20.4, -28.5);
}

void drawInHand(Pen& p, const Look& l) {
    const std::string hold = l.part("hold"), other = l.part("other");
    const Colors colors{colorNamed(l.part("holdcolor"), l.accent), colorNamed(l.part("holdsecond"), kWhite), l.trim};
    // The second thing belongs to the left hand, and it is drawn over that hand, which drawBody
    // has already finished.
    if (!other.empty()) {
        p.at(-24, -40, 13, -8, [&] { findEmblem(other)(p, colors); });
    }
    bool found = false;
    // The search goes on after a match, so a name may have only one row in the table; with two it
    // would be drawn twice.
    for (const Held& held : kHeld) {
        if (hold != held.name) continue;
        p.at(held.x, held.y, held.size, held.degrees, [&] { findEmblem(hold)(p, colors); });
        found = true;
    }
    // Anything without a row of its own lies on the palm, in a box of 14 to each side with a
    // slight tilt.
    if (!found && !hold.empty()) p.at(24.6, -42, 14, 6, [&] { findEmblem(hold)(p, colors); });
    // Comes after the held thing so that the fingers cover its shaft, and is drawn for an empty
    // hand as well.
    hand(p, l, 21, -31);
}

}  // namespace art::hero
