// The cat's errand: to the yarn counter in one walk, and back with a ball in two.
#include "activities/letter_scenes/YarnActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The {0} is filled with a frame number that starts at 1.
constexpr std::string_view WalkFrames = "cat_walk/cat_walk_{0}.png", SittingFrames = "cat_sitting/cat_sitting_{0}.png";
constexpr int WalkFrameCount = 8, SittingFrameCount = 10;
constexpr float SecondsPerFrame = 0.2f, WholeWaySeconds = 3, HandOverSeconds = 0.7f;
constexpr int CatZ = 100, BallZ = 500;
constexpr const char* Praises[] = {"applause_bravo_1", "applause_terrific_1", "applause_keepgoodwork_1",
                                   "applause_howyoudoit_1", "applause_amazing_1"};

}  // namespace

void YarnActivityLayer::createCat() {
    catSprite = Utilities::createSprite(asset(WalkFrames, 1));
    DomUtils::setSelector(catSprite, "catSp");
    cat = createButton(catSprite, [this] { catTouched(); });
    DomUtils::setSelector(cat, "cat");
    // The cat starts centred on the stand's left edge, so the stand has to be in place before this
    // is called.
    cat->setPosition(stand->boundingBox().minX(), 0.03f * visibleSize.height + cat->contentSize().height / 2);
    sceneNode->add(cat, CatZ);
    catTouchable = true;

    // On a narrow screen it stops early, so that it hides no ball.
    const float sceneWidth = sceneNode->contentSize().width;
    // The 0.1 is the left margin of the ball grid in createYarnCounter; the two have to change
    // together.
    const float firstBall = yarnBoard->boundingBox().minX() + 0.1f * yarnBoard->contentSize().width;
    // Both terms are distances and the shorter one wins: with a scene of 1000 and a screen of 600
    // the first is 640, so a gap of 500 to the balls would decide. It is measured once, from the
    // starting place, and every walk takes a share of it.
    wayToCounter = std::min(1.24f * sceneWidth - visibleSize.width, firstBall - cat->boundingBox().maxX());
}

void YarnActivityLayer::catTouched() {
    // One tap sets off one walk: the flag drops here and further taps are ignored until a later
    // step raises it again.
    if (!std::exchange(catTouchable, false)) return;
    stopNarration();
    switch (errand) {
        case Errand::CatWaitingNearGranny:
            return moveCatToYarnCounter();
        // Reached only with a ball chosen, because arriving at the counter leaves catTouchable
        // false and yarnSelected is what sets it.
        case Errand::CatWaitingNearYarnCounter:
            return moveCatHalfwayBackToGranny();
        case Errand::CatWaitingHalfWayBackToGranny:
            return moveCatBackToGranny();
    }
}

void YarnActivityLayer::moveCatToYarnCounter() {
    // No pending timer here means it has fired and granny is asleep. The test must come before
    // unschedule, which would make it true in either case.
    if (!isScheduled(GrannySleeping)) toggleGrannySleepingAnimation(false);
    unschedule(GrannySleeping);
    walk(1, [this] {
        errand = Errand::CatWaitingNearYarnCounter;
        yarnSelectable = true;
        speak("y_yarn_activity_6");
        letCatRest();
    });
}

void YarnActivityLayer::yarnSelected(div* ball, Color3 color) {
    // One ball for each errand; the next arrival at the counter allows another.
    if (!std::exchange(yarnSelectable, false)) return;
    --partsRemaining;
    selectedYarn = ball;
    yarnColor = color;
    ball->pauseClickProcessing();
    // The ball joins the cat's parent before it is placed, because the position below is in scene
    // coordinates and walk() moves both by the same amount.
    ball->moveOver(sceneNode, BallZ);
    // Centres the ball on the cat's left edge, with its bottom level with the cat's.
    ball->setPosition(cat->position() - cat->contentSize().center() + Point{0, ball->contentSize().height / 2});
    DomUtils::setSelector(ball, "selectedYarn");

    catSprite->setFlippedX(true);
    catTouchable = true;
    // Gets the cat up if it sat down, and starts its ten idle seconds afresh.
    standCatUp();
    letCatRest();
    speak("y_yarn_activity_5");
}

void YarnActivityLayer::moveCatHalfwayBackToGranny() {
    standCatUp();
    letCatRest();
    walk(-0.5f, [this] {
        errand = Errand::CatWaitingHalfWayBackToGranny;
        catTouchable = true;
        speak("y_yarn_activity_5");
    });
}

void YarnActivityLayer::moveCatBackToGranny() {
    standCatUp();
    walk(-0.5f, [this] {
        errand = Errand::CatWaitingNearGranny;
        const Action rise = together(moveBy(HandOverSeconds, onScreen(0, 0.25f)), fadeOut(HandOverSeconds));
        // The pointer is cleared as the ball starts to vanish, or the next walk would try to move
        // a removed node. Its colour lives on in yarnColor.
        std::exchange(selectedYarn, nullptr)->run(sequence(rise, removeSelf()));
        after(HandOverSeconds, [this] { grannyKnittingAnimation(yarnColor); });
        speak(anyOf(Praises));
    });
}

void YarnActivityLayer::walk(float shareOfTheWay, std::function<void()> arrived) {
    const float seconds = std::abs(shareOfTheWay) * WholeWaySeconds;
    const float beyondScreen = sceneNode->contentSize().width - visibleSize.width;
    // The scene slides against the cat's walk. The shares 1, -0.5 and -0.5 add up to 0, so each
    // errand ends with scene and cat where they began.
    sceneNode->run(moveBy(seconds, {-shareOfTheWay * beyondScreen, 0}));

    const Action move = moveBy(seconds, {shareOfTheWay * wayToCounter, 0});
    if (selectedYarn) selectedYarn->run(move);
    cat->run(sequence(move, call(std::move(arrived))));

    // Rounded up to whole cycles of 8 * 0.2 = 1.6 seconds, so the legs never stop early: the 3
    // second walk gets 2 cycles, a 1.5 second half gets 1.
    const auto cycles = std::uint32_t(std::ceil(seconds / (WalkFrameCount * SecondsPerFrame)));
    catSprite->setFlippedX(shareOfTheWay < 0);
    catSprite->run(film(asset(WalkFrames), 1, WalkFrameCount, SecondsPerFrame, cycles));
}

// --- resting

void YarnActivityLayer::letCatRest() {
    once(IdleSeconds, CatSittingIdle, [this] {
        // Centres the sitting picture across the cat and rests its lower edge on the cat's own,
        // whatever the two heights are.
        const Point at{cat->contentSize().width / 2, sizeOf(asset(SittingFrames, 1)).height / 2};
        Sprite* sitting = addPicture(cat, asset(SittingFrames, 1), at, 0, "catSitting");
        loopFilm(sitting, asset(SittingFrames), 1, SittingFrameCount, SecondsPerFrame);
        catSprite->setVisible(false);
        loopSound("y_yarn_activity_cat_purr");
    });
}

void YarnActivityLayer::standCatUp() {
    unschedule(CatSittingIdle);
    Node* sitting = node("catSitting");
    // The cat had not sat down yet; cancelling the timer was enough, and other sounds are left
    // playing.
    if (!sitting) return;
    sitting->remove();
    catSprite->setVisible(true);
    AudioManager::getInstance()->stopAllSoundEffects();
}

}  // namespace WhApp::ActivityCommon
