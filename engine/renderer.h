// Collects what nodes draw and sends it to the graphics card in few calls. Everything is a quad whose
// corners have already been placed; a triangle is a quad with two corners in one place.
#pragma once

#include "engine/geometry.h"
#include "engine/shader.h"
#include "engine/sprite.h"
#include "engine/texture.h"
#include "engine/transform.h"

#include <cstddef>
#include <vector>

namespace engine {

// What a quad is drawn with. Without a texture it is plain colour.
struct Look {
    Texture* texture = nullptr;
    Blend blend;
    Shader* shader = nullptr;
    bool operator==(const Look&) const = default;
};

struct Vertex {
    Point at;
    Point texel;   // (0, 0) is the texture's first row and column, (1, 1) its last
    Color4 color;  // premultiplied
};

class Renderer {
public:
    // What is drawn from now on lies on this layer: the lower layer first, and within a layer in the
    // order of drawing. Nodes set it to their global z.
    void setLayer(float globalZ) { layer_ = globalZ; }

    // Room for `count` quads, to be filled at once: lower left, lower right, upper left, upper right.
    Vertex* quads(const Look& look, std::size_t count = 1);
    // A rectangle of one colour, in the node's own points.
    void fill(const Transform& toWorld, Rect area, Color3 color, int opacity);

    // Nothing is drawn outside this rectangle, nor outside those pushed before it, until it is popped.
    void pushClip(const Rect& world);
    void popClip();

    // Pixels that one point takes on the canvas.
    float density() const { return density_; }

private:
    friend class Stage;
    friend class RenderTarget;
    struct Batch {
        Look look;
        Ref<Texture> texture;  // keep alive what was drawn, should its node go before the flush
        Ref<Shader> shader;
        Rect clip;
        float layer;
        std::size_t first, count;  // quads
    };
    // Draws all that was collected onto the bound canvas, `size` points large.
    void flush(Size size, int pixelWidth, int pixelHeight);

    std::vector<Vertex> vertices_;
    std::vector<Batch> batches_;
    std::vector<Rect> clips_;
    float layer_ = 0, density_ = 1;
    bool layered_ = false;
};

// Premultiplies a colour as vertices carry it.
constexpr Color4 premultiplied(Color4 c) {
    auto part = [&](int v) { return (v * c.a + 127) / 255; };
    return {part(c.r), part(c.g), part(c.b), c.a};
}

}  // namespace engine
