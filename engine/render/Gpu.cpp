/*
 * Draws batches of quads with OpenGL ES 2, using one of three programs according to what a batch
 * does to colours. The first aim() builds programs and buffers through prepare(); each aim() sets
 * the target that use() and scissor() calculate with, so it comes before draw(). draw() uploads
 * the quads in one go, then walks the batches and changes only the state that differs from the
 * batch before. The quads must lie in batch order, with first and count as Batches::sorted()
 * leaves them.
 */
#include "engine/render/Gpu.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <utility>

#include "engine/base/Log.h"

namespace engine {

namespace {

// The values are the locations that link() binds, prepare() enables and pointTo() fills.
enum Attribute : GLuint { place, texturePlace, color, grey };

constexpr const char* vertexShader = R"(
attribute vec2 place;
attribute vec2 texturePlace;
attribute vec4 color;
uniform vec4 toClip;
varying highp vec2 where;
#ifdef TINT
varying lowp vec4 tint;
#endif
#ifdef GREY
attribute vec3 grey;
varying lowp vec3 brightness;
#endif
void main() {
    gl_Position = vec4(place * toClip.xy + toClip.zw, 0.0, 1.0);
    where = texturePlace;
#ifdef TINT
    tint = color;
#endif
#ifdef GREY
    brightness = grey;
#endif
})";

// Brightness is taken from the picture's pixel before tinting and added after it, with alpha left
// alone. Pure red with full brightness adds 0.299 to red, green and blue alike.
constexpr const char* fragmentShader = R"(
precision mediump float;
#ifdef GL_FRAGMENT_PRECISION_HIGH
#define FINEST highp  // half a float can't tell a large page's pixels apart
#else
#define FINEST mediump
#endif
uniform sampler2D picture;
varying FINEST vec2 where;
#ifdef TINT
varying lowp vec4 tint;
#endif
#ifdef GREY
varying lowp vec3 brightness;
#endif
void main() {
    lowp vec4 pixel = texture2D(picture, where);
    gl_FragColor = pixel;
#ifdef TINT
    gl_FragColor *= tint;
#endif
#ifdef GREY
    gl_FragColor += vec4(dot(pixel.rgb, vec3(0.299, 0.587, 0.114)) * brightness, 0.0);
#endif
})";

GLuint compile(GLenum kind, const char* options, const char* text) {
    const GLuint shader = glCreateShader(kind);
    // GL reads the texts one after the other, so the defines in options come before the shader's
    // own lines.
    const char* texts[] = {options, text};
    glShaderSource(shader, 2, texts, nullptr);
    glCompileShader(shader);
    GLint fine = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char why[1000] = "";
    glGetShaderInfoLog(shader, sizeof(why), nullptr, why);
    log("shader doesn't compile: %s", why);
    glDeleteShader(shader);
    return 0;
}

GLuint link(const char* options) {
    const GLuint vertex = compile(GL_VERTEX_SHADER, options, vertexShader);
    const GLuint fragment = compile(GL_FRAGMENT_SHADER, options, fragmentShader);
    if (!vertex || !fragment) return 0;
    const GLuint program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    // Takes effect only when done before linking. Equal locations in all programs let the pointers
    // stand when the program changes. A name that a program lacks, such as grey without GREY, does
    // no harm.
    glBindAttribLocation(program, place, "place");
    glBindAttribLocation(program, texturePlace, "texturePlace");
    glBindAttribLocation(program, color, "color");
    glBindAttribLocation(program, grey, "grey");
    glLinkProgram(program);
    // A shader still attached is only marked here and goes when its program does.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint fine = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (fine) return program;
    log("shaders don't link");
    return 0;
}

}  // namespace

bool Gpu::prepare() {
    if (_programs[0].handle) return true;
    if (_failed) return false;
    // Set ahead of the work, so a failure isn't tried again at every call. After success the first
    // program's handle answers instead.
    _failed = true;
    std::array<Program, 3> programs;
    // In the order of Colors, which draw() uses as the index.
    constexpr const char* options[] = {"", "#define TINT\n", "#define TINT\n#define GREY\n"};
    for (std::size_t i = 0; i < programs.size(); ++i) {
        const GLuint handle = link(options[i]);
        if (!handle) return false;
        programs[i] = {handle, glGetUniformLocation(handle, "toClip")};
    }

    std::vector<std::uint16_t> indices;
    indices.reserve(quadsPerCall * 6);
    // Two triangles for each quad; the second quad gives 4, 5, 6, 6, 5, 7. With indices of 16
    // bits, quadsPerCall * 4 can't go beyond 65536.
    for (std::size_t quad = 0; quad < quadsPerCall; ++quad)
        for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
    glGenBuffers(1, &_indices);
    // Stays bound: draw() relies on it without binding it again.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
    glGenBuffers(static_cast<GLsizei>(_buffers.size()), _buffers.data());
    for (const GLuint attribute : {place, texturePlace, color, grey}) glEnableVertexAttribArray(attribute);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_DITHER);
    glEnable(GL_BLEND);
    _programs = programs;
    return true;
}

void Gpu::aim(const Target& target) {
    if (!prepare()) return;
    _target = target;
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(static_cast<GLint>(target.viewport.x), static_cast<GLint>(target.viewport.y),
               static_cast<GLsizei>(target.viewport.width), static_cast<GLsizei>(target.viewport.height));
}

void Gpu::use(const Program& program) {
    glUseProgram(program.handle);
    // Takes world points to -1..1: in an area 800 wide x is 0.0025, and 800 * 0.0025 - 1 = 1. When
    // flipped, y = 0 lands on 1 instead of -1.
    const float x = 2 / _target.area.width, y = 2 / _target.area.height;
    glUniform4f(program.toClip, x, _target.flipped ? -y : y, -1, _target.flipped ? 1 : -1);
}

void Gpu::clear(Color4 color) {
    const float alpha = static_cast<float>(color.a) / 255;
    // Multiplied by alpha, as the blend factors expect of colours: white with alpha 128 clears to
    // about 0.5 in all four parts.
    glClearColor(static_cast<float>(color.r) / 255 * alpha, static_cast<float>(color.g) / 255 * alpha,
                 static_cast<float>(color.b) / 255 * alpha, alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Gpu::scissor(const Rect& world) {
    const Rect& view = _target.viewport;
    const float x = view.width / _target.area.width, y = view.height / _target.area.height;
    // Pixels whose middle lies inside, as for a cut rectangle.
    const auto left = std::lround(view.x + world.x * x), right = std::lround(view.x + world.right() * x);
    auto bottom = std::lround(view.y + world.y * y), top = std::lround(view.y + world.top() * y);
    if (_target.flipped) {
        const auto height = std::lround(view.height);
        // The new top is worked out from the old bottom before bottom changes. In a height of 600,
        // 100 to 250 becomes 350 to 500.
        bottom = height - std::exchange(top, height - bottom);
    }
    // A negative size would be a GL error, and the call would be ignored.
    glScissor(static_cast<GLint>(left), static_cast<GLint>(bottom), static_cast<GLsizei>(std::max(0L, right - left)),
              static_cast<GLsizei>(std::max(0L, top - bottom)));
}

// With a buffer bound, GL takes these pointers as byte offsets into it, and they stay tied to that
// buffer. So draw() binds its buffer first.
void Gpu::pointTo(std::size_t firstQuad) {
    const auto at = [&](std::size_t member) {
        return reinterpret_cast<const void*>(firstQuad * sizeof(VertexQuad) + member);
    };
    constexpr GLsizei stride = sizeof(Vertex);
    glVertexAttribPointer(place, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(Vertex, x)));
    glVertexAttribPointer(texturePlace, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(Vertex, u)));
    glVertexAttribPointer(color, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(Vertex, color)));
    glVertexAttribPointer(grey, 3, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(Vertex, grey)));
}

void Gpu::draw(const std::vector<VertexQuad>& quads, const std::vector<Batch>& batches,
               const std::vector<Rect>& clips) {
    if (!_programs[0].handle || quads.empty()) return;
    // Takes the buffers in turn, since writing to one that the GPU still reads can make the
    // program wait.
    _turn = (_turn + 1) % _buffers.size();
    glBindBuffer(GL_ARRAY_BUFFER, _buffers[_turn]);
    const std::size_t bytes = quads.size() * sizeof(VertexQuad);
    if (bytes > _capacities[_turn]) {
        // Half as much again, and at least 65536 bytes, so slow growth doesn't need new storage
        // each time.
        _capacities[_turn] = std::max<std::size_t>(bytes + bytes / 2, 1 << 16);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_capacities[_turn]), nullptr, GL_STREAM_DRAW);
    }
    glBufferSubData(GL_ARRAY_BUFFER, 0, static_cast<GLsizeiptr>(bytes), quads.data());

    std::size_t base = 0;
    pointTo(base);
    BatchKey now;
    // Matches none of the factors in Blend, so the first batch sets its own.
    now.blend = {0xFFFF, 0xFFFF};
    const Program* program = nullptr;
    bool blends = true;
    for (const Batch& batch : batches) {
        // Mixing with what lies below costs a good part of drawing, also where nothing of it is left.
        if (blends == batch.solid) (blends = !batch.solid) ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
        const Program& wanted = _programs[static_cast<std::size_t>(batch.colors)];
        // program starts as null in each draw(), so toClip is set anew even if only the target has
        // changed.
        if (&wanted != program) use(*(program = &wanted));
        if (batch.key.texture != now.texture) glBindTexture(GL_TEXTURE_2D, batch.key.texture);
        if (batch.key.blend != now.blend) glBlendFunc(batch.key.blend.source, batch.key.blend.destination);
        if (batch.key.clip != now.clip) {
            if (now.clip < 0) glEnable(GL_SCISSOR_TEST);
            if (batch.key.clip < 0)
                glDisable(GL_SCISSOR_TEST);
            else
                scissor(clips[static_cast<std::size_t>(batch.key.clip)]);
        }
        now = batch.key;
        for (std::size_t done = 0; done < batch.count;) {
            const std::size_t first = batch.first + done;
            // Indices reach quadsPerCall quads from base. If that were 1000, a batch of 250 from
            // 900 on would draw 100, move the pointers to 1000 and draw the other 150.
            if (first - base >= quadsPerCall) pointTo(base = first);
            const std::size_t count = std::min(batch.count - done, quadsPerCall - (first - base));
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_SHORT,
                           reinterpret_cast<const void*>((first - base) * 6 * sizeof(std::uint16_t)));
            done += count;
        }
    }
    // The next draw() starts out assuming no scissor test and blending on; glClear, too, would
    // keep to a scissor left on.
    if (now.clip >= 0) glDisable(GL_SCISSOR_TEST);
    if (!blends) glEnable(GL_BLEND);
}

GLuint Gpu::framebufferFor(GLuint texture) {
    // One framebuffer serves all textures: each call attaches another and leaves it bound, so a
    // handle from an earlier call now draws into the newest texture.
    if (!_framebuffer) glGenFramebuffers(1, &_framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    return _framebuffer;
}

}  // namespace engine
