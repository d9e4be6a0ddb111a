// Colours as texts, and the measures of the screen, read afresh on each call.
#include "common/Utilities.h"

#include <cstdlib>

namespace WhApp::Common {

namespace {

// The scale and the width adjustment both compare the visible area with this size.
constexpr Size ReferenceLayout{568, 320};
constexpr double Ratio4by3 = 4.0 / 3;
constexpr double Ratio3by2 = 1.5;

// Two digits as `strtol` reads them, so that a broken piece counts as 0.
int hexByte(std::string_view hex, std::size_t at) {
    // The mask matters only for a piece with a sign: two digits give at most 255, but "-1" gives
    // -1, which becomes 255.
    return int(std::strtol(std::string(hex.substr(at, 2)).c_str(), nullptr, 16)) & 255;
}

}  // namespace

// The text begins with its first digit, without a '#': "C9FAFF" gives 201, 250, 255 and, having no
// fourth pair, alpha 255. Fewer than six characters give white.
Color4 Utilities::parseHexColor4B(std::string_view hex) {
    if (hex.size() < 6) return Color3::White;
    return {hexByte(hex, 0), hexByte(hex, 2), hexByte(hex, 4), hex.size() > 6 ? hexByte(hex, 6) : 255};
}
Color3 Utilities::parseHexColor(std::string_view hex) {
    return parseHexColor4B(std::string(hex) + "ff").rgb();
}
Color4F Utilities::parseHexColor4F(std::string_view hex) {
    return parseHexColor4B(hex);
}
// Alpha is dropped, so `parseHexColor4B` reads the six digits back as an opaque colour.
std::string Utilities::color4bToHex(Color4 color) {
    return char2hex(char(color.r)) + char2hex(char(color.g)) + char2hex(char(color.b));
}
std::string Utilities::color3bToHex(Color3 color) {
    return color4bToHex(color);
}
Color4 Utilities::color3bToColor4b(Color3 color) {
    return color;
}
Color3 Utilities::color4bToColor3b(Color4 color) {
    return color.rgb();
}
bool Utilities::colorsEqual(Color3 a, Color3 b) {
    return a == b;
}

Size Utilities::getVisibleSize() {
    return stage().visibleSize();
}
Point Utilities::getVisibleOrigin() {
    return stage().visibleOrigin();
}
Size Utilities::getWinSize() {
    return stage().windowSize();
}
Point Utilities::getWinCenter() {
    return getWinSize().center();
}
float Utilities::getAspectRatio() {
    return getVisibleSize().width / getVisibleSize().height;
}
float Utilities::getWHRatio() {
    return stage().frameSize().width / stage().frameSize().height;
}
Size Utilities::getBgSize() {
    return {676, 320};
}
float Utilities::getScaleF() {
    return getScaleF(ReferenceLayout, getVisibleSize());
}
// The largest scale at which the whole size still fits the box: 1136 x 640 in 676 x 320 allows
// 0.595 by width and 0.5 by height, so 0.5.
float Utilities::getScaleF(Size size, Size box) {
    if (size.width <= 0 || size.height <= 0) return 1;  // a missing picture
    return std::min(box.width / size.width, box.height / size.height);
}
// What the visible area has beyond the reference on each side: a width of 676 gives 54. A narrower
// area gives a negative number.
float Utilities::getVisibleWidthAdjustmentFactor() {
    return (getVisibleSize().width - ReferenceLayout.width) / 2;
}
float Utilities::getVisWidthAdjIf19by9() {
    return isAspect19by9() ? getVisibleWidthAdjustmentFactor() : 0;
}

// Anything wider than 1.9 counts, so a 2:1 screen does too.
bool Utilities::isAspect19by9() {
    const float aspect = getAspectRatio();
    return std::abs(aspect - 19.f / 9) < 0.01f || aspect > 1.9f;
}
bool Utilities::isAspect4by3() {
    return getAspectRatio() - Ratio4by3 < 0.1;
}
bool Utilities::isAspect3by2() {
    return getAspectRatio() - Ratio3by2 < 0.1;
}
bool Utilities::isAspect2by1() {
    return getAspectRatio() - 2.0 < 0.01;
}
// In effect an aspect below 1.6, since the 3:2 limit includes the 4:3 one.
bool Utilities::isSmallDevice() {
    return isAspect4by3() || isAspect3by2();
}

Point Utilities::getMidPointOfTwoCoordinates(Point p, Point q) {
    return (p + q) / 2;
}
// Each call adds one more mark and leaves the earlier ones in place.
void Utilities::locatePosition(Node* layer, Point point) {
    Sprite* mark = Sprite::create("common/chrome/quiz/circle_small_0.png");
    if (!mark) return;
    mark->setPosition(point);
    layer->add(mark, Node::Topmost);
}

}  // namespace WhApp::Common
