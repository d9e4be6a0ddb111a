/*
 * The init methods and the setters of the picture all end in `show`, which stores the texture and
 * works out once which part of the cut lies within it. `draw` only scales those stored parts by
 * the content size, so stretching and flipping leave them alone. A solid rectangle has no texture:
 * `setTextureRect` marks it after `show` has cleared the mark.
 */
#include "engine/sprite.h"

#include "engine/renderer.h"

namespace engine {

namespace {

constexpr Rect Whole{0, 0, 1, 1};

Rect whole(const Texture* texture) {
    return {{}, texture ? texture->size() : Size{}};
}

}  // namespace

Sprite* Sprite::create() {
    return make<Sprite>();
}

Sprite* Sprite::create(std::string_view path) {
    return makeWith(new (std::nothrow) Sprite, [&](Sprite& sprite) { return sprite.initWithFile(path); });
}

Sprite* Sprite::create(std::string_view path, Rect cut) {
    return makeWith(new (std::nothrow) Sprite, [&](Sprite& sprite) { return sprite.initWithFile(path, cut); });
}

Sprite* Sprite::create(Texture* texture) {
    return makeWith(new (std::nothrow) Sprite, [&](Sprite& sprite) { return sprite.initWithTexture(texture); });
}

Sprite* Sprite::create(Texture* texture, Rect cut) {
    return makeWith(new (std::nothrow) Sprite, [&](Sprite& sprite) { return sprite.initWithTexture(texture, cut); });
}

Sprite* Sprite::solid(Size size, Color3 color) {
    Sprite* sprite = create();
    if (sprite) {
        sprite->setTextureRect({{}, size});
        sprite->setColor(color);
    }
    return sprite;
}

Sprite::Sprite() {
    Node::setAnchor({0.5f, 0.5f});
}
Sprite::~Sprite() = default;

bool Sprite::initWithFile(std::string_view path) {
    return initWithTexture(textures().get(path));
}

bool Sprite::initWithFile(std::string_view path, Rect cut) {
    return initWithTexture(textures().get(path), cut);
}

bool Sprite::initWithTexture(Texture* texture) {
    return initWithTexture(texture, whole(texture));
}

bool Sprite::initWithTexture(Texture* texture, Rect cut) {
    bool fine = Node::init();  // not the virtual one, which may call this
    show(texture, texture ? cut : Rect{});
    // A null texture leaves the node set up but empty, and the false result tells the caller.
    return fine && texture;
}

void Sprite::setTexture(std::string_view path) {
    setTexture(textures().get(path));
}

void Sprite::setTexture(Texture* texture) {
    show(texture, whole(texture));
}

void Sprite::setTextureRect(Rect cut) {
    show(texture_, cut);
    solid_ = !texture_;
}

void Sprite::show(Texture* texture, Rect cut) {
    rest_.reset();
    texture_ = texture;
    cut_ = cut;
    solid_ = false;
    texels_ = place_ = Whole;
    if (Rect all = whole(texture); texture && !(cut == all)) {
        // A cut may stick out of the picture. With a picture of 100 x 50 and a cut of 40 x 20 at
        // (80, 40), `texels_` is {0.8, 0.8, 0.2, 0.2} and `place_` is {0, 0.5, 0.5, 0.5}. The y of
        // `place_` counts from the bottom, that of the cut from the top.
        float left = std::max(cut.minX(), 0.f), right = std::min(cut.maxX(), all.maxX());
        float top = std::max(cut.minY(), 0.f), bottom = std::min(cut.maxY(), all.maxY());
        if (left < right && top < bottom) {
            texels_ = {left / all.width, top / all.height, (right - left) / all.width, (bottom - top) / all.height};
            place_ = {(left - cut.x) / cut.width, (cut.maxY() - bottom) / cut.height, (right - left) / cut.width,
                      (bottom - top) / cut.height};
        } else {
            texels_ = place_ = {};
        }
    }
    // The whole cut counts, with what sticks out, so the visible part keeps its place in the box.
    setContentSize(cut.size());
}

void Sprite::draw(Renderer& renderer, const Transform& toWorld) {
    if (!texture_ && !solid_) return;
    int opacity = shownOpacity();
    // With the default blend a colour of zero leaves what lies beneath as it was; another blend
    // may still change it.
    if (opacity == 0 && blend_ == Blend{}) return;
    auto [width, height] = contentSize();
    Rect area{place_.x * width, place_.y * height, place_.width * width, place_.height * height};
    // A negative width mirrors: 0 to 50 of 100 becomes 100 down to 50.
    if (flippedX_) area = {width - area.x, area.y, -area.width, area.height};
    if (flippedY_) area = {area.x, height - area.y, area.width, -area.height};
    renderer.quad({texture_, blend_, shader_}, toWorld, area, texels_, premultiplied({shownColor(), opacity}));
}

}  // namespace engine
