// Collects what nodes draw and sends it to the graphics card in few calls.
#pragma once

#include "engine/geometry.h"
#include "engine/transform.h"

namespace engine {

class Renderer {
public:
    // What is drawn from now on lies on this layer: the lower layer first, and within a layer in the
    // order of drawing. Nodes set it to their global z.
    void setLayer(float globalZ) { layer_ = globalZ; }

private:
    float layer_ = 0;
};

}  // namespace engine
