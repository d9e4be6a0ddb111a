/*
 * Runs one game as a ring of timed steps, each of which starts the next. showNextShape lays out
 * two halves, and a match leads through showTrampolineShape and jumpOnTramp to moveToNextShape,
 * which comes back to showNextShape. shapeIndex ties the steps together: it picks the shape and
 * the tricks, and once it equals the number of shapes the ring ends in jumpOff. currentStand and
 * boySprite carry over from turn to turn, so loadView must set both before the first match. The
 * delays are worked out from the film and move lengths, and changing one without the other makes
 * steps overlap.
 */
#include "activities/everyday/TrampolineActivityLayer.h"

#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings trampolineSettings{.name = "TrampolineActivityLayer",
                                          .folder = "activities/trampoline_activity/",
                                          .music = {"activities/pick_n_place_activity/background_music.mp3"}};
const GameRow<TrampolineActivityLayer> row{trampolineSettings.name};

// LeapSeconds spans 9 frames of LeapFrameSeconds: 9 * 0.15 = 1.35. A longer film goes on playing
// at the place where the boy has landed.
constexpr float MatchPercent = 10, PauseSeconds = 2, ScrollSeconds = 2, LeapSeconds = 1.35f;
constexpr float LeapFrameSeconds = 0.15f, TrickFrameSeconds = 0.125f;
constexpr float StandSpacing = 0.5f, FirstScroll = 0.425f;  // in widths of the background
constexpr int LeapOnFrames = 27, LeapOffFrames = 10, Tiles = 5;
constexpr int StandZ = 2, ShapeZ = 100, BoyZ = 200;

}  // namespace

TrampolineActivityLayer::TrampolineActivityLayer(const Url& uri) : ActivityLayer(trampolineSettings, uri) {}

void TrampolineActivityLayer::loadView() {
    // One more lies to the left, for screens that are wider than a tile.
    const std::string park = asset("background.png");
    // The loop runs to Tiles inclusive, so six tiles are laid: number 0 a width left of the
    // centre, number 1 on it, number 5 four widths to the right. The six scrolls add up to 0.425 +
    // 5 * 0.5 = 2.925 widths, which the tiles on the right must cover.
    for (int tile = 0; tile <= Tiles; tile++) {
        const Point place = visibleSize.center() + Point{float(tile - 1) * sizeOf(park).width, 0};
        addPicture(contentNode, park, place, 1, filled("bgSprite_{0}", tile));
    }
    // Tricks and shapes are shuffled apart from each other, so a shape has no trick of its own.
    std::ranges::shuffle(jumps, rng());
    std::ranges::shuffle(shapeNames, rng());

    const auto [width, height] = sizeOf(asset("boy.png"));
    // Half the picture's size is added because a position is a picture's centre; this puts the
    // boy's top left corner at the given share of the screen.
    const Point start = onScreen(0.05f, 0.85f) + Point{width / 2, -height / 2};
    boySprite = addPicture(contentNode, asset("boy.png"), start, BoyZ, "boySp");
    addStand(start.x + width + sizeOf(asset("trampoline_stand.png")).width / 2);
    showNextShape();
    speak(clip("instruction"));
}

// The former stand stays in the scene and scrolls away; only currentStand moves on. Whoever needs
// the old stand's position must read it before this call.
void TrampolineActivityLayer::addStand(float x) {
    const std::string stand = asset("trampoline_stand.png");
    currentStand = addPicture(contentNode, stand, {x, 0.3f * sizeOf(stand).height}, StandZ);
}

// --- a turn

void TrampolineActivityLayer::showNextShape() {
    if (shapeIndex == shapeNames.size()) return jumpOff();
    const GridSchema grid =
        LayoutHelper::getLocationsInGrid({onScreen(0.4f, 0.25f), visibleSize / 2}, LayoutGrid::Regular, 1, 2);
    const std::string& shape = shapeNames[shapeIndex];
    div* left = getHalfPartOfShape(asset("{0}_half_1.png", shape), "left", grid.cells[0], grid.cellSize);
    div* right = getHalfPartOfShape(asset("{0}_half_2.png", shape), "right", grid.cells[1], grid.cellSize);
    // Both directions are registered, so the child may drag either half onto the other.
    dragOnto(left, right);
    dragOnto(right, left);
}

// Its box is as wide as the whole shape, so two boxes at one place show the shape joined. It doesn't scroll.
div* TrampolineActivityLayer::getHalfPartOfShape(const std::string& picture, std::string_view side, Point at,
                                                 Size cell) {
    // The cap of 1 lets a large picture shrink to its cell but keeps a small one from being blown
    // up.
    const float scale = std::min(1.f, Utilities::getScaleF(sizeOf(picture), cell));
    div* half = div::create(sizeOf(picture) * (2 * scale));
    // A half 100 wide gets a box 200 wide. The left picture is centred at 50 and the right one at
    // 150, so their edges meet at 100 when the boxes coincide.
    addPicture(half, picture, shareOf(half, side == "left" ? 0.25f : 0.75f, 0.5f))->setScale(scale);
    half->setPosition(at);
    DomUtils::setSelector(half, side);
    add(half, ShapeZ);
    return half;
}

void TrampolineActivityLayer::dragOnto(div* half, div* partner) {
    half->pegMatchThreshold = MatchPercent;
    half->allowDrop(partner, [=, this] { onShapesMatched(half, partner); });
}

// half is the one that was dragged and partner the one that lay still, so the whole shape appears
// where the partner is. It vanishes after PauseSeconds, just when the shape turns up on the
// trampoline.
void TrampolineActivityLayer::onShapesMatched(div* half, div* partner) {
    const std::string& shape = shapeNames[shapeIndex];
    addPicture(this, asset("{0}.png", shape), partner->position(), ShapeZ, "wholeShape")
        ->run(sequence(wait(PauseSeconds), removeSelf()));
    half->remove();
    partner->remove();
    speak("shape_" + shape);
    after(PauseSeconds, [this] { showTrampolineShape(); });
}

void TrampolineActivityLayer::showTrampolineShape() {
    addPicture(currentStand, asset("{0}_on_trampoline.png", shapeNames[shapeIndex]), shareOf(currentStand, 0.5f, 0.9f));
    // The height comes from boy.png and not from the sprite, which may still wear a frame of
    // another size from its last film. With a stand 200 high and a boy 300 high, the boy's centre
    // ends 20 + 150 = 170 above the stand's.
    const float above = 0.1f * currentStand->contentSize().height + sizeOf(asset("boy.png")).height / 2;
    leapTo(currentStand->position() + Point{0, above}, LeapOnFrames);
    // The wait is the whole film, 27 * 0.15 = 4.05 seconds, not just the 1.35 of the move.
    // Starting a trick sooner would set two films changing the same sprite's picture.
    after(LeapOnFrames * LeapFrameSeconds, [this] { jumpOnTramp(); });
}

// Film and move are separate actions that run side by side, and the method returns at once; the
// caller has to time what follows.
void TrampolineActivityLayer::leapTo(Point place, int lastFrame) {
    boySprite->run(film(asset("animations/jump_transition/jump_transition_{0}.png"), 1, lastFrame, LeapFrameSeconds));
    boySprite->run(moveTo(LeapSeconds, place));
    playAlone(clip("jump_sound"));
}

void TrampolineActivityLayer::jumpOnTramp() {
    auto trick = [this](std::size_t index) {
        // The remainder wraps the second trick of the last turn: at shapeIndex 5 the tricks are 5
        // and 6 % 6 = 0. Over six turns each trick is seen twice.
        const auto& [name, frames] = jumps[index % jumps.size()];
        // The last argument puts a placeholder back into the path, so jump_one gives
        // animations/jump_one/jump_one_{0}.png, in which the film fills the frame number.
        return sequence(call([this] { playAlone(clip("jump_sound")); }),
                        film(asset("animations/{0}/{1}_{2}.png", name, name, "{0}"), 1, frames, TrickFrameSeconds));
    };
    boySprite->run(
        sequence(trick(shapeIndex), trick(shapeIndex + 1), wait(PauseSeconds), call([this] { moveToNextShape(); })));
}

void TrampolineActivityLayer::moveToNextShape() {
    shapeIndex++;
    const float width = node("bgSprite_1")->contentSize().width;
    // The index has already gone up, so 1 means the first scroll. With a background 1000 wide,
    // that scroll is 425 and later ones are 500, while stands are 500 apart. Thus each stand after
    // the first comes to rest at the same place, 75 to the right of where the first one began.
    play(moveBy(ScrollSeconds, {-(shapeIndex == 1 ? FirstScroll : StandSpacing) * width, 0}));
    // After the last shape there is no new stand, but the park still scrolls once more before
    // showNextShape ends the game.
    if (shapeIndex < shapeNames.size()) addStand(currentStand->position().x + StandSpacing * width);
    after(ScrollSeconds, [this] { showNextShape(); });
}

// --- the end

void TrampolineActivityLayer::jumpOff() {
    leapTo(boySprite->position() + onScreen(0.5f, 0), LeapOffFrames);
    // The film of the leap takes 10 * 0.15 = 1.5 seconds. The standing picture is set at 1.65,
    // after the last frame, which would otherwise replace it.
    play(timeline(
        {{1.65f, [this] { boySprite->setTexture(asset("boy.png")); }}, {2.5f, [this] { completeActivity(); }}}));
}

void TrampolineActivityLayer::completeActivity() {
    speak("applause_youchamp_1");
    ActivityLayer::completeActivity();
}

}  // namespace WhApp::ActivityCommon
