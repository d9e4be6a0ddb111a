/*
 * Leads through four seasons that share one course: load the scene, tell the opening, dress the
 * friend from a bar, tell the hand-over, play the season's game, tell the finale. The table of
 * seasons supplies the clips, garments and game, and seasonIndex says which row is current. Each
 * game reports its end through endSeasonAfter, which moves to the next row or completes the
 * activity. Dressing, lemonade and snowman all use offer, which lays things in a bar one at a
 * time.
 */
#include "activities/playtime/SeasonActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings seasonSettings{.name = "SeasonActivityLayer",
                                      .folder = "activities/season_activity/",
                                      .sceneKeys = {.animations = true},
                                      .music = {"activities/season_activity/sound_effets/background_music.mp3"}};
const GameRow<SeasonActivityLayer> row{seasonSettings.name};

constexpr std::string_view SceneFile = "activities/season_activity/season_activity_{0}.json";
// These clips serve several seasons, though their files lie in the spring folder. Winter has no
// NewSeason in its finale, since no season follows it.
constexpr std::string_view GetDressed = "spring/instructions/a", LetsPlay = "spring/1_6", NewSeason = "spring/1_9";

constexpr Point ButterflyPlaces[] = {{315, 181}, {417.5f, 120.5f}, {520, 181}, {315, 60}, {520, 60}};
// The first leaf must stay the leftmost: collectLeaves measures the room beside the home button
// from it alone.
constexpr Point LeafPlaces[] = {{115, 24}, {152, 61}, {147, 31}, {229, 75}, {349, 80}, {358, 33}};
constexpr Point FootOfPile{575, 48};
constexpr float LeafThickness = 5, EdgeMargin = 6, ClearOfHomeButton = CornerButtonRoom + 22;  // and half a leaf
constexpr int ButterflyKinds = 2, LeafKinds = 3;
constexpr int OfferZ = 10, SnowmanZ = 10, SnowmanBarZ = 15, CollectibleZ = 50, DressBarZ = 100;

}  // namespace

// The rows are played in this order. A name is also part of the scene file's name and the folder
// of the dressing pictures, and a garment is both a sprite in the scene and part of a picture's
// name, so spelling counts. The last line of an opening or hand-over has no seconds, so no extra
// wait comes before the bar or the game.
const SeasonActivityLayer::Season SeasonActivityLayer::Seasons[] = {
    {.name = "spring",
     .opening = {{"spring/1_1", 2.8f}, {"spring/1_2", 4.4f}, {"spring/1_3", 2.7f}, {"spring/1_4", 3.2f}, {GetDressed}},
     .garments = {"pant", "shirt", "shoes"},
     .handOver = {{"spring/1_5", 3.9f}, {LetsPlay, 1.9f}, {"spring/1_7", 2.5f}, {"spring/instructions/b"}},
     .game = &SeasonActivityLayer::countButterFly,
     .finale = {{"spring/1_8", 3.9f}, {NewSeason, 2.5f}}},
    {.name = "summer",
     .opening = {{"summer/2_1", 3.8f}, {"summer/2_2", 2.7f}, {"summer/2_3", 2.9f}, {GetDressed}},
     .garments = {"pant", "shirt", "shoes"},
     .handOver = {{"summer/2_4", 3.9f}, {LetsPlay, 1.9f}, {"summer/2_5", 1.7f}, {"summer/instruction/b"}},
     .game = &SeasonActivityLayer::makeLemonade,
     .finale = {{"summer/2_6", 3.5f}, {NewSeason, 2.4f}}},
    {.name = "autumn",
     .opening = {{"autumn/3_1", 4.5f}, {"autumn/3_2", 2.7f}, {"autumn/3_3", 2.99f}, {GetDressed}},
     .garments = {"pant", "shirt", "shoes"},
     .handOver = {{"autumn/3_4", 3.9f}, {LetsPlay, 1.9f}, {"autumn/3_5"}},
     .game = &SeasonActivityLayer::collectLeaves,
     .finale = {{"autumn/3_6", 4.5f}, {NewSeason, 2.4f}}},
    {.name = "winter",
     .opening = {{"winter/4_1", 4.7f}, {"winter/4_2", 2.7f}, {"winter/4_3", 2.99f}, {GetDressed}},
     .garments = {"pant", "shirt", "shoes", "cap", "gloves"},
     .handOver = {{"winter/4_4", 3.9f}, {LetsPlay, 1.9f}, {"winter/4_5", 1.6f}, {"winter/instruction/b"}},
     .game = &SeasonActivityLayer::makeSnowman,
     .finale = {{"winter/4_6", 3.5f}, {"winter/4_7", 3.2f}, {"winter/4_8", 1.5f}}},
};

SeasonActivityLayer::SeasonActivityLayer(const Url& uri) : ActivityLayer(seasonSettings, uri) {}

// --- the year

const SeasonActivityLayer::Season& SeasonActivityLayer::season() const {
    return Seasons[seasonIndex];
}

void SeasonActivityLayer::loadView() {
    AudioManager::getInstance()->preloadAudioEffect(clip("spring/1_2"));
    loadSeason();
}

void SeasonActivityLayer::loadSeason() {
    // The garments are passed along because changeCloth later looks up a sprite for each. If the
    // scene doesn't load, the year stops here and seasonIndex keeps its value.
    if (!loadScene(filled(SceneFile, season().name), season().garments)) return;
    showScene();
    tell(season().opening, [this] { showDressBar(); });
}

void SeasonActivityLayer::tell(const Lines& lines, std::function<void()> then) {
    std::vector<Action> steps;
    for (const Line& line : lines) steps.push_back(sequence(say(clip(line.clip)), wait(line.seconds)));
    // The callback is the last step of the same sequence, so it comes after the last line's wait.
    // With no lines it is the first step.
    play(sequence(sequence(std::move(steps)), call(std::move(then))));
}

void SeasonActivityLayer::endSeasonAfter(float seconds) {
    const auto goOn = [this] {
        // Tested before the index goes up, so the index never leaves the table: after winter 3 + 1
        // equals 4 and the activity completes.
        if (seasonIndex + 1 == std::size(Seasons)) return completeActivity();
        ++seasonIndex;
        loadSeason();
    };
    // The finale is looked up after the delay but before goOn raises the index, so it still
    // belongs to the season just played.
    after(seconds, [this, goOn] { tell(season().finale, goOn); });
}

// --- things that take one tap

div* SeasonActivityLayer::addTapTarget(Node* parent, const std::string& picture, Point at, int z,
                                       std::function<void(div*)> tapped) {
    div* target = addButton(parent, picture, at, z, {}, {}, DivTouchEffect::TouchBegin);
    // The handler is set once the button exists, because it hands that button on. Taking a single
    // tap matters for the leaves, which stay on the screen: a second tap would count the same leaf
    // twice.
    target->onClickOnce([target, tapped] { tapped(target); });
    return target;
}

void SeasonActivityLayer::offer(Node* bar, const Offers& offers, std::size_t index) {
    bar->removeChildren();
    // Three names are offered at index 0, 1 and 2, and index 3 ends the round. It returns at once
    // because the callback may have removed the bar, as the dress bar's does.
    if (index == offers.names.size()) return offers.then();
    const std::string_view name = offers.names[index];
    // Captures by value: the caller's Offers is a temporary, long gone when the child taps. Each
    // round hands its own copy to the next.
    const auto take = [=, this](div*) {
        offers.taken(name);
        after(offers.pause, [=, this] { offer(bar, offers, index + 1); });
    };
    div* offered = addTapTarget(bar, filled(offers.picture, name), bar->contentSize().center(), OfferZ, take);
    DomUtils::setSelector(offered, "offered");
    offered->setScale(offers.scale);
}

// The places are those of a wide screen; a narrow one would leave the last butterflies out of reach.
Point SeasonActivityLayer::keptInSight(Point place, Size size) const {
    // Just the right side is limited. On a screen 480 wide, a picture 40 wide gets an x of at most
    // 480 - 20 - 6 = 454, so a place that lands at 520 is pulled in to 454. The height isn't
    // changed.
    return {std::min(shifted(place).x, visibleSize.width - size.width / 2 - EdgeMargin), place.y};
}

// --- dressing

void SeasonActivityLayer::showDressBar() {
    const std::string picture = asset("{0}/dress/bar_dress/bar.png", season().name);
    Sprite* bar = addPicture(contentNode, picture, onScreen(0.75f, 0.4f), DressBarZ);
    const auto play = [this, bar] {
        bar->remove();
        // The game is a pointer to a member function, hence the call through this.
        tell(season().handOver, [this] { (this->*season().game)(); });
    };
    // The last argument puts a "{0}" back into the result: for spring the pattern becomes
    // spring/dress/bar_dress/spring_{0}.png, and offer fills in the garment.
    offer(bar, {.names = season().garments,
                .picture = asset("{0}/dress/bar_dress/{1}_{2}.png", season().name, season().name, "{0}"),
                .taken = [this](std::string_view garment) { changeCloth(garment); },
                .then = play});
}

void SeasonActivityLayer::changeCloth(std::string_view garment) {
    // Full opacity makes the garment show even where the scene keeps it transparent until it is
    // put on.
    sprite(garment)->setOpacity(255);
    sprite(garment)->setTexture(asset("{0}/dress/{1}_{2}.png", season().name, season().name, garment));
}

// --- spring

void SeasonActivityLayer::countButterFly() {
    for (Point place : ButterflyPlaces) {
        const int kind = 1 + randomBelow(ButterflyKinds);
        // The kind is filled in now, while "{0}" is passed through to stay open for the frame
        // number.
        const std::string frames = asset("spring/butterfly_activity/butterfly_{0}/frame_{1}.png", kind, "{0}");
        const std::string first = filled(frames, 1);
        div* target = addTapTarget(contentNode, first, keptInSight(place, sizeOf(first)), CollectibleZ,
                                   [this](div* butterfly) { onButterFlyClicked(butterfly); });
        // The film runs on the button's first child, so this relies on addButton giving the button
        // one.
        target->children().front()->run(forever(film(frames, 1, 8, 0.2f)));
    }
}

void SeasonActivityLayer::onButterFlyClicked(div* butterfly) {
    butterfly->remove();
    // Counts first, so the clips run from 1 to 5. Another place for a butterfly needs another
    // number clip. The count isn't set back, which relies on spring being played once per layer.
    speak(clip("spring/instructions/{0}", ++caughtButterflies));
    if (caughtButterflies == std::ssize(ButterflyPlaces)) endSeasonAfter(1.2f);
}

// --- summer

void SeasonActivityLayer::makeLemonade() {
    if (!loadScene(filled(SceneFile, "summer_lemonade"), {"bar"})) return;
    for (SceneObjectDataSchema& object : sceneData->objects) placeObject(object, contentNode);  // they wait
    offer(node("bar"), {.names = {"water", "lemon", "honey"},
                        .picture = asset("summer/activity/bar_ingredient/{0}.png"),
                        .taken =
                            [this](std::string_view ingredient) {
                                // The ingredient is in view for 1.2 s and fades for 0.5 s, so the
                                // next one is offered at 1.6 s, in the last tenth of a second of
                                // the fade.
                                if (showAtWork(ingredient, 1.2f)) speak(clip("summer/instruction/{0}", ingredient));
                            },
                        .pause = 1.6f,
                        .then =
                            [this] {
                                // The result isn't looked at: the season ends with or without a
                                // mixing object. The finale starts at 1.5 s, while the mixing
                                // still shows.
                                showAtWork("mixing", 2.6f);
                                endSeasonAfter(1.5f);
                            }});
}

// The object appears, moves and fades. False when the scene hasn't got it.
bool SeasonActivityLayer::showAtWork(std::string_view objectId, float seconds) {
    Node* thing = node(objectId);
    if (!thing) return false;
    thing->setOpacity(255);
    const SceneObjectDataSchema* object = getObjectData(thing);
    // Plays just the first animation. An object without one still appears and fades.
    if (object && !object->animations.empty()) runAnimation(thing, object->animations.front());
    thing->run(sequence(wait(seconds), fadeOut(0.5f)));
    return true;
}

// --- autumn

void SeasonActivityLayer::collectLeaves() {
    // The scene's own dry leaves make way for ones that can be tapped.
    for (Node* leaf : DomUtils::querySelectorAll(contentNode, "dryleaf")) leaf->remove();
    leavesLeft = int(std::size(LeafPlaces));
    // All leaves move by the same amount, which keeps their pattern. If 150 must stay clear and
    // the first leaf lands at 115, each moves 35 to the right; if it lands at 160, none moves.
    const Point aside{std::max(0.f, ClearOfHomeButton - shifted(LeafPlaces[0]).x), 0};
    for (Point place : LeafPlaces) {
        const std::string picture = asset("autumn/collecting_leaf_activity/leaf_{0}.png", 1 + randomBelow(LeafKinds));
        addTapTarget(contentNode, picture, shifted(place) + aside, CollectibleZ,
                     [this](div* leaf) { onLeafClicked(leaf); });
    }
}

void SeasonActivityLayer::onLeafClicked(div* leaf) {
    --leavesLeft;
    // The count has already gone down, so the first of six leaves lies 25 above the foot of the
    // pile and the last one right at the foot.
    leaf->setPosition(keptInSight(FootOfPile + Point{0, LeafThickness * float(leavesLeft)}, leaf->contentSize()));
    if (leavesLeft == 0) endSeasonAfter(1.5f);
}

// --- winter

void SeasonActivityLayer::makeSnowman() {
    const std::string body = asset("winter/activity/snowman_body.png");
    addPicture(contentNode, body, onScreen(0.65f, 0.1f) + Point{0, sizeOf(body).height / 2}, SnowmanZ, "snowman");
    const std::string bar = asset("summer/activity/bar_ingredient/bar.png");
    // Leaves a gap of 0.05 of the bar's width to the right edge.
    const Point atEdge = onScreen(1, 0.55f) - Point{0.55f * sizeOf(bar).width, 0};
    const auto putOn = [this](std::string_view part) {
        // Parts have no coordinates of their own: each is centred on the body, so its picture has
        // to be drawn to fit from there.
        addPictureInCenter(node("snowman"), asset("winter/activity/snowman_{0}.png", part));
    };
    // Each name goes into two paths, the picture in the bar and the part on the snowman, so both
    // files must use this very spelling.
    offer(addPicture(contentNode, bar, atEdge, SnowmanBarZ, "bar"),
          {.names = {"buttons", "cap", "hand", "nose", "scalf"},
           .picture = asset("winter/activity/bar_assets/winter_{0}.png"),
           .taken = putOn,
           .pause = 0.1f,
           .then = [this] { endSeasonAfter(1.5f); },
           .scale = 0.5f});
}

}  // namespace WhApp::ActivityCommon
