/*
 * Lays out cards on a board of two rows by four, some of the set's theme and some from other
 * themes, in front of an animated scene. getData opens the set, gathers the objects and marks as
 * solutions those whose type is the set's. loadView places everything and then starts the
 * animations, which look up their nodes by selector and so need the scene to be there. A solved
 * card is handed to the base class first, then stripped of its children and crumpled.
 */
#include "quiz/matching/ThemeBingoQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizCrumple.h"
#include "quiz/kit/QuizGrid.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ThemeBingoQuiz> row("ThemeBingoQuiz");

constexpr int GridRows = 2, GridCols = 4;
constexpr std::size_t ThemeObjectCount = 5, OtherObjectCount = 3;
constexpr float Gap = 10;
constexpr std::array ThemeColors = {"00AEEF", "E2507A", "F7941E"};

// --- what moves in the scenes. A selector names its scene, so each finds only its own.
struct SceneFilm {
    // Frames are numbered from first to first + count - 1, so the crab's 120 run from 0 to 119 and
    // take 6 seconds at 0.05 each.
    std::string_view selector, pattern;
    int first, count;
    float secondsPerFrame;
};
constexpr std::string_view Crab = "rws224_summer_crab";
constexpr SceneFilm SceneFilms[] = {
    {Crab, "common/scenes/scene224/crab_frames/crab_{0}.png", 0, 120, 0.05f},
    {"rws224_summer_sea", "common/scenes/scene224/sea_frames/sea_{0}.png", 0, 60, 0.1f},
    {"rws224_winter_tree_5", "common/scenes/scene224/tree_frames/tree_{0}.png", 0, 30, 0.2f},
    {"rws224_winter_house", "common/scenes/scene224/house/house_{0}.png", 1, 2, 3},
    {"rws224_winter_snowman", "common/scenes/scene224/snowman/snowman_{0}.png", 1, 3, 1},
    {"rws224_christmas_light_animation_frame_1",
     "common/scenes/scene224/christmas_light_frames/light_animation_frame_{0}.png", 1, 2, 0.6f},
};
constexpr float CrabSpeed = 40;

struct Car {
    std::string_view body, wheel;
    float lane;  // a share of the height
};
constexpr Car Cars[] = {
    {"activities/car_racing_activity_v1/black_mustang.png", "activities/car_racing_activity_v1/mustang_wheel.png",
     0.12f},
    {"activities/car_racing_activity_v1/green_mustang.png", "activities/car_racing_activity_v1/green_mustang_wheel.png",
     0.31f},
};
constexpr float CarMargin = 0.2f, CrabMargin = 0.05f;  // how far beside the screen they turn up, of its width

// The scale is noted before it is set to zero, as it is the size to grow back to. The pause of up
// to five seconds is drawn once, when the sequence is built, so one node repeats its own pause
// while several nodes get out of step. At the end the node shrinks before it becomes opaque again,
// or it would flash up at full size.
void growAnimation(Node* node) {
    const float scale = node->scale();
    node->setScale(0);
    node->run(forever(
        sequence(wait(anyBetween(0, 500) / 100), scaleTo(9, scale), wait(1), fadeOut(5), scaleTo(0, 0), fadeIn(0))));
}

// A snowman is as much at home in the one as in the other.
bool areAlike(const std::string& theme, const std::string& other) {
    return (theme == "winter" && other == "christmas") || (theme == "christmas" && other == "winter");
}

}  // namespace

// "customKey2": the card on which a picture lies.
AttributeQuizSchema* ThemeBingoQuiz::getData() {
    // Opening the set comes first, because the object list and the cards read quizSet.
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->hintsEnabled = true;
    setupQuizElements(quiz, getFilteredObjectList());
    return quiz;
}

// The type is worked out from the object's id, so being listed in the set isn't enough to count as
// a solution.
bool ThemeBingoQuiz::belongsToTheme(const RealWorldObjectSchema& object) const {
    return RealWorldObjectMetaInfoStore::getObjectTypeFromId(object.objectId) == quizSet->type;
}

// Things of the theme, and one of each of the first other themes. With too few, cells stay empty.
QuizObjects ThemeBingoQuiz::getFilteredObjectList() const {
    QuizObjects objects = objectsOfSet(quizSet->objectSrc);
    std::ranges::shuffle(objects, rng());
    // The smaller number wins, since resizing beyond the end would add null pointers.
    objects.resize(std::min(objects.size(), ThemeObjectCount));
    // Checked after the cut, since a board without a solution couldn't be solved.
    requireContent(std::ranges::any_of(objects, [this](auto* object) { return belongsToTheme(*object); }),
                   "nothing belongs to its theme");

    // Fixed before the list grows: five of the theme make 8 and fill the board, while three make 6
    // and leave two cells empty.
    const std::size_t total = objects.size() + OtherObjectCount;
    for (const QuizSetDataSchema& other : quizDescription->sets) {
        // The set in play is recognised by its address, so the loop must go over the sets by
        // reference. Once the total is reached, the remaining sets are passed over.
        if (objects.size() == total || &other == quizSet || areAlike(quizSet->type, other.type)) continue;
        objects.push_back(pickObjects(objectsOfSet(other.objectSrc), 1).front());
    }
    // Shuffled again, or the things of the theme would fill the first cells.
    std::ranges::shuffle(objects, rng());
    return objects;
}

void ThemeBingoQuiz::setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& objects) const {
    const RealWorldObjectSchema& box = objectWithId("quizchrome_set1_outter_box_bingo");
    // The last gap in each direction is taken off again: a box of 150 by 180 gives (150 + 10) * 4
    // - 10 = 630 by (180 + 10) * 2 - 10 = 370.
    const Size board{(box.w + Gap) * GridCols - Gap, (box.h + Gap) * GridRows - Gap};
    const Rect area(canvas().center() - Point{0, 50} - board.center(), board);
    const GridSchema grid = gridOver(area, GridRows, GridCols);
    const Size fitSize = grid.cellSize - Size{Gap, Gap};
    // Drawn once outside the loop, so that all cards share a colour and it gives no hint.
    const std::string_view color = anyOf(ThemeColors);
    for (std::size_t i = 0; i < objects.size(); ++i) {
        const std::string image =
            PotpourriSprite::createBundleSpriteUri(quizSet->customKey2, "", objects[i]->objectId, color);
        AttributeSpriteSchema* card = quiz->add(createCandidateSprite(image, grid.cells[i], fitSize));
        card->object = objects[i];
        card->isSolution = belongsToTheme(*objects[i]);
    }
}

void ThemeBingoQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    animateBackgroundObjects();
    if (Node* title = findNode("rws224_scene_title")) {
        // The title can sit inside another node, so the point on screen, 90 below the top, is
        // converted to its parent's coordinates.
        title->setPosition(title->parent()->toLocal(onScreen(0.5f, 1) - Point{0, 90}));
    }
}

void ThemeBingoQuiz::animateBackgroundObjects() {
    for (const auto& [selector, pattern, first, count, seconds] : SceneFilms) {
        // A selector that belongs to another scene finds no nodes, so the whole table can be gone
        // through for each scene.
        for (Node* node : findNodes({selector})) node->run(forever(film(pattern, first, first + count - 1, seconds)));
    }
    for (Node* crop : findNodes({"rws224_fruits_fruit_set1_apple", "rws224_vegetables_broccoli",
                                 "rws224_vegetables_carrot", "rws224_vegetables_onion"})) {
        growAnimation(crop);
    }
    // The crab is already playing its film from the loop above, and crosses the screen at the same
    // time.
    for (Node* crab : findNodes({Crab})) crossAgainAndAgain(crab, CrabSpeed, CrabMargin);
    if (Node* sun = findNode("rws224_summer_sun")) sun->run(forever(rotateBy(8, 360)));
    if (quizSet->id == "RealWorldScene_224_vehicles") addCars();
}

void ThemeBingoQuiz::addCars() {
    for (const auto& [body, wheel, lane] : Cars) {
        Sprite* car =
            addPicture(this, body, canvasOrigin + Point{-CarMargin * canvasSize.width, lane * canvasSize.height}, 1);
        car->setScale(0.5f);
        // The wheels are children of the car, so they move and shrink with it; their places are
        // shares of its size.
        for (float x : {0.22f, 0.825f}) addPicture(car, wheel, shareOf(car, x, 0.1f))->run(forever(rotateBy(1, 360)));
        const float speed = anyBetween(600, 1200) / 10;
        // The call runs one to three seconds later, when the loop's variables are gone, so car and
        // speed are captured by value.
        car->run(
            sequence(wait(anyBetween(10, 30) / 10), call([=, this] { crossAgainAndAgain(car, speed, CarMargin); })));
    }
}

// Out at the right edge, and in again from the left.
void ThemeBingoQuiz::crossAgainAndAgain(Node* node, float speed, float marginShare) const {
    // Turns a share of the canvas width into a point beside the node's parent, whichever node that
    // is, and keeps the node's own height. With a margin of 0.2 on a canvas 1000 wide, a car goes
    // from 200 before the left edge to 200 beyond the right.
    auto at = [&](float share) {
        const Point onCanvas{canvasOrigin.x + share * canvasSize.width, 0};
        return Point{node->parent()->toLocal(onCanvas).x, node->position().y};
    };
    glideForever(node, at(-marginShare), at(1 + marginShare), speed);
}

void ThemeBingoQuiz::onSolutionSpriteClicked(Node* card) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(card);
    // After the base class has had its turn, so that anything it may have put on the card goes
    // too, and the bare card is crumpled.
    card->removeChildren();
    playSound("voice_paper_crumbled");
    crumple(card);
}

}  // namespace WhApp::Quiz
