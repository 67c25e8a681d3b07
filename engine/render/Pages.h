#pragma once

#include <GLES2/gl2.h>

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/render/Ink.h"

namespace engine {

// Room on a rectangle, given out in rows of similar height and taken back in any order.
class Shelves {
public:
    Shelves(int width, int height) : _width(width), _height(height), _free{{0, height}} {}

    struct Place {
        int x = 0;
        int y = 0;
    };
    std::optional<Place> take(int width, int height);
    void giveBack(Place place, int width);
    int width() const { return _width; }
    int height() const { return _height; }

private:
    struct Span {
        int start = 0;
        int length = 0;
    };
    struct Row {
        int y = 0;
        int height = 0;
        std::vector<Span> free;
    };
    static void merge(std::vector<Span>& spans, Span span);

    int _width;
    int _height;
    std::vector<Row> _rows;
    std::vector<Span> _free;  // heights that no row uses
};

// Textures on the GPU: shared pages for small pictures, own ones for the rest. All of it lives as long as the drawing
// context; "generation" tells what belongs to a lost one.
class Pages {
public:
    static constexpr int longestSide = 2048;
    // Each page is white around this pixel and above it, so that fills join its batches.
    static constexpr int whitePlace = 2;

    struct Page {
        GLuint handle = 0;
        Shelves room;
        bool nearest = false;
        bool together = false;
        int pictures = 0;
    };
    struct Room {
        Page* page = nullptr;
        Shelves::Place place;
        int width = 0;
        int height = 0;
    };

    // Large opaque pictures stay alone: they are grounds, which nothing else is drawn with.
    static bool canShare(const PixelRect& part, bool opaque);
    Room put(const Image& image, const PixelRect& part, bool nearest);
    GLuint makeOwn(const Image& image, const PixelRect& part, bool nearest);
    GLuint makeForDrawing(int width, int height, bool nearest);

    // Batches may still wait for a place that is given back: it stays as it is until settle().
    void giveBack(const Room& room) { _leaving.push_back(room); }
    void giveBack(GLuint handle, std::size_t bytes);
    void settle();
    // A page with a white place; made when there is none.
    Page* anyPage();

    // Forgets what the GPU held; with a new context everything can be made again.
    void restart(bool hasContext);
    bool isReady() const { return _ready; }
    std::uint32_t generation() const { return _generation; }

    bool together = false;  // see TextureCache::Together
    bool changed = false;   // some texture looks different since this was last taken back
    int uploads = 0;
    std::size_t uploadedBytes = 0;
    int textures = 0;
    std::size_t textureBytes = 0;

private:
    Page* makePage(bool nearest);
    GLuint makeTexture(int width, int height, const void* pixels, bool nearest);
    void uploadPart(GLuint handle, int x, int y, const Image& image, const PixelRect& part, int border);

    std::vector<std::unique_ptr<Page>> _pages;
    std::vector<Room> _leaving;
    std::vector<GLuint> _dying;
    // Parts of pictures are copied strip by strip through the same memory: fresh memory is slower than the copying.
    std::vector<std::uint8_t> _strip = std::vector<std::uint8_t>(longestSide * 64 * 4);
    std::uint32_t _generation = 1;
    bool _ready = false;
};

// Where a texture lies on the GPU, ready for vertices.
struct PlacedTexture {
    GLuint handle = 0;
    float x = 0, y = 0;  // of its top left corner, in pixels; perhaps cut off and outside
    Rect kept;           // what is there of it, in its own pixels from the top left
    float perPixelX = 0, perPixelY = 0;
    Pages::Page* page = nullptr;
    bool opaque = false;
};

struct Texture::Slot {
    Source source;
    Image waiting;  // pixels that the GPU doesn't have yet
    Pages::Room room;
    GLuint own = 0;
    std::size_t ownBytes = 0;
    std::uint32_t generation = 0;
    bool forDrawing = false;
    bool failed = false;  // its source gave no picture again
    bool drawn = false;
    PlacedTexture placed;
};

struct TextureAccess {
    static Pages& pages();
    // A handle of 0 when there is nothing to show.
    static const PlacedTexture& place(Texture& texture);
    static void giveBack(Texture& texture);
    // A texture as from the cache, but a fresh one's pixels are still at hand.
    static Ref<Texture> load(const std::string& file);
    static bool hasSheet(const std::string& file);
    // The file that a sheet's frames are parts of. Any thread may ask.
    static std::string pictureOf(const std::string& file, const Plist& sheet);
    // Sheets that were only asked for one of their frames, and whose holders have gone.
    static void leaveUnheldSheets();
    // What of a frame is inked and solid, while the pixels are still at hand.
    static void findInk(SpriteFrame& frame);
    static void markDrawn(Texture& texture) {
        place(texture);  // where it gets a new place, it is blank
        texture._slot->drawn = pages().changed = true;
    }
};

}  // namespace engine
