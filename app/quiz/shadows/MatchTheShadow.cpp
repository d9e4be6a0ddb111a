/*
 * Builds a quiz in which pieces are matched with their shadows, either several pairs in two rows
 * or one piece with two shadows to choose from. getData shuffles the objects and hands them to one
 * of the two layouts, and both end in getQuizSpriteSet, which takes objects from the front of the
 * list. After a match an optional ending runs, chosen by the set's fourth key. In the tractor
 * variant tractorParent_ collects the matched pieces and drives away with them before the quiz
 * completes; elsewhere it stays null, which the later steps test.
 */
#include "quiz/shadows/MatchTheShadow.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MatchTheShadow> row("MatchTheShadow");

constexpr float LayoutWidth = 568;
constexpr int TractorZ = 10, EndingZ = 100, OnTopZ = 20000;
constexpr std::string_view TractorPart = "common/scenes/scene191/rws191_{0}.png";
constexpr std::string_view TractorFrame = "common/scenes/scene191/rws191_tractor_{0}.png";
constexpr float DriveSeconds = 5.5f, DriveWay = 550, WheelDegrees = 550;

// How one to nine things lie: on a grid of which some cells stay empty and some move half a cell to the right.
struct Arrangement {
    // The numbers in both lists are cell indexes, counted row by row from the lowest row.
    int rows, columns;
    std::vector<int> empty, moved;
};
// The entry at index n - 1 leaves exactly n cells filled. For seven, a grid of nine loses cells 3
// and 5, which gives rows of three, one and three.
const Arrangement Arrangements[] = {{1, 1}, {1, 2},         {2, 2, {3}, {2}},    {2, 2}, {3, 2, {3}, {2}},
                                    {2, 3}, {3, 3, {3, 5}}, {3, 3, {5}, {3, 4}}, {3, 3}};

// "c" for "animal_cat" and for "alphabet_c".
std::string letterOf(const std::string& name) {
    // A name without an underscore gives its first letter, because npos + 1 wraps round to 0.
    return name.substr(name.find('_') + 1, 1);
}

// The picture is there at once but unseen, and reaches its full size after two seconds.
void growAfterASecond(Sprite* picture, float scale) {
    picture->setScale(0);
    picture->run(sequence(wait(1), scaleTo(1, scale)));
}

}  // namespace

// The set's keys: 1 the layout, 2 the blank in the ids of the question, 3 the number of pairs, 4 the ending.
AttributeQuizSchema* MatchTheShadow::getData() {
    AttributeQuizSchema* quiz = openShadowQuiz(true);
    const std::string& mode = quizSet->customKey1;
    // Any other word would otherwise be taken for "oneToMany" by the choices below.
    requireContent(mode == "oneToOne" || mode == "oneToMany", "its set has no layout");

    Objects objects = quizSet->objects;
    if (mode == "oneToOne" && quizSet->customKey3 == "1") {
        std::erase_if(objects, [](const auto& object) { return object.name == "number_0"; });  // nothing to count
    }
    // The shuffle decides which objects appear at all, as the layouts use only the first ones. The
    // zero must be gone by then, or it might come up as the only pair.
    const std::string permutation = QuizUtils::random_shuffle_quiz(objects.begin(), objects.end());
    quiz->sprites = mode == "oneToOne" ? getOneToOneQuizSpriteSet(objects) : getOneToManyQuizSpriteSet(objects);
    setQuizRehydrationParameters(quizSet->objectSrc, mode, permutation);
    playNumber = countPlay(*this, MatchTheShadowCounter, quizName,
                           SetRotation::getTotalElementsFromAllSets(quizDescription->sets));
    return quiz;
}

MatchTheShadow::Sprites MatchTheShadow::getOneToOneQuizSpriteSet(const Objects& objects) const {
    // An empty or unreadable key gives 0 and is refused below; a number beyond the objects at hand
    // is cut down to them.
    const int pairs = std::min(std::atoi(quizSet->customKey3.c_str()), int(objects.size()));
    requireContent(pairs > 0, "its set has no pairs");
    const auto [x, y, width, height] = canvas();
    const float margin = 0.09f * width;
    // The tractor's rows lie further to the left and keep more room at the right: of a canvas 1000
    // wide they use 45 to 725, the plain layout 90 to 910.
    const Rect area = hasTractor() ? Rect(x + margin / 2, y, 0.86f * width - 2 * margin, height - BannerHeight)
                                   : Rect(x + margin, y + 30, width - 2 * margin, height - 60);
    if (pairs == 1) {
        // A single pair lies side by side, with the piece on the left and its shadow on the right.
        const std::vector<Point> cells = gridOver(area, 1, 2).cells;
        return getQuizSpriteSet(objects, {cells[1]}, {cells[0]});
    }
    const std::vector<Point> cells = gridOver(area, 2, pairs).cells;
    // With three pairs, cells 0 to 2 take the shadows and 3 to 5 the pieces. Only the shadows'
    // places are shuffled, so that a piece needn't lie straight above its own.
    std::vector<Point> lowerRow(cells.begin(), cells.begin() + pairs);
    std::ranges::shuffle(lowerRow, rng());
    return getQuizSpriteSet(objects, lowerRow, {cells.begin() + pairs, cells.end()});
}

MatchTheShadow::Sprites MatchTheShadow::getOneToManyQuizSpriteSet(const Objects& objects) {
    // The second object gives only a shadow, the wrong one, while the first gives the piece and
    // the right shadow.
    requireContent(objects.size() >= 2, "its set needs two things");
    const float height = heightBelowBanner(), margin = 0.08f * canvasSize.width;
    // The two bands don't touch. With a height of 300 each is 110 high, the shadows from 36 to 146
    // and the piece from 165 to 275.
    const Size band{canvasSize.width - 2 * margin, 0.4f * height - 10};
    targetRect = {canvasOrigin + Point{margin, 0.55f * height}, band};
    std::vector<Point> lowerRow = gridOver({canvasOrigin + Point{margin, 0.12f * height}, band}, 1, 2).cells;
    // Without this the right shadow would always be the left one.
    std::ranges::shuffle(lowerRow, rng());
    return getQuizSpriteSet(objects, lowerRow, {targetRect.center()});
}

// The first objects, as many as there are places.
MatchTheShadow::Sprites MatchTheShadow::getQuizSpriteSet(const Objects& objects, const std::vector<Point>& shadowPlaces,
                                                         const std::vector<Point>& piecePlaces) const {
    Sprites sprites;
    // Both rows count from the first object, so shadow i and piece i show the same thing under the
    // same name. There must be at least as many objects as places in the longer row.
    const auto addRow = [&](auto create, const std::vector<Point>& places) {
        for (std::size_t i = 0; i < places.size(); ++i) {
            sprites.push_back(create(objectWithId(objects[i].objectId).imageUri, objects[i].name, places[i]));
            if (!hasTractor()) continue;
            // The rows must fit on the trolley, so the pictures get a size limit that goes with
            // the screen.
            sprites.back()->fitSize = {0.18f * canvasSize.width, 0.4f * (canvasSize.height - BannerHeight)};
        }
    };
    addRow(createReferenceQuizSprite, shadowPlaces);
    addRow(createQuizSprite, piecePlaces);
    return sprites;
}

void MatchTheShadow::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    if (hasTractor()) addTractorNodeToScene();
}

void MatchTheShadow::addTractorNodeToScene() {
    const auto [width, height] = canvasSize;
    // One node carries the trolley, the tractor and later the matched pieces, so that a single
    // move takes them all away.
    tractorParent_ = Node::create();
    tractorParent_->setContentSize(width, height / 2);
    tractorParent_->setPosition(width / 2, canvasOrigin.y + 0.21f * height);
    DomUtils::setSelector(tractorParent_, "tractorParent");
    add(tractorParent_, TractorZ);

    // The part's name is also its selector, by which onQuizProcessingComplete finds the wheels.
    const auto addPart = [](Node* parent, std::string_view name, Point place, int z) {
        return addPicture(parent, filled(TractorPart, name), place, z, name);
    };
    // The row of shadows narrows with the screen, and so must what carries it.
    const float scale = std::min(width / LayoutWidth, 1.f);
    Sprite* trolley = addPart(tractorParent_, "trolley", {targetRect.midX() - 0.058f * width, targetRect.maxY()}, 1);
    trolley->setScale(scale);
    const Point ahead = canvasOrigin + Point{0.4f * scale * trolley->contentSize().width, 0.02f * height};
    Sprite* tractor = addPicture(tractorParent_, filled(TractorFrame, 1), ahead, 2, "tractor");
    tractor->setScale(scale);
    // The wheels and the smoke hang on the tractor and shrink with it, so their places are given
    // in its own points.
    addPart(tractor, "wheel_back", {25, 10}, 1);
    addPart(tractor, "wheel_front", {110, 10}, 1);
    addPart(tractor, "smoke", {125, 95}, 2);
}

void MatchTheShadow::onSolutionSpriteClicked(Node* node) {
    AttributeQuizBaseSprite* piece = AttributeQuizBaseSprite::of(node);
    // These two endings play sounds of their own, and the piece's name would run into them.
    const bool endingSpeaks = quizSet->customKey4 == "showObject" || quizSet->customKey4 == "showLetter";
    if (!endingSpeaks && quizSet->id != "christmas_set_1") playSound(piece->recordName);
    playSound("effect_drop");
    // Comes before the base class is called, because the endings set the scoreboardDelay, and
    // before the piece gets another parent.
    handleFinalAnimationOfNodeSprite(piece);
    if (tractorParent_) {
        // The piece now rides on the tractor. Its shadows are made invisible, or they would stay
        // behind when it leaves.
        piece->moveOver(tractorParent_, OnTopZ);
        for (Node* shadow : piece->peerSprites) shadow->setOpacity(0);
    }
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
}

// An ending whose pictures the catalogue lacks is left out.
void MatchTheShadow::handleFinalAnimationOfNodeSprite(AttributeQuizBaseSprite* piece) {
    const std::string &ending = quizSet->customKey4, &name = piece->recordName;
    const std::string letter = letterOf(name);
    // This is the place the piece had in the layout and not where the child dropped it, so the new
    // picture grows in the spot it left.
    const Point start = AttributeSpriteSchema::of(piece)->position;
    if (ending == "showNumberObject") {
        showNumberObject(name);
    } else if (ending == "showObject") {
        // The whole name is tried first and then its letter: for "animal_cat" that is "animal_cat"
        // and then "c".
        const auto* thing = findObject("alphabet_object_set13_large", "alphabet", name);
        if (!thing) thing = findObject("alphabet_object_set13_large", "alphabet", letter);
        if (thing) showWithSounds(thing->imageUri, start, {thing->alphabet, thing->phonic, thing->audioId});
    } else if (ending == "showLetter") {
        const auto* picture = objectStore->getObject(filled("alphabet_set12_large_{0}", letter));
        if (!picture) return;
        showWithSounds(picture->imageUri, start,
                       {filled("alphabet_{0}", letter), filled("alphabet_phonic_{0}", letter), name});
    } else if (!ending.empty()) {
        // Any other word is the name of a set that holds another picture under the same name.
        swapPicture(piece, ending);
    }
}

void MatchTheShadow::showNumberObject(const std::string& name) {
    // Matches the two seconds that the counted things need to appear and grow.
    scoreboardDelay = 2;
    const RealWorldTypeSchema* things =
        objectStore->getSet(Utilities::getRandomNumberWithinRange(0, 2) == 0 ? "animal_set14" : "candy_set6");
    const int count = std::atoi(Utilities::getCanonicalName("number", name).c_str());
    // Only 1 to 9 have an arrangement, and a name without a number gives 0. In those cases nothing
    // is drawn.
    if (!things || things->objectList.empty() || count < 1 || count > std::ssize(Arrangements)) return;

    const Arrangement& arrangement = Arrangements[count - 1];
    const GridSchema grid = gridOver(partOf(canvas(), 0, 0.2f, 0.5f, 0.6f), arrangement.rows, arrangement.columns);
    for (int cell = 0; cell < std::ssize(grid.cells); ++cell) {
        // For three things in a grid of two by two, cell 3 is skipped and cell 2 moves half a cell
        // to the right, so it lies centred above cells 0 and 1.
        if (std::ranges::count(arrangement.empty, cell) > 0) continue;
        Point place = grid.cells[std::size_t(cell)];
        if (std::ranges::count(arrangement.moved, cell) > 0) place.x += grid.cellSize.width / 2;
        Sprite* thing = addPicture(this, anyOf(things->objectList)->imageUri, place, EndingZ, "counted_thing");
        // Large pictures shrink to their cell, but small ones aren't blown up beyond their own
        // size.
        growAfterASecond(thing, std::min(Utilities::getScaleF(thing->contentSize(), grid.cellSize), 1.f));
    }
}

void MatchTheShadow::showWithSounds(const std::string& image, Point place, const std::vector<std::string>& sounds) {
    scoreboardDelay = 3;
    growAfterASecond(addPicture(this, image, place, EndingZ), 1);
    run(sayInTurn(sounds, 1));
}

void MatchTheShadow::swapPicture(AttributeQuizBaseSprite* piece, const std::string& setName) {
    const RealWorldObjectSchema* other = findObject(setName, "name", piece->recordName);
    // Tested before the fading, so that the piece and its shadow stay visible when the set has
    // nothing to replace them.
    if (!other) return;
    piece->run(fadeOut(0.5f));
    piece->targetNode->run(fadeOut(0.5f));
    // The piece is still on its last stretch into the shadow.
    Sprite* picture = addPicture(this, other->imageUri, piece->targetNode->position(), OnTopZ);
    // The new picture takes the shadow's scale, swells to 1.2 times that size and returns to it
    // while the two old ones fade.
    const float scale = piece->targetNode->scale();
    picture->setScale(scale);
    picture->run(pulse(0.5f, 1.2f * scale, scale));
}

// Gives null both for an unknown set and for a value not found in it, and every caller tests for
// that.
RealWorldObjectSchema* MatchTheShadow::findObject(const std::string& setName, std::string_view property,
                                                  const std::string& value) const {
    const RealWorldTypeSchema* set = objectStore->getSet(setName);
    return set ? RealWorldObjectMetaInfoStore::queryObject(set->objectList, property, value) : nullptr;
}

void MatchTheShadow::onQuizProcessingComplete() {
    // Without a tractor there is nothing to wait for.
    if (!tractorParent_) return completeAfter(0);
    playSound("effect_tractor");
    tractorParent_->run(moveBy(DriveSeconds, {DriveWay, 0}));
    // The wheels turn for just as long as the drive lasts, 100 degrees a second at 100 points a
    // second.
    for (Node* wheel : findNodes({"wheel_back", "wheel_front"})) wheel->run(rotateBy(DriveSeconds, WheelDegrees));
    findNode("tractor")->run(film(TractorFrame, 1, 2, 0.3f, 16));
    // The quiz completes only after the whole drive, so that the child sees the pieces leave.
    completeAfter(DriveSeconds);
}

}  // namespace WhApp::Quiz
