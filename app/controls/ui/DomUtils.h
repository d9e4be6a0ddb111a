// A small document model over the tree of nodes: named data, a selector and text attributes on any
// node, and the lookups that find nodes by them. Beside it the measures, simple nodes and stock effects
// that screens share.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

struct DomElementDataType {
    std::string selector;
    std::map<std::string, std::string, std::less<>> attributes;
};

// What a node carries in its record.
class DomElement : public Object {
public:
    // Keeps a value that is already there; null takes it away.
    void setData(std::string_view key, std::shared_ptr<void> value);
    void* getData(std::string_view key) const;

private:
    std::map<std::string, std::shared_ptr<void>, std::less<>> data_;
};

class DomUtils {
public:
    static constexpr int OutlineTag = 29999;     // of the frame that `wrapNodeWithRectangle` draws
    static constexpr int PulseActionTag = 1925;  // to stop `pulseEffect`
    static constexpr std::uint32_t ManyTimes = 16000;

    // --- data: a key keeps its first value until null takes it away
    static void setData(Node* node, std::string_view key, void* value);                  // the caller's
    static void setData(Node* node, std::string_view key, std::shared_ptr<void> value);  // lives with the node
    template <class T = void>
    static T* getData(const Node* node, std::string_view key) {
        return static_cast<T*>(findData(node, key));
    }

    // --- selector and attributes
    static void setSelector(Node* node, std::string_view name);
    static std::string getSelector(const Node* node);
    static void setAttribute(Node* node, std::string_view name, std::string_view value);
    static std::string getAttribute(const Node* node, std::string_view name);

    // --- lookups below `root`. One result: children before grandchildren, one subtree after the other.
    // All results: each node before its own children.
    static Node* querySelector(const Node* root, std::string_view name);
    static std::vector<Node*> querySelectorAll(const Node* root, std::string_view name);
    static Node* querySelectorLike(const Node* root, std::string_view text);
    static std::vector<Node*> querySelectorAllLike(const Node* root, std::string_view text);
    static Node* queryAttribute(const Node* root, std::string_view name, std::string_view value);
    static std::vector<Node*> queryAttributeAll(const Node* root, std::string_view name, std::string_view value);
    static Node* getChildByTag(const Node* node, int tag);
    static Node* getChildByTagRecursive(const Node* node, int tag) { return getChildByTag(node, tag); }
    // Of each node only the first child with the tag.
    static std::vector<Node*> getChildrenByTagRecursive(const Node* node, int tag);

    // --- subtrees
    static std::vector<Ref<Node>> getChildenRecursive(const Node* node);
    static void removeChildenRecursive(Node* node);                          // bottom-up; labels as a whole
    static void removeChildrenRecursive(Node* node, std::string_view name);  // those with this selector

    // --- measures
    // Percent of the two areas' mean, or of the first area; below 0 when the rectangles lie apart. The
    // overlap runs to the far edge of the rectangle that begins first, also when it spans the other one:
    // the games' thresholds are set against that.
    static float rectOverlapPercentage(Rect a, Rect b);
    static float rectSrcOverlapPercentage(Rect source, Rect other);
    // The same of two nodes, as they are seen on the screen; 0 for null.
    static float spriteOverlapPercentage(const Node* a, const Node* b);
    static float spriteSrcOverlapPercentage(const Node* source, const Node* other);
    // The shortest way between the corners and centres of the two boxes.
    static float distance(const Node* a, const Node* b);
    static bool isTouchInsideNode(const Node* node, const Touch& touch);
    static Point getLocationFromTouches(const Touches& touches) { return touches.front().location; }

    // --- simple nodes
    static Sprite* createRectangle(float height, float width, std::string_view hexColor, int opacity = 255);
    static Sprite* createLine(Size size, Color3 color);
    static Sprite* createBackgroundNode(Point origin, float height, float width, std::string_view imagePath);
    static Node* createBackgroundNode(Point origin, float height, float width, std::string_view topHexColor,
                                      std::string_view bottomHexColor);
    static DrawNode* wrapNodeWithRectangle(Node* node, std::string_view hexColor, int opacity, float padding = 3,
                                           float borderWidth = 1);
    static bool unWrapNodeRectangle(Node* node);
    static Sprite* textToSprite(std::string_view text, std::string_view prefix);  // a picture for each letter
    static Sprite* duplicateSprite(const Sprite* sprite);

    // --- whole subtrees
    static void deepSetColor(Node* node, std::string_view hexColor);
    static void FadeIn(Node* node);  // the descendants, not the node itself
    static void FadeOut(Node* node);
    static void fadeTo(Node* node, float seconds, int opacity);
    static void fadeTo(Sprite* sprite);
    static void switchNodeParent(Node* node, Node* newParent, int z);  // stays where it is on the screen

    // --- stock motions
    static void pendulamEffect(Node* node, float seconds = 1.5f, float degrees = 2);
    static void toAndFroEffect(Node* node);
    static void upDownEffect(Node* node, float seconds, float distance);
    static void glowEffect(Node* node);
    static void pulseEffect(Node* node);
    static void floatForeverMotion(Node* node);
    static void boxMotion(Node* node);

    // --- particles
    static Particles* createSparkleAtPosition(float x, float y);
    static Particles* createSparkleAtPositionWithScale(float x, float y, float scale);
    static Particles* createFireworks(float seconds);
    static void particalExplosion(Node* node);  // with its sound
    static void particalExplosion(Node* node, std::string_view texturePath);
    static void playExplosionEffect(Node* node);
    static void showSnowEffect(Node* node);

    // --- decorations
    static void showFlyingMessageOnNode(Node* node, std::string_view text);
    static void addMusicNodeAnimation(Node* node, std::string_view imagePattern);
    static void addFireFlyAnimation(Node* node, std::string_view imagePath);
    static void addFloatingDropsAnimation(Node* node, std::string_view imagePattern, int count, int z = 0,
                                          int firstRowStep = 40);

private:
    static void* findData(const Node* node, std::string_view key);
};

}  // namespace WhApp::Common
