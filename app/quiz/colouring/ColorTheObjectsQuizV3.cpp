/*
 * Runs a colouring game with one column of swatches and, on wider screens, an animated fox.
 * getData prepares the picture paths, the swatches and the sparkle colours before loadView builds
 * the screen from them. The fox is found again by its selector at the end, where its idle loop
 * gives way to jumping before the base class finishes the play.
 */
#include "quiz/colouring/ColorTheObjectsQuizV3.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorTheObjectsQuizV3> row("ColorTheObjectsQuizV3");

constexpr std::string_view FoxFrame = "common/chrome/quiz/color_fox_{0}.png";
constexpr std::string_view FirstColor = "ffd600";
constexpr Color4F StarYellow{1, 0.9215f, 0.3019f, 1}, FadedStarYellow{1, 0.9215f, 0.3019f, 0.2f};

Action poses(const std::vector<int>& frames, float secondsEach) {
    return animate(Utilities::numberedFrames(FoxFrame, frames), secondsEach, 1, Afterwards::BringBackFirst);
}

void animateFox(Node* fox) {
    // Two poses of 0.25 seconds and a rest of 2 make a round of 2.5 seconds.
    fox->run(forever(sequence(poses({1, 2}, 0.25f), wait(2))));
}

void jumpFox(Node* fox) {
    // The idle loop never ends by itself and would go on changing the fox's picture during the
    // jumps.
    fox->stopActions();
    fox->run(forever(sequence(together(poses({3, 1}, 0.6f), jumpTo(0.6f, fox->position(), 20, 1)), wait(0.8f))));
}

}  // namespace

AttributeQuizSchema* ColorTheObjectsQuizV3::getData() {
    openDescription("ColorTheObjectsQuizV3", /*ownBanner=*/false);
    panelAdSupported = true;
    AttributeQuizSchema* quiz =
        setupPageMetadata(description->sets.front(), getSetIndex(description->objectsList.size()));
    quiz->backgroundImage.clear();
    quiz->colorBoard = createColorboardData();
    for (Element& element : imageSets) element.img = Utilities::format(description->directory, element.img);
    sparkleStartColor = StarYellow;
    sparkleEndColor = FadedStarYellow;
    return quiz;
}

// One column at the left. A colour board counts from the middle of the screen.
std::vector<ColorBoardSchema> ColorTheObjectsQuizV3::createColorboardData() const {
    // With a swatch 50 wide and a canvas of 480 this is floor(136.4 - 240) = -104; on a 3 by 2
    // screen the shift of -26.4 then gives -130.
    const float x = std::floor(2.728f * sizeOf("common/chrome/quiz/swatch_1.png").width - canvasSize.width / 2);
    const float shift = Utilities::isAspect3by2() ? -0.055f * canvasSize.width : Utilities::getVisWidthAdjIf19by9();
    std::vector<ColorBoardSchema> swatches = description->colorSets;
    for (ColorBoardSchema& swatch : swatches) swatch.x = int(x + shift);
    return swatches;
}

// --- the screen

void ColorTheObjectsQuizV3::loadView(AttributeQuizSchema* quiz) {
    const bool isNarrow = Utilities::isAspect3by2();
    if (!isNarrow) createChromeElements();
    const float height = heightBelowBanner();
    addDrawings(canvasOrigin + Point{(isNarrow ? 0.642f : 0.55f) * canvasSize.width, height / 2 - 8});

    ColorPicker* picker = ColorPicker::getInstance();
    add(picker->getColorBoard(quiz->colorBoard), ColorBoardZ);
    putSpriteOnColorButtons();
    picker->setColor(Utilities::parseHexColor4B(FirstColor));
}

void ColorTheObjectsQuizV3::putSpriteOnColorButtons() {
    // The swatches can be found once the board has been added. A swatch's tag is its colour index,
    // which is how the border gets the matching colour.
    for (Node* swatch : findNodes({"menuItem"})) {
        Sprite* border = addPictureInCenter(swatch, imageOf("quizchrome_set1_swatch_border_1"), -1);
        border->setColor(Utilities::parseHexColor(ColorPicker::getColor4BFromColorIndex(swatch->tag())));
    }
}

void ColorTheObjectsQuizV3::createChromeElements() {
    const std::string image = imageOf("quizchrome_set1_color_fox_1");
    const Point place = onScreen(0.9f, 0) + Point{0, sizeOf(image).height / 2 + 6};
    animateFox(addPicture(this, image, place, ChromeZ, "foxSprite"));
}

// --- the end

void ColorTheObjectsQuizV3::animateResultAndCallComplete() {
    // There is no fox on a 3 by 2 screen, so the search may come back empty.
    if (Node* fox = findNode("foxSprite")) jumpFox(fox);
    ColouringQuiz::animateResultAndCallComplete();
}

}  // namespace WhApp::Quiz
