// Emblems: some hundred things drawn in one hand, for icons of items, skills, menus and for what heroes carry.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "kind.h"
#include "pen.h"

namespace art {

struct Colors {
    Color main = kCinnabar, second = kPaper, metal = kGold;
};

// Draws in a box from -1 to 1; long weapons stand upright, their grip near (0, 0.2).
using EmblemPainter = std::function<void(Pen&, const Colors&)>;

const EmblemPainter& findEmblem(const std::string& name);  // throws for an unknown name
void emblem(Canvas& c, const std::string& name, double x, double y, double size, const Colors& colors = {},
            double degrees = 0);

// What a description says of an emblem: what= main= second= turn=
Colors emblemColors(const Args& args);
void castEmblem(Canvas& c, const Args& args, double x, double y, double size);  // with its shadow

using Emblems = std::map<std::string, EmblemPainter>;
void addArms(Emblems& emblems);
void addThings(Emblems& emblems);
void addNature(Emblems& emblems);

}  // namespace art
