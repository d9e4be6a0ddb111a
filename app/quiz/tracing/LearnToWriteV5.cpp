/*
 * Offers the same tracing round in two layouts, a board or a laughing monster, and can swap them
 * while the quiz is open. onBackgroundToggle does the swap: it clears the old layout, builds the
 * new one and moves the character and the crayons. boardSprite and monsterSprite tell the other
 * methods which layout is up, and at most one of them is set. Touches on the character start and
 * stop the laughter through monsterAnimating.
 */
#include "quiz/tracing/LearnToWriteV5.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/ToggleButton.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteV5> row("LearnToWriteV5");

const TracingSettings settings{
    .setChoice = TracingSettings::SetChoice::InTurn,
    .crayons = {.objectId = "crayon_set8_crayon_{0}"},
    .reports = {.walk = TracingSettings::Reports::Walk::InFull, .context = "LearnToWriteV5_{0}"},
};
TracingTurn turn;
Color4 currentColor = Color3::Red;  // what the doll on the board showed last

constexpr std::string_view tracingBoardImage = "common/layouts/tracing/layout_set_1/board.png";
constexpr std::string_view monsterToggleOnImage = "common/chrome/toggle_buttons/monster/monster_on.png";
constexpr std::string_view monsterToggleOffImage = "common/chrome/toggle_buttons/monster/monster_off.png";
constexpr std::string_view monsterFrames = "common/animation/monster_laugh/monster_laugh_{0}.png";
constexpr std::string_view colorCandidateImage = "common/layouts/crayon/set_1/color_candidate.png";
constexpr std::string_view dollImage = "common/layouts/crayon/set_1/doll.png";
constexpr std::string_view monsterEnabledKey = "tracing_monster_enabled";
constexpr std::string_view dummyDollCrayonSelector = "DummyDollCrayon";
constexpr std::string_view MonsterOnlySet = "shape_2";
// Laughing runs over frames 0 to 49 and calming over 47 to 59, so the two share three frames.
constexpr int LastLaughingFrame = 49, FirstCalmingFrame = 47, LastFrame = 59;
constexpr int BoardZ = 500, ToggleZ = 502, MonsterZ = 800, CrayonZ = 5000;

}  // namespace

LearnToWriteV5::LearnToWriteV5() : TracingQuizLayer(settings, turn) {}

AttributeQuizSchema* LearnToWriteV5::getData() {
    openTracingSet();
    // The returned object is not needed here, since the question is made from the set's id.
    takeNextObject();
    return createQuestion(quizSet->id, "shape");
}

void LearnToWriteV5::loadView(AttributeQuizSchema*) {
    // The character and the crayons must exist before the layout is chosen, because
    // onBackgroundToggle places both. The empty position is only a start value that it overwrites.
    traceableSprite = addCharacter({});
    addDollCrayons();
    if (quizSet->id == MonsterOnlySet)
        onBackgroundToggle(true);
    else
        addBackgroundToggleButton();
    on(TraceableSprite::touchStartEvent, [this](void*) { startMonsterAnimation(); });
    on(TraceableSprite::touchEndEvent, [this](void*) { stopMonsterAnimation(); });
    // Lists all 60 frames, 0 to 59, whether or not the monster is ever shown.
    for (int frame = 0; frame <= LastFrame; ++frame) texturesToPurge.push_back(filled(monsterFrames, frame));
}

// --- the two layouts

Rect LearnToWriteV5::crayonBlock() const {
    const Size doll = sizeOf(dollImage);
    // Split two by two, this gives each doll a cell 1.5 dolls wide and 1.2 dolls high.
    return {onScreen(Utilities::isAspect4by3() ? 0.66f : 0.62f, 0.1f), {3 * doll.width, 2.4f * doll.height}};
}

void LearnToWriteV5::addDollCrayons() {
    quizSchema->colorBoard = crayonsIn(crayonBlock(), 2, 2);
    Node* dolls = ColorPicker::getInstance()->getDollsCrayonSet(quizSchema->colorBoard);
    add(dolls, CrayonZ);
    // currentColor outlives the layer, so a new round begins with the colour last seen on the
    // board, and with red the first time.
    ColorPicker::getInstance()->setColor(currentColor);
    watchCrayons(dolls);
}

void LearnToWriteV5::addBackgroundToggleButton() {
    // On this path loadView itself puts up neither board nor monster; they come from this
    // callback.
    const auto switched = [this](bool isOn) { onBackgroundToggle(isOn); };
    Node* toggle = ToggleButtonV2::create(monsterToggleOnImage, monsterToggleOffImage, switched,
                                          AppManager::userSettings()->getBoolKey(monsterEnabledKey));
    // Leaves 50 free above the switch: on a canvas 600 high, a switch 40 high is centred at 530
    // and reaches up to 550.
    toggle->setPosition(canvasSize.width - 26, canvasSize.height - toggle->contentSize().height / 2 - 50);
    add(toggle, ToggleZ);
}

void LearnToWriteV5::onBackgroundToggle(bool withMonster) {
    AppManager::userSettings()->setKey(monsterEnabledKey, withMonster ? "true" : "false");
    // Whatever the last layout left behind goes, and null entries are skipped. The sample doll
    // goes too, since its place depends on the board and createUpdateDummyDollCrayon positions it
    // only when it makes a new one.
    for (Node* node : std::initializer_list<Node*>{boardSprite, monsterSprite, findNode(dummyDollCrayonSelector)}) {
        if (node) node->remove();
    }
    // The removed sprites must not be reached again, and the other methods test these pointers to
    // learn the layout.
    boardSprite = monsterSprite = nullptr;
    monsterAnimating = false;
    if (withMonster) {
        monsterSprite = addPicture(this, filled(monsterFrames, 0), canvas().center() - Point{0, 25}, MonsterZ,
                                   "monster_base_sprite");
        monsterSprite->setScale(1.3f);
        traceableSprite->setPosition(canvasOrigin + Point{0.44f * canvasSize.width, 0.34f * canvasSize.height});
    } else {
        boardSprite =
            addPicture(this, tracingBoardImage, {canvas().midX(), sizeOf(tracingBoardImage).height / 2 + 4}, BoardZ);
        traceableSprite->setPosition(boardSprite->position() - Point{50, 0});
    }
    traceableSprite->setColor(withMonster ? Color3::White : Color3::Gray);
    // Has to follow the choice above, because it does nothing until boardSprite is set.
    createUpdateDummyDollCrayon();
    repositionCrayons();
}

// Beside the monster they stand in a row that ends before the next button. On 4:3 that would cross the character.
void LearnToWriteV5::repositionCrayons() {
    const Size doll = sizeOf(dollImage);
    const Point start = onScreen(0.6f, 0);
    // The shorter of two widths wins. With dolls 60 wide the row wants 336, but if it starts at
    // 600, the canvas ends at 1000 and the corner button needs 100, it gets 300.
    const Rect row{start, {std::min(5.6f * doll.width, canvas().maxX() - CornerButtonRoom - start.x), doll.height}};
    const bool isRow = monsterSprite && !Utilities::isAspect4by3();
    const GridSchema grid = isRow ? gridOver(row, 1, 4) : gridOver(crayonBlock(), 2, 2);
    // Both grids have four cells, one for each doll. With more crayons than cells, place would run
    // past the end.
    auto place = grid.cells.begin();
    // The cells are in screen coordinates, while the crayons' positions count from the middle of
    // the screen.
    for (Node* crayon : crayons()) crayon->setPosition(*place++ - onScreen(0.5f, 0.5f));
}

void LearnToWriteV5::createUpdateDummyDollCrayon() {
    // Beside the monster there is no sample doll and currentColor keeps its old value. A colour
    // picked there is taken over once the board is back.
    if (!boardSprite) return;
    currentColor = ColorPicker::getInstance()->getColor().rgb();
    Node* doll = findNode(dummyDollCrayonSelector);
    if (!doll) {
        // The board's upper right corner. A board of 600 by 300 centred at (400, 200) has it at
        // (700, 350), which puts the sample doll at (645, 290).
        const Point corner = boardSprite->position() + boardSprite->contentSize().center();
        doll = addPicture(this, colorCandidateImage, corner - Point{55, 60}, Topmost, dummyDollCrayonSelector);
        addPicture(doll, dollImage, {})->setAnchor(0, 0);
    }
    doll->setColor(currentColor.rgb());
}

// --- tickling

void LearnToWriteV5::startMonsterAnimation() {
    // The order of the tests matters: without a monster the flag stays false. With one, exchange
    // sets it and returns the old value, so a second touch does not restart a running laugh.
    if (!monsterSprite || std::exchange(monsterAnimating, true)) return;
    monsterSprite->stopActions();
    monsterSprite->run(forever(sequence(film(monsterFrames, 0, LastLaughingFrame, 0.1f), wait(0.3f))));
    AudioManager::getInstance()->playBackgroundMusicFromId("effect_monster_laughing", 1);
}

// Whoever has begun to write goes on in silence, with or without the monster.
void LearnToWriteV5::stopMonsterAnimation() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    // The flag is true only after a start with a monster on screen, and a change of layout clears
    // it, so monsterSprite can be used below without a test of its own.
    if (!std::exchange(monsterAnimating, false)) return;
    monsterSprite->stopActions();
    monsterSprite->run(film(monsterFrames, FirstCalmingFrame, LastFrame, 0.1f));
}

void LearnToWriteV5::patternMatchedEvent(TraceableSprite*) {
    stopMonsterAnimation();  // the finger may still be down, and its lifting is no longer heard
    run(sequence(wait(0.3f), callQuizProcessingComplete()));
}

}  // namespace WhApp::Quiz
