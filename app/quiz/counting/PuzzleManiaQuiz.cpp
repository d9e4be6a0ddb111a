/*
 * Builds a jigsaw of two pieces: the left one, which the child drags, carries a number, and the
 * right one already lies in place and shows that many things. createOptionSprites has to run
 * first, because it chooses number_, by which createCountItems counts out its things and the right
 * drop is spoken. Pieces and hole are cut with the same left mask, so their outlines agree.
 */
#include "quiz/counting/PuzzleManiaQuiz.h"

#include "common/Url.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<PuzzleManiaQuiz> row("PuzzleManiaQuiz");

constexpr int MinNumber = 1, MaxNumber = 9, OptionCount = 2;
constexpr int Tilt = 10;
constexpr const char* BackgroundId = "background_medium_set1_sea";
constexpr const char* FrameMaskId = "quizchrome_set1_jigsaw_mask_set1_frame";
constexpr const char* LeftMaskId = "quizchrome_set1_jigsaw_mask_set1_0_0";
constexpr const char* RightMaskId = "quizchrome_set1_jigsaw_mask_set1_0_1";

std::string pieceUri(std::string_view pictureId, const std::string& maskId, std::string_view numberId = {},
                     std::string_view color = {}) {
    Url uri(PotpourriSprite::createJigsawSpriteUri(pictureId, maskId, numberId, color, 1, 2, 0, 0));
    // The border's id comes from the mask's, so each mask used here needs a partner whose id ends
    // in "_border".
    uri.addParam("borderId", maskId + "_border");
    return uri.getUri();
}

}  // namespace

AttributeQuizSchema* PuzzleManiaQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    quiz->backgroundImage = filled(quizSet->bgImg, Utilities::getRandomNumberWithinRange(1, 4));

    Rect optionsRect = partOf(canvas(), 0.03f, 0.1f, 0.94f * (Utilities::isAspect4by3() ? 0.3f : 0.35f), 0.8f);
    optionsRect.height -= 20;
    const Size frame = sizeOf(objectWithId(FrameMaskId).imageUri);
    // The hole area begins where the options end. At three quarters of the frame's width the two
    // halves lie closer together: a frame 400 wide gives 300, and two cells with their centres 150
    // apart.
    const Rect holesRect{optionsRect.maxX(), optionsRect.y, 0.75f * frame.width, frame.height};
    createOptionSprites(quiz, optionsRect);
    createHoleSprites(quiz, holesRect);
    createCountItems(quiz, holesRect);
    return quiz;
}

void PuzzleManiaQuiz::createOptionSprites(AttributeQuizSchema* quiz, Rect optionsRect) {
    const std::vector<int> numbers = Utilities::getNRandomNumbersV1(OptionCount, MinNumber, MaxNumber + 1);
    number_ = anyOf(numbers);
    const GridSchema optionsGrid = gridOver(optionsRect, OptionCount, 1);
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        const std::string image = pieceUri(BackgroundId, LeftMaskId, filled("number_set8_x_large_{0}", numbers[i]));
        // The key of the wrong piece only has to differ from the hole's. The choice goes by value,
        // and as number_ is one of the numbers drawn, a fitting piece is there.
        auto* piece = quiz->add(
            createPegSprite(image, numbers[i] == number_ ? PegHoleKey : "non_matchig_key", optionsGrid.cells[i]));
        piece->fitSize = optionsGrid.cellSize * 0.8f;
        piece->rotation = i == 0 ? -Tilt : Tilt;
        // The pieces wait tilted, the first by -10 and the second by 10, and this brings them
        // upright once they lie in the hole.
        piece->settledRotation = 0;
        piece->dropScale = 1;  // the hole's size
    }
}

void PuzzleManiaQuiz::createHoleSprites(AttributeQuizSchema* quiz, Rect holesRect) const {
    const GridSchema holesGrid = gridOver(holesRect, 1, 2);
    quiz->add(
        createHoleSprite(pieceUri(FrameMaskId, LeftMaskId, {}, ColorPicker::GREY), PegHoleKey, holesGrid.cells[0]));
    quiz->add(createDecorativeSprite(pieceUri(BackgroundId, RightMaskId), holesGrid.cells[1]));
}

void PuzzleManiaQuiz::createCountItems(AttributeQuizSchema* quiz, Rect holesRect) const {
    const float pieceWidth = sizeOf(objectWithId(RightMaskId).imageUri).width;
    // Keeps the things inside the right piece: they begin 12 points past the seam, take three
    // quarters of the piece's width, and leave 5 points free below and above. A height of 200
    // leaves 190.
    const Rect area{holesRect.center().x + 12, holesRect.y + 5, 0.75f * pieceWidth, holesRect.height - 10};
    const GridSchema grid = LayoutHelper::getLocationsInGridForNumberOfItems(area, number_);
    const QuizObjects things = pickObjects(getSetObjects(), std::size_t(number_));
    for (std::size_t i = 0; i < things.size(); ++i) {
        quiz->add(createDecorativeSprite(things[i]->imageUri, grid.cells[i]))->fitSize = grid.cellSize * 0.85f;
    }
}

void PuzzleManiaQuiz::onSolutionSpriteClicked(Node* piece) {
    // Says the number on the piece, not correctAttempts as the counting games do, since one drop
    // solves the puzzle whatever its number.
    run(sayNumber(number_));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
}

}  // namespace WhApp::Quiz
