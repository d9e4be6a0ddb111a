/*
 * Turns fragment sources into GL programs that all share one vertex shader. Creating a Shader only
 * stores its text; the first `program` call compiles and links it. The callback left with
 * `onGraphicsCard` marks it as uncompiled, so that the next call builds it anew from the kept
 * source.
 */
#include "engine/shader.h"

#include "engine/files.h"
#include "engine/system.h"
#include "engine/window.h"

#include <GLES2/gl2.h>

#include <map>

namespace engine {

namespace {

constexpr const char* VertexSource = R"(
attribute vec2 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
uniform vec2 u_scale;
varying vec2 v_texCoord;
varying vec4 v_color;
void main() {
    gl_Position = vec4(a_position * u_scale - 1.0, 0.0, 1.0);
    v_texCoord = a_texCoord;
    v_color = a_color;
}
)";
// The `#line` numbers the shader's own lines afresh, so messages don't count these declarations.
constexpr const char* FragmentStart = R"(
precision mediump float;
varying vec2 v_texCoord;
varying vec4 v_color;
uniform sampler2D u_texture;
#line 1
)";

bool attach(GLuint program, GLenum kind, const char* start, const char* source) {
    GLuint shader = glCreateShader(kind);
    const char* parts[] = {start, source};
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    // Only marks it for deletion: being attached, it lives on until the program goes, and its
    // status can still be read.
    glDeleteShader(shader);
    GLint fine;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        char text[1024] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        log(std::string("shader doesn't compile: ") + text);
    }
    return fine;
}

}  // namespace

Shader* Shader::fromFile(std::string_view path) {
    auto source = files().read(path);
    if (!source) {
        log("no shader: " + std::string(path));
        return nullptr;
    }
    // Compiling takes milliseconds, and a page may ask for the same one for each of its things.
    static auto& bySource = *new std::map<std::string, Ref<Shader>>;
    // Keyed by text, not path, so files of equal content share one shader. The key is a copy,
    // which lets the next line move the source away. Entries are kept for good.
    Ref<Shader>& shader = bySource[*source];
    if (!shader) shader = fromSource(std::move(*source));
    return shader;
}

Shader* Shader::fromSource(std::string source) {
    return makeWith(new (std::nothrow) Shader, [&](Shader& shader) {
        shader.source_ = std::move(source);
        return true;
    });
}

Shader::~Shader() {
    // The callback holds `this` and mustn't outlive it.
    onGraphicsCard().erase(this);
    if (program_ && hasGraphics()) glDeleteProgram(program_);
}

unsigned Shader::program() {
    if (compiled_) return program_;
    // Set before the outcome is known, so that a broken shader isn't compiled again for each
    // batch.
    compiled_ = true;
    onGraphicsCard()[this] = {.lose = [this] {
        program_ = 0;
        compiled_ = false;
    }};
    GLuint program = glCreateProgram();
    bool fine = attach(program, GL_VERTEX_SHADER, "", VertexSource) &&
                attach(program, GL_FRAGMENT_SHADER, FragmentStart, source_.c_str());
    if (fine) {
        // Takes effect only at linking, so it has to come before.
        glBindAttribLocation(program, 0, "a_position");
        glBindAttribLocation(program, 1, "a_texCoord");
        glBindAttribLocation(program, 2, "a_color");
        glLinkProgram(program);
        GLint linked;
        glGetProgramiv(program, GL_LINK_STATUS, &linked);
        fine = linked;
        if (!fine) log("shader doesn't link");
    }
    if (fine)
        program_ = program;
    else
        glDeleteProgram(program);
    return program_;
}

}  // namespace engine
