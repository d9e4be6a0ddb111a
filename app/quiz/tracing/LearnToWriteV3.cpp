/*
 * Runs a tracing round that ends with a monster eating sweets. getData looks up where the sweets
 * belong on the current character, and loadView sets up board, monster and chalks in the scene
 * named by the set. When the character is done, loadCandies puts the sweets on it and
 * playQuizCompleteAnimations sends them to the mouth. That last step relies on monsterShift from
 * addMonster and on the candySprites list from loadCandies.
 */
#include "quiz/tracing/LearnToWriteV3.h"

#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "services/JsonDictionary.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteV3> row("LearnToWriteV3");

const TracingSettings settings{
    .setChoice = TracingSettings::SetChoice::InTurn,
    .ownBanner = false,
    .crayons = {.objectId = "crayon_set3_crayon_{0}", .firstColor = ColorPicker::YELLOW, .markShift = {0, 8}},
};
TracingTurn turn;

// The set's `customKey2` names its scene. In the first one the monster stands nearest to the board.
constexpr std::string_view Classroom = "170", Garden = "198";
constexpr int ChalkCount = 4, CandyKinds = 4, CandyFrames = 5;
constexpr int BoardZ = 1000, ChalkZ = 6000, CandyZ = 32767;
constexpr float BesideHomeButton = 32;  // the least x of the monster's picture

using CandyPositions = std::map<std::string, std::vector<Point>>;  // by the character's id

// Turns the "positions" list into a map by character id. If an id comes twice, emplace keeps the
// first entry and drops the later one.
CandyPositions parseCandyPositions(const JsonDictionary& json) {
    CandyPositions positions;
    for (const JsonDictionary& character : json.getItems("positions")) {
        positions.emplace(character.getItemStringValue("id"), TraceableSprite::parseTrainingDataJson(character));
    }
    return positions;
}

}  // namespace

LearnToWriteV3::LearnToWriteV3() : TracingQuizLayer(settings, turn) {}

AttributeQuizSchema* LearnToWriteV3::getData() {
    openTracingSet();
    const std::string& id = takeNextObject().objectId;
    const std::string file = "json/tracing_data/" + Utilities::getAbsFileName(quizSet->customKey1) + ".json";
    const auto positions = DataController::getInstance()->Request({.localPath = file}, parseCandyPositions);
    if (!positions) log("LearnToWriteV3 plays without " + file);
    // With no file, or no entry for this character, candyPositions stays empty. The round still
    // works then: loadCandies adds nothing and the monster plays its eating film all the same.
    if (positions && positions->contains(id)) candyPositions = positions->at(id);
    return createQuestion(quizSet->id);
}

// The name is appended after filled has run, so a "{0}" inside it survives as the frame number for
// film. For scene 170, "candy_2_frame_{0}" gives
// "common/scenes/scene170/rws170_candy_2_frame_{0}.png".
std::string LearnToWriteV3::scenePicture(std::string_view name) const {
    return filled("common/scenes/scene{0}/rws{1}_", quizSet->customKey2, quizSet->customKey2) + std::string(name) +
           ".png";
}

void LearnToWriteV3::loadView(AttributeQuizSchema*) {
    const std::string picture =
        imageOf(quizSet->customKey2 == Classroom ? "quizchrome_set1_LearnToWriteV3_blackboard"
                                                 : "quizchrome_set1_LearnToWriteV3_blackboard_1");
    // Slightly under the middle: on a canvas 600 high this is 279 above its origin, not 300.
    const Point middle = canvasOrigin + Point{canvasSize.width / 2, 0.93f * canvasSize.height / 2};
    const Size board = addPicture(this, picture, middle, BoardZ)->contentSize();
    addCharacter(middle);

    // A frame a fifth larger than the board, to whose lower corners monster and chalks are fitted.
    // It is centred on the canvas, not on the board's own middle.
    const Size around{1.2f * board.width, 1.2f * board.height};
    const Rect area{canvas().center() - around.center(), around};
    addMonster(area);
    addChalks(area);
}

void LearnToWriteV3::addMonster(Rect area) {
    const std::string waiting = scenePicture("cute_monster_waiting_frame_{0}");
    const Point corner{area.minX() - (quizSet->customKey2 == Garden ? 50.f : 0.f), area.minY()};
    // Pushes the monster right only as far as needed. With the canvas origin at 0, a corner at x =
    // 10 gives a shift of 22, while a corner at 50 gives -18, which max turns into 0.
    monsterShift = {std::max(canvasOrigin.x + BesideHomeButton - corner.x, 0.f), 0};
    const std::string first = filled(waiting, 1);
    monster = addPicture(this, first, corner + monsterShift + sizeOf(first).center(), BoardZ, "game_character_monster");
    monster->run(forever(film(waiting, 1, 2, 0.8f)));
}

void LearnToWriteV3::addChalks(Rect area) {
    const Size chalk = sizeOf(scenePicture("chalk")), shelf = sizeOf(scenePicture("chalk_shelf"));
    // The row ends 15 short of the area's right side. With chalks 20 wide and that side at 900, it
    // runs from 805 to 885.
    const float width = ChalkCount * chalk.width;
    add(createColorBoard({area.maxX() - 15 - width, area.minY(), width, chalk.height}, 1, ChalkCount), ChalkZ);
    addPicture(this, scenePicture("chalk_shelf"), {area.maxX() - shelf.width / 2, area.minY() + shelf.height / 2},
               ChalkZ);
}

void LearnToWriteV3::patternMatchedEvent(TraceableSprite* character) {
    loadCandies(character);
    scoreboardDelay = 1.1f;  // the monster is still munching when the quiz completes
    // The sweets jump after one second and reach the mouth a second later, so completion comes
    // half a second after they land.
    run(sequence(wait(1), call([this] { playQuizCompleteAnimations(); }), wait(1.5f), completion()));
}

void LearnToWriteV3::loadCandies(Node* character) {
    for (Point position : candyPositions) {
        // The upper bound is passed as one past the last kind.
        const int kind = Utilities::getRandomNumberWithinRange(1, CandyKinds + 1);
        const std::string frames = scenePicture("candy_" + std::to_string(kind) + "_frame_{0}");
        Sprite* candy = addPicture(character, filled(frames, 1), position, CandyZ);
        // Starts from nothing, so that the sweet grows while it makes one full turn and ends
        // upright.
        candy->setScale(0);
        candy->run(together(scaleTo(0.5f, 1), rotateBy(0.5f, 360)));
        // The frame pattern is kept with the sprite, because the kind was drawn at random and the
        // film at the mouth must show the same sweet.
        candySprites.push_back({candy, frames});
    }
}

void LearnToWriteV3::playQuizCompleteAnimations() {
    // The sweets are children of the character, so the mouth is given in the character's
    // coordinates. Moving the character or the monster means adjusting these offsets too. Scenes
    // other than the classroom share the second one.
    const Point mouth = monsterShift + (quizSet->customKey2 == Classroom ? Point{-30, 100} : Point{-60, 90});
    for (const auto& [candy, frames] : candySprites) {
        candy->run(sequence(jumpTo(1, mouth, 150, 1), film(frames, 1, CandyFrames, 0.3f)));
    }
    playSound("effect_object_moving");

    const std::string eating = scenePicture("cute_monster_frame_{0}");
    // The waiting film repeats forever and would go on changing the picture under the eating film.
    // The first eating frame then stands for the second in which the sweets are in the air.
    monster->stopActions();
    monster->setTexture(filled(eating, 1));
    monster->run(sequence(wait(1), say("voice_paper_crumbled"), film(eating, 1, 4, 0.1f, 4), film(eating, 1, 1, 0.1f)));
}

}  // namespace WhApp::Quiz
