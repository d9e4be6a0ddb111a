/*
 * Asks the child to find the arm that has the colour of the octopus's hat. `reloadNextColor` sets
 * each riddle, `tap` finds out what was touched, and `armTouched` judges the arm and, after a
 * right answer, sets the next riddle. `createOctopus` has to run before the first one, because it
 * fills `arms_` and `hat_`. The bubbles are a side play without points. `bubbles_` holds those
 * that are still rising, and a bubble leaves the list both when it reaches the top and when it is
 * tapped.
 */
#include "activities/letter_games/OctopusActivityLayer.h"

#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/PixelHitTest.h"

namespace WhApp::ActivityCommon {

namespace {

const LetterGameSettings game{
    .page = {.activity = {.name = "OctopusActivityLayer",
                          .folder = "activities/octopus_activity/",
                          .adId = "WHAdId_OctopusActivity_Top",
                          .reports = Reports::Activity,
                          .pageName = "OctopusActivity",
                          .music = {"activities/octopus_activity/background.mp3", 0.4f},
                          .replay = spinningReplay("activities/octopus_activity/button_replay.png")},
             .interstitial = OwnPageSettings::AfterAWhile},
    .instruction = "octopus_game_narration"};
const OwnPageRow<OctopusActivityLayer> row{game.page.activity.name};

// From the middle of the body.
struct OctopusLook {
    Point hat;
    std::array<Point, 4> arms;
};
// The entries belong to the pictures numbered 1 to 3, in this order. The third has the same arms
// as the others, moved by 12 and 6: -62, -43 becomes -50, -37.
constexpr OctopusLook Looks[] = {{{8, 41}, {{{-62, -43}, {-27, -87}, {61, -74}, {79, -41}}}},
                                 {{-3, 43}, {{{-62, -43}, {-27, -87}, {61, -74}, {79, -41}}}},
                                 {{-7, 35}, {{{-50, -37}, {-15, -81}, {73, -68}, {91, -35}}}}};

constexpr std::string_view Colors[] = {"8F00FF", "FF7900", "FF2A00", "FF0000", "FFC200", "FFF800", "BBFF00",
                                       "2CFF00", "00FFA3", "00FFE6", "00EDFF", "009EFF", "0037FF", "5700FF",
                                       "CD00FF", "FF00C3", "FF5FB7", "F75FFF", "9F78FF", "7895FF", "B3FAFF",
                                       "B3FFBC", "FFF9B3", "FFD7B3", "8E601E"};

constexpr std::string_view BubbleFrames = "bubble_frames/bubble_{0}.png";
enum Z { SeaLifeZ = 1, ArmZ = 5, OctopusZ = 10, HatZ = 20, LivesZ = 500, ScoreboardZ = 5000 };
constexpr int PointsPerArm = 10, LeastAlpha = 50, BubbleColumns = 15;
constexpr float RiseSeconds = 5, TintSeconds = 1.5f, BubbleSpeed = 80;

}  // namespace

OctopusActivityLayer::OctopusActivityLayer(const Url& uri) : LetterGameActivityLayer(game, uri) {}

// --- the view

void OctopusActivityLayer::loadView() {
    addPictureInCenter(contentNode, asset("background.png"));
    addChromeElements();
    addSeaCreatures();
    createOctopus();
    reloadNextColor();
    // The parts are placed as if their parent stood at the origin, so moving the parent there
    // brings them all to their places.
    octopus_->run(together(moveTo(RiseSeconds, {}), say("effect_twinkle3")));
    createBubbles();
    onTapAnywhere([this](const Touch& touch) { tap(touch); });
}

void OctopusActivityLayer::addChromeElements() {
    const Size size = sizeOf(asset("scoreboard.png"));
    const Point corner = onScreen(1, 1) - Point{0, Utilities::getNavButtonsYOffset()};
    Sprite* board =
        addPicture(contentNode, asset("scoreboard.png"), corner - Point{0.8f * size.width, size.height / 2 + 5},
                   ScoreboardZ, "OctopusScoreboard");
    addPointsBox(board, 0.23f, 17, "da005b");

    const Point livesLeft = corner - Point{1.12f * size.width, 1.5f * size.height};
    const Point icon{sizeOf(asset("octopus_life.png")).width, 0};
    // Counted in icon widths from the left, the icon's middle lies at 0.5, the "X" at 1.5 and the
    // number at 2.3.
    addLifeCounter({.icon = asset("octopus_life.png"), .lives = 7, .color = "f8df16", .isBold = true},
                   addScreenNode(contentNode, LivesZ), livesLeft + icon * 0.5f, livesLeft + icon * 2.3f);
}

void OctopusActivityLayer::addSeaCreatures() {
    auto addCreature = [this](std::string_view frames, Point at, float secondsPerFrame) {
        Sprite* creature = addPicture(contentNode, asset(frames, 0), at, SeaLifeZ);
        loopFilm(creature, asset(frames), 0, 7, secondsPerFrame);
        return creature;
    };
    auto addFish = [&](std::string_view frames, Point at, bool swimsRight) {
        Sprite* fish = addCreature(frames, at, 0.2f);
        const float beyond = 1.2f * fish->contentSize().width;
        // The ends lie 1.2 widths outside the screen, measured to the fish's middle, so it is
        // wholly out of sight when it starts again from the other side.
        const Point left{-beyond, at.y}, right{visibleSize.width + beyond, at.y};
        glideForever(fish, swimsRight ? left : right, swimsRight ? right : left, float(10 + randomBelow(20)));
    };
    addFish("fish_frames_1/fish_1_{0}.png", onScreen(0.08f, 0.75f), true);
    addFish("fish_frames_1/fish_1_{0}.png", onScreen(0.01f, 0.62f), true);
    addCreature("jellyfish_frames/jellyfish_{0}.png", onScreen(0.75f, 0.7f), 0.35f);
    addFish("fish_frames_2/fish_2_{0}.png", onScreen(0.75f, 0.1f), false);
}

void OctopusActivityLayer::createOctopus() {
    octopus_ = Node::create();
    // The body stands at 0.55 of the height within this node, so at first its middle lies at 0.55
    // - 0.85 = -0.3, below the screen.
    octopus_->setPosition(onScreen(0, -0.85f));
    // Lets the fade in `showReplayButton` reach the body, the hat and the arms, which are children
    // of this node.
    octopus_->setOpacityCascades(true);
    DomUtils::setSelector(octopus_, "octopusParent");
    contentNode->add(octopus_, OctopusZ);

    const int number = 1 + randomBelow(std::size(Looks));
    const OctopusLook& look = Looks[number - 1];
    const Point body = onScreen(0.5f, 0.55f);
    covers_ = {addPart(asset("octopus_{0}.png", number), body, OctopusZ, "body"),
               addPart(asset("hat_{0}.png", number), body + look.hat, HatZ, "hat")};
    // The hat has to stay the last entry of `covers_`, or the wrong part would be tinted.
    hat_ = covers_.back().node;
    // The length of the list before each addition gives the picture's number, so `arm_1` to
    // `arm_4` follow the order of the offsets.
    for (Point offset : look.arms)
        arms_.push_back(addPart(asset("arm_{0}.png", arms_.size() + 1), body + offset, ArmZ, "arm"));
}

OctopusActivityLayer::Part OctopusActivityLayer::addPart(const std::string& picture, Point at, int z,
                                                         std::string_view selector) {
    // The image is kept beside the sprite so that `tap` can look up the pixel under the finger.
    return {addPicture(octopus_, picture, at, z, selector), Image::fromFile(picture)};
}

void OctopusActivityLayer::reloadNextColor() {
    const auto colors = ColorPicker::getDistinctColors({std::begin(Colors), std::end(Colors)});
    // Picks among the first four colours, the same ones that the arms get below, so that one arm
    // matches the hat. The list must hold at least as many colours as there are arms.
    currentColor_ = Utilities::parseHexColor(colors[std::size_t(randomBelow(int(arms_.size())))]);
    hat_->run(tintTo(TintSeconds, currentColor_));
    for (int i = 0; const Part& arm : arms_) arm.node->run(tintTo(TintSeconds, Utilities::parseHexColor(colors[i++])));
}

void OctopusActivityLayer::createBubbles() {
    const Rect source{onScreen(0.25f, 0), {0.5f * visibleSize.width, 10}};
    const GridSchema columns = LayoutHelper::getLocationsInGrid(source, LayoutGrid::Regular, 1, BubbleColumns);
    auto addBubble = [this](float x, float depth) {
        const Point from{x, -depth}, top{x, 1.1f * visibleSize.height};
        Sprite* bubble = addPicture(contentNode, asset(BubbleFrames, 1), from, SeaLifeZ, "bubble");
        bubble->setScale(float(5 + randomBelow(6)) / 10);
        // From 100 points below a screen 700 high up to 770 is a way of 870, about 10.9 seconds at
        // 80 a second. The pointer leaves the list before the node is removed, so `tap` does not
        // meet a bubble that is gone.
        bubble->run(sequence(moveTo(from.distanceTo(top) / BubbleSpeed, top),
                             call([this, bubble] { std::erase(bubbles_, bubble); }), removeSelf()));
        bubbles_.push_back(bubble);
    };
    // Two waves of 15 start together at different depths: the first 50 to 249 points below the
    // screen, the second three quarters of its height plus 10 to 169. None are added later.
    for (Point column : columns.cells) addBubble(column.x, float(50 + randomBelow(200)));
    for (Point column : columns.cells) addBubble(column.x, 0.75f * visibleSize.height + float(10 + randomBelow(160)));
}

// --- touches

void OctopusActivityLayer::tap(const Touch& touch) {
    auto isTouched = [&](const Part& part) {
        // The cheap test of the node's bounds comes first, and only a hit there needs the pixel. A
        // touch on a see-through corner of a picture does not count.
        return DomUtils::isTouchInsideNode(part.node, touch) &&
               isOpaqueAt(part.pixels, *part.node, part.node->toLocal(touch.location), LeastAlpha);
    };
    const auto arm = std::ranges::find_if(arms_, isTouched);
    // The body and the hat are drawn over the arms, so a touch on them must not count for an arm
    // that lies beneath.
    if (arm != arms_.end() && std::ranges::none_of(covers_, isTouched)) armTouched(arm->node);

    // Looked for whether or not an arm was touched, so one tap can answer the riddle and burst a
    // bubble.
    const auto bubble =
        std::ranges::find_if(bubbles_, [&](const Sprite* each) { return DomUtils::isTouchInsideNode(each, touch); });
    if (bubble == bubbles_.end()) return;
    (*bubble)->stopActions();
    (*bubble)->run(sequence(film(asset(BubbleFrames), 0, 7, 0.2f), removeSelf()));
    playSound(clip("bubble_pop"));
    // Stopping the rise also dropped the step that takes the bubble off the list, so it is done
    // here. It comes last because the iterator is needed until then, and a bursting bubble cannot
    // be tapped again.
    bubbles_.erase(bubble);
}

// An arm that is still changing its colour is not yet the right one.
void OctopusActivityLayer::armTouched(const Sprite* arm) {
    if (arm->color() == currentColor_) {
        play(applause());
        // The wanted colour changes at once, while the tints take 1.5 seconds. An arm tapped
        // before it has reached the new colour is taken as wrong.
        reloadNextColor();
        return addPoints(PointsPerArm);
    }
    loseLife();
    // With the last life `loseLife` has already begun the ending, and this sound would fall into
    // it.
    if (lives() > 0) playSound("effect_loose");
}

void OctopusActivityLayer::showReplayButton() {
    addShower(contentNode, asset("squid_life.png"), {.z = SeaLifeZ});
    play(sequence(wait(0.7f), sayLetter("o", "alphabet_object_octopus")));
    // The button waits until 2.4 seconds after the letter's turn at 0.7, and then appears while
    // the octopus begins to fade.
    after(3.1f, [this] {
        octopus_->run(fadeOut(2));
        LetterGameActivityLayer::showReplayButton();
    });
}

}  // namespace WhApp::ActivityCommon
