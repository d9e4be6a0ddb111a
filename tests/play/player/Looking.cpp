// The player's eyes.
#include "controls/ui/DomUtils.h"
#include "engine/window.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/player/Screen.h"

#include <filesystem>
#include <set>

namespace play {
namespace {

using namespace WhApp;

constexpr int LeastCoveringAlpha = 128;

// A list that clips shows just what it lets fingers through to.
struct Clipping : Node {
    // Being derived from Node lets it name letsTouchThrough, which the member pointer then calls
    // on each ancestor. It begins at the parent, so a list isn't hidden by its own clipping.
    static bool hides(const Node* node, Point world) {
        for (const Node* above = node->parent(); above; above = above->parent())
            if (!(above->*&Clipping::letsTouchThrough)(world)) return true;
        return false;
    }
};

bool fillsItsBox(Node* node) {
    // A sprite without a texture still counts if its rectangle has a width.
    if (const auto* sprite = dynamic_cast<Sprite*>(node)) return sprite->texture() || sprite->textureRect().width > 0;
    if (const auto* label = dynamic_cast<Label*>(node)) return !label->text().empty();
    return dynamic_cast<ColorLayer*>(node);
}

// Their boxes say nothing of where they draw.
bool drawsFreely(Node* node) {
    return dynamic_cast<DrawNode*>(node) || dynamic_cast<Particles*>(node);
}

bool isBoxSeen(Node* node) {
    const Rect box = node->worldBox(), all = screen();
    const float left = std::max(box.minX(), all.minX()), right = std::min(box.maxX(), all.maxX());
    const float bottom = std::max(box.minY(), all.minY()), top = std::min(box.maxY(), all.maxY());
    // A node without a size has no area to overlap the screen. It counts if it isn't something
    // that should fill its box and its centre is on the screen.
    if (node->contentSize() == Size{}) return !fillsItsBox(node) && all.contains(box.center());
    if (left >= right || bottom >= top) return false;
    // Tries the middle and two opposite corners of the part on the screen. One point that no list
    // clips is enough, so an item scrolled halfway out can still be seen.
    const Point points[] = {{(left + right) / 2, (bottom + top) / 2}, {left, bottom}, {right, top}};
    return std::ranges::any_of(points, [&](Point point) { return !Clipping::hides(node, point); });
}

// The order matters: paintOf combines children with std::max, so Seen must be the greatest and
// None the least.
enum class Paint { None, Unseen, Seen };

// Sums up a node and everything below it. None means that nothing there draws at all, which isSeen
// treats differently from Unseen, where something could draw but doesn't show.
Paint paintOf(Node* node) {
    Paint paint = Paint::None;
    if (fillsItsBox(node) || drawsFreely(node)) {
        if (node->isVisible() && node->shownOpacity() > 0 && (drawsFreely(node) || isBoxSeen(node))) return Paint::Seen;
        paint = Paint::Unseen;
    }
    for (const auto& child : node->children()) {
        paint = std::max(paint, paintOf(child));
        // A visible child of a hidden node is still unseen, as a child's own flag says nothing of
        // its parents.
        if (paint == Paint::Seen) return node->isVisible() ? Paint::Seen : Paint::Unseen;
    }
    return paint;
}

void collect(Node* node, Nodes& nodes) {
    if (!node->isVisible()) return;
    const auto children = node->children();
    auto next = children.begin();
    // Children with a negative z are drawn behind their parent, so they come before it in the
    // list. This stops at the first other one and thus relies on children sorted by z.
    for (; next != children.end() && (*next)->z() < 0; ++next) collect(*next, nodes);
    nodes.push_back(node);
    for (; next != children.end(); ++next) collect(*next, nodes);
}

int alphaAt(Sprite* sprite, Point world) {
    const Image* image = sprite->texture() ? sprite->texture()->toImage() : nullptr;
    // Without pixels to read, the sprite counts as opaque over its whole box.
    if (!image) return 255;
    const Point own = sprite->toLocal(world);
    // The place within the sprite as shares of its size, from 0 to 1, counted from the left and
    // from the bottom.
    const float across = own.x / sprite->contentSize().width, up = own.y / sprite->contentSize().height;
    const Rect cut = sprite->textureRect();
    const Size whole = sprite->texture()->size();
    // A render target's picture is read back upright, while its sprite is flipped.
    const bool isUpsideDown = sprite->isFlippedY() && !dynamic_cast<RenderTarget*>(sprite->parent());
    const float x = cut.x + cut.width * (sprite->isFlippedX() ? 1 - across : across);
    // Image rows count from the top. In a cut 100 high, a point a quarter of the way up lies at
    // 75, or at 25 if the picture is upside down.
    const float y = cut.y + cut.height * (isUpsideDown ? up : 1 - up);
    // The image may have more pixels than the texture has units, so the place is scaled from one
    // to the other. A point outside the image counts as transparent.
    const int column = int(x / whole.width * float(image->width())),
              row = int(y / whole.height * float(image->height()));
    return image->contains(column, row) ? image->pixel(column, row)[3] : 0;
}

bool covers(Node* node, Point point) {
    if (!fillsItsBox(node) || !node->containsWorldPoint(point) || Clipping::hides(node, point)) return false;
    auto* sprite = dynamic_cast<Sprite*>(node);
    // Opacity and alpha work together: 200 and 180 give about 141, which covers, while 150 and 180
    // give about 105, which lets the eye through.
    return node->shownOpacity() * (sprite ? alphaAt(sprite, point) : 255) / 255 >= LeastCoveringAlpha;
}

bool hasPicture(Node* node, std::string_view part) {
    const std::string picture = ownPicture(node);
    return !picture.empty() && picture.find(part) != picture.npos;
}

std::string nameOf(Node* node) {
    const std::string selector = DomUtils::getSelector(node);
    return selector.empty() ? node->name() : selector;
}

std::size_t countFrom(Node* node) {
    std::size_t count = 1;
    for (const auto& child : node->children()) count += countFrom(child);
    return count;
}

// What a quiz wants touched or dropped on, and whatever else listens to fingers and is no mere ground.
bool isForFingers(Node* node, const AttributeBasedQuizLayer* quiz) {
    // In an attribute quiz its sprites are judged by the solution alone: a piece to be moved or
    // the target of one. Whether they listen to touches doesn't matter.
    if (auto* sprite = AttributeQuizBaseSprite::of(node); sprite && quiz) {
        const auto isGoal = [&](const auto& piece) { return piece->targetNode == sprite; };
        return quiz->isInSolutionSet(sprite) || std::ranges::any_of(quiz->solutionSet, isGoal);
    }
    // Something half as wide as the screen or wider is taken for ground, not for a thing to touch.
    return node->hearsTouches() && node->contentSize().width > 0 && node->worldBox().width < screen().width / 2;
}

}  // namespace

Rect screen() {
    return {{}, stage().visibleSize()};
}

Nodes inDrawingOrder() {
    Nodes nodes;
    if (Scene* scene = stage().scene()) collect(scene, nodes);
    // The sort must be stable: nodes with the same globalZ keep the order of the tree, which
    // decides what lies on top.
    if (!std::ranges::is_sorted(nodes, {}, &Node::globalZ)) std::ranges::stable_sort(nodes, {}, &Node::globalZ);
    return nodes;
}

bool isSeen(Node* node) {
    if (!node || !node->isOnStage()) return false;
    // paintOf looks downwards only, so a hidden ancestor has to be found here.
    for (const Node* above = node; above; above = above->parent())
        if (!above->isVisible()) return false;
    const Paint paint = paintOf(node);
    // What never draws is an area for fingers, such as a door in a background picture.
    return paint == Paint::None ? node->shownOpacity() > 0 && isBoxSeen(node) : paint == Paint::Seen;
}

std::string ownPicture(Node* node) {
    const auto* sprite = dynamic_cast<Sprite*>(node);
    // The texture's path goes first. A texture without one, or none at all, falls back on the path
    // that the quiz sprite keeps.
    if (sprite && sprite->texture() && !sprite->texture()->path().empty()) return sprite->texture()->path();
    const auto* quizSprite = AttributeQuizBaseSprite::of(node);
    return quizSprite ? quizSprite->filePath : "";
}

Nodes menuButtons() {
    Nodes buttons = inDrawingOrder();
    std::erase_if(buttons, [](Node* node) {
        const std::string name = nameOf(node);
        const bool isButton = name.ends_with("homeButton") || name.ends_with("nextButton") || name == "homeButtonSp" ||
                              name == "hintButton";
        return !isButton || !isSeen(node);
    });
    return buttons;
}

// A node is within itself. If the ancestor isn't met, the walk ends at null, which reads as false.
bool isWithin(const Node* node, const Node* ancestor) {
    while (node && node != ancestor) node = node->parent();
    return node;
}

std::string inWords(Node* node) {
    const Point place = node->worldBox().center();
    const std::string name = nameOf(node), picture = ownPicture(node);
    return "'" + name + (name.empty() || picture.empty() ? "" : " ") + picture + "' at " +
           std::to_string(int(place.x)) + ", " + std::to_string(int(place.y));
}

std::string screenInWords() {
    constexpr std::size_t Most = 60;
    std::set<std::string> names;
    for (Node* node : inDrawingOrder()) {
        // The limit is tested before a node adds its name and perhaps its file, so the last one
        // can bring the set to 61.
        if (names.size() >= Most || !isSeen(node)) continue;
        names.insert(nameOf(node));
        if (const std::string picture = ownPicture(node); picture.find("://") == picture.npos)
            names.insert(std::filesystem::path(picture).filename());
    }
    std::string words;
    for (const std::string& name : names) words += (words.empty() ? "" : ", ") + name;
    return words;
}

Nodes Player::seesAll(const std::function<bool(Node*)>& passes) const {
    Nodes found = inDrawingOrder();
    // The caller's test runs first, which spares the walk through the tree that isSeen makes for
    // nodes nobody asked about.
    std::erase_if(found, [&](Node* node) { return !passes(node) || !isSeen(node); });
    return found;
}

Nodes Player::seesAll(std::string_view selector) const {
    return seesAll([&](Node* node) { return node->name() == selector || DomUtils::getSelector(node) == selector; });
}

// Of several matches this gives the one drawn first, so the lowest, while seesText gives the one
// drawn last.
Node* Player::sees(std::string_view selector) const {
    const Nodes found = seesAll(selector);
    return found.empty() ? nullptr : found.front();
}

Nodes Player::seesPictures(std::string_view part) const {
    return seesAll([&](Node* node) { return hasPicture(node, part); });
}

Node* Player::seesPicture(std::string_view part) const {
    const Nodes found = seesPictures(part);
    return found.empty() ? nullptr : found.front();
}

Node* Player::seesText(std::string_view text) const {
    const Nodes found = seesAll([&](Node* node) {
        const auto* label = dynamic_cast<Label*>(node);
        return label && label->text() == text;
    });
    return found.empty() ? nullptr : found.back();
}

bool Player::canSee(Node* node) const {
    return isSeen(node);
}

std::string Player::pictureOf(Node* node) const {
    if (!node) return {};
    // The node's own picture is taken whether it shows or not. Without one, its visible children
    // are searched in depth, and the first picture found stays.
    std::string picture = ownPicture(node);
    for (const auto& child : node->children())
        if (picture.empty() && isSeen(child)) picture = pictureOf(child);
    return picture;
}

bool Player::shows(Node* node, std::string_view part) const {
    return node && std::ranges::any_of(seesPictures(part), [&](Node* found) { return isWithin(found, node); });
}

Node* Player::topmostAt(Point point) const {
    const Nodes nodes = inDrawingOrder();
    // Searches from the last drawn to the first, so the first node that covers the point is the
    // one on top.
    const auto found = std::find_if(nodes.rbegin(), nodes.rend(), [&](Node* node) { return covers(node, point); });
    return found == nodes.rend() ? nullptr : *found;
}

bool Player::isOnTop(Node* node) const {
    if (!isSeen(node)) return false;
    const Nodes nodes = inDrawingOrder();
    const Point middle = node->worldBox().center();
    // Looks only at what is drawn from the node onwards. Its own children don't count as covering
    // it, and just its middle is tested, so a covered edge goes unnoticed.
    return std::none_of(std::ranges::find(nodes, node), nodes.end(),
                        [&](Node* other) { return !isWithin(other, node) && covers(other, middle); });
}

Color4 Player::colorAt(Point point) {
    const Image* image = demandGraphics() ? stage().takePicture() : nullptr;
    if (!image) fails("there is nothing to draw with");
    const Rect page = pageArea();
    const int x = int(page.x + point.x / screen().width * page.width);
    // Points count from the bottom, pixel rows from the top. With an image and a page both 800
    // high, page.y at 0 and a screen of 400, a point at y = 100 is found in row 600.
    const int y = int(float(image->height()) - page.y - point.y / screen().height * page.height);
    if (!image->contains(x, y)) fails("looked at a point off the screen");
    const std::uint8_t* pixel = image->pixel(x, y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

Texts Player::findsUnderButtons() {
    const auto* quiz = sees<AttributeBasedQuizLayer>();
    // The references hold the nodes through the second of waiting, and the stored places tell
    // afterwards which of them moved.
    std::vector<std::pair<Ref<Node>, Point>> things;
    for (Node* node : seesAll([&](Node* node) { return isForFingers(node, quiz); }))
        things.emplace_back(node, node->worldBox().center());
    waits(1);
    Texts found;
    for (Node* button : menuButtons()) {
        for (const auto& [thing, place] : things) {
            if (isWithin(thing, button) || isWithin(button, thing) || !isSeen(thing)) continue;
            // What moved in that second is only passing by. A thing that stayed is reported when
            // its middle lies in the button's box.
            if (thing->worldBox().center() == place && button->worldBox().contains(place))
                found.push_back(inWords(thing) + " lies under " + nameOf(button));
        }
    }
    return found;
}

// Hidden nodes count too, and so does the scene itself.
std::size_t Player::nodeCount() const {
    return stage().scene() ? countFrom(stage().scene()) : 0;
}

}  // namespace play
