/*
 * Plays one of two games on the sea bed, chosen by a key of the set: catching a few still things,
 * or fishing until ten are caught. Both use the base's catch but draw a rod line in place of the
 * catcher's frames. In the fishing game each catch moves the progress bar and brings a new fish,
 * so the count and not the supply decides the end.
 */
#include "quiz/catchers/UnderwaterCatchQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<UnderwaterCatchQuiz> row("UnderwaterCatchQuiz");

const Rect SeaBed(0.125f, 0.1f, 0.75f, 0.2f);
constexpr SpriteVelocity SlowlyRight = 9;
constexpr int UnderwaterOpacity = 220;
constexpr std::string_view RodLine = "rodLine";

}  // namespace

// She is drawn facing left, so the base mirrors her for things on her right. The fade of 0.5 s
// runs on for 0.3 s after the catch is over and taps are let in again.
UnderwaterCatchQuiz::UnderwaterCatchQuiz()
    : CatcherQuizLayer({.isDrawnFacingLeft = true, .beside = 80, .aboveCatcher = 25, .fade = 0.5f}) {}

bool UnderwaterCatchQuiz::isFishing() const {
    return quizSet->customKey3 == "fish";
}

std::string UnderwaterCatchQuiz::sceneName() const {
    // The result is the prefix of the scene's selectors; apart from the one exception, the set's
    // id serves as such.
    return quizSet->id == "bug_color" ? "rws134" : quizSet->id;
}

AttributeQuizSchema* UnderwaterCatchQuiz::getData() {
    QuizObjects objects = openCatcherSet(QuizOpening::FullBleed::AsTheSetSays);
    panelAdSupported = true;
    std::ranges::shuffle(objects, rng());
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    const int itemCount =
        isFishing() ? Utilities::getRandomNumberWithinRange(4, 8) : Utilities::getRandomNumberWithinRange(2, 5);
    // In the fishing game the row only sets how many there are; each fish starts at its object's
    // own coordinates. Objects repeat when there are fewer of them than places.
    for (std::size_t i = 0; Point place : staggeredRow(SeaBed, itemCount, 10)) {
        const RealWorldObjectSchema& object = *objects[i++ % objects.size()];
        AttributeSpriteSchema* item =
            quiz->add(isFishing() ? createFish(object.imageUri, {object.x, object.y}, object.audioId)
                                  : createQuizSprite(object.imageUri, place, 0.8f, object.audioId));
        item->opacity = UnderwaterOpacity;
        // Replaces the swing that createQuizSprite gives; fish keep it.
        if (!isFishing()) item->motionEffect = AttributeSpriteSchema::Still;
    }
    return quiz;
}

AttributeSpriteSchema* UnderwaterCatchQuiz::createFish(const std::string& image, Point position,
                                                       const std::string& audioId) {
    AttributeSpriteSchema* fish = createQuizSprite(image, position, 1.2f, audioId);
    fish->velocityX = SlowlyRight;
    return fish;
}

// "customKey2": the catcher's selector in the scene.
void UnderwaterCatchQuiz::loadView(AttributeQuizSchema* quiz) {
    findCatcher(quizSet->customKey2.empty() ? "rws134_girl" : quizSet->customKey2);
    absolutePositionView(quiz);
    if (isFishing()) loadProgressBar(10);
    rock(filled("{0}_wave_1", sceneName()), 1.8f, 6);
    rock(filled("{0}_wave_2", sceneName()), 1.6f, 5);
    DomUtils::upDownEffect(catcher, 2, 3);
}

// The line drops from the tip of the rod, which lies a little beyond the thing and below the picture's top.
void UnderwaterCatchQuiz::catchingAnimation(Node* item) {
    const Point inset = sceneName() == "rws177" ? Point{18, 28} : Point{5, 5};
    // The scale is -1 when she faces right. A thing at x 200 on her right, with an inset of 5,
    // puts the tip at 205; on her left it is at 195.
    const Point tip{item->position().x - catcher->scaleX() * inset.x, catcher->worldBox().maxY() - inset.y};
    DrawNode* line = DrawNode::create();
    line->drawSegment(tip, item->position(), 0.7f, {0.3f, 0.3f, 0.3f, 1});
    DomUtils::setSelector(line, RodLine);
    add(line, 20000);
}

void UnderwaterCatchQuiz::onCatcherMoved(Node* item) {
    CatcherQuizLayer::onCatcherMoved(item);
    // The line is there because catchingAnimation runs before this in the catch, and with one
    // catch at a time there is only one.
    findNode(RodLine)->remove();
}

void UnderwaterCatchQuiz::onItemCaught(Node* item) {
    if (!isFishing()) return;
    playSound(filled("number_{0}", ++fishCount_));
    showProgress(fishCount_, {0, 255, 0});
    // Leaves before a replacement is made, so no new fish comes after the tenth.
    if (fishCount_ == ProgressSteps) return finishQuiz();
    const AttributeSpriteSchema* caught = AttributeSpriteSchema::of(item);
    // The caught fish has dropped to the catcher, so only its x is taken from where it is now; the
    // height is that of its record. The new fish joins play at once, before the base checks for
    // the end, but stays unseen for 2 s.
    AttributeSpriteSchema* fish =
        createFish(caught->imageUri, {item->position().x, caught->position.y}, caught->spriteName);
    fish->isDraggable = true;
    fish->opacity = 0;
    addToPlay(fish)->run(sequence(wait(2), fadeIn(0)));
}

}  // namespace WhApp::Quiz
