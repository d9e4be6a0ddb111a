// The sprite on which letters are traced, and the making of its models.
#include "tests/support/tracing.h"

#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/TraceableSprite.h"
#include "controls/ui/DomUtils.h"
#include "tests/support/OnStage.h"

namespace WhApp {
namespace {

using namespace testing_support;
using testing::HasSubstr;

// Spaces the points evenly with both ends included, so count must be at least 2: a count of 1
// would divide zero by zero. For 73 points from y 210 to 30 the step is 180 / 72 = 2.5.
Way line(Point from, Point to, int count) {
    Way points;
    for (int i = 0; i < count; ++i) points.push_back(from + (to - from) * (float(i) / float(count - 1)));
    return points;
}

// Down, and then across the top.
Way letterT() {
    // Points are 2.5 apart in both strokes, 73 down the stem and 57 along the bar. The bar
    // therefore starts at index 73, and tests below reckon with the step and the indexes.
    Way model = line({100, 210}, {100, 30}, 73);
    std::ranges::copy(line({30, 210}, {170, 210}, 57), std::back_inserter(model));
    return model;
}

// Shows one traceable sprite at a time and records the events it sends to the scene, in order, in
// said.
struct Tracing : OnStage {
    static constexpr const char* Picture = "letters/t_200x240.png";

    Tracing() {
        // The stage outlives a single test, so the window is opened only if no earlier test has
        // done it.
        if (!stage().hasWindow()) stage().openWindow({"", {568, 320}, false});
        pictureSizes()[std::string(TraceableSprite::DefaultBrush)] = {20, 20};
        pictureSizes()["common/chrome/quiz/circle_small_0.png"] = {8, 8};
        ColorPicker::getInstance()->setColor(Color3::Red);
        // Each event is kept under its own name, so a test can count one kind or look at the last
        // one.
        for (const char* event : {"patternMatched", "deviatedWithinLimit", "outOfallowedDeviationLimit", "touchEnd"})
            scene->on(event, [this, event](void*) { said.emplace_back(event); });
    }
    // The picker is shared by the whole process, so the red pen must not reach the next test.
    ~Tracing() override { ColorPicker::getInstance()->resetColor(); }

    // May be called repeatedly in one test: the former sprite leaves the scene and its events are
    // forgotten before the new one comes.
    TraceableSprite* show(Way model, float scale = 1) {
        if (sprite) sprite->remove();
        said.clear();
        sprite =
            onScene(TraceableSprite::createTraceableSprite(Picture, std::move(model))->getScaledTraceableSprite(scale));
        sprite->setTestingActive();
        return sprite;
    }
    // Sets limits of its own. Tests that check the default limits call show() instead.
    void showAsInAQuiz(Way model, float scale = 1) {
        show(std::move(model), scale)->setPointMatcherActive();
        sprite->setallowedDeviation(12);
        sprite->setAllowedDeviationBuffer(15);
        sprite->setFrontWindow(14);
        sprite->guiderHandOnDeviation = true;
    }
    // Takes world coordinates. The way needs at least one point, since its front and back are read
    // without a check.
    static void draw(const Way& way) {
        press(way.front());
        for (Point point : way) slide(point);
        lift(way.back());
    }
    // The way is a copy, so it can be turned into world coordinates in place. Tests can then write
    // points in the model's coordinates, whatever the scale.
    void drawOnSprite(Way way) {
        for (Point& point : way) point = sprite->toWorld(point);
        draw(way);
    }
    bool isMatched() const { return std::ranges::count(said, "patternMatched") > 0; }
    // Compares exactly, so a pixel that is only partly covered by the brush doesn't count as
    // painted.
    bool isPainted(int x, int y) const { return sprite->canvas->pixel(x, y) == Color4(Color3::Red); }

    Ref<TraceableSprite> sprite;
};

TEST_F(Tracing, AWobblyLetterIsAcceptedAndAScribbleIsNotAtAnySize) {
    for (float scale : {0.4f, 1.f, 1.3f}) {
        SCOPED_TRACE(scale);
        showAsInAQuiz(letterT(), scale);
        // The scribble goes on the same sprite as the letter, so a failed attempt must not spoil
        // the next one.
        draw(scribble(sprite));
        EXPECT_FALSE(isMatched());
        for (const Way& stroke : wobblyStrokes(sprite, letterT(), 14)) {
            // Asked before each stroke, so that the match may come only with the last one.
            EXPECT_FALSE(isMatched());
            draw(stroke);
        }
        EXPECT_TRUE(isMatched());
    }
}

TEST_F(Tracing, AFingerMayTurnEarlyWhereTheStrokeRunsBackOverItself) {
    // The model climbs from 120 to 210 in steps of 3 and then comes back down the same line to 30.
    Way model = line({100, 120}, {100, 210}, 31);
    std::ranges::copy(line({100, 207}, {100, 30}, 60), std::back_inserter(model));
    showAsInAQuiz(model);
    // The finger turns at 192, which is 18 short of the top, and comes back in steps of 9, or
    // three model points at a time.
    Way way = line({100, 120}, {100, 192}, 25);
    std::ranges::copy(line({100, 183}, {100, 30}, 18), std::back_inserter(way));
    drawOnSprite(way);
    EXPECT_TRUE(isMatched());
}

TEST_F(Tracing, AFingerMayTurnEarlyWhereTheWayBackLiesBesideTheWayThere) {
    // Here the way back runs 4 to the right of the way up, so the two don't share their points.
    Way model = line({100, 120}, {100, 210}, 31);
    std::ranges::copy(line({104, 207}, {104, 30}, 60), std::back_inserter(model));
    showAsInAQuiz(model);
    // The finger turns at 186, 24 short of the top, and keeps to x = 100 on the way back too, 4
    // beside the model.
    Way way = line({100, 120}, {100, 186}, 23);
    std::ranges::copy(line({100, 183}, {100, 30}, 52), std::back_inserter(way));
    drawOnSprite(way);
    EXPECT_TRUE(isMatched());
}

TEST_F(Tracing, AHurriedFingerIsFollowedButTapsAlongTheLetterAreNot) {
    showAsInAQuiz(letterT());
    // Neighbouring points are 90 apart on the stem and 70 on the bar, far more than the model's
    // 2.5.
    const Way down = line({100, 210}, {100, 30}, 3), across = line({30, 210}, {170, 210}, 3);
    for (Point point : down) tap(sprite->toWorld(point));
    // The second tap hit this very spot, but a lone touch so far along the letter paints nothing.
    // The drag below goes through the same points without a lift and is followed.
    EXPECT_FALSE(isPainted(100, 120));
    drawOnSprite(down);
    drawOnSprite(across);
    EXPECT_TRUE(isMatched());
}

TEST_F(Tracing, ALetterWrittenBackwardsIsNotAccepted) {
    showAsInAQuiz(letterT());
    // The points are the same as the model's, so only their order can be the reason for refusal.
    Way backwards = letterT();
    std::ranges::reverse(backwards);
    drawOnSprite(backwards);
    EXPECT_FALSE(isMatched());
}

TEST_F(Tracing, AFingerMaySlideOverToTheNextStrokeAndPaintsOnlyTheLetter) {
    showAsInAQuiz(letterT());
    // The finger runs 8 to the right of the stem and stops at half its length.
    drawOnSprite(line({108, 210}, {108, 120}, 30));
    // Paint lies along the model and not under the finger. The brush is 20 wide and reaches from
    // 90 to 110 around the stem, so 93 is painted, though 15 from the finger, and 114 is not,
    // though only 6 from it.
    EXPECT_TRUE(isPainted(93, 150));
    EXPECT_FALSE(isPainted(114, 150));
    EXPECT_FALSE(isPainted(100, 60));
    // The points are fractions of the 200 by 240 picture: (0.5, 0.125) is the foot of the stem at
    // (100, 30) and (0.15, 0.875) the start of the bar at (30, 210). One touch goes from one to
    // the other without a lift.
    draw(wayThrough(sprite, {{0.5f, 0.5f}, {0.5f, 0.125f}, {0.05f, 0.1f}, {0.15f, 0.875f}, {0.85f, 0.875f}}));
    EXPECT_TRUE(isMatched());
    // This is the middle between (100, 30) and (30, 210), where a straight join of the strokes
    // would pass.
    EXPECT_FALSE(isPainted(65, 120));  // between the end of one stroke and the start of the next
}

TEST_F(Tracing, ATouchIsJudgedByItsDistance) {
    // Each case has a distance, the index expected and the events expected. A touch at exactly 10
    // is refused like one beyond it, but without an event.
    const std::tuple<float, int, std::vector<std::string>> cases[] = {
        {6.9f, 0, {}}, {9.99f, 0, {"deviatedWithinLimit"}}, {10, -1, {}}, {10.01f, -1, {"outOfallowedDeviationLimit"}}};
    for (const auto& [distance, index, events] : cases) {
        Point nearest;
        // The model starts at (0, 0) and the touch is straight above it, so the distance is just
        // the touch's y. show() also empties said for the next case.
        EXPECT_EQ(show(line({0, 0}, {198, 0}, 100))->getNearestIndex({0, distance}, 1, nearest), index) << distance;
        EXPECT_EQ(said, events) << distance;
    }
}

TEST_F(Tracing, TheLiftOfTheFingerDecides) {
    struct Case {
        // Both are model indexes: up to the first the finger is on the line, and from there to the
        // second it runs 8 beside it.
        int onPathUpTo, closeUpTo;
        bool slipsOff;
        std::string last;
    };
    // Of the last index, 99, reaching 93 on the line is enough and 90 is not. Being merely close
    // up to 96 also counts, unless the finger slips off before it lifts.
    const Case cases[] = {{93, 93, false, "patternMatched"},
                          {80, 96, false, "patternMatched"},
                          {80, 96, true, "outOfallowedDeviationLimit"},
                          {90, 90, false, "touchEnd"}};
    for (const Case& c : cases) {
        show(line({1, 100}, {199, 100}, 100))->setPointMatcherActive();
        Way way;
        // Model point i lies at x = 1 + 2i, so the loop counter is the index that the finger has
        // reached.
        for (int i = 0; i <= c.closeUpTo; ++i) way.push_back({1 + 2 * float(i), i <= c.onPathUpTo ? 100.f : 108.f});
        // From y = 108 this goes to 128, which is 28 off the line.
        if (c.slipsOff) way.push_back(way.back() + Point{0, 20});
        drawOnSprite(way);
        EXPECT_EQ(said.back(), c.last) << c.onPathUpTo << ' ' << c.closeUpTo;
    }
}

TEST_F(Tracing, TestingPaintsUnderTheFingerAndWipesOffWhatWentAstray) {
    // Without the point matcher, paint goes where the finger is and not along the model.
    show(letterT());
    drawOnSprite(line({100, 210}, {100, 150}, 20));
    drawOnSprite(line({109, 150}, {109, 90}, 20));  // only close
    // 7 from the finger's line at x = 109, but 16 from the stem, so only paint under the finger
    // can be here.
    EXPECT_TRUE(isPainted(116, 100));
    // A touch far off the letter wipes out the stretch that was only close. The stretch on the
    // stem stays.
    tap(sprite->toWorld({190, 20}));
    EXPECT_FALSE(isPainted(116, 100));
    EXPECT_TRUE(isPainted(100, 180));
    // The finger left the stem at y = 150, and (210 - 150) / 2.5 = 24.
    EXPECT_EQ(sprite->currentIndex(), 24);
}

TEST_F(Tracing, OneHandShowsTheWayAndALongStrokeLeavesNothingBehind) {
    showAsInAQuiz(letterT());
    sprite->trailMarksOn = true;
    // Taken before the first touch, as the measure for the end of the test.
    const std::size_t atRest = sprite->childCount();
    drawOnSprite(line({100, 210}, {100, 110}, 41));
    // Far from the letter, to make the guiding hand appear.
    drawOnSprite(line({10, 10}, {60, 10}, 20));
    const auto hands = DomUtils::querySelectorAll(sprite, "guiderHand");
    ASSERT_EQ(hands.size(), 1u);
    // The stem was followed down to 110, and the hand waits 30 further on, which is 12 model
    // points of 2.5.
    EXPECT_NEAR(hands[0]->position().y, 80, 0.1f);
    sprite->showGuideHandDemo();
    sprite->setScratching(true);
    draw(scribble(sprite));
    // Gives marks and hands the time to go by themselves before the children are counted again.
    play(2);
    EXPECT_EQ(sprite->childCount(), atRest);
}

TEST_F(Tracing, AHandMayRestOnTheLetterFromTheStartOrLater) {
    // Far from both strokes: 60 to the right of the stem and 150 below the bar.
    const Point heel{160, 60};
    // The heel comes before the writing finger, just after it, or in the middle of the stem.
    for (const std::size_t comesAt : {0u, 1u, 40u}) {
        SCOPED_TRACE(comesAt);
        showAsInAQuiz(letterT());
        Way way = letterT();
        for (Point& point : way) point = sprite->toWorld(point);
        if (comesAt == 0) press(sprite->toWorld(heel), 1);
        press(way.front());
        for (std::size_t i = 0; i < way.size(); ++i) {
            if (i == comesAt && i > 0) press(sprite->toWorld(heel), 1);
            // The resting hand shifts a little now and then, by 0 to 2 units, between the moves of
            // the writing finger.
            if (i % 10 == 5) slide(sprite->toWorld(heel + Point{0, float(i % 3)}), 1);
            slide(way[i]);
        }
        lift(way.back());
        EXPECT_TRUE(isMatched());
        // Ends the heel's touch, so that the next round starts with no finger down.
        touch(TouchPhase::Cancelled, {}, 1);
    }
}

TEST_F(Tracing, WithoutTouchesNothingIsWritten) {
    showAsInAQuiz(letterT());
    sprite->disableTouches();
    drawOnSprite(letterT());
    EXPECT_FALSE(isMatched());
    sprite->enableTouches();
    drawOnSprite(letterT());
    EXPECT_TRUE(isMatched());
}

TEST_F(Tracing, AMissingOrTinyModelIsNotTracedByOneTouch) {
    keepLog(true);
    // An empty model leaves the sprite without points, and the log names the file in which they
    // were looked for, derived from the picture's name.
    showAsInAQuiz({});
    EXPECT_THAT(takeLog(), HasSubstr("no model path in json/tracing_data/t_200x240.json"));
    keepLog(false);
    tap(sprite);
    EXPECT_FALSE(isMatched());
    // Seven points 10 apart. A tap on the first must not pass for the whole, but a drag through
    // them does.
    showAsInAQuiz(line({100, 100}, {100, 160}, 7));
    tap(sprite->toWorld({100, 100}));
    EXPECT_FALSE(isMatched());
    drawOnSprite(sprite->modelPoints);
    EXPECT_TRUE(isMatched());
    EXPECT_EQ(TraceableSprite::createTraceableSprite("absent.png"), nullptr);
}

// --- making models

TEST_F(Tracing, TrainingSnapsToTheBrightLineAndWritesAModelThatLoads) {
    Image* image = Image::create(100, 100);
    // A single bright column at x = 40 is the line to which training shall snap.
    for (int y = 0; y < 100; ++y) std::fill_n(image->pixel(40, y), 4, std::uint8_t(255));
    const std::string picture = files().writable() + "stick.png",
                      model = files().writable() + "training_data/stick.json";
    image->save(picture);
    sprite = onScene(TraceableSprite::createTraceableSprite(picture, 0.5f));
    sprite->setTrainingActive();
    // Both points lie 10 from the column and snap to the same (40, 90). One point makes no model,
    // so finishing is refused, and the training can go on.
    drawOnSprite({{50, 90}, {30, 90}});
    EXPECT_FALSE(sprite->finishTraining());
    drawOnSprite({{45, 80}});
    ASSERT_TRUE(sprite->finishTraining());
    // The doubled point stands in the file once.
    EXPECT_EQ(files().text(model), R"({"points":[{"x": 40.000000, "y": 90.000000},{"x": 40.000000, "y": 80.000000}]})");

    TraceableSprite* pupil = TraceableSprite::createTraceableSprite(picture);
    // The model was written to the writable folder, so the sprite is told its path before testing
    // starts.
    pupil->customDataPath = model;
    pupil->setTestingActive();
    EXPECT_EQ(pupil->modelPoints, sprite->modelPoints);
}

TEST_F(Tracing, ALikePaintingIsNearerThanAnUnlikeOneWhereverItLies) {
    show(letterT())->setInActive();
    sprite->setScratching(true);
    // With nothing painted there is nothing to compare, and the result is a constant of its own
    // and not 0.
    EXPECT_EQ(sprite->getDTWCoefficient(), TraceableSprite::NothingAlike);
    // The same letter moved by (25, -50) comes out at 0, so the place of a painting doesn't count.
    for (Point point : letterT()) sprite->paintedPoints.push_back(point + Point{25, -50});
    EXPECT_NEAR(sprite->getDTWCoefficient(), 0, 0.001f);

    // Painted points pile up over strokes, so they are cleared before each painting that is
    // measured.
    sprite->paintedPoints.clear();
    for (const Way& stroke : wobblyStrokes(sprite, letterT(), 5)) draw(stroke);
    const float like = sprite->getDTWCoefficient();
    sprite->paintedPoints.clear();
    draw(wayThrough(sprite, {{0.1f, 0.1f}, {0.9f, 0.1f}, {0.1f, 0.9f}}));
    // The factor 2 asks for a clear gap between the two and not just for the right order.
    EXPECT_LT(2 * like, sprite->getDTWCoefficient());
    EXPECT_FALSE(isMatched());
}

TEST(TracingModels, PointsSurviveAsColours) {
    Image* image = Image::create(2, 2);
    // Coordinates up to 4095 take 12 bits each, so that a point just fills the 24 bits of a
    // colour.
    const Way points{{4095, 1}, {17, 300}, {0, 4095}};
    for (int i = 0; i < 3; ++i) {
        const Color3 color = TraceableSprite::getColorFromxy(points[i]);
        // The pixels are filled column by column: (0, 0), (0, 1), (1, 0). The fourth stays as it
        // was created and must not be read as a point.
        std::ranges::copy(std::array{color.r, color.g, color.b}, image->pixel(i / 2, i % 2));
    }
    EXPECT_EQ(TraceableSprite::getPointsFromImageTest(image), points);
}

}  // namespace
}  // namespace WhApp
