/*
 * Moves a column of strips down past an animal that stays in its place, which looks as if it
 * walked up the screen. Each tap adds a strip at the top while the supply lasts, lowers all strips
 * by one height and drops the lowest from `paths_`; when that list runs empty, the game is
 * complete. Vehicles are children of their strips, so they come down and disappear with them. A
 * separate timer compares the vehicles with the animal and takes lives, using a vehicle's name to
 * remember that it has hit.
 */
#include "activities/letter_games/RoadCrossingActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const LetterGameSettings game{
    .page = {.activity = {.name = "RoadCrossingActivityLayer",
                          .folder = "activities/road_crossing_activity/",
                          .adId = "WHAdId_RoadCrossing_Top",
                          .reports = Reports::Activity,
                          .pageName = "RoadCrossingActivity",
                          .startEvent = "RoadCrossingActivityStart",
                          .replay = spinningReplay("activities/road_crossing_activity/button_replay.png")},
             .topBarColor = "A9EEFE"},
    .replayShift = {0, 0.5f}};
const OwnPageRow<RoadCrossingActivityLayer> row{game.page.activity.name};

enum Z { RainbowZ = 1, PathZ = 2, ScoreboardZ = 5000, CharacterZ = 10000, VehicleZ = 50000 };

constexpr Hearts hearts{.picture = "activities/helicopter_activity/chrome/heart.png",
                        .maxHearts = 7,
                        .lives = 5,
                        .selector = "lives_{0}",
                        .foot = 0.9f};

// Kinds are the numbers in the block pictures' names, from 1 to 5. `PlainPaths` has those that get
// no vehicle.
constexpr int PathKinds = 5, Road = 3, Railway = 5;
constexpr int PlainPaths[] = {1, 2, 4};
constexpr int PathsPerRoad = 4;
constexpr int LeftwardCars[] = {2, 3, 4}, RightwardCars[] = {1, 5, 6};
constexpr float StepSeconds = 0.5f, LingerSeconds = 1, CheckSeconds = 0.4f;
constexpr float HitOverlap = 10;
constexpr int PointsPerStep = 10;

}  // namespace

RoadCrossingActivityLayer::RoadCrossingActivityLayer(const Url& uri) : LetterGameActivityLayer(game, uri) {}

// --- the view

void RoadCrossingActivityLayer::loadView() {
    pathHeight_ = sizeOf(asset("block1.png")).height;
    // Without a height the loop in `loadBackGround()` would never reach the top of the screen.
    if (pathHeight_ <= 0) return giveUp(asset("block1.png") + " is missing");
    showCharacter();
    loadBackGround();
    addChromeElements();
    every(CheckSeconds, "roadCrossingKey", [this] { updateTick(); });
    onTapAnywhere([this](const Touch&) { moveCharacter(); });
}

void RoadCrossingActivityLayer::loadBackGround() {
    addPictureInCenter(contentNode, asset("rainbow_background.png"), RainbowZ);
    // Starts half a strip below the screen, so that the first strip touches its lower edge. With
    // strips of 100 and a screen of 320 the middles are at 50, 150, 250 and 350, the last being a
    // reserve above the edge.
    topPathY_ = -pathHeight_ / 2;
    while (topPathY_ <= visibleSize.height) addPath(topPathY_ += pathHeight_);
}

void RoadCrossingActivityLayer::addPath(float y) {
    // The countdown starts at 3 and is then set to 4, so strips 3, 7, 11 and so on are bound to be
    // roads. The draw below can make others roads as well, without touching the countdown.
    const bool isRoadDue = --roadCountdown_ == 0;
    if (isRoadDue) roadCountdown_ = PathsPerRoad;
    int kind = isRoadDue ? Road : 1 + randomBelow(PathKinds);
    if (y < pathHeight_) kind = anyOf(PlainPaths);  // where the animal stands while the task is told
    Sprite* path = addPicture(contentNode, asset("block{0}.png", kind), {visibleSize.width / 2, y}, PathZ, "path");
    path->setScaleY(1 + 1 / pathHeight_);  // so that rounding never opens a gap
    paths_.push_back(path);
    if (kind == Railway) addVehicle(path, asset("train.png"), false);
    if (kind == Road) {
        const bool drivesLeft = randomBelow(2) != 0;
        addVehicle(path, asset("vehicle_{0}.png", anyOf(drivesLeft ? LeftwardCars : RightwardCars)), drivesLeft);
    }
}

void RoadCrossingActivityLayer::addVehicle(Sprite* path, const std::string& picture, bool drivesLeft) {
    // Places are within the strip, a whole vehicle's width beyond either end, so that the jump
    // back to the start happens outside it.
    const Point clear{sizeOf(picture).width, 0};
    Point from = shareOf(path, 0, 0.5f) - clear, to = shareOf(path, 1, 0.5f) + clear;
    if (drivesLeft) std::swap(from, to);
    // Runs after each crossing and clears the "hit" mark that `updateTick()` sets, so the vehicle
    // can do harm again on its next pass.
    const Action resetVehicle = callWithNode([](Node* node) { node->setName("new"); });
    Sprite* vehicle = addPicture(path, picture, from, VehicleZ, "vehicle");
    // Drawn once for each vehicle, which therefore keeps its pace: 45 gives 4.5 seconds for every
    // crossing.
    const float crossingSeconds = float(Utilities::getRandomNumberWithinRange(30, 60)) / 10;
    vehicle->run(forever(sequence(moveTo(crossingSeconds, to), place(from), resetVehicle)));
}

void RoadCrossingActivityLayer::showCharacter() {
    const bool isRabbit = randomBelow(2) == 0;
    const std::string name = isRabbit ? "rabbit" : "reindeer", picture = asset("{0}.png", name);
    constexpr float Scale = 0.7f, ReindeerScale = 0.525f;
    const Point at{visibleSize.width / 2, 0.6f * Scale * sizeOf(picture).height};
    character_ = addPicture(contentNode, picture, at, CharacterZ, "character");
    // `stopPlaying()` builds the key of the closing word from this name.
    character_->setName(name);
    character_->setScale(isRabbit ? Scale : ReindeerScale);
    play(say(isRabbit ? "rabbit_game_narration" : "rabbit_game_2_narration"));
    if (!isRabbit) return;
    const std::string frames = asset("rabbit_animation/rabbit_animation_{0}.png");
    // Plays the frames forwards and then backwards, so that the loop has no jump in it.
    character_->run(forever(sequence(film(frames, 0, 6, 0.15f), film(frames, 6, 0, 0.15f))));
}

void RoadCrossingActivityLayer::addChromeElements() {
    addHearts(hearts);
    const Size size = sizeOf(asset("scoreboard.png"));
    const Point inset{0.8f * size.width, Utilities::getNavButtonsYOffset() + 1.8f * size.height};
    Sprite* board =
        addPicture(contentNode, asset("scoreboard.png"), onScreen(1, 1) - inset, ScoreboardZ, "roadCrossingScoreboard");
    addPointsBox(board, 0.2f, 17, "ffffff");
}

// --- crossing

// The animal stays, and the paths come down. The steps of quick taps add up.
void RoadCrossingActivityLayer::moveCharacter() {
    addPoints(PointsPerStep);
    // The new strip has to be there before the query below, so that it moves down with the rest
    // and comes to rest at `topPathY_`, which therefore stays as it is.
    if (pathsLeft_-- > 0) addPath(topPathY_ + pathHeight_);
    // The query also finds strips that have left `paths_` but are still on show, so they keep
    // sliding with the others.
    for (Node* path : DomUtils::querySelectorAll(contentNode, "path"))
        path->run(moveBy(StepSeconds, {0, -pathHeight_}));
    if (paths_.empty()) return;
    // The strip leaves the list now but the screen 1.5 seconds later, when it has slid away from
    // under the animal. With 4 strips at the start and 20 to add, the 24th tap empties the list.
    paths_.front()->run(sequence(wait(StepSeconds + LingerSeconds), removeSelf()));
    paths_.pop_front();
    if (paths_.empty()) after(StepSeconds + LingerSeconds, [this] { callComplete(); });
}

void RoadCrossingActivityLayer::updateTick() {
    for (Node* vehicle : DomUtils::querySelectorAll(contentNode, "vehicle")) {
        // `isComplete()` is asked again for each vehicle, because `loseLife()` may end the game in
        // the middle of the loop.
        if (isComplete() || vehicle->name() == "hit" ||
            DomUtils::spriteSrcOverlapPercentage(character_, vehicle) <= HitOverlap)
            continue;
        // Checks come every 0.4 seconds and one pass can span several of them; the mark keeps it
        // from costing more than one life.
        vehicle->setName("hit");
        playSound("negative_ding_2");
        character_->run(blinkAfterHit());
        loseLife();
    }
}

// --- the end, the same for both outcomes

void RoadCrossingActivityLayer::stopPlaying() {
    // Ends a blink as well as the animation. A blink may be cut off while the animal is hidden,
    // hence the full opacity.
    character_->stopActions();
    character_->setOpacity(255);
    play(sequence(wait(0.7f), sayLetter("r", filled("animal_{0}", character_->name()))));
    addShower(contentNode, hearts.picture, {.size = 20});
}

}  // namespace WhApp::ActivityCommon
