/*
 * Runs one stage of a side-scrolling game on a Box2D world. update drives each frame: it steps the
 * world, checks for the arrival, reads the contacts, keeps up the running speed, and then handles
 * collected things and falls. Taps only add an upward impulse, and scanContacts decides when the
 * next jump is allowed. Three falls end the stage with a replay button; an arrival stores the next
 * stage and reloads the page, until the last stage completes the activity.
 */
#include "activities/playtime/KangarooActivityLayerV2.h"

#include "common/Navigator.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/Turns.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings runSettings{.name = "KangarooActivityLayerV2",
                                   .folder = "activities/kangaroo_activity_v2/",
                                   .music = {"activities/kangaroo_activity_v2/background_music.mp3", 0.3f}};
const GameRow<KangarooActivityLayerV2> row{runSettings.name};

constexpr std::string_view LevelKey = "KangarooActivityLayerV2_CurrentGameLevel";
constexpr std::string_view ShapeFile = "box2d/plist/kangaroo.plist";
constexpr std::string_view HopFrames = "kangaroo/animation/frame_{0}.png", Star = "points/yellow_stars/frame_4.png";
constexpr float RunSpeed = 3, Impulse = 10, GroundBelow = 2, RisingSpeed = 1;  // in metres
constexpr float LongestStep = 0.05f;

void reportStage(EventType event, std::string_view context, int index) {
    Instrumentation::getInstance()->logFBAEvent(event, {{"context", filled(context, index)}});
}

}  // namespace

// The stage comes from storage, which is how a reloaded page knows where to go on.
KangarooActivityLayerV2::KangarooActivityLayerV2(const Url& uri)
    : ActivityLayer(runSettings, uri), currentStageIndex(resumeIndex(LevelKey, KangarooStage::stageCount)) {}

void KangarooActivityLayerV2::report(Moment moment) {
    if (moment != Moment::Start) return ActivityLayer::report(moment);
    reportEvent(EventType::ActivityStart);
    recordEvent(EventType::ActivityStart, activityName);
}

void KangarooActivityLayerV2::loadView() {
    if (!shapes().load(ShapeFile)) return giveUp({});  // the log has told
    // Only the first stage starts the count afresh.
    if (currentStageIndex == 0) collectedStarCount = 0;
    stageNode = make<KangarooStage>(currentStageIndex, physicsWorld);
    contentNode->add(stageNode);
    addKangaroo();
    if (!shapes().addFixtures(kangarooBody, "kangaroo")) return giveUp(filled("{0} has no kangaroo", ShapeFile));
    // Comes after the fixtures, because they determine the mass and the mass decides how much
    // speed an impulse gives.
    kangarooBody->ApplyLinearImpulseToCenter({Impulse, 0}, true);
    onTap(contentNode, [this] { jump(); }, {.when = Tap::Pressed, .swallow = false});
    addCromeAndStartPlay();
}

void KangarooActivityLayerV2::addKangaroo() {
    kangaroo = addPicture(stageNode, asset(HopFrames, 1), {}, 2, "kangaroo");
    kangarooBody =
        createBody(physicsWorld, b2_dynamicBody, stageNode->start + shareOf(kangaroo, 0.5f, 0.45f), kangaroo);
    // Without this, a knock against an edge would make her topple over.
    kangarooBody->SetFixedRotation(true);
    stageNode->run(follow(kangaroo, {{}, stageNode->contentSize()}));
}

void KangarooActivityLayerV2::addCromeAndStartPlay() {
    Sprite* box = addPicture(contentNode, asset("life_hearts/box.png"), {}, 2);
    box->setPosition(onScreen(0, 0.7f) + shareOf(box, 0.7f, 1));
    const std::string heart = asset("life_hearts/heart.png");
    // Each heart is a life. With hearts 30 wide they sit at -36, 0 and 36 from the middle of the
    // box, and fall takes them from the right.
    for (float side : {-1.f, 0.f, 1.f}) {
        const Point place = shareOf(box, 0.5f, 0.5f) + Point{side * 1.2f * sizeOf(heart).width, 0};
        lifeHearts.push_back(addPicture(box, heart, place, 2, "heart"));
    }

    Sprite* star = addPicture(contentNode, asset(Star), {}, 2999);
    star->setPosition(onScreen(0.9f, 0.7f) + shareOf(star, -0.5f, 1));
    constexpr float FontSize = 12;
    scoreLabel = WhLabel::createQuizTextLabel(std::to_string(collectedStarCount), FontSize);
    scoreLabel->setColor(Color3::Black);
    // Keeps the label on the screen: 800 wide with the star at 690 and 60 wide, 690 + 120 = 810 is
    // cut to 788.
    scoreLabel->setPosition(std::min(star->position().x + 2 * star->contentSize().width, visibleSize.width - FontSize),
                            star->position().y);
    DomUtils::setSelector(scoreLabel, "scoreLabel");
    contentNode->add(scoreLabel, 3000);

    speak(clip("tap_to_jump"));
    // The world is stepped only in update, so she stands still for this second while the hint is
    // spoken.
    after(1, [this] { wantUpdates(); });
}

// --- running

void KangarooActivityLayerV2::jump() {
    // Allows one jump until scanContacts sees a landing. hasStopped is tested first, so that a tap
    // after the end leaves isJumping alone.
    if (hasStopped || std::exchange(isJumping, true)) return;
    kangarooBody->ApplyLinearImpulseToCenter({0, Impulse}, true);
    playAlone(clip("jump_sound"));
    kangaroo->run(film(asset(HopFrames), {1, 2, 3, 1}, 0.1f));
}

void KangarooActivityLayerV2::update(float seconds) {
    // After a slow frame of 0.2 seconds the world advances by only 0.05. The run slows down for a
    // moment, but no step is long enough to carry her far through a column or over a gap.
    stepWorld(physicsWorld, std::min(seconds, LongestStep));
    const Rect box = kangaroo->boundingBox();
    // She stops short of the baby: with the baby at 1000 and a box 80 wide, at 880. Returning here
    // also means that a fall can't be counted in the same frame.
    if (box.midX() >= stageNode->baby->position().x - 1.5f * box.width) return arrive();

    scanContacts();
    if (!std::exchange(blockedAhead, false)) {
        // An impulse of mass times missing speed restores RunSpeed in one go: at 2.5 with a mass
        // of 2 it is 1, which gives 3. A speed above 3 gives a negative impulse and brakes her.
        // Against a column this is left out, so that she isn't pressed into it.
        const float lacking = RunSpeed - kangarooBody->GetLinearVelocity().x;
        kangarooBody->ApplyLinearImpulseToCenter({kangarooBody->GetMass() * lacking, 0}, true);
    }

    auto isTouched = [box](const Node* node) { return box.intersects(node->boundingBox()); };
    // Removing the node and erasing its pointer go together, so the next frame doesn't test a
    // thing that is gone.
    std::erase_if(stageNode->collectables, [&](Node* thing) {
        if (!isTouched(thing)) return false;
        collect(thing);
        return true;
    });
    // She may also sink past the grass, behind a tall column.
    if (std::ranges::any_of(stageNode->gaps, isTouched) || box.midY() < 0) fall();
}

void KangarooActivityLayerV2::scanContacts() {
    // As she takes off she still touches the ground, which is no landing.
    const bool isRising = kangarooBody->GetLinearVelocity().y > RisingSpeed;
    for (const b2ContactEdge* edge = kangarooBody->GetContactList(); edge; edge = edge->next) {
        // Box2D also lists pairs whose bounding boxes merely overlap, so being in the list is not
        // yet a touch.
        if (!edge->contact->IsTouching()) continue;
        // Compares the origins of the bodies, in metres. If she is 2 wide, a body at (2.5, -1)
        // blocks the way, while one at (2.5, -3) or (0.5, -3) is ground and can end a jump.
        const b2Vec2 way = edge->other->GetPosition() - kangarooBody->GetPosition();
        if (way.y >= -GroundBelow && way.x > kangaroo->contentSize().width / PointsPerMeter) {
            blockedAhead = true;
        } else if (!isRising && std::exchange(isJumping, false)) {
            // Reached once for each landing, as the exchange has just cleared isJumping; it cuts
            // off a hop that is still playing.
            kangaroo->stopActions();
            kangaroo->setTexture(asset(HopFrames, 1));
        }
    }
}

void KangarooActivityLayerV2::collect(Node* thing) {
    if (thing->name() == "star") {
        particalExplosion(thing);
        scoreLabel->setText(std::to_string(++collectedStarCount));
        playAlone(clip("star_collect"));
    } else {
        playAlone(clip(thing->name() == "leaf" ? "leaf_eating" : "flower_collect"));
    }
    thing->remove();
}

void KangarooActivityLayerV2::particalExplosion(Node* star) {
    // The burst hangs on the stage and not on the star, which collect removes right afterwards.
    // One second at a rate of 70 makes about 70 particles.
    ParticleSettings& burst = addBurst(stageNode, star->position(), asset(Star))->settings;
    burst.duration = 1;
    burst.rate = 70;
    burst.startColor = burst.startColorVariance = Color3::Yellow;
    burst.endColor = burst.endColorVariance = Color3::Red;
}

void KangarooActivityLayerV2::fall() {
    playAlone(clip("kangaroo_fall"));
    // There is a heart left here each time, because losing the last one stops the updates, and
    // only update calls fall.
    lifeHearts.back()->remove();
    lifeHearts.pop_back();
    if (!lifeHearts.empty()) return resetAfterFall();
    stopRunning();
    reportStage(EventType::gameFailed, "KangarooActivityLayerV2_stage_{0}_fail", currentStageIndex);
    showReplayButton();
}

void KangarooActivityLayerV2::resetAfterFall() {
    const Point foothold = stageNode->footholdAfter(kangaroo->position().x);
    // Sets her one full height above the foothold, so she drops onto it. Box2D refuses
    // SetTransform during a step, which is why falls are handled after stepWorld.
    kangarooBody->SetTransform(toMeters(foothold + shareOf(kangaroo, 0, 1)), 0);
    // Takes away the speed of the fall; the next updates bring back the running speed.
    kangarooBody->SetLinearVelocity({0, 0});
}

// --- the end

void KangarooActivityLayerV2::arrive() {
    // The updates must end first, or the body would go on moving the sprite against the action
    // below.
    stopRunning();
    const Point ground = Point{kangaroo->position().x, stageNode->start.y} + shareOf(kangaroo, 0, 0.45f);
    kangaroo->run(moveTo(0.4f, ground));  // she may be in the middle of a jump
    after(3, [this] { completeActivity(); });
}

void KangarooActivityLayerV2::stopRunning() {
    hasStopped = true;
    wantUpdates(false);
}

void KangarooActivityLayerV2::completeActivity() {
    // Comes before the test, which relies on the new index: 0 now means that the last stage has
    // just been finished. Otherwise the reloaded page reads the stage stored here.
    incrementLevel();
    if (currentStageIndex == 0)
        ActivityLayer::completeActivity();
    else
        Navigator::reloadCurrentPage();
}

void KangarooActivityLayerV2::incrementLevel() {
    // Reported before the index moves on, so the event names the finished stage. With three stages
    // the index would go 0, 1, 2 and back to 0.
    reportStage(EventType::ActivityComplete, "KangarooActivityLayerV2_stage_{0}_complete", currentStageIndex);
    currentStageIndex = (currentStageIndex + 1) % KangarooStage::stageCount;
    storeIndex(LevelKey, currentStageIndex);
}

}  // namespace WhApp::ActivityCommon
