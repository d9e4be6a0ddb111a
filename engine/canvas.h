// A picture on the graphics card that can be drawn on: what stands behind render targets and pictures of
// the screen.
#pragma once

#include "engine/renderer.h"

namespace engine {

class Canvas {
public:
    Canvas(int pixelWidth, int pixelHeight, Size points);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    Texture* texture() const { return texture_; }
    void clear(Color4F color);
    // What is drawn here reaches the picture with `flush`.
    Renderer& renderer() { return renderer_; }
    void flush();
    // Straight alpha; rows count from the bottom. Transparent without a graphics card.
    Color4 pixel(int x, int y);

private:
    bool bind();
    void finish();
    Ref<Texture> texture_;
    Renderer renderer_;
    unsigned framebuffer_ = 0;
};

}  // namespace engine
