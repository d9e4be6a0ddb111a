/*
 * Plays a timed introduction, then lets the child feed the baby from a menu, and closes with a
 * timed goodbye. A menu button lays out pieces of its food, a drop on the baby is counted in
 * fedCount, and a full count ends a serving, which leads either to a request for more or to the
 * goodbye. The kangaroos are created once and kept through all of this, each moved by one action
 * while act swaps its film. Food pieces hang under foodParent, so they can be cleared without
 * touching anything else.
 */
#include "activities/tales/KangarooActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings kangarooSettings{.name = "KangarooActivityLayer",
                                        .folder = "activities/kangaroo_activity/",
                                        .usesAssetPack = true,
                                        .reports = Reports::ActivityByName,
                                        .music = {"activities/kangaroo_activity/bg_music.mp3", 0.3f}};
const GameRow<KangarooActivityLayer> row{kangarooSettings.name};

constexpr const char* Foods[] = {"fern", "flower", "leaf"};  // in the menu, from the right
// Each lies at a share of the screen's width, and so many of its own widths further.
constexpr struct { float share, widths; } FoodSlots[] = {{0.25f, -1.5f}, {0.25f, 0.5f}, {0.5f, 2.5f}, {1, -1.5f}};
constexpr int PiecesOfAServing = 3, Servings = 2;
constexpr float SecondsPerFrame = 0.2f, StandsBelowMiddle = 20;
constexpr int HopFrames = 5, FilmTag = 1;

}  // namespace

KangarooActivityLayer::KangarooActivityLayer(const Url& uri) : ActivityLayer(kangarooSettings, uri) {}

void KangarooActivityLayer::loadView() {
    newScreen(asset("background.png"));
    baby = addKangaroo("baby", 10, 3);
    mother = addKangaroo("mother", StandsBelowMiddle, 2);
    foodParent = addScreenNode(contentNode, 4, "foodParent");
    gameStartScene();
}

Sprite* KangarooActivityLayer::addKangaroo(std::string_view name, float belowMiddle, int z) {
    const std::string picture = asset("animation/{0}_hop/1.png", name);
    // Half a width past the right edge keeps the kangaroo just out of sight until it hops in.
    return addPicture(contentNode, picture, onScreen(1, 0.5f) + Point{sizeOf(picture).width / 2, -belowMiddle}, z,
                      name);
}

void KangarooActivityLayer::gameStartScene() {
    const auto askForFood = [this] {
        // The child has had the menu for a second by now and may have chosen already; then the
        // request is left out.
        if (selectedFood.empty()) speak(clip("dialogue/select_food"));
    };
    // The times of a timeline count from its start, not from the step before. The mother's hop at
    // 1 s takes 3.5 s, so she stands still when she speaks at 5.5 s.
    play(timeline({{1, [this] { jumpInAnimations(mother, visibleSize.width / 2); }},
                   {5.5f, line("mother_intro")},
                   {13.5f, [this] { jumpOutAnimations(mother); }},
                   {18, [this] { jumpInAnimations(baby, visibleSize.width / 2); }},
                   {22.5f, [this] { helloAnimation("baby_intro"); }},
                   {30.5f, [this] { loadMenuItem(); }},
                   {31.5f, askForFood}}));
}

// --- what the kangaroos do

std::string KangarooActivityLayer::hopFrames(const Sprite* kangaroo) const {
    // Any kangaroo other than the baby gets the mother's frames.
    return asset(kangaroo == baby ? "animation/baby_hop/{0}.png" : "animation/mother_hop/{0}.png");
}

// One film at a time, and then it stands again: a quick child would otherwise leave it frozen in the middle of one.
void KangarooActivityLayer::act(Sprite* kangaroo, Action frames) {
    // Only the film carries the tag, so a new one replaces the old while a move across the screen
    // goes on. The single hop frame at the end is the standing pose.
    kangaroo->stopActions(FilmTag);
    kangaroo->run(sequence(frames, film(hopFrames(kangaroo), 1, 1, SecondsPerFrame)), FilmTag);
}

void KangarooActivityLayer::jumpInAnimations(Sprite* kangaroo, float x) {
    kangaroo->run(moveTo(3.5f, {x, visibleSize.height / 2 - StandsBelowMiddle}));
    // Five frames of 0.2 s, four times over, take 4 s and so cover the whole move of 3.5 s.
    act(kangaroo, film(hopFrames(kangaroo), 1, HopFrames, SecondsPerFrame, 4));
    playSound(clip("hop_sound"));
}

void KangarooActivityLayer::jumpOutAnimations(Sprite* kangaroo) {
    kangaroo->run(moveTo(3, {-kangaroo->contentSize().width, visibleSize.height / 2}));
    act(kangaroo, film(hopFrames(kangaroo), 1, HopFrames, SecondsPerFrame, 5));
    playSound(clip("hop_sound"));
}

void KangarooActivityLayer::helloAnimation(std::string_view words) {
    speak(clip("dialogue/{0}", words));
    act(baby, film(asset("animation/hi/{0}.png"), 1, 10, SecondsPerFrame, 2));
}

void KangarooActivityLayer::foodEatingAnimations() {
    // The frame part is added after the food's name is filled in, so its {0} is kept for the film.
    // With the leaf this gives animation/eating/leaf/{0}.png.
    act(baby, film(asset("animation/eating/{0}", selectedFood) + "/{0}.png", 1, 8, SecondsPerFrame));
    playSound(clip("chew_sound"));
}

void KangarooActivityLayer::babyjumpAnimation() {
    act(baby, film(asset("animation/baby_jump/{0}.png"), 1, 4, SecondsPerFrame, 2));
    playSound(clip("baby_jump"));
}

Action KangarooActivityLayer::line(std::string_view words) const {
    return say(clip("dialogue/{0}", words));
}

// --- feeding

void KangarooActivityLayer::loadMenuItem() {
    onTap(baby, [this] { helloAnimation("baby_hello"); }, {.when = Tap::ReleasedAnywhere});
    const ToggleButton* neighbour = nullptr;
    for (const std::string food : Foods) {
        auto* button = ToggleButton::create(
            asset("ui_icon/non_selected/{0}.png", food), asset("ui_icon/selected/{0}.png", food),
            [this, food](ToggleButton*, Press) { showFood(food); }, false);
        const Size size = button->contentSize();
        // The first button is set from the top right corner and each next one 1.5 widths to the
        // left of the one before.
        button->setPosition(neighbour ? neighbour->position() - Point{1.5f * size.width, 0}
                                      : onScreen(1, 1) - Point{size.width, 0.75f * size.height + 50});
        DomUtils::setSelector(button, food + "button");
        contentNode->add(button, 2);
        neighbour = menu[food] = button;
    }
}

void KangarooActivityLayer::showFood(const std::string& food) {
    // The state has to be read before all buttons are switched off. If the press has switched this
    // one off, its food is cleared away and nothing new is laid out; if not, it is switched on
    // again below.
    const bool isChosen = menu[food]->isPressed();
    toggleOffMenuItems();
    if (!isChosen) return;
    menu[food]->toggleOn();
    selectedFood = food;
    const Size size = sizeOf(asset("{0}/1.png", food));
    for (const auto& slot : FoodSlots) {
        const Point at{slot.share * visibleSize.width + slot.widths * size.width, size.height / 2};
        Sprite* piece = addPicture(foodParent, asset("{0}/{1}.png", food, 1 + randomBelow(2)), at);
        onDrag(piece, {.dropped = [this, piece](const Touch&) { return onFoodDropped(piece); }, .homeSeconds = 1});
    }
    speak(clip("dialogue/drag_food"));
}

bool KangarooActivityLayer::onFoodDropped(Sprite* piece) {
    // False sends the piece back to its slot, which takes a second.
    if (!baby->boundingBox().contains(piece->position())) return false;
    piece->remove();
    foodEatingAnimations();
    // Chewing takes 8 x 0.2 = 1.6 s and the standing frame 0.2 s more, so the jump at 2 s doesn't
    // cut it off.
    after(2, [this] { babyjumpAnimation(); });
    // Four pieces are laid out but three make a serving. The count isn't reset when another food
    // is chosen, so a serving may be mixed.
    if (++fedCount == PiecesOfAServing) endServing();
    return true;
}

void KangarooActivityLayer::endServing() {
    fedCount = 0;
    // The number is compared before it goes up: counting from 0, the servings numbered 0 and 1
    // lead to a request for more, and the next one ends the feeding.
    if (servingNumber++ < Servings) {
        askingForMore = play(script({{2.5f, [this] { toggleOffMenuItems(); }}, {2.5f, line("more_food")}}));
        return;
    }
    // A quick child may finish while the last request is still waiting; it must not clear the menu
    // or speak during the goodbye.
    askingForMore.stop();
    toggleOffMenuItems();
    for (const auto& [food, button] : menu) button->disable();
    // Without its listeners the baby no longer says hello when tapped, which would talk over the
    // thanks.
    baby->removeListeners();
    play(script({{4.5f, line("baby_thankyou")}, {0, [this] { activityCompleted(); }}}));
}

void KangarooActivityLayer::toggleOffMenuItems() {
    for (const auto& [food, button] : menu) button->toggleOff();
    foodParent->removeChildren();
}

// --- goodbye

void KangarooActivityLayer::activityCompleted() {
    // The exchange empties the menu first, so no pointer to a removed button is left in it, and
    // the loop runs over the old contents.
    for (const auto& [food, button] : std::exchange(menu, {})) button->remove();
    // Completion is reported before the goodbye, so it doesn't depend on the child staying for the
    // last 17 seconds.
    report(Moment::Complete);
    const auto motherReturns = [this] {
        // She left to the left, so she comes back from there, turned round, and stops 0.9 of her
        // width short of the middle, where the baby stands.
        mother->setFlippedX(true);
        jumpInAnimations(mother, visibleSize.width / 2 - 0.9f * mother->contentSize().width);
    };
    const auto bothLeave = [this] {
        mother->setFlippedX(false);
        jumpOutAnimations(mother);
        jumpOutAnimations(baby);
    };
    play(timeline({{4, motherReturns},
                   {8, line("mother_end")},
                   {11, line("baby_end")},
                   {13, bothLeave},
                   {17, [this] { showReplayButton(); }}}));
}

void KangarooActivityLayer::showReplayButton() {
    newScreen(asset("background.png"));
    // The head is added to the layer itself, not to contentNode, and sits 50 above the middle with
    // the button 50 below it.
    addPicture(this, asset("ui_icon/baby_head.png"), visibleSize.center() + Point{0, 50}, Topmost);
    addReplayButton(loneReplay(asset("ui_icon/replay.png")), visibleSize.center() - Point{0, 50});
}

}  // namespace WhApp::ActivityCommon
