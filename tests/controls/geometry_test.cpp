// Grids, patterns, angles, gestures and things that scroll by themselves.
#include "common/WhApp.h"
#include "controls/interactive/InfiniteParallaxNodeV2.h"
#include "controls/interactive/PointHelpers.h"
#include "controls/ui/AcceleratedScrollBehavior.h"
#include "controls/ui/EmbeddedSpriteContainer.h"
#include "controls/ui/GestureLayer.h"
#include "controls/ui/LayoutHelper.h"
#include "tests/support/OnStage.h"

namespace WhApp {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Points = std::vector<Point>;

void expectPoints(const Points& points, const Points& expected) {
    // Guards the indexing below. A failed assertion leaves this helper but not the test that
    // called it.
    ASSERT_EQ(points.size(), expected.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
        EXPECT_NEAR(points[i].x, expected[i].x, 0.01) << i;
        EXPECT_NEAR(points[i].y, expected[i].y, 0.01) << i;
    }
}

// For tests that need a stage; those that just calculate use plain TEST.
struct Geometry : testing_support::OnStage {};

}  // namespace

TEST(LayoutHelper, CutsARectangleIntoCells) {
    struct Case {
        Rect area;
        LayoutGrid kind;
        int rows, columns;
        // Cells run from left to right and from the bottom row up. Staggering costs half a cell:
        // 200 / 2.5 = 80 high, so the middle column starts at 80 instead of 40; likewise 250 / 2.5
        // = 100 wide, with the upper row moved by 50. FourAndCentre gives five points even for one
        // row and one column, and no rows give no cells.
        Points cells;
    };
    const Rect wide{0, 0, 300, 200};
    const Case cases[] = {
        {wide, LayoutGrid::Regular, 2, 3, {{50, 50}, {150, 50}, {250, 50}, {50, 150}, {150, 150}, {250, 150}}},
        {{10, 20, 300, 200}, LayoutGrid::Regular, 1, 1, {{160, 120}}},
        {wide, LayoutGrid::ColumnStaggered, 2, 3, {{50, 40}, {150, 80}, {250, 40}, {50, 120}, {150, 160}, {250, 120}}},
        {{0, 0, 250, 200}, LayoutGrid::RowStaggered, 2, 2, {{50, 50}, {150, 50}, {100, 150}, {200, 150}}},
        {{100, 100, 200, 200},
         LayoutGrid::FourAndCentre,
         1,
         1,
         {{150, 150}, {250, 150}, {150, 250}, {250, 250}, {200, 200}}},
        {{100, 100, 200, 100}, LayoutGrid::Diamond, 1, 1, {{25, 50}, {100, 78.5f}, {175, 50}, {100, 21.5f}}},
        {wide, LayoutGrid::Regular, 0, 3, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.kind));
        expectPoints(LayoutHelper::getLocationsInGrid(c.area, c.kind, c.rows, c.columns).cells, c.cells);
    }
    // Rows are filled up, so there can be more cells than items: 3 items get 4 cells and 5 get 6.
    for (auto [items, cells] : {std::pair(0, 0), {1, 1}, {2, 2}, {3, 4}, {5, 6}, {9, 9}})
        EXPECT_EQ(LayoutHelper::getLocationsInGridForNumberOfItems(wide, items).cells.size(), std::size_t(cells));
}

TEST(LayoutHelper, StepsToNeighbouringCells) {
    auto grid = LayoutHelper::getLocationsInGrid({0, 0, 300, 200}, LayoutGrid::Regular, 2, 3);
    // Turns a step into indices. The grid is captured by reference because iterators can be
    // subtracted only within the same container.
    auto step = [&](auto to, int from) { return to(grid, grid.cells.begin() + from) - grid.cells.begin(); };
    EXPECT_EQ(step(LayoutHelper::getLeft, 1), 0);
    EXPECT_EQ(step(LayoutHelper::getLeft, 0), 0);
    // Right and left follow the order of the cells, so the end of the lower row leads on to the
    // start of the upper one. Up and down move by the three columns and stay put where there is no
    // such row.
    EXPECT_EQ(step(LayoutHelper::getRight, 2), 3);
    EXPECT_EQ(step(LayoutHelper::getRight, 5), 5);
    EXPECT_EQ(step(LayoutHelper::getTop, 1), 4);
    EXPECT_EQ(step(LayoutHelper::getTop, 4), 4);
    EXPECT_EQ(step(LayoutHelper::getBottom, 3), 0);
    EXPECT_EQ(step(LayoutHelper::getBottom, 2), 2);
}

TEST(LayoutHelper, TellsPointsOfARectangle) {
    // The height is passed before the width: the rectangle is 200 wide and 100 high, and its side
    // centres come as left, top, right, bottom.
    expectPoints(LayoutHelper::getRectangleSideCenters({10, 20}, 100, 200).cells,
                 {{10, 70}, {110, 120}, {210, 70}, {110, 20}});
    // The last argument is the size of a thing to fit into each corner, so the points move in by
    // half of it: 10 + 10 = 20 and 20 + 5 = 25.
    expectPoints(LayoutHelper::getRectangleCorners({10, 20}, 100, 200, {20, 10}).cells,
                 {{20, 25}, {20, 115}, {200, 115}, {200, 25}});
}

TEST_F(Geometry, CountedThingsFillTheirCardAtEveryScale) {
    for (float scale : {1.f, 0.5f}) {
        Sprite* card = Sprite::solid({200, 100}, Color3::White);
        card->setScale(scale);
        card->setPosition(500, 300);
        EmbeddedSpriteContainer::populateContainer(card, "apple.png", 4);
        Points items;
        for (auto& item : card->children()) items.push_back(item->position());
        // Four items share the card as 2 x 2 cells of 100 x 50, the upper row first. These are
        // places inside the card, so its scale doesn't change them.
        expectPoints(items, {{50, 75}, {150, 75}, {50, 25}, {150, 25}});
        EXPECT_FLOAT_EQ(card->children().front()->scale(), 0.7f);
        Points absolute;
        EmbeddedSpriteContainer::getAbsolutePositionsForInnerItem(absolute, card, 4);
        // The first item is 50 left of and 25 above the card's centre. At half scale that makes
        // (475, 312.5).
        expectPoints({absolute.front()}, {{500 - 50 * scale, 300 + 25 * scale}});
    }
    for (int count = 1; count <= 9; ++count) {
        Points places;
        EmbeddedSpriteContainer::calculatePositions(places, {100, 100}, count);
        // As many places as things, with no filling up of rows as in the grid above.
        EXPECT_EQ(places.size(), std::size_t(count));
    }
}

TEST(PointHelpers, AnglesAreClockwise) {
    EXPECT_NEAR(computeSignedAngle({1, 0}, {0, -1}), 90, 1e-3);
    EXPECT_NEAR(computeSignedAngle({1, 0}, {0, 1}), -90, 1e-3);
    // Half a turn comes out as 180, not -180. A vector without length has no direction and gives
    // 0.
    EXPECT_NEAR(computeSignedAngle({1, 0}, {-1, 0}), 180, 1e-3);
    EXPECT_EQ(computeSignedAngle({0, 0}, {1, 1}), 0);
}

TEST_F(Geometry, AnEndlessStripPutsWhatLeftBehindTheLastPicture) {
    auto* strip = onScene(InfiniteParallaxNodeV2::create(
        std::vector<std::string>{"a_100x40.png", "absent.png", "b_100x60.png", "c_100x50.png"}, 12));
    // The absent picture leaves no gap: three pictures of 100, as high as the highest.
    EXPECT_EQ(strip->contentSize(), Size(300, 60));
    auto xs = [&] {
        std::vector<float> all;
        for (auto& picture : strip->children()) all.push_back(picture->position().x);
        return all;
    };
    strip->startScrolling();
    stage().step(8);
    EXPECT_THAT(xs(), ElementsAre(-96, 4, 104));
    stage().step();
    // The ninth step brings the first picture to -108, past its own width, so it moves on by the
    // strip's 300 to 192. The 8 points of overshoot are kept; without them a gap would open. The
    // children keep their order, only their positions change.
    EXPECT_THAT(xs(), ElementsAre(192, -8, 92));
    strip->stopScrolling();
    stage().step();
    EXPECT_THAT(xs(), ElementsAre(192, -8, 92));
}

TEST_F(Geometry, AnEnlargedPictureOfAStripStaysUntilItIsOutOfSight) {
    Node* hill = Sprite::create("a_100x40.png");
    hill->setScale(2);
    auto* strip = onScene(InfiniteParallaxNodeV2::create({hill, Sprite::create("b_100x60.png")}, 150));
    strip->scroll();
    // Enlarged to 200 the hill still shows 50 points at -150. The next step takes it to -300, and
    // the strip's width of 200 + 100 brings it back to 0.
    EXPECT_EQ(hill->position().x, -150);
    strip->scroll();
    EXPECT_EQ(hill->position().x, 0);
}

// --- flinging

TEST_F(Geometry, AFlingGoesOnAsFarAsItsSpeedCarries) {
    Node* panorama = box({100, 100});
    float way = 0;
    // The new object's first reference is taken over, not added to, so it is freed when the test
    // ends.
    auto scroll = Ref<AcceleratedScrollBehavior>::adopt(new AcceleratedScrollBehavior(
        panorama, [&](float step) { way += step; }, AcceleratedScrollDirection::Horizontal));
    auto fling = [&](float pointsPerStep) {
        way = 0;
        Touch touch{0, {0, 0}, {0, 0}, {0, 0}};
        scroll->onTouchesBegan({touch});
        for (int i = 0; i < 5; ++i) {
            // Time has to pass between the moves, or there would be no speed to measure.
            stage().step();
            touch.previousLocation = touch.location;
            touch.location.x += pointsPerStep;
            scroll->onTouchesMoved({touch});
        }
        scroll->onTouchesEnded({touch});
        // Longer than the longest fling: 4.544 / 0.001704 is about 2.7 seconds.
        stage().play(5);
    };
    // Speeds are in points a millisecond and a step lasts 1000 / 60 milliseconds, so perStep turns
    // one into the other.
    float perStep = 1000 / 60.f, braking = 3 * 568 / 1e6f, fastest = 8 * 568 / 1000.f;
    for (float speed : {0.5f, -2.f, 4.f, 4.5f}) {  // points a millisecond
        fling(speed * perStep);
        // Speed squared over twice the braking: 0.5 goes on for about 73 points. The drag itself,
        // some 42 points here, isn't part of the way, so the callback hears just what follows the
        // lift.
        EXPECT_NEAR(way, std::copysign(speed * speed / (2 * braking), speed), 1) << speed;
    }
    // Far too fast, so it is cut to the fastest speed allowed and carries about 6059 points.
    fling(50 * perStep);
    EXPECT_NEAR(way, fastest * fastest / (2 * braking), 1);
    // About 0.006 points a millisecond, too slow to start a fling.
    fling(0.1f);
    EXPECT_EQ(way, 0);
}

// --- gestures

namespace {

// Writes down each gesture it is told of; the distance is cut to whole points.
struct Gestures : GestureLayer {
    std::vector<std::string> said;
    void onTapGesture(Point) override { said.push_back("tap"); }
    void onDoubleTapGesture(Point) override { said.push_back("double tap"); }
    void onLongTapGesture(Point) override { said.push_back("long tap"); }
    void onSwipeGesture(GestureDirection direction, float distance, float) override {
        said.push_back("swipe " + std::to_string(int(direction)) + " " + std::to_string(int(distance)));
    }
};

}  // namespace

TEST_F(Geometry, FingersOnALayerAreReadAsGestures) {
    auto* layer = make<Gestures>();
    scene->add(layer);
    layer->setContentSize(190, 320);
    auto gesture = [&](Point way, float seconds, int moves = 1) {
        layer->said.clear();
        press({100, 100});
        for (int i = 1; i <= moves; ++i) {
            stage().play(seconds / float(moves));
            slide(Point{100, 100} + way * (float(i) / float(moves)));
        }
        lift(Point{100, 100} + way);
        // A tap is held back until no second one can follow, so the answer is read only after this
        // wait.
        stage().play(0.4f);
        return layer->said;
    };
    EXPECT_THAT(gesture({3, 0}, 0.1f), ElementsAre("tap"));
    EXPECT_THAT(gesture({0, 0}, 2.5f), ElementsAre("long tap"));
    EXPECT_THAT(gesture({-199, 0}, 0.3f), ElementsAre("swipe 1 199"));
    EXPECT_THAT(gesture({0, 112}, 0.3f), ElementsAre("swipe 3 112"));
    // The same way as the first swipe in twice the time is no swipe.
    EXPECT_THAT(gesture({-199, 0}, 0.6f), IsEmpty());
    EXPECT_THAT(gesture({0, 96}, 0.3f), IsEmpty());      // exactly 30 percent isn't enough
    // Each of the 20 moves is 3 points, as small as the one that still passed for a tap; the whole
    // way of 60 has to count.
    EXPECT_THAT(gesture({0, 60}, 0.4f, 20), IsEmpty());  // a slow scroll is no tap
    layer->said.clear();
    tap({100, 100});
    stage().play(0.15f);
    tap({100, 100});
    stage().play(0.4f);
    // The first tap isn't told separately once the second has come 0.15 seconds later.
    EXPECT_THAT(layer->said, ElementsAre("double tap"));
    EXPECT_FLOAT_EQ(layer->scale(), 1);
}

}  // namespace WhApp
