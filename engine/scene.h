// The root of a page, and the window-sized layers on it.
#pragma once

#include "engine/node.h"

namespace engine {

class Scene : public Node {
public:
    static Scene* create();
    Scene();
};

// As large as the window, lying by its lower-left corner.
class Layer : public Node {
public:
    static Layer* create();
    Layer();
    // Hooks for classes that register themselves or are called by their parents.
    virtual bool onTouchBegan(const Touch& touch);
    virtual void onTouchMoved(const Touch& touch);
    virtual void onTouchEnded(const Touch& touch);
    virtual void onTouchCancelled(const Touch& touch);
    virtual void onTouchesBegan(const Touches& touches);
    virtual void onTouchesMoved(const Touches& touches);
    virtual void onTouchesEnded(const Touches& touches);
    virtual void onTouchesCancelled(const Touches& touches);
    virtual void onKeyReleased(KeyEvent& event);
};

// Fills its content size with its colour; transparent until coloured.
class ColorLayer : public Layer {
public:
    static ColorLayer* create(Color4 color = {});
    static ColorLayer* create(Color4 color, Size size);
    ColorLayer();
    virtual bool initWithColor(Color4 color);  // keeps a content size that was set
    virtual bool initWithColor(Color4 color, Size size);

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;
};

}  // namespace engine
