/*
 * Tells a story in scenes inside contentNode, which prepareStory scales to the screen's width, and
 * ends it with sorting boards. prepareStory comes first, since seenArea and showMainCharacter rely
 * on layoutScale. Scenes advance through Step callbacks, called by a timeline or by a tap on a
 * layer over the scene. showBoard returns the scale to 1, deals out the boxes and lets them answer
 * once the task is over; the last right choice leads to the board's `done`. finishGame walks the
 * guide to the middle and completes the activity.
 */
#include "activities/kit/GuidedStoryLayer.h"

#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

const std::string TakeOffSound = "activities/living_nonliving_things/sound_effects/spaceship_takeoff.mp3";
const std::string WateringSound = "activities/living_nonliving_things/sound_effects/wateringsound.mp3";
const std::string GladGuide = "activities/living_nonliving_things/screen_10/character_animation/frame_1.png";
const std::string PuzzledGuide = "activities/living_nonliving_things/screen_10/character_animation/frame_2.png";

constexpr float StoryWidth = 676;  // narrower screens show the story smaller
constexpr float TakeOffTime = 9.9f, FlightSeconds = 2.5f, TapDelay = 0.2f, WalkingSpeed = 80;
constexpr int ShipZ = 2, GuideZ = 4, SnailZ = 5, BoxZ = 10, CaptionZ = 20, TouchLayerZ = 2000;

}  // namespace

void GuidedStoryLayer::prepareStory(const std::vector<std::string_view>& earlyClips) {
    contentNode->setAnchor(0.5f, 0.5f);
    contentNode->setPosition(visibleSize.center());
    // A screen 338 points wide gives 0.5. Nothing caps the value, so one wider than 676 enlarges
    // the story.
    setLayoutScale(visibleSize.width / StoryWidth);
    AudioManager* audio = AudioManager::getInstance();
    audio->preloadAudioEffect(TakeOffSound);
    audio->preloadAudioEffect(WateringSound);
    for (std::string_view name : earlyClips) audio->preloadAudioEffect(clip(name));
}

void GuidedStoryLayer::setLayoutScale(float scale) {
    layoutScale = scale;
    contentNode->setScale(scale);
}

Rect GuidedStoryLayer::seenArea() const {
    // Dividing undoes the scale of contentNode: at 0.5 the screen shows an area twice as wide and
    // high as visibleSize.
    return {contentNode->toLocal({0, 0}), visibleSize / layoutScale};
}

Sprite* GuidedStoryLayer::addStanding(std::string_view picture, float x, float ground, int z,
                                      std::string_view selector) {
    const std::string path = asset(picture);
    // A picture is placed by its middle, so half its height is added to the ground: 0.3 of a
    // screen 400 high and a picture 100 high give 120 + 50 = 170.
    return addPicture(contentNode, path, {x, ground * visibleSize.height + sizeOf(path).height / 2}, z, selector);
}

Sprite* GuidedStoryLayer::addCaption(std::string_view picture, float ground, float showsAfter, float fadeSeconds) {
    Sprite* caption = addStanding(picture, visibleSize.width / 2, ground, CaptionZ, "text");
    letAppear(caption, fadeSeconds, showsAfter);
    return caption;
}

void GuidedStoryLayer::addTouchLayerOnScene(Step tapped) {
    // A div of visibleSize would shrink with contentNode and miss taps near the edges.
    div* area = div::create(seenArea().size());
    area->setPosition(visibleSize.center());
    contentNode->add(area, TouchLayerZ);
    onTapOnce(area, [this, tapped] { after(TapDelay, tapped); });
}

Action GuidedStoryLayer::awaitTap(Step tapped) {
    // The layer is made only when the timeline gets here, so a tap before that doesn't move the
    // story on.
    return call([this, tapped] { addTouchLayerOnScene(tapped); });
}

// --- what both stories show

void GuidedStoryLayer::showTakeOff(std::string_view background, Point goal, Step next) {
    const auto [width, height] = newScreen(asset(background))->contentSize();
    // With a goal of (0.25, 0) and a background 1000 wide, the ship ends 250 points right of the
    // middle.
    const Point target = visibleSize.center() + Point{goal.x * width, goal.y * height};
    constexpr std::string_view ship = "screen_1/spaceship.png";
    addStanding(ship, 0.03f * visibleSize.width + sizeOf(asset(ship)).width / 2, 0.15f, ShipZ, "spaceship")
        ->run(sequence(wait(TakeOffTime), together(moveTo(FlightSeconds, target), scaleTo(FlightSeconds, 0)),
                       noise(TakeOffSound)));
    // Runs beside the ship's own sequence, and TakeOffTime keeps the two in step: the ship leaves
    // at 9.9, has shrunk to nothing at 12.4, and the next step follows at 13.4.
    play(
        timeline({{2, narration("1_1")}, {6.8f, narration("1_2")}, {TakeOffTime, noise(TakeOffSound)}, {13.4f, next}}));
}

Sprite* GuidedStoryLayer::showMainCharacter(float left, float ground) {
    constexpr std::string_view body = "screen_2/character/body.png";
    // The factor pulls the guide to the left when the story is shown smaller: a body 200 wide on a
    // screen of 338 stands at 0.5 * (33.8 + 100) = 66.9.
    const float x = layoutScale * (left * visibleSize.width + sizeOf(asset(body)).width / 2);
    Sprite* guide = addStanding(body, x, ground, GuideZ, "MainCharacter");
    const std::string eyes = asset("screen_2/character/eyes_{0}.png");
    characterEyeAnim(addPictureInCenter(guide, filled(eyes, "open"), 0, "charEye"), eyes);
    return guide;
}

void GuidedStoryLayer::characterEyeAnim(Sprite* eyes, const std::string& pattern) {
    const std::string open = filled(pattern, "open");
    // Four open frames to one closed: the eyes stay open for a second and shut for a quarter.
    eyes->run(forever(animate({open, open, open, open, filled(pattern, "closed")}, 0.25f)));
}

Sprite* GuidedStoryLayer::addSnail(float ground) {
    constexpr std::string_view snail = "screen_3/snail_.png";
    // Half the width would only bring the snail's left side to the edge; the other tenth keeps it
    // clear of it.
    return addStanding(snail, seenArea().maxX() + 0.6f * sizeOf(asset(snail)).width, ground, SnailZ, "snail");
}

void GuidedStoryLayer::water(const Node* thing, std::string_view folder, Point splashCorner, int z) {
    auto partOf = [](Size size, Point shares) { return Point{shares.x * size.width, shares.y * size.height}; };
    const std::string splash = asset("{0}/watering_assets/water_splash.png", folder);
    const std::string can = asset("{0}/watering_assets/watering_can.png", folder);
    // splashCorner marks the lower left corner of the splash, hence the half splash added. A thing
    // of 200 by 100 at (300, 200), a corner of (0.25, 0.5) and a splash of 40 by 40 give (370,
    // 270).
    const Point middle = thing->position() + partOf(thing->contentSize(), splashCorner) + sizeOf(splash).center();
    // Starts from the splash's upper right corner and goes on by shares of the can, so the can
    // hangs above and to the right of the water.
    const Point above = middle + sizeOf(splash).center() + partOf(sizeOf(can), {0.35f, 0.2f});
    const Action vanish = sequence(wait(WateringSeconds), fadeOut(0.5f));
    addPicture(contentNode, splash, middle, z)->run(vanish);
    addPicture(contentNode, can, above, z + 1)->run(vanish);
    playSound(WateringSound);
}

void GuidedStoryLayer::swell(Node* thing, float seconds) {
    thing->run(pulse(seconds / 2, 1.1f));
}

// --- sorting, and the end

void GuidedStoryLayer::showBoard(Board next) {
    // Stored before anything else, because the lines below and the boxes' later clicks read the
    // member.
    board = std::move(next);
    newScreen(board.background);
    setLayoutScale(1);  // the boxes are cut to the screen, and would be too small for a finger if they shrank again
    addPicture(contentNode, GladGuide, onScreen(0.02f, 0.08f) + sizeOf(GladGuide).center(), GuideZ, "MainCharacter")
        ->setScale(0.8f);

    remaining = board.wanted.size();
    const Rect area{onScreen(0.3f, 0.05f), {0.7f * visibleSize.width, 0.75f * visibleSize.height}};
    // Two cells for each wanted picture, so `others` may not be longer than `wanted`: the loops
    // below take one cell per picture without checking for the end.
    GridSchema grid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 2, int(remaining));
    // Without this the wanted pictures would take the first cells and the others the rest.
    std::ranges::shuffle(grid.cells, rng());
    auto cell = grid.cells.begin();
    for (const std::string& picture : board.wanted) addBox(picture, true, *cell++, grid.cellSize);
    for (const std::string& picture : board.others) addBox(picture, false, *cell++, grid.cellSize);
    // Boxes are on the screen while the task is spoken, but ignore clicks until touchStatus is
    // set.
    play(sequence(board.task, call([this] { touchStatus = true; })));
}

void GuidedStoryLayer::addBox(const std::string& picture, bool isWanted, Point at, Size cell) {
    Sprite* frame = Utilities::createSprite(board.box);
    // Frames are shrunk to their cell but never enlarged: 200 points in a cell of 100 give 0.5.
    const float scale = std::min(1.f, Utilities::getScaleF(frame->contentSize(), cell));
    frame->setScale(scale);
    frame->setOpacityCascades(true);
    addPictureInCenter(frame, picture);

    // The div isn't scaled itself, so it gets the frame's scaled size, and the area that can be
    // touched matches the picture.
    div* box = div::create(frame->contentSize() * scale);
    box->setOpacityCascades(true);
    box->addChildInCenter(frame);
    box->setPosition(at);
    box->setName("boxDiv");
    box->setDivTouchEffect(DivTouchEffect::TouchBegin);
    box->onClick([this, box, isWanted] {
        if (touchStatus) isWanted ? onCorrectItemChosen(box) : onWrongItemChosen();
    });
    contentNode->add(box, BoxZ);
}

void GuidedStoryLayer::onCorrectItemChosen(div* box) {
    // Has to precede the fade: a second tap on the vanishing box would lower `remaining` again.
    box->pauseClickProcessing();
    box->run(fadeOut(0.5f));
    sprite("MainCharacter")->setTexture(GladGuide);
    // With three wanted pictures the first two choices end here, at 2 and 1; the third goes on to
    // the applause.
    if (--remaining > 0) return speak(board.rightClip);
    // Closes the board, so the boxes left over stay silent during the applause and until the next
    // board's task is over.
    touchStatus = false;
    speak("applause_intelligent_1");
    after(1, board.done);
}

void GuidedStoryLayer::onWrongItemChosen() {
    sprite("MainCharacter")->setTexture(PuzzledGuide);
    speak(board.wrongClip);
}

void GuidedStoryLayer::finishGame() {
    for (const Ref<Node>& child : contentNode->children())
        if (child->name() == "boxDiv") child->remove();
    Node* guide = node("MainCharacter");
    const Point middle{visibleSize.width / 2, guide->position().y - 0.1f * visibleSize.height};
    // Time is distance over speed, so the guide walks equally fast from anywhere: 240 points take
    // 3 seconds.
    guide->run(sequence(moveTo(guide->position().distanceTo(middle) / WalkingSpeed, middle),
                        call([this] { completeActivity(); })));
}

}  // namespace WhApp::ActivityCommon
