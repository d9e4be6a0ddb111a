/*
 * Turns a stored scene into a counting game, where the objects whose id contains the set's key are
 * the ones to count. The set has to be opened before the records are made, because each record
 * reads the key from it. A right tap goes through the base handler first, and the running count is
 * then shown on the object and spoken.
 */
#include "quiz/counting/CountItemQuizLayer.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizScene.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<CountItemQuizLayer> row("CountItem");
const QuizRow<CountTheFeaturesQuiz> featuresRow("CountTheFeaturesQuiz");

constexpr int BadgeZ = 1001;
constexpr float BadgeFontSize = 14;

}  // namespace

AttributeQuizSchema* CountItemQuizLayer::getData() {
    const QuizSetDataSchema& set =
        openQuizSet({.name = "CountingItemsQuiz", .ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    const QuizScene scene(set.objectSrc);
    AttributeQuizSchema* quiz = createQuizSchema(set, set.customKey2);
    quiz->backgroundImage = scene.record().bgImgSrc;
    quiz->hashKeys = {"count_objects_in_scene"};
    for (const auto* object :
         RealWorldSceneStore::filterSceneObjectsWithExclusionList(scene.objects(), set.sceneExclusionList)) {
        AttributeSpriteSchema* record = quiz->add(createQuizSprite(*object));
        // The first object to count stands for the question. If this stays null, the scene has
        // none, which the check after the loop reports.
        if (record->isSolution && !quiz->questionSprite) quiz->questionSprite = record;
    }
    requireContent(quiz->questionSprite != nullptr, scene.id() + " has nothing to count");
    setQuizRehydrationParameters(set.objectSrc, set.customKey2, "");
    return quiz;
}

AttributeSpriteSchema* CountItemQuizLayer::createQuizSprite(const RealWorldSceneObjectSchema& object) const {
    AttributeSpriteSchema* record = createSceneSprite(object);
    // On a canvas of 480 by 320, anything more than 160 high or 160 wide is scenery.
    const bool isScenery = object.h > canvasSize.height / 2 || object.w > canvasSize.width / 3;
    // The key may stand anywhere in the id, so "duck" matches both "duck_1" and "big_duck". An
    // empty key would match every id.
    record->isSolution = object.objectId.find(quizSet->customKey1) != std::string::npos;
    // Large scenery doesn't react to taps, but an object to count does whatever its size.
    record->isTouchable = record->isSolution || !isScenery;
    return record;
}

void CountItemQuizLayer::onSolutionSpriteClicked(Node* object) {
    // Keep this call first: the badge and the voice both read the count after it, so they give the
    // same number.
    AttributeBasedQuizLayer::onSolutionSpriteClicked(object);
    Sprite* badge = addPictureInCenter(object, "common/chrome/quiz/circle_small_0.png", BadgeZ);
    Label* label = WhLabel::createTextLabel(Utilities::itos(correctAttempts), BadgeFontSize);
    // The label is a child of the badge, so its place is half the badge's size and not a point in
    // the scene.
    label->setPosition(shareOf(badge, 0.5f, 0.5f));
    badge->add(label);
    run(sayNumber(correctAttempts));
    addSparkleEffectToNodeTweakVolume(object, 0.4f);
}

}  // namespace WhApp::Quiz
