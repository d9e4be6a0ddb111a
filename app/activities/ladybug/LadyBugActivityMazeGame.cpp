/*
 * Leads a bug through a maze and scores what she passes over. `loadView` sets the maze's size
 * before drawing it, and places the bug and the items by the drawn maze; from then on the `walked`
 * callback runs `gather`, which hands the items she covers to `collect`. An item's selector is
 * also its picture's name, and decides what it is worth. Arriving turns `points` into stars.
 */
#include "activities/ladybug/LadyBugActivityMazeGame.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<LadyBugActivityMazeGame> row{"LadyBugActivityMazeGame"};

constexpr std::string_view BodyPicture = "animation/inside_game_animation/maze_game/ladybug_body.png";
constexpr std::string_view FaceFrames = "animation/inside_game_animation/maze_game/face_frames/ladybug_{0}.png";
constexpr std::string_view FoodFrames = "animation/inside_game_animation/maze_game/{0}/{1}_{2}.png";

constexpr std::array<std::string_view, 4> Foods{"lemon", "lentils", "lettuce", "lychee"};
constexpr int LeafKinds = 4, FoodPoints = 10, PointsForTwoStars = 30, PointsForThreeStars = 40;
constexpr float CollectingOverlap = 24;  // percent of the ladybug
constexpr int ScoreboardZ = 550;

int columnsFor(float aspectRatio) {
    // A 4:3 screen (1.33) gets 6 columns, 16:9 (1.78) gets 9, and 2:1 gets 11.
    if (aspectRatio <= 1.5f) return 6;
    return aspectRatio <= 1.9f ? 9 : 11;
}

}  // namespace

LadyBugActivityMazeGame::LadyBugActivityMazeGame(const Url& uri) : LadyBugMazeLayer(SecondSeriesGame, uri) {}

void LadyBugActivityMazeGame::loadView() {
    if (!openScene()) return;
    createScoreboard();
    setMazeParameters(Rows, columnsFor(Utilities::getAspectRatio()));
    drawMaze("276d00", 7);
    addGoal(asset("maze_assets/ladybug_friends.png"), 0.6f, 1)->setFlippedX(true);

    const Point outside = maze().start() - Point{float(maze().cellSize()), 0};
    heroBug = addPicture(contentNode, asset(BodyPicture), outside, FigureZ, "bug");
    heroBug->setScale(0.2f);
    addPictureInCenter(heroBug, asset(FaceFrames, 0), 0, "heroBugFace");
    addCollectableElements();
    leadThrough(maze(), heroBug,
                {.walked = [this](const auto&) { gather(); }, .arrived = [this] { onActivityComplete(); }});
}

void LadyBugActivityMazeGame::createScoreboard() {
    const Size size = sizeOf(asset(LeafPointPicture));
    const Point place = onScreen(0, 0.55f) + Point{0.6f * size.width, 0};
    Sprite* panel = addPicture(contentNode, asset(LeafPointPicture), place, ScoreboardZ, "leaf_point");
    const GridSchema digits = rowIn({shareOf(panel, 0.225f, 0.2f), {0.55f * size.width, 0.6f * size.height}}, 3);
    for (int column = 0; std::string_view selector : {"digit2", "digit1", "digit0"})
        addDigit(panel, digits, column++, selector);
}

void LadyBugActivityMazeGame::addCollectableElements() {
    // Taken from the drawn box, so that this grid's cells match the maze's: a box 900 wide with
    // cells of 100 gives 9.
    const int cols = int(maze().box().width) / maze().cellSize();
    for (Point centre : LayoutHelper::getLocationsInGrid(maze().box(), LayoutGrid::Regular, Rows, cols).cells) {
        const bool isFood = hasFood(maze().getMatrixMetaFromCanvasCoordinates(centre));
        const std::string name = isFood ? std::string(anyOf(Foods)) : filled("leaf_{0}", 1 + randomBelow(LeafKinds));
        const std::string picture = asset(isFood ? "maze_assets/{0}.png" : "leaf_assets/{0}.png", name);
        Sprite* item = collectables.emplace_back(addPicture(contentNode, picture, centre, Topmost, name));
        item->setScale(isFood ? 0.5f : 0.2f);
    }
}

// A pattern of walls that a few cells of the lower rows have: the cell on the right is closed above, and the cell
// above is open above.
bool LadyBugActivityMazeGame::hasFood(const MatrixMeta& cell) const {
    const auto side = float(maze().cellSize());
    const MatrixMeta right = maze().getMatrixMetaFromCanvasCoordinates(cell.centre + Point{side, 0});
    const MatrixMeta above = maze().getMatrixMetaFromCanvasCoordinates(cell.centre + Point{0, side});
    // The column test fails when the point on the right isn't in a later column, so a cell for
    // which no such neighbour is found gets a leaf.
    return right.column > cell.column && !right.passageAbove && above.passageAbove;
}

// --- gathering

void LadyBugActivityMazeGame::gather() {
    // Goes through a copy, because `collect` erases from `collectables`, which would break a loop
    // over the list itself.
    for (Sprite* item : std::vector(collectables))
        if (DomUtils::spriteSrcOverlapPercentage(heroBug, item) > CollectingOverlap) collect(item);
}

void LadyBugActivityMazeGame::collect(Sprite* item) {
    const std::string name = DomUtils::getSelector(item);
    if (std::ranges::count(Foods, name) > 0) {
        // The last argument puts a "{0}" back for the frame number: for a lemon the path ends in
        // "lemon/lemon_{0}.png", and `film` fills in 1 to 3.
        item->run(sequence(film(asset(FoodFrames, name, name, "{0}"), 1, 3, 0.1f), fadeOut(0.4f)));
        speak(filled("ladybug_v2_{0}", name));
        Node* face = node("heroBugFace");
        // A second treat soon after the first starts the face's film afresh instead of running two
        // at once.
        face->stopActions();
        face->run(film(asset(FaceFrames), 0, 14, 0.1f));
        points += FoodPoints;
    } else {
        item->setOpacity(0);
        ++points;
    }
    DomUtils::setSelector(item, "processed");
    // Off the list at once, though its film may still be running, so that the next `gather` can't
    // count it again.
    std::erase(collectables, item);
    updateScoreboard();
}

void LadyBugActivityMazeGame::updateScoreboard() {
    showDigit("digit2", points / 100);
    showDigit("digit1", points / 10 % 10);
    showDigit("digit0", points % 10);
}

void LadyBugActivityMazeGame::onActivityComplete() {
    // Three treats and 9 leaves make 39 points and 2 stars; one more leaf makes 40 points and 3
    // stars.
    const int stars = 1 + (points >= PointsForTwoStars) + (points >= PointsForThreeStars);
    completeWithStars("LadyBugActivityMazeGameScore", stars);
}

}  // namespace WhApp::ActivityCommon
