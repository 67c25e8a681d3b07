/*
 * Draws a background and spriteCount sprites with plain OpenGL calls and times them. Textures,
 * corners and state are prepared once; the measured part then uploads the corners, draws the
 * background's six, changes the texture and draws the rest. It needs a current context and doesn't
 * restore the state it sets.
 */
#include "BareLoop.h"

#include <GLES2/gl2.h>

#include "Scenes.h"

namespace {

// Four floats without gaps, read by the shader as a single vec4: the position in xy, the place in
// the picture in zw.
struct Corner {
    float x, y, u, v;
};

// There are no smaller levels of the picture, so the filter mustn't ask for them. Clamping is
// needed because OpenGL ES 2 can't repeat sizes like 1136 by 640.
GLuint makeTexture(const engine::Image& image) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    for (const GLenum name : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, name, GL_LINEAR);
    for (const GLenum name : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, name, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
    return texture;
}

// The vertex shader maps 0 to 1136 and 0 to 640 onto -1 to 1: x = 852 gives 852 / 568 - 1 = 0.5.
void useProgram() {
    const char* texts[] = {
        "attribute vec4 corner; varying mediump vec2 at;"
        "void main() { gl_Position = vec4(corner.xy / vec2(568.0, 320.0) - 1.0, 0.0, 1.0); at = corner.zw; }",
        "precision mediump float; uniform sampler2D picture; varying vec2 at;"
        "void main() { gl_FragColor = texture2D(picture, at); }"};
    const GLuint program = glCreateProgram();
    for (int i = 0; i < 2; ++i) {
        const GLuint shader = glCreateShader(i == 0 ? GL_VERTEX_SHADER : GL_FRAGMENT_SHADER);
        glShaderSource(shader, 1, &texts[i], nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    }
    // Only counts for a link that follows it.
    glBindAttribLocation(program, 0, "corner");
    glLinkProgram(program);
    glUseProgram(program);
}

// Two triangles share a diagonal, so two corners are repeated. A picture's rows start at its top,
// hence part.y belongs to the upper corners.
void addQuad(std::vector<Corner>& corners, engine::Rect place, engine::Rect part) {
    const Corner lowerLeft{place.x, place.y, part.x, part.top()},
        lowerRight{place.right(), place.y, part.right(), part.top()};
    const Corner upperLeft{place.x, place.top(), part.x, part.y},
        upperRight{place.right(), place.top(), part.right(), part.y};
    corners.insert(corners.end(), {lowerLeft, lowerRight, upperLeft, upperLeft, lowerRight, upperRight});
}

}  // namespace

Cost bareLoop() {
    const GLuint background = makeTexture(backgroundImage());
    const engine::Image image = sheetImage();
    const GLuint sheet = makeTexture(image);
    std::vector<Corner> corners;
    addQuad(corners, {0, 0, 1136, 640}, {0, 0, 1, 1});
    for (int i = 0; i < spriteCount; ++i) {
        const engine::Vec2 middle = spritePlace(i);
        const engine::Rect pixels = spritePixels(i);
        // Turns pixels into parts of the picture; one scale does for both directions because the
        // sheet is square.
        const float scale = 1 / static_cast<float>(image.width);
        addQuad(corners, {middle.x - spriteSide / 2, middle.y - spriteSide / 2, spriteSide, spriteSide},
                {pixels.x * scale, pixels.y * scale, pixels.width * scale, pixels.height * scale});
    }
    GLuint buffer = 0;
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    for (GLuint i = 1; i < 4; ++i) glDisableVertexAttribArray(i);
    glEnableVertexAttribArray(0);
    glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Corner), nullptr);
    useProgram();
    glEnable(GL_BLEND);
    // The sheet's colors are already multiplied by their alpha, so the source is taken whole.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    const auto bytes = static_cast<GLsizeiptr>(corners.size() * sizeof(Corner));
    return measure(60, [&] {
        // Uploading is part of each measured run, and glFinish below makes the clock include the
        // drawing itself.
        glBufferData(GL_ARRAY_BUFFER, bytes, corners.data(), GL_STREAM_DRAW);
        glClear(GL_COLOR_BUFFER_BIT);
        glBindTexture(GL_TEXTURE_2D, background);
        glDrawArrays(GL_TRIANGLES, 0, 6);
        glBindTexture(GL_TEXTURE_2D, sheet);
        glDrawArrays(GL_TRIANGLES, 6, spriteCount * 6);
        glFinish();
    });
}
