// Packing of frames into one picture, and the property list that tells where they lie.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "canvas.h"

namespace art {

struct Box {
    int x = 0, y = 0, w = 0, h = 0;
    bool operator==(const Box&) const = default;
};

struct Page {
    int width = 0, height = 0;
    std::vector<Box> places;  // in the order of the sizes given
};

// The smallest page with sides that are powers of two, 2048 at most. Frames keep `gutter` pixels around them.
// Throws when they don't fit.
Page packPage(const std::vector<Box>& sizes, int gutter = 2);

// How a PNG keeps its colours: the nearest of 256 or neighbours mixed from them, where nobody sees it; or all.
enum class ColorRange { Near, Soft, All };

struct Frame {
    std::string name;  // with its ending
    Canvas picture;
};

// Writes NAME.png and NAME.plist. With `trim`, clear borders are cut away.
void writeSheet(const std::filesystem::path& folder, const std::string& name, std::vector<Frame>& frames, bool trim,
                ColorRange colors = ColorRange::Near);

// PNG or JPEG by the file's ending.
void writePicture(const std::filesystem::path& file, Canvas& picture, ColorRange colors = ColorRange::Near);

void writeFile(const std::filesystem::path& file, const std::string& bytes);

}  // namespace art
