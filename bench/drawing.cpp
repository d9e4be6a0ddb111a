// What a frame and a step cost. A drawn frame of moving sprites is set against the same quads sent to
// OpenGL by hand, both measured in turn, so that other load on the machine hits them alike.
#include "engine/engine.h"
#include "engine/renderer.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <array>
#include <chrono>

using namespace engine;

namespace {

constexpr Size Frame{1366, 768};
constexpr int Side = 38;  // pixels of a sprite, 16 points

// Depends on nothing but its arguments, so both ways of drawing get the same places. Sprite 20 in
// frame 3 is at 746 % 560 = 186 and 1063 % 310 = 133. Each frame moves a sprite by 2 and 1 points
// until it wraps round.
Point placeOf(int sprite, int frame) {
    return {float((sprite * 37 + frame * 2) % 560), float((sprite * 53 + frame) % 310)};
}

Image* picture() {
    Image* image = Image::create(Side, Side);
    // Each fourth byte is the alpha, 255 for an opaque picture. The others wrap at 256: byte 52
    // becomes 260 - 256 = 4.
    for (int i = 0; i < Side * Side * 4; ++i) image->data()[i] = std::uint8_t(i % 4 == 3 ? 255 : i * 5);
    return image;
}

// The least that draws moving quads: one texture, one buffer filled anew, one call.
class ByHand {
public:
    // Four corners a sprite. The indices are 16 bits wide, so at most 16384 sprites fit; the 5000
    // used below need 20000 corners.
    explicit ByHand(int sprites) : corners_(std::size_t(sprites) * 4) {
        program_ = glCreateProgram();
        attach(GL_VERTEX_SHADER,
               "attribute vec2 at; attribute vec2 texel; attribute vec4 ink; varying vec2 t; varying vec4 c;"
               "void main() { gl_Position = vec4(at, 0.0, 1.0); t = texel; c = ink; }");
        attach(GL_FRAGMENT_SHADER,
               "precision mediump float; varying vec2 t; varying vec4 c; uniform sampler2D image;"
               "void main() { gl_FragColor = c * texture2D(image, t); }");
        // Must come before linking, which is when the locations take effect. `draw` relies on 0, 1
        // and 2 for place, texel and ink.
        for (GLuint i = 0; i < 3; ++i) glBindAttribLocation(program_, i, std::array{"at", "texel", "ink"}[i]);
        glLinkProgram(program_);

        glGenTextures(1, &texture_);
        glBindTexture(GL_TEXTURE_2D, texture_);
        // The default filter wants mipmaps, and there are none here. OpenGL ES 2 also demands
        // clamping for a side such as 38 that is no power of two. Without these settings the
        // texture would be sampled as black.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, Side, Side, 0, GL_RGBA, GL_UNSIGNED_BYTE, picture()->data());

        std::vector<GLushort> indices;
        // Two triangles a sprite, which share the corners 1 and 2. The second sprite gets 4, 5, 6
        // and 6, 5, 7. The indices never change, so they are sent only once.
        for (int i = 0; i < sprites * 4; i += 4)
            for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(GLushort(i + corner));
        glGenBuffers(2, buffers_);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
    }
    ~ByHand() {
        glDeleteProgram(program_);
        glDeleteTextures(1, &texture_);
        glDeleteBuffers(2, buffers_);
    }

    // Computes all corners on the processor and sends them in one call. Sets the whole OpenGL
    // state it needs each time, since the engine draws in between and may leave other bindings.
    void draw(int frame) {
        Size size = stage().visibleSize();
        // 2.4 pixels make a point, and the screen is 2 units wide and high in OpenGL's
        // coordinates. So 0 points lands at -1 and the full width at 1.
        float width = Side / 2.4f * 2 / size.width, height = Side / 2.4f * 2 / size.height;
        Corner* to = corners_.data();
        // The order of the corners, lower left, lower right, upper left, upper right, must match
        // the indices. Texel row 0 goes to the upper edge, so that the picture's first row is on
        // top.
        for (int sprite = 0, count = int(corners_.size() / 4); sprite < count; ++sprite) {
            Point at = placeOf(sprite, frame);
            float x = at.x * 2 / size.width - 1, y = at.y * 2 / size.height - 1;
            *to++ = {x, y, 0, 1, 0xFFFFFFFF};
            *to++ = {x + width, y, 1, 1, 0xFFFFFFFF};
            *to++ = {x, y + height, 0, 0, 0xFFFFFFFF};
            *to++ = {x + width, y + height, 1, 0, 0xFFFFFFFF};
        }
        glViewport(0, 0, int(Frame.width), int(Frame.height));
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(program_);
        glBindTexture(GL_TEXTURE_2D, texture_);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
        // Gives the buffer new contents as a whole, so the driver needn't wait for a drawing that
        // still reads the old ones.
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners_.size() * sizeof(Corner)), corners_.data(), GL_STREAM_DRAW);
        for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
        // The pointers refer to the buffer bound at this moment, and the last argument is an
        // offset in bytes into a `Corner`.
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), reinterpret_cast<void*>(8));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner), reinterpret_cast<void*>(16));
        glDrawElements(GL_TRIANGLES, GLsizei(corners_.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    }

private:
    // The offsets 0, 8 and 16 in `draw` depend on this order: two floats of place, two of texel,
    // then four bytes of ink, 20 bytes in all.
    struct Corner {
        float x, y, u, v;
        std::uint32_t ink;
    };
    void attach(GLenum kind, const char* source) {
        GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(program_, shader);
        // Only marks the shader; it lives on as long as it is attached to the program.
        glDeleteShader(shader);
    }
    std::vector<Corner> corners_;
    GLuint program_ = 0, texture_ = 0, buffers_[2]{};
};

// Reorders `times`, which must not be empty. For 300 times it takes the 151st smallest, so a few
// disturbed frames hardly count.
double median(std::vector<double>& times) {
    std::nth_element(times.begin(), times.begin() + long(times.size() / 2), times.end());
    return times[times.size() / 2];
}

void drawnFrame(benchmark::State& state) {
    int count = int(state.range(0));
    stage().reset();
    if (!stage().openWindow({"", Frame, false})) return state.SkipWithError("no graphics");
    Ref<Scene> scene = Scene::create();
    Ref<Texture> texture = Texture::fromImage(picture());
    std::vector<Sprite*> sprites;
    for (int i = 0; i < count; ++i) {
        sprites.push_back(Sprite::create(texture));
        // With the anchor at the lower left corner, a position means the same as in
        // `ByHand::draw`.
        sprites.back()->setAnchor(0, 0);
        scene->add(sprites.back());
    }
    stage().replaceScene(scene);
    stage().step();

    ByHand byHand(count);
    std::vector<double> engineTimes, handTimes;
    int frame = 0;
    auto measure = [](auto&& draw) {
        auto start = std::chrono::steady_clock::now();
        draw();
        // Waits until the drawing is done. Otherwise only the sending of commands would be timed,
        // and the rest would land in the other way's time.
        glFinish();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    for (auto _ : state) {
        ++frame;
        engineTimes.push_back(measure([&] {
            // Moving the sprites is timed too, since `ByHand::draw` also computes its places
            // within the measured time.
            for (int i = 0; i < count; ++i) sprites[std::size_t(i)]->setPosition(placeOf(i, frame));
            stage().draw();
        }));
        handTimes.push_back(measure([&] {
            byHand.draw(frame);
            SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow());
        }));
        // The benchmark's own time is that of the engine alone; the time by hand shows only in the
        // counters.
        state.SetIterationTime(engineTimes.back());
    }
    double engine = median(engineTimes), hand = median(handTimes);
    state.counters["engine_ms"] = engine * 1000;
    state.counters["by_hand_ms"] = hand * 1000;
    // 3 ms against 2.5 ms gives 1.2, which is within the target.
    state.counters["ratio"] = engine / hand;
    state.SetLabel("target: ratio at most 1.25");
    scene = nullptr;
    stage().reset();
}
BENCHMARK(drawnFrame)->Arg(1000)->Arg(5000)->Iterations(300)->UseManualTime()->Unit(benchmark::kMillisecond);

void stepOfNodesInSequences(benchmark::State& state) {
    stage().reset();
    Ref<Scene> scene = Scene::create();
    for (int i = 0; i < 1000; ++i) {
        Node* node = Node::create();
        // One round takes 1.1 seconds and ends where it began: the moves cancel out and the
        // opacity is back at 255. So the nodes never drift, however many steps are measured.
        node->run(forever(sequence(moveBy(0.3f, {10, 5}), wait(0.1f), fadeTo(0.2f, 100), moveBy(0.3f, {-10, -5}),
                                   fadeTo(0.2f, 255), call([] {}))));
        scene->add(node);
    }
    stage().replaceScene(scene);
    // Keeps the first step after the change of scene out of the measurement.
    stage().step();
    for (auto _ : state) stage().step();
    state.SetLabel("target: below 0.5 ms");
    scene = nullptr;
    stage().reset();
}
BENCHMARK(stepOfNodesInSequences)->Iterations(2000)->Unit(benchmark::kMillisecond);

}  // namespace
