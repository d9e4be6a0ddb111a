// A node that shows a picture, or a solid rectangle in its colour.
#pragma once

#include "engine/node.h"
#include "engine/shader.h"
#include "engine/texture.h"

namespace engine {

enum class BlendFactor {
    Zero,
    One,
    SourceAlpha,
    OneMinusSourceAlpha,
    DestinationAlpha,
    OneMinusDestinationAlpha,
    SourceColor,
    OneMinusSourceColor,
    DestinationColor,
    OneMinusDestinationColor
};
// Textures are premultiplied, so "source alpha" as the source factor acts as "one".
struct Blend {
    BlendFactor source = BlendFactor::One;
    BlendFactor destination = BlendFactor::OneMinusSourceAlpha;
    bool operator==(const Blend&) const = default;
};

// Its content size stretches the picture.
class Sprite : public Node {
public:
    // Without a picture: 0 x 0, until it gets a picture, a texture rectangle (then it is a solid
    // rectangle) or a content size (then it draws nothing and still has its box).
    static Sprite* create();
    static Sprite* create(std::string_view path);            // null when the picture is missing
    static Sprite* create(std::string_view path, Rect cut);  // points from the picture's top left
    static Sprite* create(Texture* texture);
    static Sprite* create(Texture* texture, Rect cut);
    static Sprite* solid(Size size, Color3 color);
    Sprite();
    ~Sprite() override;

    virtual bool initWithFile(std::string_view path);  // false and left empty when missing
    virtual bool initWithFile(std::string_view path, Rect cut);
    virtual bool initWithTexture(Texture* texture);
    virtual bool initWithTexture(Texture* texture, Rect cut);

    // Takes over the picture's size. A missing picture leaves an empty sprite.
    virtual void setTexture(std::string_view path);
    virtual void setTexture(Texture* texture);
    Texture* texture() const { return texture_; }
    virtual void setTextureRect(Rect cut);
    Rect textureRect() const { return cut_; }

    void setFlippedX(bool flipped) { flippedX_ = flipped; }  // the picture only, not the children
    void setFlippedY(bool flipped) { flippedY_ = flipped; }
    bool isFlippedX() const { return flippedX_; }
    bool isFlippedY() const { return flippedY_; }
    void setBlend(Blend blend) { blend_ = blend; }
    Blend blend() const { return blend_; }
    void setShader(Shader* shader) { shader_ = shader; }

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    friend class FilmMotion;
    struct Rest {
        Ref<Texture> texture;
        Rect cut;
        Size size;
    };
    void show(Texture* texture, Rect cut);
    Ref<Texture> texture_;
    Ref<Shader> shader_;
    Rect cut_;
    Rect texels_;  // what lies within the picture of the cut, as parts of the picture's size,
    Rect place_;   // and where, as parts of the content size
    std::optional<Rest> rest_;  // what the film that is on will bring back
    Blend blend_;
    bool solid_ = false, flippedX_ = false, flippedY_ = false;
};

}  // namespace engine
