/*
 * Adds a word and its first letter to the paper of the colouring game, and speaks them at the end
 * before the play is completed.
 */
#include "quiz/colouring/ColorTheObjectsSpecificLetterQuiz.h"

#include "kit/kit.h"
#include "quiz/colouring/ColouringCanvas.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorTheObjectsSpecificLetterQuiz> row("ColorTheObjectsSpecificLetterQuiz");

constexpr float WordInset = 5;

}  // namespace

Node* ColorTheObjectsSpecificLetterQuiz::populateCanvasElements() {
    // The same paper is handed back, because loadView places and scales the drawing by it.
    Node* paper = ColorTheObjectsQuiz::populateCanvasElements();
    addNameAndLetterForImage(paper, picture.word, firstLetter(), WordInset);
    return paper;
}

void ColorTheObjectsSpecificLetterQuiz::animateResultAndCallComplete() {
    if (Node* drawing = findNode("quiz")) showSparkleAnimation(drawing);
    run(sequence(sayLetter(firstLetter(), picture.audioId), completion()));
}

}  // namespace WhApp::Quiz
