/*
 * Ends a colouring game by moving the finished drawing to the upper part of the canvas and
 * bringing up its word below, one picture tile per letter. The drawing, the tiles and the spoken
 * word run side by side, each with its own delays, and the completion on the timeline closes the
 * play.
 */
#include "quiz/colouring/ColorAndLearnWordsQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorAndLearnWordsQuiz> row("ColorAndLearnWordsQuiz");

constexpr float PictureHeight = 0.4f, PictureY = 0.62f, WordBottom = 0.1f;  // shares of the canvas's height
constexpr float TileSpacing = 1.1f;                                         // in widths of a tile
constexpr float BelowTheScreen = -100;
constexpr float FirstLetterAfter = 0.1f, SecondsPerLetter = 0.7f;
constexpr int TileZ = 1000;

}  // namespace

void ColorAndLearnWordsQuiz::animateResultAndCallComplete() {
    if (Node* drawing = findNode("quiz")) scaleAndMoveImageToFinalPos(drawing);
    showWordsAnimation(picture.word);
    run(timeline({{3, say(picture.audioId)}, {4, completion()}}));
}

void ColorAndLearnWordsQuiz::scaleAndMoveImageToFinalPos(Node* drawing) const {
    const Size room{canvasSize.width, PictureHeight * canvasSize.height};
    const Point place{drawing->position().x, canvasOrigin.y + PictureY * canvasSize.height};
    drawing->run(together(moveTo(1, place), scaleTo(1, Utilities::getScaleF(drawing->contentSize(), room))));
}

// What is no letter leaves a gap.
void ColorAndLearnWordsQuiz::showWordsAnimation(std::string word) {
    // The word is a copy, so lowering it leaves the picture's own word alone; the range test and
    // the tile names below need small letters.
    Utilities::tolower(word);
    const Size size = sizeOf(imageOf("alphabet_set28_a"));
    const float y = canvasOrigin.y + WordBottom * canvasSize.height + size.height / 2;
    for (std::size_t i = 0; i < word.size(); ++i) {
        if (word[i] < 'a' || word[i] > 'z') continue;
        const std::string letter(1, word[i]);
        // Offsets run evenly around the middle: for three letters they are -1, 0 and 1 times 1.1
        // tile widths.
        const float x = canvas().center().x + (float(i) - float(word.size() - 1) / 2) * TileSpacing * size.width;
        Sprite* tile = addPicture(this, imageOf("alphabet_set28_" + letter), {x, BelowTheScreen}, TileZ);
        tile->run(sequence(wait(FirstLetterAfter + float(i) * SecondsPerLetter), say("alphabet_" + letter),
                           moveTo(1, {x, y})));
    }
}

}  // namespace WhApp::Quiz
