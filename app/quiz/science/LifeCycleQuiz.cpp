/*
 * Builds a puzzle of four pictures in a side bar and four places round a ring, where each picture
 * fits one place. The index of a stage in its set links its hole, shadow, label and picture.
 * createStageCycleCircles and createSideBar have to run first, since they fill the two grids from
 * which addStage and addSideOption take their positions. The grids are kept as members because the
 * guide hand needs them again once the view is loaded.
 */
#include "quiz/science/LifeCycleQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LifeCycleQuiz> row("LifeCycleQuiz");

constexpr const char* sideBarId = "quizchrome_set1_strip";
constexpr const char* smallSideRectId = "quizchrome_set1_round_edge_rectangle";
constexpr const char* stageCircleId = "shape_set3_medium_circle";
constexpr const char* CloudArrow = "common/life_cycle/common/cloud_arrow.png";
constexpr std::string_view HoleId = "pegId{0}", LabelSelector = "selector_{0}";
constexpr std::size_t StageCount = 4;
constexpr float itemScale = 0.8f;
constexpr int PlaceZ = 501, LabelZ = 502, GhostZ = 502, PictureZ = 503;
constexpr Color3 Wood{207, 166, 110}, GhostGreen{0, 118, 83};

}  // namespace

AttributeQuizSchema* LifeCycleQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->hashKeys = {PegHoleKey};
    // The set isn't shuffled, since its order is the order of the life cycle. Stages after the
    // fourth are not used.
    const QuizObjects stages = objectsOfSet(quizSet->objectSrc);
    requireContent(stages.size() >= StageCount, quizSet->objectSrc + " has fewer than four stages");
    createStageCycleCircles(quiz);
    createSideBar(quiz);
    for (std::size_t i = 0; i < StageCount; ++i) {
        addStage(quiz, *stages[i], i);
        addSideOption(quiz, *stages[i], i);
    }
    return quiz;
}

void LifeCycleQuiz::createStageCycleCircles(AttributeQuizSchema* quiz) {
    const Size size = sizeOf(CloudArrow);
    // In the middle, unless the side bar is in the way there.
    const float left = std::max((canvasSize.width - size.width) / 2, sizeOf(pictureOf(sideBarId)).width);
    // On a canvas 1000 wide, a ring 600 wide and a bar 250 wide give max(200, 250) = 250, so the
    // ring starts right beside the bar.
    const Point corner = canvasOrigin + Point{left, 0.05f * canvasSize.height};
    const Rect stageRect(corner, size);
    quiz->add(createDecorativeSprite(CloudArrow, stageRect.center()));
    stageGrid = LayoutHelper::getLocationsInGrid(stageRect, LayoutGrid::Diamond, 1, StageCount);
    for (Point& cell : stageGrid.cells) cell = cell + corner;
}

void LifeCycleQuiz::createSideBar(AttributeQuizSchema* quiz) {
    Size size = sizeOf(pictureOf(sideBarId));
    size.height *= 0.7f;
    const Rect sideBarRect(canvasOrigin + Point{0, (Utilities::getVisibleSize().height - size.height) / 2}, size);
    sideGrid = gridOver(sideBarRect, StageCount, 1);
    // Only the positions are mixed. Cell i still belongs to stage i, which addSideOption and
    // loadView rely on.
    std::ranges::shuffle(sideGrid.cells, rng());

    AttributeSpriteSchema* strip = quiz->add(createDecorativeSprite(pictureOf(sideBarId), sideBarRect.center()));
    strip->color = Wood;
    // This box is as high as the whole bar and four times as wide, so the width doesn't limit the
    // strip.
    strip->fitSize = sideGrid.cellSize * StageCount;
    for (Point cell : sideGrid.cells) {
        AttributeSpriteSchema* slot = quiz->add(createDecorativeSprite(pictureOf(smallSideRectId), cell));
        slot->zIndex = PlaceZ;
        slot->opacity = 50;
        slot->scale = itemScale;
        slot->color = Wood;
    }
}

void LifeCycleQuiz::addStage(AttributeQuizSchema* quiz, const RealWorldObjectSchema& stage, std::size_t index) const {
    const Point place = stageGrid.cells[index];
    // The hole itself is invisible; the silhouette below is what the child sees. At 1.6 it is
    // scaled to twice the silhouette, which leaves room for an inexact drop.
    AttributeSpriteSchema* hole = quiz->add(createHoleSprite(pictureOf(stageCircleId), filled(HoleId, index), place));
    hole->opacity = 0;
    hole->scale = 2 * itemScale;

    AttributeSpriteSchema* silhouette = quiz->add(AttributeSpriteSchema::create(stage.imageUri, place, PlaceZ));
    silhouette->isShadowSprite = true;
    // The silhouette lies over the place where the picture is dropped, so it must not take touches
    // itself.
    silhouette->isTouchable = false;
    silhouette->scale = itemScale;

    // The shared helper gives text on a circle. Adding objOpacity 0 to its uri leaves the text
    // alone, so that the shadow behind it isn't covered.
    Url onlyText(createSpriteWithColoredText(stage, stageCircleId));
    onlyText.addParam("objOpacity", 0);
    AttributeSpriteSchema* label = quiz->add(createDecorativeSprite(onlyText.getUri(), place + Point{0, 30}));
    label->zIndex = LabelZ;
    label->scale = itemScale;
    label->selector = filled(LabelSelector, index + 1);
}

void LifeCycleQuiz::addSideOption(AttributeQuizSchema* quiz, const RealWorldObjectSchema& stage,
                                  std::size_t index) const {
    const Point slot = sideGrid.cells[index];
    AttributeSpriteSchema* picture = quiz->add(createPegSprite(stage.imageUri, filled(HoleId, index), slot));
    picture->touchAudioId = stage.audioId;
    // The tag counts from 1 like the label's selector, while the hole key counts from 0. The stage
    // at index 2 has the key pegId2, the tag 3 and the label selector_3.
    picture->tag = int(index) + 1;
    picture->zIndex = PictureZ;
    // Pictures too large for the slot shrink and small ones are not enlarged: a fitting factor of
    // 0.5 gives 0.4, and one of 1.5 is held at 1 and gives 0.8. Once dropped, the picture takes
    // the scale of its silhouette.
    picture->scale = std::min(Utilities::getScaleF(sizeOf(stage.imageUri), sideGrid.cellSize), 1.f) * itemScale;
    picture->dropScale = itemScale;

    // The ghost has the same place and scale as the picture but lies one step below, so it shows
    // only when the picture is dragged away.
    AttributeSpriteSchema* ghost = quiz->add(createDecorativeSprite(stage.imageUri, slot));
    ghost->opacity = 63;
    ghost->scale = picture->scale;
    ghost->zIndex = GhostZ;
    ghost->color = GhostGreen;
}

void LifeCycleQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // Both front cells belong to the first stage, so the hand shows a correct move although the
    // bar is shuffled.
    showGuideHand(this, sideGrid.cells.front(), stageGrid.cells.front(), 0.5f)->setZ(FrontZ);
}

void LifeCycleQuiz::onSolutionSpriteClicked(Node* picture) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
    // The picture carries only its tag, and that is enough to find the label of its stage.
    findNode(filled(LabelSelector, picture->tag()))->setVisible(false);
}

}  // namespace WhApp::Quiz
