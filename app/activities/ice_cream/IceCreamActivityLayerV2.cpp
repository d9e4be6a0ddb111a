/*
 * Plays an ice cream order from the truck's arrival to the happy customers. The constructor draws
 * the looks and the order once, and the screens then follow by timers: entry, order, builder. In
 * the builder one screen stays while its options change from category to category, and
 * `onItemPlaced` checks each drop against `order` before it adds the piece to `built`. The same
 * `processIceCreamItem` stacks the ordered ice cream and the child's, so both look alike. It
 * relies on the sequence base, scoops, sprinkles, fruits.
 */
#include "activities/ice_cream/IceCreamActivityLayerV2.h"

#include "common/EndsWithApp.h"
#include "controls/interactive/TouchableSprite.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view Name = "IceCreamActivityLayerV2";
const GameRow<IceCreamActivityLayerV2> row{Name};

constexpr int ItemsPerCategory = 4, maxScoops = 2;
// The rows stand in the order of `Category`, which is used as their index. An item's number picks
// its id here and, for a base, also its row in `Bases`, so the two tables must be changed
// together.
constexpr struct {
    std::string_view name, folder;
    std::string_view ids[ItemsPerCategory];
} Catalogue[] = {{"cones", "cone_types", {"cone_1", "cone_3", "cone_5", "cone_7"}},
                 {"scoops", "scoops", {"icecream_1", "icecream_2", "icecream_3", "icecream_4"}},
                 {"sprinkles", "sprinkles", {"sprinkle_1", "sprinkle_2", "sprinkle_3", "sprinkle_4"}},
                 {"fruits", "fruits", {"fruit_1", "fruit_2", "fruit_3", "fruit_4"}}};
// By item number of the bases: item 1 is the picture "cone_3", a cup whose front is "cone_4".
constexpr struct {
    std::string_view kind, front;  // the front lies over the scoops
    float firstScoopShare;
} Bases[ItemsPerCategory] = {
    {"cone", "", 0.55f}, {"cup", "cone_4", 0.4f}, {"cone", "", 0.55f}, {"bowl", "cone_8", 0.3f}};

constexpr const char* ShirtColors[] = {"8435c1", "802326", "52a2bf", "ff9398", "368e3a", "6edcff"};
constexpr const char* SkinColors[] = {"fff0e3", "ffcfa4", "c89372", "7e4922"};
constexpr const char* HairColors[] = {"020202", "be6e23", "fff4a4", "753e18"};
constexpr const char* SuccessSounds[] = {"sucess_1", "sucess_2"};
constexpr int EyeTypes = 2, GirlHairStyles = 4;

constexpr float OrderSeconds = 3, OrderScale = 0.6f, OptionShare = 0.8f, PromptDelay = 0.6f;
constexpr float OverlapThreshold = 5;  // percent
constexpr int ScreenZ = 2, CustomerZ = 5, BubbleZ = 50, FrontZ = 1000, OptionZ = 5500, TableZ = 10000;

bool& skipEntryScene = endsWithApp(false);  // handed to the page of a replay, which begins at the order

Sprite* addFitted(Node* parent, std::string_view picture, Point at, Size room, std::string_view selector = {}) {
    Sprite* sprite = addPicture(parent, picture, at, ScreenZ, selector);
    scaleToFit(sprite, room);
    return sprite;
}

}  // namespace

IceCreamActivityLayerV2::IceCreamActivityLayerV2(const Url& uri)
    : IceCreamLayer(Name, "activities/ice_cream_activity_2/", uri),
      boy(createCharacterParams("boyhair", false)),
      girl(createCharacterParams(filled("girlhair_{0}", 1 + randomBelow(GirlHairStyles)), true)) {
    // Drawn once for the layer, so the speech bubble, the card, the builder's checks and the last
    // screen share one order.
    chooseRandomParamsForIceCream();
}

// --- the story

void IceCreamActivityLayerV2::loadView() {
    // Reads the flag and clears it in one step, so that it holds for one page only and a later
    // start shows the entry scene again.
    if (std::exchange(skipEntryScene, false)) return loadScreen2();
    loadScreen1();
}

void IceCreamActivityLayerV2::loadScreen1() {
    newScreen(asset("entry_scene/bg.png"));
    // Half the sun's size in from the upper right corner; the three layers share this point and
    // are stacked by their depth.
    const Point corner = onScreen(1, 1) - sizeOf(asset("entry_scene/sun_1.png")).center();
    addPicture(contentNode, asset("entry_scene/sun_1.png"), corner, 1);
    addPicture(contentNode, asset("entry_scene/sun_2.png"), corner, 2)->run(forever(pulse(1, 1.15f)));
    addPicture(contentNode, asset("entry_scene/sun_3.png"), corner, 3)->run(forever(pulse(1, 1.1f)));

    const Size size = sizeOf(asset("entry_scene/truck_1.png"));
    const Point middle = size.center();
    Sprite* body = driveIn({.body = asset("entry_scene/truck_1.png"),
                            .wheel = asset("entry_scene/truck_3.png"),
                            .wheelsAt = {middle + Point{-64, -66}, middle + Point{65, -66}},
                            .bob = 4,
                            .jingleVolume = 0.7f},
                           {-0.7f * size.width, middle.y});
    addPicture(body, asset("entry_scene/truck_2.png"), middle + Point{0, 119});
    play(sequence(wait(1), say("ice_cream_orders_welcome")));
    after(DriveSeconds, [this] { loadScreen2(); });
}

void IceCreamActivityLayerV2::loadScreen2() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    const float height = sizeOf(asset("characters/body.png")).height;
    // `showCustomers` comes first, as it opens the new screen and makes the bubble into which the
    // ice cream is put.
    Sprite* iceCream = renderIceCreamFromSelectedParams(showCustomers(0.64f * height, 0.62f * height));
    letAppear(iceCream, 1);
    playSound("ice_cream_orders_order");
    after(OrderSeconds, [this] { loadScreen3(); });
}

void IceCreamActivityLayerV2::loadFinalScreen() {
    // Puts the lower edge of a body at full scale a tenth of the screen's height above the bottom:
    // the centre lies half a body higher.
    const float y = 0.1f * visibleSize.height + sizeOf(asset("characters/body.png")).height / 2;
    Sprite* bubble = showCustomers(y, y);
    renderIceCreamFromSelectedParams(bubble)->run(fadeOut(OrderSeconds));
    Sprite* heart = addPictureInCenter(bubble, asset("characters/heart.png"));
    // The heart starts invisible and waits the 3 s in which the ice cream fades, then fades in and
    // beats. The endless beat must stand last in its sequence, since nothing after it would get
    // its turn.
    heart->setOpacity(0);
    const Action beat = sequence(wait(0.7f), scaleTo(0.2f, 0.85f), scaleTo(0.2f, 1));
    heart->run(sequence(wait(OrderSeconds), fadeIn(1), forever(beat)));
    play(sequence(applause(), wait(OrderSeconds), sayLetterAndComplete()));
}

Sprite* IceCreamActivityLayerV2::showCustomers(float boyY, float girlY) {
    newScreen(asset("characters/bg.png"));
    nudge(addPicture(contentNode, asset("characters/table.png"), onScreen(0.5f, 0), TableZ), 0, 0.5f);
    // Half a body's width, which sets a customer at full scale flush with the side of the screen,
    // the boy on the right and the girl on the left.
    const float inset = sizeOf(asset("characters/body.png")).width / 2;
    createCharacter(boy)->setPosition(visibleSize.width - inset, boyY);
    createCharacter(girl)->setPosition(inset, girlY);
    return addPicture(contentNode, asset("characters/speechbubble.png"), onScreen(0.5f, 0.6f), BubbleZ);
}

void IceCreamActivityLayerV2::replayActivity() {
    // Must be set before the base class starts the replay, as the new page reads it in `loadView`.
    skipEntryScene = true;
    IceCreamLayer::replayActivity();
}

// --- the customers

auto IceCreamActivityLayerV2::createCharacterParams(std::string hairPicture, bool isMirrored) -> Looks {
    // Runs while the constructor is still initialising its members, so it is static and draws on
    // constants only.
    return {.skin = Utilities::parseHexColor(anyOf(SkinColors)),
            .shirt = Utilities::parseHexColor(anyOf(ShirtColors)),
            .hair = Utilities::parseHexColor(anyOf(HairColors)),
            .eyeType = 1 + randomBelow(EyeTypes),
            .hairPicture = std::move(hairPicture),
            .isMirrored = isMirrored};
}

// A stack of tinted layers of one size, put on the screen.
Sprite* IceCreamActivityLayerV2::createCharacter(const Looks& looks) const {
    Sprite* child = Sprite::create();
    child->setContentSize(sizeOf(asset("characters/body.png")));
    const auto addLayer = [&](std::string_view name, Color3 tint) {
        Sprite* layer = addPictureInCenter(child, asset("characters/{0}.png", name));
        layer->setColor(tint);
        layer->setFlippedX(looks.isMirrored);
        return layer;
    };
    // Later layers cover earlier ones, so this order matters. Body and hand share the shirt's
    // colour, palm and face the skin's; white leaves a picture's own colours as they are.
    addLayer("body", looks.shirt);
    addLayer("palm", looks.skin);
    addLayer("hand", looks.shirt);
    addLayer("face_1", looks.skin);
    const std::string eyes = filled("eye_{0}_", looks.eyeType);
    // The "{0}" stays open for `film` to fill with the frame number: eye type 2 runs through
    // "eye_2_1" to "eye_2_3".
    addLayer(eyes + "1", Color3::White)->run(forever(film(asset("characters/") + eyes + "{0}.png", 1, 3, 0.7f)));
    addLayer("face_2", Color3::White);
    addLayer(looks.hairPicture, looks.hair);

    const float aspect = Utilities::getAspectRatio();
    // Narrower screens get smaller customers: an aspect of 1.33 gives 0.5, one of 1.78 gives 0.8,
    // and from 1.8 on they keep full size.
    if (aspect < 1.8f) child->setScale(aspect < 1.4f ? 0.5f : 0.8f);
    contentNode->add(child, CustomerZ);
    return child;
}

// --- ice creams

void IceCreamActivityLayerV2::chooseRandomParamsForIceCream() {
    for (Category category : {Cones, Scoops, Sprinkles, Fruits}) {
        // One or two scoops, each drawn on its own, so both may be of one kind. The other
        // categories hold exactly one item.
        order[category].resize(category == Scoops ? 1 + randomBelow(maxScoops) : 1);
        for (int& item : order[category]) item = randomBelow(ItemsPerCategory);
    }
}

std::string IceCreamActivityLayerV2::pictureOf(Category category, int item) const {
    return asset("{0}/{1}.png", Catalogue[category].folder, Catalogue[category].ids[item]);
}

// Items come in the order of their categories. All but a scoop take the place of an earlier one like them.
void IceCreamActivityLayerV2::processIceCreamItem(IceCream& iceCream, Category category, int item) const {
    Sprite* piece = Utilities::createSprite(pictureOf(category, item));
    // Lets the pieces inside fade along with this one, so that a fade on the base takes the whole
    // ice cream.
    piece->setOpacityCascades(true);
    if (category == Cones) {
        if (iceCream.base) iceCream.base->remove();
        const auto& [kind, front, firstScoopShare] = Bases[item];
        if (!front.empty()) addPictureInCenter(piece, asset("cone_types/{0}.png", front), FrontZ);
        DomUtils::setSelector(piece, kind);
        // The old base took its scoops with it when it was removed. Writing the whole record anew
        // also clears `topScoop`, which would otherwise point to a removed sprite.
        iceCream = {.base = piece, .firstScoopShare = firstScoopShare};
    } else if (category == Scoops) {
        // The first scoop starts at the base's share of height, the next at the place of the one
        // below, and both then move up by half their own height. On a cone 200 high with scoops
        // 100 high the centres lie at 110 + 50 = 160 and at 160 + 50 = 210.
        piece->setPosition(iceCream.topScoop ? iceCream.topScoop->position()
                                             : shareOf(iceCream.base, 0.5f, iceCream.firstScoopShare));
        nudge(piece, 0, 0.5f);
        iceCream.base->add(iceCream.topScoop = piece, 1);
    } else {
        const std::string_view id = Catalogue[category].ids[item];
        // Needs a scoop in place. The search is by item id and only inside the top scoop, so the
        // option with the same selector on the page is not touched.
        if (Node* earlier = DomUtils::querySelector(iceCream.topScoop, id)) earlier->remove();
        DomUtils::setSelector(piece, id);
        piece->setPosition(shareOf(iceCream.topScoop, 0.5f, category == Fruits ? 0.9f : 0.5f));
        iceCream.topScoop->add(piece);
    }
}

// The whole order, small, in the speech bubble or on the card.
Sprite* IceCreamActivityLayerV2::renderIceCreamFromSelectedParams(Node* parent) const {
    // Holds pointers only; the sprites belong to `parent` once the base is added. `built` is not
    // involved, so the card can be drawn while the child's own ice cream is still empty.
    IceCream iceCream;
    for (Category category : {Cones, Scoops, Sprinkles, Fruits})
        for (int item : order[category]) processIceCreamItem(iceCream, category, item);
    iceCream.base->setScale(OrderScale);
    iceCream.base->setPosition(shareOf(parent, 0.5f, 0.3f));
    parent->add(iceCream.base);
    playAlone("activities/icecream_activity/fruits_drop.mp3");
    return iceCream.base;
}

// --- the builder

void IceCreamActivityLayerV2::loadScreen3() {
    DomUtils::setSelector(newScreen(asset("cone_types/bg.png")), "backgroundSprite");
    // The region ends at 0.05 + 0.72 = 0.77 of the width, which leaves the right side to the card
    // and the next button. Its left half becomes the plate, its right half the options.
    const Rect region{onScreen(0.05f, 0.1f), {0.72f * visibleSize.width, 0.7f * visibleSize.height}};
    const GridSchema halves = LayoutHelper::getLocationsInGrid(region, LayoutGrid::Regular, 1, 2);
    buildArea = addFitted(contentNode, asset("cone_types/rectangle_4.png"), halves.cells[0], halves.cellSize,
                          "iceCreamComponent");
    addPictureInCenter(buildArea, asset("cone_types/rectangle_1.png"));

    // Grid cells are given by their centres, so half a cell is taken off to get the corner at
    // which the second grid starts.
    const Rect slots{halves.cells[1] - halves.cellSize.center(), halves.cellSize};
    optionsGrid = LayoutHelper::getLocationsInGrid(slots, LayoutGrid::Regular, 2, 2);
    const std::string frame = asset("cone_types/rectangle_2.png");
    for (Point at : optionsGrid.cells)
        addPictureInCenter(addFitted(contentNode, frame, at, optionsGrid.cellSize),
                           asset("cone_types/rectangle_3.png"));
    renderIceCreamFromSelectedParams(
        addFitted(contentNode, frame, onScreen(0.86f, 0.625f), optionsGrid.cellSize, "orderCard"));

    // The options have a node of their own: a change of page empties it and leaves the plate, the
    // card and the ice cream alone.
    contentNode->add(optionsNode = Node::create(), OptionZ);
    populateOptionsLayout(Cones);
}

void IceCreamActivityLayerV2::populateOptionsLayout(Category category) {
    const auto& [name, folder, ids] = Catalogue[category];
    isNextEnabled = false;
    // Takes away the old options and the next button. A finger may still hold one of them, so the
    // fingers are dropped too, and stopping the actions cancels a prompt that is still waiting.
    optionsNode->removeChildren();
    events().dropFingers();
    optionsNode->stopActions();
    optionsNode->run(sequence(wait(PromptDelay), say(filled("ice_cream_orders_{0}", name))));
    backgroundSprite->setTexture(asset("{0}/bg.png", folder));

    const Size room{OptionShare * optionsGrid.cellSize.width, OptionShare * optionsGrid.cellSize.height};
    for (int item = 0; item < ItemsPerCategory; ++item) {
        Sprite* option = addFitted(optionsNode, pictureOf(category, item), optionsGrid.cells[item], room, ids[item]);
        // Fitting can also enlarge a small picture; this allows it only to shrink.
        option->setScale(std::min(option->scale(), 1.f));
        option->setName(name);
        letAppear(option, 0.5f);
        const auto dropped = [=, this](const Touch&) {
            if (DomUtils::spriteOverlapPercentage(buildArea, option) > OverlapThreshold) onItemPlaced(category, item);
            return false;  // only a copy stays on the plate
        };
        onDrag(option, {.dropped = dropped, .heldZ = Topmost});
    }

    // The button remembers the category of its page and is made anew for each one, so a press acts
    // on the page that shows it.
    auto* next = TouchableSprite::create([=, this](TouchableSprite*, Press) { onNextButtonPressed(category); }, true,
                                         SpriteTouchEffect::Button);
    next->setTexture(asset("cone_types/playbutton_2_1.png"));
    next->setPosition(onScreen(0.86f, 0.1f));
    nudge(next, 0, 0.5f);
    addPictureInCenter(next, asset("cone_types/playbutton_2.png"), 0, "nextButtonInside");
    optionsNode->add(next, Topmost - 1);
}

void IceCreamActivityLayerV2::onItemPlaced(Category category, int item) {
    // Scoops must come in the order's sequence, from the bottom. With an order of 2, 0 the first
    // drop must be 2 and the next 0, and a third is refused, as the index 2 is no longer below the
    // size. That test stands first, so the vector is not read past its end.
    const std::size_t wanted = category == Scoops ? scoopCount : 0;
    if (wanted >= order[category].size() || order[category][wanted] != item) return playAlone(clip("error"));

    processIceCreamItem(built, category, item);
    playAlone(clip(anyOf(SuccessSounds)));
    if (category == Cones) {
        built.base->setPosition(buildArea->position() - shareOf(buildArea, 0, 0.2f));
        // The base goes onto the screen, not into the options' node, and so outlasts the page.
        // Later pieces are added to the base or its top scoop and need no place here.
        contentNode->add(built.base, ScreenZ);
    }
    // The count rises only for scoops, since `||` stops at the first half for the rest. With two
    // ordered, the first leaves the button off and the second turns it on.
    if (category != Scoops || ++scoopCount == order[Scoops].size()) setNextButtonEnabled(category);
}

void IceCreamActivityLayerV2::setNextButtonEnabled(Category category) {
    // A base, sprinkle or fruit may be dropped again after it was accepted; without this test the
    // button would get a second pulse.
    if (std::exchange(isNextEnabled, true)) return;
    node("nextButtonInside")->run(forever(pulse(0.7f, 1.2f)));
    optionsNode->stopActions();
    if (category == Cones) optionsNode->run(sequence(wait(PromptDelay), say("ice_cream_orders_next")));
}

void IceCreamActivityLayerV2::onNextButtonPressed(Category category) {
    if (!isNextEnabled) return playAlone(clip("error"));
    playSound("effect_bubble_2");
    // Has to come before the step to the next category, as there is none after `Fruits`.
    if (category == Fruits) return loadFinalScreen();
    populateOptionsLayout(Category(category + 1));
}

}  // namespace WhApp::ActivityCommon
