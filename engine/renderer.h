// Collects what nodes draw and sends it to the graphics card in few calls. Everything is a quad whose
// corners have already been placed; a triangle is a quad with two corners in one place.
#pragma once

#include "engine/geometry.h"
#include "engine/shader.h"
#include "engine/sprite.h"
#include "engine/surroundings.h"
#include "engine/texture.h"
#include "engine/transform.h"

#include <cstddef>
#include <optional>
#include <span>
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
    // One quad, in the node's own points. `texels` is the part of the texture, counted from its first row;
    // an area of negative width or height mirrors it.
    void quad(const Look& look, const Transform& toWorld, const Rect& area, const Rect& texels, Color4 ink);
    void fill(const Transform& toWorld, const Rect& area, Color3 color, int opacity);

    // Nothing is drawn outside this rectangle, nor outside those pushed before it, until it is popped.
    void pushClip(const Rect& world);
    void popClip();

    // Pixels that one point takes where this is drawn.
    float density() const { return density_; }
    void setDensity(float pixelsPerPoint) { density_ = pixelsPerPoint; }

    // For a window of another shape than the page's: nodes tell what belongs together, until the page is finished.
    void beginPage(const Rect& page, Size window) { around_.emplace(page, window); }
    void finishPage();
    std::size_t thingCount() const { return around_ ? around_->thingCount() : 0; }
    void endDrawing() {
        if (around_) around_->endDrawing(vertices_);
    }
    void joinThings(std::size_t first, const Transform& toWorld, Size node) {
        if (around_) around_->joinThings(first, toWorld.box(node));
    }

    // Draws all that was collected onto the bound picture or the window, which shows `size` points.
    void flush(Size size, int pixelWidth, int pixelHeight);
    void forget();
    // Stands for what `flush` would show: while it stays the same, so does the picture.
    std::size_t fingerprint(Size size) const;
    bool isEmpty() const { return batches_.empty(); }

private:
    struct Batch {
        Look look;
        Ref<Texture> texture;  // keep alive what was drawn, should its node go before the flush
        Ref<Shader> shader;
        Rect clip;
        float layer;
        std::size_t first, count;  // quads
    };
    std::span<const Vertex> cornersOf(const Batch& batch) const {
        return std::span(vertices_).subspan(batch.first * 4, batch.count * 4);
    }

    std::vector<Vertex> vertices_;
    std::vector<Batch> batches_;
    std::vector<Rect> clips_;
    std::optional<Surroundings> around_;
    float layer_ = 0, density_ = 1;
};

// Textures and vertices carry premultiplied colours, images and games straight ones.
constexpr Color4 premultiplied(Color4 c) {
    auto part = [&](int v) { return (v * c.a + 127) / 255; };
    return {part(c.r), part(c.g), part(c.b), c.a};
}
constexpr Color4 straight(Color4 c) {
    if (c.a == 0) return c;
    auto part = [&](int v) { return std::min(255, (v * 255 + c.a / 2) / c.a); };
    return {part(c.r), part(c.g), part(c.b), c.a};
}

}  // namespace engine
