/*
 * Builds three word jigsaws from a set of the catalogue and speaks a word once its picture piece
 * lies in the gap. getData chooses the set, lays out one grid for the pictures and one for the
 * gaps and words, and hands each object to addJigsaw, which adds three pieces to the quiz. The
 * picture and its gap carry the same object name, which ties them together, while the word piece
 * is mere decoration. The picture places are shuffled; gaps and words keep the order of the
 * objects.
 */
#include "quiz/matching/VerticalMatchQuiz.h"

#include "common/Url.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/matching/VerticalMatchSets.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<VerticalMatchQuiz> row("VerticalMatchQuiz");

constexpr int Rows = 3, LongestWord = 3, WordZ = 50;
constexpr float Margin = 20, RoomAbove = 50, LeastContrast = 80;
constexpr std::array Backgrounds = {"background_wood_4", "background_jigsaw", "background_crossword_2",
                                    "background_crossword"};
constexpr std::string_view Paper = "quizchrome_set1_vertical_match_bg";
constexpr std::string_view LeftMask = "quizchrome_set1_jigsawmask_0_0", RightMask = "quizchrome_set1_jigsawmask_0_1";
constexpr std::string_view SlotColor = "C0C0C0", WordColor = "000000";

// The border's id is the mask's plus an ending, as in "quizchrome_set1_jigsawmask_0_0_border", so
// the mask given here must be the one the piece was cut with.
std::string withBorder(const std::string& piece, std::string_view mask) {
    Url uri(piece);
    uri.addParam("borderId", filled("{0}_border", mask));
    return uri.getUri();
}

}  // namespace

AttributeQuizSchema* VerticalMatchQuiz::getData() {
    openQuizSet({.chooseSet = [this](std::size_t) { return chooseVerticalMatchSet(*this, false); }});
    scoreboardDelay = 2;
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    quiz->backgroundImage = filled("common/backgrounds/background_fullbleed/{0}.png", anyOf(Backgrounds));
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;

    // The margin is taken off both sides: a width of 500 leaves 460 for the cells, starting 20 to
    // the right of `left`.
    auto cells = [this](float left, float width, int columns) {
        const Rect area(canvasOrigin.x + Margin + left, canvasOrigin.y, width - 2 * Margin,
                        canvasSize.height - RoomAbove);
        return gridOver(area, Rows, columns).cells;
    };
    const float frameWidth = sizeOf(objectWithId("quizchrome_set1_vertical_match_frame").imageUri).width;
    // The words start at the middle, or further left where the frame would reach into the corner
    // button's room. On a canvas of 1000 with a room of 100, a frame of 450 starts at 450 instead
    // of 500.
    const float wordsLeft = std::min(canvasSize.width / 2, canvasSize.width - CornerButtonRoom - frameWidth);
    const std::vector<Point> wordGrid = cells(wordsLeft, frameWidth, 2);
    std::vector<Point> pictureGrid = cells(0, canvasSize.width / 2, 1);
    std::ranges::shuffle(pictureGrid, rng());
    const auto colors = ColorPicker::getDistinctColors(ColorPicker::getRandUISafeLightColorV2List(), LeastContrast);

    const QuizObjects objects = pickObjects(withWordLength(getSetObjects(), 1, LongestWord), Rows);
    for (std::size_t i = 0; i < objects.size(); ++i) {
        // The word grid has two cells to a row, so object 1 gets cell 2 for its gap and cell 3 for
        // its word.
        addJigsaw(quiz, *objects[i], colors[i], pictureGrid[i], wordGrid[2 * i], wordGrid[2 * i + 1]);
    }
    return quiz;
}

void VerticalMatchQuiz::addJigsaw(AttributeQuizSchema* quiz, const RealWorldObjectSchema& object,
                                  const std::string& color, Point picturePlace, Point slotPlace,
                                  Point wordPlace) const {
    using P = PotpourriSprite;
    const std::string word = wordOf(object);
    const std::string picture = P::createJigsawSpriteUri(Paper, LeftMask, object.objectId, color, 1, 2, 0, 0);
    const std::string slot = P::createJigsawSpriteUri(Paper, LeftMask, SlotColor, 1, 2, 0, 0);
    const std::string label = P::createJigsawSpriteUri(Paper, RightMask, word, WordColor, color, 1, 2, 0, 0);
    quiz->add(createPegSprite(withBorder(picture, LeftMask), object.name, picturePlace))->spriteName = word;
    quiz->add(createHoleSprite(withBorder(slot, LeftMask), object.name, slotPlace));
    quiz->add(createDecorativeSprite(withBorder(label, RightMask), wordPlace))->zIndex = WordZ;
}

// "customKey1": how the ids of the words' sounds begin.
void VerticalMatchQuiz::onSolutionSpriteClicked(Node* piece) {
    // The word waits 0.8 seconds, but the base handler below runs at once.
    run(sequence(wait(0.8f), say(quizSet->customKey1 + "_" + AttributeQuizBaseSprite::of(piece)->recordName)));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
}

}  // namespace WhApp::Quiz
