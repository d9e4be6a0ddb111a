/*
 * Feeds a monster with slices of pizza until it has the share it asked for. getData turns the
 * wanted fraction into a number of places in the mouth, and slices and mouth share one key, so it
 * does not matter which slice is taken. Plate, slices and fraction stand where the kitchen scene
 * puts them. An eaten slice shrinks away, and then the monster chews with the frames that getData
 * loaded.
 */
#include "quiz/sums/FractionalPizzaQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FractionalPizzaQuiz> row("FractionalPizzaQuiz");

constexpr int SliceCount = 4, PizzaZ = 501;
constexpr float MouthHeight = 0.1f;  // above the monster's middle, as a share of its height
constexpr const char *PegId = "pizza_darkholehash", *Monster = "monster";

}  // namespace

// "customKey1": "half" or "quarter".
AttributeQuizSchema* FractionalPizzaQuiz::getData() {
    openQuizSet({.ownBanner = false});
    const QuizScene scene("RealWorldScene_180");
    // Any value other than "quarter" means a half.
    const int denominator = quizSet->customKey1 == "quarter" ? 4 : 2;
    chewingFrames_ = objectsOfSet("animation_set2");
    // The first frame is not part of the chewing. The set must hold at least one, or there is
    // nothing to erase.
    chewingFrames_.erase(chewingFrames_.begin());
    scoreboardDelay = 2.5f;

    AttributeQuizSchema* quiz = createQuizSchema(askingAloud(*quizDescription, quizSet->customKey1));
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;

    const RealWorldObjectSchema& monster = objectWithId("animation_set2_monster_1");
    GridSchema mouth;
    // One cell for each slice wanted, all at the same point: 4 / 2 = 2 for a half, 4 / 4 = 1 for a
    // quarter.
    mouth.cells.assign(SliceCount / denominator, canvas().center() + Point{0, MouthHeight * monster.h});
    quiz->add(createDarkHoleSprite(monster.imageUri, PegId, canvas().center(), mouth))->selector = Monster;
    createPizza(quiz, scene, monster.imageUri);
    createFractionSprites(quiz, scene, denominator);
    return quiz;
}

void FractionalPizzaQuiz::createPizza(AttributeQuizSchema* quiz, const QuizScene& scene,
                                      const std::string& monsterImage) const {
    const RealWorldSceneObjectSchema& shelf = *scene.objects("kitchen_shelf").front();
    const Size column{sizeOf(shelf.imgSrc).width, canvasSize.height};
    // The shelf is built like a candidate so that it gets a size to fit, and touch is switched off
    // because it is scenery.
    quiz->add(createCandidateSprite(shelf.imgSrc, {shelf.x, shelf.y}, column))->isTouchable = false;
    const RealWorldSceneObjectSchema& plate = *scene.objects("pizza_plate").front();
    quiz->add(createDecorativeSprite(plate.imgSrc, {plate.x, plate.y}))->zIndex = PizzaZ + plate.zIndex;
    for (int number = 1; number <= SliceCount; ++number) {
        const RealWorldSceneObjectSchema& object = *scene.objects(filled("pizza_{0}", number)).front();
        auto* slice = quiz->add(createDarkHolePegSprite(object.imgSrc, PegId, monsterImage, {object.x, object.y}));
        // Keeps the scene's own order between plate and slices, while PizzaZ lifts them together.
        slice->zIndex = PizzaZ + object.zIndex;
        slice->dropScale = 0.7f;
    }
}

// In the monster's speech bubble.
void FractionalPizzaQuiz::createFractionSprites(AttributeQuizSchema* quiz, const QuizScene& scene,
                                                int denominator) const {
    // A quarter reads 1, the sign, 4, in the order of the slots.
    const std::string ids[] = {"number_set20_medium_1", "symbols_math_set2_mod",
                               filled("number_set20_medium_{0}", denominator)};
    const std::vector<Point> slots = scene.slots("fraction", std::size(ids));
    for (std::size_t i = 0; i < std::size(ids); ++i) {
        const std::string image = imageOf(ids[i]);
        // Its own size as the limit leaves the picture unscaled.
        quiz->add(createCandidateSprite(image, slots[i], sizeOf(image)))->color = Color3::Black;
    }
}

void FractionalPizzaQuiz::onSolutionSpriteClicked(Node* slice) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(slice);
    // Says how many slices are eaten, so it follows the base call, after which this one is
    // counted.
    run(sayNumber(correctAttempts));
    // The slice takes a second to shrink to a fiftieth and fade, and the chewing starts after
    // that.
    slice->run(sequence(together(scaleBy(1, 0.02f), fadeOut(1)), call([this] { animateMonster(); })));
}

void FractionalPizzaQuiz::animateMonster() {
    playSound("voice_paper_crumbled");
    findNode(Monster)->run(Utilities::createAnimateFromFrameList(chewingFrames_, 0.2f, 5, true));
}

}  // namespace WhApp::Quiz
