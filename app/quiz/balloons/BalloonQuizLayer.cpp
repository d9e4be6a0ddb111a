/*
 * Holds what the balloon quizzes share: choosing objects, making the question, laying out the
 * sprites and answering a right tap. A quiz calls chooseBalloons first, then createQuestion, then
 * addBalloons, since each uses the objectList, askedIndex or permutation_ set before it.
 * addBalloons makes its sprites through the virtual createQuizSprite, and a tap in the theme
 * "balloon" goes through the virtual popBalloon, so a quiz can change either without touching the
 * flow.
 */
#include "quiz/balloons/BalloonQuizLayer.h"

#include "common/Url.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "quiz/framework/QuizUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view BurstAllCaption = "caption_burst_all_balloons";
constexpr std::string_view TextHint = "potsprite://spriteWithTextOnly/?text={0}&color=ffffff";
constexpr int ShapeCount = 6;

// The letter or number that the balloon carries; empty for a plain picture.
std::string hintFor(const AttributeSpriteSchema& balloon) {
    // A letter goes before a number when the address carries both.
    const Url uri(balloon.imageUri);
    std::string text = uri.getParam("alphabet");
    Utilities::capitalize(text);
    if (text.empty()) text = uri.getParam("number");
    return text.empty() ? "" : filled(TextHint, text);
}

}  // namespace

// The set's keys: 1 the sound of a burst, 2 its picture, 3 the theme, 4 "burst_all" where all are to be popped.
bool BalloonQuizLayer::isBurstAll() const {
    return quizSet->customKey4 == "burst_all";
}

bool BalloonQuizLayer::hasBubbles() const {
    return quizSet->customKey3 == "bubble";
}

void BalloonQuizLayer::chooseBalloons(std::size_t most) {
    objectList = getSetObjects();
    // Shuffled before it is cut, so that the set's later objects get their turn too. The
    // permutation is kept for createQuestion, which passes it on with the answer.
    permutation_ = QuizUtils::random_shuffle_quiz(objectList.begin(), objectList.end());
    if (objectList.size() > most) objectList.resize(most);
    // Drawn after the cut; an index drawn earlier could point past the shortened list.
    askedIndex = anyIndex();
}

AttributeQuizSchema* BalloonQuizLayer::createQuestion(std::string value) {
    if (value.empty()) {
        // Without a given value, the object's id less the set's suffix is used: "7_big" with the
        // suffix "_big" would give "7".
        value = Utilities::strRemove(objectList[askedIndex]->objectId, objectStore->getSet(quizSet->objectSrc)->suffix);
    }
    const std::string answer = quizSet->type + "_" + value;
    setQuizRehydrationParameters(quizSet->objectSrc, answer, permutation_);
    // A copy, so that the caption for bursting all doesn't change the set itself.
    QuizTextsSchema texts = *quizSet;
    if (isBurstAll()) texts.question = texts.bgMusic = BurstAllCaption;
    return createQuizSchema(texts, answer);
}

std::vector<Point> BalloonQuizLayer::addBalloons(AttributeQuizSchema* quiz, Rect area, int columns) {
    // Rounds up, so that a last row that isn't full still counts: six balloons in four columns
    // give (6 + 3) / 4 = 2 rows.
    const int rows = (int(objectList.size()) + columns - 1) / columns;
    const GridSchema grid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::ColumnStaggered, rows, columns);
    for (std::size_t i = 0; i < objectList.size(); ++i) {
        AttributeSpriteSchema* balloon = quiz->add(createQuizSprite(i, grid.cells[i]));
        // Set after createQuizSprite, so it overrules whatever an override put there.
        balloon->isSolution = isBurstAll() || i == askedIndex;
        // Where all are to be burst there is no single asked balloon, and no hint is set.
        if (!isBurstAll() && i == askedIndex) quiz->questionSprite = AttributeSpriteSchema::create(hintFor(*balloon));
    }
    return grid.cells;
}

AttributeSpriteSchema* BalloonQuizLayer::createQuizSprite(std::size_t index, Point position) const {
    // One number from 1 to 6 goes into both the image address and the selector, so that the burst
    // in popBalloon gets the shape that is shown.
    const int shape = 1 + randomBelow(ShapeCount);
    AttributeSpriteSchema* balloon = createRisingBalloon(filled(objectList[index]->imageUri, shape), position);
    balloon->selector = filled("balloon_{0}", shape);
    return balloon;
}

// Kept apart from createQuizSprite for overrides that choose the image without a shape number.
AttributeSpriteSchema* BalloonQuizLayer::createRisingBalloon(const std::string& image, Point position) {
    AttributeSpriteSchema* balloon = AttributeSpriteSchema::create(image, position, BalloonZ);
    balloon->isDraggable = true;
    balloon->floatsUp = true;
    return balloon;
}

void BalloonQuizLayer::onSolutionSpriteClicked(Node* balloon) {
    // Themes other than "balloon" and "bubble" get no burst here, but the tap is still passed on
    // to the base class below.
    if (quizSet->customKey3 == "balloon") {
        popBalloon(balloon);
    } else if (hasBubbles()) {
        balloon->setOpacity(0);  // the burst hides only its parts, and a plain picture has none
        addPopupDecorationWithoutMaskToNode(balloon, resourceLoader->getAudio(quizSet->customKey1),
                                            quizSet->customKey2);
    }
    AttributeBasedQuizLayer::onSolutionSpriteClicked(balloon);
}

void BalloonQuizLayer::popBalloon(Node* balloon) {
    burstInColor(*this, balloon, AttributeSpriteSchema::of(balloon)->selector);
    sayValue(paramOf(balloon, quizSet->type));
}

void BalloonQuizLayer::sayValue(const std::string& value) const {
    // The sound's name joins type and value, such as "number_7", in the same form as the answer in
    // createQuestion.
    playSound(quizSet->type + "_" + value);
}

}  // namespace WhApp::Quiz
