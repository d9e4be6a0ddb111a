/*
 * Adds a tracing stage to the dots game. getData makes the letter along with the dots and holds it
 * until they are joined. Then animateFinalImage swaps the picture for the letter, whose callback,
 * patternMatchedEvent, ends the play once it is traced. The closing sounds follow, and only after
 * them is the round completed.
 */
#include "quiz/dots/ConnectTheDotsAndTraceQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ConnectTheDotsAndTraceQuiz> row("ConnectTheDotsAndTraceQuiz");

const DotsSettings traceSettings{.secondStage = "tracing"};
DotsTurn traceTurn;

constexpr int LetterZ = 2000;
constexpr float Beat = 0.8f;  // seconds for each step of the change and of the ending

}  // namespace

ConnectTheDotsAndTraceQuiz::ConnectTheDotsAndTraceQuiz() : DotsQuizLayer(traceSettings, traceTurn) {}

// The letter is made at once, so that no child joins dots that lead nowhere.
AttributeQuizSchema* ConnectTheDotsAndTraceQuiz::getData() {
    AttributeQuizSchema* quiz = DotsQuizLayer::getData();
    // The picture's shape field holds the letter: "a" gives "alphabet_set19_a".
    const std::string& letter = objectWithId(filled("alphabet_set19_{0}", shownObject->shape)).imageUri;
    traceableSprite_ = TraceableSprite::createTraceableSprite(letter);
    requireContent(traceableSprite_ && TraceableSprite::canBeTraced(letter), letter + " can't be traced");
    return quiz;
}

void ConnectTheDotsAndTraceQuiz::animateFinalImage() {
    // The picture shrinks in the same 0.8 seconds in which the letter grows, so the one seems to
    // turn into the other.
    imageSprite->run(scaleTo(Beat, 0));
    playSound(finalAudioId);
    showTraceableSprite();
}

void ConnectTheDotsAndTraceQuiz::showTraceableSprite() {
    TraceableSprite* letter = traceableSprite_;
    letter->setPosition(canvas().center() - Point{0, 7});
    letter->forgiveShakyLines();
    add(letter, LetterZ);
    letter->letTrace([this] { patternMatchedEvent(); });
    letter->setScale(0);
    letter->run(scaleTo(Beat, 1));
    // The picker is shared, so the colour is set here whatever was chosen before.
    ColorPicker::getInstance()->setColor({0, 255, 0, 255});
    // From here on, the logged events tell of tracing and of the letter's image.
    startSecondStage(letter->imagePath);
    // The question bubble still tells of dots.
    run(sequence(wait(1.5f), say("dots_now_trace")));
}

void ConnectTheDotsAndTraceQuiz::patternMatchedEvent() {
    // The base class leaves the play open after the dots when there is a second stage, so it has
    // to be ended here.
    endPlay();
    traceableSprite_->showFinalCompletedImage();
    run(sequence(wait(Beat), call([this] { showCompletionEffects(); })));
}

void ConnectTheDotsAndTraceQuiz::showCompletionEffects() {
    logStage(EventType::quizComplete);
    const std::string& traceLetter = shownObject->shape;
    // For "a" it says "alphabet_a", "alphabet_phonic_a" and then the picture's word. complete()
    // waits for all three and another half second, so that nothing cuts them off.
    run(sequence(sayInTurn({"alphabet_" + traceLetter, "alphabet_phonic_" + traceLetter, finalAudioId}, Beat),
                 wait(0.5f), call([this] { complete(); })));
}

}  // namespace WhApp::Quiz
