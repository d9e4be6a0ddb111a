/*
 * Sets up a table where six foods belong on six plates and two belong nowhere, and ends it with
 * the children eating. Foods and plates are paired by a shared key: all plates carry the healthy
 * key, so a healthy food may go on any of them, while no plate carries the unhealthy one. The
 * children's grid also places the plates, and the rack's cells become the shelves for the foods.
 * The ending finds children and foods by the selectors given while building, so both sides must
 * keep using the same ones.
 */
#include "quiz/science/HealthIsWealthQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HealthIsWealthQuiz> row("HealthIsWealthQuiz");

constexpr std::string_view kidIdFormat = "rws196_kid_{0}";
constexpr std::string_view kidFrameIdFormat = "rws196_kid_{0}_{1}_{2}";
constexpr std::string_view foodSpriteSelector = "food_sprite_";
constexpr const char* foodHolderId = "rws196_food_rack";
constexpr const char* foodTrayId = "rws196_plate";
constexpr const char* foodContainerId = "rws196_food_container";
constexpr const char *healthyKey = "healthy", *unhealthyKey = "unhealthy";
constexpr int KidCount = 3, PlatesEach = 2, KidZ = 498, ContainerZ = 499;
// These numbers hang together: three children with two plates each need six healthy foods, and
// with the two treats that makes eight places on the rack of two by four.
constexpr std::size_t HealthyCount = 6, UnhealthyCount = 2;

}  // namespace

AttributeQuizSchema* HealthIsWealthQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};
    // The share of the height is left at 0 because the row's real height is taken from the first
    // child's picture just below.
    Rect kidRow = partOf(canvas(), 0.05f, 0.5f, 0.9f, 0);
    kidRow.y += 5;
    kidRow.height = sizeOf(pictureOf(filled(kidIdFormat, 1))).height;
    const GridSchema kidsGrid = gridOver(kidRow, 1, KidCount);
    addKids(quiz, kidsGrid);
    const GridSchema rackGrid = addRack(quiz);
    loadTraySprites(quiz, kidsGrid);
    loadFoodSprites(quiz, rackGrid.cells);
    return quiz;
}

void HealthIsWealthQuiz::addKids(AttributeQuizSchema* quiz, const GridSchema& kidsGrid) {
    for (int number = 1; Point cell : kidsGrid.cells) {
        const std::string id = filled(kidIdFormat, number++);
        AttributeSpriteSchema* kid = quiz->add(createDecorativeSprite(pictureOf(id), cell));
        // kidsEatAndAnimate builds the same id from the child's number to find this sprite again.
        kid->selector = id;
        kid->fitSize = kidsGrid.cellSize;
        kid->zIndex = KidZ;
    }
}

GridSchema HealthIsWealthQuiz::addRack(AttributeQuizSchema* quiz) const {
    const float height = sizeOf(pictureOf(foodContainerId)).height;
    const Rect rack(canvasOrigin + Point{0.05f * canvasSize.width, 5}, {0.9f * canvasSize.width, height / 2});
    const GridSchema rackGrid = LayoutHelper::getLocationsInGrid(rack, LayoutGrid::RowStaggered, 2, 4);
    const Size room{rackGrid.cellSize.width - 5, rackGrid.cellSize.height - 5};
    for (Point cell : rackGrid.cells) {
        // The holder goes half its room below the cell's middle, since the food itself is placed
        // on that middle.
        quiz->add(createDecorativeSprite(pictureOf(foodHolderId), cell - Point{0, room.height / 2}))->fitSize = room;
    }
    const Point middle{canvas().midX(), canvasOrigin.y + height / 2 - 0.09f * canvasSize.height};
    quiz->add(createDecorativeSprite(pictureOf(foodContainerId), middle))->zIndex = ContainerZ;
    return rackGrid;
}

void HealthIsWealthQuiz::loadTraySprites(AttributeQuizSchema* quiz, const GridSchema& kidsGrid) {
    const std::string& image = pictureOf(foodTrayId);
    // The pair of plates is centred under its child. For a cell 300 wide the pair is 180 wide and
    // starts 90 left of the child's middle, which leaves 90 for each plate, drawn at most 88 wide.
    // Its lower edge lies one cell height below the child's middle.
    const Size pair{0.6f * kidsGrid.cellSize.width, sizeOf(image).height};
    int number = 0;
    for (Point kid : kidsGrid.cells) {
        const GridSchema places =
            gridOver({kid - Point{pair.width / 2, kidsGrid.cellSize.height}, pair}, 1, PlatesEach);
        for (Point place : places.cells) {
            AttributeSpriteSchema* plate = quiz->add(createHoleSprite(image, healthyKey, place));
            // The number runs on from child to child, so the six plates get six different
            // selectors.
            plate->selector = foodTrayId + std::to_string(++number);
            plate->attributes[PegHoleOverlapKey] = "40";
            plate->fitSize = {places.cellSize.width - 2, places.cellSize.height - 2};
        }
    }
}

// The healthy ones first.
// "customKey1": the set of the unhealthy foods.
QuizObjects HealthIsWealthQuiz::getFoodSpritesList() const {
    QuizObjects foods = pickObjects(objectsOfSet(quizSet->objectSrc), HealthyCount);
    const QuizObjects treats = objectsOfSet(quizSet->customKey1);
    // A set with fewer than two treats just gives fewer, as std::ranges::sample takes no more than
    // there are.
    std::ranges::sample(treats, std::back_inserter(foods), UnhealthyCount, rng());
    return foods;
}

void HealthIsWealthQuiz::loadFoodSprites(AttributeQuizSchema* quiz, std::vector<Point> shelves) const {
    // The shelves are shuffled and not the foods, because the loop tells healthy from unhealthy by
    // position. They come in by value, so the caller's grid keeps its order.
    std::ranges::shuffle(shelves, rng());
    const QuizObjects foods = getFoodSpritesList();
    for (std::size_t i = 0; i < foods.size(); ++i) {
        // Places 0 to 5 count as healthy and 6 and 7 as treats, which holds only while
        // getFoodSpritesList puts six healthy foods in front. There must also be a shelf for each
        // food, since the index isn't checked.
        const bool isHealthy = i < HealthyCount;
        AttributeSpriteSchema* food =
            quiz->add(createPegSprite(foods[i]->imageUri, isHealthy ? healthyKey : unhealthyKey, shelves[i]));
        food->dropScale = 0.75f;
        food->attributes[PegHoleOverlapKey] = "20";
        // Treats get no selector, so they stay on the shelves when the meal is cleared away.
        if (isHealthy) food->selector = foodSpriteSelector;
    }
}

void HealthIsWealthQuiz::onQuizProcessingComplete() {
    scoreboardDelay = 1.5f;
    // The foods are made invisible but stay in the scene. This and the eating are started before
    // the base class takes over the ending.
    for (Node* food : findNodes({foodSpriteSelector})) food->setOpacity(0);
    kidsEatAndAnimate();
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

void HealthIsWealthQuiz::kidsEatAndAnimate() {
    for (int kid = 1; kid <= KidCount; ++kid) {
        std::vector<std::string> frames;
        for (const char* doing : {"eating", "slurp"}) {
            // Four frames for each child, in the order eating 1, eating 2, slurp 1, slurp 2. The
            // first one for child 2 is rws196_kid_2_eating_1.
            for (int frame : {1, 2}) frames.push_back(imageOf(filled(kidFrameIdFormat, kid, doing, frame)));
        }
        Node* eater = findNode(filled(kidIdFormat, kid));
        eater->run(Utilities::createAnimateFromFrameList(frames, eater->contentSize(), 0.25f, 2, true));
    }
}

}  // namespace WhApp::Quiz
