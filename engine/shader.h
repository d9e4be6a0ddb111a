// A fragment shader that a sprite can carry. The file holds a `main` that works on premultiplied colours and
// writes `gl_FragColor`. Declared for it already are `v_texCoord`, `v_color` and `u_texture`.
#pragma once

#include "engine/object.h"

#include <string>
#include <string_view>

namespace engine {

class Shader : public Object {
public:
    static Shader* fromFile(std::string_view path);  // null when missing; one that doesn't compile is logged once
    static Shader* fromSource(std::string source);
    ~Shader() override;

private:
    friend class Renderer;
    Shader() = default;
    unsigned program();  // compiled when first used; 0 when broken
    std::string source_;
    unsigned program_ = 0;
    bool compiled_ = false;
};

}  // namespace engine
