// The truck's soft-serve dispenser, its syrup bottles and its trays. No stage sets them up by itself.
#include "activities/assembly/IceCreamTruckActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view SoftyButton = "background_objects/softy_dispenser/softy_dispenser_{0}_button.png";
constexpr std::string_view SwirlFilm = "station_items/softy/softy_animation/softy_animation_000{0}.png";
constexpr std::string_view Bottle = "background_objects/syrups/syrup_{0}.png";
constexpr std::string_view PourFilm = "station_items/syrups/syrup_animation/syrup_animation_000{0}.png";
constexpr int Flavours = 3, LastSwirlFrame = 36, LastPourFrame = 22, TraySlots = 4;
constexpr int DispenserZ = 2, BottleZ = 50000;
constexpr float FrameSeconds = 0.1f, FlowTime = 2, NozzleSeconds = 5.7f, PouredTime = 4.2f;
constexpr float NozzleScale = 0.65f, BottleTilt = 45, SlotShare = 0.85f;

// Cuts a strip that starts at corner into one row of three equal cells and returns their places.
// Width comes before height here, but getLocationsInGrid() takes the height first, so the two are
// passed on in swapped order.
std::vector<Point> rowOfFlavours(Point corner, float width, float height) {
    return LayoutHelper::getLocationsInGrid(corner, height, width, LayoutGrid::Regular, 1, Flavours).cells;
}

// Swaps the running stream for the finished syrup, once the pouring has been seen. Either may be
// gone by then, because a later tap on a bottle removes the old ones, so both are looked up afresh
// and tested.
void syrupAnimFinalizer(Node* scoop) {
    if (Node* syrup = DomUtils::querySelector(scoop, "syrup")) syrup->setOpacity(255);
    if (Node* stream = DomUtils::querySelector(scoop, "syrupAnim")) stream->setOpacity(0);
}

}  // namespace

// --- soft serve

void IceCreamTruckActivityLayer::createSoftyDispenser() {
    // Static, because the click handlers keep a reference to a flavour and run long after this
    // method has returned. A plain local array would leave them dangling.
    static constexpr Flavour Softies[Flavours] = {{"brown", "9b4220"}, {"green", "6db56b"}, {"red", "fe8c9b"}};
    Sprite* dispenser = addPicture(contentNode, asset("background_objects/softy_dispenser/softy_dispenser.png"),
                                   onScreen(0.1f, 0.5f), DispenserZ, "dispenser");
    const Size whole = dispenser->contentSize(), button = sizeOf(asset(SoftyButton, Softies[0].name));
    // A fifth more than the three buttons need, which leaves gaps. With a dispenser 300 wide and
    // buttons of 50 the row is 180 wide and starts at (300 - 180) * 0.55 = 66, a little right of
    // the centred 60.
    const float width = Flavours * button.width * 1.2f;
    const auto places = rowOfFlavours({(whole.width - width) * 0.55f, 0.7f * whole.height}, width, button.height);
    for (auto place = places.begin(); const Flavour& flavour : Softies)
        addButton(dispenser, asset(SoftyButton, flavour.name), *place++, 0, filled("softyOption_{0}", flavour.name),
                  [this, &flavour] { softyDispenserButtonClicked(flavour); });
}

void IceCreamTruckActivityLayer::softyDispenserButtonClicked(const Flavour& flavour) {
    // A swirl needs a base and goes on bare or on one or two scoops. A second swirl, a swirl on
    // three scoops or one on a finished ice cream gets the refusing sound and changes nothing.
    const bool softyAllowed = iceCreamBase_ && scoopCount_ < maxScoops && !hasSwirl_ && !isComplete();
    if (!softyAllowed) return disabledOptionChosen();
    Sprite* swirl = Utilities::createSprite(asset(SwirlFilm, 0));
    swirl->setColor(Utilities::parseHexColor(flavour.color));
    // Must be read before stack(), while topItem_ still tells what lay on the base before this
    // swirl. populateTopingsOptions() depends on the answer.
    softyServed_ = !topItem_;
    hasSwirl_ = true;
    syrupAllowed_ = false;
    // The swirl sits higher on a cone than on the other bases. With a base 100 high and a swirl of
    // 80, firstY is 95 + 36 = 131 on a cone and 95 + 20 = 115 on a cup.
    const float rise = baseName_ == "cone" ? 0.45f : 0.25f;
    stack(swirl, 0.95f * iceCreamBase_->contentSize().height + rise * swirl->contentSize().height);

    const Node* dispenser = node("dispenser");
    // The base moves in its parent's coordinates, so the dispenser's place is converted to them
    // first. The nozzle is taken to be 0.3 of the dispenser's height below that place.
    const Point nozzle =
        iceCreamBase_->parent()->toLocal(dispenser->worldPosition()) - Point{0, 0.3f * dispenser->contentSize().height};
    // Both sequences start at the tap and have to fit each other. The base travels for 1 s, waits
    // 5.7 s and leaves at 6.7 s. The swirl waits 2 s, then its frames 0 to 36 take 37 * 0.1 = 3.7
    // s, so it is full at about 5.7 s. A longer film needs a longer NozzleSeconds. The way back
    // ends at the position that the base had when the sequence was built.
    iceCreamBase_->run(sequence(together(moveTo(1, nozzle), scaleTo(1, NozzleScale)), wait(NozzleSeconds),
                                together(moveTo(1, iceCreamBase_->position()), scaleTo(1, 1))));
    swirl->run(
        sequence(wait(FlowTime), noise(clip("dispensor")), film(asset(SwirlFilm), 0, LastSwirlFrame, FrameSeconds)));
}

// --- syrup

void IceCreamTruckActivityLayer::createSyrupOptions() {
    static constexpr Flavour Syrups[Flavours] = {
        {"greenapple", "c0e000"}, {"orange", "ff9b00"}, {"strawberry", "e10846"}};
    const Size bottle = sizeOf(asset(Bottle, Syrups[0].name));
    const float width = Flavours * bottle.width * 1.3f;
    // The row starts 1.2 of its own widths left of the screen's right edge, so it ends 0.2 of a
    // width short of it.
    const auto places = rowOfFlavours(onScreen(1, 0.2f) - Point{1.2f * width, 0}, width, bottle.height);
    for (auto place = places.begin(); const Flavour& flavour : Syrups)
        addButton(contentNode, asset(Bottle, flavour.name), *place++, BottleZ, filled("syrupOption_{0}", flavour.name),
                  [this, &flavour] { syrupBottleClicked(flavour); });
}

void IceCreamTruckActivityLayer::syrupBottleClicked(const Flavour& flavour) {
    // syrupAllowed_ also guards topItem_, which is used below without a test.
    if (!syrupAllowed_ || isComplete()) return disabledOptionChosen();
    // New syrup replaces the old one on the same item, while syrup on lower scoops stays. The
    // stream is looked up in the whole layer instead, as an earlier one may hang on a scoop that
    // is no longer the top.
    if (Node* old = DomUtils::querySelector(topItem_, "syrup")) old->remove();
    if (Node* old = node("syrupAnim")) old->remove();
    Sprite* syrup = addPicture(topItem_, asset("station_items/syrups/toping_syrup_{0}.png", flavour.name),
                               shareOf(topItem_, 0.5f, 0.7f), 0, "syrup");
    syrup->setOpacity(0);
    const Point half = sizeOf(asset(PourFilm, 1)).center();
    // Raised by half its height, so that the stream's lower end meets the middle of the syrup. One
    // film serves the three flavours and is tinted, while the syrup has a picture for each.
    Sprite* stream = addPicture(topItem_, asset(PourFilm, 1), syrup->position() + Point{0, half.y}, 0, "syrupAnim");
    stream->setColor(Utilities::parseHexColor(flavour.color));
    stream->setOpacity(0);

    Node* bottle = node(filled("syrupOption_{0}", flavour.name));
    // Adding half the stream's size leads from its middle to its upper right corner. The bottle's
    // own offset from there grows with its height.
    const Point above = stream->worldPosition() + half + Point{0.25f, -0.35f} * bottle->contentSize().height;
    bottle->run(
        sequence(moveTo(1, above), rotateBy(1, -BottleTilt), rotateBy(1, BottleTilt), moveTo(1, bottle->position())));
    // The bottle arrives after 1 s and is fully tilted after 2 s, which is FlowTime, when the
    // stream fades in. The film's 22 frames take 2.2 s and would end at 4.3 s. The syrup takes
    // over at PouredTime, 4.2 s, just before that.
    stream->run(sequence(wait(FlowTime), fadeIn(0.1f), noise(clip("syrup")),
                         film(asset(PourFilm), 1, LastPourFrame, FrameSeconds)));
    // On the syrup itself: another scoop or another syrup may come meanwhile.
    syrup->run(sequence(wait(PouredTime), call([syrup] { syrupAnimFinalizer(syrup->parent()); })));
}

// --- trays

void IceCreamTruckActivityLayer::populateConesOptions(div* tray) {
    // The tray shows its own pictures, but the second word is what processIceCreamItem() gets. It
    // has to stay "cone" for the cone, since softyDispenserButtonClicked() compares baseName_ with
    // it.
    populateTray(tray, "coneDiv", Cones, "cones",
                 {{"tray_cone", "cone"}, {"tray_cups", "cup"}, {"tray_waffle", "waffle"}});
}

void IceCreamTruckActivityLayer::populateScoopsOptions(div* tray) {
    populateTray(tray, "scoopsDiv", Scoops, "scoops", {{"scoop_1"}, {"scoop_2"}, {"scoop_3"}, {"scoop_4"}});
}

void IceCreamTruckActivityLayer::populateFruitsOptions(div* tray) {
    populateTray(tray, "fruitsDiv", Fruits, "fruits",
                 {{"fruits_strawberry"}, {"fruits_blueberry"}, {"fruits_kiwi"}, {"fruits_cherries"}});
}

void IceCreamTruckActivityLayer::populateTopingsOptions(div* tray) {
    // Toppings from the tray need a swirl that was put straight on the base. On refusal the tray
    // keeps what it held.
    if (!softyServed_) return disabledOptionChosen();
    populateTray(tray, "toppingsDiv", Toppings, "toppings",
                 {{"topping_rolls"}, {"topping_sprinkles"}, {"topping_jelly"}});
}

void IceCreamTruckActivityLayer::populateTray(div* tray, std::string_view selector, Category category,
                                              std::string_view folder, const std::vector<TrayItem>& items) {
    tray->removeChildren();
    div* content = div::create(tray->contentSize());
    DomUtils::setSelector(content, selector);
    tray->addChildInCenter(content);
    const GridSchema grid =
        LayoutHelper::getLocationsInGrid(Rect({}, content->contentSize()), LayoutGrid::Regular, 1, TraySlots);
    // Goes by the four cells and not by the items: three cones fill three cells, and the fourth
    // gets a lid that can't be tapped. Items beyond the fourth would not appear.
    for (std::size_t index = 0; index < grid.cells.size(); ++index) {
        const bool isLid = index >= items.size();
        const std::string picture =
            isLid ? asset("tray_items/tray_lid.png") : asset("tray_items/{0}/{1}.png", folder, items[index].picture);
        div* slot = createSlot(picture, grid.cellSize * SlotShare);
        slot->setPosition(grid.cells[index]);
        content->add(slot);
        if (isLid) continue;
        // The handler keeps this view after the items vector is gone. That works because the names
        // are string literals, so don't pass names built at run time.
        const std::string_view name = items[index].name.empty() ? items[index].picture : items[index].name;
        slot->setDivTouchEffect(DivTouchEffect::Button);
        slot->onClick([this, category, name] { processIceCreamItem(category, name); });
    }
}

}  // namespace WhApp::ActivityCommon
