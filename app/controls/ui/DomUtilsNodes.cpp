// Measures between nodes, simple nodes, and changes to whole subtrees.
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Common {

// --- measures

namespace {

// The sign shows whether the rectangles lie apart. It is applied at the end because two negative
// sides would multiply to a positive area: -2 and -3 must give -6, not 6.
float signedOverlapArea(Rect a, Rect b) {
    float width = a.minX() <= b.minX() ? a.maxX() - b.minX() : b.maxX() - a.minX();
    float height = a.minY() <= b.minY() ? a.maxY() - b.minY() : b.maxY() - a.minY();
    float area = std::abs(width * height);
    return width < 0 || height < 0 ? -area : area;
}

float areaOf(Rect r) {
    return r.width * r.height;
}

float percentOf(float part, float whole) {
    // Rectangles without area yield 0 instead of a division by zero.
    return whole > 0 ? 100 * part / whole : 0;
}

std::array<Point, 5> keyPointsOf(Rect r) {
    return {r.origin(), {r.minX(), r.maxY()}, {r.maxX(), r.maxY()}, {r.maxX(), r.minY()}, r.center()};
}

}  // namespace

// Two 10 by 10 squares, the second shifted right by 5, share 5 * 10 = 50, which is 50 percent of
// their mean area of 100.
float DomUtils::rectOverlapPercentage(Rect a, Rect b) {
    return percentOf(signedOverlapArea(a, b), (areaOf(a) + areaOf(b)) / 2);
}

float DomUtils::rectSrcOverlapPercentage(Rect source, Rect other) {
    // Size matters less here: if 50 of a 10 by 10 source is covered by a 20 by 20 rectangle, this
    // gives 50 percent, while the mean of 250 would give 20.
    return percentOf(signedOverlapArea(source, other), areaOf(source));
}

float DomUtils::spriteOverlapPercentage(const Node* a, const Node* b) {
    return a && b ? rectOverlapPercentage(a->worldBox(), b->worldBox()) : 0;
}

float DomUtils::spriteSrcOverlapPercentage(const Node* source, const Node* other) {
    return source && other ? rectSrcOverlapPercentage(source->worldBox(), other->worldBox()) : 0;
}

float DomUtils::distance(const Node* a, const Node* b) {
    // Larger than real distances on a screen, so a test for nearness fails when a node is null.
    float shortest = 2147483648.f;
    if (!a || !b) return shortest;
    // Compares 25 pairs of points, not the edges, so overlapping boxes can be more than 0 apart:
    // two 10 by 10 boxes shifted by 4 give 4.
    for (Point p : keyPointsOf(a->boundingBox()))
        for (Point q : keyPointsOf(b->boundingBox())) shortest = std::min(shortest, p.distanceTo(q));
    return shortest;
}

bool DomUtils::isTouchInsideNode(const Node* node, const Touch& touch) {
    return node && node->containsWorldPoint(touch.location);
}

// --- simple nodes

Sprite* DomUtils::createRectangle(float height, float width, std::string_view hexColor, int opacity) {
    // The height comes first in this function's parameters, but `Size` takes the width first.
    Sprite* rectangle = createLine({width, height}, Utilities::parseHexColor(hexColor));
    rectangle->setOpacity(opacity);
    return rectangle;
}

Sprite* DomUtils::createLine(Size size, Color3 color) {
    return Sprite::solid(size, color);
}

Sprite* DomUtils::createBackgroundNode(Point origin, float height, float width, std::string_view imagePath) {
    logDetail("DomUtils::createBackgroundNode: imgUrl: " + std::string(imagePath));
    Sprite* background = Sprite::create(imagePath);
    // A missing picture is replaced by a white area of the requested size; a picture that loads is
    // not scaled to that size here.
    if (!background) background = Sprite::solid({width, height}, Color3::White);
    // `origin` is the lower left corner, while the position is the centre: 100 by 50 at (10, 20)
    // goes to (60, 45).
    background->setPosition(origin + Size{width, height}.center());
    return background;
}

Node* DomUtils::createBackgroundNode(Point origin, float height, float width, std::string_view topHexColor,
                                     std::string_view bottomHexColor) {
    Node* background = Node::create();
    background->setContentSize(width, height);
    background->setPosition(origin + Size{width, height}.center());
    Sprite* top = createRectangle(height / 2, width, topHexColor);
    // The halves meet at the node's zero point: for a height of 200 each is 100 high, with centres
    // at 50 and -50.
    top->setPosition(0, height / 4);
    background->add(top, 1);
    Sprite* bottom = createRectangle(height / 2, width, bottomHexColor);
    bottom->setPosition(0, -height / 4);
    background->add(bottom, 2);
    return background;
}

DrawNode* DomUtils::wrapNodeWithRectangle(Node* node, std::string_view hexColor, int opacity, float padding,
                                          float borderWidth) {
    if (!node) return nullptr;
    auto [width, height] = node->contentSize();
    Color4F border = Utilities::parseHexColor4F(hexColor);
    // Replaces the alpha from parsing and maps 0 to 255 onto 0 to 1, so 51 becomes 0.2.
    border.a = float(opacity) / 255;
    DrawNode* outline = DrawNode::create();
    outline->setTag(OutlineTag);
    // The corners are in the node's own coordinates: 100 by 50 with a padding of 3 gives a frame
    // from (-3, -3) to (103, 53).
    outline->drawPolygon({{-padding, -padding},
                          {width + padding, -padding},
                          {width + padding, height + padding},
                          {-padding, height + padding}},
                         {}, borderWidth, border);
    node->add(outline);  // in the node's own depth: on top of all it would cut through the scoreboard
    return outline;
}

bool DomUtils::unWrapNodeRectangle(Node* node) {
    // Takes away one frame per call, so a node wrapped twice needs two calls. Direct children come
    // first, but a node without its own frame can lose that of a descendant.
    Node* outline = getChildByTag(node, OutlineTag);
    if (outline) outline->remove();
    return outline != nullptr;
}

Sprite* DomUtils::textToSprite(std::string_view text, std::string_view prefix) {
    Sprite* word = Sprite::create();
    float width = 0;
    for (char letter : text) {
        auto id = std::string(prefix) + "_" + letter;
        auto* object = RealWorldObjectMetaInfoStore::getInstance()->getObject(id);
        Sprite* image = object ? Sprite::create(object->imageUri) : nullptr;
        // A letter without an object or picture is left out and takes up no room.
        if (!image) continue;
        image->setPosition(width, 0);
        // Leaves a gap of 1: three pictures 20 wide stand at 0, 21 and 42, and the word becomes 63
        // wide. Its height is that of the last picture added.
        width += image->contentSize().width + 1;
        word->setContentSize(width, image->contentSize().height);
        word->add(image);
    }
    word->setPosition(word->contentSize().center());
    return word;
}

// Copies the picture, content size, position, anchor and opacity. Scale, rotation, colour, node
// data and running actions are not carried over.
Sprite* DomUtils::duplicateSprite(const Sprite* sprite) {
    if (!sprite) return nullptr;
    Sprite* copy = sprite->texture() ? Sprite::create(sprite->texture(), sprite->textureRect()) : Sprite::create();
    if (!sprite->texture() && sprite->textureRect() != Rect{}) copy->setTextureRect(sprite->textureRect());
    copy->setContentSize(sprite->contentSize());
    copy->setPosition(sprite->position());
    copy->setAnchor(sprite->anchor());
    copy->setOpacity(sprite->opacity());
    // Only sprites are copied, so a child of another kind is dropped together with everything
    // below it.
    for (auto& child : sprite->children())
        if (auto* childSprite = dynamic_cast<Sprite*>(child.get())) copy->add(duplicateSprite(childSprite));
    return copy;
}

// --- whole subtrees

void DomUtils::deepSetColor(Node* node, std::string_view hexColor) {
    if (!node) return;
    // Colours the node itself as well, unlike the fades below, which leave it out.
    for (auto& child : node->children()) deepSetColor(child, hexColor);
    node->setColor(Utilities::parseHexColor(hexColor));
}

namespace {

void runOnDescendants(const Node* node, const Action& action) {
    // The list is complete before the first action starts, and it is empty for null, so the fades
    // need no check of their own.
    for (auto& descendant : DomUtils::getChildenRecursive(node)) descendant->run(action);
}

}  // namespace

void DomUtils::FadeIn(Node* node) {
    runOnDescendants(node, fadeIn(1));
}
void DomUtils::FadeOut(Node* node) {
    runOnDescendants(node, fadeOut(1));
}
void DomUtils::fadeTo(Node* node, float seconds, int opacity) {
    runOnDescendants(node, engine::fadeTo(seconds, opacity));
}
void DomUtils::fadeTo(Sprite* sprite) {
    // Acts on the sprite itself and, with a duration of 0, without a gradual change.
    if (sprite) sprite->run(engine::fadeTo(0, 120));
}

void DomUtils::switchNodeParent(Node* node, Node* newParent, int z) {
    // A node without a parent is left alone, as it has no place on the screen to keep.
    if (node && newParent && node->parent()) node->moveOver(newParent, z);
}

}  // namespace WhApp::Common
