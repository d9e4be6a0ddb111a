/*
 * Shows three to five swinging stars, each of them a right answer, and paints the tapped one. The
 * colour is drawn once while the data is built and kept in a field, so every tap in a play uses
 * the same one for its sound and its tint.
 */
#include "quiz/colours/StarPaintQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<StarPaintQuiz> row("StarPaintQuiz");

constexpr int FewestStars = 3, MostStars = 5;
constexpr float StarScale = 0.8f;
// A name here needs a "color_" sound and a colour code in the picker.
constexpr std::array Colours{"red", "blue", "green", "orange", "brown", "pink", "violet"};

}  // namespace

AttributeQuizSchema* StarPaintQuiz::getData() {
    AttributeQuizSchema* quiz =
        createQuizSchema(openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never}));
    colourName_ = anyOf(Colours);
    // The upper bound is exclusive, so the 1 added here lets five stars come up.
    const int starCount = Utilities::getRandomNumberWithinRange(FewestStars, MostStars + 1);
    // Each object of the set is repeated this many times. A set with one star and a count of 4
    // gives four entries, one for each cell below.
    const QuizObjects stars = duplicateSpriteForMcq(objectsOfSet(quizSet->objectSrc), starCount);

    const Rect starsRect(canvasOrigin + Point{0, 0.25f * canvasSize.height},
                         {canvasSize.width, 0.8f * canvasSize.height});
    const GridSchema starCells = LayoutHelper::getLocationsInGrid(starsRect, LayoutGrid::ColumnStaggered, 1, starCount);
    for (std::size_t i = 0; i < starCells.cells.size(); ++i) {
        AttributeSpriteSchema* star = quiz->add(AttributeSpriteSchema::create(stars[i]->imageUri, starCells.cells[i]));
        star->scale = StarScale;
        star->motionEffect = AttributeSpriteSchema::Swing;
        star->isSolution = true;
    }
    return quiz;
}

void StarPaintQuiz::onSolutionSpriteClicked(Node* star) {
    playSound("color_" + colourName_);
    // The point is the middle in the star's own coordinates, as the sparkle is added to the star
    // and not to the layer.
    addSparkle(star, star->contentSize().center());
    star->setColor(Utilities::parseHexColor(ColorPicker::getColorCode(colourName_)));
    DomUtils::glowEffect(star);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(star);
}

}  // namespace WhApp::Quiz
