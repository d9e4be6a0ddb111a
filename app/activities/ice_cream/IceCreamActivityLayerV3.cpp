/*
 * Lets the child build an ice cream from a ticket, one page for each piece. The opening runs on
 * timers: the truck arrives, its window grows, the kids walk in and order, and the cone page
 * opens. From there `onItemPlaced` drives the game, opening the next page on a right pick and the
 * final screen after the topping. `iceCreamParams` holds the order, `coneSprite` the ice cream as
 * a whole and `topPiece` the last right piece, on which the next one is put.
 */
#include "activities/ice_cream/IceCreamActivityLayerV3.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view Name = "IceCreamActivityLayerV3";
const GameRow<IceCreamActivityLayerV3> row{Name};

// What a piece can be, in the order of its page's slots, and its pictures: to pick, on the ice cream, on the ticket.
struct Kind {
    std::vector<std::string_view> items;
    std::string_view option, placed, onTicket, prompt, background;
};
const Kind Cones{{"cone", "dark_waffle", "cup", "light_waffle"},
                 "cones/{0}_stack.png",
                 "cones/{0}.png",
                 "ticket/ticket_{0}.png",
                 "pick_cone",
                 "cone_screen"};
const Kind Scoops{{"raspberry", "vanilla", "black_current", "orange", "chocolate", "strawberry", "lemon", "mint"},
                  "ice_cream/{0}.png",
                  "ice_cream/{0}_scoop.png",
                  "ticket/ticket_{0}_scoop.png",
                  "pick_icecream",
                  "icecream_topping_screen"};
const Kind Syrups{{"whipped_cream", "chocolate_syrup", "caramel_syrup", "berry_syrup"},
                  "syrups/{0}_bottle.png",
                  "syrups/{0}.png",
                  "ticket/ticket_{0}.png",
                  "pick_syrup",
                  "syrup_screen"};
const Kind Toppings{
    {"blueberries", "strawberries", "crackle", "sprinkles", "cherry", "mint_leaves", "berries", "lemon_wedge"},
    "toppings/{0}_tub.png",
    "toppings/{0}.png",
    "ticket/ticket_{0}.png",
    "pick_topping",
    "icecream_topping_screen"};

// Indexed by `Piece`, from the bottom of the ice cream to its top. `key` goes into the selectors
// of the option buttons, `selector` names the piece on the ice cream. Both scoops share one kind,
// so they differ only in these and in the indent.
const struct {
    std::string_view key, selector;
    const Kind& kind;
    float ticketIndent;
} Pieces[] = {{"coneType", "cone", Cones, 2},
              {"iceCreamType1", "scoop_1", Scoops, 2},
              {"iceCreamType2", "scoop_2", Scoops, 1.5f},
              {"syrupType", "syrup", Syrups, 1},
              {"toppingsType", "topping", Toppings, 1}};

constexpr std::string_view KidNames[] = {"amanda_", "jonah_", "rebecca_", "zack_"};
constexpr std::string_view Street = "backgrounds/suburban_street.png", WhippedCream = "whipped_cream";

// Rows of four options, in shares of the screen: so they suit every width.
constexpr Rect RowA{0.31f, 0.298f, 0.645f, 0.23f}, RowB{0.365f, 0.601f, 0.5445f, 0.215f},
    SyrupRow{0.3f, 0.6f, 0.68f, 0};
// One row as high as the stand itself, so its middle lies at 0.68 + 0.5 = 1.18 of the stand's
// height and the stacks rise above it.
constexpr Rect ConeRow{0.01f, 0.68f, 0.98f, 1};  // of their stand
constexpr int OptionsInRow = 4;

constexpr float ZoomSeconds = 2, WalkSeconds = 3.5f, ServeSeconds = 2, ServedScale = 0.4f, TicketOverlap = 4.5f;
constexpr Point ConeRim{0.6f, 0.25f};  // of the screen: below the shelves
constexpr int WindowZ = 20, OptionZ = 1000, SplashZ = 5000, TicketZ = 5000, IceCreamZ = 9000;

}  // namespace

IceCreamActivityLayerV3::IceCreamActivityLayerV3(const Url& uri)
    : IceCreamLayer(Name, "activities/ice_cream_activity_3/", uri), iceCreamParams(createRandomIceCreamParams()) {
    const std::vector<int> kids = Utilities::getNRandomNumbersV1(2, 0, std::size(KidNames));
    firstKidName = KidNames[kids[0]];
    secondKidName = KidNames[kids[1]];
}

auto IceCreamActivityLayerV3::createRandomIceCreamParams() -> Order {
    Order order;
    // The two scoops are drawn independently and may be the same.
    for (int piece = 0; piece < PieceCount; ++piece) order[piece] = anyOf(Pieces[piece].kind.items);
    return order;
}

// --- the story

void IceCreamActivityLayerV3::loadView() {
    Sprite* street = addPicture(contentNode, asset(Street), onScreen(0, 0.5f));
    nudge(street, 0.5f, 0);
    // The street starts with its left edge at the left of the screen and ends with its right edge
    // at the right. On a screen 1000 wide a street of 1600 moves by -600, in the same time that
    // the truck drives.
    street->run(moveBy(DriveSeconds, {visibleSize.width - street->contentSize().width, 0}));

    const auto [width, height] = sizeOf(asset("ice_cream_truck/ice_cream_truck.png"));
    Sprite* body =
        driveIn({.body = asset("ice_cream_truck/ice_cream_truck.png"),
                 .wheel = asset("ice_cream_truck/tire.png"),
                 .wheelsAt = {Point{0.264f * width, 0.038f * height}, Point{0.821f * width, 0.038f * height}},
                 .wheelZ = 5,
                 .bob = 2,
                 .jingleVolume = 0.5f},
                {0.7f * width, 0.7f * height});
    after(DriveSeconds, [this, body] { loadTruckInsideView(body->parent()); });
}

// The window grows out of the truck's side until it fills the screen.
void IceCreamActivityLayerV3::loadTruckInsideView(Node* truck) {
    truck->stopActions();
    Sprite* window = addWindow("vendor_welcome");
    // At first the window is 0.38 of the truck's height: for a truck 400 high and a window 760
    // high the scale is 152 / 760 = 0.2. The lower limit of 1 prevents a division by zero.
    window->setScale(0.38f * truck->contentSize().height / std::max(window->contentSize().height, 1.f));
    window->setPosition(truck->position() - shareOf(truck, 0.25f, 0.123f));
    window->run(together(scaleTo(ZoomSeconds, 1), moveTo(ZoomSeconds, visibleSize.center())));
    after(ZoomSeconds, [this, window] { showKids(window); });
}

void IceCreamActivityLayerV3::showKids(Sprite* window) {
    sprite("vendor")->setTexture(asset("people/vendor_order.png"));
    const auto [bubble, firstKid, secondKid] = addCustomers(window);
    const Point way = onScreen(0.5f, 0);
    for (Sprite* kid : {firstKid, secondKid}) {
        // The kids are made at their places in the queue, moved half a screen to the left and walk
        // the same way back, so they end where `addCustomers` put them.
        displace(kid, -way);
        kid->run(moveBy(WalkSeconds, way));
    }
    addPictureInCenter(bubble, asset("people/dummy_icecream.png"));
    // The ice cream inside the bubble is to appear together with it, so this is set before the
    // appearing starts.
    bubble->setOpacityCascades(true);
    letAppear(bubble, 2, 6.5f);
    letAppear(addPictureInCenter(contentNode, asset("backgrounds/splash_screen.png"), SplashZ), 2, 15);

    const bool isGirl = firstKidName == "rebecca_" || firstKidName == "amanda_";
    // The times are seconds from the start of this screen; the game itself begins at 18, when the
    // cone page replaces the window.
    play(timeline({{0, say(clip("we_all_scream_for_icecream"))},
                   {WalkSeconds, say(clip("hey_kids"))},
                   {9, say(clip(isGirl ? "order_cone_girl" : "order_cone_boy"))},
                   {18, [this] { populateSelectedCone(); }}}));
}

Sprite* IceCreamActivityLayerV3::addWindow(std::string_view vendor) {
    Sprite* window = addPictureInCenter(contentNode, asset("ice_cream_truck/truck_window.png"), WindowZ);
    nudge(addPicture(window, asset("people/{0}.png", vendor), shareOf(window, 1, 0.05f), 0, "vendor"), -0.5f, 0.5f);
    return window;
}

// The bubble in the middle, and the kids queueing to its left.
auto IceCreamActivityLayerV3::addCustomers(Sprite* window) const -> Customers {
    const auto addBehind = [&](const Node* ahead, float gapShare, std::string_view name, int z) {
        // A kid's right edge is set by the centre and width of whoever stands ahead. With the
        // bubble at 500 and 200 wide the edge is 500 - 90 = 410, and a kid 100 wide has its centre
        // at 360. The second kid is measured from there: 360 - 55 = 305.
        const float edge = ahead->position().x - gapShare * ahead->contentSize().width;
        Sprite* kid = addPicture(window, asset("people/{0}.png", name), {edge, 0}, z);
        nudge(kid, -0.5f, 0.5f);
        return kid;
    };
    Sprite* bubble = addPictureInCenter(window, asset("people/order_bubble.png"), 50);
    Sprite* firstKid = addBehind(bubble, 0.45f, firstKidName, 30);
    // The first kid must be complete before this call, as its final position sets the place of the
    // second.
    return {bubble, firstKid, addBehind(firstKid, 0.55f, secondKidName, 10)};
}

void IceCreamActivityLayerV3::loadFinalScreen() {
    clearScreen();
    // Clearing the screen does not take the ticket, which lies on the layer, so it is removed by
    // itself.
    DomUtils::querySelector(this, "ticket")->remove();
    // Right edge to right edge, the view at which the street came to rest in `loadView`.
    nudge(addPicture(contentNode, asset(Street), onScreen(1, 0.5f)), -0.5f, 0);
    Sprite* bubble = addCustomers(addWindow("vendor_order")).bubble;
    // The child's own ice cream is moved into the bubble rather than drawn again, then scaled and
    // placed in the bubble's space.
    coneSprite->moveOver(bubble, 0);
    coneSprite->setScale(ServedScale);
    coneSprite->setPosition(shareOf(bubble, 0.5f, 0.25f));
    play(script({{0, applause()}, {2, say(clip("enjoy"))}, {3.3f, sayLetterAndComplete()}}));
}

// --- the choice pages. The ticket and the ice cream lie on the layer, and so outlast them.

void IceCreamActivityLayerV3::populateSelectedCone() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    openPage(Cone, 0.5f);
    Sprite* stand = addPicture(contentNode, asset("cones/cone_stand.png"), onScreen(0.6f, 0.33f), OptionZ);
    addOptions(Cone, stand, -1, {ConeRow});
    // The ticket's right edge goes to the smaller of the two: on a screen 1000 wide with the stand
    // beginning at 250 that is 250, not 310.
    createTicket(std::min(stand->boundingBox().x, RowA.x * visibleSize.width));  // clear of the later pages too
}

void IceCreamActivityLayerV3::createTicket(float x) {
    Sprite* ticket = addPicture(this, asset("ticket/ticket.png"), {x, 0.08f * visibleSize.height}, TicketZ, "ticket");
    nudge(ticket, -0.5f, 0.5f);
    // The pieces that were asked for, one above the other.
    float y = 2;
    for (int piece = 0; piece < PieceCount; ++piece) {
        const std::string picture = asset(Pieces[piece].kind.onTicket, iceCreamParams[piece]);
        nudge(addPicture(ticket, picture, {Pieces[piece].ticketIndent, y}), 0.5f, 0.5f);
        // A picture begins a little below the top of the one under it. With heights of 30 and 20
        // the first three start at 2, 27.5 and 43.
        y += sizeOf(picture).height - TicketOverlap;
    }
}

void IceCreamActivityLayerV3::populateOptions(Piece piece) {
    openPage(piece, 1);
    // Syrups have four items and fill one row; scoops and toppings have eight and need two.
    addOptions(piece, contentNode, OptionZ, piece == Syrup ? std::vector{SyrupRow} : std::vector{RowA, RowB});
}

void IceCreamActivityLayerV3::openPage(Piece piece, float promptDelay) {
    const Kind& kind = Pieces[piece].kind;
    DomUtils::setSelector(newScreen(asset("backgrounds/{0}.png", kind.background)), "backgroundSprite");
    play(sequence(wait(promptDelay), say(clip(kind.prompt))));
}

void IceCreamActivityLayerV3::addOptions(Piece piece, Node* parent, int z, const std::vector<Rect>& rows) {
    const Kind& kind = Pieces[piece].kind;
    const Size size = parent->contentSize();
    // Runs on through all rows without a check for the end, so a kind needs at least four items
    // for each row it is given.
    auto next = kind.items.begin();
    for (const Rect& shares : rows) {
        const Rect area{shareOf(parent, shares.x, shares.y), {shares.width * size.width, shares.height * size.height}};
        for (Point at : LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, OptionsInRow).cells) {
            const std::string_view item = *next++;
            const std::string selector = piece == Cone ? "cone_" : filled("{0}_{1}", Pieces[piece].key, item);
            // The item is a view of a constant in the tables above, so the button can keep it for
            // as long as it lives.
            addButton(parent, asset(kind.option, item), at, z, selector, [=, this] { onItemPlaced(piece, item); });
        }
    }
}

// A wrong piece stays on the ice cream until the next pick takes its place.
void IceCreamActivityLayerV3::onItemPlaced(Piece piece, std::string_view item) {
    // After the right topping the page stays for another 2 s, and picks in that time must neither
    // change the ice cream nor start a second ending.
    if (isServed) return;
    speak(clip(item));
    if (piece == Cone) {
        if (coneSprite) coneSprite->remove();
        coneSprite = addPicture(this, asset(Cones.placed, item), onScreen(ConeRim.x, ConeRim.y), IceCreamZ, "cone");
        // Puts the cone's upper edge at the rim point, so cones of different heights open at the
        // same level.
        nudge(coneSprite, 0, -0.5f);
    } else {
        putOnIceCream(piece, item);
    }
    // A wrong pick ends here, with `topPiece` unchanged. The next pick is thus put on the same
    // piece below, not on the wrong one.
    if (item != iceCreamParams[piece]) return playSound("negative_ding_1");

    topPiece = DomUtils::querySelector(this, Pieces[piece].selector);
    isServed = piece == Topping;
    if (isServed)
        after(ServeSeconds, [this] { loadFinalScreen(); });
    else
        populateOptions(Piece(piece + 1));
}

// With the first piece of each kind the ice cream sinks, so that its top stays below the shelves.
void IceCreamActivityLayerV3::putOnIceCream(Piece piece, std::string_view item) {
    const std::string picture = asset(Pieces[piece].kind.placed, item);
    // `topPiece` is the piece below and becomes the parent, so `y` is in its space. The values set
    // here serve the second scoop: its centre lies on the upper edge of the first.
    const float own = sizeOf(picture).height, below = topPiece->contentSize().height;
    float across = 0.5f, y = below, sinksBy = 0.1f * own;
    if (piece == FirstScoop) {
        // This page opens only after the right cone, so the ordered cone is also the one in place.
        // With a cone 200 high and a scoop 100 high a dark waffle gives y = 166 and 10 - 34 = -24,
        // a rise; the others give 210 and a drop of 20.
        const bool isDeep = iceCreamParams[Cone] == "dark_waffle";
        y = (isDeep ? 0.83f : 1.05f) * below;
        sinksBy += (isDeep ? -0.17f : 0.05f) * below;
    } else if (piece == Syrup) {
        const bool isCream = item == WhippedCream;
        // Cream sits on the scoop, while a sauce has its upper edge level with the scoop's. For a
        // scoop 100 high and a sauce 60 high y is 70, and the ice cream sinks by 3 + 50 = 53.
        y = isCream ? 1.05f * below : below - 0.5f * own;
        sinksBy = isCream ? own + 0.25f * below : 0.05f * own + 0.5f * below;
    } else if (piece == Topping) {
        const bool isOnCream = iceCreamParams[Syrup] == WhippedCream;
        across = item == "berries" || item == "crackle" || item == "sprinkles" ? 0.5f : 0.6f;
        y = isOnCream ? 0.6f * below : below - 0.4f * own;
        sinksBy = isOnCream ? 0 : 0.25f * own;
    }

    // Pieces lie inside one another, so the search starts at the cone. A replacement leaves the
    // height alone; otherwise the ice cream would sink further with every wrong pick.
    if (Node* earlier = DomUtils::querySelector(coneSprite, Pieces[piece].selector))
        earlier->remove();
    else
        displace(coneSprite, {0, -sinksBy});
    addPicture(topPiece, picture, {across * topPiece->contentSize().width, y}, 0, Pieces[piece].selector);
}

}  // namespace WhApp::ActivityCommon
