// What the builders of described sprites share: parts, places and the tables of kinds. Whatever is
// missing, a picture or a catalogue object, is null here and simply leaves its place empty.
#pragma once

#include "common/Url.h"
#include "schema/RealWorldObjectSchema.h"
#include "sprites/PotpourriSprite.h"

#include <span>

namespace WhApp::Common::SpriteParts {

// Answers the root of what it made, or null when the picture that everything else stands on is missing.
using Builder = Node* (*)(const Url&);
struct Kind {
    std::string_view name;
    Builder build;
};
// One table for each source file.
std::span<const Kind> carrierKinds();
std::span<const Kind> colorKinds();
std::span<const Kind> shapeKinds();
std::span<const Kind> gridKinds();
std::span<const Kind> propKinds();
std::span<const Kind> pieceKinds();
std::span<const Kind> textKinds();
std::span<const Kind> compositeKinds();
std::span<const Kind> bundleKinds();

// --- writing a description
struct Param {
    std::string_view name;
    std::string value;
    Param(std::string_view name, std::string_view value) : name(name), value(value) {}
    Param(std::string_view name, int value);
    Param(std::string_view name, float value);
};
std::string describe(std::string_view base, std::initializer_list<Param> params);

// --- reading one
std::string text(const Url& url, std::string_view name, std::string_view otherwise = "");
int number(const Url& url, std::string_view name, int otherwise = 0);  // the leading digits
float decimal(const Url& url, std::string_view name, float otherwise = 0);
// 0 to 255: the low eight bits of the number, as content relies on.
int opacity(const Url& url, std::string_view name, int otherwise = 255);
int solidUnlessGiven(const Url& url, std::string_view name);  // the same, but 0 counts as solid too

// --- parts
const RealWorldObjectSchema* object(std::string_view id);
Sprite* objectImage(std::string_view id);
Sprite* objectImage(std::string_view id, Rect cut);
Sprite* letterImage(const Url& url);  // of the parameter "alphabet"
// Gives a tile its size and fades with it, but draws nothing itself.
Sprite* emptyBox(Size size);
// The picture where the mask is solid, as large as the mask. `corner` is where the picture's lower-left
// corner lies on the mask.
Sprite* cutOut(Sprite* picture, Point corner, Sprite* mask);
// One of six drawn balloons: an outline with a coloured fill behind it, named "balloon_" and its number.
Sprite* drawnBalloon(int number, Color3 color);
int anyBalloon();  // a number for it, 1 to 6

// --- looks and places; null nodes are skipped
void tint(Node* node, std::string_view hexColor);
void tintIfGiven(Node* node, std::string_view hexColor);
void put(Node* parent, Node* child, Point position, int z = 0);
void putInCentre(Node* parent, Node* child, int z = 0);
void putOnOrigin(Node* parent, Node* child, int z = 0);  // lower-left corner on the parent's
// Stands with its lower-left corner on its parent's origin.
template <class T>
T* onOrigin(T* node) {
    if (node) node->setPosition(node->contentSize().center());
    return node;
}
// For scales that a padding is taken off: nothing vanishes or turns upside down.
inline float visibleScale(float scale) {
    return std::max(scale, 0.05f);
}

}  // namespace WhApp::Common::SpriteParts
