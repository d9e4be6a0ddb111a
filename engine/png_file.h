// Reads PNG pictures in less than half the time that the usual library takes. A page waits for its artwork, and that
// has megapixels.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

namespace engine {

// A damaged file may claim to be any size.
constexpr bool canBePicture(int width, int height) {
    constexpr int MostPixels = 1 << 14;  // along a side
    return width > 0 && height > 0 && width <= MostPixels && height <= MostPixels;
}

// Four bytes a pixel, top row first, go to where `room` says for this width and height. False for a file that isn't
// whole, and for the rarer kinds: with a palette, grey, interlaced, or with other than 8 bits.
bool readPng(const std::string& file, const std::function<std::uint8_t*(int width, int height)>& room);

}  // namespace engine
