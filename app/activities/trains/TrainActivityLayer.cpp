/*
 * Runs a sorting game as a chain of timed steps and drops. Platform and train are built first;
 * once the train has rolled in, the tiger steps out and a tinted thing appears in its cloud. A
 * drop on the right coach seats the thing and asks for the next at once, while a wrong one has it
 * thrown away and asks again after a pause. The colours still to be sorted and the free seats are
 * filled together and shrink together. When no colour is left, the train leaves and the game
 * starts again.
 */
#include "activities/trains/TrainActivityLayer.h"

#include "realworld/RealWorldSceneStore.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings trainSettings{.name = "TrainActivityLayer",
                                     .folder = "activities/train_activity/",
                                     .adId = "WHAdId_TrainActivity_Top",
                                     .interstitialAdId = "WHAdId_TrainActivity_Interstitial",
                                     .reports = Reports::Activity,
                                     .pageName = "TrainActivity",
                                     .startEvent = "TigerActivityStart",
                                     .leavingEvent = EventType::ActivityCancelled};
const GameRow<TrainActivityLayer> row{trainSettings.name};

// These are looked up as selectors, which addSceneObject takes from the scene's object ids, so the
// spelling has to match the scene's, odd or not.
constexpr std::string_view EngineTiger = "TrainActivityScene_tiger_engine", Smoke = "TrainActivityScene_smaoke";
constexpr std::string_view Cloud = "TrainActivityScene_thought_cloud", Signal = "TrainActivityScene_signal_colour";
constexpr std::string_view asset_tiger_default = "tiger_happy/t1_4.png";

constexpr std::string_view itemNames[] = {"ball", "balloon", "car", "cup", "fish", "flower", "heart", "star"};
// The names also complete the ids of the coach fronts and the names of the sounds. A colour added
// here needs a coach and a front in the scene, or loadTrain returns false.
const std::map<std::string, std::string_view> coachColors = {
    {"red", "c51c1f"}, {"blue", "117abc"}, {"green", "25a537"}};
constexpr int SeatsPerCoach = 2, LeftChairs = 2;
// The threshold is in percent, the speed in points per second. The 7 seconds until the replay are
// the 2 the train still waits and the 5 of its ride.
constexpr float OverlapThreshold = 1, ClawSpeed = 150, SecondsAfterWrongItem = 5, SecondsUntilReplay = 7;
constexpr int SeatedZ = 55, ItemZ = 126, ThrownZ = 400, ClawZ = 1000, TyreTag = 7828;

Color3 tintOf(const std::string& colour) {
    return Utilities::parseHexColor(coachColors.at(colour));
}

Action toAndFro(std::string_view frames, int first, int last, float secondsPerFrame) {
    return sequence(film(frames, first, last, secondsPerFrame), film(frames, last, first, secondsPerFrame));
}

}  // namespace

TrainActivityLayer::TrainActivityLayer(const Url& uri)
    : TrainLayer(trainSettings, uri), isNarrowScreen(Utilities::isSmallDevice()) {}

// --- the station

void TrainActivityLayer::loadView() {
    loadPlatform();
    if (!loadTrain()) return giveUp("the scene \"TrainActivityScene\" is missing or incomplete");
    node(Smoke)->run(forever(toAndFro(asset("smoke/smaoke_{0}.png"), 6, 9, 0.2f)));
    animateEngineTiger();
    moveTrainIn("caption_help_the_tiger_sort_the_items");
    rotateTrainTyres();
    // As long as the ride, so the wheels stop with the train. The first thing can't come earlier,
    // because its place is reckoned from where the train stands at that moment.
    after(RideSeconds, [this] {
        for (Node* tyre : tyres) tyre->stopActions(TyreTag);
        tigerComesOut();
        node(Cloud)->run(fadeIn(0.5f));
        thinkOfNewObject();
    });
}

// Along the lower edge: chairs, the tiger, more chairs, the dumpster.
void TrainActivityLayer::loadPlatform() {
    loadBackground(asset("assests/background.png"))->setZ(0);
    const std::string chairPicture = asset("assests/chair.png"), dumpsterPicture = asset("assests/dumpster_back.png");
    const Size chair = sizeOf(chairPicture), tiger = sizeOf(asset(asset_tiger_default)),
               dumpster = sizeOf(dumpsterPicture);
    float x = Utilities::getVisibleWidthAdjustmentFactor();
    auto addChairs = [&](int count) {
        // x moves on even where a chair is left out for the corner button, so the tiger and the
        // rest keep their places.
        for (int i = 0; i < count; ++i, x += chair.width)
            if (x >= CornerButtonRoom)
                addPicture(contentNode, chairPicture, {x + chair.width / 2, 0.2f * chair.height}, 1, "chair");
    };
    addChairs(LeftChairs);
    addPicture(contentNode, asset(asset_tiger_default), {x + 0.6f * tiger.width, tiger.height / 2}, 120, "tigerSprite")
        ->setOpacity(0);
    x += 1.2f * tiger.width;
    addChairs(isNarrowScreen ? 4 : 6);
    const Point dumpsterPlace{x + 0.8f * dumpster.width, 0.4f * dumpster.height};
    addPicture(contentNode, dumpsterPicture, dumpsterPlace, 10, "dumpster");
    addPicture(contentNode, asset("assests/dumpster_front.png"), dumpsterPlace, 50);
    nudge(addPicture(contentNode, asset("claws_open/claw_open_0_0_{0}.png", 7), onScreen(0.5f, 1), ClawZ, "claw"), 0,
          0.5f);
}

bool TrainActivityLayer::loadTrain() {
    const RealWorldSceneSchema* scene = RealWorldSceneStore::getInstance()->getScene("TrainActivityScene");
    if (!scene) return false;
    createTrainNode(Heading::Left);
    if (isNarrowScreen) trainNode->setScale(0.8f);
    const Point shift = isNarrowScreen ? onScreen(0.05f, -0.08f) : Point{};
    for (const auto* object : scene->objectList) addSceneObject(*object, Point{object->x, object->y} + shift);

    for (const auto& [colour, tint] : coachColors) {
        const auto* front = RealWorldSceneStore::getSceneObjectById(
            scene->objectList, filled("TrainActivityScene_coach_{0}_front", colour));
        // The coaches are known only after the loop above. One colour without its coach or front
        // fails the whole load.
        if (!front || std::ranges::count(coaches, matchKey(colour), &Node::name) == 0) return false;
        for (int seat = 0; seat < SeatsPerCoach; ++seat) {
            // Spreads the seats evenly about the coach's middle: seat 0 gets 0.25 - 0.5 = -0.25 of
            // the width and seat 1 gets 0.75 - 0.5 = 0.25.
            const float across = (float(seat) + 0.5f) / SeatsPerCoach - 0.5f;
            coachSlots[colour].push_back(Point{front->x + across * front->w, front->y + 0.45f * front->h} + shift);
            // One entry for each seat, 3 colours times 2 seats making 6. onItemPlaced relies on
            // this balance when it takes the first free seat.
            pendingColors.push_back(colour);
        }
    }
    return node(EngineTiger) && node(Smoke) && node(Cloud) && node(Signal);
}

void TrainActivityLayer::addSceneObject(const RealWorldSceneObjectSchema& object, Point at) {
    Node* parent = object.objectType == "trainPart" ? trainNode : contentNode;
    Sprite* picture = addPicture(parent, object.imgSrc, at, object.zIndex, object.objectId);
    picture->setScale(object.scale);
    if (object.name == "thought_cloud") picture->setOpacity(0);
    if (object.name == "signal") picture->setColor(tintOf("red"));
    if (object.name == "coach") {
        // judgeDrop compares this name with the key of the thing's colour; the selector is still
        // the object's id.
        picture->setName(matchKey(object.color));
        coaches.push_back(picture);
    }
    if (object.animationType == "rotateOnCompletion") tyres.push_back(picture);
}

void TrainActivityLayer::animateEngineTiger() {
    node(EngineTiger)->run(forever(toAndFro(asset("tiger_engine/tiger_engine_{0}.png"), 0, 9, 0.15f)));
}

void TrainActivityLayer::rotateTrainTyres() {
    for (Node* tyre : tyres) tyre->run(forever(rotateBy(1, -720)), TyreTag);  // it rolls to the left
}

void TrainActivityLayer::tigerComesOut() {
    node(EngineTiger)->stopActions();
    node(EngineTiger)->run(fadeOut(1));
    node("tigerSprite")->run(fadeIn(1));
}

// --- sorting

void TrainActivityLayer::thinkOfNewObject() {
    if (pendingColors.empty()) return completeActivity();
    std::ranges::shuffle(pendingColors, rng());
    // Only read here; onItemPlaced removes it. After a wrong drop the colour therefore stays in
    // the draw. Nothing may reorder the list while a thing is in play, because pop_back has to hit
    // this same colour.
    const std::string colour = pendingColors.back();
    const Node* cloud = node(Cloud);
    // The thing hangs on the train, whose coordinates the seats use too. Going through the world
    // counts in the train's position and scale.
    const Point inCloud = trainNode->toLocal(cloud->toWorld(shareOf(cloud, 0.5f, 0.7f)));
    Sprite* item = addPicture(trainNode, asset("t_items/{0}.png", anyOf(itemNames)), inCloud, ItemZ, "item");
    item->setColor(tintOf(colour));
    letAppear(item, 0.5f);
    onDrag(item, {.grips = byItsPicture(item),
                  .dropped = [this, item, colour](const Touch&) { return onItemDropped(item, colour); }});
}

bool TrainActivityLayer::onItemDropped(Sprite* item, const std::string& colour) {
    const Drop drop = judgeDrop(item, coaches, matchKey(colour), OverlapThreshold);
    // Beside the coaches the thing keeps its listeners and can be tried again. Once it lies on one
    // by more than 1 percent, its dragging is over, right or wrong.
    if (drop == Drop::Beside) return false;
    item->removeListeners();
    if (drop == Drop::Matched)
        onItemPlaced(item, colour);
    else
        onWrongItemPlaced(item);
    return drop == Drop::Matched;
}

void TrainActivityLayer::onItemPlaced(Sprite* item, const std::string& colour) {
    tigerAnimate("tiger_happy/t1_{0}.png");
    std::vector<Point>& seats = coachSlots[colour];
    item->setPosition(seats.front());
    item->setZ(SeatedZ);
    seats.erase(seats.begin());
    sayPlaced("color_" + colour);
    pendingColors.pop_back();
    thinkOfNewObject();
}

void TrainActivityLayer::onWrongItemPlaced(Sprite* item) {
    tigerAnimate("tiger_sad/tiger2_{0}.png");
    playSound("negative_ding_1");
    after(0, [this, item] { throwWrongObject(item); });  // by then it is back in the cloud
    after(SecondsAfterWrongItem, [this] { thinkOfNewObject(); });
}

void TrainActivityLayer::tigerAnimate(std::string_view frames) {
    Node* tiger = node("tigerSprite");
    tiger->stopActions();
    tiger->setOpacity(255);  // it may still have been stepping out
    tiger->run(sequence(toAndFro(asset(frames), 0, 9, 0.1f), animate({asset(asset_tiger_default)}, 0.1f)));
}

void TrainActivityLayer::throwWrongObject(Sprite* item) {
    Node *claw = node("claw"), *dumpster = node("dumpster");
    item->moveOver(contentNode, ThrownZ);
    // Under contentNode it no longer inherits the train's scale, 0.8 on a narrow screen, so it
    // takes that on itself.
    item->setScale(trainNode->scale());
    const float halfClaw = claw->contentSize().height / 2;
    const Point above{item->position().x, claw->position().y};
    const Point grip = item->position() + Point{0, halfClaw};
    const Point release{dumpster->position().x, grip.y}, away{release.x, visibleSize.height + halfClaw};
    // The time follows from the distance, so the claw keeps one speed: 300 points take 2 seconds.
    auto travel = [](Point from, Point to) { return moveTo(from.distanceTo(to) / ClawSpeed, to); };
    const Point end = dumpster->position() + Point{0, 0.3f * dumpster->contentSize().width};
    auto letGo = [this, item, end] {
        // Taken off the claw to fall on its own. The claw's wait of 0.5 seconds is the length of
        // this fall, and only then does the dumpster take the thing over.
        item->moveOver(contentNode, ThrownZ);
        item->run(moveTo(0.5f, end));
    };
    claw->stopActions();
    claw->setPosition(above);
    // As a child of the claw the thing needs no path of its own until it is let go. As a child of
    // the dumpster's back, at 10, it is drawn behind the front picture at 50.
    claw->run(sequence(travel(above, grip), call([item, claw] { item->moveOver(claw, ThrownZ); }),
                       travel(grip, release), call(letGo), wait(0.5f),
                       call([item, dumpster] { item->moveOver(dumpster, ThrownZ); }), travel(release, away)));
}

// --- the train leaves

void TrainActivityLayer::completeActivity() {
    report(Moment::Complete);
    node(Signal)->setColor(tintOf("green"));
    node(Cloud)->run(fadeOut(2));
    // Seating the last thing has started the happy film just before this call, and it would go on
    // during the fade.
    node("tigerSprite")->stopActions();
    node("tigerSprite")->run(fadeOut(1));
    node(EngineTiger)->run(fadeIn(1));
    animateEngineTiger();
    after(2, [this] {
        moveTrain();
        rotateTrainTyres();
    });
    after(SecondsUntilReplay, [this] { replayActivity(); });
}

}  // namespace WhApp::ActivityCommon
