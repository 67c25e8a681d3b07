// Heroes: one figure put together from what its line in sheets/heroes.looks says. Units: a figure stands on (0, 0) and
// is 100 high with its hair; the middle of its head is (0, -70).
#pragma once

#include <string>

#include "../lib/emblem.h"
#include "../lib/kind.h"

namespace art::hero {

struct Look {
    explicit Look(const Args& args);

    bool is(const char* key, const char* value) const { return args.text(key) == value; }
    std::string part(const char* key) const { return args.text(key); }

    Args args;
    std::string build, head;  // man woman child elder giant; human or a beast
    Color skin, hair, cloth, trim, accent;
    int element = 0, form = 0;
    bool woman = false, child = false;
};

Color colorNamed(const std::string& name, const Color& otherwise);

void drawBehind(Pen& p, const Look& look);  // wings, flags, halos
void drawBody(Pen& p, const Look& look);
// What evolving has brought, behind and on the body: each form adds to the one before.
void drawRankBehind(Pen& p, const Look& look);
void drawRank(Pen& p, const Look& look);
void drawHead(Pen& p, const Look& look);  // middle at (0, 0)
void drawHat(Pen& p, const Look& look);
void drawHairBehind(Pen& p, const Look& look);
void drawInHand(Pen& p, const Look& look);

constexpr double kHeadHeight = -69;

}  // namespace art::hero
