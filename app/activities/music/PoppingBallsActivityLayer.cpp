/*
 * Lets balls pop up from six holes for half a minute, to be tapped back down, and then celebrates
 * with balloons. A timer calls popABall, which raises a sunk ball picked at random; the ball goes
 * down through ballMoveDown, either when tapped or by itself. The state of a ball is kept in its
 * node's name, which popABall and ballTouched check before they act. The balloons rise again and
 * again through rise and resetBalloon.
 */
#include "activities/music/PoppingBallsActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings poppingSettings{.name = "PoppingBallsActivityLayer",
                                       .adId = "WHAdId_PoppingBallsActivity_Top",
                                       .interstitialAdId = "WHAdId_Activities_Interstitial"};
const GameRow<PoppingBallsActivityLayer> row{poppingSettings.name};

constexpr std::string_view asset_background = "activities/popping_balls/background_2280x1080.png",
                           asset_clock = "activities/popping_balls/clock_center.png",
                           asset_hole = "activities/popping_balls/hole.png",
                           asset_ball_frame_format = "activities/popping_balls/ball_up/ball_u_{0}.png";
constexpr std::string_view schedulerCheckKey = "show_ball";

// A ball rises for ten frames, one second in all, and then waits SecondsUp, so it can be tapped
// for about five seconds. New ones are tried every 1.2 seconds, so several can be up together.
constexpr float SecondsBetweenBalls = 1.2f, SecondsUp = 4, SecondsPerFrame = 0.1f, GameSeconds = 30;
constexpr int SunkFrame = 0, UpFrame = 9;
constexpr int HoleZ = 1, BallZ = 100, BalloonZ = 5000;
constexpr int Balloons = 6;

// A ball's name tells its state.
constexpr std::string_view Sunk = "processed", Up = "new";

constexpr std::string_view ballColors[] = {"A700FF", "0073FF", "FFD900", "FF5B00", "FF0000",
                                           "E600BB", "FF0055", "00FF08", "FFFFFF"};

}  // namespace

PoppingBallsActivityLayer::PoppingBallsActivityLayer(const Url& uri) : ActivityLayer(poppingSettings, uri) {}

void PoppingBallsActivityLayer::loadView() {
    newScreen(asset_background);
    // The second row is wider and lies lower on the screen than the first.
    createHoleAndBallSprites(1.675f, 0.425f);
    createHoleAndBallSprites(2.55f, 0.25f);
    addPicture(contentNode, asset_clock, onScreen(0.5f, 0.8f), HoleZ);
    playSound("caption_popping_balls");

    every(SecondsBetweenBalls, schedulerCheckKey, [this] { popABall(); });
    once(GameSeconds, "PoppingBallsActivityFinish", [this] { completeActivity(); });
}

// A row of three: half its width counts in holes, its height is a share of the screen's.
void PoppingBallsActivityLayer::createHoleAndBallSprites(float halfWidth, float height) {
    const Size hole = sizeOf(asset_hole);
    // Centred on the screen: with a hole 200 wide, a half width of 1.675 starts the area 335 left
    // of the middle and makes it 670 wide.
    const Rect area{visibleSize.width / 2 - halfWidth * hole.width, height * visibleSize.height,
                    2 * halfWidth * hole.width, hole.height};
    for (Point center : LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, 3).cells) {
        // Counts on across both calls, so the first row holds 1 to 3 and the second 4 to 6.
        const std::size_t number = balls_.size() + 1;
        addPicture(contentNode, asset_hole, center, HoleZ, filled("hole_{0}", number));
        Sprite* ball = addPicture(contentNode, filled(asset_ball_frame_format, SunkFrame),
                                  center + Point{0, 0.65f * hole.height}, BallZ, filled("ball_{0}", number));
        ball->setName(Sunk);
        onTap(ball, [this, ball] { ballTouched(ball); }, {.when = Tap::ReleasedAnywhere});
        balls_.push_back(ball);
    }
}

// --- playing

void PoppingBallsActivityLayer::popABall() {
    Sprite* ball = anyOf(balls_);
    // If the ball picked is already up, this turn passes without a new one.
    if (ball->name() != Sunk) return;
    ball->stopActions();  // it may still be sinking
    ball->setColor(Utilities::parseHexColor(anyOf(ballColors)));
    // Marked as up before the film starts, so a ball can already be tapped while it is rising.
    ball->setName(Up);
    ball->run(sequence(film(asset_ball_frame_format, SunkFrame, UpFrame, SecondsPerFrame), wait(SecondsUp),
                       call([this, ball] { ballMoveDown(ball); })));
}

void PoppingBallsActivityLayer::ballTouched(Sprite* ball) {
    if (isComplete() || ball->name() == Sunk) return;
    // Also cancels the wait and the call at the end of the ball's sequence, which would otherwise
    // make it sink a second time.
    ball->stopActions();
    playSound("effect_metallic_boing");
    ballMoveDown(ball);
}

void PoppingBallsActivityLayer::ballMoveDown(Sprite* ball) {
    // Marked as sunk as soon as it starts down: further taps are ignored, and popABall may raise
    // it again before it has reached the bottom.
    ball->setName(Sunk);
    // From the higher frame to the lower, so the same pictures run backwards. It begins at UpFrame
    // even if the ball was tapped halfway up.
    ball->run(film(asset_ball_frame_format, UpFrame, SunkFrame, SecondsPerFrame));
}

// --- celebrating

// There is no button: after the balloons it begins anew by itself.
void PoppingBallsActivityLayer::showReplayButton() {
    // No new balls come during the celebration; those still up go down by their own sequences.
    unschedule(schedulerCheckKey);
    const auto balloons = [this] { addBalloonsToScreen(); };
    const auto replay = [this] { replayActivity(); };
    play(script({{0, applause()}, {1, balloons}, {7, applause()}, {2.5f, replay}}));
}

void PoppingBallsActivityLayer::addBalloonsToScreen() {
    for (int i = 1; i <= Balloons; ++i) {
        Sprite* balloon = addPicture(contentNode, "common/chrome/quiz/balloon.png",
                                     onScreen(float(i) / (Balloons + 1), 0), BalloonZ, filled("balloon_{0}", i));
        balloon->setColor(Utilities::parseHexColor(anyOf(ballColors)));
        onTap(balloon, [this, balloon] { balloonTouched(balloon); }, {.when = Tap::ReleasedAnywhere});
        // Whole seconds, with the fraction dropped: 80 / 10 gives 8 and 80 / 15 gives 5. Later
        // rounds start from 100 in resetBalloon and are mostly slower, from 7 to 12 seconds.
        rise(balloon, 80 / Utilities::getRandomNumberWithinRange(10, 15));
    }
}

void PoppingBallsActivityLayer::balloonTouched(Sprite* balloon) {
    playSound("effect_balloon_pop_1");
    // Ends the climb together with the call after it, so that only the new one started by
    // resetBalloon moves the balloon.
    balloon->stopActions();
    resetBalloon(balloon);
}

void PoppingBallsActivityLayer::resetBalloon(Sprite* balloon) {
    rise(balloon, 100 / Utilities::getRandomNumberWithinRange(8, 13));
}

// Up from below the screen, each time from another depth.
void PoppingBallsActivityLayer::rise(Sprite* balloon, int seconds) {
    const float height = visibleSize.height, x = balloon->position().x;
    // On a screen 1000 high it starts between 200 and 240 below the bottom edge and climbs to
    // 1300, out of sight at both ends. There it is sent up again, without a limit on the rounds.
    balloon->setPosition(x, -(0.2f * height + anyBetween(0, 40)));
    balloon->run(
        sequence(moveTo(float(seconds), {x, 1.3f * height}), call([this, balloon] { resetBalloon(balloon); })));
}

void PoppingBallsActivityLayer::report(Moment moment) {
    if (moment == Moment::Start) recordEvent(EventType::ActivityStart, "PoppingBallsActivityStart");
    if (moment == Moment::Complete) recordEvent(EventType::ActivityComplete, "PoppingBallsActivityComplete");
    if (moment == Moment::Replay) recordEvent(EventType::ActivityStart, "PoppingBallsActivityReplay");
}

}  // namespace WhApp::ActivityCommon
