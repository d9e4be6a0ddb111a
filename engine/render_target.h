// A canvas that keeps what was drawn on it. As a node it shows its picture centred on its position, and
// its node space counts from that centre; nodes added to it as children aren't drawn on the screen.
#pragma once

#include "engine/sprite.h"

#include <memory>

namespace engine {

class Canvas;

class RenderTarget : public Node {
public:
    static RenderTarget* create(int width, int height);  // points
    explicit RenderTarget(int width = 1, int height = 1);
    ~RenderTarget() override;

    void clear(Color4F color);
    // Draws a node by its own transform, its parent ignored, counting from the canvas's lower-left
    // corner. As it is now, so one node can be moved and drawn many times. Works for nodes off the tree.
    void stamp(Node* node);

    // Rows bottom-up: a sprite made from it is upside down until flipped. Outlives the canvas.
    Texture* texture() const;
    Sprite* sprite() const { return sprite_; }  // what it shows, for blend and opacity
    Image* toImage() const;                     // upright
    Color4 pixel(int x, int y) const;           // counted from the lower left, in points

protected:
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    Ref<Sprite> sprite_;
    std::unique_ptr<Canvas> canvas_;
};

}  // namespace engine
