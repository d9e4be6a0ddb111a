/*
 * Pairs each decoration with a shadow on the tree and hands the decorations out in batches.
 * getData creates all of them at once, parked out of sight under the selector "unplaced";
 * showMoreObjects then moves up to three from the gift box to the column of cells.
 * shownDecorations_ counts those not yet hung, and onSolutionSpriteClicked lowers it and asks for
 * more. A new batch comes only when the count is back at zero, so seven decorations arrive as
 * three, three and one.
 */
#include "quiz/festivals/ChristmasTreeDecorationV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ChristmasTreeDecorationV2Quiz> row("ChristmasTreeDecorationV2Quiz");

constexpr int MostOnDisplay = 3;
constexpr int LightsZ = 4, PlaceZ = 19999, DecorationZ = 20000;
constexpr float HandOutSpeed = 120;
constexpr Point OutOfSight{2000, 2000};
constexpr std::string_view Tree = "tree", Unplaced = "unplaced";
constexpr std::string_view WireImage = "common/scenes/scene225/wire.png";
constexpr std::string_view LightsOff = "ipad/common/scenes/scene225/christmas_lites_off.png";
constexpr std::string_view LightsFrame = "ipad/common/scenes/scene225/tree_frame_{0}.png";
constexpr std::array Kinds{"rws225_ball",  "rws225_bell",   "rws225_candy",  "rws225_snowman",
                           "rws225_socks", "rws225_star_1", "rws225_star_2", "rws225_wire"};

struct Arrangement {
    float decorationScale;
    std::vector<Point> treePlaces;
};

// Gives as many places as were asked for, the top one being the same in all. The scale falls as
// the places move closer: with three the lower two are 103 apart at 1.5, with seven the lowest two
// in the middle are 49 apart at 1. The points are fixed numbers that don't follow the tree, so
// moving the tree means moving them as well.
Arrangement arrangementFor(int decorationCount) {
    switch (decorationCount) {
        case 3:
            return {1.5f, {{284, 232}, {235, 102}, {338, 102}}};
        case 4:
            return {1.5f, {{284, 232}, {245, 162}, {328, 162}, {284, 82}}};
        case 5:
            return {1.3f, {{284, 232}, {249, 175}, {324, 175}, {230, 102}, {343, 102}}};
        case 6:
            return {1, {{284, 232}, {249, 175}, {324, 175}, {284, 126}, {230, 92}, {343, 92}}};
        case 7:
            return {1, {{284, 232}, {249, 175}, {324, 175}, {284, 131}, {230, 102}, {343, 102}, {284, 82}}};
        default:
            throw NothingToPlay("a tree has three to seven places");
    }
}

}  // namespace

// "customKey1": how many decorations the tree takes.
AttributeQuizSchema* ChristmasTreeDecorationV2Quiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.fullBleed = QuizOpening::FullBleed::Always}));
    quiz->showQuestionBubble = false;
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    quiz->hintsEnabled = true;
    const Rect column = partOf(canvas(), 0.7f, 0.05f, 0.1f, 0.7f);
    // One cell more than are on display, for the gift box. createStaticElements reads the first
    // cell, so this has to come before it.
    optionCells_ = gridOver(column, 1 + MostOnDisplay, 1).cells;
    createStaticElements(quiz);
    // Text without a leading number becomes 0 in atoi, and ends in the exception like any count
    // outside three to seven.
    const Arrangement arrangement = arrangementFor(std::atoi(quizSet->customKey1.c_str()));
    for (Point point : arrangement.treePlaces) addDecorationAndPlace(quiz, point, arrangement.decorationScale);
    return quiz;
}

void ChristmasTreeDecorationV2Quiz::createStaticElements(AttributeQuizSchema* quiz) const {
    const Point treePlace = canvas().center() - Point{0, 18};
    quiz->add(createDecorativeSprite(objectWithId("rws225_christmas_tree").imageUri, treePlace))->selector = Tree;
    auto* giftBox = quiz->add(createDecorativeSprite(objectWithId("rws225_gift").imageUri, optionCells_.front()));
    giftBox->selector = "giftBox";
    giftBox->scale = 0.5f;
}

void ChristmasTreeDecorationV2Quiz::addDecorationAndPlace(AttributeQuizSchema* quiz, Point point,
                                                          float decorationScale) {
    // Drawn anew for each place, so a kind can occur more than once. Peg and hole carry the same
    // image as their key, which lets two of a kind go on either shadow.
    const RealWorldObjectSchema& kind = objectWithId(anyOf(Kinds));
    auto* decoration = quiz->add(createPegSprite(kind.imageUri, kind.imageUri, OutOfSight));
    decoration->attributes[PegHoleOverlapKey] = "25";
    decoration->zIndex = DecorationZ;
    decoration->selector = Unplaced;
    decoration->dropScale = decorationScale;

    const std::string shadow = PotpourriSprite::createBorderedShadowSpriteUri(kind.objectId, "c1ff8b");
    auto* place = quiz->add(createHoleSprite(shadow, kind.imageUri, shifted(point)));
    place->isShadowSprite = true;
    // One below the decorations, so that a decoration covers its shadow.
    place->zIndex = PlaceZ;
    place->selector = kind.objectId;
    place->scale = decorationScale;
}

void ChristmasTreeDecorationV2Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    showMoreObjects();
}

void ChristmasTreeDecorationV2Quiz::showMoreObjects() {
    const std::vector<Node*> waiting = findNodes({Unplaced});
    // A batch has to be hung completely before the next one comes. With nothing waiting there is
    // also no sound.
    if (shownDecorations_ > 0 || waiting.empty()) return;
    playSound("effect_twinkle2");
    const Point giftBox = optionCells_.front();
    for (Node* node : waiting) {
        AttributeQuizBaseSprite* decoration = AttributeQuizBaseSprite::of(node);
        // Counting up first skips cell 0, the gift box. The break at three keeps the index within
        // the four cells.
        const Point slot = optionCells_[++shownDecorations_];
        decoration->homePositions = {slot};
        // Takes it out of the next search for "unplaced", or it would be handed out again.
        changeNodeSelector(decoration, "placed");
        decoration->setPosition(giftBox);
        decoration->isTouchable = false;  // its flight would pull it off the finger, or off the tree
        // A slot 240 points from the box is reached in 2 seconds, so the farther ones arrive
        // later.
        decoration->run(sequence(moveTo(giftBox.distanceTo(slot) / HandOutSpeed, slot),
                                 call([decoration] { decoration->isTouchable = true; })));
        if (shownDecorations_ == MostOnDisplay) break;
    }
}

void ChristmasTreeDecorationV2Quiz::onSolutionSpriteClicked(Node* node) {
    // The count is unsigned, so this may run only once for each decoration handed out; below zero
    // it would wrap to a huge number and no batch would follow.
    --shownDecorations_;
    showMoreObjects();
    AttributeBasedQuizLayer::onSolutionSpriteClicked(node);

    AttributeQuizBaseSprite* decoration = AttributeQuizBaseSprite::of(node);
    // The lights are recognised by their path, so WireImage has to match the image stored for
    // "rws225_wire". Wire and shadow then make way for a film on the tree itself.
    if (decoration->filePath != WireImage) return;
    decoration->setVisible(false);
    decoration->targetNode->setVisible(false);
    addPictureInCenter(findNode(Tree), LightsOff, LightsZ)->run(forever(film(LightsFrame, 1, 3, 0.1f)));
}

}  // namespace WhApp::Quiz
