#include "emblem.h"

#include <map>
#include <stdexcept>

namespace art {

const EmblemPainter& findEmblem(const std::string& name) {
    static const std::map<std::string, EmblemPainter> all = [] {
        std::map<std::string, EmblemPainter> map;
        addArms(map);
        addThings(map);
        addNature(map);
        return map;
    }();
    const auto found = all.find(name);
    if (found == all.end()) throw std::runtime_error("no emblem is called " + name);
    return found->second;
}

void emblem(Canvas& c, const std::string& name, double x, double y, double size, const Colors& colors, double degrees) {
    Pen pen(c, x, y, size / 2, 0.07, degrees * 0.017453292519943295);
    findEmblem(name)(pen, colors);
}

}  // namespace art
