/*
 * Turns an addition into fish that swim from two small aquariums into a large one. getData opens
 * the scene, draws a count for either side and puts plates, numbers, fish and foreground at the
 * places that the scene gives. It also reserves cells in the large aquarium, and a tap later takes
 * the next of them by the running count. A fish carries its side as an attribute, from which the
 * tap finds the right pipe.
 */
#include "quiz/sums/AquariumNumberAddQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<AquariumNumberAddQuiz> row("AquariumNumberAddQuiz");

constexpr int MostFish = 5;  // in a small aquarium
// The fish pass below the plates, and the plates lie below their numbers.
constexpr int FishZ = 4, PlateZ = 5, LabelZ = 6;
constexpr float SecondsPerLeg = 0.5f;
constexpr const char* Side = "position";
constexpr const char* Foreground[] = {"pipe_left_part", "pipe_right_part", "pipe_bottom_part",
                                      "pipe",           "left_front",      "right_front"};

Rect boxOf(const RealWorldSceneObjectSchema& object, float scale = 1) {
    // The object's x and y are its middle. At a scale of 0.8, a picture of 200 by 100 at (300,
    // 200) gives a box of 160 by 80 that starts at (220, 160).
    const Size size = sizeOf(object.imgSrc) * scale;
    return {Point{object.x, object.y} - size.center(), size};
}

}  // namespace

AttributeQuizSchema* AquariumNumberAddQuiz::getData() {
    openQuizSet({.ownBanner = false});
    // The code below reads its places from scene_, which is empty until here.
    scene_.emplace("RealWorldScene_141");
    const int leftCount = numberFromTo(1, MostFish), rightCount = numberFromTo(1, MostFish);
    // Two rows of five make ten cells, enough for the largest sum, 5 + 5.
    finalLocations_ = gridOver(boxOf(getAquariumSceneObject("aquarium_large"), 0.8f), 2, MostFish).cells;
    // Four legs take 2 seconds, so a delay of 2.5 lets the last fish arrive.
    scoreboardDelay = 4 * SecondsPerLeg + 0.5f;

    AttributeQuizSchema* quiz = createQuizSchema(*quizDescription);
    for (auto [side, count] :
         {std::pair{"left", leftCount}, {"right", rightCount}, {"large", leftCount + rightCount}}) {
        createLabel(quiz, filled("aquarium_{0}_number_bg", side), imageOf(filled("number_set20_medium_{0}", count)));
    }
    for (const char* sign : {"plus", "equal"}) {
        createLabel(quiz, filled("aquarium_{0}_sign_bg", sign),
                    getAquariumSceneObject(filled("aquarium_{0}_sign", sign)).imgSrc);
    }
    QuizObjects kinds = getSetObjects();
    // Shuffled once for both sides, so the first fish on the left and the first on the right look
    // alike.
    std::ranges::shuffle(kinds, rng());
    createFishForAquarium(quiz, "left", leftCount, kinds);
    createFishForAquarium(quiz, "right", rightCount, kinds);
    for (const char* part : Foreground) {
        const RealWorldSceneObjectSchema& object = getAquariumSceneObject(filled("aquarium_{0}", part));
        quiz->add(createDecorativeSprite(object.imgSrc, {object.x, object.y}))->zIndex = object.zIndex;
    }
    return quiz;
}

// By its whole id: one may be the beginning of another.
const RealWorldSceneObjectSchema& AquariumNumberAddQuiz::getAquariumSceneObject(const std::string& part) const {
    const QuizScene::Objects objects = scene_->objects(part);
    const auto found = std::ranges::find(objects, scene_->named(part), &RealWorldSceneObjectSchema::objectId);
    // A missing part stops here, before the end iterator could be dereferenced.
    requireContent(found != objects.end(), "the scene has no " + part);
    return **found;
}

Point AquariumNumberAddQuiz::placeOf(const std::string& part) const {
    return boxOf(getAquariumSceneObject(part)).center();
}

void AquariumNumberAddQuiz::createLabel(AttributeQuizSchema* quiz, const std::string& plate,
                                        const std::string& image) const {
    quiz->add(createDecorativeSprite(getAquariumSceneObject(plate).imgSrc, placeOf(plate)))->zIndex = PlateZ;
    auto* label = quiz->add(createDecorativeSprite(image, placeOf(plate)));
    label->zIndex = LabelZ;
    label->color = Utilities::parseHexColor("99FD99");
    label->scale = 0.6f;
    label->opacity = 220;
    label->selector = plate;
}

void AquariumNumberAddQuiz::createFishForAquarium(AttributeQuizSchema* quiz, const std::string& side, int count,
                                                  const QuizObjects& kinds) const {
    Rect water = boxOf(getAquariumSceneObject(side + "_small_aquarium_backside"));
    water.height *= 0.7f;
    // Six cells for at most five fish: the shuffle scatters them, and at least one cell stays
    // empty. A MostFish above 6 would need a larger grid.
    GridSchema grid = gridOver(water, 2, 3);
    std::ranges::shuffle(grid.cells, rng());
    for (std::size_t i = 0; i < std::size_t(count); ++i) {
        // Kinds repeat when they run out: with three, the fourth fish looks like the first. The
        // list must not be empty.
        auto* fish = quiz->add(createCandidateSprite(kinds[i % kinds.size()]->imageUri, grid.cells[i], grid.cellSize));
        fish->isSolution = true;
        fish->flipX = side == "left";
        fish->attributes[Side] = side;
        fish->bringToFrontOnTouch = false;
        fish->zIndex = FishZ;
        fish->selector = side + "_fish";
    }
}

void AquariumNumberAddQuiz::onSolutionSpriteClicked(Node* fish) {
    addSparkleEffectToNode(fish);
    // Goes before the path, which needs this fish to be counted already: the first one has
    // correctAttempts 1 and takes cell 0.
    AttributeBasedQuizLayer::onSolutionSpriteClicked(fish);
    const Point path[] = {placeOf(filled("aquarium_pipe_{0}_part", AttributeSpriteSchema::of(fish)->attributes[Side])),
                          placeOf("aquarium_plus_sign_bg"), placeOf("aquarium_equal_sign_bg") - Point{0, 50},
                          finalLocations_[correctAttempts - 1]};
    run(sayNumber(correctAttempts));
    std::vector<Action> legs;
    for (Point place : path) legs.push_back(moveTo(SecondsPerLeg, place));
    // The shrinking lasts for one leg, while the swim goes on through all four.
    fish->run(together(scaleBy(SecondsPerLeg, 0.8f), sequence(legs)));
}

}  // namespace WhApp::Quiz
