/*
 * Paints with the finger and reads colours back from the screen to check strokes, backgrounds,
 * brushes and the boards they are chosen from. Points are given as parts of the canvas, so the
 * same strokes work on frames of different shape. The helper that chooses an item leaves its board
 * open, and the next stroke on the canvas closes it. Counts of nodes before and after a stroke
 * show whether its sparkles are gone.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "GlowPaintActivityLayer";
constexpr Color4 Black{0, 0, 0, 255}, Blue{0, 0, 255, 255}, White{255, 255, 255, 255};
// The pictures that open the three boards.
constexpr const char *Backgrounds = "icon_1", *Colours = "icon_2", *Brushes = "icon_3";

// Takes parts from 0 to 1 of the canvas as it lies on the screen. With a box that starts at 100
// and is 800 wide, 0.5 gives 500.
Point onCanvas(Player& child, float x, float y) {
    const Rect box = child.sees("canvasArea")->worldBox();
    return {box.x + x * box.width, box.y + y * box.height};
}

void chooses(Player& child, const char* list, const char* item) {
    child.tapsPicture(list);
    child.taps(item);
}

// Runs from 0.2 to 0.9 of the width, so colours read at 0.5 lie well inside the line. The second
// afterwards lets the sparkles fade before anything is read.
void paintsLine(Player& child, float y, float seconds = 0.5f) {
    child.strokes({onCanvas(child, 0.2f, y), onCanvas(child, 0.9f, y)}, seconds);
    child.waits(1);
}

}  // namespace

TEST(GlowPaint, AStrokeGlowsKeepsOverANewBackgroundAndIsWipedAway) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.said("Draw with your finger")) << child.words();
        EXPECT_TRUE(child.isPlaying("game_music_loop"));
        // The first point lies on the line to be painted, the second well below it.
        const Point core = onCanvas(child, 0.5f, 0.5f), empty = onCanvas(child, 0.5f, 0.2f);
        chooses(child, Colours, "crayon_2");
        child.takesPicture("colours");
        paintsLine(child, 0.5f);
        EXPECT_FALSE(child.sees("crayon_2")) << "painting closes the board";
        EXPECT_EQ(child.colorAt(core), White);
        // The core of a stroke is white whatever the colour; the crayon shows in the glow around
        // it, here 5 above the middle.
        const Color4 glow = child.colorAt(core + Point{0, 5});
        EXPECT_GT(glow.r, glow.g + 100);
        EXPECT_EQ(child.colorAt(empty), Black);

        chooses(child, Backgrounds, "background_2");
        child.takesPicture("backgrounds");
        EXPECT_EQ(child.colorAt(child.middleOf(child.sees("background_0"))), Black) << "a swatch shows its colour";
        // The new background fills what was bare and leaves the stroke alone.
        EXPECT_EQ(child.colorAt(empty), Blue);
        EXPECT_EQ(child.colorAt(core), White);
        child.tapsPicture("delete_button");
        child.waits(0.3f);
        // Deleting takes the paint away but keeps the chosen background, so blue shows and not
        // black.
        EXPECT_EQ(child.colorAt(core), Blue);
        child.leaves();
        EXPECT_EQ(child.reported("ActivityQuit"), 1);
    });
}

TEST(GlowPaint, AShapeBrushLeavesATrailWithGaps) {
    play::play([](Player& child) {
        child.opensGame(Game);
        paintsLine(child, 0.8f);
        chooses(child, Colours, "crayon_3");
        chooses(child, Brushes, "brush_0");
        paintsLine(child, 0.3f);
        int painted = 0, bare = 0;
        // About ten samples along the line. Some must hit a shape and some the black between
        // shapes.
        for (float x = 0.2f; x < 0.5f; x += 0.03f)
            ++(child.colorAt(onCanvas(child, x, 0.3f)) == Black ? bare : painted);
        EXPECT_GT(painted, 0);
        EXPECT_GT(bare, 0);
        chooses(child, Brushes, "brush_1");
        paintsLine(child, 0.55f, 1);
        chooses(child, Brushes, "brush_2");
        child.takesPicture("brushes");
    });
}

TEST(GlowPaint, BoardsScrollMarkOneChoiceAndKeepTouchesOffTheCanvas) {
    play::play(
        [](Player& child) {
            child.opensGame(Game);
            child.tapsPicture(Colours);
            auto x = [&](const char* item) { return child.middleOf(child.sees(item)).x; };
            const float inLine = x("crayon_0");
            // The chosen crayon sticks out by 5 and the one before it moves back. The second tap
            // on crayon 1 must not push it out to 10.
            for (const char* item : {"crayon_0", "crayon_1", "crayon_1"}) child.taps(item);
            EXPECT_EQ(x("crayon_0"), inLine);
            EXPECT_EQ(x("crayon_1"), inLine + 5);

            // A point that is on the board and also over the canvas, so a touch that fell through
            // would leave paint there.
            const Point overCanvas = child.middleOf(child.sees("crayon_3")) + Point{20, 0};
            // Drags the board up to bring crayon 7 within reach, and the wait after it lets the
            // board come to rest.
            child.strokes({overCanvas, overCanvas + Point{0, 170}});
            child.waits(1);
            child.taps("crayon_7");
            EXPECT_EQ(x("crayon_7"), inLine + 5);
            child.taps(Point{200, 5});  // beside the canvas
            EXPECT_FALSE(child.sees("crayon_7"));
            EXPECT_EQ(child.colorAt(overCanvas), Black);
        },
        play::FourByThree);
}

TEST(GlowPaint, TheNextVisitBeginsWithAnEmptyPictureAndTheSameColour) {
    play::play([](Player& child) {
        child.opensGame(Game);
        chooses(child, Colours, "crayon_1");
        paintsLine(child, 0.5f);
        // Beside the white core, where the colour of the crayon can be told.
        const Point beside = onCanvas(child, 0.5f, 0.5f) + Point{0, 5};
        const Color4 glow = child.colorAt(beside);
        EXPECT_GT(glow.b, glow.r + 100);
        child.leaves();
        child.opensGame(Game);
        EXPECT_EQ(child.colorAt(beside), Black);
        paintsLine(child, 0.5f);
        // No colour was chosen on this visit, so an equal glow means that the crayon was
        // remembered while the picture was not.
        EXPECT_EQ(child.colorAt(beside), glow);
    });
}

TEST(GlowPaint, ALongStrokeLeavesNoSparklesBehind) {
    play::play([](Player& child) {
        child.opensGame(Game);
        const std::size_t nodes = child.nodeCount();
        Point finger = onCanvas(child, 0.2f, 0.5f);
        // The length is meant in the canvas's own units, so it is scaled to those of the screen.
        const float way = 120.5f * child.sees("canvasArea")->parent()->scale();  // a length that sparkles
        child.putsDown(finger);
        // One second of moves to and fro between the same two points: even moves go right, odd
        // ones back. The stroke grows long without leaving the canvas.
        for (int move = 0; move < 60; ++move) {
            finger.x += move % 2 ? -way : way;
            child.movesTo(finger, 1 / 60.f);
        }
        EXPECT_GT(child.nodeCount(), nodes);
        // The sparkles may grow in number while the finger moves, but within bounds. They must all
        // be gone 1.5 seconds after it lifts.
        EXPECT_LT(child.nodeCount(), nodes + 400);
        child.lifts();
        child.waits(1.5f);
        EXPECT_EQ(child.nodeCount(), nodes);
    });
}
