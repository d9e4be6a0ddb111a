/*
 * Plays one game in four stretches: loading at the station, then one stop for each colour. The
 * train rolls to the middle of the screen and stays there while three strips carry the landscape,
 * the things and the signs past it. The optional stop tells the stretches apart, so the same drop
 * code first puts things into coaches and later sets them down. Each placement lowers a counter,
 * and at zero the next stretch begins. After the orange stop the train leaves.
 */
#include "activities/trains/TrainActivityLayerV2.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings phonicsTrainSettings{.name = "TrainActivityLayerV2",
                                            .folder = "activities/train_activity_2/",
                                            .adId = "WHAdId_TrainActivityV2_Top",
                                            .interstitialAdId = "WHAdId_TrainActivityV2_Interstitial",
                                            .reports = Reports::Activity,
                                            .pageName = "TrainActivityV2",
                                            .startEvent = "TrainActivityV2",
                                            .music = {"activities/train_activity_2/bg_sound.mp3"},
                                            .replay = SpinningReplay,
                                            .leavingEvent = EventType::ActivityCancelled};
const GameRow<TrainActivityLayerV2> row{phonicsTrainSettings.name};

constexpr int ItemsPerColour = 4, Animals = 0;  // the first of each list
// Indexed by the header's Colour values, so the rows must stay green, brown, orange. One game
// takes the same index from each list: 2 gives tshirt, teddy and telephone.
constexpr struct {
    std::string_view colour;
    const char* items[ItemsPerColour];
    Point coach;
    Point onPlatform;  // its foot, in the station's tile
    int tile;          // of its stop, from 0
    float across;      // where it is set down there, as a share of the tile
    Point offset;      // and in points from that
} Loads[] = {{"green", {"turtle", "tape", "tshirt", "tub"}, {297, 150}, {338.25f, 35}, 3, 0, {342.2f, 11}},
             {"brown", {"turkey", "table", "teddy", "television"}, {200, 150}, {480.25f, 0}, 5, 0.5f, {}},
             {"orange", {"tiger", "teapot", "telephone", "trophy"}, {109, 149}, {209.25f, 0}, 7, 0.5f, {}}};

// The journey takes 1 tile to the station, 2 to each of the stops at 3, 5 and 7, and 1 more at the
// end, to tile 8, the last of the 9.
constexpr int Tiles = 9, StationTile = 1, GamesBetweenButtons = 4;
constexpr float ScrollSpeed = 135.1f, OverlapThreshold = 10;
constexpr float GroundHeight = 0.296f, LowRelease = 0.29f;  // shares of the screen's height
// The train lies between them at 100: the landscape is behind it, things and signs are in front.
constexpr int PanoramaZ = 3, ObjectsZ = 150, SignsZ = 200;
// A seated thing is drawn behind its coach, but in front of the orange coach's frame at 5.
constexpr int SeatedZ = 8, CoachZ = 10, HeldZ = 100;

}  // namespace

TrainActivityLayerV2::TrainActivityLayerV2(const Url& uri) : TrainLayer(phonicsTrainSettings, uri) {}

void TrainActivityLayerV2::loadView() {
    // Has to come first, for scenery and things are chosen by it. exchange hands back the old
    // value, so successive games get 0, 1, 2, 3 and then 0 again.
    itemIndex = std::exchange(nextItemIndex, (nextItemIndex + 1) % ItemsPerColour);
    addScenery();
    createTrainSprite();
    for (int colour = 0; colour < Colours; ++colour) {
        draggableObjects.push_back(addObject(colour));
        letDrag(colour);
    }
    moveTrainIn("caption_help_the_tiger_sort_the_items");
    after(RideSeconds, [this] { movePano(1); });
    narrateAfter(9.2f, "train_game_2_narration", "train_game_1_narration");
}

std::string TrainActivityLayerV2::itemName(int colour) const {
    return Loads[colour].items[itemIndex];
}

// --- the landscape, the train and its load

void TrainActivityLayerV2::addScenery() {
    nudge(addPicture(contentNode, asset("sky_cloud/sky.png"), onScreen(0.5f, 1), 1), 0, -0.5f);
    addPictureInCenter(contentNode, asset("sky_cloud/clouds.png"), 2)->run(moveBy(60, onScreen(-1, 0)));

    tileWidth = sizeOf(asset("bg_assets/bg_1.png")).width;
    auto addStrip = [this](int z) {
        Node* strip = Node::create();
        // Centres tile 0 on the screen. A strip moved left by n tile widths therefore shows tile n
        // in the middle.
        strip->setPosition((visibleSize.width - tileWidth) / 2, 0);
        contentNode->add(strip, z);
        return strip;
    };
    panoramaNode = addStrip(PanoramaZ);
    objectsNode = addStrip(ObjectsZ);
    signsNode = addStrip(SignsZ);
    for (int tile = 0; tile < Tiles; ++tile) {
        // A picture's number is the tile's plus one, so the green stop on tile 3 shows bg_4, or
        // bg_4_1 when the thing is no animal.
        const bool hasNoPond = tile == Loads[Green].tile && itemIndex != Animals;
        const std::string picture = asset("bg_assets/bg_{0}.png", hasNoPond ? "4_1" : std::to_string(tile + 1));
        nudge(addPicture(panoramaNode, picture, {float(tile) * tileWidth, 0}), 0.5f, 0.5f);
    }

    addSign("light", StationTile);
    nudge(addPicture(signsNode, asset("bg_assets/wood.png"), {5 * visibleSize.width + 12, 101}), 0.5f, 0);
    for (int colour = 0; colour < Colours; ++colour) {
        Sprite* sign = addSign(Loads[colour].colour, Loads[colour].tile);
        const std::string name = itemName(colour);
        const std::string picture = asset("{0}/{1}.png", itemIndex == Animals ? name : "object", name);
        Sprite* silhouette = Utilities::createSpriteShadow(picture, Color4(Color3::White), 0.8f);
        if (!silhouette) continue;
        const Point room = shareOf(sign, 0.5f, 0.14f);
        scaleToFit(silhouette, {room.x, room.y});
        silhouette->setPosition(shareOf(sign, 0.5f, 0.846f));
        sign->add(silhouette);
    }
}

// The signs move by a screen for each tile, and stand near the right edge when theirs has come.
Sprite* TrainActivityLayerV2::addSign(std::string_view name, int tile) {
    // Measured from the screen, hence less the strip's own position. The sign of tile 3 starts at
    // 3.9 screen widths and stands at 0.9 once 3 tiles have passed.
    const Point foot = onScreen(float(tile) + 0.9f, 0) - signsNode->position();
    Sprite* sign = addPicture(signsNode, asset("bg_assets/{0}.png", name), foot);
    nudge(sign, 0, 0.5f);
    return sign;
}

void TrainActivityLayerV2::createTrainSprite() {
    createTrainNode(Heading::Right);
    auto addPart = [this](std::string_view picture, Point at, int z, std::string_view selector) {
        return addPicture(trainNode, picture.empty() ? "" : asset(picture), shifted(at), z, selector);
    };
    addPart("train/train_1.png", {429, 181}, CoachZ, "engine");
    addPart("monkey/monkey_body.png", {401, 200}, 12, "monkeyBody");
    loopFilm(addPart({}, {401, 200}, 13, "monkeyEye"), asset("monkey/monkey_eye{0}.png"), 1, 4, 0.5f);
    for (int colour = 0; colour < Colours; ++colour) {
        const auto& load = Loads[colour];
        // Picture 1 is the engine, so the coaches have 2 to 4. They are pushed in the order of the
        // colours, because onItemPlaced picks the coach by that index.
        Sprite* coach =
            addPart(filled("train/train_{0}.png", colour + 2), load.coach, CoachZ, filled("{0}Coach", load.colour));
        coach->setName(matchKey(load.colour));
        dropTargets.push_back(coach);
    }
    addPart("train/train_5.png", {109, 222}, 5, "orangeCoachFrame");
    loopFilm(addPart({}, {492, 263}, CoachZ, "smoke"), asset("train/smoke_{0}.png"), 1, 7, 0.35f);
}

Sprite* TrainActivityLayerV2::addObject(int colour) {
    const std::string name = itemName(colour);
    const std::string picture =
        itemIndex == Animals ? asset("{0}/{1}_body.png", name, name) : asset("object/{0}.png", name);
    Sprite* object = addPicture(objectsNode, picture, Point{StationTile * tileWidth, 0} + Loads[colour].onPlatform);
    object->setName(name);
    if (itemIndex == Animals) bringToLife(object, name);
    const Size objectMaxSize = sizeOf(asset("turkey/turkey_body.png"));
    // The turkey's size is the limit, and the 1 keeps smaller things from being enlarged. The
    // nudge below reads this scale, so it must be set by then.
    object->setScale(std::min(Utilities::getScaleF(object->contentSize(), objectMaxSize), 1.f));
    nudge(object, 0, object->scale() / 2);
    return object;
}

void TrainActivityLayerV2::bringToLife(Sprite* body, const std::string& animal) {
    const std::string frames = asset(animal + "/" + animal + "_eye{0}.png");
    Sprite* face = addPicture(body, filled(frames, 1), {});
    nudge(face, 0.5f, 0.5f);
    const Action nod = moveBy(0.5f, {0, -3.5f});
    face->run(forever(thereAndBack(nod)));
    loopFilm(face, frames, 1, 4, anyBetween(400, 550) / 1000);
    if (animal != "turkey") return;
    Sprite* tail = addPicture(body, asset("turkey/turkey_tail.png"), {}, -1);
    nudge(tail, 0.5f, 0.5f);
    const Action right = rotateBy(0.5f, 7.5f), left = reverse(right);
    // From 0 to 7.5 degrees, back to 0, to -7.5 and back again: the relative turns add up to
    // nothing, so the tail doesn't drift.
    tail->run(forever(sequence(right, left, left, right)));
}

// --- the journey

void TrainActivityLayerV2::movePano(int tiles) {
    // The strips share one duration, though the signs cover a screen for each tile and the others
    // a tile's width. At this speed a tile of 1351 points would take 10 seconds.
    const float way = float(tiles) * tileWidth, seconds = way / ScrollSpeed;
    for (Node* strip : {panoramaNode, objectsNode}) strip->run(moveBy(seconds, {-way, 0}));
    signsNode->run(moveBy(seconds, onScreen(-float(tiles), 0)));
    playSound(clip("train_whistle"));
}

void TrainActivityLayerV2::narrateAfter(float seconds, const char* ofAnimals, const char* ofThings) {
    prompt(seconds, itemIndex == Animals ? ofAnimals : ofThings);
}

void TrainActivityLayerV2::letDrag(int colour) {
    onDrag(draggableObjects[colour],
           {.dropped = [this, colour](const Touch&) { return onDropped(colour); }, .heldZ = HeldZ});
}

Point TrainActivityLayerV2::footAtStop(int colour) const {
    const auto& load = Loads[colour];
    return Point{(float(load.tile) + load.across) * tileWidth, 0} + load.offset;
}

bool TrainActivityLayerV2::onDropped(int colour) {
    const Sprite* item = draggableObjects[colour];
    // It stays on the train until all of its place has come into view.
    if (stop == colour && objectsNode->toWorld(footAtStop(colour)).x + item->worldBox().width / 2 > visibleSize.width)
        return false;
    // At a stop the ground bears the name of the colour due there, so a thing of another colour
    // looks for a different name and counts as wrong.
    const std::string key = stop ? filled("environment_{0}", Loads[colour].colour) : matchKey(Loads[colour].colour);
    const Drop drop = judgeDrop(item, dropTargets, key, OverlapThreshold);
    // The thing due here also counts when it is let go low on the screen, even if it covers the
    // ground by 10 percent or less.
    const bool isSetDown = stop == colour && item->position().y < LowRelease * visibleSize.height;
    if (drop == Drop::Matched || isSetDown) {
        onItemPlaced(colour);
        return true;
    }
    // At a stop the voice names the colour wanted there, at the station the thing's own. A drop
    // beside everything stays silent.
    if (drop == Drop::Wrong)
        play(sayInTurn({"negative_ding_1", filled("color_{0}", Loads[stop.value_or(colour)].colour)}, 0.3f));
    return false;
}

void TrainActivityLayerV2::onItemPlaced(int colour) {
    Sprite* item = draggableObjects[colour];
    if (stop) {
        // Handed to the scrolling strip, it stays behind when the journey goes on; as a child of
        // the train it would ride along.
        item->moveOver(objectsNode, 0);
        item->setPosition(footAtStop(colour));
        nudge(item, 0, 0.5f);
    } else {
        const Node* coach = dropTargets[colour];
        item->moveOver(trainNode, SeatedZ);
        item->setPosition(coach->position() + shareOf(coach, 0, 0.5f));
        nudge(item, 0, 0.2f);
    }
    sayPlaced(clip(item->name()));
    if (--pendingPlacements == 0) enterNextScene();
}

void TrainActivityLayerV2::enterNextScene() {
    stopNarration();  // a quick child needn't hear a task that is done
    if (stop == Orange) {
        movePano(1);
        after(5, [this] { completeActivity(); });
        return;
    }
    // stop must still be unset here, which marks the end of loading. The three things get their
    // dragging anew, now to be lifted out.
    if (!stop)
        for (int colour = 0; colour < Colours; ++colour) letDrag(colour);
    stop = stop ? *stop + 1 : Green;
    pendingPlacements = 1;

    const auto& load = Loads[*stop];
    const Point middle = Point{float(load.tile) * tileWidth, 0} + onScreen(0.5f, GroundHeight / 2);
    // A target without a picture, as wide as the screen, that takes the place of the coaches. It
    // lies on the landscape strip, so it arrives together with the stop.
    Sprite* ground = addPicture(panoramaNode, {}, middle, 10, "holeSprite");
    ground->setContentSize(visibleSize.width, GroundHeight * visibleSize.height);
    ground->setName(filled("environment_{0}", load.colour));
    dropTargets = {ground};
    after(2, [this] { movePano(2); });
    narrateAfter(10.5f, "train_game_4_narration", "train_game_3_narration");
}

void TrainActivityLayerV2::completeActivity() {
    moveTrain();
    report(Moment::Complete);
    // The count outlives the layer and starts at 1: games 1 to 3 go on by themselves and game 4
    // shows the button. Then it restarts at 0, so the next button comes after game 9.
    const bool goesOnByItself = repalyCount < GamesBetweenButtons;
    repalyCount = goesOnByItself ? repalyCount + 1 : 0;
    if (goesOnByItself)
        after(RideSeconds, [this] { replayActivity(); });
    else
        after(RideSeconds, [this] { showReplayButton(); });
}

}  // namespace WhApp::ActivityCommon
