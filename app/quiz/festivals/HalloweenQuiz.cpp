/*
 * Leads through gathering, carving and sorting pumpkins, and in one set through counting them as
 * well. Each stage builds its nodes under a fresh stageNode_, waits for touches, and calls a
 * finish method that clears the old node and starts the next stage. The old node must be dealt
 * with first, since beginStage overwrites the pointer. Counters and flags decide when a stage is
 * over and keep repeated touches from ending it twice. The quiz ends only through finishQuiz,
 * after sorting or after counting.
 */
#include "quiz/festivals/HalloweenQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HalloweenQuiz> row("HalloweenQuiz");

constexpr int OrangePumpkinTarget = 8, FaceCount = 3, PumpkinsToSort = 6;
constexpr int MinPumpkinsPerBox = 3, MaxPumpkinsPerBox = 10;
constexpr int PumpkinZ = 501, FrontZ = 20000;
constexpr float SmallPumpkin = 0.4f;  // the scale of those to sort
constexpr float BoxOverlap = 10;      // percent; with more than that a pumpkin is in its box
constexpr float ClimbSeconds = 4;
constexpr float SpiderHold = 0.8f;  // how far above its pumpkin it hangs, as a share of its own height
constexpr std::string_view BoxName = "pumpkinBox_{0}", CarvedPumpkin = "pumpkin_face_{0}";
constexpr std::string_view Basket = "basketFront";
constexpr std::string_view SetWithCounting = "set2";
const Tap Once{.when = Tap::ReleasedAnywhere, .once = true}, Often{.when = Tap::ReleasedAnywhere};

std::string image(std::string_view name) {
    return filled("common/halloween/{0}.png", name);
}

float smallPumpkinHeight() {
    return SmallPumpkin * sizeOf(image("pumpkin_face_3")).height;
}

// The cells keep their places and only their order changes, so whoever fills them in turn scatters
// the pictures.
GridSchema shuffledGrid(Rect area, int rows, int columns) {
    GridSchema grid = gridOver(area, rows, columns);
    std::ranges::shuffle(grid.cells, rng());
    return grid;
}

// Both actions run side by side, so the removal doesn't wait for the fade of 2 seconds: 2.5 lets
// it finish, 1.5 cuts it short.
void fadeAway(Node* stageNode, float goneAfter) {
    stageNode->run(fadeOut(2));
    stageNode->run(sequence(wait(goneAfter), removeSelf()));
}

}  // namespace

AttributeQuizSchema* HalloweenQuiz::getData() {
    suppressAutoComplete = true;
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->showQuestionBubble = false;
    return quiz;
}

void HalloweenQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    initiateStage1();
    AudioManager::getInstance()->playBackgroundMusicFromFile("common/music/casual/dreams_and_fantasies.mp3", 0.1f,
                                                             true);
}

// --- what the stages share

void HalloweenQuiz::beginStage(int z, std::string_view background) {
    stageNode_ = addScreenNode(this, z);
    // Lets the pictures of the stage fade along with their node in fadeAway.
    stageNode_->setOpacityCascades(true);
    addPicture(stageNode_, background, canvas().center());
}

// The stage before is praised, and then the new task is told.
Sprite* HalloweenQuiz::beginRoomStage(int z, const std::string& task) {
    // The z values passed in fall from 10 over 9 to 8, so a new room appears behind the stage that
    // is still fading out.
    beginStage(z, "common/backgrounds/background_fullbleed/brick_wall_moon.png");
    stageNode_->run(sequence(applause(), wait(2), say(task)));
    const Size broom = sizeOf(image("broom")), web = sizeOf(image("web"));
    addPicture(stageNode_, image("broom"), canvasOrigin + broom.center(), 4);
    addPicture(stageNode_, image("broom"), canvasOrigin + Point{broom.width, 0.45f * broom.height}, 4);
    addPicture(stageNode_, image("web"), pointOf(canvas(), 0, 1) + Point{0.45f * web.width, -0.43f * web.height}, 6);
    // Half its height above the lower edge, so the table stands on the edge of the canvas. Its own
    // children have to fade with it, hence the second cascade.
    const Point place = pointOf(canvas(), 0.5f, 0) + Point{0, sizeOf(image("table")).height / 2};
    Sprite* table = addPicture(stageNode_, image("table"), place, 5, "table");
    table->setOpacityCascades(true);
    return table;
}

// Numbers start at 1, cells at 0. All boxes share a row as high as the first box picture.
Sprite* HalloweenQuiz::addBox(int number) {
    const Rect area(pointOf(canvas(), 0.1f, 0.4f), {0.8f * canvasSize.width, sizeOf(image("box_1")).height});
    const GridSchema grid = gridOver(area, 1, FaceCount);
    Sprite* box = addPicture(stageNode_, image(filled("box_{0}", number)), grid.cells[std::size_t(number - 1)],
                             PumpkinZ, filled(BoxName, number));
    // From here on the box counts as large as its cell, not its picture; the move in
    // initiateStage4 reads this height.
    box->setContentSize(grid.cellSize);
    return box;
}

// --- gathering

void HalloweenQuiz::initiateStage1() {
    beginStage(10, "common/backgrounds/background_fullbleed/brick_wall.png");
    addPicture(stageNode_, image("vines"), canvas().center(), 1);
    const Point basket = pointOf(canvas(), 0.8f, 0.2f);
    // The back of the basket lies 10 below PumpkinZ and the front 100 above, so a pumpkin lands
    // between them as long as the zIndex of its place stays within that span.
    addPicture(stageNode_, image("basket_back"), basket + Point{0, 4}, PumpkinZ - 10);
    addPicture(stageNode_, image("basket_front"), basket, PumpkinZ + 100, Basket);

    QuizScene::Objects places = QuizScene("RealWorldScene_halloween_1").objects({}, OrangePumpkinTarget);
    std::ranges::shuffle(places, rng());
    for (int number = 0; const RealWorldSceneObjectSchema* place : places) {
        // The last eight of the shuffled places become orange: of 20 places, numbers 13 to 20. The
        // signed size keeps the subtraction from wrapping when there are fewer than eight.
        const bool isOrange = ++number > std::ssize(places) - OrangePumpkinTarget;
        Sprite* pumpkin =
            addPicture(stageNode_, isOrange ? place->imgSrc : image("green_pumpkin"), {place->x, place->y},
                       PumpkinZ + place->zIndex, filled(isOrange ? "orangePumpkin_{0}" : "greenPumpkin_{0}", number));
        pumpkin->setScale(place->scale);
        auto touched = [=, this] { onPumpkinTouched(pumpkin, isOrange); };
        // An orange pumpkin may count only once, while a green one answers each touch with a
        // cross.
        onTap(pumpkin, touched, isOrange ? Once : Often);
    }
}

void HalloweenQuiz::onPumpkinTouched(Node* pumpkin, bool isOrange) {
    if (!isOrange) return createCross(pumpkin);
    playSound("button_pressed");
    pumpkin->run(sequence(jumpTo(1, findNode(Basket)->position(), 150, 1), say("effect_drop")));
    // Counted at the touch, not at the landing. The 1.5 seconds that follow leave the last pumpkin
    // time for its jump of one second.
    if (++orangePumpkinsGathered_ != OrangePumpkinTarget) return;
    run(sequence(wait(1.5f), call([this] { finishStage1AndStartNextStage(); })));
}

void HalloweenQuiz::finishStage1AndStartNextStage() {
    fadeAway(stageNode_, 1.5f);
    initiateStage2();
}

void HalloweenQuiz::createCross(const Node* pumpkin) {
    const Point middle = pumpkin->boundingBox().center();
    showCross(this, {middle.x, 0.95f * middle.y});
    playSound("voice_nope");
}

// --- carving

void HalloweenQuiz::initiateStage2() {
    Sprite* table = beginRoomStage(9, "halloween_carve");
    addPicture(table, image("potions"), shareOf(table, 0.07f, 0.25f) + sizeOf(image("potions")).center(), 1);
    // Puts the lower edge of the pumpkin a quarter of the way up the table: with a table 200 high
    // and a pumpkin 160 high, the middle is at 50 + 80 = 130.
    const float height = 0.25f * table->contentSize().height + sizeOf(image("orange_pumpkin")).height / 2;
    const Point place = pointOf(canvas(), 0.5f, 0) + Point{0, height};
    pumpkin_ = addPicture(stageNode_, image("orange_pumpkin"), place, FrontZ - 1, "pumpkin");
    const Size spider = sizeOf(image("spider"));
    spider_ = addPicture(stageNode_, image("spider"), place + Point{0.05f * spider.width, SpiderHold * spider.height},
                         FrontZ, "spider");

    const Point scrollPlace = pointOf(canvas(), 0.95f, 0.5f) - Point{sizeOf(image("scroll")).width / 2, 0};
    const Rect scroll = addPicture(stageNode_, image("scroll"), scrollPlace, 6)->boundingBox();
    // Starts 0.08 of the width in and is 0.9 wide, which leaves 0.02 free on the right.
    const Rect area(scroll.origin() + Point{0.08f * scroll.width, 0}, scroll.size() * 0.9f);
    const GridSchema grid = gridOver(area, FaceCount, 1);
    for (int face = 0; Point cell : grid.cells) {
        const std::string name = filled("face_{0}", ++face);
        auto choose = [this, face] { onFaceOptionTouched(face); };
        div* option = addButton(stageNode_, image(name), cell, PumpkinZ, name, choose, DivTouchEffect::Jelly);
        scaleToFit(option, grid.cellSize * 0.7f);
    }
    pumpkinAndSpiderEntryAnim();
}

void HalloweenQuiz::pumpkinAndSpiderEntryAnim() {
    const Point up{0, canvasSize.height};
    // Both were laid out where they should end. Lifted by one canvas height and then lowered by
    // the same amount, they arrive there exactly, and the spider keeps its hold on the way.
    for (Node* node : {pumpkin_, spider_}) displace(node, up);
    // Faces can't be chosen until the pumpkin has landed.
    pumpkin_->run(sequence(moveBy(ClimbSeconds, -up), call([this] { faceCarvingEnabled_ = true; })));
    spider_->run(sequence(moveBy(ClimbSeconds, -up), wait(1), moveBy(ClimbSeconds, up)));
}

// The face can be changed as often as the child likes until it is confirmed. The first choice
// brings the button, and the exchange keeps later ones from adding another.
void HalloweenQuiz::onFaceOptionTouched(int face) {
    if (!faceCarvingEnabled_) return;
    pumpkin_->setTexture(image(filled(CarvedPumpkin, face)));
    if (std::exchange(finalizeButtonShown_, true)) return;
    auto confirm = [this] { takePumpkinAwayAndFinishStage(); };
    addButton(stageNode_, image("ok"), pointOf(canvas(), 0.25f, 0.5f), PumpkinZ - 1, "okButton", confirm,
              DivTouchEffect::Jelly);
}

void HalloweenQuiz::takePumpkinAwayAndFinishStage() {
    // The button stays on screen during the climb. A second press ends here, or the next stage
    // would start twice; the cleared flag also fixes the chosen face.
    if (!std::exchange(faceCarvingEnabled_, false)) return;
    const Action climb = moveBy(ClimbSeconds, {0, canvasSize.height});
    const Point hold{spider_->position().x, pumpkin_->position().y + SpiderHold * spider_->contentSize().height};
    // The spider may still be on its way up from the entry, and that move would work against the
    // new one.
    spider_->stopActions();
    spider_->run(sequence(moveTo(2, hold), wait(0.5f), climb));
    // The wait equals the spider's 2 seconds of moving and 0.5 of holding, so both climb together.
    // They are gone after 6.5 seconds, and the stage ends at 7.
    pumpkin_->run(sequence(wait(2.5f), climb));
    run(sequence(wait(7), call([this] { finishStage2AndStartNextStage(); })));
}

void HalloweenQuiz::finishStage2AndStartNextStage() {
    // pumpkin_ and spider_ are removed with this node, so later stages must not use them.
    fadeAway(stageNode_, 2.5f);
    initiateStage3();
}

// --- sorting

void HalloweenQuiz::initiateStage3() {
    beginRoomStage(8, "halloween_sort");
    std::vector<Sprite*> boxes;
    for (int number = 1; number <= FaceCount; ++number) boxes.push_back(addBox(number));

    const float height = smallPumpkinHeight();
    const Rect area(pointOf(canvas(), 0.1f, 0) + Point{0, 0.05f * height}, {0.8f * canvasSize.width, height});
    for (int index = 0; Point cell : shuffledGrid(area, 1, PumpkinsToSort).cells) {
        // Whole-number division shares out the faces: indices 0 to 5 give 1, 1, 2, 2, 3, 3. The
        // number to sort has to be a multiple of the faces for equal shares.
        const int face = 1 + index * FaceCount / PumpkinsToSort;
        Sprite* pumpkin = addPicture(stageNode_, image(filled(CarvedPumpkin, face)), cell, PumpkinZ + index++);
        pumpkin->setScale(SmallPumpkin);
        // Each pumpkin knows only the box of its own face, so a drop on another box counts as a
        // miss and returns false, just like one beside the boxes.
        auto dropped = [this, pumpkin, box = boxes[std::size_t(face - 1)]](const Touch&) {
            if (DomUtils::spriteOverlapPercentage(box, pumpkin) <= BoxOverlap) return false;
            pumpkin->setPosition(box->position());
            pegMatched(pumpkin);
            return true;
        };
        onDrag(pumpkin, {.grips = byItsPicture(pumpkin), .dropped = dropped, .heldZ = FrontZ});
    }
    draggablePumpkinsLeft_ = PumpkinsToSort;
}

void HalloweenQuiz::pegMatched(Node* pumpkin) {
    playSound("effect_puzzle_piece_drop");
    pumpkin->run(fadeOut(1));
    // Doesn't wait for the last pumpkin to fade.
    if (--draggablePumpkinsLeft_ == 0) finishStage3AndStartNextStage();
}

void HalloweenQuiz::finishStage3AndStartNextStage() {
    if (quizSet->id != SetWithCounting) return finishQuiz();
    // Removed at once and not faded, since the counting stage uses the same z of 8.
    stageNode_->remove();
    initiateStage4();
}

// --- counting

void HalloweenQuiz::initiateStage4() {
    const float tableHeight = beginRoomStage(8, "halloween_count")->contentSize().height;
    for (int number = 1; number <= FaceCount; ++number) {
        Sprite* box = countBoxes_.emplace_back(addBox(number));
        // The boxes sink until their lower edge is halfway up the table: a box 100 high and a
        // table 120 high give a middle at 110, and so an edge at 60.
        box->run(moveTo(2, {box->position().x, (box->contentSize().height + tableHeight) / 2}));
        auto touched = [this, number] { onCountPumpkinBoxTouch(number); };
        onTap(box, touched, Often);
    }
    // Waits for the boxes to arrive before the first one swings and takes touches.
    run(sequence(wait(2), call([this] { animateCountPumpkinBox(1); })));
}

// Exactly one box is open at a time. The swinging shows which, and onPumpkinCount stops it when
// the box is counted.
void HalloweenQuiz::animateCountPumpkinBox(int number) {
    currentCountBox_ = number;
    countBoxTouchEnabled_ = true;
    DomUtils::pendulamEffect(countBoxes_[std::size_t(number - 1)], 1, 4);
}

void HalloweenQuiz::onCountPumpkinBoxTouch(int number) {
    playSound("button_pressed");
    // The number is compared first, so touching a wrong box leaves the flag as it is. For the
    // right box the flag is cleared, and further touches can't bring out more pumpkins.
    if (number != currentCountBox_ || !std::exchange(countBoxTouchEnabled_, false)) return;
    // Those of the box before may still be shrinking, and would be counted along.
    for (Node* counted : findNodes({filled(CarvedPumpkin, number - 1)})) counted->remove();
    countedPumpkins_ = 0;
    // The upper bound is one past the largest number, so 3 to 10 pumpkins come out.
    pumpkinsInBox_ = Utilities::getRandomNumberWithinRange(MinPumpkinsPerBox, MaxPumpkinsPerBox + 1);
    const float height = smallPumpkinHeight();
    const Rect area(pointOf(canvas(), 0.1f, 0.45f) + Point{0, 0.05f * height},
                    {0.8f * canvasSize.width, std::min(2 * height, 0.55f * canvasSize.height)});
    // Rounds up for odd numbers: 7 pumpkins get 2 rows of 4 cells, and the resize drops one. As
    // the cells are shuffled, the gap falls anywhere.
    GridSchema grid = shuffledGrid(area, 2, (pumpkinsInBox_ + 1) / 2);
    grid.cells.resize(std::size_t(pumpkinsInBox_));
    const std::string name = filled(CarvedPumpkin, number);
    for (Point cell : grid.cells) {
        Sprite* pumpkin = addPicture(stageNode_, image(name), cell, PumpkinZ, name);
        scaleToFit(pumpkin, grid.cellSize * 0.95f);
        auto touched = [this, pumpkin] { onPumpkinCount(pumpkin); };
        onTap(pumpkin, touched, Once);
    }
}

// Each pumpkin takes the next number in the order of touching, and its listener fires only once,
// so the count can't run past pumpkinsInBox_. The last one brings the box to rest upright and
// silences it before the next box opens or the stage ends.
void HalloweenQuiz::onPumpkinCount(Node* pumpkin) {
    pumpkin->run(sequence(sayNumber(++countedPumpkins_), scaleTo(1.5f, 0), removeSelf()));
    if (countedPumpkins_ != pumpkinsInBox_) return;
    Sprite* box = countBoxes_[std::size_t(currentCountBox_ - 1)];
    box->stopActions();
    box->setRotation(0);
    box->removeListeners();
    if (currentCountBox_ == FaceCount) return finishStage4AndStartNextStage();
    animateCountPumpkinBox(currentCountBox_ + 1);
}

void HalloweenQuiz::finishStage4AndStartNextStage() {
    for (Sprite* box : countBoxes_) box->setVisible(false);
    AudioManager::getInstance()->stopAllBackgroundAudio();
    finishQuiz();
}

}  // namespace WhApp::Quiz
