/*
 * Gathers drawings of nodes on a canvas of its own and shows the result through a child sprite.
 * Stamping only collects quads in the canvas's renderer. Showing the node, `texture` and `toImage`
 * flush them first, and `pixel` does so by way of `texture`.
 */
#include "engine/render_target.h"

#include "engine/canvas.h"
#include "engine/stage.h"

namespace engine {

RenderTarget* RenderTarget::create(int width, int height) {
    return make<RenderTarget>(width, height);
}

RenderTarget::RenderTarget(int width, int height) {
    // Sides below one point are raised to one, and pixels are rounded up: 0 by 5 points at a scale
    // of 1.5 become 2 by 8 pixels.
    Size size{float(std::max(width, 1)), float(std::max(height, 1))};
    Size pixels = size * stage().contentScale();
    canvas_ = std::make_unique<Canvas>(int(std::ceil(pixels.width)), int(std::ceil(pixels.height)), size);
    sprite_ = Sprite::create(canvas_->texture());
    sprite_->setFlippedY(true);
    add(sprite_);
    setOpacityCascades(true);
    setColorCascades(true);
}
RenderTarget::~RenderTarget() = default;

void RenderTarget::clear(Color4F color) {
    canvas_->clear(color);
}

// The graphics card hears of it when somebody looks: a finger can leave dozens of stamps between two frames.
void RenderTarget::stamp(Node* node) {
    if (node) node->visit(canvas_->renderer(), Transform{});
}

Texture* RenderTarget::texture() const {
    canvas_->flush();
    return canvas_->texture();
}

Image* RenderTarget::toImage() const {
    canvas_->flush();
    return canvas_->texture()->toImage();
}

Color4 RenderTarget::pixel(int x, int y) const {
    auto [width, height] = texture()->size();
    // The half aims at the middle of the point: x = 3 of 10 points on 20 pixels reads column 7.
    return canvas_->pixel(int((float(x) + 0.5f) / width * float(texture()->pixelWidth())),
                          int((float(y) + 0.5f) / height * float(texture()->pixelHeight())));
}

void RenderTarget::visit(Renderer& renderer, const Transform& parentToWorld) {
    if (!isVisible()) return;
    canvas_->flush();
    sprite_->visit(renderer, parentToWorld * toParent());
}

}  // namespace engine
