/*
 * Parses the input as a property list and uses it twice: as a particle system that flies on the
 * stage, and as a table of frames on a fixed texture. It traps when too many particles live or a
 * frame reaches beyond the texture.
 */
#include "engine/scene/Particles.h"

#include "engine/base/Plist.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

// Reads the input as a particle file and lets it fly, and as a sprite sheet.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    using namespace engine;
    const auto values = Plist::parse({reinterpret_cast<const char*>(bytes), size});
    if (!values) return 0;
    if (const auto particles = Particles::create(*values)) {
        auto scene = Scene::create();
        scene->add(particles);
        Stage::get().show(scene);
        for (const float seconds : {0.0f, 0.016f, 0.2f, 3.0f}) Stage::get().update(seconds);
        if (particles->liveCount() > 2000) __builtin_trap();
        Stage::get().reset();
    }

    static const auto texture = Texture::forDrawing(512, 512);
    std::vector<std::string> misplaced;
    for (const auto& frame : FrameCache::readFrames(*values, texture, misplaced)) {
        const Rect& rect = frame->rect;
        // A rotated frame lies on its side in the sheet: a rect of 30 by 10 covers 10 by 30 there.
        const float width = frame->rotated ? rect.height : rect.width,
                    height = frame->rotated ? rect.width : rect.height;
        // Asks whether the frame fits and negates that, so a nan, which fails every comparison,
        // traps too.
        if (!(rect.x >= 0 && rect.y >= 0 && rect.x + width <= 512 && rect.y + height <= 512)) __builtin_trap();
    }
    return 0;
}
