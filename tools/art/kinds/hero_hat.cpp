// What heroes wear on their heads, each under its name in sheets/heroes.looks.
#include <cmath>
#include <stdexcept>
#include <tuple>

#include "hero.h"

namespace art::hero {
namespace {

struct Hat {
    const Look& look;
    Color metal, cloth;
};

void bun(Pen& p, const Hat& h, double x, double y, double r) {
    p.circle(x, y, r).paint(h.look.hair, 0.3);
}

void plume(Pen& p, const Color& color) {  // the long pheasant feathers of generals
    p.mirrored([&] {
        p.curve({{5, -19}, {14, -34}, {29, -39}, {42, -28}}, false).line(color, 2);
        for (const auto& [x, y] : {std::pair{11.6, -31.4}, {20, -37.4}, {29, -39}, {37, -34.6}})
            p.circle(x, y, 1.25).flat(p.inkColor);
    });
}

void topknot(Pen& p, const Hat& h) {
    bun(p, h, 0, -23, 5.4);
    p.poly({{-10, -21}, {11, -24}}, false).line(h.metal, 1.2);
    p.curve({{-5.6, -17, true}, {-6.4, -22.6, true}, {0, -20.4}, {6.4, -22.6, true}, {5.6, -17, true}, {0, -15.8}})
        .paint(h.metal);
    p.circle(0, -19, 1.2).flat(h.cloth);
}

// A scholar's or servant's kerchief.
void cap(Pen& p, const Hat& h) {
    p.curve({{-15.6, -7, true}, {-14, -18}, {-6, -27}, {7, -27}, {15, -18}, {15.8, -7, true}, {0, -11.6}})
        .paint(h.cloth);
    p.curve({{-15.6, -7}, {0, -11.6}, {15.8, -7}}, false).line(h.metal, 1.6);
    p.curve({{13, -13, true}, {22, -12}, {25, -2, true}, {18, -6}}).paint(h.cloth);
}

void crown(Pen& p, const Hat& h) {
    bun(p, h, 0, -23, 5);
    p.curve({{-10, -14.6, true},
             {-12.6, -25, true},
             {-6, -20.6, true},
             {0, -33, true},
             {6, -20.6, true},
             {12.6, -25, true},
             {10, -14.6, true},
             {0, -12.6}})
        .paint(h.metal);
    p.poly({{0, -24}, {2.4, -20}, {0, -16}, {-2.4, -20}}).paint(h.cloth);
}

// The flat board of emperors with its strings of beads.
void mian(Pen& p, const Hat& h) {
    p.curve({{-13, -13, true}, {-12, -23, true}, {12, -23, true}, {13, -13, true}, {0, -10.6}})
        .paint(p.inkColor.lighter(0.12));
    p.poly({{-18, -25.6}, {20, -28.6}, {23, -23.6}, {-21, -20.6}}).paint(p.inkColor.lighter(0.18));
    p.poly({{-21, -20.8}, {23, -23.8}}, false).line(h.metal, 1.2);
    for (int i = 0; i < 6; ++i) {
        const double x = -17.6 + i * 7.1, top = -19.6 - (x + 18) * 0.066;
        for (int bead = 0; bead < 4; ++bead)
            p.circle(x, top + bead * 2.4, 1.05).flat(bead % 2 ? rgb(0xf6e2a0) : h.cloth);
    }
}

void official(Pen& p, const Hat& h) {
    p.mirrored([&] {
        p.curve({{13, -13, true}, {22, -16}, {33, -13.6}, {33, -10.4}, {22, -10}, {13, -9.6, true}})
            .paint(p.inkColor.lighter(0.15));
    });
    p.curve({{-15.8, -6, true},
             {-14.4, -19},
             {-7, -19.6, true},
             {-5, -28},
             {6, -28},
             {8, -19.6, true},
             {15, -18},
             {15.8, -6, true},
             {0, -10.6}})
        .paint(p.inkColor.lighter(0.13));
    p.poly({{0, -17}, {2.4, -13.6}, {0, -10.4}, {-2.4, -13.6}}).paint(h.metal);
}

void helm(Pen& p, const Hat& h) {
    p.curve({{0, -29, true}, {-6, -34}, {-3, -40, true}, {3, -37}, {8, -40, true}, {6, -33}}).paint(h.cloth);
    p.mirrored([&] {
        p.curve({{12, -8, true}, {19.4, -6}, {19.6, 9}, {13.6, 14.6, true}}).paint(h.metal.darker(0.12));
    });
    p.curve({{-16.4, -5, true}, {-15, -17}, {0, -31, true}, {15, -17}, {16.4, -5, true}, {0, -10.4}}).paint(h.metal);
    p.curve({{-16.6, -4.4, true}, {0, -9.6}, {16.6, -4.4, true}, {15.4, -9.4}, {0, -15}, {-15.4, -9.4}}).paint(h.cloth);
    p.poly({{0, -19}, {3, -13.6}, {0, -8.6}, {-3, -13.6}}).paint(h.metal.lighter(0.3));
}

void feathers(Pen& p, const Hat& h) {
    plume(p, colorNamed(h.look.part("plume"), rgb(0xe0612e)));
    p.curve({{-15.8, -7, true},
             {-10, -15.6},
             {-5, -15, true},
             {0, -25, true},
             {5, -15, true},
             {10, -15.6},
             {15.8, -7, true},
             {0, -11.8}})
        .paint(h.metal);
    p.circle(0, -15.6, 2.6).paint(h.cloth);
}

void circlet(Pen& p, const Hat& h) {
    p.curve({{-15.8, -5.6}, {0, -10.6}, {15.8, -5.6}}, false).line(h.metal, 2.4);
    p.curve({{-3.4, -11.6}, {-1, -15}, {0.6, -11.6}, {2.2, -15}, {4.6, -11.6}}, false).line(h.metal, 1.4);
}

void phoenix(Pen& p, const Hat& h) {
    for (const int i : {-3, 3, -2, 2, -1, 1, 0}) {
        p.at(0, -12, 1, i * 21, [&] {
            p.curve({{-1.6, 0, true}, {-3.4, -11}, {0, -18.6 + std::abs(i) * 0.8, true}, {3.4, -11}, {1.6, 0, true}})
                .paint(i % 2 ? h.metal : h.metal.lighter(0.25));
            p.circle(0, -11.4, 1.3).flat(h.cloth);
        });
    }
    p.curve({{-15, -9}, {0, -14}, {15, -9}}, false).line(h.metal, 2.2);
    p.mirrored([&] {
        for (int i = 0; i < 5; ++i) p.circle(16.4, -5 + i * 3.2, 1.2).flat(i % 2 ? h.cloth : h.metal.lighter(0.4));
    });
}

// Flying loops of hair.
void loops(Pen& p, const Hat& h) {
    for (const double s : {-1.0, 1.0}) p.at(0, -18, 1, s * 24, [&] { p.oval(0, -7.4, 4.6, 8).line(h.look.hair, 3.2); });
    p.circle(0, -18.6, 4).paint(h.look.hair);
    for (int i = 0; i < 5; ++i) p.at(9.6, -15, 1, i * 72, [&] { p.oval(0, -2.3, 1.5, 2.2).paint(h.cloth); });
    p.circle(9.6, -15, 1.3).flat(h.metal);
    p.poly({{-11, -16}, {-19, -20}}, false).line(h.metal, 1.1);
    for (int i = 0; i < 3; ++i) p.circle(-18.6, -16.6 + i * 2.7, 1).flat(i % 2 ? h.metal : h.cloth);
}

void flower(Pen& p, const Hat& h) {
    bun(p, h, 0, -22, 6.6);
    for (const auto& [x, y, r] : {std::tuple{-11.0, -13.6, 1.0}, {-5.0, -18.0, 1.25}, {3.0, -18.6, 0.9}}) {
        for (int i = 0; i < 5; ++i) p.at(x, y, r, i * 72, [&] { p.oval(0, -2.4, 1.6, 2.3).paint(h.cloth); });
        p.circle(x, y, 1.3 * r).flat(h.metal);
    }
}

void buns(Pen& p, const Hat& h) {
    p.mirrored([&] {
        bun(p, h, 12.4, -18.4, 6);
        p.curve({{8.6, -13.4}, {12, -12.4}, {15.6, -13.8}}, false).line(h.cloth, 1.7);
        p.curve({{14, -13}, {19, -10}, {18.6, -3}}, false).line(h.cloth, 1.2);
    });
}

// A Taoist's lotus crown.
void lotus(Pen& p, const Hat& h) {
    bun(p, h, 0, -22, 4.6);
    p.mirrored([&] { p.curve({{0, -15, true}, {7, -16.6}, {11, -25, true}, {4.6, -24}}).paint(h.metal); });
    p.curve({{-4, -15.4, true}, {-5, -23}, {0, -30, true}, {5, -23}, {4, -15.4, true}}).paint(h.metal.lighter(0.18));
    p.poly({{-12, -19}, {12, -21}}, false).line(h.cloth, 1.1);
}

// Buddha's curls with the raised crown.
void curls(Pen& p, const Hat& h) {
    p.circle(0, -20, 7.6).paint(h.look.hair);
    p.curve({{-15.8, -4, true}, {-15, -14}, {0, -21}, {15, -14}, {15.8, -4, true}, {0, -11.4}}).paint(h.look.hair);
    for (int y = 0; y < 4; ++y) {
        for (int x = -3; x <= 3; ++x) {
            const double px = x * 4.4 + (y % 2) * 2.2, py = -12 - y * 4.2 + px * px * 0.028;
            if (std::abs(px) < 14 - y * 2.6) p.circle(px, py, 1.9).detail(0.6);
        }
    }
    p.circle(0, -14.6, 1.9).paint(rgb(0xe8503a));
}

// A monk's five-leaved crown.
void vairocana(Pen& p, const Hat& h) {
    for (const int i : {-2, 2, -1, 1, 0}) {
        p.at(i * 6.4, -9 - (2 - std::abs(i)) * 1.6, 1, i * 9, [&] {
            p.curve({{-4, 0, true}, {-4.6, -9}, {0, -15.6, true}, {4.6, -9}, {4, 0, true}})
                .paint(i % 2 ? h.cloth : h.metal);
            p.circle(0, -7, 1.7).flat(i % 2 ? h.metal : h.cloth);
        });
    }
    p.curve({{-15.8, -6.6}, {0, -11}, {15.8, -6.6}}, false).line(h.metal, 1.8);
}

void veil(Pen& p, const Hat& h) {
    p.curve({{-19, 16, true},
             {-19.6, -4},
             {-12, -19},
             {0, -24.6},
             {12, -19},
             {19.6, -4},
             {19, 16, true},
             {14.6, 0},
             {8, -10},
             {0, -13.4},
             {-8, -10},
             {-14.6, 0}})
        .paint(h.cloth, 0.16);
    p.curve({{-6, -18, true}, {0, -31, true}, {6, -18, true}, {0, -15.6}}).paint(h.metal);
    p.circle(0, -20.6, 1.8).flat(rgb(0xd8323a));
}

// The hat of the two who fetch souls.
void tall(Pen& p, const Hat& h) {
    p.curve({{-12.6, -11, true}, {-9, -44, true}, {0, -47}, {9, -44, true}, {12.6, -11, true}, {0, -14}})
        .paint(h.cloth);
    p.c.textPath(h.look.args.text("hattext", "财"), 0, -28, 13);
    p.flat(h.cloth.r > 0.6 ? rgb(0xb8261c) : rgb(0xfdf6e0));
    p.curve({{-14.4, -9}, {0, -13.6}, {14.4, -9}}, false).line(h.metal, 2);
}

void straw(Pen& p, const Hat&) {
    p.curve({{-30, -7, true}, {-12, -19}, {0, -33, true}, {12, -19}, {30, -7, true}, {0, -3}}).paint(rgb(0xd8b467));
    for (const double x : {-16.0, -8.0, 0.0, 8.0, 16.0})
        p.curve({{0, -31}, {x * 0.6, -18}, {x * 1.2, -5.4}}, false).detail(0.6);
}

void band(Pen& p, const Hat& h) {
    p.curve({{-15.8, -4.6}, {0, -9.8}, {15.8, -4.6}}, false).line(h.cloth, 3.4);
    p.curve({{14.4, -6, true}, {24, -9}, {28, -3, true}, {22, -3.6}, {25, 3, true}, {15, -2}}).paint(h.cloth);
}

void leaves(Pen& p, const Hat& h) {
    for (int i = -3; i <= 3; ++i)
        p.at(i * 4.6, -13.4 + i * i * 0.8, 1, i * 19, [&] {
            p.curve({{0, 1, true}, {3, -4}, {0, -10, true}, {-3, -4}}).paint(i % 2 ? rgb(0x5fae52) : rgb(0x3f8f46));
        });
    for (const double x : {-6.0, 3.0}) p.circle(x, -13, 2).paint(h.cloth);
}

struct NamedHat {
    const char* name;
    void (*draw)(Pen& p, const Hat& hat);
};
const NamedHat kHats[] = {
    {"topknot", topknot}, {"cap", cap},           {"crown", crown},     {"mian", mian},       {"official", official},
    {"helm", helm},       {"feathers", feathers}, {"circlet", circlet}, {"phoenix", phoenix}, {"loops", loops},
    {"flower", flower},   {"buns", buns},         {"lotus", lotus},     {"curls", curls},     {"vairocana", vairocana},
    {"veil", veil},       {"tall", tall},         {"straw", straw},     {"band", band},       {"leaves", leaves},
};

}  // namespace

void drawHat(Pen& p, const Look& look) {
    const std::string name = look.part("hat");
    if (name.empty()) return;
    for (const auto& hat : kHats)
        if (name == hat.name) return hat.draw(p, {look, look.trim, colorNamed(look.part("hatcolor"), look.accent)});
    throw std::runtime_error("no hat is called " + name);
}

}  // namespace art::hero
