// What turns a hero's still picture into a living figure: the pedestal, the lights and small things around the body,
// and the file that tells how they move.
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "../lib/kind.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;
constexpr int kBody = 350, kFeet = 145;  // the picture of a body, and how far its feet are below its middle

// Pale pieces that each figure tints in the colour of its element.
void drawCharm(Canvas& c, const Args& a) {
    const double x = c.width() / 2.0, y = c.height() / 2.0, r = std::min(x, y);
    const std::string look = a.text("look");
    const Color pale = rgb(0xfffaf0);
    const uint32_t seed = a.seed();
    if (look == "ring") {
        for (int i = 0; i < 3; ++i)
            brushStroke(c, arc({x, y}, x * 0.93, y * 0.86, i * 120, 0.3), {.width = 9, .dry = 0.5, .heavy = 0.6}, pale,
                        seed + i);
    } else if (look == "glow") {
        glow(c, x, y, r, pale, 0.9);
    } else if (look == "halo") {
        for (int i = 0; i < 16; ++i) {
            const double angle = i * kPi / 8, far = r * (i % 2 ? 0.97 : 0.84);
            brushStroke(c,
                        bend({x + std::cos(angle) * r * 0.6, y + std::sin(angle) * r * 0.6},
                             {x + std::cos(angle) * r * 0.7, y + std::sin(angle) * r * 0.7},
                             {x + std::cos(angle) * far, y + std::sin(angle) * far}),
                        {.width = r * 0.11, .dry = 0.2, .heavy = 0.25}, pale, seed + i);
        }
        c.circle(x, y, r * 0.54);
        c.stroke(pale, r * 0.045);
    } else if (look == "orbit") {  // three things on a round; the figure turns it
        constexpr Bit bits[] = {Bit::Spark, Bit::Spark, Bit::Leaf, Bit::Drop, Bit::Flame, Bit::Stone};
        const Bit bit = bits[std::clamp(a.integer("element"), 0, 5)];
        const Color color = elementColor(a.integer("element"));
        for (int i = 0; i < 3; ++i) {
            const double angle = i * 2 * kPi / 3;
            brushStroke(c, arc({x, y}, r * 0.8, r * 0.8, i * 120 - 62, 0.15),
                        {.width = r * 0.09, .dry = 0.5, .heavy = 0.9}, color.lighter(0.4).alpha(0.75), seed + i);
            drawBit(c, bit, x + std::cos(angle) * r * 0.8, y + std::sin(angle) * r * 0.8, r * 0.3, angle + kPi / 2,
                    color.lighter(0.2));
        }
    } else if (look == "wisp") {
        brushStroke(
            c,
            [&](double t) {
                return Point{c.width() * (0.06 + 0.88 * t), y + y * 0.55 * std::sin(t * 6)};
            },
            {.width = y * 0.55, .dry = 0.6, .heavy = 0.6}, pale, seed);
    } else if (look == "aura") {  // flames that rise behind the body; frames of one burning
        const double time = a.number("phase");
        for (int i = 0; i < 13; ++i) {
            Random random(71 + static_cast<uint32_t>(i));
            const double age = std::fmod(time + random.unit(), 1.0),
                         at = (i % 2 ? 1 : -1) * (0.2 + 0.45 * random.unit());
            c.flame(x + at * x * (1 - age * 0.35), c.height() * (0.99 - age * 0.46),
                    c.height() * random.range(0.3, 0.46) * std::sin(std::pow(1 - age, 0.8) * kPi * 0.5));
            c.fillVertical(pale.alpha(0), pale.alpha(0.75 * (1 - age)), c.height() * 0.15, c.height() * 0.8);
        }
    } else {
        throw std::runtime_error("no charm is called " + look);
    }
}
const Kind charm("charm", drawCharm);

// The body's picture once more, as a sheet of one frame: a decoration that grows and shrinks a little from its feet.
std::string writeBodySheet(const Args& a) {
    const std::string size = std::to_string(kBody);
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n<key>frames</key><dict>\n<key>" +
           a.text("frame") + ".png</key><dict><key>frame</key><string>{{1,1},{" + std::to_string(kBody - 2) + "," +
           std::to_string(kBody - 2) +
           "}}</string><key>rotated</key><false/><key>offset</key><string>{0,0}</string><key>sourceSize</"
           "key><string>{" +
           size + "," + size +
           "}</string></dict>\n</dict>\n<key>metadata</key><dict><key>textureFileName</key><string>" + a.name +
           ".png</string></dict>\n</dict></plist>\n";
}
const FileKind bodySheet("body_sheet", writeBodySheet);

struct Step {
    double seconds, value;
};

// One thing around the body. Places and sizes are points here; the file wants halves.
struct Charm {
    std::string sprite;
    int z = 0;
    double x = 0, y = 0, size = 1, alpha = 255;
    Color color = rgb(0xffffff);
    bool additive = true, sheet = false;
    double anchorY = 0.5;
    std::vector<Step> alphas = {}, sizes = {}, turns = {};
    int frames = 0;
};

class Figure {
public:
    explicit Figure(const Args& a)
        : _random(a.text("role")), _role(a.text("role")), _element(a.integer("element")), _job(a.integer("job")) {
        _color = elementColor(_element).lighter(0.15);
        _out.precision(4);
    }

    std::string write() {
        _out << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n";
        number("role", std::stoi(_role)), number("roleZ", 4), number("fundusZ", 1);
        for (int quality = 0; quality < 5; ++quality) {
            _out << "<key>type" << quality << "</key><array>\n";
            for (const Charm& charm : charms(quality)) write(charm);
            _out << "</array>\n";
        }
        _out << "</dict></plist>\n";
        return _out.str();
    }

private:
    std::vector<Charm> charms(int quality) {
        std::vector<Charm> all;
        // Nobody breathes in step: each hero has a breath of its own.
        const double breath = _random.range(1.5, 2.1);
        all.push_back({.sprite = "animation_avatar_" + _role,
                       .z = 5,
                       .y = -kFeet,
                       .additive = false,
                       .sheet = true,
                       .anchorY = 0.5 - double(kFeet) / kBody,
                       .sizes = {{breath, 1.022}, {breath, 1}}});
        if (quality >= 1) {  // light on the ground
            all.push_back({.sprite = "ani_ring.png",
                           .z = 2,
                           .y = -kFeet,
                           .size = 0.84 + quality * 0.04,
                           .alpha = 130,
                           .color = _color.lighter(0.2),
                           .alphas = {{1.1, 240}, {1.1, 130}},
                           .sizes = {{1.1, 0.9 + quality * 0.04}, {1.1, 0.84 + quality * 0.04}}});
        }
        if (quality >= 2) accents(all, quality);
        if (quality >= 3) {
            const double turn = _random.range(6, 9);
            all.push_back({.sprite = "ani_glow.png",
                           .z = 0,
                           .y = -10,
                           .size = 4.2,
                           .alpha = 70,
                           .color = _color,
                           .alphas = {{1.6, 130}, {1.6, 70}}});
            all.push_back({.sprite = "ani_orbit_" + std::to_string(std::clamp(_element, 1, 5)),
                           .z = 3,
                           .y = -8,
                           .size = 1.5,
                           .additive = false,
                           .sheet = true,
                           .turns = {{turn, 360}, {0, 0}}});
        }
        if (quality >= 4) {
            all.push_back({.sprite = "ani_halo.png",
                           .z = 0,
                           .y = 45,
                           .size = 1.5,
                           .alpha = 190,
                           .color = _color.lighter(0.4),
                           .alphas = {{2, 255}, {2, 190}},
                           .turns = {{24, 360}, {0, 0}}});
            all.push_back({.sprite = "ani_aura",
                           .z = 2,
                           .y = -28,
                           .size = 2.35,
                           .alpha = 210,
                           .color = _color,
                           .sheet = true,
                           .frames = 8});
        }
        return all;
    }

    // What floats beside the body depends on the class: swords strike sparks, shields stand in rings, healers are
    // followed by soft light, the others by wisps.
    void accents(std::vector<Charm>& all, int quality) {
        const int count = 1 + quality;
        for (int i = 0; i < count; ++i) {
            const double side = i % 2 ? 1 : -1, x = side * _random.range(85, 128), y = _random.range(-95, 105),
                         slow = _random.range(0.7, 1.5), wait = _random.range(0.2, 1.2);
            const std::vector<Step> blink = {{wait, 0}, {slow, 235}, {slow, 0}};
            if (_job == 1 || _job == 3) {
                all.push_back({.sprite = "ani_spark.png",
                               .z = 6,
                               .x = x,
                               .y = y,
                               .size = 0.8,
                               .alpha = 0,
                               .color = _color.lighter(0.4),
                               .alphas = blink,
                               .turns = {{3, 90}, {0, 0}}});
            } else if (_job == 4 || _job == 5) {
                all.push_back({.sprite = "ani_glow.png",
                               .z = 6,
                               .x = x,
                               .y = y,
                               .size = 0.5,
                               .alpha = 0,
                               .color = _color.lighter(0.5),
                               .alphas = blink,
                               .sizes = {{slow, 0.8}, {slow, 0.5}}});
            } else if (_job == 2 || i > 1) {
                all.push_back({.sprite = "ani_wisp.png",
                               .z = i % 2 ? 6 : 2,
                               .x = x * 0.8,
                               .y = y * 0.8,
                               .size = 0.9,
                               .alpha = 0,
                               .color = _color,
                               .alphas = blink,
                               .turns = {{slow * 2, side * 14}, {slow * 2, 0}}});
            } else {
                all.push_back({.sprite = "ani_ring.png",
                               .z = i ? 6 : 2,
                               .y = -40.0 + i * 62,
                               .size = 0.86,
                               .alpha = 40,
                               .color = _color,
                               .alphas = {{slow, 130}, {slow, 40}}});
            }
        }
    }

    template <class T>
    void number(const char* key, T value) {
        const char* kind = std::is_integral_v<T> ? "integer" : "real";
        _out << "<key>" << key << "</key><" << kind << '>' << value << "</" << kind << '>';
    }

    void steps(const char* key, int type, const std::vector<Step>& list, double scale = 1) {
        if (list.empty()) return;
        _out << "<key>" << key << "</key><array>";
        for (const Step& step : list) {
            _out << "<dict>";
            number("type", type), number("value1", step.seconds * scale), number("value2", step.value * scale);
            _out << "</dict>";
        }
        _out << "</array>";
    }

    void write(const Charm& c) {
        const auto byte = [](double part) { return static_cast<int>(std::clamp(part, 0.0, 1.0) * 255 + 0.5); };
        _out << "<dict><key>sprit</key><string>" << c.sprite << "</string>";
        number("spritType", c.sheet ? 1 : 0), number("zOrder", c.z);
        number("x", c.x * 2), number("y", c.y * 2), number("ax", 0.5), number("ay", c.anchorY);
        number("color", byte(c.color.r) + byte(c.color.g) * 256 + byte(c.color.b) * 65536);
        number("alpha", c.alpha), number("scale", c.size * 2);
        if (!c.additive) number("src", 1), number("dst", 771);  // light that adds up is what holds without them
        steps("actionalphas", 1, c.alphas), steps("actionsizes", 3, c.sizes, 2), steps("actionrotates", 4, c.turns);
        if (c.frames > 0) {
            _out << "<key>actionframes</key><array><dict>";
            number("type", 5);
            _out << "<key>filename</key><string>ani_aura</string><key>imagenames</key><array>";
            for (int i = 1; i <= c.frames; ++i) _out << "<string>aura_0" << i << ".png</string>";
            _out << "</array></dict></array>";
        }
        _out << "</dict>\n";
    }

    Random _random;
    std::string _role;
    int _element, _job;
    Color _color;
    std::ostringstream _out;
};

std::string writeFigure(const Args& a) {
    return Figure(a).write();
}
const FileKind figureFile("figure", writeFigure);

}  // namespace
