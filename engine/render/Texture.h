#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/render/PixelMemory.h"

namespace engine {

class Plist;

// Decoded pixels, four bytes each, premultiplied, top row first.
struct Image {
    using Pixels = std::vector<std::uint8_t, PixelMemory<std::uint8_t>>;
    int width = 0;
    int height = 0;
    Pixels pixels;
    explicit operator bool() const { return width > 0 && height > 0; }

    // PNG or JPEG, by content. Empty when it can't be read.
    static Image decode(std::string_view bytes);
    bool write(const std::string& path) const;  // as a JPEG when the name says .jpg, else as a PNG
};

// A picture for drawing. Small ones share a page with others; nobody but the renderer needs to know. It comes back by
// itself after a lost drawing context, and works (without pixels on the GPU) when there is no context.
class Texture : public Object {
public:
    // Makes the pixels, and makes them again after they were lost.
    using Source = std::function<Image()>;

    // Null when the source gives no picture.
    static Ref<Texture> fromSource(Source source);
    static Ref<Texture> fromImage(Image image);
    static Ref<Texture> fromBytes(std::string bytes);  // of a PNG or JPEG
    // Empty and clear, to be drawn into.
    static Ref<Texture> forDrawing(int width, int height);

    Size size() const { return _size; }  // pixels
    void setNearest(bool nearest);       // pixels stay sharp-edged when enlarged
    // Meant for drawing into, and nothing is in it (any more).
    bool isBlank() const;

    ~Texture() override;

private:
    friend class Renderer;
    friend struct TextureAccess;  // the renderer's side
    template <class T, class... A>
    friend Ref<T> make(A&&... arguments);
    explicit Texture(Size size);
    struct Slot;

    Size _size;
    bool _nearest = false;
    std::unique_ptr<Slot> _slot;
};

// A part of a texture, perhaps turned or trimmed.
class SpriteFrame : public Object {
public:
    static Ref<SpriteFrame> create(Ref<Texture> texture);
    static Ref<SpriteFrame> create(Ref<Texture> texture, Rect pixels);
    // A part of an image file, pixels from its top left; null when it can't be read.
    static Ref<SpriteFrame> fromFile(const std::string& file, Rect pixels);

    Ref<Texture> texture;
    Rect rect;             // pixels from the texture's top left, as large as the upright picture
    bool rotated = false;  // lies turned clockwise by a quarter in the texture
    Rect inked;            // what isn't clear of the upright picture, from its top left
    Rect solid;            // a part of it through which nothing can be seen, perhaps empty
    Vec2 offset;           // middle of the trimmed picture against the full one's, y up
    Size size;             // full size in points
    std::string name;
};

// Textures by file name. A missing or unreadable file gives null and one log line for each name.
class TextureCache {
public:
    static Ref<Texture> load(const std::string& file);
    // Has another thread decode a picture, or that of a sheet, before it is loaded. False while that takes, or when
    // this frame has loaded enough of them: ask again in the next one. Who loads it at once needn't care.
    static constexpr std::size_t mostAhead = 4;  // at a time, as they take memory
    static bool decodeAhead(const std::string& file);
    static void waitForDecoding();   // the result is there in the next frame
    static double timeOfDecoding();  // that other threads have worked at it, in milliseconds
    // Small pictures that are loaded while one of these lives lie only with each other on the GPU: they are drawn
    // together, and leave together.
    struct Together {
        Together();
        ~Together();
        Together(const Together&) = delete;

    private:
        const bool _before;
    };
    static void remove(const std::string& file);
    static void removeUnused();
    static void clear();  // whoever shows a picture keeps it
    static void logContent();
    static std::size_t count();
};

// Frames by name, from sprite sheets. A frame that was removed comes back when somebody asks for it.
class FrameCache {
public:
    // Stays until it is removed. All others go with the unused textures, unless somebody holds them.
    static void addSheet(const std::string& file);  // again: no effect
    static void addSheet(const std::string& file, const std::string& textureFile);
    // Stays for as long as somebody keeps the result. Without it the sheet is there for now.
    static Ref<Object> holdSheet(const std::string& file);
    static void removeSheet(const std::string& file);
    static void removeFrame(const std::string& name);
    static Ref<SpriteFrame> find(const std::string& name);
    // The same where the name may still be unknown, as it stands in this sheet.
    static Ref<SpriteFrame> find(const std::string& name, const std::string& sheet);
    static bool has(const std::string& name);  // without a log line when not
    // A sheet's frames in byte order of their names, the order of an animation.
    static std::vector<std::string> namesOf(const std::string& file);
    static std::vector<Ref<SpriteFrame>> framesOf(const std::string& file);
    static void clear();
    // After files have changed: each sheet is read again when somebody asks for one of its frames.
    static void forgetSheets();

    // What a sheet's property list says of a texture; names without a place in it go to the second list.
    static std::vector<Ref<SpriteFrame>> readFrames(const Plist& sheet, const Ref<Texture>& texture,
                                                    std::vector<std::string>& misplaced);

private:
    class Hold;
    static void load(const std::string& file, const std::string& textureFile);
};

}  // namespace engine
