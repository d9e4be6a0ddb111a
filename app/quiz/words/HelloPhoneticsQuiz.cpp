/*
 * Asks which of up to three words belongs to a framed picture. The solution is picked from the
 * chosen objects before anything is laid out, because the page texts, the picture and the buttons
 * all read it. The upper part of the canvas takes the picture and the lower part the buttons. The
 * picture's selector is the solution's letter, and the right answer uses it to find the frame
 * again while the letter, its sound and the word are spoken.
 */
#include "quiz/words/HelloPhoneticsQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HelloPhoneticsQuiz> row("HelloPhoneticsQuiz");

constexpr std::size_t ObjectCount = 3;
constexpr int FrameZ = 504;
constexpr float ButtonShare = 0.3f, ButtonInset = 50;
constexpr float Pause = 0.8f;

// "alphabet_b" becomes "letter_b", and a plain "b" stays as it is.
std::string getCanonicalKey(std::string_view letterId) {
    return Utilities::strReplace(letterId, "alphabet", "letter");
}

// "alphabet_ball" becomes "alphabet_object_ball"; a name without the prefix is unchanged.
std::string getCanonicalName(std::string_view name) {
    return Utilities::strReplace(name, "alphabet_", "alphabet_object_");
}

std::string getFrameUrl(std::string_view frame, std::string_view image) {
    Url uri("potsprite://spriteWithFrame/?");
    uri.addParam("frame", frame);
    uri.addParam("image", image);
    return uri.getUri();
}

}  // namespace

AttributeQuizSchema* HelloPhoneticsQuiz::getData() {
    openQuizSet();
    // Longer than the three pauses of 0.8 in the spoken script, which add up to 2.4, so the word
    // has begun before the delay is over.
    scoreboardDelay = 2.8f;
    const QuizObjects objects = getSetObjects();
    // A small set gives fewer than three words. The row below keeps its three columns, and those
    // without a word stay empty.
    const QuizObjects chosenObjects = pickObjects(objects, std::min(objects.size(), ObjectCount));
    solution_ = anyOf(chosenObjects);

    AttributeQuizSchema* quiz = setupPageProperties();
    // With a height of 800 left under the banner, the buttons take the lowest 240 and the picture
    // the 560 above them.
    const float height = canvasSize.height - BannerHeight, buttonsHeight = ButtonShare * height;
    setupOptionGridElements(quiz, {canvasOrigin + Point{0, buttonsHeight}, {canvasSize.width, height - buttonsHeight}});
    setupSolutionGridElements(quiz, {canvasOrigin, {canvasSize.width, buttonsHeight}}, chosenObjects);
    return quiz;
}

AttributeQuizSchema* HelloPhoneticsQuiz::setupPageProperties() const {
    // A copy, so that filling in the letter leaves the quiz set itself unchanged.
    QuizTextsSchema texts = *quizSet;
    texts.bgMusic = filled(texts.bgMusic, getCanonicalKey(solution_->alphabet));
    // The catalogue has letters both as "b" and as "alphabet_b"; only the second is a text.
    auto* quiz = createQuizSchema(texts, "alphabet_" + Utilities::strRemove(solution_->alphabet, "alphabet_"));
    quiz->hintsEnabled = true;
    return quiz;
}

void HelloPhoneticsQuiz::setupOptionGridElements(AttributeQuizSchema* quiz, Rect area) const {
    const RealWorldObjectSchema& frame = objectWithId("quizchrome_set1_box_hello_phonetics");
    AttributeSpriteSchema* picture = quiz->add(
        createCandidateSprite(getFrameUrl(frame.imageUri, solution_->imageUri), area.center(), {frame.w, frame.h}));
    picture->zIndex = FrameZ;
    // The picture is made like an answer but must not be taken for one.
    picture->isTouchable = false;
    picture->selector = solution_->alphabet;
}

void HelloPhoneticsQuiz::setupSolutionGridElements(AttributeQuizSchema* quiz, Rect area,
                                                   const QuizObjects& chosenObjects) const {
    // The size comes from the full width, before the margin is taken off. On a narrow screen the
    // buttons therefore move closer together but don't shrink.
    const Size buttonSize = insideCell(gridOver(area, 1, ObjectCount), ButtonInset);
    const float margin = Utilities::isAspect4by3() ? CornerButtonRoom : 0;
    const GridSchema grid = gridOver({area.x + margin, area.y, area.width - 2 * margin, area.height}, 1, ObjectCount);
    for (std::size_t i = 0; i < chosenObjects.size(); ++i) {
        const RealWorldObjectSchema& object = *chosenObjects[i];
        // An underscore becomes a space, so a name such as "ice_cream" reads "ICE CREAM" on its
        // button.
        const std::string text = Utilities::inCapitals(
            Utilities::strReplace(Utilities::getCanonicalNameFromId(quizSet->type, object.name), "_", " "));
        const std::string image =
            PotpourriSprite::createSpriteWithTextUrl(text, "quizchrome_set1_curved_button_0", "1E8Eb4", 0);
        auto* button = quiz->add(createCandidateSprite(image, grid.cells[i], buttonSize));
        // Objects are compared by address. This works because the solution is one of the very
        // pointers in this list.
        button->isSolution = &object == solution_;
        button->spriteName = object.name;
        button->objectId = object.objectId;
    }
}

void HelloPhoneticsQuiz::onSolutionSpriteClicked(Node* button) {
    addSparkleEffectToNode(button);
    Node* frame = findNode(solution_->alphabet);
    // The pulse reads the scale when its turn comes and returns to it: a frame at 1 swells to 1.08
    // and goes back to 1.
    run(script({{Pause, say(solution_->alphabet)},
                {Pause, say(solution_->phonic)},
                {Pause, [frame] { frame->run(pulse(0.6f, frame->scale() + 0.08f, frame->scale())); }},
                {0, say(getCanonicalName(solution_->name))}}));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(button);
}

}  // namespace WhApp::Quiz
