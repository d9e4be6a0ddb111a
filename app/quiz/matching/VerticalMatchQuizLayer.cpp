/*
 * Lays out four numbers in a left column and four bands of things beside it, and takes a number as
 * placed when its middle lies on the band with that count. The order in counts_ links the steps:
 * createNumbers shuffles it for the column, createRowPictures shuffles it anew for the bands, and
 * loadView reads this last order to key the bands. So the numbers must be made before the
 * pictures, and nothing may reorder counts_ in between the pictures and loadView. The pictures and
 * the bands also share bandGrid_, which getData sets first.
 */
#include "quiz/matching/VerticalMatchQuizLayer.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/matching/VerticalMatchSets.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<VerticalMatchQuizLayer> row("VerticalMatch");

constexpr int BandCount = 4;
constexpr int BandOpacity = 150;
constexpr float BandWidthFraction = 0.65f;
constexpr int NumberZ = 2000, BandZ = -50;  // below what lies on it
constexpr float Padding = 20;

}  // namespace

AttributeQuizSchema* VerticalMatchQuizLayer::getData() {
    openQuizSet({.name = "VerticalMatchQuiz",
                 .ownBanner = false,
                 .fullBleed = QuizOpening::FullBleed::Never,
                 .chooseSet = [this](std::size_t) { return chooseVerticalMatchSet(*this, true); }});
    AttributeQuizSchema* quiz = createQuizSchema(
        {.bgMusic = quizSet->bgMusic, .question = quizSet->question, .qsBgColor = quizDescription->qsBgColor});
    quiz->hashKeys = {PegHoleKey};

    // On a canvas 1000 wide the column gets 350 and the bands the remaining 650.
    const Rect column(canvasOrigin, {(1 - BandWidthFraction) * canvasSize.width, canvasSize.height});
    const Rect bands(column.maxX(), column.minY(), canvasSize.width - column.width, column.height);
    bandGrid_ = gridOver(bands, BandCount, 1);
    createNumbers(quiz, column);
    createRowPictures(quiz);
    return quiz;
}

void VerticalMatchQuizLayer::createNumbers(AttributeQuizSchema* quiz, Rect column) {
    const GridSchema grid = gridOver(column, BandCount, 1);
    const RealWorldTypeSchema* numbers = objectStore->getSet("numbers_set1");
    requireContent(numbers != nullptr, "there are no numbers");
    std::ranges::shuffle(counts_, rng());
    for (std::size_t i = 0; i < counts_.size(); ++i) {
        const std::string count = Utilities::itos(counts_[i]);
        // The count as text is the number's key; loadView gives the same text to the band that
        // holds so many things.
        auto* number = quiz->add(createPegSprite(objectWithId(numbers->suffix + count).imageUri, count, grid.cells[i]));
        number->fitSize = grid.cellSize - Size{Padding, Padding};
        number->zIndex = NumberZ;
    }
}

void VerticalMatchQuizLayer::createRowPictures(AttributeQuizSchema* quiz) {
    std::vector<QuizSetObjectDataSchema> things = quizSet->objects;
    // Band i shows things[i], so a shorter list would be read past its end.
    requireContent(things.size() >= BandCount, "it needs a thing for each band");
    std::ranges::shuffle(things, rng());
    // The next button would hide the last thing of a full band at the bottom.
    do std::ranges::shuffle(counts_, rng());
    while (counts_.front() == BandCount);

    const auto [width, height] = bandGrid_.cellSize;
    // A step is a quarter of the band whatever its count, so things are equally wide in all bands
    // and fill them from the left. In a band 400 wide the places are -150, -50, 50 and 150 from
    // its middle, and a count of two uses the first two.
    const float step = width / BandCount;
    for (std::size_t band = 0; band < counts_.size(); ++band) {
        const std::string& image = objectWithId(things[band].objectId).imageUri;
        for (int i = 0; i < counts_[band]; ++i) {
            const Point place = bandGrid_.cells[band] + Point{(float(i) + 0.5f) * step - width / 2, 0};
            // Its key is the picture and not a count, so it can't be mistaken for the band that a
            // number belongs to.
            quiz->add(createHoleSprite(image, image, place))->fitSize = {step - 5, height - Padding};
        }
    }
}

void VerticalMatchQuizLayer::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    const auto [width, height] = bandGrid_.cellSize;
    for (std::size_t i = 0; i < counts_.size(); ++i) {
        // The record has no picture. It brings the key and the place, and the rectangle below is
        // what the child sees.
        AttributeSpriteSchema* record = createHoleSprite({}, Utilities::itos(counts_[i]), bandGrid_.cells[i]);
        record->zIndex = BandZ;
        record->opacity = BandOpacity;
        // The 2 taken off the height leaves a thin gap between neighbouring bands.
        auto* band = QuizUtils::createAttributeQuizRectangle(height - 2, width, ColorPicker::CYAN, BandOpacity);
        takeIntoPlay(band, record);
        add(band);
    }
}

// A number is so much smaller than a band that no share of their areas tells on which it lies. Its middle does.
bool VerticalMatchQuizLayer::isInHole(const AttributeQuizBaseSprite* number,
                                      const AttributeQuizBaseSprite* band) const {
    return band->boundingBox().contains(number->position());
}

// Neither right nor wrong drops are counted: the time alone makes the score.
void VerticalMatchQuizLayer::onSolutionSpriteClicked(Node* number) {
    // The base handler isn't called here, so the number is marked as done by hand.
    AttributeQuizBaseSprite::of(number)->isDone = true;
    addCorrectSolutionDecorationToNode(number);
    playSound("effect_sparkle");
}

void VerticalMatchQuizLayer::onNonSolutionSpriteClicked(Node*) {
    playSound("voice_a_aa");
}

}  // namespace WhApp::Quiz
