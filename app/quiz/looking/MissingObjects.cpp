/*
 * Builds a drag puzzle out of one scene and feeds its pieces to the player singly. getData puts
 * the scene's objects in place, blackens the first few of the shuffled list, and adds for each of
 * these a draggable option parked out of sight. loadView lays the sprites out and brings in the
 * first option; each option that reaches its hole then calls for the next. missingLeft_ joins the
 * two phases: getData sets it to the number of options, and showNextMissingObject counts it down
 * to zero.
 */
#include "quiz/looking/MissingObjects.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizScene.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MissingObjects> row("MissingObjects");

constexpr float LargestShare = 0.6f;  // of the canvas
constexpr int OptionZ = 501, PulseTag = 5555;
constexpr Point OutOfSight{1000, 1000};

// The blackened object and its option are both made here from the same record, so they carry equal
// peg hole keys.
AttributeSpriteSchema* createQuizSprite(const RealWorldSceneObjectSchema& object, Point position) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(object.imgSrc, position, object.zIndex);
    record->hasTouchActions = false;
    record->attributes = {{MissingObjects::PegHoleKey, object.imgSrc}, {MissingObjects::PegHoleOverlapKey, "1"}};
    return record;
}

}  // namespace

AttributeQuizSchema* MissingObjects::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.name = "MissingObjects"}));
    const QuizScene scene(quizSet->objectSrc);
    quiz->backgroundImage = scene.record().bgImgSrc;
    quiz->hashKeys = {PegHoleKey};

    // Objects too big to drag about are left out: on a canvas of 1000 by 600, the largest size
    // passed is 600 by 360.
    QuizScene::Objects objects = RealWorldSceneStore::filterSceneObjectsBySizeAndBoundingRectange(
        scene.objects(), canvas(), {0, 0}, {LargestShare * canvasSize.width, LargestShare * canvasSize.height});
    requireContent(!objects.empty(), scene.id() + " has nothing that could be missing");
    // The shuffle has to come before the loop, which takes the objects at the front of the list as
    // the missing ones.
    setQuizRehydrationParameters(scene.id(), "shadow", QuizUtils::random_shuffle_quiz(objects.begin(), objects.end()));
    // The upper bound is exclusive, so this gives 2, 3 or 4, or less where the scene has fewer
    // objects.
    missingLeft_ = std::min(std::size_t(Utilities::getRandomNumberWithinRange(2, 5)), objects.size());

    for (std::size_t i = 0; i < objects.size(); ++i) {
        const RealWorldSceneObjectSchema& object = *objects[i];
        AttributeSpriteSchema* inScene = quiz->add(createQuizSprite(object, {object.x, object.y}));
        inScene->isReference = inScene->isDecorative = true;
        inScene->isTouchable = inScene->bringToFrontOnTouch = false;
        if (i >= missingLeft_) continue;
        inScene->isShadowSprite = true;
        inScene->color = Color3::Black;

        AttributeSpriteSchema* option = quiz->add(createQuizSprite(object, OutOfSight));
        // Counted from 1, so that missingLeft_ is itself the number of the next option to show,
        // and 0 means that none is left.
        option->selector = filled("option_{0}", i + 1);
        option->isDraggable = true;
        option->homePositions = {onScreen(0.5f, 0.5f)};
        option->zIndex = OptionZ;
        option->finalZIndex = std::max(object.zIndex, 1);
    }
    return quiz;
}

void MissingObjects::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    showNextMissingObject();
}

void MissingObjects::showNextMissingObject() {
    if (missingLeft_ == 0) return;
    // The counter is read before it is lowered: with 3 left this finds option_3 and leaves 2, so
    // the options appear in reverse order.
    Node* option = findNode(filled("option_{0}", missingLeft_--));
    option->setPosition(onScreen(0.5f, 0.5f));
    option->run(forever(pulse(0.75f, 1.2f)), PulseTag);
    Sprite* shadow = Utilities::createSpriteShadow(AttributeSpriteSchema::of(option)->imageUri, {0, 0, 0, 100}, 0.4f);
    if (!shadow) return;
    shadow->setPosition(option->contentSize().center() + Point{5, -5});
    DomUtils::setSelector(shadow, "shadow");
    option->add(shadow, -1);
}

// The framework counts the miss as well, so it weighs double.
void MissingObjects::onDropOverWrongHole(Node*) {
    wrongAttempt();
    playSound("effect_card_flip");
}

void MissingObjects::endSpriteMoveActionToHole(Node* option) {
    // The pulse runs forever and changes the scale, so it must stop before the scale is reset.
    option->stopActions(PulseTag);
    option->setScale(1);
    option->setOpacity(255);
    if (Sprite* shadow = findSprite(option, "shadow")) shadow->remove();
    onSolutionSpriteClicked(option);
    showNextMissingObject();
}

}  // namespace WhApp::Quiz
