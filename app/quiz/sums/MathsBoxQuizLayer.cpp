/*
 * Turns a number into a translucent, outlined box with that many copies of one picture, and
 * answers taps on it. A derived quiz first calls openDescription, which draws the picture.
 * createBoxRecord then notes count, place and scale, and addBox builds the box from such a record.
 * Both read the shared picture, so openDescription must come before them.
 */
#include "quiz/sums/MathsBoxQuizLayer.h"

#include "controls/interactive/ColorPicker.h"
#include "controls/ui/EmbeddedSpriteContainer.h"
#include "kit/kit.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

constexpr const char* BoxColor = "e6e6e6";
constexpr int BoxOpacity = 150, OutlineOpacity = 200;
constexpr int SignZ = 100;

}  // namespace

void MathsBoxQuizLayer::openDescription(const std::string& name) {
    openQuizSet({.name = name, .ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    picture = pickObjects(getSetObjects(), 1).front()->imageUri;
}

// On a white page nothing disturbs the counting.
AttributeQuizSchema* MathsBoxQuizLayer::createQuestion(const QuizTextsSchema& texts) {
    return createQuizSchema({.bgMusic = texts.bgMusic, .question = texts.question, .qsBgColor = texts.qsBgColor});
}

AttributeSpriteSchema* MathsBoxQuizLayer::createBoxRecord(int itemCount, Point position, float scale) const {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(picture, position);
    record->itemCount = itemCount;
    record->scale = scale;
    record->opacity = BoxOpacity;
    return record;
}

AttributeQuizBaseSprite* MathsBoxQuizLayer::createContainer(Size size) const {
    // Height goes before width here. A square box would hide a swap, but a tray of 77 by 140 would
    // lie on its side.
    AttributeQuizBaseSprite* box =
        QuizUtils::createAttributeQuizRectangle(size.height, size.width, BoxColor, BoxOpacity);
    DomUtils::setSelector(box, "container");
    DomUtils::wrapNodeWithRectangle(box, ColorPicker::CYAN, OutlineOpacity);
    return box;
}

// The count comes from the record but the picture from the member, so the boxes of one quiz differ
// in number only.
AttributeQuizBaseSprite* MathsBoxQuizLayer::addBox(AttributeSpriteSchema* record) {
    AttributeQuizBaseSprite* box = createContainer({boxSide_, boxSide_});
    EmbeddedSpriteContainer::populateContainer(box, picture, record->itemCount);
    takeIntoPlay(box, record);
    // The box is translucent, and its pictures would fade with it if its opacity passed down to
    // them.
    box->setOpacityCascades(false);
    add(box);
    return box;
}

void MathsBoxQuizLayer::addSign(std::string_view name, Point position) {
    addPicture(this, filled("common/symbols/{0}.png", name), position, SignZ);
}

// Only the wrong answers and the time make the score.
void MathsBoxQuizLayer::onSolutionSpriteClicked(Node* box) {
    AttributeQuizBaseSprite::of(box)->isDone = true;
    addSparkleEffectToNode(box);
    playSound("effect_sparkle");
}

// Unlike a right tap, this leaves isDone alone.
void MathsBoxQuizLayer::onNonSolutionSpriteClicked(Node*) {
    wrongAttempt();
    playSound("voice_a_aa");
}

}  // namespace WhApp::Quiz
