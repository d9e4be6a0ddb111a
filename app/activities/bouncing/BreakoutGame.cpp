/*
 * Plays a breakout game on a physics world. loadView() builds the room, ball, paddle and blocks,
 * and from then on tick() advances the world and corrects the ball at every step. Box2D does the
 * bouncing, while the code keeps the ball's speed in range, brings it back when it has left the
 * room and removes the blocks it touches. The paddle slides on a rail and follows the finger
 * through a mouse joint that exists only while it is held. The game is complete when blocksLeft
 * falls to zero, and a ball at the bottom costs nothing.
 */
#include "activities/bouncing/BreakoutGame.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<BreakoutGame> row{"BreakoutGame"};

constexpr std::string_view BallPicture = "common/chrome/quiz/flower_small.png";
constexpr std::string_view PaddlePicture = "common/chrome/quiz/level_repr_background_1.png";
constexpr std::string_view BlockPicture = "common/chrome/quiz/ones_bead.png";
constexpr int BallTag = 1, BlockTag = 2, BallZ = 10000, PaddleZ = 9999;

constexpr Point BallStart{96, 96};
constexpr float SlowestBall = 5, FastestBall = 10, Braking = 0.5f;  // metres a second
constexpr float FlattestFlight = 1.5f;  // along each axis; at less than 1 a ball doesn't bounce off a wall

constexpr int Rows = 10, Columns = 10;
constexpr Size BlockGap{20, 2};
constexpr float TopRowBelowTop = 56, PaddleAboveBottom = 5;
constexpr float PullPerKilogram = 1000, PullHertz = 5, PullDampingRatio = 0.7f;

}  // namespace

void BreakoutGame::loadView() {
    showRoom("activities/bouncing/brick_room.png", "bouncing_bricks_greeting");
    groundBody = createBody(world, b2_staticBody);
    // Kept so that breakTouchedBlocks() can tell the bottom from the other edges.
    bottomFixture = addEdges(groundBody, visibleSize);
    createBall();
    createPaddle();
    addBlocks();
    // Set up after the paddle, which grabPaddle() tests. The moved handler uses mouseJoint without
    // a test, since it is called just for a touch that grabPaddle() accepted.
    contentNode->onTouch({.began = [this](const Touch& touch) { return grabPaddle(touch); },
                          .moved = [this](const Touch& touch) { mouseJoint->SetTarget(toMeters(touch.location)); },
                          .ended = [this](const Touch&) { releasePaddle(); },
                          .cancelled = [this](const Touch&) { releasePaddle(); },
                          .swallow = true});
    everyStep("tick", [this](float seconds) { tick(seconds); });
}

void BreakoutGame::createBall() {
    Sprite* ball = addPicture(contentNode, BallPicture, BallStart, BallZ, "ball");
    ball->setTag(BallTag);
    ballBody = createBody(world, b2_dynamicBody, BallStart, ball);
    // Without friction and with full restitution the ball loses next to no speed at a bounce. The
    // equal impulse below sends it off to the upper right.
    addCircle(ballBody, ball->boundingBox().width / 2, {.density = 1, .friction = 0, .restitution = 1});
    ballBody->ApplyLinearImpulseToCenter({10, 10}, true);
}

void BreakoutGame::createPaddle() {
    const Size size = sizeOf(PaddlePicture);
    const Point at{visibleSize.width / 2, size.height / 2 + PaddleAboveBottom};
    paddleBody = createBody(world, b2_dynamicBody, at, addPicture(contentNode, PaddlePicture, at, PaddleZ, "paddle"));
    paddleFixture = addBox(paddleBody, size, {.density = 10, .friction = 0.4f, .restitution = 0.1f});

    b2PrismaticJointDef rail;
    // Box2D lets two joined bodies pass through each other unless their joint allows collisions.
    // The paddle is joined to the body that has the room's edges, so this joint and the mouse
    // joint both need the flag.
    rail.collideConnected = true;
    rail.Initialize(paddleBody, groundBody, paddleBody->GetWorldCenter(), {1, 0});
    // It ends before the home button. The joint measures the ground against the paddle, so leftwards is positive.
    rail.enableLimit = true;
    // On a screen 568 wide with a paddle of 100 and a corner room of 60 the paddle starts at 284.
    // The lower limit of -284 lets its middle go as far as the right edge. The upper limit of 284
    // - 50 - 60 = 174 stops its middle at 110, with its left end at 60.
    rail.lowerTranslation = -toMeters(at).x;
    rail.upperTranslation = toMeters(at - Point{size.width / 2 + CornerButtonRoom, 0}).x;
    world.CreateJoint(&rail);
}

void BreakoutGame::addBlocks() {
    const Size size = sizeOf(BlockPicture);
    // The middle of the top left block. Columns go right and rows go down from here. With blocks
    // of 30 by 20 the next column is 50 further and the next row 22 lower.
    const Point first{size.width / 2 + BlockGap.width, visibleSize.height - TopRowBelowTop};
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            const Point at = first + Point{(size.width + BlockGap.width) * float(column),
                                           -(size.height + BlockGap.height) * float(row)};
            Sprite* block = addPicture(contentNode, BlockPicture, at, 0, "block");
            block->setTag(BlockTag);
            addBox(createBody(world, b2_dynamicBody, at, block), size,
                   {.density = 10, .friction = 0, .restitution = 0.1f});
            ++blocksLeft;
        }
    }
}

// --- the ball

void BreakoutGame::tick(float seconds) {
    // The step comes first, so that the checks see the new speed, place and contacts. Blocks are
    // destroyed outside the step, as Box2D forbids it during one.
    stepWorld(world, seconds);
    holdBallSpeed();
    keepBallInPlay();
    breakTouchedBlocks();
}

void BreakoutGame::holdBallSpeed() {
    const b2Vec2 velocity = ballBody->GetLinearVelocity();
    const float speed = velocity.Length();
    // Above 10 m/s the ball is braked gently by damping, and between 5 and 10 the damping is
    // switched off again.
    if (speed > SlowestBall) return ballBody->SetLinearDamping(speed > FastestBall ? Braking : 0);
    if (std::abs(velocity.x) < 1 || std::abs(velocity.y) < 1) logDetail("haha");
    // Mass times the missing speed, applied along both axes: at 3 m/s the ball gains 2 m/s to the
    // right and 2 m/s upwards.
    const float kick = (SlowestBall - speed) * ballBody->GetMass();
    ballBody->ApplyLinearImpulseToCenter({kick, kick}, true);
}

// Otherwise it could run along a wall for ever, or be squeezed out of the room by the paddle.
void BreakoutGame::keepBallInPlay() {
    const Point at = toPoints(ballBody->GetPosition());
    // Only the place is reset. The ball keeps the velocity that it had.
    if (!Rect({}, visibleSize).contains(at)) return ballBody->SetTransform(toMeters(BallStart), 0);

    b2Vec2 velocity = ballBody->GetLinearVelocity();
    if (velocity.Length() <= SlowestBall) return;  // it is being kicked
    const Point inwards = visibleSize.center() - at;
    // An axis with less than 1 m/s gets 1.5 towards the middle of the room. Right of the middle, a
    // velocity of 0.2, 7 becomes -1.5, 7.
    if (std::abs(velocity.x) < 1) velocity.x = std::copysign(FlattestFlight, inwards.x);
    if (std::abs(velocity.y) < 1) velocity.y = std::copysign(FlattestFlight, inwards.y);
    ballBody->SetLinearVelocity(velocity);
}

void BreakoutGame::breakTouchedBlocks() {
    std::vector<b2Body*> touched;  // destroying one changes the list of contacts
    for (const b2ContactEdge* edge = ballBody->GetContactList(); edge; edge = edge->next) {
        const b2Contact* contact = edge->contact;
        // Box2D lists a contact as soon as the bounding boxes overlap, so a near miss is in the
        // list too.
        if (!contact->IsTouching()) continue;
        if (contact->GetFixtureA() == bottomFixture || contact->GetFixtureB() == bottomFixture)
            logDetail("Ball hit bottom!");
        // The room's body has no picture, hence the null test. Ball and block have one fixture
        // each, so a block is not listed twice and not destroyed twice.
        if (const Node* other = nodeOf(edge->other); other && other->tag() == BlockTag) touched.push_back(edge->other);
    }
    // This also keeps the ending from repeating: with the last block gone nothing is touched any
    // more, and later steps return here.
    if (touched.empty()) return;
    for (b2Body* block : touched) {
        // The picture is reached through the body, so it goes first.
        nodeOf(block)->remove();
        world.DestroyBody(block);
        --blocksLeft;
    }
    if (blocksLeft > 0) return;
    logDetail("Game finished");
    play(applause());
    completeActivity();
}

// --- the paddle

bool BreakoutGame::grabPaddle(const Touch& touch) {
    // A second finger is refused while the first holds the paddle, and so is a touch beside it.
    if (mouseJoint || !paddleFixture->TestPoint(toMeters(touch.location))) return false;
    b2MouseJointDef pull;
    pull.bodyA = groundBody;
    // A mouse joint pulls its bodyB, so the paddle must be this one. The ground is just the fixed
    // partner.
    pull.bodyB = paddleBody;
    pull.collideConnected = true;
    pull.target = toMeters(touch.location);
    pull.maxForce = PullPerKilogram * paddleBody->GetMass();
    // Turns a frequency and a damping ratio into the spring's values for the paddle's mass, so the
    // feel stays the same if its size or density changes.
    b2LinearStiffness(pull.stiffness, pull.damping, PullHertz, PullDampingRatio, groundBody, paddleBody);
    mouseJoint = static_cast<b2MouseJoint*>(world.CreateJoint(&pull));
    // Creating a joint doesn't wake a sleeping body, and a paddle at rest may have fallen asleep.
    paddleBody->SetAwake(true);
    return true;
}

void BreakoutGame::releasePaddle() {
    // Clears the pointer along with the joint, because grabPaddle() takes a null mouseJoint to
    // mean that the paddle is free.
    world.DestroyJoint(std::exchange(mouseJoint, nullptr));
}

}  // namespace WhApp::ActivityCommon
