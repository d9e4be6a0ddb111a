/*
 * Asks for a shape among six floating bubbles and sends each right one into a treasure box.
 * getData settles the options first, then picks the target from them, and only then creates the
 * quiz, because the question needs the target's value. A right click stops the bubble, lets its
 * shape jump out and the tortoise cheer, and then hands over to the base class. The clicked
 * bubble's inner picture and the scenery are found by selector.
 */
#include "quiz/building/ShapesMatchingQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizNumbers.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ResourceLoader.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ShapesMatchingQuiz> row("ShapesMatchingQuiz");

constexpr std::size_t ObjectCount = 6, KindCount = 5, Rows = 3;
constexpr int BoxZ = 498, TortoiseZ = 500, BubbleZ = 501, GemsZ = 505, JumpZ = 2000;
constexpr float BubbleScale = 0.7f, JumpSeconds = 0.8f, JumpHeight = 80, FadeSeconds = 1.3f, JoySeconds = 0.75f;
constexpr Point InTortoisesHands{40, 0};
constexpr float RoomToDrift = 70;  // bubbles float to the right and back

}  // namespace

// "customKey1": the property that is asked for, which has to be the shape.
AttributeQuizSchema* ShapesMatchingQuiz::getData() {
    openQuizSet();
    QuizObjects options = duplicateSpriteForMcq(pickObjects(getSetObjects(), KindCount), numberFromTo(2, 5));
    // Shuffling before the cut leaves to chance which objects are dropped. The target is picked
    // after the cut, so at least one bubble on the screen is a solution. The list must hold six by
    // now, as resize would fill it up with null pointers.
    std::ranges::shuffle(options, rng());
    options.resize(ObjectCount);
    const RealWorldObjectSchema* target = anyOf(options);
    const std::string targetValue = RealWorldObjectMetaInfoStore::getObjectProperty(target, quizSet->customKey1);
    // The question uses the property's value, but createObjectSprites compares shapes; if the two
    // differed, no bubble could be relied on to be right.
    requireContent(targetValue == target->shape, "\"" + quizSet->customKey1 + "\" doesn't tell a shape");

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, targetValue);
    quiz->hintsEnabled = true;
    createObjectSprites(quiz, targetValue, options);

    auto put = [quiz](std::string_view selector, const std::string& image, Point place, int z) {
        auto* picture = quiz->add(createBackgroundSprite(image, place));
        picture->selector = selector;
        picture->zIndex = z;
        return picture;
    };
    const Point tortoise = Utilities::getVisibleOrigin() + Point{0.13f * canvasSize.width, 0.25f * canvasSize.height};
    const Point box = Utilities::getVisibleOrigin() + Point{0.31f * canvasSize.width, 0.15f * canvasSize.height};
    put("tortoise", filled(tortoiseAnimationFrameFormat, 1), tortoise, TortoiseZ);
    put("", target->imageUri, tortoise + InTortoisesHands, TortoiseZ + 1);
    put("treasureBox", imageOf("quizchrome_set1_treasure_box"), box, BoxZ);
    put("treasureBoxGems", imageOf(filled(treasureBoxGemsObjectIdFormat, targetValue)), box, GemsZ);
    return quiz;
}

void ShapesMatchingQuiz::createObjectSprites(AttributeQuizSchema* quiz, const std::string& targetValue,
                                             const QuizObjects& options) const {
    // Clear of the treasure box, and never off the screen.
    Rect area = partOf({Utilities::getVisibleOrigin(), canvasSize}, 0.3f, 0.23f, 0.7f, 0.4f);
    // With a screen 1000 wide the area starts at 300 and is 700 wide; taking off 70 ends the grid
    // at 930 and leaves the rest for the drift.
    area.width -= RoomToDrift;
    const GridSchema bubbleCells =
        LayoutHelper::getLocationsInGrid(area, LayoutGrid::RowStaggered, Rows, ObjectCount / Rows);
    for (std::size_t i = 0; i < options.size(); ++i) {
        const std::string picture =
            PotpourriSprite::createSpriteInsideBubble("quizchrome_set1_chrome_bubble_2", options[i]->objectId, "");
        auto* bubble = quiz->add(AttributeSpriteSchema::create(picture, bubbleCells.cells[i], BubbleZ));
        bubble->selector = bubble->touchAudioId = options[i]->name;
        bubble->motionEffect = AttributeSpriteSchema::BoxMotion;
        bubble->scale = BubbleScale;
        // The shape decides, not the object, so copies of the target and other objects of its
        // shape are right too.
        bubble->isSolution = options[i]->shape == targetValue;
    }
}

void ShapesMatchingQuiz::onSolutionSpriteClicked(Node* bubble) {
    bubble->stopActions();
    processSolutionSprite(bubble);
    Node* tortoise = findNode("tortoise");
    // An earlier cheer may still be running when the next bubble is clicked, and two films would
    // fight over the same picture.
    tortoise->stopActions();
    tortoise->run(film(tortoiseAnimationFrameFormat, 2, 1, JoySeconds));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bubble);
}

void ShapesMatchingQuiz::processSolutionSprite(Node* bubble) {
    Node* shape = DomUtils::querySelector(bubble, "objectInsideBubble");
    // A bubble whose shape has already jumped out has none left inside, so a second call does
    // nothing.
    if (!shape) return;
    // The parent has to be read before moveOver, which hangs the shape onto this layer.
    Node* skin = shape->parent();
    shape->moveOver(this, JumpZ);
    // The jump and the shrinking end after 0.8 seconds, but the fading takes 1.3, so the tiny
    // shape lingers at the box for another half second. removeSelf waits for the longest of the
    // three.
    shape->run(sequence(together(jumpTo(JumpSeconds, findNode("treasureBox")->position(), JumpHeight, 1),
                                 scaleTo(JumpSeconds, 0.1f), fadeOut(FadeSeconds)),
                        removeSelf()));
    addPopupDecorationWithoutMaskToNode(skin, resourceLoader->getAudio("effect_bubble_2"),
                                        "common/chrome/quiz/bubble_popped_up.png");
}

}  // namespace WhApp::Quiz
