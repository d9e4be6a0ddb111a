/*
 * Plays a game of nine holes in four stages, each on a page of its own. loadView sets up the
 * holes, a timer that brings out mice, the hammers and the scoreboard; after that the timer and
 * the taps both work on mice_. A mouse's node name is its state and goes from inactive to active,
 * perhaps to hit, and back to inactive when it is down again. Twenty hits end a stage; until the
 * last, the next one is a reload of the page, with the stage number handed over in nextStageLevel.
 */
#include "activities/letter_games/WhackMouseActivityLayer.h"

#include "common/EndsWithApp.h"

namespace WhApp::ActivityCommon {

namespace {

const LetterGameSettings game{
    .page = {.activity = {.name = "WhackMouseActivityLayer",
                          .folder = "activities/whack_mouse_activity/",
                          .adId = "WHAdId_WhackMouse_Top",
                          .reports = Reports::Activity,
                          .startEvent = "WhackMouseActivityStart",
                          .replay = spinningReplay("activities/whack_mouse_activity/button_replay.png")},
             .topBarColor = "transparent",
             .topBarZ = 50000,
             .suggestionPage = "WhackMouseActivityLayer"},
    .instruction = "caption_whack_a_mouse",
    .replayShift = {0, 0.5f}};
const OwnPageRow<WhackMouseActivityLayer> row{game.page.activity.name};

constexpr std::string_view asset_mouse_format = "animation/mouse/mouse1_{0}.png";
constexpr std::string_view asset_mouse_hit_format = "animation/mouse_hit/mouse_hit_{0}.png";
constexpr std::string_view schedulerCheckKey = "show_mouse";
constexpr std::string_view Inactive = "inactive", Active = "active", Hit = "hit";

enum Z { HoleBackZ = 5, MouseZ = 10, HoleFrontZ = 50, HammerZ = 500, ScoreboardZ = 5000 };
constexpr int UpFrame = 0, DownFrame = 7;
constexpr int Holes = 9, MiceAtFirst = 3, hammerCount = 7, WhacksPerStage = 20, LastStage = 4;
constexpr float MouseSeconds = 1.2f, StageChangeSeconds = 2.5f;

int& nextStageLevel = endsWithApp(1);  // handed to the page of the next stage

}  // namespace

// Taking the number puts 1 back, so a page that is opened afresh begins at the first stage.
WhackMouseActivityLayer::WhackMouseActivityLayer(const Url& uri)
    : LetterGameActivityLayer(game, uri), stageLevel_(std::exchange(nextStageLevel, 1)) {}

void WhackMouseActivityLayer::loadView() {
    addPictureInCenter(contentNode, asset("background.png"));
    createMouseOptions();
    every(MouseSeconds, schedulerCheckKey, [this] { showMouse(randomBelow(Holes)); });
    for (int index : Utilities::getNRandomNumbersV1(MiceAtFirst, 0, Holes)) showMouse(index);

    const std::string hammer = asset("hammer.png");
    addHearts({.picture = hammer,
               .maxHearts = hammerCount,
               .lives = hammerCount,
               .scale = 0.4f,
               .pitch = sizeOf(hammer).width / 2,
               .selector = "hammerSet_{0}",
               .foot = 0.9f});

    Sprite* board = addPictureInCenter(contentNode, asset("scoreboard.png"), ScoreboardZ, "basketballScoreboard");
    board->setAnchor(0.5f, 0);
    addPointsBox(board, 0.45f, 25, "ffffff");
}

void WhackMouseActivityLayer::createMouseOptions() {
    const Rect field{onScreen(0.025f, 0.02f), {0.95f * visibleSize.width, 0.42f * visibleSize.height}};
    const GridSchema mouseGrid = LayoutHelper::getLocationsInGrid(field, LayoutGrid::RowStaggered, 3, 3);
    for (Point hole : mouseGrid.cells) {
        addPicture(contentNode, asset("mouse_hole_back.png"), hole, HoleBackZ);
        addPicture(contentNode, asset("mouse_hole_front.png"), hole, HoleFrontZ);
        Sprite* mouse = addPicture(contentNode, asset(asset_mouse_format, DownFrame), hole, MouseZ,
                                   filled("mouse_{0}", mice_.size()));
        mouse->setAnchor(0.5f, 0);
        mouse->setName(Inactive);
        // The tap stays on while the mouse is down: that is how a tap on an empty hole is noticed.
        onTap(mouse, [this, mouse] { hitMouse(mouse); }, {.when = Tap::ReleasedAnywhere});
        mice_.push_back(mouse);
    }
}

void WhackMouseActivityLayer::showMouse(int index) {
    Sprite* mouse = mice_[std::size_t(index)];
    // A mouse that is out or hit is left alone, so a tick of the timer may bring none.
    if (mouse->name() != Inactive) return;
    mouse->setName(Active);
    // The wait shrinks from 3 seconds in stage 1 to none in stage 4, where a mouse goes down as
    // soon as it is up.
    mouse->run(sequence(film(asset(asset_mouse_format), DownFrame, UpFrame, 0.1f), wait(float(LastStage - stageLevel_)),
                        hideMouse(mouse)));
}

Action WhackMouseActivityLayer::hideMouse(Sprite* mouse) const {
    // The state changes only after the film, so a mouse on its way down can still be hit.
    return sequence(film(asset(asset_mouse_format), UpFrame, DownFrame, 0.05f),
                    call([mouse] { mouse->setName(Inactive); }));
}

void WhackMouseActivityLayer::hitMouse(Sprite* mouse) {
    if (isComplete() || mouse->name() == Hit) return;
    if (mouse->name() == Inactive) {
        if (currentScore >= WhacksPerStage) return;  // a stage that is won stays won
        playSound("negative_ding_2");
        return loseLife();
    }
    const Rect box = mouse->boundingBox();
    showHammerAnimation({box.maxX(), box.maxY()});
    playSound("mouse_hammer_hit_sound");
    mouse->setName(Hit);
    // Drops the rest of showMouse's sequence, which would make the mouse inactive in the middle of
    // the hit.
    mouse->stopActions();
    mouse->run(sequence(film(asset(asset_mouse_hit_format), 0, 7, 0.1f), hideMouse(mouse)));
    addPoints(1);
    playSound(filled("number_{0}", currentScore));
    // Mice that are still out can be hit while the next stage is on its way. The test is for
    // equality, so a 21st point doesn't start the change again.
    if (currentScore == WhacksPerStage) stageLevel_ == LastStage ? callComplete() : loadNextStage();
}

void WhackMouseActivityLayer::showHammerAnimation(Point at) {
    Sprite* hammer = addPicture(contentNode, asset("hammer.png"), at, HammerZ);
    hammer->setRotation(30);
    hammer->run(sequence(rotateBy(0.1f, -30), rotateBy(0.5f, 30), wait(0.15f), removeSelf()));
}

void WhackMouseActivityLayer::loadNextStage() {
    // Raised before the reload, since replayActivity hands on whatever stands here.
    ++stageLevel_;
    showCompleteEffect();
    play(timeline({{0, applause()}, {StageChangeSeconds, [this] { replayActivity(); }}}));
}

void WhackMouseActivityLayer::stopPlaying() {
    play(sequence(wait(0.7f), sayLetter("m", "animal_mouse")));
    showCompleteEffect();
}

void WhackMouseActivityLayer::showCompleteEffect() {
    unschedule(schedulerCheckKey);
    addShower(contentNode, asset("carrot_out.png"), {.size = 20});
}

void WhackMouseActivityLayer::replayActivity() {
    // A replay that doesn't come from loadNextStage hands on the same number and repeats the
    // stage.
    nextStageLevel = stageLevel_;
    LetterGameActivityLayer::replayActivity();
}

}  // namespace WhApp::ActivityCommon
