#include "controls/interactive/SpriteFillUtils.h"

#include "common/AudioManager.h"
#include "controls/interactive/ColorPicker.h"

#include <cstring>

namespace WhApp::Common {

namespace {

std::uint32_t wordAt(const Image& picture, int x, int y) {
    std::uint32_t word;
    std::memcpy(&word, picture.pixel(x, y), sizeof word);
    return word;
}

Image* textureOf(Color4 color) {
    if (color == ColorPicker::GoldTexture) {
        return Image::fromFile("playground/fill_the_colors_objects/texture_gold.png");
    }
    if (color == ColorPicker::BlueTexture) {
        return Image::fromFile("playground/fill_the_colors_objects/texture_blue.png");
    }
    return nullptr;
}

}  // namespace

Color4 SpriteFillUtils::getColor(Coordinate point) const {
    const std::uint8_t* pixel = picture_->pixel(point.x, point.y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

bool SpriteFillUtils::floodFillWithCoordinates(Coordinate point, Color4 color) {
    if (!picture_->contains(point.x, point.y)) return false;
    const Color4 seed = getColor(point);
    const bool wasWhite = isWhite(point);
    seedRejected = seed.a != 255 || seed.rgb() == Color3::Black;
    if (seedRejected) return false;
    if (fillMode == NothingFits) {
        AudioManager::getInstance()->playAudioFromId("voice_a_aa");
        return false;
    }
    floodFill(point, color);
    AudioManager::getInstance()->playAudioFromId("effect_water_drop");
    return wasWhite;
}

bool SpriteFillUtils::floodFill(Coordinate point, Color4 color) {
    const Color4 seed = getColor(point);
    const bool isOutline = seed.r <= 2 && seed.g <= 2 && seed.b <= 2;
    if (seed.a == 0 || isOutline) return false;
    const Ref<Image> texture = textureOf(color);
    for (auto [x, y] : regionAt(point)) {
        std::uint8_t* pixel = picture_->pixel(x, y);
        const std::uint8_t paint[] = {color.r, color.g, color.b, color.a};
        std::memcpy(pixel, texture ? texture->pixel(x % texture->width(), y % texture->height()) : paint, 4);
        if (texture) pixel[3] = 255;
    }
    return true;
}

std::vector<Coordinate> SpriteFillUtils::regionAt(Coordinate seed) const {
    const std::uint32_t wanted = wordAt(*picture_, seed.x, seed.y);
    std::vector<bool> seen(std::size_t(picture_->width()) * picture_->height());
    std::vector<Coordinate> region;
    auto visit = [&](int x, int y) {
        if (!picture_->contains(x, y) || wordAt(*picture_, x, y) != wanted) return;
        auto mark = seen[std::size_t(y) * picture_->width() + x];
        if (mark) return;
        mark = true;
        region.push_back({x, y});
    };
    visit(seed.x, seed.y);
    for (std::size_t i = 0; i < region.size(); ++i) {
        const auto [x, y] = region[i];
        visit(x - 1, y);
        visit(x + 1, y);
        visit(x, y - 1);
        visit(x, y + 1);
    }
    return region;
}

}  // namespace WhApp::Common
