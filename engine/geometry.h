// Points, sizes, rectangles and colours. Lengths are in points, y goes up, edges count as inside.
#pragma once

#include <algorithm>
#include <cmath>
#include <compare>
#include <cstdint>

namespace engine {

struct Point {
    float x = 0;
    float y = 0;

    constexpr Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    constexpr Point operator-(Point o) const { return {x - o.x, y - o.y}; }
    constexpr Point operator-() const { return {-x, -y}; }
    constexpr Point operator*(float f) const { return {x * f, y * f}; }
    constexpr Point operator/(float f) const { return {x / f, y / f}; }
    constexpr Point& operator+=(Point o) { return *this = *this + o; }
    constexpr Point& operator-=(Point o) { return *this = *this - o; }
    // Ordered by x, then y, so that points can be keys of a map.
    constexpr auto operator<=>(const Point&) const = default;

    float length() const { return std::hypot(x, y); }
    float distanceTo(Point o) const { return (*this - o).length(); }
    // The angle of the vector in radians, counter-clockwise from the x axis.
    float angle() const { return std::atan2(y, x); }
};

struct Size {
    float width = 0;
    float height = 0;

    constexpr Size operator*(float f) const { return {width * f, height * f}; }
    constexpr Size operator/(float f) const { return {width / f, height / f}; }
    constexpr Size operator-(const Size& s) const { return {width - s.width, height - s.height}; }
    constexpr bool operator==(const Size&) const = default;
    constexpr Point center() const { return {width / 2, height / 2}; }
};

struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr Rect() = default;
    constexpr Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
    constexpr Rect(Point origin, Size size) : Rect(origin.x, origin.y, size.width, size.height) {}

    constexpr bool operator==(const Rect&) const = default;
    constexpr Point origin() const { return {x, y}; }
    constexpr Size size() const { return {width, height}; }
    constexpr float minX() const { return x; }
    constexpr float minY() const { return y; }
    constexpr float midX() const { return x + width / 2; }
    constexpr float midY() const { return y + height / 2; }
    constexpr float maxX() const { return x + width; }
    constexpr float maxY() const { return y + height; }
    constexpr Point center() const { return {midX(), midY()}; }
    constexpr bool contains(Point p) const { return p.x >= minX() && p.x <= maxX() && p.y >= minY() && p.y <= maxY(); }
    constexpr bool intersects(const Rect& o) const {
        return maxX() >= o.minX() && o.maxX() >= minX() && maxY() >= o.minY() && o.maxY() >= minY();
    }
};

// A colour without opacity, as nodes carry it.
struct Color3 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    constexpr bool operator==(const Color3&) const = default;

    static const Color3 White, Black, Red, Green, Blue, Yellow, Magenta, Orange, Gray;
};
inline constexpr Color3 Color3::White{255, 255, 255};
inline constexpr Color3 Color3::Black{0, 0, 0};
inline constexpr Color3 Color3::Red{255, 0, 0};
inline constexpr Color3 Color3::Green{0, 255, 0};
inline constexpr Color3 Color3::Blue{0, 0, 255};
inline constexpr Color3 Color3::Yellow{255, 255, 0};
inline constexpr Color3 Color3::Magenta{255, 0, 255};
inline constexpr Color3 Color3::Orange{255, 127, 0};
inline constexpr Color3 Color3::Gray{166, 166, 166};

struct Color4 {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 0;
    constexpr Color4() = default;
    constexpr Color4(int r, int g, int b, int a)
        : r(std::uint8_t(r)), g(std::uint8_t(g)), b(std::uint8_t(b)), a(std::uint8_t(a)) {}
    constexpr Color4(Color3 c, int a = 255) : Color4(c.r, c.g, c.b, a) {}
    constexpr bool operator==(const Color4&) const = default;
    constexpr Color3 rgb() const { return {r, g, b}; }
};

// A colour in floats, as drawing commands and particles take it. It becomes bytes by the low eight
// bits of the whole number: values above 1 wrap round, and some games' colours rely on that.
struct Color4F {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;
    constexpr Color4F() = default;
    constexpr Color4F(float r, float g, float b, float a) : r(r), g(g), b(b), a(a) {}
    constexpr Color4F(Color4 c) : r(c.r / 255.f), g(c.g / 255.f), b(c.b / 255.f), a(c.a / 255.f) {}
    constexpr Color4F(Color3 c) : Color4F(Color4(c)) {}
    constexpr bool operator==(const Color4F&) const = default;
    constexpr Color4 bytes() const {
        auto byte = [](float v) { return int(std::int64_t(v * 255.f + (v < 0 ? -0.001f : 0.001f)) & 255); };
        return {byte(r), byte(g), byte(b), byte(a)};
    }
};

}  // namespace engine
