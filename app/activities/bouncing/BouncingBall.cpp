#include "activities/bouncing/BouncingBall.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<BouncingBall> row{"BouncingBall"};

constexpr std::string_view BallPicture = "common/balls/balls_set1/balls_set1_medium/balls_set1_medium_ball_{0}.png";
constexpr int Balls = 51, Costumes = 9;
constexpr Point Chute{250, 300};  // each ball comes a point further right, so that none balances on another
constexpr Material Rubber{.density = 1, .friction = 0.3f, .restitution = 0.8f};
// The room, between the middles of its walls.
constexpr float RoomWidth = 640, RoomHeight = 320, WallThickness = 64, WallLength = 1280;

}  // namespace

void BouncingBall::loadView() {
    showRoom("activities/bouncing/ball_room.png", "bouncing_balls_greeting");
    createRoom();
    every(
        1, "createNewBall", [this] { createNewBall(); }, Balls);
    wantUpdates();
}

void BouncingBall::createRoom() {
    b2Body* room = createBody(world, b2_staticBody);
    const float width = std::min(RoomWidth, visibleSize.width);  // no ball rolls out of sight
    for (float y : {0.f, RoomHeight}) addBox(room, {WallLength, WallThickness}, {}, {0, y});
    for (float x : {0.f, width}) addBox(room, {WallThickness, WallLength}, {}, {x, WallLength / 2});
}

void BouncingBall::createNewBall() {
    const Point at = Chute + Point{float(++ballCount), 0};
    Sprite* ballCostume = addPicture(contentNode, filled(BallPicture, 1 + randomBelow(Costumes)), at, 0, "ball");
    addCircle(createBody(world, b2_dynamicBody, at, ballCostume), ballCostume->boundingBox().width / 2, Rubber);
}

void BouncingBall::update(float seconds) {
    stepWorld(world, seconds);
}

}  // namespace WhApp::ActivityCommon
