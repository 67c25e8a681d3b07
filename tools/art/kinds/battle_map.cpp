// Battle maps: the background file with its tiles, and the scene file with what stands in each of its four layers.
#include <cstdint>
#include <sstream>
#include <stdexcept>

#include "../lib/kind.h"

using namespace art;

namespace {

constexpr int kTileWidth = 896, kTileHeight = 780, kUnitWidth = 128, kUnitHeight = 90;

// Little-endian numbers, and texts behind a byte for their length.
class Bytes {
public:
    void number(int64_t value, int size) {
        for (int i = 0; i < size; ++i) _all += static_cast<char>(value >> (8 * i) & 255);
    }
    void text(const std::string& text) {
        if (text.size() > 255) throw std::runtime_error("text too long for a map: " + text);
        number(static_cast<int64_t>(text.size()), 1);
        _all += text;
    }
    const std::string& all() const { return _all; }

private:
    std::string _all;
};

std::string writeBackground(const Args& a) {
    const std::string tile = a.text("tile", a.name);
    Bytes bytes;
    for (const int value : {2 * kTileWidth, kTileHeight, 2}) bytes.number(value, 2);
    for (int i = 0; i < 2; ++i) {
        bytes.text(tile + (i ? "b.jpg" : "a.jpg"));
        for (const int value : {i * kTileWidth, 0, kTileWidth, kTileHeight}) bytes.number(value, 2);
    }
    return bytes.all();
}
const FileKind background("battle_background", writeBackground);

// "pine:230x300@180,290@900,286;fire:90x110/+100@70,300": a picture's name without "deco_", its size, and the middle of
// its lower edge for each time that it stands there, from the upper left. "/100" makes it an animation with so many
// milliseconds a frame, "+" adds its light to what lies below.
void writeLayer(Bytes& bytes, const std::string& pieces, int layer) {
    std::istringstream list(pieces);
    for (std::string piece; std::getline(list, piece, ';');) {
        std::istringstream places(piece);
        std::string head, place;
        std::getline(places, head, '@');
        char name[64] = {}, mode = 0;
        int width = 0, height = 0, delay = 0, x = 0, y = 0;
        if (std::sscanf(head.c_str(), "%63[^:]:%dx%d", name, &width, &height) != 3)
            throw std::runtime_error("name and size wanted: " + head);
        const size_t slash = head.find('/');
        const bool moves = slash != std::string::npos, adds = moves && head[slash + 1] == '+';
        if (moves && std::sscanf(head.c_str() + slash + 1 + adds, "%d", &delay) != 1)
            throw std::runtime_error("milliseconds wanted: " + head);
        while (std::getline(places, place, '@')) {
            if (std::sscanf(place.c_str(), "%d,%d%c", &x, &y, &mode) != 2)
                throw std::runtime_error("place wanted: " + place);
            bytes.text(moves ? "effect" : "decoration");
            bytes.text(std::string("deco_") + name + (moves ? ".plist" : ".png"));
            bytes.number(x, 2), bytes.number(y, 2), bytes.number(layer, 1), bytes.number(width, 2),
                bytes.number(height, 2);
            if (moves) bytes.number(delay, 2);
            bytes.number(adds ? 5 : 0, 1), bytes.number(0, 4);
            if (moves) bytes.number(1, 1);
        }
    }
}

std::string writeScene(const Args& a) {
    Bytes bytes;
    bytes.text(a.text("ground") + ".map");
    bytes.text(a.text("name"));
    bytes.number(kUnitWidth, 2), bytes.number(kUnitHeight, 2);
    for (int layer = 0; layer < 4; ++layer) {
        writeLayer(bytes, a.text("layer" + std::to_string(layer)), layer);
        bytes.text("layer-end");
    }
    return bytes.all();
}
const FileKind scene("battle_scene", writeScene);

}  // namespace
