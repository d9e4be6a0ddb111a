// The tiles, markers, colours and result panel that the drills share.
#include "activities/framework/ColorThemeManager.h"
#include "activities/framework/DraggableNode.h"
#include "activities/framework/ProgressBar.h"
#include "activities/framework/ScoreboardType1.h"
#include "tests/activities/ActivityTest.h"

using namespace WhApp;

namespace {

// Gives the tests a tile that stands at `home` and is ready for touches.
struct DrillWidgets : ActivityTest {
    static constexpr Point home{100, 100};
    static DraggableNode* tile() {
        DraggableNode* node = onStage(DraggableNode::create());
        node->setContentSize(40, 40);
        // With the anchor in the middle, a tile of 40 by 40 at (100, 100) reaches from 80 to 120
        // both ways.
        node->setAnchor(0.5f, 0.5f);
        node->setPosition(home);
        // This is the place to which a cancelled tile returns.
        node->setPositionConstraint(home);
        stage().play(0.5f);  // sooner, a touch in the same place would be meant for what was there before
        return node;
    }
};

}  // namespace

TEST_F(DrillWidgets, ATileFollowsOnlyWhenItMay) {
    const struct {
        Point from;
        bool isEnabled, isMovable, isTouched;
        Point end;
    } cases[] = {{{110, 100}, true, true, true, {190, 200}},
                 {{130, 100}, true, true, false, home},
                 {home, false, true, false, home},
                 {home, true, false, true, home}};
    for (const auto& expected : cases) {
        DraggableNode* node = tile();
        node->isEnabled = expected.isEnabled;
        node->isMovable = expected.isMovable;
        drag(expected.from, {200, 200});
        EXPECT_EQ(node->position(), expected.end);
        EXPECT_EQ(node->isTouched, expected.isTouched);
        // The height follows the touch and not the movement: the immovable tile is raised too.
        EXPECT_EQ(node->z() == DraggableNode::DraggedZ, expected.isTouched);
    }
}

TEST_F(DrillWidgets, ATileStaysWithItsFingerAndGoesHomeWhenThatIsCancelled) {
    DraggableNode* node = tile();
    press(home);
    // A second finger presses the same tile, moves off and lifts. None of that may move the tile
    // or end the first finger's hold.
    press(home, 1);
    slide({300, 300}, 1);
    lift({300, 300}, 1);
    slide({200, 100});
    EXPECT_EQ(node->position(), Point(200, 100));
    events().cancelTouches();
    // The way home takes a moment, so the position is checked only after this.
    stage().play(0.3f);
    // This drag begins far from the tile. A tile that still believed itself held would follow it.
    drag({400, 50}, {420, 60});
    EXPECT_EQ(node->position(), home);
}

TEST_F(DrillWidgets, TheFirstAnswerColoursAMarker) {
    ProgressBar* bar = onStage(ProgressBar::create(3, "box.png", ""));
    // Three markers of 40 by 20 stand side by side without a gap: 3 * 40 = 120.
    EXPECT_EQ(bar->contentSize(), Size(120, 20));
    bar->recordState(0, true, true);
    bar->recordState(1, false, false);
    // The second answer to marker 1 comes too late: it was wrong first and stays red.
    bar->recordState(1, true, true);
    // A marker changes colour over time, so it is given a while before its colour is compared.
    // Marker 2 has no answer yet and is still yellow.
    stage().play(0.7f);
    EXPECT_EQ(bar->getItemAtIndex(0)->color(), Color3::Green);
    EXPECT_EQ(bar->getItemAtIndex(1)->color(), Color3::Red);
    EXPECT_EQ(bar->getItemAtIndex(2)->color(), Color3::Yellow);
    bar->recordState(2, true, true);
    stage().play(2);
    EXPECT_EQ(bar->getItemAtIndex(2)->color(), Color3::Green);
    // Indexes run from 0 to 2; one past the end gives null.
    EXPECT_FALSE(bar->getItemAtIndex(3));
}

TEST_F(DrillWidgets, ThePanelCountsFirstAttempts) {
    ScoreboardType1* score = ScoreboardType1::create();
    // Question 1 is answered wrongly and then rightly, and only the first answer counts. That
    // leaves questions 0 and 2 as correct and one as incorrect.
    for (auto [question, correct] : {std::pair{0, true}, {1, false}, {1, true}, {2, true}})
        score->record(question, correct);
    std::vector<std::string> texts;
    for (Node* node : DomUtils::getChildenRecursive(score->build()))
        if (auto* label = dynamic_cast<Label*>(node)) texts.push_back(label->text());
    EXPECT_THAT(texts, testing::ElementsAre("Correct", "2", "Incorrect", "1"));
}

TEST_F(DrillWidgets, EveryColourSetComesUpAndThereIsAlwaysOne) {
    ColorThemeManager* themes = ColorThemeManager::getInstance();
    // Empties the log, so that the one complaint counted below comes from this `initialize()`,
    // which finds no usable colours file and must still provide a set.
    takeLog();
    themes->initialize();
    EXPECT_EQ(timesIn(takeLog(), "colours file"), 1);
    EXPECT_FALSE(themes->getRandomSet().foregrounds.empty());

    ship("activities/math_practice/colors.json",
         R"({"colors": [{"background": "A"}, {"background": "B"}, {"background": "C"}]})");
    themes->initialize();
    std::set<std::string> backgrounds;
    // If the three sets are drawn evenly, the chance that 100 draws miss a given one is (2/3)^100,
    // far too small to disturb the test. The set keeps the names sorted, so the order of drawing
    // does not matter.
    for (int i = 0; i < 100; ++i) backgrounds.insert(themes->getRandomSet().background);
    EXPECT_THAT(backgrounds, testing::ElementsAre("A", "B", "C"));
}
