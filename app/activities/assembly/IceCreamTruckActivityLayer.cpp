/*
 * Plays a scene of serving ice cream. A truck drives in, a child shows a sample in a cloud, and
 * then a station opens where shelves of bases, scoops, fruits and toppings follow each other. The
 * options lead to processIceCreamItem, which builds one tree of sprites: the base stands on the
 * platform, the scoops are children of the base, and decorations are children of the top scoop.
 * The next button is held back until the current step has what it needs, and on the last shelf it
 * ends the game.
 */
#include "activities/assembly/IceCreamTruckActivityLayer.h"

#include "services/ResourceLoader.h"

namespace WhApp::ActivityCommon {

namespace {

const OwnPageSettings truckPage{
    .activity = {.name = "IceCreamTruckActivityLayer",
                 .folder = "activities/icecream_activity/",
                 .adId = "WHAdId_IceCreamTruckActivity_Top",
                 .reports = Reports::Activity,
                 .pageName = "IceCreamTruckActivity",
                 .startEvent = "IceCreamTruckActivityStart",
                 .contentZ = 1,
                 .replay = spinningReplay("StoryApps/Larchpool/chrome/button/button_replay.png")},
    .interstitial = OwnPageSettings::AfterAWhile,
    .topBarColor = "DAE5E3",
    .replayLimit = 3};
const OwnPageRow<IceCreamTruckActivityLayer> row{truckPage.activity.name};

// Measured in screens, so the drive takes equally long on wide and narrow ones if the truck keeps
// its share of the width.
constexpr float TruckSpeed = 0.23f;  // screens a second
constexpr float HalfTurnSeconds = 0.4f, FadeSeconds = 2, KidSeconds = 4;
constexpr Point Tyres[] = {{0.1741f, 0.035f}, {0.6373f, 0.008f}};  // shares of the truck
constexpr int TruckZ = 10, BoyZ = 100, CloudZ = 110, ButtonZ = 2, ShelfZ = 500, PlatformZ = 10000, RewardZ = 10000;
constexpr int BaseZ = 100, ScoopZ = 1, FrontZ = 1000;
constexpr int FirstBoxTag = 4000;
constexpr std::string_view ScoopPicture = "station_items/scoops/{0}.png";

struct Shelf {
    std::string_view picture;
    std::array<std::string_view, 4> options;  // the lower row first
    const char* task;
};
// Indexed by Category, so the rows must stand in the order of its values, which is also the order
// of play. The names in the first row must occur in Bases too, where placeBase looks them up.
constexpr Shelf Shelves[] = {
    {"tray_items/cones/i_{0}.png", {"cone", "cup", "glass_bowl", "waffle"}, "icecream_truck_cones"},
    {ScoopPicture, {"scoop_1", "scoop_2", "scoop_3", "scoop_4"}, "icecream_truck_scoops"},
    {"tray_items/fruits/{0}.png",
     {"fruits_blueberry", "fruits_cherries", "fruits_kiwi", "fruits_strawberry"},
     "icecream_truck_fruits"},
    {"tray_items/toppings/{0}.png",
     {"topping_jelly", "topping_rolls", "topping_sprinkles", "topping_mint"},
     "icecream_truck_toppings"}};

// The scoops lie between a base's back and its front.
struct Base {
    std::string_view name, back, front;
    float ofBase, ofScoop;  // shares of their heights, which add up to the first scoop's y
};
// With a base 200 high and a scoop 100 high, the first scoop lies at 180 + 50 = 230 on the cone
// and at 200 - 50 = 150 in the glass bowl, so it sinks in. An empty front means that nothing
// covers the scoops.
constexpr Base Bases[] = {{"cone", "cone", "", 0.9f, 0.5f},
                          {"cup", "cup_back", "cup_front", 0.95f, 0},
                          {"glass_bowl", "i_glass_bowl_back", "i_glass_bowl_front", 1, -0.5f},
                          {"waffle", "waffle_cone_back", "waffle_cone_front", 0.95f, 0}};

// The name must be one in the table, because the result of the search is used without a test.
const Base& baseNamed(std::string_view name) {
    return *std::ranges::find(Bases, name, &Base::name);
}

std::string_view soundOfDecoration(std::string_view name) {
    if (name == "topping_rolls") return "roll";
    return name == "topping_sprinkles" ? "sprinkle" : "fruits_drop";
}

}  // namespace

IceCreamTruckActivityLayer::IceCreamTruckActivityLayer(const Url& uri) : OwnPageActivityLayer(truckPage, uri) {}

// --- the arrival

void IceCreamTruckActivityLayer::loadView() {
    ads->useRefreshedBanner("WHAdId_IceCreamTruckActivity_Bottom");
    loadBackground(asset("background_scene_1.png"));
    createAndLoadTruck();
}

void IceCreamTruckActivityLayer::createAndLoadTruck() {
    const std::string picture = asset("icecream_truck.png");
    const float width = sizeOf(picture).width;
    // The truck starts beyond the left edge. On a screen 1000 wide, a truck of 500 starts at -600,
    // travels 1300 and stops at 700, which takes 1300 / 230, about 5.7 seconds.
    const float start = -1.2f * width, way = visibleSize.width - 0.6f * width - start;
    const float seconds = way / (TruckSpeed * visibleSize.width);
    Sprite* truck = addPicture(contentNode, picture, {start, visibleSize.height / 2}, TruckZ, "truck");
    truck->run(moveBy(seconds, {way, 0}));
    // The tyres are children of the truck and travel with it. The number of half turns is rounded
    // down: 5.7 seconds give 14 of them, 5.6 seconds in all, so they don't spin on after the truck
    // has stopped.
    for (const Point at : Tyres)
        addPicture(truck, asset("icecream_truck_tire.png"), shareOf(truck, at.x, at.y))
            ->run(repeat(std::uint32_t(seconds / HalfTurnSeconds), rotateBy(HalfTurnSeconds, 180)));
    AudioManager::getInstance()->playQuestionEffect(clip("i_van"));
    // One second of rest after the arrival.
    after(seconds + 1, [this] { showKid(); });
}

void IceCreamTruckActivityLayer::showKid() {
    const std::string boyPicture = asset("boy.png"), cloudPicture = asset("icecream_cloud.png");
    const float boyWidth = sizeOf(boyPicture).width, y = visibleSize.height / 2;
    Sprite* boy = addPicture(contentNode, boyPicture, {0.8f * boyWidth, y}, BoyZ, "boy");
    Sprite* cloud = addPicture(contentNode, cloudPicture, {boyWidth + 0.6f * sizeOf(cloudPicture).width, y}, CloudZ);
    Sprite* sample = createSampleIceCream();
    sample->setPosition(shareOf(cloud, 0.5f, 0.4f));
    cloud->add(sample);
    // Needed for the fade below, or the sample would stand there in full while its cloud is still
    // faint. createBase sets the same on the cone, which passes it on to the scoops.
    cloud->setOpacityCascades(true);
    for (Sprite* appearing : {boy, cloud}) letAppear(appearing, FadeSeconds);
    playSound("icecream_truck_wish");
    // The fade takes 2 of these 4 seconds; the rest is for looking at the wish.
    after(KidSeconds, [this] { createTruckScene(); });
}

Sprite* IceCreamTruckActivityLayer::createBase(std::string_view name) const {
    constexpr std::string_view Picture = "station_items/cone_options/{0}.png";
    const Base& base = baseNamed(name);
    // The back is the sprite that is returned, not yet added to anything, and the front is its
    // child. Scoops added later at ScoopZ therefore come between the two.
    Sprite* back = Utilities::createSprite(asset(Picture, base.back));
    back->setOpacityCascades(true);
    DomUtils::setSelector(back, name);
    if (base.front.empty()) return back;
    const std::string front = asset(Picture, base.front);
    // The upper edges of back and front meet. With a back 200 high and a front 120 high, the
    // middle of the front is at 140 and it reaches from 80 to 200.
    addPicture(back, front, shareOf(back, 0.5f, 1) - Point{0, sizeOf(front).height / 2}, FrontZ);
    return back;
}

Sprite* IceCreamTruckActivityLayer::createSampleIceCream() const {
    Sprite* cone = createBase("waffle");
    auto above = [](const Sprite* item, float share) {
        return item->position() + Point{0, share * item->contentSize().height};
    };
    // The sample is set by hand and doesn't go through stack, so the game's own base, top item and
    // scoop count stay untouched.
    Sprite* lower = addPicture(cone, asset(ScoopPicture, "scoop_1"), shareOf(cone, 0.5f, 0.95f), ScoopZ);
    Sprite* upper = addPicture(cone, asset(ScoopPicture, "scoop_2"), above(lower, 0.5f), ScoopZ);
    addPicture(cone, asset("station_items/syrups/toping_syrup_strawberry.png"), above(upper, 0.1f), ScoopZ);
    return cone;
}

// --- the station

void IceCreamTruckActivityLayer::createTruckScene() {
    // The shelf can come before the button because building it doesn't use doneButton_. The first
    // tap does, through allowNext, so the button must exist by the end of this method.
    newScreen(asset("background_objects/i_bg.png"));
    createOptionsShelf(Cones);
    createFinalizeButton();
    createPlatformBase();
}

void IceCreamTruckActivityLayer::createOptionsShelf(Category category) {
    events().dropFingers();  // a double tap on the next button passes no shelf
    shelfCategory_ = category;
    // The options are children of their boxes and go with them.
    for (Node* old : DomUtils::querySelectorAll(contentNode, "shelf")) old->remove();
    const Shelf& shelf = Shelves[category];
    const std::string boxPicture = asset("tray_items/i_box.png");
    const Size size = sizeOf(boxPicture);
    // A block of two by two boxes around the point at 0.75 and 0.6 of the screen: its corner lies
    // one whole box to the left and below.
    const Rect block(onScreen(0.75f, 0.6f) - Point{size.width, size.height}, size * 2);
    const GridSchema grid = LayoutHelper::getLocationsInGrid(block, LayoutGrid::Regular, 2, 2);
    for (int index = 0; const std::string_view name : shelf.options) {
        Sprite* box = addPicture(contentNode, boxPicture, grid.cells[index], ShelfZ, "shelf");
        // The index moves on here, after the cell was read above, so the tags run from 4000 to
        // 4003. Each shelf needs exactly as many options as the grid has cells.
        box->setTag(FirstBoxTag + index++);
        addButton(
            box, asset(shelf.picture, name), size.center(), 0, filled("shelfOption_{0}", name),
            [this, category, name] { processIceCreamItem(category, name); }, DivTouchEffect::Jelly);
    }
    AudioManager::getInstance()->playQuestionEffect(ResourceLoader::getInstance()->getAudio(shelf.task));
}

void IceCreamTruckActivityLayer::createFinalizeButton() {
    const std::string picture = asset("background_objects/button/i_next.png");
    doneButton_ = addButton(
        contentNode, picture, onScreen(0.75f, 0.2f), ButtonZ, "doneButton", [this] { onNextButton(); },
        DivTouchEffect::Key);
    doneButton_->setImageSrc(picture, picture);
    // Nothing has been chosen yet; placeBase opens the button.
    allowNext(false);
}

void IceCreamTruckActivityLayer::createPlatformBase() {
    const std::string picture = asset("background_objects/i_platform.png");
    Sprite* platform = addPicture(contentNode, picture, {0.25f * visibleSize.width, sizeOf(picture).height / 2},
                                  PlatformZ, "stationBase");
    // The question box marks the spot where the base will stand; placeBase uses the same shares
    // and takes the box away.
    addPicture(platform, asset("background_objects/i_question_box.png"), shareOf(platform, 0.5f, 0.35f), 1,
               "question_box");
}

// --- touches

void IceCreamTruckActivityLayer::onNextButton() {
    playSound(clip("done_button"));
    if (shelfCategory_ == Toppings || (shelfCategory_ == Scoops && softyServed_)) return finalizeIceCream();
    // This can't run past the last shelf, since Toppings has returned above.
    createOptionsShelf(Category(shelfCategory_ + 1));
    // On the scoops shelf the button is closed until a scoop lies there. On the later shelves it
    // is open at once, so fruits and toppings can be passed over.
    allowNext(topItem_ != nullptr);
}

// Not while the ice cream lacks a base or a scoop.
void IceCreamTruckActivityLayer::allowNext(bool isAllowed) {
    isAllowed ? doneButton_->resumeClickProcessing() : doneButton_->pauseClickProcessing();
}

void IceCreamTruckActivityLayer::processIceCreamItem(Category category, std::string_view name) {
    // A finished ice cream can't be changed, though the shelf may still be there to tap.
    if (isComplete()) return;
    if (category == Cones) return placeBase(name);
    if (category == Scoops) return placeScoop(name);
    decorate(category, name);
}

void IceCreamTruckActivityLayer::placeBase(std::string_view name) {
    // The scoops are children of the base and would vanish with it, so the base is fixed once the
    // first one lies on it. Until then a new choice replaces the old one.
    if (topItem_) return disabledOptionChosen();
    if (Node* question = node("question_box")) question->remove();
    if (iceCreamBase_) iceCreamBase_->remove();
    Node* platform = node("stationBase");
    // The name is kept as well, because placeScoop needs the shares of this base.
    iceCreamBase_ = createBase(baseName_ = name);
    iceCreamBase_->setPosition(shareOf(platform, 0.5f, 0.35f));
    platform->add(iceCreamBase_, BaseZ);
    // On any other shelf a base alone isn't enough to go on.
    if (shelfCategory_ == Cones) allowNext(true);
}

void IceCreamTruckActivityLayer::placeScoop(std::string_view name) {
    if (!iceCreamBase_ || scoopCount_ == maxScoops) return disabledOptionChosen();
    if (hasSwirl_) return;
    Sprite* scoop = Utilities::createSprite(asset(ScoopPicture, name));
    const Base& base = baseNamed(baseName_);
    // This height counts for the first scoop alone; stack works out the later ones from the scoop
    // below.
    stack(scoop, base.ofBase * iceCreamBase_->contentSize().height + base.ofScoop * scoop->contentSize().height);
    playSound(clip("scoop"));
    syrupAllowed_ = true;
}

void IceCreamTruckActivityLayer::stack(Sprite* item, float firstY) {
    // Each further item lies half its own height above the one before: scoops 100 high come to
    // 230, 280 and 330. The positions can be compared because they are all measured in the base.
    const float y = topItem_ ? topItem_->position().y + item->contentSize().height / 2 : firstY;
    item->setPosition(iceCreamBase_->contentSize().width / 2, y);
    iceCreamBase_->add(item, ScoopZ);
    // From now on decorations go to this scoop; those on the lower scoops stay where they are.
    topItem_ = item;
    ++scoopCount_;
    allowNext(true);
}

void IceCreamTruckActivityLayer::decorate(Category category, std::string_view name) {
    if (!topItem_) return disabledOptionChosen();
    // Choosing the same decoration again replaces it, so one scoop never carries it twice.
    // Different ones may lie together.
    if (Node* same = DomUtils::querySelector(topItem_, name)) same->remove();
    const std::string_view picture =
        category == Fruits ? "station_items/fruits/{0}.png" : "station_items/toppings/{0}.png";
    addPictureInCenter(topItem_, asset(picture, name), 0, name);
    playSound(clip(soundOfDecoration(name)));
    syrupAllowed_ = false;
}

// --- the end

void IceCreamTruckActivityLayer::finalizeIceCream() {
    // Closed first, so that a second tap can't finish the ice cream again.
    allowNext(false);
    completeActivity();
}

void IceCreamTruckActivityLayer::showReplayButton() {
    // Added to the layer itself and not to contentNode, so the picture covers the station.
    Sprite* reward = addPicture(this, asset("background_objects/reward_screen.png"), visibleSize.center(), RewardZ);
    letAppear(reward, FadeSeconds);
    // The choice between going back and offering a replay comes last, after the word has been
    // said. The base's method is named in full there; a plain call would come back to this one and
    // start the reward again.
    play(script({{0, applause()},
                 {3, noise(clip("i_van"))},
                 {0, sayLetter("i", "word_icecream")},
                 {0, [this] { isLastPlay() ? navigateBackCallback() : OwnPageActivityLayer::showReplayButton(); }}}));
}

void IceCreamTruckActivityLayer::reportBack() {
    // Going back ends the row of replays, so the count starts again from 0.
    counters().replays = 0;
    OwnPageActivityLayer::reportBack();
}

}  // namespace WhApp::ActivityCommon
