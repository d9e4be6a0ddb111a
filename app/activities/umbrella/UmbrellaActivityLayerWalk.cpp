// The way to school, which the child only watches: the puddles, the friend at the bus stop, and goodbye.
#include "activities/umbrella/UmbrellaActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The keys let each repeating check be stopped by itself: the one for puddles after the last
// puddle, the one for the friend once she is reached.
constexpr std::string_view splashCheckKey = "splash_check", secondCatCheckKey = "second_cat_check";
constexpr std::string_view PuddlePicture = "school/water_splash/cat1_water_spot.png";
// At 110 units a second and a check every 0.05 seconds, the road moves 5.5 units between two
// checks, so about that late a puddle or the friend is noticed.
constexpr float RoadSpeed = 110, CheckSeconds = 0.05f, CatScale = 0.7f, PavementHeight = 0.05f;
constexpr float JumpSeconds = 1, JumpHeight = 50, SecondsPerStep = 0.19f, SecondsPerGesture = 0.38f;
// Drops at 50 fall behind the cat at 100. The road lies at 1 with all that hangs on it, so the
// rain falls in front of it.
constexpr int RainZ = 50, CatZ = 100;

}  // namespace

void UmbrellaActivityLayer::loadStage4() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    clearScreen();
    layRoad();
    // This comes after layRoad, because it looks up the road's node and needs its full width.
    scrollRoadToEnd();
    Sprite* cat = addPicture(contentNode, asset("school/red_cat_walk/frame_1.png"),
                             onScreen(0.5f, PavementHeight) + Point{0, 15}, CatZ, "catSprite");
    cat->setScale(CatScale);
    nudge(cat, 0.3f, 0.3f);
    // Taken after the nudge, since each jump has to end where she really stands.
    catPlace = cat->position();
    const Point overHead = shareOf(cat, 0.48f, 0.3f) + Point{0, catPlace.y};
    nudge(addPicture(cat, carriedUmbrella(selectedColor), overHead, -1), 0, 0.8f);
    showRainingEffect(asset("school/drop.png"), 5);
    catWalkAnim();

    // Both checks look up the cat by name at each call, so they start after she has been added.
    contentNode->every(CheckSeconds, splashCheckKey, [this] { detectSplash(); });
    contentNode->every(CheckSeconds, secondCatCheckKey, [this] { detectCat(); });
    play(script({{0.5f, say(clip("puddles"))}}));
}

void UmbrellaActivityLayer::layRoad() {
    Node* road = Node::create();
    DomUtils::setSelector(road, "bgNode");
    contentNode->add(road, 1);
    float length = 0;
    // Each tile starts where the last one ended. With `length` at 1000 and a tile 400 wide, it is
    // put at 1000, nudged by half its width to 1200, and `length` becomes 1400.
    auto addTile = [&](std::string_view name) {
        Sprite* tile = addPicture(road, asset("school/{0}.png", name), {length, visibleSize.height / 2});
        nudge(tile, 0.5f, 0);
        length += tile->contentSize().width;
        return tile;
    };
    // Puddles must be added from left to right, because detectSplash looks at the front of the
    // list alone. The number in the name is the count so far plus one, so the first is "splash_1".
    auto addPuddle = [&](float x, float widthsAhead) {
        puddles.push_back(addPicture(road, asset(PuddlePicture), {x, 0}, 2, filled("splash_{0}", puddles.size() + 1)));
        nudge(puddles.back(), widthsAhead, 0.25f);
    };

    addTile("home");
    addPuddle(addTile("path")->position().x, -1);
    // `length` is now the seam between the two path tiles; one puddle lies a width before it, the
    // next a width after it.
    addPuddle(length, -1);
    addPuddle(length, 1);
    Sprite* path = addTile("path");
    nudge(addPicture(path, asset("school/bus_busstop.png"), shareOf(path, 1, 0), 1), -0.5f, 0.5f);
    // She hangs on the road, half a screen before the school tile, and so comes nearer as the road
    // scrolls.
    Sprite* waiting = addPicture(road, asset("school/umbrella_take_animation/take_1.png"),
                                 Point{length, 0} + onScreen(-0.5f, PavementHeight), CatZ + 1, "cat2");
    waiting->setScale(CatScale);
    nudge(waiting, 1.7f * CatScale, CatScale / 2);
    addTile("school");
    road->setContentSize(length, visibleSize.height);
}

// The time follows from the distance that is left, so the speed is the same when the road sets off
// again after the meeting. A road of 3200 on a screen of 1000 ends at -2200; from 0 that takes 20
// seconds.
float UmbrellaActivityLayer::scrollRoadToEnd() {
    Node* road = node("bgNode");
    const Point end{visibleSize.width - road->contentSize().width, 0};
    const float seconds = road->position().distanceTo(end) / RoadSpeed;
    road->run(moveTo(seconds, end));
    return seconds;
}

// Its left edge is less than so many of its own widths ahead of the cat's.
bool UmbrellaActivityLayer::catHasReached(const Node* thing, float widths) const {
    // For a puddle 100 wide and 0.8 widths, this turns true when its left edge is less than 80
    // ahead of the cat's. It stays true once the thing is behind her, so callers must see to it
    // that they act once.
    return thing->worldBox().minX() - node("catSprite")->worldBox().minX() < widths * thing->contentSize().width;
}

std::string UmbrellaActivityLayer::carriedUmbrella(std::string_view colour) const {
    return asset("patch_umbrella/{0}_umbrella_2.png", colour);
}

void UmbrellaActivityLayer::showRainingEffect(const std::string& picture, float size) {
    addShower(contentNode, picture, {.size = size, .z = RainZ})->setOpacity(220);
}

// --- puddles

void UmbrellaActivityLayer::detectSplash() {
    // The list is never empty here: loadStage4 fills it before the first check, and the check is
    // stopped when the last puddle is taken out.
    Node* puddle = puddles.front();
    if (!catHasReached(puddle, 0.8f)) return;
    catJumpAnim();
    // The splash waits until she lands. The puddle is captured by itself, as it leaves the list at
    // once.
    after(JumpSeconds, [this, puddle] { splashAnim(puddle); });
    puddles.erase(puddles.begin());
    if (puddles.empty()) contentNode->unschedule(splashCheckKey);
}

// Stopping her actions ends the walking film, which would otherwise run against the jumping film.
// Six frames of a sixth of a second last just as long as the jump. Should the next puddle come
// while she is in the air, the new jump still ends at `catPlace`.
void UmbrellaActivityLayer::catJumpAnim() {
    Node* cat = node("catSprite");
    cat->stopActions();
    cat->run(sequence(together(jumpTo(JumpSeconds, catPlace, JumpHeight, 1),
                               film(asset("school/cat_jump/frame_{0}.png"), 1, 6, JumpSeconds / 6)),
                      call([this] { catWalkAnim(); })));
}

void UmbrellaActivityLayer::catWalkAnim() {
    loopFilm(sprite("catSprite"), asset("school/red_cat_walk/frame_{0}.png"), 1, 8, SecondsPerStep);
}

void UmbrellaActivityLayer::splashAnim(Node* puddle) {
    addPictureInCenter(puddle, asset(PuddlePicture))
        ->run(
            sequence(film(asset("school/water_splash/cat1_splash_{0}.png"), 1, 3, 0.1f), fadeOut(0.1f), removeSelf()));
}

// --- the friend

void UmbrellaActivityLayer::detectCat() {
    if (!catHasReached(node("cat2"), 1.25f)) return;
    // Stopped at once, since the condition stays true and each further check would start another
    // meeting.
    contentNode->unschedule(secondCatCheckKey);
    after(1, [this] { onCatMeet(); });
}

void UmbrellaActivityLayer::onCatMeet() {
    Node *cat = node("catSprite"), *herFriend = node("cat2");
    node("bgNode")->stopActions();
    // Off the road and onto the content node, she no longer slides away when the road scrolls on.
    // At 6 she is still under the rain.
    herFriend->moveOver(contentNode, 6);
    cat->stopActions();
    auto walkOn = [this] {
        // scrollRoadToEnd is called while the script is being built: the road sets off at once,
        // and the time it answers becomes the wait before umbrellas rain down.
        play(script({{scrollRoadToEnd(), [this] { showRainingEffect(carriedUmbrella(selectedColor), 40); }},
                     {2, [this] { onReachingSchool(); }}}));
    };
    // Each number is the wait after the step before. The cat's 4 rounds of 3 frames at 0.2 seconds
    // take 2.4, which fits into the 2.5 before her friend answers.
    play(script({{0, say(clip("ursula_dialogue"))},
                 {0, [this, cat] { catSpeakAnimation(cat, "red", 4); }},
                 {2.5f, say(clip("friend_dialogue"))},
                 {0, [this, herFriend] { catSpeakAnimation(herFriend, "yellow", 5); }},
                 {2.7f, say(clip("help_her_friend"))},
                 {3.5f, [this] { catGivesUmbrella(); }},
                 {3.1f, say(clip("walk_with_friend"))},
                 {0, walkOn}}));
}

void UmbrellaActivityLayer::catSpeakAnimation(Node* speaker, std::string_view colour, int times) {
    speaker->run(interlude(asset(std::string(colour) + "_cat_speak/frame_{0}.png"), 1, 3, 0.2f, std::uint32_t(times)));
}

// The cat gives for 5 * 0.38 = 1.9 seconds. The friend waits 1.14 and takes for another 1.14, so
// both walk from 2.28 on, when neither film is still running and before the road moves at 3.1.
void UmbrellaActivityLayer::catGivesUmbrella() {
    Sprite *cat = sprite("catSprite"), *herFriend = sprite("cat2");
    auto bothWalk = [this, cat, herFriend] {
        loopFilm(cat, asset("school/walk/walk{0}.png"), 1, 8, SecondsPerStep);
        loopFilm(herFriend, asset("school/yellow_cat_walk/frame_{0}.png"), 1, 8, SecondsPerStep);
        herFriend->setZ(RainZ + 1);  // under her umbrella no drop falls on her
        nudge(addPicture(herFriend, carriedUmbrella("yellow"), shareOf(herFriend, 0.8f, 1) * CatScale, -1), 0, 0.58f);
    };
    cat->run(film(asset("school/umbrella_give_animation/give_{0}.png"), 1, 5, SecondsPerGesture));
    herFriend->run(sequence(wait(3 * SecondsPerGesture),
                            film(asset("school/umbrella_take_animation/take_{0}.png"), 1, 3, SecondsPerGesture),
                            call(bothWalk)));
}

// --- goodbye

void UmbrellaActivityLayer::onReachingSchool() {
    newScreen(asset("end_screen/wall.png"));
    Sprite* cat = addPicture(contentNode, asset("patch_umbrella/hold/8.png"), onScreen(0.5f, 0), 5, "catSprite");
    nudge(cat, -0.6f, 0.5f);
    const Point beside{cat->position().x + 0.05f * cat->contentSize().width, 0.45f * visibleSize.height};
    Sprite* umbrella = addPicture(contentNode, asset("patch_umbrella/{0}_umbrella2.png", selectedColor), beside, 6);
    umbrella->setScale(HeldScale);
    umbrella->setRotation(HeldTilt);
    // Moves it by half its scaled width, so that it is beside the cat's hold and not centred on
    // it.
    nudge(umbrella, HeldScale / 2, 0);
    speak(clip("see_you_next_time_bye"));
    completeActivity();
}

}  // namespace WhApp::ActivityCommon
