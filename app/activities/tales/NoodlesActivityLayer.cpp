/*
 * Leads through a recipe as a chain: each finished step speaks the next instruction through `tell`
 * and passes on the callback that unlocks the next tool. The shelf sets `selectedPacket`, which
 * picks the pictures from then on, and the first knob sets `burnerSide`, which decides where
 * things land on the stove. Scene files supply the shelf, kitchen and table, whose pictures are
 * wrapped in buttons as they are shown. At the table the toppings are gathered in
 * `toppingsInBowl`, and `biteCount` then lets noodles and toppings take turns until the bowl is
 * empty.
 */
#include "activities/tales/NoodlesActivityLayer.h"

#include "activities/tales/PlacedButton.h"
#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings noodlesSettings{.name = "NoodlesActivityLayer",
                                       .folder = "activities/noodles_activity/",
                                       .reports = Reports::ActivityByName,
                                       .color = {156, 156, 205, 255},
                                       .replay = LoneReplay};
const GameRow<NoodlesActivityLayer> row{noodlesSettings.name};

constexpr std::string_view SceneFile = "json/activities/noodles_activity/noodlesActivity_scene_{0}.json";
constexpr std::string_view SoundId = "noodles_activity_{0}";
constexpr std::string_view PacketPicture = "noodle_packet/{0}_noodles.png",
                           EndNoodles = "end_noodle_bowl/{0}_noodles_in_bowl{1}.png";

// The strings fill the patterns for pictures and sounds: the first packet shows
// `ham_egg_curly_noodles.png`, speaks `noodles_activity_ham_egg_noodles`, and later uses `ham_egg`
// for its sachet and bowl and `curly` for its block of noodles.
constexpr NoodlesActivityLayer::Packet Packets[] = {{"ham_egg_curly", "ham_egg_noodles", "ham_egg", "curly"},
                                                    {"shrimp_smooth", "shrimp_noodles", "shrimp", "smooth"},
                                                    {"spicy_smooth", "spicy_noodles", "spicy", "smooth"},
                                                    {"veggie_curly", "veggie_noodles", "veggie", "curly"}};
// Where a thing goes that is dropped on the flame, or on the pan.
constexpr NoodlesActivityLayer::Hole PanHole{177.48f, 282.48f, 125.86f}, JugHole{255.74f, 355.74f, 175.2f},
    NoodleHole{178.89f, 283.89f, 160.45f}, SeasoningHole{212.55f, 317.55f, 174.61f};
constexpr float WelcomeSeconds = 7.7f, LidWaits = 5, LidComesOffAt = 50;
constexpr float SlightOverlap = 5;  // percent

// The buttons of the panel's two pages, row by row from the bottom.
const std::vector<std::string> ToppingPages[] = {
    {"boiled_egg", "fried_egg", "shrimp", "fish_cake"},
    {"prev", "ham_strands", "next", "chives", "nori_strands", "peas", "nori_sheets", "sesame_leaves", "bell_pepper"}};
// These are too small for a bite of their own, and go with the last noodles.
constexpr std::string_view Sprinkles[] = {"ham_strands", "chives", "nori_strands", "peas", "bell_pepper"};
constexpr int LastNoodleStage = 4;

bool isNarrow() {
    return Utilities::getAspectRatio() < 1.5f;
}

// The item must have a child, and the first one must be its picture, as the cast isn't checked.
Sprite* pictureIn(const div* item) {
    return static_cast<Sprite*>(item->children().front().get());
}

// The jug and the sachet.
void pourOut(div* item, Action pouring) {
    pictureIn(item)->run(std::move(pouring));
    // The pouring film has to be over within these 1.2 seconds to be seen in full: the jug's takes
    // 3 times 0.3 seconds, the sachet's 2 times 0.4.
    item->run(sequence(wait(1.2f), fadeOut(1)));
}

void slideOntoCounter(Node* thing) {
    // Starts beyond the right edge: on a screen 600 wide, the thing slides from x 780 to 480.
    thing->setPosition(onScreen(1.3f, 0.383f));
    thing->run(moveTo(2, onScreen(0.8f, 0.383f)));
}

void swapChopsticks(Node* shown, Node* hidden) {
    for (Node* chopsticks : {shown, hidden}) {
        chopsticks->stopActions();
        chopsticks->run(fadeTo(0.5f, chopsticks == shown ? 255 : 0));
    }
}

}  // namespace

NoodlesActivityLayer::NoodlesActivityLayer(const Url& uri) : ActivityLayer(noodlesSettings, uri) {}

void NoodlesActivityLayer::tell(float seconds, std::string_view step, std::function<void()> then) {
    prompt(seconds, filled(SoundId, step), std::move(then));
}

// --- the shelf

void NoodlesActivityLayer::loadView() {
    preloadAudioEffects({"noodles_activity_welcome", "noodles_activity_eat"});
    if (!loadScene(filled(SceneFile, 1), {"noodle_shelf"})) return;
    showScene([this](Sprite* picture, const SceneObjectDataSchema& object) {
        const float halfWidth = picture->contentSize().width / 2;
        // On narrow screens, such as 4:3, the shelf is pushed against the left edge and the hand
        // against the right one, by half their widths.
        if (object.objectId == "noodle_shelf" && isNarrow()) picture->setPosition(halfWidth, object.y);
        if (object.objectId == "mrnoodle_hand_down" && isNarrow())
            picture->setPosition(visibleSize.width - halfWidth, object.y);
    });
    stockShelf(sprite("noodle_shelf"));
    narrate();
    after(WelcomeSeconds, [this] { gameStarted = true; });
}

void NoodlesActivityLayer::stockShelf(Sprite* shelf) {
    const Size size = shelf->contentSize();
    // A margin of 2.5 percent on either side leaves 95 percent for the packets. The grid has four
    // cells, and the loop below takes one for each packet without checking, so a fifth packet
    // needs a larger grid.
    const Rect inside{shareOf(shelf, 0.025f, 0.025f), Size{0.95f * size.width, 0.95f * size.height}};
    const GridSchema grid = LayoutHelper::getLocationsInGrid(inside, LayoutGrid::Regular, 2, 2);
    auto cell = grid.cells.begin();
    for (const Packet& packet : Packets) {
        const auto choose = [this, packet] {
            // Taps before the welcome is over do nothing. The first one after it also clears the
            // flag, so a second packet can't be chosen while the kitchen loads.
            if (!std::exchange(gameStarted, false)) return;
            selectedPacket = packet;
            speak(filled(SoundId, packet.soundName));
            loadCookingScene();
        };
        addButton(shelf, asset(PacketPicture, packet.name), *cell++, 100, "noodle_option_div", choose,
                  DivTouchEffect::TouchBegin)
            ->setName(packet.name);
    }
}

// --- the kitchen

void NoodlesActivityLayer::loadCookingScene() {
    if (!loadScene(filled(SceneFile, 2), {"saucepan", "fork", "spoon", "stove_knob_1", "stove_knob_2"})) return;
    showScene([this](Sprite* picture, const SceneObjectDataSchema& object) { furnishKitchen(picture, object); });
    for (std::string_view knob : {"stove_knob_1", "stove_knob_2"})
        if (node(knob) && !sceneHas({"saucepan", "fire_" + sceneData->find(knob)->name})) return;
    narrate();
}

void NoodlesActivityLayer::furnishKitchen(Sprite* picture, const SceneObjectDataSchema& object) {
    const std::string& id = object.objectId;
    // This comes first, so a flame must have some opacity in the scene file, or it is removed here
    // and can't be lit later.
    if (object.opacity <= 0) return picture->remove();
    if (id == "mrnoodle") {
        if (!isNarrow()) return;
        picture->setPosition(picture->contentSize().width / 2, object.y);
        picture->setScale(0.35f);
    } else if (id.starts_with("stove_knob_")) {
        div* knob = wrapInButton(picture, {}, DivTouchEffect::TouchBegin);
        knob->onClick([this, knob, side = object.name] { onKnobTurnedOn(knob, side); });
    } else if (id == "saucepan" || id == "fork" || id == "spoon") {
        div* item = wrapInButton(picture, {}, DivTouchEffect::DraggableDiv);
        item->pegMatchThreshold = SlightOverlap;
        item->resumeClickProcessing();  // until its turn, it only gives way under the finger
        // Kept for `spoonGoesBack`, which returns the utensil to this place after stirring.
        DomUtils::setData(item, "OriginalPos", std::make_shared<Point>(item->position()));
        if (id != "saucepan") return utensils.push_back(item);
        panDiv = item;
        addPictureInCenter(panDiv, asset("kitchen_elements/lid.png"), 100, "lid");
    } else {
        // This catches whatever has no branch above, so a new object in the scene file stays
        // unseen until it gets one.
        picture->setOpacity(0);  // the fires
    }
}

div* NoodlesActivityLayer::addItem(std::string_view picture, Point at, int z, std::string_view selector) {
    div* item = addButton(contentNode, picture, at, z, selector, {}, DivTouchEffect::DraggableDiv);
    item->pegMatchThreshold = SlightOverlap;
    return item;
}

void NoodlesActivityLayer::allowDropInto(div* item, Node* target, const Hole& hole, std::function<void()> dropped) {
    // The place is worked out when the drop is set up, not when it happens, so a knob must have
    // been turned before: with no side chosen, the left place would be used.
    const Point place = shifted({burnerSide == "right" ? hole.rightX : hole.leftX, hole.y});
    item->allowDrop(target, [item, place, dropped] {
        item->setPosition(place);
        dropped();
    });
}

void NoodlesActivityLayer::onKnobTurnedOn(div* knob, const std::string& side) {
    // The first knob turned decides the burner. The side isn't reset later, so from then on the
    // other knob does nothing.
    if (burnerSide != "none") return;
    burnerSide = side;
    litKnob = knob;
    knob->run(rotateTo(1, 45));
    node("fire_" + side)->run(sequence(fadeIn(2), forever(film(asset("kitchen_elements/fire_{0}.png"), 1, 2, 0.3f))));
    tell(2, "place_saucepan", [this] { setPanDraggable(); });
}

void NoodlesActivityLayer::setPanDraggable() {
    allowDropInto(panDiv, node("fire_" + burnerSide), PanHole,
                  [this] { tell(0.5f, "lift_lid", [this] { setLidDraggable(); }); });
}

void NoodlesActivityLayer::setLidDraggable() {
    Node* lid = node("lid");
    // The lid comes off by a drag or by this timer. Each way disarms the other, so that
    // `onPanLidOpened` runs once and brings just one jug.
    lid->once(LidWaits, "autoOpenLid", [this] { autoOpenLid(); });
    const auto lifted = [this, lid](const Touch& touch) {
        // A drag of 30 across and 40 up is exactly 50 points and doesn't count yet. The timer
        // keeps running after such a short one.
        if (touch.location.distanceTo(touch.startLocation) <= LidComesOffAt) return false;
        lid->unschedule("autoOpenLid");
        lid->run(sequence(fadeOut(1), removeSelf()));
        tell(0.5f, "pour_water", [this] { onPanLidOpened(); });
        return true;
    };
    onDrag(lid, {.dropped = lifted, .goesHome = false});
}

void NoodlesActivityLayer::autoOpenLid() {
    Node* lid = node("lid");
    lid->removeListeners();  // also from under a finger
    lid->run(sequence(moveBy(0.5f, {40, 40}), fadeOut(1), removeSelf()));
    tell(1, "pour_water", [this] { onPanLidOpened(); });
}

void NoodlesActivityLayer::onPanLidOpened() {
    div* jug = addItem(asset("kitchen_elements/jug_of_water.png"), onScreen(0.8f, 0.498f), 10, "jug");
    allowDropInto(jug, panDiv, JugHole, [this, jug] {
        pourOut(jug, film(asset("kitchen_elements/pouring_water_frame_{0}.png"), 1, 3, 0.3f));
        // The packet comes after the pouring, as the jug begins to fade.
        after(1.2f, [this] { showNoodlePacket(); });
    });
}

void NoodlesActivityLayer::showNoodlePacket() {
    div* packet = addButton(contentNode, asset(PacketPicture, selectedPacket.name), {}, 100, "noodlePacket", {},
                            DivTouchEffect::TouchBegin);
    packet->onClick([this, packet] {
        // The lock keeps a second tap from opening the packet twice, and stopping the actions ends
        // the slide, so that the position read below is where it stays.
        packet->lock();
        packet->stopActions();
        packet->run(sequence(fadeOut(0.2f), removeSelf()));
        // One that is caught as it comes in opens where its noodles can be reached.
        const float farthest = visibleSize.width - packet->contentSize().width / 2;
        openNoodlePacket({std::min(packet->position().x, farthest), packet->position().y});
    });
    slideOntoCounter(packet);
    tell(2, "open_packet");
}

void NoodlesActivityLayer::openNoodlePacket(Point position) {
    const auto addHalf = [&](std::string_view half) {
        return addPicture(contentNode, asset("noodle_packet/{0}_packet_{1}.png", selectedPacket.flavour, half),
                          position, 100);
    };
    addHalf("top")->run(sequence(moveBy(1.5f, {0, 35}), fadeOut(1)));
    Sprite* bottom = addHalf("bottom");
    // Block and sachet lie at the same place behind the two halves of the packet, whose z is 100.
    // They come into view as the top half lifts off; the bottom half stays until the noodles are
    // in the pan.
    div* block = addItem(asset("noodle_packet/{0}_noodle.png", selectedPacket.noodleShape), position, 10, "noodleSp");
    div* sachet =
        addItem(asset("seasoning_packet/{0}_seasoning.png", selectedPacket.flavour), position, 11, "seasoningSp");
    sachet->swallowTouches = false;  // until its turn, a finger on it moves the noodles below
    sachet->resumeClickProcessing();
    allowDropInto(block, panDiv, NoodleHole, [this, bottom, block, sachet] {
        bottom->run(fadeOut(0.5f));
        block->run(sequence(moveBy(3, {0, -35}), fadeOut(1)));
        tell(0, "put_seasoning", [this, sachet] { setSeasoningDraggable(sachet); });
    });
    tell(2.5f, "boil_noodles");
}

void NoodlesActivityLayer::setSeasoningDraggable(div* sachet) {
    const std::string stem = asset("seasoning_packet/{0}_seasoning", selectedPacket.flavour);
    // With the noodles in the pan, the sachet keeps its touches to itself again.
    sachet->swallowTouches = true;
    allowDropInto(sachet, panDiv, SeasoningHole, [this, sachet, stem] {
        // The flavour is already filled into the stem, so the `{0}` added here is left for the
        // film's frame number.
        pourOut(sachet, film(stem + "_open_{0}.png", 1, 2, 0.4f));
        tell(2.2f, "stir_pot", [this] { activateSpoonDrag(); });
    });
}

void NoodlesActivityLayer::activateSpoonDrag() {
    // Fork and spoon both work, and whichever reaches the pan first does the stirring.
    for (div* utensil : utensils) utensil->allowDrop(panDiv, [this, utensil] { onSpoonDraggedToPan(utensil); });
}

void NoodlesActivityLayer::onSpoonDraggedToPan(div* utensil) {
    for (div* each : utensils) each->lock();
    stirringUtensil = utensil;
    // The utensil turns about its lower end while it stirs, which is why the position below is
    // that of its foot and not of its middle. With a pan 100 high and a utensil 80 high, the foot
    // is at 35 - 40 = -5, just under the pan's middle.
    utensil->setAnchor(0.5f, 0);
    utensil->setPosition(panDiv->position() +
                         Point{0, 0.35f * panDiv->contentSize().height - 0.5f * utensil->contentSize().height});
    // After the first turn to -45 degrees, it swings by 90 to 45 and back, over and over, until
    // `spoonGoesBack` stops it.
    utensil->run(sequence(rotateBy(0.5f, -45), forever(sequence(rotateBy(1, 90), rotateBy(1, -90)))));
    tell(2.5f, "turn_stove_off", [this] { litKnob->onClick([this] { onKnobTurnedOff(); }); });
}

void NoodlesActivityLayer::onKnobTurnedOff() {
    litKnob->lock();
    litKnob->run(rotateTo(1, 0));
    Node* fire = node("fire_" + burnerSide);
    // The flicker runs forever and has to be stopped before the flame fades.
    fire->stopActions();
    fire->run(fadeOut(2));
    spoonGoesBack();
    showNoodleBowl();
}

void NoodlesActivityLayer::spoonGoesBack() {
    div* utensil = stirringUtensil;
    utensil->stopActions();
    utensil->setAnchor(0.5f, 0.5f);
    // Moving the anchor from the foot back to the middle would drop the picture by half its
    // height; this shift makes up for it. A utensil 80 high is raised by 40.
    displace(utensil, {0, utensil->contentSize().height / 2});
    utensil->setRotation(0);
    utensil->run(moveTo(1, *DomUtils::getData<Point>(utensil, "OriginalPos")));
}

void NoodlesActivityLayer::showNoodleBowl() {
    Sprite* bowl = addPicture(contentNode, asset("kitchen_noodle_bowl/noodle_bowl_kitchen.png"), {}, 5, "noodleBowl");
    Sprite* noodles = addPictureInCenter(
        bowl, asset("kitchen_noodle_bowl/{0}_noodles_in_bowl_kitchen.png", selectedPacket.flavour), 0, "noodlesInBowl");
    // The noodles are in the bowl from the start, unseen, and fade in when the pan is emptied over
    // it.
    noodles->setOpacity(0);
    slideOntoCounter(bowl);
    tell(2, "pour_noodles_out", [this, noodles] { enablePanDragAfterCooking(noodles); });
}

void NoodlesActivityLayer::enablePanDragAfterCooking(Sprite* noodlesInBowl) {
    panDiv->allowDrop(noodlesInBowl->parent(), [this, noodlesInBowl] {
        panDiv->run(together(rotateTo(1, 45), fadeOut(1)));
        noodlesInBowl->run(fadeIn(1));
        after(2.5f, [this] { loadDecorationAndEatingScene(); });
    });
}

// --- the table

void NoodlesActivityLayer::loadDecorationAndEatingScene() {
    if (!loadScene(filled(SceneFile, 3), {"noodle_bowl", "chopstick_topping", "chopstick_noodles"})) return;
    // The table is a screen of its own, which comes up over the kitchen.
    contentNode->run(sequence(wait(1.5f), removeSelf()));
    contentNode = addScreenNode(this, 10);
    contentNode->setOpacityCascades(true);
    contentNode->setOpacity(0);
    showScene([this](Sprite* picture, const SceneObjectDataSchema& object) { layTable(picture, object); });
    narrate();
    play(sequence(wait(0.5f), fadeIn(1)));
    showToppingsSet(1);
}

void NoodlesActivityLayer::layTable(Sprite* picture, const SceneObjectDataSchema& object) {
    const auto asChopsticks = [&] {
        // The opacity given in the scene file moves from the picture to the button around it,
        // because `swapChopsticks` fades the button as a whole.
        picture->setOpacity(255);
        div* chopsticks = wrapInButton(picture, {}, DivTouchEffect::TouchBegin);
        chopsticks->setOpacity(int(object.opacity));
        DomUtils::setSelector(picture, "chopstick_sp");
        return chopsticks;
    };
    if (object.objectId == "noodle_bowl") {
        picture->setOpacityCascades(true);
        addPictureInCenter(picture, asset(EndNoodles, selectedPacket.flavour, 1), 1, "noodlesInBowl");
    } else if (object.objectId == "chopstick_noodles") {
        picture->setTexture(asset("chopsticks/{0}_noodle_chopsticks.png", selectedPacket.flavour));
        noodleChopsticks = asChopsticks();
    } else if (object.objectId == "chopstick_topping") {
        toppingChopsticks = asChopsticks();
    }
}

// The panel fills the strip to the right of the bowl.
void NoodlesActivityLayer::showToppingsSet(int page) {
    if (Node* old = node("toppingsContainer")) old->remove();
    // On a screen 600 wide with a bowl 300 wide, the strip is 150, the panel 135 wide, and its
    // middle 75 from the right edge.
    const float strip = (visibleSize.width - node("noodle_bowl")->contentSize().width) / 2;
    const Size size{0.9f * strip, 0.5f * visibleSize.height};
    div* panel = div::create(size);
    panel->setPosition(onScreen(1, 0.58f) - Point{strip / 2, 0});
    panel->setOpacityCascades(true);
    DomUtils::setSelector(panel, "toppingsContainer");
    contentNode->add(panel, 100);

    // Page 1 gives 2 by 2 cells and page 2 gives 3 by 3, which matches the number of names on
    // each.
    const GridSchema grid = LayoutHelper::getLocationsInGrid(Rect{{}, size}, LayoutGrid::Regular, page + 1, page + 1);
    const auto addKey = [&](const std::string& name, Point at) {
        const auto tapped = [this, name, page] {
            if (name == "prev") return showToppingsSet(1);
            if (name == "next") return page == 1 ? showToppingsSet(2) : startNoodleEatingInteractions();
            onToppingTapped(name);
        };
        div* key = addButton(panel, asset("buttons/{0}_button.png", name), at, 100, "topping_button_" + name, tapped,
                             DivTouchEffect::TouchBegin);
        // Buttons shrink to fit their cell, but the limit of 1 keeps small ones from being blown
        // up.
        key->setScale(std::min(Utilities::getScaleF(key->contentSize(), grid.cellSize), 1.f));
    };
    auto cell = grid.cells.begin();
    for (const std::string& name : ToppingPages[page - 1]) addKey(name, *cell++);
    if (page == 1)
        addKey("next", {size.width / 2, (sizeOf(asset("buttons/next_button.png")).height - size.height) / 2});
}

void NoodlesActivityLayer::onToppingTapped(const std::string& topping) {
    speak(filled(SoundId, topping));
    const std::string selector = filled("topping_{0}", topping);
    // A topping goes into the bowl once; another tap just speaks its name. So the list has no
    // duplicates, and each name in it has its picture in the bowl for `eatTopping` to remove.
    if (node(selector)) return;
    letAppear(addPictureInCenter(node("noodle_bowl"), asset("toppings/{0}.png", topping), 100, selector), 1);
    if (std::ranges::count(Sprinkles, topping) == 0) toppingsInBowl.push_back(topping);
}

void NoodlesActivityLayer::startNoodleEatingInteractions() {
    node("toppingsContainer")->remove();
    if (Node* cook = node("mrnoodle")) cook->run(fadeOut(1));
    toppingChopsticks->setOpacity(255);
    // The click belongs to this pair alone. It stays in the scene at opacity 0 while the noodle
    // pair shows, and is locked after the last bite.
    toppingChopsticks->onClick([this] { onChopSticksClicked(); });
    tell(0, "eat");
}

// Noodles and toppings take turns, as long as there are toppings.
void NoodlesActivityLayer::onChopSticksClicked() {
    // An even count is a turn for noodles, an odd one for a topping. With no topping left, the odd
    // turn is skipped: a bowl without toppings goes through counts 0, 2, 4 and 6, and is finished
    // on the fourth tap.
    if (biteCount % 2 == 1 && toppingsInBowl.empty()) ++biteCount;
    biteCount % 2 == 1 ? eatTopping() : eatNoodles();
    ++biteCount;
}

void NoodlesActivityLayer::eatTopping() {
    // Shuffling before taking the last one makes the order of the toppings random.
    std::ranges::shuffle(toppingsInBowl, rng());
    const std::string topping = toppingsInBowl.back();
    toppingsInBowl.pop_back();
    node(filled("topping_{0}", topping))->remove();
    pictureIn(toppingChopsticks)->setTexture(asset("chopsticks/{0}_chopsticks.png", topping));
    swapChopsticks(toppingChopsticks, noodleChopsticks);
}

void NoodlesActivityLayer::eatNoodles() {
    swapChopsticks(noodleChopsticks, toppingChopsticks);
    // Counts 0, 2 and 4 show pictures 2, 3 and 4 of the bowl, picture 1 being the full one. From
    // count 6 on there is no further picture, and the bowl stays as it is until the toppings are
    // eaten too.
    const int noodleStage = biteCount / 2 + 2;
    if (noodleStage <= LastNoodleStage)
        return sprite("noodlesInBowl")->setTexture(asset(EndNoodles, selectedPacket.flavour, noodleStage));
    if (!toppingsInBowl.empty()) return;

    // Clears the last noodles together with the sprinkles, which were kept out of
    // `toppingsInBowl`.
    node("noodle_bowl")->removeChildren();
    toppingChopsticks->lock();
    noodleChopsticks->run(sequence(wait(2), fadeOut(0.5f)));
    after(2, [this] { completeActivity(); });
}

}  // namespace WhApp::ActivityCommon
