#include "activities/music/PoppingBallsActivityLayer.h"

#include "activities/framework/ActivityFactory.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "kit/Script.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivityRow row{"PoppingBallsActivityLayer", withOperationType<PoppingBallsActivityLayer>};

constexpr float SecondsBetweenBalls = 1.2f, SecondsUp = 4, SecondsPerFrame = 0.1f, GameSeconds = 30;
constexpr int HoleZ = 1, BallZ = 100, BalloonZ = 5000;
constexpr int Balloons = 6;

// A ball's name tells its state.
constexpr std::string_view Sunk = "processed", Up = "new";

constexpr std::string_view ballColors[] = {"A700FF", "0073FF", "FFD900", "FF5B00", "FF0000",
                                           "E600BB", "FF0055", "00FF08", "FFFFFF"};

Frames ballFrames(bool rising) {
    constexpr int last = 9;
    return Utilities::numberedFrames(PoppingBallsActivityLayer::asset_ball_frame_format, rising ? 0 : last,
                                     rising ? last : 0);
}

void logGame(EventType event, const char* name) {
    Instrumentation::getInstance()->logEventWithName(event, name);
}

}  // namespace

PoppingBallsActivityLayer* PoppingBallsActivityLayer::create(std::string_view) {
    return make<PoppingBallsActivityLayer>();
}

PoppingBallsActivityLayer::PoppingBallsActivityLayer() {
    setAdId("WHAdId_PoppingBallsActivity_Top");
    setInterstitialAdId("WHAdId_Activities_Interstitial");
    setActivityName("PoppingBallsActivityLayer");
    logGame(EventType::ActivityStart, "PoppingBallsActivityStart");
}

void PoppingBallsActivityLayer::onEnter() {
    if (balls_.empty()) loadView();
    ActivityBaseLayer::onEnter();
}

void PoppingBallsActivityLayer::loadView() {
    Size screen = Utilities::getVisibleSize();
    Sprite* background = Utilities::createSprite(asset_background);
    background->setPosition(screen.center());
    add(background);

    Size hole = Utilities::getSpriteDimensions(asset_hole);
    auto addRow = [&](float halfWidth, float height) {
        Rect area{screen.width / 2 - halfWidth * hole.width, height * screen.height, 2 * halfWidth * hole.width,
                  hole.height};
        createHoleAndBallSprites(LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, 3).cells);
    };
    addRow(1.675f, 0.425f);
    addRow(2.55f, 0.25f);

    Sprite* clock = Utilities::createSprite(asset_clock);
    clock->setPosition(screen.width / 2, 0.8f * screen.height);
    add(clock, HoleZ);

    every(SecondsBetweenBalls, schedulerCheckKey, [this] { popABall(); });
    once(GameSeconds, "PoppingBallsActivityFinish", [this] { completeActivity(); });
}

void PoppingBallsActivityLayer::createHoleAndBallSprites(const std::vector<Point>& centers) {
    for (Point center : centers) {
        std::string number = Utilities::itos(int(balls_.size()) + 1);
        Sprite* hole = Utilities::createSprite(asset_hole);
        hole->setPosition(center);
        DomUtils::setSelector(hole, "hole_" + number);
        add(hole, HoleZ);

        auto* ball = TouchableSprite::create([this](TouchableSprite* ball, Press) { ballTouched(ball); }, true,
                                             SpriteTouchEffect::Normal);
        ball->setTexture(ballFrames(true).front().path);
        ball->setName(Sunk);
        ball->setPosition(center + Point{0, 0.65f * hole->contentSize().height});
        DomUtils::setSelector(ball, "ball_" + number);
        add(ball, BallZ);
        balls_.push_back(ball);
    }
}

// --- playing

void PoppingBallsActivityLayer::popABall() {
    Sprite* ball = anyOf(balls_);
    if (ball->name() != Sunk) return;
    ball->setColor(Utilities::parseHexColor(anyOf(ballColors)));
    ball->setName(Up);
    ball->run(sequence(animate(ballFrames(true), SecondsPerFrame), wait(SecondsUp),
                       call([this, ball] { ballMoveDown(ball); })));
}

void PoppingBallsActivityLayer::ballTouched(Sprite* ball) {
    if (isActivityComplete_ || ball->name() == Sunk) return;
    ball->stopActions();
    playAudioFromId("effect_metallic_boing");
    ballMoveDown(ball);
}

void PoppingBallsActivityLayer::ballMoveDown(Sprite* ball) {
    ball->setName(Sunk);  // it may pop again while it still sinks
    ball->run(animate(ballFrames(false), SecondsPerFrame));
}

// --- celebrating

void PoppingBallsActivityLayer::completeActivity() {
    isActivityComplete_ = true;
    unschedule(schedulerCheckKey);
    logGame(EventType::ActivityComplete, "PoppingBallsActivityComplete");
    run(sequence(applause(), wait(1), call([this] { addBalloonsToScreen(); }), wait(7), applause(), wait(2.5f),
                 call([this] { replayActivity(); })));
}

void PoppingBallsActivityLayer::addBalloonsToScreen() {
    for (int i = 1; i <= Balloons; ++i) {
        auto* balloon = TouchableSprite::create([this](TouchableSprite* balloon, Press) { balloonTouched(balloon); },
                                                true, SpriteTouchEffect::Normal);
        balloon->setTexture("common/chrome/quiz/balloon.png");
        balloon->setColor(Utilities::parseHexColor(anyOf(ballColors)));
        balloon->setPosition(Utilities::getVisibleSize().width * float(i) / (Balloons + 1), 0);
        DomUtils::setSelector(balloon, "balloon_" + Utilities::itos(i));
        add(balloon, BalloonZ);
        rise(balloon, 80 / Utilities::getRandomNumberWithinRange(10, 15));
    }
}

void PoppingBallsActivityLayer::balloonTouched(Sprite* balloon) {
    playAudioFromId("effect_balloon_pop_1");
    balloon->stopActions();
    resetBalloon(balloon);
}

void PoppingBallsActivityLayer::resetBalloon(Sprite* balloon) {
    rise(balloon, 100 / Utilities::getRandomNumberWithinRange(8, 13));
}

// Up from below the screen, each time from another depth.
void PoppingBallsActivityLayer::rise(Sprite* balloon, int seconds) {
    const float height = Utilities::getVisibleSize().height, x = balloon->position().x;
    balloon->setPosition(x, -(0.2f * height + float(Utilities::getRandomNumberWithinRange(0, 40))));
    balloon->run(
        sequence(moveTo(float(seconds), {x, 1.3f * height}), call([this, balloon] { resetBalloon(balloon); })));
}

void PoppingBallsActivityLayer::replayActivity() {
    logGame(EventType::ActivityStart, "PoppingBallsActivityReplay");
    Navigator::reloadCurrentPage();
}

}  // namespace WhApp::ActivityCommon
