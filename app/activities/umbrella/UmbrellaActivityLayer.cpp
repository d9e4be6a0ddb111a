// The story at home: the rain at the window, the choice of an umbrella, and its patches.
#include "activities/umbrella/UmbrellaActivityLayer.h"

#include "controls/interactive/CommonDraggableSprite.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings umbrellaSettings{.name = "UmbrellaActivityLayer",
                                        .folder = "activities/umbrella_activity/",
                                        .adId = "WHAdId_UmbrellaActivity_Top",
                                        .interstitialAdId = "WHAdId_UmbrellaActivity_Interstitial",
                                        .reports = Reports::Activity,
                                        .pageName = "UmbrellaActivity",
                                        .startEvent = "UmbrellaActivityLayerStart",
                                        .contentZ = 1,
                                        .replay = SpinningReplay,
                                        .leavingEvent = EventType::ActivityComplete};
const GameRow<UmbrellaActivityLayer> row{umbrellaSettings.name};

constexpr const char* EarlyClips[] = {"choose_umbrella", "go_to_school", "help_patch_it_up", "see_you_next_time_bye",
                                      "walk_with_friend"};

struct Spot {
    const char* name;
    Point at;
};
constexpr Spot Umbrellas[] = {{"green", {303, 187}}, {"pink", {483, 187}}, {"yellow", {393, 67}}};
constexpr float OfferedScale = 0.4f, RoomToSwing = 8, FlightSeconds = 1.5f;
// From the umbrella's middle.
constexpr Spot Holes[] = {{"circle", {-61, 72}}, {"square", {0, 42}}, {"triangle", {72, 65}}};
constexpr std::array<Point, 3> PiecePlaces{{{-97, -55}, {99, -55}, {0, -75}}};
constexpr Point PastHomeButton{34, 0};  // room for the cat's tail
constexpr float FittingPercent = 20;
// The pieces lie above the umbrella with its holes, and the offered umbrellas above both.
constexpr int CatZ = 5, HoledZ = 1000, PieceZ = 5500, OfferedZ = 10000;

}  // namespace

UmbrellaActivityLayer::UmbrellaActivityLayer(const Url& uri) : ActivityLayer(umbrellaSettings, uri) {}

void UmbrellaActivityLayer::loadView() {
    for (const char* name : EarlyClips) AudioManager::getInstance()->preloadAudioEffect(clip(name));
    loadStage1();
}

void UmbrellaActivityLayer::loadStage1() {
    newScreen(asset("start_screen/room.png"));
    loopFilm(addPicture(contentNode, {}, shifted({390, 222}), 2), asset("start_screen/sky/{0}.png"), 1, 16, 0.1f);
    Sprite* body = addPicture(contentNode, asset("start_screen/cat/body.png"), shifted({193, 113}), CatZ);
    addPicture(body, asset("start_screen/cat/l_hand.png"), {3, 136}, 5)->run(forever(thereAndBack(rotateBy(0.5f, 4))));
    addPicture(body, asset("start_screen/cat/r_hand.png"), {103, 132}, 5)
        ->run(forever(thereAndBack(rotateBy(0.5f, -4))));
    Sprite* face = addPicture(body, asset("start_screen/cat/face.png"), shareOf(body, 0.5f, 1.16f), 15);
    DomUtils::upDownEffect(face, 0.5f, 4);
    Sprite* eyes = addPicture(face, {}, face->contentSize().center() + Point{0, 4}, 5);
    loopFilm(eyes, asset("start_screen/cat/eye/eye{0}.png"), 1, 4, 0.2f);
    play(script({{1, say(clip("choose_umbrella"))}, {3.5f, [this] { loadStage2(); }}}));
}

// --- choosing

void UmbrellaActivityLayer::loadStage2() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    newScreen(asset("patch_umbrella/wall.png"));
    Sprite* cat = addPicture(contentNode, asset("patch_umbrella/cat.png"), {}, CatZ, "catSprite");
    // A whole width to the left, so the cat begins outside the screen and then comes in.
    nudge(cat, -1, 0.5f);
    cat->run(moveTo(2, shareOf(cat, 0.6f, 0.5f) + PastHomeButton));

    float overhang = 0;  // on a narrow screen all three move over, so that none is cut off
    for (const Spot& spot : Umbrellas) {
        const std::string name = filled("{0}_umbrella", spot.name);
        div* umbrella = addButton(contentNode, asset("patch_umbrella/{0}.png", name), shifted(spot.at), OfferedZ, name,
                                  [this, colour = spot.name] { umbrellaSelected(colour); });
        umbrella->setName(name);
        umbrella->setScale(OfferedScale);
        // The picture swings, not the button, so umbrellaSelected can end the swing and move the
        // button independently.
        Node* picture = umbrella->children().front();
        picture->setName("umbrellaSprite");
        picture->run(forever(sequence(rotateTo(0.5f, -10), rotateTo(1, 10), rotateTo(0.5f, 0))));
        // The largest of the three counts, and 0 means that all fit. With a right edge at 560 on a
        // screen of 550, the row moves by 560 + 8 - 550 = 18 points.
        overhang = std::max(overhang, umbrella->boundingBox().maxX() + RoomToSwing - visibleSize.width);
    }
    // Needs a second pass, because the greatest overhang is known only when all three have been
    // scaled and measured.
    for (const Spot& spot : Umbrellas) umbrellaOf(spot.name)->setPosition(shifted(spot.at) - Point{overhang, 0});
}

div* UmbrellaActivityLayer::umbrellaOf(std::string_view colour) const {
    // The cast relies on loadStage2 giving these selectors to what addButton returns.
    return static_cast<div*>(node(filled("{0}_umbrella", colour)));
}

void UmbrellaActivityLayer::umbrellaSelected(const std::string& colour) {
    // A colour once set marks the choice as made, so a second touch changes nothing.
    if (!selectedColor.empty()) return;
    selectedColor = colour;
    for (const Spot& spot : Umbrellas) {
        umbrellaOf(spot.name)->pauseClickProcessing();
        umbrellaOf(spot.name)->removeListeners();  // unseen, it would keep fingers off the patches
        if (spot.name != colour) umbrellaOf(spot.name)->run(fadeOut(1));
    }
    div* chosen = umbrellaOf(colour);
    // Puts the left edge of the held umbrella at 1.1 cat widths. A cat of 200 and a held width of
    // 300 give 220 + 150 = 370 for its middle.
    const float x = 1.1f * node("catSprite")->contentSize().width + HeldScale * chosen->contentSize().width / 2;
    chosen->run(together(scaleTo(FlightSeconds, HeldScale), moveTo(FlightSeconds, {x, 0.4f * visibleSize.height})));
    // The endless swing has to stop, or it would keep turning the picture against the rotation to
    // 0.
    chosen->child("umbrellaSprite")->stopActions();
    chosen->child("umbrellaSprite")->run(rotateTo(FlightSeconds, 0));
    // The pink umbrella has its words in the clip red_umbrella.
    speak(clip("{0}_umbrella", colour == "pink" ? "red" : colour));
    // Longer than the flight of 1.5 seconds, since loadStage3 builds everything around the place
    // the umbrella has reached by then.
    after(3.2f, [this] { loadStage3(); });
}

// --- patching

void UmbrellaActivityLayer::loadStage3() {
    div* chosen = umbrellaOf(selectedColor);
    const Point middle = chosen->position();
    // The button only fades and isn't removed: onUmbrellaPatched brings it back with another
    // picture.
    chosen->run(fadeOut(1));
    Sprite* umbrella = addPicture(contentNode, asset("patch_umbrella/{0}_umbrella.png", selectedColor), middle, HoledZ,
                                  "umbrellaWithHole");
    umbrella->setScale(HeldScale);
    letAppear(umbrella, 1);

    std::vector<Sprite*> holeSprites;
    for (const auto& [shape, offset] : Holes) {
        Sprite* hole = addPicture(contentNode, asset("patch_umbrella/{0}.png", shape), middle + offset, 0, shape);
        hole->setScale(HeldScale);
        // Invisible, it just marks where the piece belongs; the drops are measured against it.
        hole->setOpacity(0);
        holeSprites.push_back(hole);
    }
    // A copy, as the constant itself can't be shuffled.
    auto places = PiecePlaces;
    std::ranges::shuffle(places, rng());
    for (Sprite* hole : holeSprites) {
        const std::string shape = DomUtils::getSelector(hole);
        // Serves as index and as count: the pieces take places 0, 1 and 2, and the 3 that remains
        // is what onItemPlaced counts down. It must be 0 before this loop.
        const Point at = middle + places[holesRemaining++];
        Sprite* piece = addPicture(contentNode, asset("patch_umbrella/{0}.png", shape), at, PieceZ);
        piece->setName(shape);
        letAppear(piece, 0.5f);
        // Captures by copy, the list of holes included, for it runs when loadStage3 has long
        // returned and its locals are gone.
        const auto dropped = [=, this](const Touch&) {
            const auto isOver = [piece](const Sprite* each) {
                return DomUtils::spriteOverlapPercentage(each, piece) > FittingPercent;
            };
            // Its own hole decides first, even if the piece lies over another too. Over none by
            // more than 20 percent, no sound is played and the drop is refused.
            const bool fits = isOver(hole);
            if (fits) onItemPlaced(piece, hole->position());
            if (!fits && std::ranges::any_of(holeSprites, isOver)) playSound("negative_ding_1");
            return fits;
        };
        onDrag(piece, {.grips = byItsPicture(piece), .dropped = dropped, .heldZ = DraggedZOrder});
    }
    speak(clip("help_patch_it_up"));
}

void UmbrellaActivityLayer::onItemPlaced(Node* piece, Point hole) {
    playSound("effect_puzzle_piece_drop");
    // The hole's position is given in contentNode's coordinates, so it is set before the piece is
    // handed to the umbrella.
    piece->setPosition(hole);
    piece->moveOver(node("umbrellaWithHole"), 0);
    play(sayInTurn({"effect_bubble_2", "shape_" + piece->name()}, 0.2f));
    if (--holesRemaining == 0) onUmbrellaPatched();
}

void UmbrellaActivityLayer::onUmbrellaPatched() {
    Node* cat = node("catSprite");
    cat->run(film(asset("patch_umbrella/hold/{0}.png"), 1, 8, 0.15f));
    // The pieces are children of this umbrella by now, and without cascading they would stay
    // visible while it fades.
    node("umbrellaWithHole")->setOpacityCascades(true);
    node("umbrellaWithHole")->run(fadeOut(1));
    div* mended = umbrellaOf(selectedColor);
    // Swapped while the button is still faded out, so that it comes in already mended.
    static_cast<Sprite*>(mended->child("umbrellaSprite"))
        ->setTexture(asset("patch_umbrella/{0}_umbrella2.png", selectedColor));
    // The umbrella tilts and shifts only after it has faded in. With a cat 200 wide it moves by
    // -60 + 34 = -26 points, to the left. loadStage4 comes last, after the wait.
    mended->run(sequence(fadeIn(1.5f), say(clip("go_to_school")),
                         together(rotateTo(1.5f, HeldTilt), moveBy(1.5f, shareOf(cat, -0.3f, 0) + PastHomeButton)),
                         wait(5.7f), call([this] { loadStage4(); })));
}

}  // namespace WhApp::ActivityCommon
