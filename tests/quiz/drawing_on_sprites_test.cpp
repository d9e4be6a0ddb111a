/*
 * Checks filling, outline and trace finding, and drawing by touch on small pictures painted pixel
 * by pixel, so that the expected numbers can be worked out by hand. Some tests call the pixel
 * helpers directly on an image. Others put a sprite on the stage, set its mode flag, prepare its
 * cover, trace path or connecting points, and only then send touches and read a percentage. Whole
 * quizzes are played too, with touches going through the stage and the reported calls compared.
 * The ColorPicker is shared between tests, so those that choose a colour reset it at the end.
 */
#include "tests/quiz/quiz_table.h"

#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "controls/ui/DomUtils.h"

namespace WhApp {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

// Clear has zero in its alpha channel as well, which makes it the empty background for the path
// tests, whereas White is opaque and can be filled.
constexpr Color4 Clear{}, White{255, 255, 255, 255}, Black{0, 0, 0, 255}, Red{255, 0, 0, 255}, Grey{200, 200, 200, 255};

// Asks colorAt for the colour of each pixel, with x growing to the right and y counting rows from
// 0, and writes the answer straight into the new image.
Image* draw(int width, int height, const std::function<Color4(int x, int y)>& colorAt) {
    Image* image = Image::create(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const Color4 c = colorAt(x, y);
            // The channels are written in the order red, green, blue, alpha. Later checks depend
            // on it when they read index 0 as red, 2 as blue and 3 as alpha.
            const std::uint8_t bytes[] = {c.r, c.g, c.b, c.a};
            std::copy_n(bytes, 4, image->pixel(x, y));
        }
    }
    return image;
}

// --- filling

TEST(SpriteFill, coloursARegionUpToItsOutline) {
    // Two white halves with a black line between them, and a corner that touches only diagonally.
    Image* image = draw(7, 3, [](int x, int y) { return x == 3 || (x == 5 && y == 1) ? Black : White; });
    SpriteFillUtils fill(image);
    fill.fillMode = SpriteFillUtils::FreeFill;
    // The fill spreads over columns 0 to 2 and stops at the black column 3, so (2, 2) turns red
    // while (4, 0) on the other side stays white.
    EXPECT_TRUE(fill.floodFillWithCoordinates({0, 0}, Red));
    EXPECT_EQ(fill.getColor({2, 2}), Red);
    EXPECT_EQ(fill.getColor({4, 0}), White);
    EXPECT_FALSE(fill.floodFillWithCoordinates({0, 0}, Grey));  // repaints, but it was coloured already
    // The false result above doesn't mean that nothing was painted: the region is grey now. The
    // result tells whether a region was coloured for the first time.
    EXPECT_EQ(fill.getColor({1, 1}), Grey);
    // A start on the black line itself is refused, and seedRejected tells this case apart from a
    // mere repaint.
    EXPECT_FALSE(fill.floodFillWithCoordinates({3, 0}, Red));
    EXPECT_TRUE(fill.seedRejected);
    // The picture is 7 wide, so x = 7 is one past the last column, and y = -1 lies before the
    // first row. Both are refused.
    EXPECT_FALSE(fill.floodFillWithCoordinates({7, 0}, Red));
    EXPECT_FALSE(fill.floodFillWithCoordinates({0, -1}, Red));
}

// --- paths in a picture

TEST(SpritePaths, theOutlineRunsRoundTheShape) {
    // The red block covers columns 2 to 8 and rows 2 to 7, that is 7 x 6 pixels with a clear
    // margin. Its border has 2 * (7 + 6) - 4 = 22 pixels, so a path of at least 20 points goes
    // nearly or fully round.
    Image* image = draw(12, 10, [](int x, int y) { return x >= 2 && x < 9 && y >= 2 && y < 8 ? Red : Clear; });
    const std::vector<Coordinate> path = SpriteScratchUtils(image).generateBoundaryPath();
    // This must be an ASSERT, since front() below may not be called on an empty path.
    ASSERT_THAT(path, SizeIs(testing::Ge(20u)));
    EXPECT_EQ(path.front(), (Coordinate{2, 5}));
    // Neighbouring points differ by at most one pixel on each axis, diagonals included, so the
    // path has no gaps. The loop starts at 1 because each point is compared with the one before
    // it.
    for (std::size_t i = 1; i < path.size(); ++i) {
        EXPECT_LE(std::abs(path[i].x - path[i - 1].x), 1);
        EXPECT_LE(std::abs(path[i].y - path[i - 1].y), 1);
    }
    EXPECT_THAT(SpriteScratchUtils(draw(4, 4, [](int, int) { return Clear; })).generateBoundaryPath(), SizeIs(0));
}

TEST(SpritePaths, theTraceFollowsTheMiddleOfTheGreyLine) {
    // The grey band fills rows 6 to 12, so its middle is row 9. The 60 x 40 picture gives 3
    // columns and 2 rows of cells, and the band lies wholly in the upper row of cells.
    Image* image = draw(60, 40, [](int, int y) { return y >= 6 && y < 13 ? Grey : Clear; });
    TraceGrid grid = SpriteScratchUtils(image).generateTracePath();
    EXPECT_EQ(grid.columns * grid.rows, 6);
    for (int column = 0; column < 3; ++column) {
        ASSERT_TRUE(grid.at(column, 0)->hasPath);
        EXPECT_NEAR(grid.at(column, 0)->pixel.y, 9, 1);
        EXPECT_FALSE(grid.at(column, 1)->hasPath);
    }
    // Column 3 is one past the last, and at() answers with null instead of a cell.
    EXPECT_EQ(grid.at(3, 0), nullptr);
}

// --- sprites, which draw into a canvas

class DrawingOnSprites : public QuizTable {
protected:
    void SetUp() override {
        // A window that is already open is kept, so it is opened only when the stage has none.
        if (!stage().hasWindow()) stage().openWindow({.title = "", .frame = {568, 320}, .visible = false});
        picture("common/chrome/quiz/scratcher", 20, 20);
    }
    // The position is the middle of the picture: a 100 x 100 image at {50, 50} covers 0 to 100 on
    // both axes, which lets a test use pixel columns as touch positions. Each call stores its
    // image under the same name, "drawn".
    AttributeQuizBaseSprite* show(const Image* image, Point at) {
        AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::create(picture("drawn", image));
        sprite->setPosition(at);
        stage().scene()->add(sprite);
        return sprite;
    }
    // Plays one complete touch by calling the sprite's handlers directly, without going through
    // the stage.
    static void stroke(AttributeQuizBaseSprite* sprite, Point from, Point to) {
        sprite->onTouchesBegan({{.location = from}});
        // The added 1 keeps each move shorter than 10 and prevents a division by zero when both
        // ends are the same. From {60, 60} to {80, 60} the distance is 20, which gives 3 moves of
        // about 6.7.
        const int steps = int(from.distanceTo(to) / 10) + 1;
        for (int i = 1; i <= steps; ++i) {
            const Point way = (to - from) / float(steps);
            // The previous location of a move is the end of the move before it, so the pieces join
            // into one unbroken line.
            sprite->onTouchesMoved(
                {{.location = from + way * float(i), .previousLocation = from + way * float(i - 1)}});
        }
        sprite->onTouchesEnded({{.location = to}});
    }
};

TEST_F(DrawingOnSprites, scratchingFreesThePictureBitByBit) {
    AttributeQuizBaseSprite* sprite = show(draw(100, 100, [](int, int) { return Red; }), {100, 100});
    sprite->isScratchable = true;
    sprite->transformToGreyScale();
    EXPECT_EQ(sprite->getScratchPercentage(), 0u);
    stroke(sprite, {60, 60}, {80, 60});  // too short to count
    EXPECT_EQ(sprite->getScratchPercentage(), 0u);
    // The sprite covers 50 to 150, so the ten strokes at y = 55, 65 and so on up to 145 cross its
    // whole width.
    for (float y = 55; y < 150; y += 10) stroke(sprite, {50, y}, {150, y});
    EXPECT_GE(sprite->getScratchPercentage(), 81u);
    EXPECT_LE(sprite->getScratchPercentage(), 100u);
}

TEST_F(DrawingOnSprites, aPointBesideTheDrawingDoesntCountAndOneAtItsEdgeDoes) {
    // Cells are 20 x 20. Only the left edge of the second column is drawn.
    AttributeQuizBaseSprite* sprite = show(draw(100, 100, [](int x, int) { return x < 25 ? Red : Clear; }), {50, 50});
    sprite->isScratchable = true;
    sprite->transformToGreyScale();
    // Column 90 is clear, so this point hits a cell without any drawing and adds nothing.
    sprite->calculateScratchPercentage({{90, 50}});
    EXPECT_EQ(sprite->getScratchPercentage(), 0u);
    // The five values of y hit the five rows of cells. {10, y} lies in the first column, {22, y}
    // and {23, y} both in the second, where they count as one cell. That makes 10 hits, not 15,
    // and 10 / 11 = 90.9 is cut to 90.
    for (float y = 10; y < 100; y += 20) sprite->calculateScratchPercentage({{10, y}, {22, y}, {23, y}});
    EXPECT_EQ(sprite->getScratchPercentage(), 90u);  // 10 of 6 + 5 expected
}

TEST_F(DrawingOnSprites, aTraceGoesOnWhereItBegan) {
    AttributeQuizBaseSprite* sprite =
        show(draw(400, 40, [](int, int y) { return y >= 6 && y < 13 ? Grey : Clear; }), {200, 20});
    sprite->isTraceable = true;
    EXPECT_EQ(sprite->getTracePercentage(), 0u);
    // Touch positions count y from the bottom but image rows count from the top: the middle of the
    // band, row 9 of 40, is at about y = 31, so strokes at y = 30 run along it.
    sprite->generateTracePath({0, 30});
    stroke(sprite, {10, 30}, {100, 30});
    const unsigned traced = sprite->getTracePercentage();
    // With cells 20 wide the picture has 20 columns, and x = 100 lies in the sixth of them: 6 / 20
    // = 30 percent.
    EXPECT_NEAR(traced, 30, 5);
    stroke(sprite, {350, 30}, {390, 30});  // a jump ahead
    EXPECT_EQ(sprite->getTracePercentage(), traced);
    // This stroke starts where the counted part ended, so it goes on from there and reaches the
    // end.
    stroke(sprite, {100, 30}, {395, 30});
    EXPECT_EQ(sprite->getTracePercentage(), 100u);
}

TEST_F(DrawingOnSprites, aTapFillsARegionWithTheChosenColour) {
    AttributeQuizBaseSprite* sprite =
        show(draw(90, 30, [](int x, int) { return x % 30 == 0 ? Black : White; }), {45, 15});
    sprite->isFillable = true;
    sprite->isDraggable = true;  // as it was until it could be filled
    sprite->fillMode = AttributeQuizBaseSprite::FillFreely;
    // The black columns 0, 30 and 60 separate three white regions, and each gets one point. The
    // fill percentage counts these regions, so one of three gives 33.
    sprite->markConnectingPoints({{10, 10, {}}, {40, 10, {}}, {70, 10, {}}});
    ColorPicker* picker = ColorPicker::getInstance();
    // The finger slides 5 to the right before it lifts, which must still count as a tap and must
    // not drag the sprite, as the position check below confirms.
    auto tapAt = [sprite](float x) {
        sprite->onTouchesBegan({{.location = {x - 5, 15}}});
        sprite->onTouchesMoved({{.location = {x, 15}}});
        sprite->onTouchesEnded({{.location = {x, 15}}});
        return sprite->isSuccessfulFill();
    };
    // The picker is a singleton and may hold a colour from elsewhere. Without a chosen colour the
    // tap fills nothing.
    picker->resetColor();
    EXPECT_FALSE(tapAt(15));
    picker->setColor(Red);
    EXPECT_TRUE(tapAt(15));
    EXPECT_EQ(sprite->getFillPercentage(), 33u);
    EXPECT_FALSE(tapAt(15));
    EXPECT_TRUE(tapAt(45));
    EXPECT_TRUE(tapAt(75));
    EXPECT_EQ(sprite->getFillPercentage(), 100u);
    EXPECT_EQ(sprite->position(), Point(45, 15));
    picker->resetColor();
}

TEST_F(DrawingOnSprites, coloursInTurnGoToWhiteRegionsOnly) {
    AttributeQuizBaseSprite* sprite =
        show(draw(60, 30, [](int x, int) { return x % 30 == 0 ? Black : White; }), {30, 15});
    sprite->isFillable = true;
    sprite->fillMode = AttributeQuizBaseSprite::FillInTurn;
    sprite->markConnectingPoints({{10, 10, Color3::Red}, {40, 10, Color3::Blue}});
    // Black is chosen only to show that the picker has no say here: the colours come from the
    // connecting points.
    ColorPicker::getInstance()->setColor(Black);
    // The first call paints the right region red. The second finds it no longer white and must not
    // use up blue, which the third call then gives to the left region.
    for (float x : {45.f, 45.f, 15.f}) sprite->floodFill({x, 15});
    EXPECT_EQ(sprite->getImageData()->pixel(45, 15)[0], 255);
    EXPECT_EQ(sprite->getImageData()->pixel(15, 15)[2], 255);
    EXPECT_EQ(sprite->getFillPercentage(), 100u);
    ColorPicker::getInstance()->resetColor();
}

// --- quizzes about drawing

// With one sprite to draw on, which the test prepares.
struct DrawingQuiz : TestQuiz {
    using TestQuiz::TestQuiz;
    // Has to be set between make() and begin(), because loadView() calls it while the quiz is
    // loading.
    std::function<void(AttributeQuizBaseSprite*)> prepare;
    void loadView(AttributeQuizSchema* quiz) override {
        absolutePositionView(quiz);
        // The sprites have to be placed first, since front() needs a filled list. A quiz with
        // several sprites hands over the first one, so the one to draw on is added first.
        if (prepare) prepare(quizSprites.front());
    }
};

TEST_F(DrawingOnSprites, aSolidPictureHasNoOutline) {
    EXPECT_THAT(AttributeQuizBaseSprite::create(picture("photo", 20, 20))->generateBoundaryPath({}), SizeIs(0));
}

TEST_F(DrawingOnSprites, aCoverOfItsOwnKeepsItsSize) {
    auto* covered = AttributeQuizBaseSprite::create(picture("large", draw(100, 100, [](int, int) { return Red; })));
    covered->isScratchable = true;
    // The cover has to be set before transformToGreyScale(), which lays it on the canvas.
    covered->greyOverlayImage = picture("small cover", 40, 40);
    covered->transformToGreyScale();
    const Image* canvas = static_cast<RenderTarget*>(DomUtils::querySelector(covered, "overlayCanvas"))->toImage();
    // A 40 x 40 cover in the middle of 100 x 100 spans 30 to 70, so the centre is opaque and (10,
    // 10) stays clear. A stretched cover would make both opaque.
    EXPECT_EQ(canvas->pixel(50, 50)[3], 255);
    EXPECT_EQ(canvas->pixel(10, 10)[3], 0);
}

TEST_F(DrawingOnSprites, aQuizIsOverWhenItsPictureIsScratchedFree) {
    const std::string image = picture("covered", draw(100, 100, [](int, int) { return Red; }));
    TestQuiz* quiz = play([&](AttributeQuizSchema& q) {
        AttributeSpriteSchema* cover = q.add(AttributeSpriteSchema::create(image, {100, 100}));
        cover->isScratchable = true;
        cover->attributes[AttributeBasedQuizLayer::ScratchKey] = "";
    });
    // The picture covers 50 to 150, and the strokes run from x = 51 to 149 to stay within it. The
    // end row is excluded: scratch(55, 100) draws five rows up to 95, scratch(100, 150) five more
    // up to 140.
    auto scratch = [](float from, float to) {
        for (float y = from; y < to; y += 10) {
            press({51, y});
            for (float x = 60; x <= 149; x += 10) slide({x, y});
            lift({149, y});
        }
    };
    scratch(55, 100);
    EXPECT_THAT(quiz->takeCalls(), SizeIs(0));  // neither right nor wrong yet
    scratch(100, 150);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right ", "complete"));
}

TEST_F(DrawingOnSprites, aQuizIsOverWhenAllIsTracedAndThenShowsWhatWasHidden) {
    const std::string line = picture("line", draw(400, 40, [](int, int y) { return y >= 6 && y < 13 ? Grey : Clear; }));
    const std::string surprise = picture("surprise", 30, 30);
    DrawingQuiz* quiz = make<DrawingQuiz>([&](AttributeQuizSchema& q) {
        q.add(AttributeSpriteSchema::create(line, {300, 100}))->isSolution = true;
        AttributeSpriteSchema* hidden = q.add(AttributeSpriteSchema::create(surprise, {50, 200}));
        hidden->showOnCompletion = true;
        hidden->opacity = 0;
    });
    quiz->prepare = [](AttributeQuizBaseSprite* sprite) {
        sprite->isTraceable = true;
        // The start is given in the sprite's own coordinates. The sprite covers 100 to 500 by 80
        // to 120 on the stage, so its y = 30 is the 110 that the touches below use.
        sprite->generateTracePath({0, 30});
    };
    begin(quiz);
    auto isSurpriseShown = [&] {
        return std::ranges::any_of(quiz->children(), [&](const Ref<Node>& child) {
            // of() gives null for a child that is no quiz sprite, so the result is tested before
            // use. Only full opacity counts, not a fade under way.
            AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::of(child);
            return sprite && sprite->filePath == surprise && sprite->opacity() == 255;
        });
    };
    auto trace = [](float from, float to) {
        press({from, 110});
        for (float x = from; x <= to; x += 5) slide({x, 110});
        lift({to, 110});
        // Lets time pass after the finger lifts, so that a surprise that fades in has reached full
        // opacity when it is checked.
        stage().play(2.1f);
    };
    trace(110, 300);
    EXPECT_FALSE(isSurpriseShown());
    EXPECT_THAT(quiz->takeCalls(), SizeIs(0));
    trace(300, 495);
    EXPECT_TRUE(isSurpriseShown());
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("complete"));
}

TEST_F(DrawingOnSprites, aQuizIsOverWhenAllRegionsHaveAColour) {
    const std::string image = picture("book", draw(90, 30, [](int x, int) { return x % 30 == 0 ? Black : White; }));
    DrawingQuiz* quiz = make<DrawingQuiz>([&](AttributeQuizSchema& q) {
        q.add(AttributeSpriteSchema::create(image, {245, 115}))->isSolution = true;
    });
    quiz->prepare = [](AttributeQuizBaseSprite* sprite) {
        sprite->isFillable = true;
        sprite->fillMode = AttributeQuizBaseSprite::FillFreely;
        sprite->markConnectingPoints({{10, 10, {}}, {40, 10, {}}, {70, 10, {}}});
    };
    begin(quiz);
    ColorPicker::getInstance()->setColor(Red);
    // The 90 wide picture is centred at x = 245 and begins at 200, so these are the middles of its
    // three regions.
    constexpr Point First{215, 115}, Second{245, 115}, Third{275, 115};
    press(Third, 1);  // a hand that rests there
    for (int i = 0; i < 2; ++i) tap(First);
    // Lifting the resting finger fills nothing, since other taps took place meanwhile: the
    // percentage stays at one region of three.
    lift(Third, 1);
    EXPECT_EQ(quiz->quizSprites.front()->getFillPercentage(), 33u);
    press(Second, 1);  // both hands drum
    press(Third, 2);
    // A region is filled when its own finger lifts, even while another is down. The third is still
    // white here, so the quiz goes on until that finger lifts as well.
    lift(Second, 1);
    EXPECT_THAT(quiz->takeCalls(), SizeIs(0));
    lift(Third, 2);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("complete"));
    EXPECT_EQ(quiz->wrongAttempts, 1);  // one region twice
    ColorPicker::getInstance()->resetColor();
}

TEST_F(DrawingOnSprites, aMissingPictureCanBeDrawnOnWithoutHarm) {
    AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::create("nowhere.png");
    stage().scene()->add(sprite);
    sprite->isScratchable = sprite->isTraceable = true;
    sprite->transformToGreyScale();
    sprite->generateTracePath({});
    stroke(sprite, {0, 0}, {40, 0});
    // Neither percentage can be negative, so a sum of 0 proves that both are 0.
    EXPECT_EQ(sprite->getScratchPercentage() + sprite->getTracePercentage(), 0u);
    EXPECT_THAT(sprite->generateBoundaryPath({}), SizeIs(0));
}

}  // namespace
}  // namespace WhApp
