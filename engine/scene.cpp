/*
 * Builds the window-sized nodes of a page. Scene and Layer read the stage's window size once, when
 * constructed, and set a central anchor that doesn't count. ColorLayer keeps its fill in the
 * node's own colour and opacity, so `draw` follows later changes to these and to the content size.
 */
#include "engine/scene.h"

#include "engine/renderer.h"
#include "engine/stage.h"

namespace engine {

Scene* Scene::create() {
    return make<Scene>();
}

Scene::Scene() {
    setAnchor(0.5f, 0.5f);
    setAnchorCounts(false);
    setContentSize(stage().windowSize());
}

Layer* Layer::create() {
    return make<Layer>();
}

Layer::Layer() {
    setAnchor(0.5f, 0.5f);
    setAnchorCounts(false);
    setContentSize(stage().windowSize());
}

// This and the empty hooks below let a derived class override just those it needs.
bool Layer::onTouchBegan(const Touch&) {
    return false;
}
void Layer::onTouchMoved(const Touch&) {}
void Layer::onTouchEnded(const Touch&) {}
void Layer::onTouchCancelled(const Touch&) {}
void Layer::onTouchesBegan(const Touches&) {}
void Layer::onTouchesMoved(const Touches&) {}
void Layer::onTouchesEnded(const Touches&) {}
void Layer::onTouchesCancelled(const Touches&) {}
void Layer::onKeyReleased(KeyEvent&) {}

ColorLayer* ColorLayer::create(Color4 color) {
    return makeWith(new (std::nothrow) ColorLayer, [=](auto& layer) { return layer.initWithColor(color); });
}

ColorLayer* ColorLayer::create(Color4 color, Size size) {
    return makeWith(new (std::nothrow) ColorLayer, [=](auto& layer) { return layer.initWithColor(color, size); });
}

ColorLayer::ColorLayer() {
    setOpacity(0);
}

bool ColorLayer::initWithColor(Color4 color) {
    setColor(color.rgb());
    setOpacity(color.a);
    return true;
}

bool ColorLayer::initWithColor(Color4 color, Size size) {
    setContentSize(size);
    // Goes through the virtual form, so an override of that one is reached from here too.
    return initWithColor(color);
}

void ColorLayer::draw(Renderer& renderer, const Transform& toWorld) {
    renderer.fill(toWorld, {{}, contentSize()}, shownColor(), shownOpacity());
}

}  // namespace engine
