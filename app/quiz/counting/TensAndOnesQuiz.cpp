/*
 * Builds an abacus exercise from a random number of two digits. getData splits the number between
 * the two stands, and the create methods then read each stand's digit and centre, so the loop that
 * fills these has to come first. A rod's beads all exist from the start, but only its first is in
 * view. When a bead lands, onSolutionSpriteClicked finds its stand by the beginning of the
 * selector, and the next waiting bead is moved in.
 */
#include "quiz/counting/TensAndOnesQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<TensAndOnesQuiz> row("TensAndOnesQuiz");

constexpr int SlotCount = 10;
// Far outside the canvas. Beads that aren't due yet are kept here.
constexpr Point Waiting{-10000, 0};
constexpr std::string_view BeadSelector = "{0}_bead_{1}";
// A digit is at most 9, so nine colours are enough to give each bead on a rod its own.
constexpr std::array BeadColors{ColorPicker::EMARALD, ColorPicker::BLUE,   ColorPicker::CRIMSON,
                                ColorPicker::YELLOW,  ColorPicker::MAUVE,  ColorPicker::STEEL,
                                ColorPicker::BLACK,   ColorPicker::PURPLE, ColorPicker::VIOLET};

std::string getDarkholeBodyUri(const std::string& place) {
    return objectWithId(filled("quizchrome_set1_{0}_beads_darkhole", place)).imageUri;
}

// A rod's column and its beads carry the same value, and the two rods differ, so that a bead for
// the tens pairs with the column of the tens.
std::string pairingValue(const std::string& place) {
    return place + "_" + AttributeBasedQuizLayer::DarkHoleKey;
}

Rect rectAround(Point center, Size size) {
    return {center - size.center(), size};
}

}  // namespace

AttributeQuizSchema* TensAndOnesQuiz::getData() {
    openQuizSet({.ownBanner = false});
    // The upper bound is left out, so this gives 10 to 99. With the step below, 40 becomes 41, and
    // neither digit can be 0.
    int number = Utilities::getRandomNumberWithinRange(10, 100);
    if (number % 10 == 0) ++number;  // each rod gets a bead

    AttributeQuizSchema* quiz = createQuizSchema(*quizDescription);
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    const QuizScene scene("RealWorldScene_142");
    for (Stand& stand : stands_) {
        // For 47 the tens get 47 / 10 % 10 = 4, and the ones get 47 / 1 % 10 = 7.
        stand.digit = number / stand.beadWorth % 10;
        stand.center = scene.slots(filled("rws142_stand_{0}", stand.place)).front();
    }
    createRepresentativeNumSprites(quiz, scene);
    for (const Stand& stand : stands_) createSolutionDarkHole(quiz, stand);
    for (const Stand& stand : stands_) createBeadPegSprites(quiz, stand);
    return quiz;
}

void TensAndOnesQuiz::createRepresentativeNumSprites(AttributeQuizSchema* quiz, const QuizScene& scene) const {
    const RealWorldSceneObjectSchema* platform = scene.objects("rws142_stand_platform_center").front();
    const Size size = sizeOf(platform->imgSrc);
    // The digits keep 20 points free at the left and right of the platform and 2 above and below.
    // A platform of 440 by 104 gives two cells of 200 by 100.
    const GridSchema numberGrid =
        gridOver(rectAround({platform->x, platform->y}, {size.width - 40, size.height - 4}), 1, 2);
    for (std::size_t i = 0; i < stands_.size(); ++i) {
        const std::string image = objectWithId(filled("number_set20_1_medium_{0}", stands_[i].digit)).imageUri;
        auto* digit = quiz->add(createCandidateSprite(image, numberGrid.cells[i], numberGrid.cellSize * 0.9f));
        digit->isTouchable = false;
        digit->isDecorative = true;
    }
}

void TensAndOnesQuiz::createSolutionDarkHole(AttributeQuizSchema* quiz, const Stand& stand) const {
    const std::string column = getDarkholeBodyUri(stand.place);
    GridSchema slots = gridOver(rectAround(stand.center, sizeOf(column)), SlotCount, 1);
    // The grid has ten cells, but the column takes just as many beads as its digit says: for 4,
    // cells 0 to 3 stay and are then filled in the order 3, 2, 1, 0.
    slots.cells.resize(std::size_t(stand.digit));
    std::ranges::reverse(slots.cells);  // the last is filled first
    quiz->add(createDarkHoleSprite(column, pairingValue(stand.place), stand.center, slots));
}

void TensAndOnesQuiz::createBeadPegSprites(AttributeQuizSchema* quiz, const Stand& stand) const {
    const float offset = Utilities::isAspect4by3() || Utilities::isAspect3by2() ? 35 : 0;
    const Point first{stand.center.x + offset, canvasOrigin.y + 0.1f * canvasSize.height};
    auto colors = BeadColors;
    std::ranges::shuffle(colors, rng());
    // The beads are numbered from 0, and bead 0 alone starts on the canvas.
    for (int i = 0; i < stand.digit; ++i) {
        const std::string image = PotpourriSprite::createTensAndOnesBeadSpriteUri(
            filled("quizchrome_set1_{0}_bead_background", stand.place), filled("quizchrome_set1_{0}_bead", stand.place),
            colors[std::size_t(i)]);
        auto* bead = quiz->add(createDarkHolePegSprite(image, pairingValue(stand.place),
                                                       getDarkholeBodyUri(stand.place), i == 0 ? first : Waiting));
        bead->selector = filled(BeadSelector, stand.place, i);
        bead->attributes[PegHoleOverlapKey] = stand.overlap;
    }
}

void TensAndOnesQuiz::onSolutionSpriteClicked(Node* bead) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bead);
    // A selector such as "tens_bead_2" begins with its stand's place, and neither place begins the
    // other, so one stand at most moves on.
    for (Stand& stand : stands_) {
        if (AttributeSpriteSchema::of(bead)->selector.starts_with(stand.place)) displayNextBeadToProcess(stand);
    }
}

void TensAndOnesQuiz::displayNextBeadToProcess(Stand& stand) {
    // The count of landed beads is also the number of the next one: after bead 0 it is 1. After
    // the last bead no sprite has that number, and nothing more comes up.
    auto* next = AttributeQuizBaseSprite::of(findNode(filled(BeadSelector, stand.place, ++stand.beadsLanded)));
    if (!next) return;
    const Point start{stand.center.x, canvasOrigin.y + 0.08f * canvasSize.height};
    // The home moves along with the bead, or it would still be the waiting place outside the
    // canvas.
    next->homePositions = {start};
    next->setPosition(start);
}

}  // namespace WhApp::Quiz
