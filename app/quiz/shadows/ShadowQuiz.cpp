/*
 * Supplies what the shadow quizzes share: opening the set, making pieces and shadows that find
 * each other by picture, the sounds of a drop, and the names in reports. A subclass calls
 * openShadowQuiz first and then adds its sprites to the screen it gets back.
 */
#include "quiz/shadows/ShadowQuiz.h"

#include "common/AppManager.h"
#include "kit/kit.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

constexpr float SmallDeviceScale = 0.8f, SparkleVolume = 0.4f;

// Gives piece and shadow the same overlap, sound name and scale, so that the two match in size.
AttributeSpriteSchema* finish(AttributeSpriteSchema* record, const std::string& name) {
    record->attributes[AttributeBasedQuizLayer::PegHoleOverlapKey] = "25";
    record->spriteName = name;
    record->scale = Utilities::isSmallDevice() ? SmallDeviceScale : 1;
    return record;
}

}  // namespace

AttributeQuizSchema* ShadowQuiz::openShadowQuiz(bool fillsQuestion) {
    QuizTextsSchema texts = openQuizSet();
    panelAdSupported = true;
    if (fillsQuestion) {
        texts.question = Utilities::format(texts.question, texts.customKey2);
        texts.bgMusic = Utilities::format(texts.bgMusic, texts.customKey2);
    }
    AttributeQuizSchema* quiz = createQuizSchema(texts);
    quiz->hashKeys = {PegHoleKey};
    return quiz;
}

AttributeSpriteSchema* ShadowQuiz::createQuizSprite(const std::string& image, const std::string& name, Point place) {
    // The image serves as picture and as key, so equal images fit; subclasses may replace the key
    // afterwards.
    return finish(createPegSprite(image, image, place), name);
}

AttributeSpriteSchema* ShadowQuiz::createReferenceQuizSprite(const std::string& image, const std::string& name,
                                                             Point place) {
    AttributeSpriteSchema* shadow = finish(createHoleSprite(image, image, place), name);
    shadow->isShadowSprite = true;
    return shadow;
}

void ShadowQuiz::endSpriteMoveActionToHole(Node* piece) {
    onSolutionSpriteClicked(piece);
    addSparkleEffectToNodeTweakVolume(piece, SparkleVolume);
}

void ShadowQuiz::onDropOverWrongHole(Node*) {
    playSound("effect_card_flip");
}

QuizReport ShadowQuiz::getQuizReport(EventType type) const {
    // A numbered play "X" with number 7 reports as "X_7", except for its start.
    if (playNumber && type != EventType::quizStart) return {filled("{0}_{1}", quizName, *playNumber), type};
    if (type != EventType::quizComplete) return QuizBaseLayer::getQuizReport(type);
    // Those that don't count report their completion under the latest play of the plain shadow quiz.
    const int latest = std::max(AppManager::userSettings()->getIntKey(MatchTheShadowCounter), 1) - 1;
    return {filled("MatchTheShadow_{0}", latest), type};
}

}  // namespace WhApp::Quiz
