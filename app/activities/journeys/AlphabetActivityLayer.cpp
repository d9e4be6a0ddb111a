/*
 * Builds the screens of the alphabet flight and plays their timed scripts. The base class lays out
 * the land and makes the big letter's sprites, and letterSequence plays the peeks and the burst
 * for whichever letter it gets. The V2 screen stops there; the V3 screen goes on to a game with
 * four small letters, using the same sequence for each one found. Screens don't call the manager:
 * they send events, and it answers by moving the bee or loading the next screen, which calls
 * slideAway on this one.
 */
#include "activities/journeys/AlphabetActivityLayer.h"

#include "controls/ui/LayoutHelper.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* Common = "activities/alphabet_activity/common/";
constexpr const char* Tiny = "activities/alphabet_activity/v3/tiny/";
constexpr float HeaderHeight = 50;
constexpr int BehindCloudZ = 2, CloudZ = 3;

void move(Node* node, Point way) {
    displace(node, way);
}

// Lets a script that runs on the layer start an action on another node. The call is over at once,
// so the script doesn't wait for that action; pauses have to be written into the script.
Action runOn(Node* node, Action action) {
    return call([node, action] { node->run(action); });
}

// Two pictures of this size make a layer; `half` is 0 or 1.
Point middleOfHalf(Size picture, int half) {
    // With a picture 1000 wide, half 0 is centred at x 500 and half 1 at 1500.
    return {(float(half) + 0.5f) * picture.width, Utilities::getWinCenter().y};
}

void reportGame(EventType event) {
    Instrumentation::getInstance()->logFBAEvent(
        event, {{"pageName", "AlphabetCloudActivity"}, {"context", "Alphabet_activity_skip"}});
}

// Letters that are found together don't speak one after the other.
Action speakIfQuiet(const std::string& sound) {
    // Asks when the step is reached, not when the script is built. A sound that finds another one
    // playing is dropped, not queued.
    return call([sound] {
        if (!isSpeaking()) speak(sound);
    });
}

}  // namespace

Node* createAlphabetTransitionLayer() {
    const std::string clouds = std::string(Common) + "transition_fg.png";
    const Size size = sizeOf(clouds);
    Node* layer = Node::create();
    layer->setContentSize(2 * size.width, size.height);
    addPicture(layer, clouds, middleOfHalf(size, 1));
    return layer;
}

// --- the land and the big letter

AlphabetActivityLayer::AlphabetActivityLayer(AVLV2ScreenSchema shown) : screen(std::move(shown)) {
    // The parameter has been moved from, so the body has to read the member.
    const Size size = sizeOf(screen.bgUri);
    setContentSize(2 * size.width, size.height);
    addPicture(this, screen.bgUri, middleOfHalf(size, 0));
    addPicture(this, screen.tbgUri, middleOfHalf(size, 1));
    addPicture(this, std::string(Common) + "transition_bg.png", middleOfHalf(size, 1));
}

Size AlphabetActivityLayer::footerSize() const {
    const Size visible = Utilities::getVisibleSize();
    return {visible.width, visible.height - HeaderHeight};
}

bool AlphabetActivityLayer::loadCloudAndAlphabet() {
    // Without a letter nothing is made and the pointers in big stay null, so the constructors
    // return before using them. Such a V3 screen never starts its game or asks for the next
    // screen; the manager's clock moves it on.
    if (screen.alphabetUri.empty()) return false;
    big = {.alphabetSprite = Utilities::createSprite(screen.alphabetUri),
           .cloud = Utilities::createSprite(std::string(Common) + "cloud.png"),
           .objectSprite = Utilities::createSprite(screen.alphabetObjectUri)};
    big.objectSprite->setScale(0);
    for (Sprite* hidden : {big.objectSprite, big.alphabetSprite}) hidden->setZ(BehindCloudZ);
    big.cloud->setZ(CloudZ);
    return true;
}

Action AlphabetActivityLayer::letterSequence(const AlphabetGameObjectSchema& letter, const CloudKind& kind) {
    // Both moves are relative, so each must be over before the next begins. The duck takes 0.4 s
    // of the 0.5 s before the jump, and the jump's 0.5 s fit into the wait that follows each peek.
    const Action peek =
        script({{0, runOn(letter.alphabetSprite, thereAndBack(moveBy(0.2f, {0, -kind.push})))},
                {0, runOn(letter.cloud, interlude(std::string(kind.folder) + "cloud_jump/frame_{0}.png", 1, 3, 0.2f))},
                {0.5f, runOn(letter.alphabetSprite, thereAndBack(moveBy(0.25f, {0, kind.jump})))},
                {0, speakIfQuiet(screen.phonicId)}});
    // The film, the vanishing and the growing are only started here. What holds the script up is
    // untilSaid: the word comes after the letter's sound has ended.
    const Action burst =
        together(runOn(letter.cloud, film(std::string(kind.folder) + "cloud_burst/frame_{0}.png", 1, 5, 0.2f)),
                 runOn(letter.alphabetSprite, kind.vanish), runOn(letter.objectSprite, scaleTo(0.5f, 1)),
                 sequence(untilSaid(), speakIfQuiet(screen.audioId)));
    return sequence(repeat(3, sequence(peek, wait(0.5f))), wait(0.5f), burst);
}

Action AlphabetActivityLayer::bigLetterSequence() {
    // The big letter leaves its parent at the burst, so big.alphabetSprite must not be used after
    // that.
    return letterSequence(big, {.folder = Common, .push = 30, .jump = 50, .vanish = removeSelf()});
}

void AlphabetActivityLayer::slideAway() {
    stopActions();
}

AlphabetActivityLayerV2::AlphabetActivityLayerV2(const AVLV2ScreenSchema& shown) : AlphabetActivityLayer(shown) {
    if (!loadCloudAndAlphabet()) return;
    const Size visible = Utilities::getVisibleSize();
    div* group = div::create({visible.width / 2, visible.height / 2});
    group->addChildInCenter(big.objectSprite);
    move(big.objectSprite, {-20, -60});
    group->addChildToBottom(big.cloud);
    group->addChildToBottom(big.alphabetSprite);
    move(big.alphabetSprite, {-20, -190});
    group->setPosition(0.75f * visible.width, footerSize().height / 2 - 20);
    group->setScale(0.8f);
    add(group);
    run(script({{9, bigLetterSequence()}}));
}

AlphabetActivityLayerV3::AlphabetActivityLayerV3(const AVLV2ScreenSchema& shown) : AlphabetActivityLayer(shown) {
    if (!loadCloudAndAlphabet()) return;
    div* group = div::create(big.cloud->contentSize());
    group->addChildToBottom(big.objectSprite);
    group->addChildInCenter(big.cloud);
    group->addChildInCenter(big.alphabetSprite);
    for (Sprite* hidden : {big.objectSprite, big.alphabetSprite}) move(hidden, {-20, 20});
    group->setPosition(0.75f * footerSize().width - 60, footerSize().height / 2 + 30);
    group->setScale(0.7f);
    add(group);
    run(script({{12, bigLetterSequence()}, {5, [this] { prepareForCloudActivity(); }}}));
}

// --- finding the letter

void AlphabetActivityLayerV3::prepareForCloudActivity() {
    big.objectSprite->run(scaleTo(0.5f, 0));
    events().send(MoveBeeToCenterEvent);
    loadAlphabetGame();
}

void AlphabetActivityLayerV3::loadAlphabetGame() {
    reportGame(EventType::ActivityStart);
    // The loop below takes one cell for each group, so the grid has to have at least as many cells
    // as there are groups.
    const GridSchema grid = LayoutHelper::getLocationsInGrid(Rect(Point{}, footerSize()), LayoutGrid::Regular, 2, 2);
    for (int i = 0; i < int(groups.size()); ++i) addCloudGroup(i, grid.cells[i]);
    showSkipButton();
    run(script({{1.5f, speakIfQuiet(filled("aa_v3_find_the_letter_{0}", screen.alphabet))},
                {4, speakIfQuiet("aa_v3_drag_the_clouds")}}));
}

// Capitals lie in the lower row. Each column flies in from its own side.
void AlphabetActivityLayerV3::addCloudGroup(int index, Point place) {
    auto picture = [](const std::string& name) { return Utilities::createSprite(Tiny + name); };
    const char* letterCase = index < 2 ? "uppercase" : "lowercase";
    // The drag callbacks below keep this reference. It stays valid because the groups live in an
    // array of the layer, which never moves them.
    AlphabetGameObjectSchema& group = groups[index];
    group = {.alphabetSprite = picture(filled("letters/{0}/{1}_{2}.png", letterCase, screen.alphabet, index + 1)),
             .cloud = picture("cloud.png"),
             .objectSprite = picture(filled("objects/{0}.png", screen.alphabet))};
    div* box = div::create(group.cloud->contentSize());
    box->addChildInCenter(group.alphabetSprite);
    move(group.alphabetSprite, {-8, 8});
    box->addChildInCenter(group.cloud);
    box->addChildToBottom(group.objectSprite);
    move(group.objectSprite, {-8, 10});
    group.objectSprite->setScale(0);
    for (const Point offset : {Point{-10, 10}, Point{10, -10}}) {
        Sprite* cover = group.smallClouds.emplace_back(picture("cloud_small.png"));
        box->addChildInCenter(cover);
        move(cover, offset);
        // Where both lie under the finger, it takes both.
        onDrag(cover, {.missed = [this, &group] { updateGameState(group); }, .goesHome = false, .swallow = false});
    }
    // Far enough to start off the screen: on one 1000 wide with a cloud 200 wide, way is 700, so a
    // box bound for x 250 starts at -450 and one bound for 750 at 1450.
    const float way = footerSize().width / 2 + group.cloud->contentSize().width;
    box->setPosition(place + Point{index % 2 ? way : -way, 0});
    box->setScale(0.9f);
    box->run(moveTo(1, place));
    add(box, Topmost);
}

void AlphabetActivityLayerV3::updateGameState(AlphabetGameObjectSchema& group) {
    // A drop checks both covers, not just the one that was let go. A cover that is off the letter
    // loses its listeners first, so it can't be dragged back while it fades.
    const auto cleared = std::erase_if(group.smallClouds, [&group](Sprite* cover) {
        if (overlaps(cover, group.alphabetSprite)) return false;
        cover->removeListeners();
        cover->run(sequence(fadeOut(0.5f), scaleTo(0.5f, 0)));
        return true;
    });
    // When one drag has taken both covers, this runs once for each. The first run clears them
    // both; the second clears none and stops here, so the letter isn't celebrated and counted
    // twice.
    if (cleared == 0 || !group.smallClouds.empty()) return;
    events().send(HappyBeeEvent);
    speak("aa_v3_hurray_you_found_it");
    run(script({{3.5f, letterSequence(group, {.folder = Tiny, .push = 10, .jump = 10, .vanish = scaleTo(0.5f, 0)})},
                {0, [this] { countFoundLetter(); }}}));
}

void AlphabetActivityLayerV3::countFoundLetter() {
    // The first three letters found return here; the fourth ends the game.
    if (++foundCount < groups.size()) return;
    reportGame(EventType::ActivityComplete);
    run(script({{2, say("aa_v3_lets_go_meet_the_next_letter")},
                {2, [this] { hideSmallAlphabetObjects(); }},
                {2, [this] { MoveToNextLetter(); }}}));
}

void AlphabetActivityLayerV3::hideSmallAlphabetObjects() {
    for (const AlphabetGameObjectSchema& group : groups) group.objectSprite->run(scaleTo(0.5f, 0));
}

// --- going on

void AlphabetActivityLayerV3::showSkipButton() {
    skipButton = addCornerButton(this, "common/chrome/buttons/next_button_4.png", Topmost, "skip", [this] {
        reportGame(EventType::ActivitySkip);
        MoveToNextLetter();
    });
}

void AlphabetActivityLayerV3::MoveToNextLetter() {
    events().send(NextScreenEvent);
}

void AlphabetActivityLayerV3::slideAway() {
    // Also stops a pending step to the next letter, so a skip during the farewell doesn't advance
    // twice.
    AlphabetActivityLayer::slideAway();
    // Null if the game never began, and null again after the first call.
    if (skipButton) std::exchange(skipButton, nullptr)->remove();
    for (AlphabetGameObjectSchema& group : groups)
        for (Sprite* cover : std::exchange(group.smallClouds, {})) cover->removeListeners();
}

}  // namespace WhApp::ActivityCommon
