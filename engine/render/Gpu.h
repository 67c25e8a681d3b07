#pragma once

#include <GLES2/gl2.h>

#include "engine/render/Batches.h"

namespace engine {

// Hands sorted quads to OpenGL ES: the program, the buffers and the few states that batches differ in.
class Gpu {
public:
    struct Target {
        GLuint framebuffer = 0;
        Rect viewport;         // pixels from the lower left
        Size area;             // world points that fill it
        bool flipped = false;  // textures keep their top row first
        bool operator==(const Target&) const = default;
    };

    void aim(const Target& target);
    void clear(Color4 color);
    void draw(const std::vector<VertexQuad>& quads, const std::vector<Batch>& batches, const std::vector<Rect>& clips);
    GLuint framebufferFor(GLuint texture);

    void contextLost() { *this = Gpu(); }

private:
    static constexpr std::size_t quadsPerCall = 16384;  // what 16-bit indices reach

    struct Program {
        GLuint handle = 0;
        GLint toClip = -1;
    };
    bool prepare();
    void use(const Program& program);
    void scissor(const Rect& world);
    void pointTo(std::size_t firstQuad);

    std::array<Program, 3> _programs;  // by Colors
    GLuint _indices = 0;
    std::array<GLuint, 3> _buffers{};  // in turn, so that writing never waits for the last frame
    std::array<std::size_t, 3> _capacities{};
    std::size_t _turn = 0;
    GLuint _framebuffer = 0;  // for off-screen pictures
    Target _target;
    bool _failed = false;
};

}  // namespace engine
