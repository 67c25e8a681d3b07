/*
 * Turns the arguments of a hero into a Look: body flags, element, form and five colours. A colour
 * word is resolved through one table; without one, the default follows the build for skin and hair
 * and the element for cloth and accent. The trim does not depend on the arguments.
 */
#include <map>
#include <stdexcept>

#include "../lib/style.h"
#include "hero.h"

namespace art::hero {

// An empty name means that no colour was asked for and gives the fallback. An unknown name throws,
// so a misspelt colour does not pass as the default.
Color colorNamed(const std::string& name, const Color& otherwise) {
    static const std::map<std::string, Color> kColors{
        {"black", rgb(0x2b2530)},  {"white", rgb(0xf4f1ea)},  {"grey", rgb(0x9a9aa2)},  {"red", rgb(0xcf3a28)},
        {"brown", rgb(0x7d4e2d)},  {"blue", rgb(0x3470b8)},   {"green", rgb(0x3f9a5a)}, {"pink", rgb(0xf2a0b4)},
        {"gold", rgb(0xe0a93c)},   {"purple", rgb(0x7a4bb0)}, {"teal", rgb(0x2fa3a0)},  {"orange", rgb(0xee8130)},
        {"silver", rgb(0xc3ccd6)}, {"fair", rgb(0xfbdcbc)},   {"tan", rgb(0xe0a878)},   {"dark", rgb(0x8f5f45)},
        {"pale", rgb(0xe4e6ea)},   {"sky", rgb(0x86c4e8)},    {"mint", rgb(0x9fd8b0)},  {"crimson", rgb(0xa8232a)},
        {"night", rgb(0x38406a)},  {"sand", rgb(0xd8b47c)},   {"lilac", rgb(0xc7a6e6)}, {"iron", rgb(0x59636e)}};
    if (name.empty()) return otherwise;
    const auto found = kColors.find(name);
    if (found == kColors.end()) throw std::runtime_error("no colour is called " + name);
    return found->second;
}

Look::Look(const Args& a) : args(a), build(a.text("build", "man")), head(a.text("head", "human")) {
    element = a.integer("element", 0);
    form = a.integer("form", 0);
    woman = build == "woman" || build == "girl";
    child = build == "child" || build == "girl";
    static const Color kCloth[] = {rgb(0x6a7078), rgb(0xe9dcc0), rgb(0x3f9a5a),
                                   rgb(0x2f74bc), rgb(0xcc3b27), rgb(0xb57a3a)};
    static const Color kAccent[] = {rgb(0xc93a25), rgb(0xb33a2c), rgb(0xf0d27a),
                                    rgb(0xeaf2f6), rgb(0xf5c04a), rgb(0x5d2f22)};
    // Elements outside 1 to 5 use entry 0, so the index fits both tables of six: 3 stays 3, while
    // 7 becomes 0.
    const int at = element >= 1 && element <= 5 ? element : 0;
    skin = colorNamed(a.text("skin"), woman ? rgb(0xffe3cc) : rgb(0xf6cfa6));
    hair = colorNamed(a.text("hair"), build == "elder" ? rgb(0xf0eee8) : rgb(0x2b2530));
    cloth = colorNamed(a.text("cloth"), kCloth[at]);
    accent = colorNamed(a.text("accent"), kAccent[at]);
    trim = kGold;
}

}  // namespace art::hero
