/*
 * Plays four scenes in a row: the fish introduce themselves, the child sets up a tank, decorates
 * it and moves the fish in. The first scene goes on by itself, the next two through an arrow
 * button, and the last when the four fish are in the tank. Each scene first checks that its file
 * holds the named objects and gives up if not. Dragging follows one pattern: on a drop,
 * isOverTank() decides whether the thing takes effect. The fourth scene is laid over the third, so
 * what it does not need is removed by hand.
 */
#include "activities/everyday/FishActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings fishSettings{.name = "FishActivityLayer",
                                    .folder = "activities/fish_activity/",
                                    .usesAssetPack = true,
                                    .contentZ = 0,
                                    .music = {"activities/fish_activity/background_music.mp3"}};
// Reads fishSettings.name, so it has to stay below that object.
const GameRow<FishActivityLayer> row{fishSettings.name};

// From the bottom of the list to its top.
const std::vector<std::string> Ornaments = {"coral_1",
                                            "coral_2",
                                            "coral_3",
                                            "coral_4",
                                            "decoration_1",
                                            "decoration_2",
                                            "decoration_3",
                                            "water_background_1",
                                            "water_background_2",
                                            "water_background_3"};
const std::vector<std::string_view> Fish = {"fish_1", "fish_2", "fish_3", "fish_4"};

constexpr int Pourings = 4, SwimFrames = 3, BubbleFrames = 9;
constexpr float FrameSeconds = 0.4f;
constexpr float ListLength = 2.25f, IconPitch = 50;  // the first in heights of its panel
constexpr float SureWay = 6;                         // a finger that has gone so far shows what it is after
constexpr int OrnamentZ = 60, SwimmerZ = 150, ListZ = 500, FrontZ = 1000;

}  // namespace

FishActivityLayer::FishActivityLayer(const Url& uri) : ActivityLayer(fishSettings, uri) {}

// --- Fiona and her friends

void FishActivityLayer::loadFirstScene() {
    // Without the listed objects the scene is not shown, since the code below looks them up by
    // name.
    if (!loadSceneFile(1, {"fiona_fish", "fish_1_1", "fish_2_1", "fish_3_1", "fish_4_1"})) return;
    showScene();
    for (int fish = 1; fish <= int(Fish.size()); ++fish) {
        // Fills in the fish but puts "{0}" back for the frame number, so fish 2 gives
        // fish_2_{0}.png, which film() completes.
        const std::string frames = asset("screen_1/fish_assets/fish_{0}_{1}.png", fish, "{0}");
        // Each fish starts one frame later than the one before, the fourth after 1.2 seconds, so
        // they do not swim in step.
        node(filled("fish_{0}_1", fish))
            ->run(sequence(wait(float(fish - 1) * FrameSeconds), forever(film(frames, 1, SwimFrames, FrameSeconds))));
    }
    fionaMoveIn();
    play(script({{5, say(clip("screen_1"))}, {11, [this] { loadSecondScene(); }}}));
}

void FishActivityLayer::fionaMoveIn() {
    Node* fiona = node("fiona_fish");
    const Point corner = fiona->contentSize().center();
    // She starts just outside the left edge and ends flush in the lower left corner: at a size of
    // 200 by 100 she goes from (-100, 50) to (100, 50). She is made visible here because the
    // fourth scene keeps her hidden until the end.
    fiona->setPosition(-corner.x, corner.y);
    fiona->setVisible(true);
    fiona->run(sequence(wait(2), moveTo(2, corner)));
}

// --- tank, sand and water

void FishActivityLayer::loadSecondScene() {
    if (!loadSceneFile(2, {"tank", "tank_shadow", "sand", "water_level_1", "object_block", "tank_icon", "sand_icon",
                           "water_icon"}))
        return;
    showScene();
    // These parts show up one by one, as the icon for each is dropped on the tank.
    for (auto part : {"tank", "tank_shadow", "sand", "water_level_1"}) node(part)->setVisible(false);
    movePanelToEdge("object_block", 0.6f, {"tank_icon", "sand_icon", "water_icon"});
    onDrag(node("tank_icon"), {.dropped = [this](const Touch&) {
               if (isOverTank(node("tank_icon"))) placeTank();
               return false;
           }});
    addNextButton([this] { loadThirdScene(); });
    speak(clip("screen_2/choose_a_tank"));
}

// Only now is there something to hold sand and water. Each icon goes back to the panel, used or not.
void FishActivityLayer::placeTank() {
    for (auto part : {"tank", "tank_shadow"}) node(part)->setVisible(true);
    // A second drop of the tank would come back here and set up the sand and water icons again.
    node("tank_icon")->removeListeners();
    speak(clip("screen_2/put_sand"));

    onDrag(node("sand_icon"), {.dropped = [this](const Touch&) {
               playAlone(clip("screen_2/object_drop_sound"));
               if (!isOverTank(node("sand_icon"))) return false;
               node("sand")->setVisible(true);
               node("sand_icon")->removeListeners();
               // Sand and water may come in either order, so the hint depends on whether there is
               // still water to pour.
               speak(clip(waterLevel <= Pourings ? "screen_2/pour_water_narration" : "screen_3/press_next"));
               return false;
           }});
    onDrag(node("water_icon"), {.dropped = [this](const Touch&) {
               playAlone(clip("screen_2/pour_water_sound_effect"));
               if (isOverTank(node("water_icon"))) pourWater();
               return false;
           }});
}

void FishActivityLayer::pourWater() {
    Sprite* water = sprite("water_level_1");
    water->setVisible(true);
    // waterLevel is the number of the next picture. At 4 the last one is put up and the number
    // becomes 5, which is past Pourings, so the water icon stops working and the child is told to
    // go on.
    water->setTexture(filled("activities/fish_activity/screen_2/water_level_{0}.png", waterLevel++));
    stopNarration();
    if (waterLevel <= Pourings) return prompt(2, clip("screen_2/pour_more_water"));
    node("water_icon")->removeListeners();
    speak(clip("screen_3/press_next"));
}

// --- decorating

void FishActivityLayer::loadThirdScene() {
    if (!loadSceneFile(3, {"tank", "object_block", "water_background_1"})) return;
    showScene();
    node("water_background_1")->setVisible(false);
    // Has to come before the list is made, because the list takes over the panel's position.
    movePanelToEdge("object_block", 0.6f, {});

    Node* panel = node("object_block");
    const Size size = panel->contentSize();
    ScrollView* list = ScrollView::create();
    list->setContentSize(size);
    list->setInnerSize({size.width, ListLength * size.height});
    list->setAnchor(panel->anchor());
    list->setPosition(panel->position());
    list->setBackgroundPicture("activities/fish_activity/screen_2/object_block.png");
    contentNode->add(list, ListZ, "scroll_view");
    loadScrollViewItems(list);
    // The panel only lent its size, anchor and place to the list, and can go once they have been
    // read.
    panel->remove();

    speak(clip("screen_3/decorate_the_fish_tank"));
    prompt(20, clip("screen_3/press_next"));
    addNextButton([this] { loadFourthScene(); });
}

void FishActivityLayer::loadScrollViewItems(ScrollView* list) {
    Point place{std::floor(list->contentSize().width / 2), 0};
    for (const std::string& thing : Ornaments) {
        const std::string picture = asset("screen_3/{0}_icon.png", thing);
        // The steps are a fixed 50, and each icon is raised by its own height as well: the third
        // one, if 40 high, sits at 2 x 50 + 40 = 140.
        const Point at = place + Point{0, sizeOf(picture).height};
        setDragActionListener(addPicture(list->container(), picture, at, OrnamentZ, thing + "_icon"), list, thing);
        place.y += IconPitch;
    }
}

// The list would cut the icon off at its edge, so a copy travels in its place. A finger that sets out up or down
// scrolls the list instead.
void FishActivityLayer::setDragActionListener(Sprite* icon, ScrollView* list, const std::string& thing) {
    // There is one hidden copy for each ornament, all under the same name, by which
    // loadFourthScene() finds and removes them.
    Sprite* copy = addPicture(contentNode, asset("screen_3/{0}_icon.png", thing), {}, FrontZ, "carried_icon");
    copy->setVisible(false);
    auto hold = [=](bool isHeld) {
        icon->setVisible(!isHeld);
        copy->setVisible(isHeld);
        list->setScrollEnabled(!isHeld);
    };
    auto began = [=](const Touch& touch) {
        // A visible copy means that a finger is already carrying this icon, so a second finger is
        // turned away.
        if (copy->isVisible() || !icon->containsWorldPoint(touch.location)) return false;
        copy->setPosition(touch.location);
        hold(true);
        return true;
    };
    auto moved = [=](const Touch& touch) {
        copy->setPosition(touch.location);
        const Point way = touch.location - touch.startLocation;
        // The way must be more than 6 and more than twice as far along the list as across it: (3,
        // 10) scrolls, (8, 10) carries. It is worked out anew on each move, so a finger can change
        // its mind, and scrolling stops once it leaves the list.
        const bool isAlongList = std::abs(way.y) > std::max(SureWay, 2 * std::abs(way.x));
        list->setScrollEnabled(isAlongList && list->containsWorldPoint(touch.location));
    };
    auto ended = [=, this](const Touch&) {
        // Comes first so that the icon is back and the list scrolls again wherever the drop ended.
        // The copy is only hidden, so its position can still be read, and the same ornament can be
        // used again.
        hold(false);
        if (!isOverTank(copy)) return;
        showElementOnTank(thing, copy->position());
        playAlone(clip("screen_3/object_drop_sound"));
    };
    icon->onTouch({.began = began,
                   .moved = moved,
                   .ended = ended,
                   .cancelled = [hold](const Touch&) { hold(false); },
                   .swallow = true});
}

void FishActivityLayer::showElementOnTank(const std::string& thing, Point at) {
    const std::string picture = asset("screen_3/{0}.png", thing);
    // Corals and decorations pile up: each drop adds a new picture that can be moved about within
    // the tank. A background instead replaces the picture of the one sprite that loadThirdScene()
    // had hidden.
    if (!thing.starts_with("water_background"))
        return enableDragListener(addPicture(contentNode, picture, at, OrnamentZ, thing));
    sprite("water_background_1")->setTexture(picture);
    sprite("water_background_1")->setVisible(true);
}

// --- the fish move in

// The tank stays as the child has decorated it.
void FishActivityLayer::loadFourthScene() {
    if (!loadSceneFile(4, {"fiona_fish", "fishbowl", "fish_1", "fish_2", "fish_3", "fish_4", "water_level_4",
                           "bubble_animation_1"}))
        return;
    speak(clip("screen_4/drop_us_to_tank"));
    stopNarration();
    contentNode->removeChild("scroll_view");
    // Another finger may still be carrying one.
    for (Node* copy : DomUtils::querySelectorAll(contentNode, "carried_icon")) copy->remove();
    node("next_button_4")->remove();

    placeObjects();
    // fionaMoveIn() shows her again when the last fish is in.
    node("fiona_fish")->setVisible(false);
    movePanelToEdge("fishbowl", 0.5f, Fish);
    // A fish that lands in the tank calls dropFish(), while one dropped elsewhere goes back.
    for (std::string_view fish : Fish) enableDragListener(node(fish), [this, fish] { dropFish(std::string(fish)); });
    loopFilm(sprite("bubble_animation_1"), asset("screen_4/bubble_animation/bubble_animation_{0}.png"), 1, BubbleFrames,
             FrameSeconds);
}

void FishActivityLayer::dropFish(const std::string& name) {
    fishInTank.insert(name);
    playAlone(clip("screen_4/object_drop_sound"));
    startFishAnimation(name);
    // The ending starts with the fourth fish, in whatever order they come.
    if (fishInTank.size() == Fish.size()) fionaFinalMoveIn();
}

// Each fish has its own place in its frames, which all lie over the middle of the water.
void FishActivityLayer::startFishAnimation(const std::string& name) {
    // The still picture is hidden, and a new sprite without a picture of its own gets the swimming
    // frames in its place.
    node(name)->setVisible(false);
    loopFilm(addPicture(contentNode, {}, node("water_level_4")->position(), SwimmerZ, "swimmer"),
             asset("screen_4/fish_assets/{0}_{1}.png", name, "{0}"), 1, SwimFrames, FrameSeconds);
}

void FishActivityLayer::fionaFinalMoveIn() {
    // Her entrance takes 4 seconds, a wait of 2 and a move of 2, so she is in place before she
    // says her thanks.
    fionaMoveIn();
    play(script({{7, say(clip("screen_4/thank_you_so_much"))}, {5, [this] { completeActivity(); }}}));
}

// --- what the scenes share

bool FishActivityLayer::loadSceneFile(int number, const std::vector<std::string_view>& neededObjects) {
    return loadScene(filled("activities/fish_activity/fish_activity_scene_{0}.json", number), neededObjects);
}

void FishActivityLayer::movePanelToEdge(std::string_view selector, float widthsFromEdge,
                                        const std::vector<std::string_view>& things) {
    Node* panel = node(selector);
    // The panel's position ends up the given number of its widths from the right edge: with a
    // screen 1000 wide, a panel of 200 and 0.6, that is 880. From 700 the way is 180, and the
    // things on the panel move by the same amount to keep their places on it.
    const Point way{visibleSize.width - widthsFromEdge * panel->contentSize().width - panel->position().x, 0};
    displace(panel, way);
    for (std::string_view thing : things) displace(node(thing), way);
}

void FishActivityLayer::addNextButton(std::function<void()> nextScene) {
    constexpr std::string_view arrow = "common/chrome/buttons/next_button_4.png";
    const auto [width, height] = sizeOf(arrow);
    // Works only once, so that an eager second tap cannot load the next scene again.
    onTap(addPicture(contentNode, arrow, {visibleSize.width - 0.6f * width, height / 2}, FrontZ, "next_button_4"),
          std::move(nextScene), {.when = Tap::ReleasedAnywhere, .once = true});
}

bool FishActivityLayer::isOverTank(const Node* thing) const {
    // Only the thing's position has to lie within the tank, not its whole picture. Both are
    // measured in contentNode, which is why the travelling copy is tested and not the icon inside
    // the list.
    return node("tank")->boundingBox().contains(thing->position());
}

void FishActivityLayer::enableDragListener(Node* thing, std::function<void()> arrived) {
    onDrag(thing, {.dropped = [=, this](const Touch&) {
               if (!isOverTank(thing)) return false;
               // Ornaments pass no function, as for them it is enough to stay where they were
               // dropped.
               if (arrived) arrived();
               return true;
           }});
}

}  // namespace WhApp::ActivityCommon
