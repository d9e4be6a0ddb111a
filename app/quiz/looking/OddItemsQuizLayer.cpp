/*
 * Turns a scene into a search for four things that don't belong in it. getData takes them at
 * random from the set's inclusion list and marks them as solutions, then adds the scene's own
 * objects with touch actions off. loadView makes the counter, and each solution found lowers
 * itemsLeft_ and redraws the number. That field starts at OddCount, which is also how many
 * solutions getData adds, so the two must stay equal.
 */
#include "quiz/looking/OddItemsQuizLayer.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<OddItemsQuizLayer> row("OddItems");

}  // namespace

AttributeQuizSchema* OddItemsQuizLayer::getData() {
    openQuizSet({.name = "FindOddItems", .ownBanner = false, .fullBleed = QuizOpening::FullBleed::Always});
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, "number_four");
    const QuizScene scene(quizSet->objectSrc);
    quiz->backgroundImage = scene.record().bgImgSrc;
    quiz->hintsEnabled = true;

    QuizScene::Objects odd = quizSet->sceneInclusionList;
    // This guards the resize below, which would pad a shorter list with null pointers that the
    // loop then dereferences.
    requireContent(odd.size() >= OddCount, "its set " + quizSet->id + " has too few odd things");
    setQuizRehydrationParameters(scene.id(), "", QuizUtils::random_shuffle_quiz(odd.begin(), odd.end()));
    odd.resize(OddCount);
    for (const RealWorldSceneObjectSchema* item : odd) {
        // The picture comes from the object's own record, while position and depth come from its
        // entry in the scene.
        const std::string& image = objectWithId(item->objectId).imageUri;
        quiz->add(AttributeSpriteSchema::create(image, shifted({item->x, item->y}), item->zIndex))->isSolution = true;
    }
    for (const RealWorldSceneObjectSchema* object :
         RealWorldSceneStore::filterSceneObjectsWithExclusionList(scene.objects({}, 0), quizSet->sceneExclusionList)) {
        quiz->add(createSceneSprite(*object))->hasTouchActions = false;
    }
    return quiz;
}

void OddItemsQuizLayer::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    createLeftItemCounter();
}

// At the right edge, above the two buttons.
void OddItemsQuizLayer::createLeftItemCounter() {
    constexpr std::string_view Image = "common/chrome/buttons/button_container.png";
    const auto [width, height] = sizeOf(Image);
    // For a holder 80 wide and 60 high, the point lies 45 left of the edge and 164 above the
    // bottom.
    counterLabelHolder_ = addPicture(this, Image, onScreen(1, 0) + Point{-width / 2 - 5, 2.5f * height + 14}, Topmost);
    updateLeftItemCounter();
}

void OddItemsQuizLayer::updateLeftItemCounter() {
    Label* number = WhLabel::createBoldTextLabel(std::to_string(itemsLeft_), 24);
    number->setPosition(shareOf(counterLabelHolder_, 0.5f, 0.5f));
    // The old number goes first, or the labels would pile up on one another.
    counterLabelHolder_->removeChildren();
    counterLabelHolder_->add(number);
}

void OddItemsQuizLayer::onSolutionSpriteClicked(Node* item) {
    --itemsLeft_;
    updateLeftItemCounter();
    AttributeBasedQuizLayer::onSolutionSpriteClicked(item);
    addSparkleEffectToNode(item);
    addCorrectSolutionDecorationToNode(item);
}

}  // namespace WhApp::Quiz
