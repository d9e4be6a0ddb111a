// Data, selectors and measures of nodes, and the effects that screens share.
#include "common/WhApp.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "tests/support/OnStage.h"

namespace WhApp {

using testing::ElementsAre;

namespace {

struct Dom : testing_support::OnStage {
    Node* named(Node* parent, std::string_view selector = "") {
        Node* node = Node::create();
        // A node without a selector is left untouched, so it has no record; tests below depend on
        // that.
        if (!selector.empty()) DomUtils::setSelector(node, selector);
        parent->add(node);
        return node;
    }
};

}  // namespace

TEST_F(Dom, AKeyKeepsItsFirstValueUntilNullTakesItAway) {
    Node* node = named(scene);
    int a = 1, b = 2;
    EXPECT_EQ(DomUtils::getData(node, "key"), nullptr);
    EXPECT_EQ(node->record(), nullptr);  // reading makes nothing
    DomUtils::setData(node, "key", &a);
    // The key is taken, so this value is dropped without notice. To change one, set null first, as
    // the next lines do. Raw pointers like these stay the caller's property.
    DomUtils::setData(node, "key", &b);
    EXPECT_EQ(DomUtils::getData<int>(node, "key"), &a);
    DomUtils::setData(node, "key", nullptr);
    DomUtils::setData(node, "key", &b);
    EXPECT_EQ(DomUtils::getData<int>(node, "key"), &b);

    auto owned = std::make_shared<int>(7);
    // A shared pointer is kept by the node as a second owner, hence the count of 2.
    DomUtils::setData(node, "owned", owned);
    EXPECT_EQ(owned.use_count(), 2);
    node->remove();
    // A removed node is let go when the stage steps, and its data goes with it.
    stage().step();
    EXPECT_EQ(owned.use_count(), 1);  // gone with its node
}

TEST_F(Dom, ACloserNodeIsFoundBeforeADeeperOne) {
    Node* a = named(scene);
    Node* b = named(scene, "x");
    Node* a1 = named(a, "x");
    // Direct children are looked at before the search goes deeper, so b wins although a, which
    // holds a1, comes first. The search for all matches runs through a's subtree before it reaches
    // b and lists a1 first.
    EXPECT_EQ(DomUtils::querySelector(scene, "x"), b);
    EXPECT_THAT(DomUtils::querySelectorAll(scene, "x"), ElementsAre(a1, b));

    Node* aDeep = named(named(a), "y");
    named(b, "y");
    // Below the direct children the search isn't level by level: a's whole subtree comes before
    // b's, so a match three levels down beats one two levels down.
    EXPECT_EQ(DomUtils::querySelector(scene, "y"), aDeep);  // one subtree after the other

    Node* button = named(scene, "my_btn");
    named(a, "btn_play");
    // A part of the name is enough here, while querySelector needs all of it. The button wins over
    // btn_play as a direct child of the scene.
    EXPECT_EQ(DomUtils::querySelectorLike(scene, "btn"), button);
    EXPECT_EQ(DomUtils::querySelector(scene, "btn"), nullptr);
    EXPECT_EQ(DomUtils::querySelector(nullptr, "x"), nullptr);
    EXPECT_TRUE(DomUtils::querySelectorAllLike(nullptr, "").empty());
}

TEST_F(Dom, AttributesAreFoundByTheirExactValue) {
    Node* marked = named(named(scene));
    DomUtils::setAttribute(marked, "isLast", "true");
    EXPECT_EQ(DomUtils::queryAttribute(scene, "isLast", "true"), marked);
    EXPECT_EQ(DomUtils::queryAttribute(scene, "isLast", "tru"), nullptr);
    // An empty selector passes over nodes without a record, so the two nodes above this one don't
    // match.
    EXPECT_EQ(DomUtils::querySelector(scene, ""), marked);  // it has a record, without a name
    // Unlike data under a key, an attribute is overwritten by a second call. One that was never
    // set reads as an empty string.
    DomUtils::setAttribute(marked, "isLast", "false");
    EXPECT_EQ(DomUtils::getAttribute(marked, "isLast"), "false");
    EXPECT_EQ(DomUtils::getAttribute(scene, "isLast"), "");
}

TEST_F(Dom, TagsAreFoundOncePerParent) {
    Node* a = named(scene);
    Node* b = named(scene);
    Node* deep = named(a);
    for (Node* node : {a, b, deep}) node->setTag(5);
    // The search takes the first match among the children of each parent: a hides its sibling b,
    // while deep has another parent and is found as well.
    EXPECT_THAT(DomUtils::getChildrenByTagRecursive(scene, 5), ElementsAre(a, deep));
    EXPECT_EQ(DomUtils::getChildByTag(scene, 5), a);
}

TEST_F(Dom, ASubtreeIsTakenApartButSystemLabelsStayWhole) {
    Node* page = named(scene);
    Node* inner = named(named(page));
    // The reference keeps the label alive after it is taken from its parent, so its glyph can
    // still be checked.
    Ref<Node> label = WhLabel::createLabel("Hi", "Some Family.TTF", 12);
    Node* glyph = named(label);
    inner->add(label);
    DomUtils::removeChildenRecursive(page);
    EXPECT_EQ(page->childCount(), 0u);
    // Still readable although inner has been detached, because the stage hasn't stepped since.
    EXPECT_EQ(inner->childCount(), 0u);
    EXPECT_EQ(glyph->parent(), label);

    // One match lies inside the other, so the removal has to cope with a node whose parent goes
    // too.
    named(named(page, "old"), "old");
    Node* kept = named(page, "new");
    DomUtils::removeChildrenRecursive(page, "old");
    EXPECT_THAT(page->children(), ElementsAre(kept));
}

// --- measures

TEST_F(Dom, OverlapsAreMeasuredToTheFarEdge) {
    struct Case {
        Rect a, b;
        // The mean is twice the shared area over the sum of both areas, and ofA is the shared area
        // over the first one's, in percent. In the last row 5 x 5 = 25 are shared: 50 / 400 gives
        // 12.5 and 25 / 100 gives 25. A gap counts as negative width, so 2 points apart make -20.
        // A second rectangle inside the first is measured to the first one's far edge: 8 x 10 =
        // 80, not 30, which can push the mean past 100.
        float mean, ofA;
    };
    const Case cases[] = {
        {{0, 0, 10, 10}, {0, 0, 10, 10}, 100, 100},
        {{0, 0, 10, 10}, {5, 0, 10, 10}, 50, 50},
        {{0, 0, 10, 10}, {10, 0, 10, 10}, 0, 0},
        {{0, 0, 10, 10}, {12, 0, 10, 10}, -20, -20},
        {{0, 0, 10, 10}, {2, 0, 3, 10}, 2 * 80 / 1.3f, 80},  // the second lies inside the first
        {{0, 0, 10, 10}, {5, 5, 10, 30}, 12.5f, 25},
    };
    for (const Case& c : cases) {
        EXPECT_NEAR(DomUtils::rectOverlapPercentage(c.a, c.b), c.mean, 0.01) << c.b.x;
        EXPECT_NEAR(DomUtils::rectSrcOverlapPercentage(c.a, c.b), c.ofA, 0.01) << c.b.x;
    }
}

TEST_F(Dom, DistanceIsTheShortestBetweenCornersAndCentres) {
    Node* a = box({20, 20}, {100, 100});
    Node* b = box({20, 20}, {150, 100});
    // The facing edges are at x 110 and 140, 30 apart, which beats the 50 between the centres.
    // With a node missing the answer is 2 to the power of 31, so that it loses every comparison
    // for the nearest.
    EXPECT_FLOAT_EQ(DomUtils::distance(a, b), 30);
    EXPECT_FLOAT_EQ(DomUtils::distance(a, nullptr), 2147483648.f);
    EXPECT_EQ(DomUtils::spriteOverlapPercentage(a, nullptr), 0);
}

TEST_F(Dom, AScaledNodeIsTouchedWhereItIsSeen) {
    Node* node = box({100, 100}, {200, 200});
    node->setScale(0.5f);
    // At half size the node covers 175 to 225. The point at 230 would still lie inside the
    // unscaled box, which reaches 250.
    EXPECT_TRUE(DomUtils::isTouchInsideNode(node, {0, {224, 224}, {}, {}}));
    EXPECT_FALSE(DomUtils::isTouchInsideNode(node, {0, {230, 200}, {}, {}}));
}

// --- nodes and effects

TEST_F(Dom, OutlinesComeOffOneByOne) {
    Node* node = box({50, 50});
    DomUtils::wrapNodeWithRectangle(node, "ff0000", 200);
    DomUtils::wrapNodeWithRectangle(node, "ff0000", 200);
    // Each call takes one outline off and says whether there was one, so two wraps need two calls.
    EXPECT_TRUE(DomUtils::unWrapNodeRectangle(node));
    EXPECT_TRUE(DomUtils::unWrapNodeRectangle(node));
    EXPECT_FALSE(DomUtils::unWrapNodeRectangle(node));
}

TEST_F(Dom, ABackgroundWithoutItsPictureIsWhite) {
    for (const char* path : {"sky_676x320.png", "absent.png"}) {
        // The height comes before the width, and the point is the lower left corner. The size is
        // the same with or without the picture.
        Sprite* background = DomUtils::createBackgroundNode({10, 20}, 320, 676, path);
        EXPECT_EQ(background->boundingBox(), Rect(10, 20, 676, 320)) << path;
    }
}

TEST_F(Dom, AMessageFliesUpAndMakesWayForTheNext) {
    Node* node = box({100, 50});
    DomUtils::showFlyingMessageOnNode(node, "well done");
    DomUtils::showFlyingMessageOnNode(node, "great");
    // The second message removes the first at once instead of waiting for it to fade.
    ASSERT_EQ(node->childCount(), 1u);
    Node* message = node->children().front();
    EXPECT_EQ(message->opacity(), 0);
    play(1);
    EXPECT_EQ(message->opacity(), 255);
    play(1.5f);
    EXPECT_EQ(message->opacity(), 0);
    EXPECT_NEAR(message->position().y, 45, 0.01);
}

TEST_F(Dom, ACopyOfASpriteHasItsPartsAndIsTintedByItself) {
    Sprite* car = onScene(Sprite::create("car_100x40.png"), {50, 60});
    Sprite* wheel = Sprite::create("wheel_20x20.png");
    wheel->setPosition(25, 0);
    wheel->setOpacity(100);
    car->add(wheel);
    Sprite* copy = DomUtils::duplicateSprite(car);
    // The tint reaches the children of the copy. The original wheel staying white shows that the
    // copy has parts of its own.
    DomUtils::deepSetColor(copy, "FF0000");
    EXPECT_EQ(copy->boundingBox(), car->boundingBox());
    ASSERT_EQ(copy->childCount(), 1u);
    const Node* copiedWheel = copy->children().front();
    EXPECT_EQ(copiedWheel->position(), Point(25, 0));
    EXPECT_EQ(copiedWheel->opacity(), 100);
    EXPECT_EQ(copiedWheel->color(), Color3::Red);
    EXPECT_EQ(wheel->color(), Color3::White);
}

TEST_F(Dom, ANodeKeepsItsPlaceAndItsMotionUnderANewParent) {
    Node* ball = named(scene);
    ball->setPosition(100, 100);
    ball->run(moveBy(1, {30, 0}));
    Node* basket = named(scene);
    basket->setPosition(40, 70);
    // In the basket's terms the ball is at (60, 30). Its motion has to survive the move and go on
    // from there to (90, 30), which is (130, 100) on the stage; if it were stopped, the ball would
    // stay at x 100.
    DomUtils::switchNodeParent(ball, basket, 3);
    EXPECT_EQ(ball->parent(), basket);
    play(1.5f);
    EXPECT_NEAR(ball->worldPosition().distanceTo({130, 100}), 0, 0.01);
}

TEST_F(Dom, DriftingPicturesLeaveTheMiddleFree) {
    Node* sky = box({300, 1000});
    DomUtils::addFloatingDropsAnimation(sky, "drop_{0}.png", 3);
    EXPECT_GT(sky->childCount(), 20u);
    for (auto& drop : sky->children()) {
        float y = drop->position().y;
        // In a node 1000 high the band from 310 to 710 has to stay empty.
        EXPECT_TRUE(y < 250 + 60 || y >= 700 + 10) << y;
    }
    // A node without height gets no pictures at all.
    Node* flat = box({300, 0});
    DomUtils::addFireFlyAnimation(flat, "fly.png");
    EXPECT_EQ(flat->childCount(), 0u);
}

}  // namespace WhApp
