/*
 * Lets objects glide across a stage and scores how well a tossed ring covers one of them. A
 * repeating timer clears away ringed objects and brings in the next one, while a tap on the ring
 * starts a chain of flight, hit test, fade and then a new ring or the end. A caught object moves
 * from `gliding_` to `ringed_`, and the next toss has to wait until that list is empty and the
 * chain has finished. The ring is two pictures that move alike, so that an object can stand
 * between its halves.
 */
#include "activities/letter_games/RingTossActivityLayer.h"

#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::ActivityCommon {

namespace {

const LetterGameSettings game{
    .page = {.activity = {.name = "RingTossActivityLayer",
                          .folder = "activities/ring_toss_activity/",
                          .usesAssetPack = true,
                          .adId = "WHAdId_RingToss_Top",
                          .reports = Reports::Activity,
                          .pageName = "RingTossActivity",
                          .replay = spinningReplay("StoryApps/Larchpool/chrome/button/button_replay.png")},
             .topBarColor = "DC5B34",
             .replayLimit = 4},
    .instruction = "toss_ring_game_narration",
    .highScoreKey = "RingTossActivityHighScore"};
// Reads `game`, so it has to stay below it: the constants of one source file are initialised from
// top to bottom.
const OwnPageRow<RingTossActivityLayer> row{game.page.activity.name};

enum Z { BehindObjectsZ = 6, ObjectZ = 9, CurtainZ = 10, RingZ = 200 };
constexpr float LaneHeight = 0.47f;  // of the screen's
constexpr float ObjectSpeed = 50, ObjectSeconds = 5, ObjectFadeSeconds = 0.5f;
constexpr float TossSpeed = 250, TossedScale = 0.75f;
constexpr int RingedAbove = 70, FullyRinged = 83, PointsPerPercent = 10;

}  // namespace

RingTossActivityLayer::RingTossActivityLayer(const Url& uri) : LetterGameActivityLayer(game, uri) {}

void RingTossActivityLayer::loadView() {
    const auto* set = RealWorldObjectMetaInfoStore::getInstance()->getSet("ringTossActivityObjects");
    if (!set) return giveUp({});  // the log has told
    if (set->objectList.empty()) return giveUp("json/objectMeta/ringTossActivityObjects.json has no objects");
    objectList_ = set->objectList;

    loadBackGround();
    const std::string board = asset("scoreboard.png");
    addDigitBoard({.selector = "RingTossScoreboard", .picture = board, .textAt = {0.5f, 0.13f}, .digitsOffset = {0, 3}},
                  onScreen(0.5f, 1), {0.5f, 1});
    createAndShowObject();
    // The first object is on its way at once. Each later one sets off half a second after a tick,
    // when the ringed ones have faded.
    every(ObjectSeconds, "reloadObjectEvent", [this] { reloadObject(); });
    onTapAnywhere([this](const Touch& touch) {
        if (DomUtils::isTouchInsideNode(ringBack_, touch)) tossRing();
    });
}

void RingTossActivityLayer::loadBackGround() {
    addPictureInCenter(contentNode, asset("background.png"));
    ringHome_ = {visibleSize.width / 2, sizeOf(asset("ring_back.png")).height / 2};
    ringBack_ = addPicture(contentNode, asset("ring_back.png"), ringHome_, RingZ, "ring_back");
    ringFront_ = addPicture(contentNode, asset("ring_Front.png"), ringHome_, RingZ + 1, "ring_front");
    addPicture(contentNode, asset("left_curtain.png"), onScreen(0, 0), CurtainZ)->setAnchor(0, 0);
    addPicture(contentNode, asset("right_curtain.png"), onScreen(1, 0), CurtainZ)->setAnchor(1, 0);
    addPicture(contentNode, asset("top_curtain.png"), onScreen(0.5f, 1), CurtainZ)->setAnchor(0.5f, 1);
}

void RingTossActivityLayer::createAndShowObject() {
    const RealWorldObjectSchema* kind = anyOf(objectList_);
    const Point from{-0.7f * kind->w, LaneHeight * visibleSize.height};
    Sprite* object = addPicture(contentNode, assetPackRoot + kind->imageUri, from, ObjectZ, "object");
    object->setName(kind->name);
    const Point to{visibleSize.width + object->contentSize().width, from.y};
    // The pointer leaves `gliding_` before the sprite is removed, so the hit test can't meet a
    // dead one. A way of 1000 points takes 1000 / 50 = 20 seconds, so several objects are under
    // way together.
    object->run(sequence(moveTo(from.distanceTo(to) / ObjectSpeed, to),
                         call([this, object] { std::erase(gliding_, object); }), removeSelf()));
    gliding_.push_back(object);
}

void RingTossActivityLayer::reloadObject() {
    // `std::exchange` empties the list at once, so these objects no longer hold up a toss while
    // they fade.
    for (Sprite* object : std::exchange(ringed_, {})) object->run(sequence(fadeOut(ObjectFadeSeconds), removeSelf()));
    once(ObjectFadeSeconds, "createAndShowObject", [this] { createAndShowObject(); });
}

void RingTossActivityLayer::tossRing() {
    if (isTossInProgress_ || !ringed_.empty()) return;
    isTossInProgress_ = true;
    // The ring is paid for when it is thrown; `detectObjectHit()` gives it back for a good catch,
    // so a miss needs no code of its own.
    --ringsRemaining_;
    playSound("effect_ring_throw");

    const Point target{ringHome_.x, LaneHeight * visibleSize.height};
    const float distance = ringHome_.distanceTo(target), seconds = distance / TossSpeed;
    const Action flight = together(jumpTo(seconds, target, 0.4f * distance, 1), scaleTo(seconds, TossedScale));
    ringFront_->run(sequence(flight, fadeOut(1)));
    // Both halves fly alike, but the back one alone carries the calls, so that each toss is tested
    // and ended once.
    ringBack_->run(
        sequence(flight, call([this] { detectObjectHit(); }), fadeOut(1), call([this] { createNewRing(); })));
}

void RingTossActivityLayer::detectObjectHit() {
    // The loop runs over a copy because it erases from `gliding_` on the way.
    for (Sprite* object : std::vector(gliding_)) {
        const float covered = DomUtils::spriteSrcOverlapPercentage(object, ringBack_);
        if (covered <= RingedAbove) continue;
        std::erase(gliding_, object);
        ringed_.push_back(object);
        // This also cancels the removal at the end of the glide. From here on `reloadObject()` has
        // to take the object away.
        object->stopActions();
        const Point middle = object->boundingBox().center();
        // The back half goes below the objects, 6 against 9, while the front half stays at 201:
        // the object now stands inside the ring.
        ringBack_->setZ(BehindObjectsZ);
        for (Sprite* half : {ringBack_, ringFront_}) half->setPosition(middle);

        if (object->name() == "fire" || object->name() == "mine") {
            addBurst(contentNode, middle);
            playSound("effect_wrong");
        } else {
            ++ringsRemaining_;
            showSuccessEffect(object->name());
            // A cover of 75.6 percent is cut to 75 and earns 10 * (75 - 70) = 50 points. From 83
            // percent on it is 130, and 70.5 is a catch that earns 0.
            addPoints(PointsPerPercent * (std::min(int(covered), FullyRinged) - RingedAbove));
        }
    }
}

void RingTossActivityLayer::showSuccessEffect(const std::string& name) {
    // Without an entry for the object, the plain letter is spoken instead of its word.
    const auto* word =
        RealWorldObjectMetaInfoStore::getInstance()->getObject(filled("ringTossActivityObjects_{0}", name));
    play(sequence(say("effect_correct"), wait(0.2f), word ? sayLetter("j", word->audioId) : say("alphabet_j")));
}

void RingTossActivityLayer::createNewRing() {
    // `isTossInProgress_` stays true on this way out, so further taps on the ring toss nothing.
    if (ringsRemaining_ == 0) {
        endVisitClock();
        return callComplete();
    }
    isTossInProgress_ = false;
    // Undoes what the toss and a catch did to the two halves: depth, place, size and opacity.
    ringBack_->setZ(RingZ);
    for (Sprite* half : {ringBack_, ringFront_}) {
        half->setPosition(ringHome_);
        half->setScale(1);
        half->setOpacity(255);
    }
}

// Here even the replay that leaves the game is reported as one.
void RingTossActivityLayer::replayRefused() {
    report(Moment::Replay);
}

}  // namespace WhApp::ActivityCommon
