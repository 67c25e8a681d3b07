// Signs with an emblem: tabs at the side, ranks, prizes, cells of formations, and what points the way in the tutorial.
#include <algorithm>
#include <cmath>

#include "../lib/emblem.h"
#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

// Each draw function paints one small picture straight onto the canvas it is given, taking its
// measures from the canvas and its variant from the named arguments. A Kind object at namespace
// scope ties the function to its name; nothing else here calls it. The functions share no state,
// only constants and library helpers. Order counts inside them: later shapes cover earlier ones,
// and where a whole picture is dimmed or greyed, that step comes last.
constexpr double kPi = 3.14159265358979323846;

// A lying tab: emblem on the left, caption beside it.
void drawSideTab(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height();
    const bool chosen = a.flag("chosen");
    // A chosen tab is 12 pixels longer than the others, so its shape marks it as well as its tone
    // and gold.
    c.notched(4, 4, w - (chosen ? 6 : 18), h - 9, 10);
    lacquer(c, chosen ? toneOf(a.text("tone")) : Tone::Lacquer, 0, h);
    c.goldStroke(chosen ? 3.4 : 2);
    emblem(c, a.text("what"), h * 0.52, h * 0.48, h * 0.7, emblemColors(a));
    c.text(a.text("text"), h * 0.92 + (w - h) * 0.42, h * 0.48,
           {.size = h * 0.34, .fill = kPaperDark, .strokeWidth = h * 0.05, .gold = chosen, .maxWidth = w - h * 1.15});
    // Comes after emblem and caption so that they dim together with the plate.
    if (!chosen) c.multiply(rgb(0xcfc4b8));
}
const Kind sideTab("side_tab", drawSideTab);

// First, second, third: the shape tells the rank as well as the metal.
void drawRank(Canvas& c, const Args& a) {
    const int place = a.integer("place", 1);
    const double x = c.width() / 2.0, y = c.height() / 2.0, r = std::min(x, y) - 2;
    static constexpr Color kMetal[] = {rgb(0xf6bc3c), rgb(0xc9d4dc), rgb(0xc98450)};
    // The clamp only guards the index. Place 5 takes index 2, and as it is neither 1 nor 2 it
    // becomes a disc of the third metal, still with "5" written on it.
    const Color metal = kMetal[std::clamp(place, 1, 3) - 1];
    if (place == 1) {
        c.star(x, y, r, r * 0.72, 10);
    } else if (place == 2) {
        c.polygon({{x, y - r},
                   {x + r * 0.88, y - r * 0.5},
                   {x + r * 0.88, y + r * 0.5},
                   {x, y + r},
                   {x - r * 0.88, y + r * 0.5},
                   {x - r * 0.88, y - r * 0.5}});
    } else {
        c.circle(x, y, r * 0.88);
    }
    // The final true has to leave the outline in place, because the stroke below draws no path of
    // its own.
    c.fillRadial(metal.lighter(0.5), metal.darker(0.35), x - r * 0.3, y - r * 0.4, r * 1.5, true);
    c.stroke(kInk, std::max(1.4, r * 0.12));
    c.text(std::to_string(place), x, y,
           {.size = r * 1.2, .fill = rgb(0xfffdf0), .stroke = metal.darker(0.75), .strokeWidth = r * 0.24});
}
const Kind rank("rank", drawRank);

// The card of a reward: emblem, number of the step; "off" when it can't be taken.
void drawTier(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height();
    const bool off = a.text("state") == "i";
    board(c, 3, 3, w - 6, h - 9, off ? Tone::Ink : toneOf(a.text("tone", "lacquer")), off ? 3 : 4.5, false);
    // A wide card keeps the emblem in a square at its left and the caption beside it; otherwise
    // the emblem stands above the caption. At 200 by 100 the emblem is 62 large at (50, 47) and
    // the caption sits at x = 142, at most 90 wide.
    const double x = w > h ? h * 0.5 : w / 2, y = w > h ? h * 0.47 : h * 0.4, size = std::min(w, h) * 0.62;
    if (!off) glow(c, x, y, size * 0.8, kGold, 0.55);
    emblem(c, a.text("what", "chest"), x, y, size, emblemColors(a));
    if (!a.text("text").empty()) {
        const double tx = w > h ? h + (w - h) * 0.42 : w / 2, ty = w > h ? h * 0.47 : h * 0.78;
        c.text(
            a.text("text"), tx, ty,
            {.size = a.number("size", 22), .strokeWidth = 3, .gold = !off, .maxWidth = w > h ? w - h * 1.1 : w - 24});
    }
    // Must stay last, since it greys the board, emblem and caption already drawn.
    if (off) c.grey(0.75, 0.72);
}
const Kind tier("tier", drawTier);

// part=plain, no (not learned) or glow
void drawFormationCell(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height(), x = w / 2, y = h * 0.42, r = w * 0.4;
    const int number = a.integer("number", 1);
    const std::string part = a.text("part", "plain");
    // This part is only a halo and a ring of the cell's own measures, without gems or emblem,
    // hence the early return.
    if (part == "glow") {
        glow(c, x, y, r * 1.24, kGold, 0.9);
        c.circle(x, y, r * 0.98);
        c.stroke(kGoldLight, 5);
        return;
    }
    // Gems around the emblem count the formation's number.
    for (int i = 0; i < 8; ++i) {
        // Eight gems stand 45 degrees apart, from the top and on clockwise, as y grows downwards.
        // Number 3 turns gems 0, 1 and 2 red; 0 leaves all of them gold, and 8 or more turns all
        // red.
        const double angle = i * kPi / 4 - kPi / 2;
        gem(c, x + r * 1.02 * std::cos(angle), y + r * 1.02 * std::sin(angle), r * 0.09,
            i <= number - 1 ? kCinnabar : kGold);
    }
    c.circle(x, y, r * 0.9);
    c.fillRadial(kLacquerLight, kLacquer.darker(0.5), x, y - r * 0.2, r, true);
    c.goldStroke(4);
    emblem(c, a.text("what"), x, y, r * 1.36, emblemColors(a));
    if (part == "no") c.grey(1, 0.6);
}
const Kind formationCell("formation_cell", drawFormationCell);

// A shine that runs over a formation: phase=
void drawShine(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height(), phase = a.number("phase");
    for (int i = 0; i < 3; ++i) {
        // Three rings run a third of a cycle apart: phase 0.5 puts them at 0.5, 0.83 and 0.17 of
        // the full radius. The remainder brings a ring that has reached the rim back to the
        // middle, so phase 1 shows the same rings as phase 0.
        const double t = std::fmod(phase + i / 3.0, 1.0), r = w * 0.48 * t;
        c.save();
        cairo_translate(c.cr(), w / 2, h / 2);
        cairo_scale(c.cr(), 1, h / w);
        c.circle(0, 0, r);
        // The squeeze is undone before the stroke: the path keeps its oval shape, while the line
        // stays equally thick all round.
        c.restore();
        c.stroke(kGoldLight.alpha((1 - t) * 0.9), 7 * (1 - t) + 1);
    }
    for (int i = 0; i < 10; ++i) {
        // The sine moves each star between 0.04 and 0.44 of the size from the middle, and i * 0.37
        // sets the stars out of step with each other.
        const double angle = i * kPi / 5 + phase * 0.6, reach = 0.24 + 0.2 * std::sin(2 * kPi * (phase + i * 0.37));
        c.star(w / 2 + w * reach * std::cos(angle), h / 2 + h * reach * std::sin(angle), w * 0.035, w * 0.008, 4);
        c.fill(rgb(0xfffbe0));
    }
}
const Kind shine("shine", drawShine);

// part=corner, frame, finger, up, down, left or right
void drawGuide(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height();
    const std::string part = a.text("part");
    if (part == "corner") {  // black in the upper right, clear at the other edges
        c.cover([&](double x, double y) {
            // Distance from the upper right corner, in widths. The corner is fully black, half a
            // width away leaves 0.53, and from one width on it is clear; the lower edge is
            // therefore clear only if the picture is at least as tall as wide.
            const double away = std::hypot(w - x, y) / w;
            return Color{0, 0, 0, std::clamp(1.06 - away * 1.06, 0.0, 1.0)};
        });
    } else if (part == "frame") {
        // The widest and faintest line goes first, so the narrower ones above it build up a soft
        // edge towards the bright core.
        for (const auto& [width, alpha] : {std::pair{11.0, 0.25}, {7.0, 0.5}}) {
            c.rect(6, 6, w - 12, h - 12, 9);
            c.stroke(kGoldLight.alpha(alpha), width);
        }
        c.rect(6, 6, w - 12, h - 12, 9);
        c.stroke(rgb(0xfffbe0), 3);
    } else if (part == "finger") {  // its tip lies at the left edge, a tenth above the lower one
        Pen p(c, w * 0.56, h * 0.44, w * 0.44, 0.08, 0);
        p.at(0, 0, 1, -38, [&] {
            p.rect(0.34, -0.6, 0.62, 0.9, 0.1).paint(kCinnabar);
            p.poly({{0.4, -0.58}, {0.4, 0.28}}, false).line(kGold, 0.1);
            for (const double y : {-0.5, -0.24, 0.02}) p.rect(-0.36, y, 0.6, 0.28, 0.13).paint(rgb(0xfbdcbc), 0.2);
            p.rect(-1.06, 0.06, 1.36, 0.3, 0.15).paint(rgb(0xfbdcbc), 0.2);
            // The palm goes on last to cover the inner ends of the fingers and the edge of the
            // cuff.
            p.rect(-0.3, -0.5, 0.72, 0.76, 0.2).flat(rgb(0xfbdcbc));
        });
    } else {
        // The arrow below is drawn pointing up and then turned. Any part not named before, even a
        // missing one, ends up pointing left.
        const double turn = part == "up" ? 0 : part == "right" ? kPi / 2 : part == "down" ? kPi : -kPi / 2;
        Pen p(c, w / 2, h / 2, std::min(w, h) * 0.47, 0.1, turn);
        p.poly({{0, -0.94}, {0.8, 0}, {0.36, 0}, {0.36, 0.86}, {-0.36, 0.86}, {-0.36, 0}, {-0.8, 0}}).paint(kCinnabar);
        p.poly({{0, -0.66}, {0.42, -0.16}, {-0.42, -0.16}}).flat(kGoldLight);
    }
}
const Kind guide("guide", drawGuide);

// A lamp of the gallery: lit in its quality's colour, with as many strokes as the quality counts.
void drawLamp(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height();
    const int quality = a.integer("quality", 0);
    if (quality) glow(c, w / 2, h * 0.52, w * 0.62, qualityColor(quality), 0.9);
    c.rect(w * 0.2, h * 0.2, w * 0.6, h * 0.62, w * 0.2);
    if (quality) {
        c.fillVertical(qualityColor(quality).lighter(0.5), qualityColor(quality), h * 0.2, h * 0.8, true);
    } else {
        c.fill(rgb(0x332e2c), true);
    }
    c.stroke(kInk, 1.4);
    for (const double y : {0.14, 0.82}) {
        c.rect(w * 0.28, h * y, w * 0.44, h * 0.07);
        c.fill(quality ? kGold : rgb(0x5a5048));
    }
    for (int i = 0; i < quality; ++i) {
        // The strokes are set in fixed pixels, not shares of the width: each takes a slot of 3.2,
        // and the row of slots is centred. For quality 3 they start at 4.1 and 0.9 left of the
        // middle and 2.3 right of it.
        c.rect(w * 0.5 - 1.6 * quality + i * 3.2 + 0.7, h * 0.38, 1.6, h * 0.24);
        c.fill(kInk);
    }
}
const Kind lamp("lamp", drawLamp);

// Elements that turn and shine: look=round, light, nature or choose; phase= element=
void drawFive(Canvas& c, const Args& a) {
    const double w = c.width(), x = w / 2, y = c.height() / 2.0, phase = a.number("phase");
    const std::string look = a.text("look");
    if (look == "round") {
        for (int i = 0; i < 5; ++i) {  // sparks that circle on the ground beneath an element
            // Phase 1 carries each spark to the place of the next one, a fifth of the way round.
            // The places then match those of phase 0 but the colours have moved on by one, so a
            // full turn needs phase 5.
            const double angle = 2 * kPi * (i + phase) / 5;
            glow(c, x + w * 0.24 * std::cos(angle), y + w * 0.08 * std::sin(angle), w * 0.07, elementColor(i + 1), 1);
        }
    } else if (look == "nature") {
        // Glow and sign swell together and are largest at phase 0.5, back at their first size at
        // phase 1.
        glow(c, x, y, w * (0.32 + 0.16 * std::sin(phase * kPi)), elementColor(a.integer("element")), 1);
        elementSign(c, a.integer("element"), x, y, w * (0.2 + 0.05 * std::sin(phase * kPi)));
    } else {
        // "choose" draws the ring in from full size to 0.6 of it; any other look lets it grow from
        // 0.3 to full. Both fade on the way.
        const double r = w * 0.46 * (look == "choose" ? 1 - phase * 0.4 : 0.3 + 0.7 * phase);
        glow(c, x, y, r, kGold, 1 - phase * 0.6);
        c.circle(x, y, r * 0.86);
        c.stroke(kGoldLight.alpha(1 - phase * 0.7), 4);
    }
}
const Kind five("five", drawFive);

}  // namespace
