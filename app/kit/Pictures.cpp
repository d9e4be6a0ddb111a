/*
 * Builds sprites, buttons, rows and films from picture paths and places them in the node tree. The
 * adding functions all end in `put`, which gives the node its place and selector and hands it back
 * in its own type, so that calls can be nested. A button is a picture wrapped in a `div`: the
 * `div` has the place and takes the clicks, the picture is its child. A film turns a pattern and
 * numbers into frames and these into an action, which shows nothing until a node runs it.
 */
#include "kit/Pictures.h"

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {

// Marks the loops of `loopFilm`, so that it can end the sprite's last loop and leave its other
// actions running.
constexpr int LoopTag = 254254;

// Place and selector are set before the parent takes the node, so it is never in the tree without
// them. An empty selector leaves the node without one.
template <class T>
T* put(T* node, Node* parent, Point at, int z, std::string_view selector) {
    node->setPosition(at);
    if (!selector.empty()) DomUtils::setSelector(node, selector);
    parent->add(node, z);
    return node;
}

}  // namespace

std::string filledWith(std::string_view pattern, const std::vector<std::string>& values) {
    return Utilities::fill(pattern, {values.begin(), values.end()});
}

// --- places

Size sizeOf(std::string_view picture) {
    return Utilities::getSpriteDimensions(picture);
}

Point shareOf(const Node* parent, float x, float y) {
    return {x * parent->contentSize().width, y * parent->contentSize().height};
}

Point onScreen(float x, float y) {
    const Size screen = Utilities::getVisibleSize();
    return {x * screen.width, y * screen.height};
}

// Only x moves; heights are taken over as they are.
Point shifted(Point point) {
    return {point.x + Utilities::getVisibleWidthAdjustmentFactor(), point.y};
}

void displace(Node* node, Point way) {
    node->setPosition(node->position() + way);
}

// The share is taken of the content size, which leaves the scale out. A picture of 100 by 60 moved
// by (0, 0.5) goes up 30 points, also when it is shown at half its size.
void nudge(Node* picture, float x, float y) {
    displace(picture, shareOf(picture, x, y));
}

// Measures the content size and replaces the scale, so a second call with the same room changes
// nothing.
void scaleToFit(Node* node, Size room) {
    node->setScale(Utilities::getScaleF(node->contentSize(), room));
}

// The opacity goes to zero at once and not with the action, or else the node would be seen during
// the wait.
void letAppear(Node* node, float fadeSeconds, float after) {
    node->setOpacity(0);
    node->run(sequence(wait(after), fadeIn(fadeSeconds)));
}

Node* addScreenNode(Node* parent, int z, std::string_view selector) {
    Node* node = Node::create();
    node->setContentSize(Utilities::getVisibleSize());
    return put(node, parent, {}, z, selector);
}

// --- pictures

Sprite* addPicture(Node* parent, std::string_view path, Point at, int z, std::string_view selector) {
    // An empty path gets a bare sprite without asking for a file, so callers can set its texture
    // later.
    return put(path.empty() ? Sprite::create() : Utilities::createSprite(path), parent, at, z, selector);
}

Sprite* addPictureInCenter(Node* parent, std::string_view path, int z, std::string_view selector) {
    return addPicture(parent, path, parent->contentSize().center(), z, selector);
}

Sprite* findSprite(const Node* root, std::string_view selector) {
    // The cast answers null both for a node of another type and for no node at all.
    return dynamic_cast<Sprite*>(DomUtils::querySelector(root, selector));
}

div* createButton(Node* picture, std::function<void()> clicked, DivTouchEffect effect) {
    // The bounding box takes in the picture's scale, so scale the picture before it is wrapped:
    // the area for clicks isn't measured again.
    div* button = div::create(picture->boundingBox().size());
    button->addChildInCenter(picture);
    button->setOpacityCascades(true);
    button->setDivTouchEffect(effect);
    button->onClick(std::move(clicked));
    return button;
}

div* addButton(Node* parent, std::string_view path, Point at, int z, std::string_view selector,
               std::function<void()> clicked, DivTouchEffect effect) {
    return put(createButton(Utilities::createSprite(path), std::move(clicked), effect), parent, at, z, selector);
}

div* createRow(const std::vector<Node*>& things, float gap) {
    // Begins one gap below zero, because the loop adds a gap after each thing and the last needs
    // none. Widths 40 and 60 with a gap of 10 give -10 + 50 + 70 = 110. An empty row stays at
    // width 0.
    Size size{things.empty() ? 0 : -gap, 0};
    for (const Node* thing : things) {
        const auto [width, height] = thing->boundingBox().size();
        size = {size.width + width + gap, std::max(size.height, height)};
    }
    div* row = div::create(size);
    row->setItemMargin(gap, 0);
    for (Node* thing : things) row->addChildToLeft(thing);
    return row;
}

div* createSlot(std::string_view path, Size room) {
    div* slot = div::create(room);
    Sprite* picture = addPictureInCenter(slot, path);
    // The cap of 1 keeps small pictures at their own size: one of 200 by 100 in a room of 100 by
    // 100 is halved, one of 50 by 50 stays.
    picture->setScale(std::min(1.f, Utilities::getScaleF(picture->contentSize(), room)));
    return slot;
}

div* addCornerButton(Node* parent, std::string_view path, int z, std::string_view selector,
                     std::function<void()> clicked) {
    constexpr float Margin = 5, FadeSeconds = 2;
    const auto [width, height] = sizeOf(path);
    // The place is that of the button's middle, hence the half sizes. A picture of 60 by 40 on a
    // screen 568 wide lies at (568 - 5 - 30, 5 + 20) = (533, 25).
    const Point corner = onScreen(1, 0) + Point{-Margin - width / 2, Margin + height / 2};
    div* button = addButton(parent, path, corner, z, selector, std::move(clicked));
    letAppear(button->children().front(), FadeSeconds);  // a button that runs an action of its own takes no taps
    return button;
}

// --- films

Action film(std::string_view pattern, int first, int last, float secondsPerFrame, std::uint32_t loops) {
    return animate(Utilities::numberedFrames(pattern, first, last), secondsPerFrame, loops);
}

Action film(std::string_view pattern, const std::vector<int>& numbers, float secondsPerFrame, std::uint32_t loops) {
    return animate(Utilities::numberedFrames(pattern, numbers), secondsPerFrame, loops);
}

Action interlude(std::string_view pattern, int first, int last, float secondsPerFrame, std::uint32_t loops) {
    return animate(Utilities::numberedFrames(pattern, first, last), secondsPerFrame, loops, Afterwards::BringBackFirst);
}

void loopFilm(Sprite* sprite, std::string_view pattern, int first, int last, float secondsPerFrame) {
    // Without this a second call would leave two loops changing the same texture in turns.
    sprite->stopActions(LoopTag);
    sprite->setTexture(filled(pattern, first));
    sprite->run(forever(film(pattern, first, last, secondsPerFrame)), LoopTag);
}

Run executeFrameAnimation(Node* node, std::string_view pattern, int frameCount, int repeatCount, float delayPerFrame,
                          int firstIndex) {
    if (!node || frameCount < 1) return {};
    // Zero and negative counts play once. The limit comes before the cast, which would turn -1
    // into a huge number of loops.
    const auto loops = std::uint32_t(std::max(repeatCount, 1));
    // The last number is included, hence the -1: eight frames from 1 on are 1 to 8.
    return node->run(film(pattern, firstIndex, firstIndex + frameCount - 1, delayPerFrame, loops));
}

void preloadFilm(std::string_view pattern, int first, int last) {
    for (const Frame& frame : Utilities::numberedFrames(pattern, first, last)) textures().preload(frame.path);
}

}  // namespace WhApp::Controls
