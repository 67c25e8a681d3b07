// Particle files: the parameters of the line are the keys of the file (docs/particles.md).
#include <map>
#include <stdexcept>

#include "../lib/kind.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

const std::map<std::string, std::string> kKeys = {
    {"texture", "string"}, {"duration", "real"},     {"rate", "real"},       {"limit", "integer"},
    {"life", "real"},      {"lifeSpread", "real"},   {"angle", "real"},      {"angleSpread", "real"},
    {"speed", "real"},     {"speedSpread", "real"},  {"spreadX", "real"},    {"spreadY", "real"},
    {"gravityX", "real"},  {"gravityY", "real"},     {"radial", "real"},     {"tangential", "real"},
    {"startSize", "real"}, {"endSize", "real"},      {"sizeSpread", "real"}, {"startSpin", "real"},
    {"endSpin", "real"},   {"startColor", "string"}, {"endColor", "string"}, {"additive", "boolean"}};

std::string writeParticles(const Args& a) {
    std::string text = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n";
    for (const auto& [name, value] : a.all()) {
        const auto key = kKeys.find(name);
        if (key == kKeys.end()) throw std::runtime_error("particles have no key " + name);
        const std::string& kind = key->second;
        text += "<key>" + name + "</key>" +
                (kind == "boolean" ? "<true/>" : "<" + kind + ">" + value + "</" + kind + ">") + "\n";
    }
    return text + "</dict></plist>\n";
}
const FileKind particles("particles", writeParticles);

// One particle.
void drawParticle(Canvas& c, const Args& a) {
    const double x = c.width() / 2.0, r = x - 1;
    const std::string look = a.text("look");
    const Color white = rgb(0xffffff);
    if (look == "spark") {
        glow(c, x, x, r, white, 0.8);
        drawBit(c, Bit::Spark, x, x, r * 1.9, 0, white);
    } else if (look == "bubble") {
        c.circle(x, x, r * 0.85);
        c.fill(white.alpha(0.14), true);
        c.stroke(white.alpha(0.85), r * 0.12);
        c.circle(x - r * 0.3, x - r * 0.34, r * 0.2);
        c.fill(white);
    } else if (look == "smoke") {
        drawBit(c, Bit::Dust, x, x, r * 2, 0, rgb(0xe0e0e0));
    } else if (look == "petal") {
        drawBit(c, Bit::Petal, x, x, r * 1.7, 0.4, rgb(0xffe4ec));
    } else if (look == "leaf") {
        drawBit(c, Bit::Leaf, x, x, r * 1.8, 0.4, rgb(0x8fd060));
    } else if (look == "drop") {
        drawBit(c, Bit::Drop, x, x * 1.15, r * 1.3, 0, rgb(0xd8f2ff));
    } else if (look == "dot") {
        glow(c, x, x, r, white, 1);
    } else {
        throw std::runtime_error("no particle is called " + look);
    }
}
const Kind particle("particle", drawParticle);

}  // namespace
