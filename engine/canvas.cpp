/*
 * Lets a renderer draw into a texture by way of a framebuffer, which is made when it is first
 * needed. Drawing collects in the renderer until `flush` binds the framebuffer, draws and unbinds
 * it; reading a pixel flushes first.
 */
#include "engine/canvas.h"

#include "engine/window.h"

#include <GLES2/gl2.h>

namespace engine {

Canvas::Canvas(int pixelWidth, int pixelHeight, Size points)
    : texture_(Texture::fromPremultiplied(pixelWidth, pixelHeight, {}, points)) {
    texture_->bottomUp_ = true;
    // Pixels per point: 200 pixels for a width of 100 points give 2.
    renderer_.setDensity(float(pixelWidth) / points.width);
}

Canvas::~Canvas() {
    // The entry's function holds `this`, so it must go before the canvas does.
    onGraphicsCard().erase(this);
    if (framebuffer_ && hasGraphics()) glDeleteFramebuffers(1, &framebuffer_);
}

bool Canvas::bind() {
    if (!demandGraphics()) return false;
    bool isNew = !framebuffer_;
    if (isNew) glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    if (isNew) {
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_->uploaded(), 0);
        // A lost context takes the framebuffer with it. Zero makes the next `bind` create another.
        onGraphicsCard()[this] = {.lose = [this] { framebuffer_ = 0; }};
    }
    return true;
}

// Drawing on it outdates what was kept of the picture.
void Canvas::finish() {
    texture_->pending_ = std::vector<std::uint8_t>();
    texture_->change();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void Canvas::clear(Color4F color) {
    // Whatever hasn't been flushed would be covered by the clearing anyway.
    renderer_.forget();
    if (!bind()) return;
    auto part = [](int value) { return float(value) / 255; };
    Color4 c = premultiplied(color.bytes());
    glClearColor(part(c.r), part(c.g), part(c.b), part(c.a));
    glClear(GL_COLOR_BUFFER_BIT);
    finish();
}

void Canvas::flush() {
    if (renderer_.isEmpty()) return;
    if (!bind()) return renderer_.forget();
    renderer_.flush(texture_->size(), texture_->pixelWidth(), texture_->pixelHeight());
    finish();
}

Color4 Canvas::pixel(int x, int y) {
    flush();
    // `bind` is tested last, so a point outside leaves no framebuffer bound.
    if (x < 0 || y < 0 || x >= texture_->pixelWidth() || y >= texture_->pixelHeight() || !bind()) return {};
    std::uint8_t c[4];
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, c);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return straight({c[0], c[1], c[2], c[3]});
}

}  // namespace engine
