/*
 * Lets the child score by missing the kitten, while the hearts count its saves. `loadView` builds
 * the pitch first, since the patrol and the ball both take their places from `goalCentre_`. From
 * then on play goes round: `createBall` allows one kick, `shootBall` uses it up, `detectCollision`
 * judges it at the end of the flight, and after a short wait the field is cleared for the next
 * ball. The round stops when `loseLife` takes the last heart, and `showReplayButton` then leads on
 * to the next match.
 */
#include "activities/letter_games/KittenPlayActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The number of replays is the index here, and the length also serves as `replayLimit`, so the two
// stay in step when an entry is added. The walk covers 200 points: 2 seconds mean 100 points a
// second, 1 second means 200.
constexpr float PatrolDurations[] = {2, 2, 1.5f, 1};  // seconds from post to post, by match

const LetterGameSettings game{.page = {.activity = {.name = "KittenPlayActivityLayer",
                                                    .folder = "activities/kitten_play_activity/",
                                                    .usesAssetPack = true,
                                                    .adId = "WHAdId_KittenActivity_Top",
                                                    .reports = Reports::Activity,
                                                    .pageName = "KittenPlayActivity"},
                                       .topBarColor = "C8DBE1",
                                       .replayLimit = std::size(PatrolDurations)},
                              .instruction = "kitten_game_narration"};
const OwnPageRow<KittenPlayActivityLayer> row{game.page.activity.name};

constexpr std::string_view WalkingLeft = "animation/left/left_move_{0}.png";
constexpr std::string_view WalkingRight = "animation/right/right_move_{0}.png";
constexpr Hearts hearts{.picture = "activities/helicopter_activity/chrome/heart.png",
                        .maxHearts = 5,
                        .lives = 5,
                        .fadeOutSeconds = 0,
                        .isFromLeft = true};
// In flight the ball is drawn over the kitten, 101 against 100. A goal drops it to 99, behind the
// kitten's double.
enum Z { BallInGoalZ = 99, KittenZ, BallZ, ShowerZ = 200 };
constexpr Point PatrolReach{100, 0};
constexpr float KickSeconds = 0.8f, KickBackSeconds = 0.5f, ReactionSeconds = 1.2f, SavingOverlap = 1;

}  // namespace

KittenPlayActivityLayer::KittenPlayActivityLayer(const Url& uri) : LetterGameActivityLayer(game, uri) {}

void KittenPlayActivityLayer::loadView() {
    addPictureInCenter(contentNode, asset("background.png"), 1, "bg");
    addPitch();
    animateKitten();
    // The corner is the upper one, so a height of one heart sets the row on the screen's bottom
    // edge.
    addHearts(hearts, {CornerButtonRoom, sizeOf(hearts.picture).height});
    createBall();

    Sprite* board = addPicture(mainContainer_, "common/chrome/quiz/basketball_scoreboard.png", {});
    const Point half = board->contentSize().center();
    board->setPosition(visibleSize.width - half.x, half.y - 25);
    board->setScale(0.6f);
    addPointsBox(board, 0.58f, 36, "ffffff");
    onTapAnywhere([this](const Touch&) { shootBall(); });
}

// Each picture hangs below the one before, and is then lifted into its place.
void KittenPlayActivityLayer::addPitch() {
    mainContainer_ = div::create(visibleSize);
    mainContainer_->setPosition(visibleSize.center());
    contentNode->add(mainContainer_, 2);
    auto stack = [this](const std::string& picture, float lift) {
        Sprite* part = Utilities::createSprite(picture);
        mainContainer_->addChildToTop(part);
        displace(part, {0, lift});
        return part;
    };
    stack(asset("clouds.png"), -5);
    stack(asset("trees.png"), 20);
    stack(asset("goal_boundary.png"), -4);
    stack(asset("goal_post.png"), 140);
    kitten_ = stack(asset(WalkingLeft, 0), 235);
    kitten_->setZ(KittenZ);
    DomUtils::setSelector(kitten_, "kitten");
    // Read only after the lift, because the patrol, the kick and the ball's start all refer to
    // this point.
    goalCentre_ = kitten_->position();
}

void KittenPlayActivityLayer::animateKitten() {
    const float patrolDuration = PatrolDurations[counters().replays];
    auto walk = [&](Point to, std::string_view frames) {
        return together(moveTo(patrolDuration, to), film(asset(frames), 0, 10, patrolDuration / 10));
    };
    const Point leftPoint = goalCentre_ - PatrolReach, rightPoint = goalCentre_ + PatrolReach;
    // The first second only brings the kitten from the middle to the left post. The endless part
    // starts and ends at that post, so it repeats without a jump.
    kitten_->run(sequence(moveTo(1, leftPoint),
                          forever(sequence(walk(rightPoint, WalkingRight), walk(leftPoint, WalkingLeft)))));
}

void KittenPlayActivityLayer::createBall() {
    const Point ballHome{goalCentre_.x, sizeOf(asset("football.png")).height / 2 + 10};
    ball_ = addPicture(mainContainer_, asset("football.png"), ballHome, BallZ, "ball");
    // Ends the pause that `detectCollision` set, so the kitten walks on only when a new ball lies
    // ready.
    kitten_->resumeActions();
    kickable_ = true;
}

void KittenPlayActivityLayer::shootBall() {
    // Takes the kick and bars further ones in one step. Taps do nothing while the ball flies or
    // the kitten reacts, until `createBall` sets the flag again.
    if (!std::exchange(kickable_, false)) return;
    playSound("effect_ball_kick");
    const Action flight =
        together(moveTo(KickSeconds, goalCentre_), scaleTo(KickSeconds, 0.75f), rotateBy(KickSeconds, 360));
    // The test comes after the flight, so what counts is where the kitten is 0.8 seconds after the
    // tap.
    ball_->run(sequence(flight, call([this] { detectCollision(); })));
}

// A double shows the kitten's mood, so that its walk can go on where it was paused.
void KittenPlayActivityLayer::detectCollision() {
    kitten_->pauseActions();
    kitten_->setVisible(false);
    Sprite* reaction = addPicture(mainContainer_, asset(WalkingLeft, 0), kitten_->position(), KittenZ);
    // The hidden kitten still stands where it was paused, so the overlap is measured against it
    // and not against its double.
    if (DomUtils::spriteSrcOverlapPercentage(kitten_, ball_) >= SavingOverlap) {
        loseLife();
        reaction->run(together(film(asset("animation/happy/happy_cat_{0}.png"), 0, 11, 0.1f), say("effect_cat_happy")));
        ball_->run(together(moveTo(KickBackSeconds, goalCentre_ - Point{0, 300}), scaleTo(KickBackSeconds, 1),
                            say("effect_ball_kick")));
    } else {
        addPoints(1);
        reaction->run(together(film(asset("animation/sad/sad_kitten_{0}.png"), 0, 9, 0.1f), say("effect_cat_sad")));
        ball_->setZ(BallInGoalZ);
    }
    // `loseLife` may have ended the match by now. The double and the ball are cleared away all the
    // same, but no new ball comes.
    after(ReactionSeconds, [this, reaction] {
        reaction->remove();
        kitten_->setVisible(true);
        ball_->remove();
        if (!isComplete()) createBall();
    });
}

// The kitten shows its joy first. The next match begins by itself.
void KittenPlayActivityLayer::showReplayButton() {
    // Waits as long as `detectCollision` does before it clears the field, so the last reaction is
    // seen to its end.
    after(ReactionSeconds, [this] {
        addShower(contentNode, asset("football_p.png"), {.z = ShowerZ});
        play(timeline({{0.7f, sayLetter("k", "animal_kitten")}, {4.1f, [this] { replayActivity(); }}}));
    });
}

}  // namespace WhApp::ActivityCommon
