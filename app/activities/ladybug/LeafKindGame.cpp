/*
 * Builds three ladybugs that each want one kind of leaf, and turns the child's wrong drops into a
 * score. loadView keeps a fixed order: the scoreboard, the two grids, the pairs, then their
 * places. The grids come before the pairs because dressLadybug is given its cell. LeafDragLayer
 * reports wrong drops, and their count decides both which score leaves fade and how many stars are
 * given.
 */
#include "activities/ladybug/LeafKindGame.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<LadyBugActivityV2LeafMatching> sortingRow{"LadyBugActivityV2LeafMatching"};
const GameRow<LadyBugActivityV2EatLeaves> eatingRow{"LadyBugActivityV2EatLeaves"};

constexpr std::array Colors{"orange", "pink", "red", "yellow"};
constexpr int Ladybugs = 3, LeafKinds = 4, LeafPoints = 3;
constexpr int PlateZ = 20, ScoreboardZ = 5000;

// The first wrong drop is free and one point is kept in the end: 0 or 1 wrong drops give 3, 2 give
// 2, and 3 or more give 1.
int scoreAfter(int wrongDrops) {
    return std::clamp(LeafPoints + 1 - wrongDrops, 1, LeafPoints);
}

}  // namespace

LeafKindGame::LeafKindGame(const Rules& rules, const Url& uri)
    : LeafDragLayer(SecondSeriesGame, uri, rules.usualScene), rules(rules) {}

void LeafKindGame::loadView() {
    if (!openScene()) return;
    createScoreboard();
    renderSceneData(contentNode);
    setUpLayoutProperties();
    createPairs();
    renderPairs(holeGrid.cells, pegGrid.cells);
}

void LeafKindGame::createScoreboard() {
    const std::string picture = asset("leaf_point_assets/leaf_points_stack.png");
    const Size size = sizeOf(picture);
    const Point place = onScreen(0, 0.82f) + Point{0.7f * size.width, -0.5f * size.height};
    Sprite* stack = addPicture(contentNode, picture, place, ScoreboardZ, "scoreboardSp");
    const GridSchema grid = LayoutHelper::getLocationsInGrid({{}, size}, LayoutGrid::Regular, LeafPoints, 1);
    // The names count from 1, so that onWrongDrop can find a leaf by the score it stands for.
    for (int number = 1; Point cell : grid.cells)
        addPicture(stack, asset(LeafPointPicture), cell, 0, filled("score_leaf_{0}", number++));
}

void LeafKindGame::setUpLayoutProperties() {
    const float width = 0.85f * visibleSize.width;
    const Rect leaves{onScreen(0.075f, 0.45f), {width, 0.4f * visibleSize.height}};
    // One row holds all the leaves: 3 x 2 = 6 columns when sorting, 3 x 1 = 3 when eating.
    pegGrid = LayoutHelper::getLocationsInGrid(leaves, rules.leafGrid, 1, Ladybugs * rules.leavesPerKind);
    // The first colour's picture gives the height of the row for all three, so the body pictures
    // are taken to be equally high.
    const float bodyHeight = sizeOf(asset(rules.bodyPicture, Colors.front())).height;
    holeGrid = rowIn({onScreen(0.075f, rules.ladybugsBottom), {width, bodyHeight}}, Ladybugs);
}

void LeafKindGame::createPairs() {
    // Leaf pictures are numbered from 1 and Colors is indexed from 0, hence the different bounds.
    const std::vector<int> leafNumbers = Utilities::getNRandomNumbersV1(Ladybugs, 1, LeafKinds + 1);
    const std::vector<int> colors = Utilities::getNRandomNumbersV1(Ladybugs, 0, Colors.size());
    for (int i = 0; i < Ladybugs; ++i) {
        const std::string selector = filled("leaf_{0}", leafNumbers[i]);
        Sprite* body = holeSprites.emplace_back(Utilities::createSprite(asset(rules.bodyPicture, Colors[colors[i]])));
        DomUtils::setSelector(body, selector);
        // The selector must be set by now, since both versions of dressLadybug build a picture's
        // name from it.
        dressLadybug(body, holeGrid.cells[i]);
        for (int copy = 0; copy < rules.leavesPerKind; ++copy) {
            Sprite* leaf = pegSprites.emplace_back(Utilities::createSprite(asset(rules.leafPicture, leafNumbers[i])));
            DomUtils::setSelector(leaf, selector);
            leaf->setScale(rules.leafScale);
        }
    }
    // Only the leaves are mixed. Ladybug i was dressed for cell i, where its plate may already
    // stand, so holeSprites must keep its order.
    std::ranges::shuffle(pegSprites, rng());
}

void LeafKindGame::onWrongDrop() {
    // Takes the score for the old count, then raises the count. On the second wrong drop the score
    // goes from 3 to 2 and score_leaf_3 fades, on the third score_leaf_2. The first drop and those
    // after the third change no score, so nothing fades.
    const int before = scoreAfter(wrongDrops++);
    if (scoreAfter(wrongDrops) < before) node(filled("score_leaf_{0}", before))->run(fadeOut(1));
}

void LeafKindGame::onActivityComplete() {
    completeWithStars(rules.scoreKey, scoreAfter(wrongDrops));
}

// --- sorting

LadyBugActivityV2LeafMatching::LadyBugActivityV2LeafMatching(const Url& uri)
    : LeafKindGame({.usualScene = "sort_leaves",
                    .scoreKey = "LadyBugActivityLeafMatchingScore",
                    .bodyPicture = "sort_ladybug_assets/ladybug_body_{0}.png",
                    .leafPicture = "leaf_assets/leaf_{0}.png",
                    .leavesPerKind = 2,
                    .leafScale = 0.4f,
                    .leafGrid = LayoutGrid::ColumnStaggered},
                   uri) {}

void LadyBugActivityV2LeafMatching::dressLadybug(Sprite* body, Point) {
    addPictureInCenter(body, asset("sort_ladybug_assets/ladybug_face.png"));
    const std::string basket = asset("leaf_assets/{0}_basket.png", DomUtils::getSelector(body));
    addPicture(body, basket, shareOf(body, 0, 0.5f) + sizeOf(basket).center(), 10);
}

// --- eating

LadyBugActivityV2EatLeaves::LadyBugActivityV2EatLeaves(const Url& uri)
    : LeafKindGame(
          {.usualScene = "share_eat",
           .scoreKey = "LadyBugActivityEatLeavesScore",
           .bodyPicture = "animation/inside_game_animation/feed_ladybug_game/ladybug_body/ladybug_eating_body_{0}.png",
           .leafPicture = "leaf_assets/leaf_{0}_basket.png",
           .ladybugsBottom = -0.25f},
          uri) {}

void LadyBugActivityV2EatLeaves::dressLadybug(Sprite* body, Point place) {
    constexpr std::string_view head =
        "animation/inside_game_animation/feed_ladybug_game/ladybug_eating_leaf_1/ladybug_eating_body_0.png";
    body->setScale(0.9f);
    addPictureInCenter(body, asset(head), 0, "holeHead");

    const std::string picture = asset("feed_ladybug_assets/plate.png");
    // The plate belongs to contentNode and not to the body, so the body's scale leaves it alone.
    // Only x comes from the ladybug's cell.
    Sprite* plate = addPicture(contentNode, picture, {place.x, 0.6f * sizeOf(picture).height}, PlateZ);
    addPicture(plate, asset("feed_ladybug_assets/{0}_tag.png", DomUtils::getSelector(body)), shareOf(plate, 0.5f, 1));
}

}  // namespace WhApp::ActivityCommon
