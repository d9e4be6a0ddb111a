/*
 * Adds gears and an animated blob to the shared board quiz. loadView builds the scene from back to
 * front and hooks the blob to the touch events of the character. Every change of the blob's mood
 * goes through monsterDoes, which drops the running film, plays an optional transition once and
 * then loops the new film. Finishing the character makes the blob jump and leaves the rest to the
 * base class.
 */
#include "quiz/tracing/LearnToWriteV6.h"

#include "common/Utilities.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteV6> row("LearnToWriteV6");
TracingTurn turn;

constexpr std::string_view SetsWithBoard[] = {"capital_alphabets", "small_alphabets", "numbers", "shapes"};
constexpr int CrayonCount = 6;
constexpr int BoardZ = 500, BoardTopZ = 505, MonsterZ = 800;

constexpr std::string_view IdleFront =
    "common/animation/blob_character/character_idle_front/character_idle_front{0}.png";
constexpr std::string_view IdleSide = "common/animation/blob_character/character_idle_side/character_idle_side_{0}.png";
constexpr std::string_view Jump = "common/animation/blob_character/character_jump/character_jump_{0}.png";
constexpr std::string_view Turn = "common/animation/blob_character/character_turn/character_turn_{0}.png";
constexpr int LastFrame = 23, LastTurnFrame = 5;
constexpr float FrameSeconds = 0.04f;

// 24 frames of 0.04 seconds, so one pass takes 0.96 seconds.
Action whole(std::string_view frames) {
    return film(frames, 0, LastFrame, FrameSeconds);
}

void createGearChrome(Node* board, const std::string& picture, Point position) {
    // Degrees in one second, from 150 up to about 250. Speed and direction are drawn for each
    // gear, so the four do not turn in step.
    const float speed = float(150 + Utilities::getRandomNumberWithinRange(0, 100));
    const bool isClockwise = Utilities::getRandomNumberWithinRange(0, 2) == 0;
    Sprite* gear = addPicture(board, picture, position, BoardZ);
    gear->setScale(0.75f);
    gear->run(forever(rotateBy(1, isClockwise ? speed : -speed)));
}

}  // namespace

const TracingSettings LearnToWriteV6::settings = boardSettings("crayon_set5_crayon_{0}", -90, true);

LearnToWriteV6::LearnToWriteV6() : TracingBoardQuiz(settings, turn) {}

void LearnToWriteV6::loadView(AttributeQuizSchema*) {
    addSetButtons(0, sizeOf(setButtonFace("capital_alphabets", true)), setButtonFace);
    // Other sets get neither board nor gears, but the character and the blob are added all the
    // same.
    if (std::ranges::count(SetsWithBoard, quizSet->id) > 0) createBackgroundObjectsAndChromes();
    addCharacterOnBoard(20, "json/objectMeta/tracing_interacting_objects_set2.json");
    addCrayons(CrayonCount, 0.82f, 0.48f);
    putStripesOnCrayons();
    addMonster();
}

void LearnToWriteV6::createBackgroundObjectsAndChromes() {
    const float scale = Utilities::isAspect4by3() ? 0.8f : Utilities::isAspect19by9() ? 0.9f : 0.95f;
    Sprite* board = addPicture(this, imageOf("quizchrome_set1_board_bottom"), boardPosition(), BoardZ);
    board->setScale(scale);
    // Must share the position and scale of the lower part, or the two pieces no longer line up.
    addPicture(this, "common/chrome/quiz/board_top_2.png", boardPosition(), BoardTopZ)->setScale(scale);

    const std::string picture = imageOf("quizchrome_set1_gear");
    const Size size = board->contentSize(), gear = sizeOf(picture);
    // The gears are children of the board, so their places are measured on the unscaled board and
    // shrink with it. On a board 600 wide with gears 100 wide, the centres lie at 565 and 15.
    // Drawn at 0.75, a gear reaches 37.5 to each side and so sticks out past both edges.
    for (float x : {size.width - 0.35f * gear.width, 0.15f * gear.width}) {
        for (float y : {size.height - 0.35f * gear.height, 0.35f * gear.height})
            createGearChrome(board, picture, {x, y});
    }
}

// On 4:3 it stands lower, or the crayons would hide it.
void LearnToWriteV6::addMonster() {
    // Loads 72 frames here and 6 more for the turn, so that the first touch does not have to wait
    // for pictures.
    for (std::string_view frames : {IdleFront, IdleSide, Jump}) preloadFilm(frames, 0, LastFrame);
    preloadFilm(Turn, 0, LastTurnFrame);
    const Point share = Utilities::isAspect4by3() ? Point{0.8f, 0.19f} : Point{0.85f, 0.4f};
    monsterSprite =
        addPicture(this, filled(IdleFront, 0), {share.x * canvasSize.width, share.y * canvasSize.height}, MonsterZ);
    // With an empty first action the loop begins at once.
    monsterDoes({}, whole(IdleFront));
    on(TraceableSprite::touchStartEvent,
       [this](void*) { monsterDoes(film(Turn, 0, LastTurnFrame, FrameSeconds), whole(IdleSide)); });
    // The same turn is played from its last frame to its first, which brings the blob back to face
    // the front.
    on(TraceableSprite::touchEndEvent,
       [this](void*) { monsterDoes(film(Turn, LastTurnFrame, 0, FrameSeconds), whole(IdleFront)); });
}

void LearnToWriteV6::monsterDoes(Action first, Action overAndOver) {
    // A looping film never ends by itself, so without this the old one would compete with the new.
    monsterSprite->stopActions();
    monsterSprite->run(sequence(std::move(first), forever(std::move(overAndOver))));
}

void LearnToWriteV6::patternMatchedEvent(TraceableSprite* character) {
    monsterDoes({}, whole(Jump));
    TracingBoardQuiz::patternMatchedEvent(character);
}

}  // namespace WhApp::Quiz
