// Digits for damage, healing and levels, the word of a miss, and the bitmap font of the HUD.
#include <cmath>

#include "../lib/kind.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

// `wide` stretches the sign, `edge` is the width of its ink.
void digit(Canvas& c, const std::string& sign, double x, double y, double size, double wide, const Color& top,
           const Color& low, double edge) {
    const double down = sign == "." ? size * 0.27 : 0;
    const auto outline = [&](double lower) {
        cairo_save(c.cr());
        cairo_translate(c.cr(), x, y + down + lower);
        cairo_scale(c.cr(), wide, 1);
        c.textPath(sign, 0, 0, size);
        cairo_restore(c.cr());
    };
    outline(edge * 0.3);
    c.stroke(kInk, edge * 2 + size * 0.06);
    outline(0);
    c.stroke(low.darker(0.5), edge + size * 0.06);
    outline(0);  // bolder than the font
    c.fillVertical(top, low, y - size * 0.36, y + size * 0.36, true);
    cairo_set_line_width(c.cr(), size * 0.05);
    cairo_pattern_t* sheen = cairo_pattern_create_linear(0, y - size * 0.36, 0, y + size * 0.36);
    cairo_pattern_add_color_stop_rgb(sheen, 0, top.r, top.g, top.b);
    cairo_pattern_add_color_stop_rgb(sheen, 1, low.r, low.g, low.b);
    cairo_set_source(c.cr(), sheen);
    cairo_stroke(c.cr());
    cairo_pattern_destroy(sheen);
}

// cells= signs= tone= spiky: equal cells in a row.
void drawDigits(Canvas& c, const Args& a) {
    struct Tone {
        Color top, low;
    };
    const std::map<std::string, Tone> tones = {{"red", {rgb(0xfff0c0), rgb(0xf0382a)}},
                                               {"green", {rgb(0xf4ffd0), rgb(0x3cb44a)}},
                                               {"crit", {rgb(0xfffbe0), rgb(0xff9a10)}},
                                               {"gold", {rgb(0xfff6cc), rgb(0xd08a1c)}}};
    const Tone& tone = tones.at(a.text("tone"));
    const std::string signs = a.text("signs");
    const double cell = double(c.width()) / signs.size(), y = c.height() / 2.0;
    for (size_t i = 0; i < signs.size(); ++i) {
        const double x = (i + 0.5) * cell;
        if (a.flag("spiky")) {  // a burst behind each digit joins its neighbours'
            c.save();
            cairo_rectangle(c.cr(), i * cell, 0, cell, c.height());
            c.clip();
            for (int k = 0; k < 9; ++k) {
                const double angle = k * 0.698 + 0.2;
                brushStroke(c,
                            bend({x, y}, {x + std::cos(angle) * 20, y + std::sin(angle) * 20},
                                 {x + std::cos(angle) * 44, y + std::sin(angle) * 44}),
                            {.width = 17, .dry = 0.5, .heavy = 0.4}, kCinnabar.alpha(0.85), 7 + k);
            }
            c.restore();
        }
        digit(c, signs.substr(i, 1), x, y, c.height() * 0.94, cell / c.height() * 1.62, tone.top, tone.low, 5);
    }
}
const Kind digits("digits", drawDigits);

void drawBrushWord(Canvas& c, const Args& a) {
    const double y = c.height() / 2.0;
    brushStroke(c, bend({8, y + 6}, {c.width() / 2.0, y - 8}, {c.width() - 6.0, y + 4}),
                {.width = c.height() * 0.75, .dry = 0.8, .heavy = 0.35}, kInk.alpha(0.7), a.seed());
    digit(c, a.text("text"), c.width() / 2.0, y, c.height() * 0.72, 1, rgb(0xffffff), rgb(0xa8d8f0), 4);
}
const Kind brushWord("brush_word", drawBrushWord);

// The shadow under a fighter: it lies at the feet, 73 below the middle at half size.
void drawShadow(Canvas& c, const Args&) {
    cairo_save(c.cr());
    cairo_translate(c.cr(), c.width() / 2.0, c.height() * 0.3 + 147);
    cairo_scale(c.cr(), 1, 0.17);
    c.circle(0, 0, c.width() * 0.48);
    c.fillRadial(Color{0, 0, 0, 0.75}, Color{0, 0, 0, 0}, 0, 0, c.width() * 0.48);
    cairo_restore(c.cr());
}
const Kind footShadow("foot_shadow", drawShadow);

// The bitmap font: 16 cells, their width in the text by the sign.
constexpr char kSigns[] = "0123456789/-+%. ";
constexpr int kCell = 32, kHeight = 48;

int advance(char sign) {
    return sign == '.'                  ? 12
           : sign == ' '                ? 12
           : sign == '/'                ? 20
           : sign == '-' || sign == '+' ? 22
           : sign == '%'                ? 32
                                        : 24;
}

void drawFont(Canvas& c, const Args&) {
    for (int i = 0; kSigns[i]; ++i)
        digit(c, std::string(1, kSigns[i]), (i + 0.5) * kCell, kHeight / 2.0, 42, 1.1, rgb(0xffffff), rgb(0xf4e6c0), 3);
}
const Kind font("font_picture", drawFont);

std::string writeFont(const Args& a) {
    std::string text = "common lineHeight=" + std::to_string(kHeight) + "\npage file=\"" + a.name + ".png\"\n";
    for (int i = 0; kSigns[i]; ++i) {
        const int wide = advance(kSigns[i]);
        text += "char id=" + std::to_string(int(kSigns[i])) + " x=" + std::to_string(i * kCell) +
                " y=0 width=" + std::to_string(kCell) + " height=" + std::to_string(kHeight) +
                " xoffset=" + std::to_string((wide - kCell) / 2) + " yoffset=0 xadvance=" + std::to_string(wide) + "\n";
    }
    return text;
}
const FileKind fontFile("font_file", writeFont);

}  // namespace
