/*
 * Runs a maze game that handles its own drawing and dragging. load picks a letter and its object,
 * lays out the maze, and hands the letter to leadThrough, whose callbacks enlarge the letter, draw
 * the trail and start the ending. The maze has to exist before anything is drawn, since walls,
 * start point and object position are all read from it. Walls and trail share one draw node, which
 * drawMaze creates and leaveTrail adds to.
 */
#include "quiz/looking/TrickyMaze.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<TrickyMaze> row("TrickyMaze");

constexpr std::string_view sourceLetterIdFormat = "tricky_maze_letter_set1_{0}";
constexpr std::string_view destinationObjectIdFormat = "tricky_maze_object_set1_{0}";
constexpr std::string_view objectAnimationFrameFormat =
    "common/chrome/tricky_maze/set1/set1_frames/set1_frame_{0}/set1_frame_{1}{2}.png";

struct Theme {
    std::string_view name, wallColor;
};
constexpr std::array Themes{Theme{"grassland", "558b2f"}, Theme{"mushroom", "f64f4d"}, Theme{"snow", "ffffff"}};
constexpr std::string_view TrailColor = "cccccc";
constexpr float LineRadius = 5, HeldScale = 1.2f;
constexpr int LineZ = 100, LetterZ = 1000;

}  // namespace

// The set's keys: 1 the letter, 2 the sound of the end.
bool TrickyMaze::load(AvailableQuizTypeSetSchema* play) {
    QuizBaseLayer::load(play);
    scoreboardDelay = 1.75f;
    openQuizSet({.name = "TrickyMaze"});
    // One key fills both formats, which is what pairs letter and object: for a key of 3 the ids
    // end in letter_set1_3 and object_set1_3. showEnding uses the same key for the film's frames.
    const RealWorldObjectSchema& letter = objectWithId(filled(sourceLetterIdFormat, quizSet->customKey1));
    const RealWorldObjectSchema& object = objectWithId(filled(destinationObjectIdFormat, quizSet->customKey1));
    setQuizRehydrationParameters(quizSet->id, filled("{0}_{1}", object.objectId, letter.objectId), "");

    setMazeParameters(5, 8);
    drawMaze();
    const Rect box = maze_->box();
    letterSprite_ = addPicture(this, letter.imageUri, maze_->start(), LetterZ, "letter");
    // The anchor set below makes this the picture's lower left corner. With cells of 80 and a box
    // that ends at x 900, it stands at x 844.
    objectSprite_ =
        addPicture(this, object.imageUri, {box.maxX() - 0.7f * float(maze_->cellSize()), 0.9f * box.minY()}, LineZ);
    objectSprite_->setAnchor(0, 0);
    // The callbacks outlive this method, so they capture the layer and read its members when
    // called; touchesEnabled is thus looked up afresh each time.
    leadThrough(*maze_, letterSprite_,
                {.held = [this](bool isHeld) { letterSprite_->setScale(isHeld ? HeldScale : 1); },
                 .walked = [this](const auto& way) { leaveTrail(way); },
                 .arrived = [this] { showEnding(); },
                 .allowed = [this] { return touchesEnabled; }});

    AttributeQuizSchema* quiz = createQuizSchema(*quizDescription);
    quiz->questionBgColor = "34B5D8";
    beginPlay(*quiz);
    return true;
}

// The window has room for three more cells on either side, and one above and below.
void TrickyMaze::setMazeParameters(int rows, int columns) {
    const Size window = Utilities::getWinSize();
    // The smaller quotient wins, so the maze fits both ways. For 5 rows and 8 columns in a window
    // of 1136 by 640, height allows 640 / 7 = 91 and width 1136 / 14 = 81, so cells are 81 wide.
    maze_.emplace(rows, columns, std::min(int(window.height) / (rows + 2), int(window.width) / (columns + 6)), window);
}

void TrickyMaze::drawMaze() {
    // Background, walls and junction pictures all follow this one random choice, so they match.
    const Theme& theme = anyOf(Themes);
    addPicture(this, filled("common/scenes/scene184/{0}_background.png", theme.name), {})->setAnchor(0, 0);
    lineDrawNode_ = DrawNode::create();
    add(lineDrawNode_, LineZ);
    for (const Maze::Wall& wall : maze_->walls())
        lineDrawNode_->drawSegment(wall.from, wall.to, LineRadius, Utilities::parseHexColor4F(theme.wallColor));
    for (Point junction : maze_->junctions()) {
        const std::string element = filled("common/scenes/scene184/{0}_element_{1}.png", theme.name, 1);
        // One above the letter's depth, so the letter passes behind these pictures.
        addPicture(this, element, junction, LetterZ + 1)->setScale(Utilities::isSmallDevice() ? 0.5f : 1);
    }
}

void TrickyMaze::leaveTrail(const std::vector<Point>& way) {
    // Each point is joined to the one before it, so a way of fewer than two points draws nothing.
    for (std::size_t i = 1; i < way.size(); ++i)
        lineDrawNode_->drawSegment(way[i - 1], way[i], LineRadius, Utilities::parseHexColor4F(TrailColor));
}

// The letter leaves the maze, and dances on its thing.
void TrickyMaze::showEnding() {
    addSparkle(this, letterSprite_->position());
    letterSprite_->setOpacity(0);

    const Rect box = maze_->box();
    // Just past the right edge: a box from x 200 to 840 with cells of 80 gives 180 + 640 + 80 =
    // 900. The height is that of the object.
    const Point place{0.9f * box.minX() + box.width + float(maze_->cellSize()), objectSprite_->position().y};
    Sprite* dancer = addPicture(this, "", place);
    dancer->setAnchor(0.5f, 0);
    const std::string& pair = quizSet->customKey1;
    // The last argument puts a placeholder back into the path, which film fills with the frame
    // numbers 1 to 5. At a quarter of a second each, one round takes 1.25 seconds.
    dancer->run(film(filled(objectAnimationFrameFormat, pair, pair, "{0}"), 1, 5, 0.25f));
    playSound(quizSet->customKey2);
    onShowScoreBoardEvent();  // analytics counts a maze twice: the framework reports its end as well
    complete();
}

}  // namespace WhApp::Quiz
