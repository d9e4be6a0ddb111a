/*
 * Plays a beach clean-up as a chain of timed scenes in contentNode. A car drives in, six pieces of
 * waste are dragged into one bin, the car drives off, and from then on sorting rounds with a
 * single right piece follow one another. Both kinds of scene place their pieces through addItem
 * and set remainingCorrectItems; onCorrectDrop counts it down and, at zero, lets isSorting decide
 * what comes next.
 */
#include "activities/playtime/GarbageActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings beachSettings{.name = "GarbageActivityLayer",
                                     .folder = "activities/garbage_activity/",
                                     .music = {"activities/garbage_activity/bg.mp3", 0.5f},
                                     .isEndless = true};
const GameRow<GarbageActivityLayer> row{beachSettings.name};

struct Category {
    std::string_view name;
    std::vector<int> items;
};
// Each name is also part of a path: "paper" with item 8 gives garbage/paper/8.png, and its bin is
// dustbin/paper/1.png. The beach takes two different items from each row, so no row may have
// fewer.
const std::vector<Category> wasteItemsByBin = {
    {"organic", {1, 2, 3, 4, 5, 6}}, {"paper", {7, 8, 9, 10}}, {"plastic_and_metal", {11, 12, 13, 14, 15}}};

// Shares of the screen.
const std::vector<Point> BeachSlots = {{0.35f, 0.2f}, {0.45f, 0.4f}, {0.55f, 0.2f},
                                       {0.65f, 0.4f}, {0.75f, 0.2f}, {0.85f, 0.4f}};
const std::vector<Point> SortingSlots = {{0.3f, 0.2f}, {0.5f, 0.2f}, {0.7f, 0.2f}};
constexpr std::string_view Item = "garbage/{0}/{1}.png";
constexpr float CarSpeed = 250;

// Takes the list by value, so the constant tables keep their order and only the copy is shuffled.
template <class List>
List inAnyOrder(List list) {
    std::ranges::shuffle(list, rng());
    return list;
}

}  // namespace

GarbageActivityLayer::GarbageActivityLayer(const Url& uri) : ActivityLayer(beachSettings, uri) {}

void GarbageActivityLayer::loadView() {
    addPicture(this, asset("bg.png"), visibleSize.center(), 1, "bgSprite");
    carMove(Heading::RightToLeft);
    after(3.5f, [this] { loadFirstScene(); });
}

void GarbageActivityLayer::carMove(Heading heading) {
    contentNode->removeChildren();
    Sprite* car = addPicture(contentNode, asset("car.png"), {}, 100, "car");
    // Both ends lie 0.6 car widths outside the screen. A car 200 wide on a screen 800 wide goes
    // from -120 to 920, which is 1040 points or 4.16 seconds at CarSpeed.
    Point from = shareOf(car, -0.6f, 0.6f), to = onScreen(1, 0) + shareOf(car, 0.6f, 0.6f);
    if (heading == Heading::RightToLeft) std::swap(from, to);
    car->setFlippedX(heading == Heading::RightToLeft);
    car->setPosition(from);
    car->run(moveTo(from.distanceTo(to) / CarSpeed, to));
    playSound(clip("car_move"));
}

void GarbageActivityLayer::loadFirstScene() {
    run(script({{0, say(clip("hi_i_am_shane"))},
                {1.5f, say(clip("lets_clean_beach"))},
                {2.5f, say(clip("collect_all_waste"))}}));
    nudge(addPicture(contentNode, asset("character.png"), {}, 10), 1, 0.8f);
    nudge(addPicture(contentNode, asset("bin.png"), {}, 1, "bin"), 0.55f, 0.8f);

    const std::vector<Point> slots = inAnyOrder(BeachSlots);
    auto slot = slots.begin();
    for (const Category& category : wasteItemsByBin) {
        const std::vector<int> items = inAnyOrder(category.items);
        // Three categories with two items each use up the six slots exactly. A further category
        // needs two more entries in BeachSlots, or the iterator runs past the end.
        for (int item : {items[0], items[1]}) addItem(asset(Item, category.name, item), *slot++, true);
    }
    remainingCorrectItems = int(slots.size());
}

void GarbageActivityLayer::loadSecondScene() {
    contentNode->removeChildren();
    isSorting = true;
    remainingCorrectItems = 1;
    nudge(addPicture(contentNode, asset("character.png"), onScreen(0, 0.3f), 10), 0.75f, 0);
    speak(clip("select_correct_waste"));
    const std::string_view target = anyOf(wasteItemsByBin).name;
    addPicture(contentNode, asset("dustbin/{0}/1.png", target), onScreen(0.5f, 0.6f), 1, "bin");

    const std::vector<Point> slots = inAnyOrder(SortingSlots);
    auto slot = slots.begin();
    for (const Category& category : wasteItemsByBin)
        addItem(asset(Item, category.name, anyOf(category.items)), *slot++, category.name == target);
}

void GarbageActivityLayer::addItem(const std::string& picture, Point slot, bool isCorrect) {
    Sprite* item = addPicture(contentNode, picture, onScreen(slot.x, slot.y), 50, "waste");
    auto dropped = [this, item, isCorrect](const Touch& touch) {
        // The bin is looked up by name at the moment of the drop, so the same handler serves the
        // beach bin and the sorting bin. A wrong piece is refused wherever it lands.
        if (!isCorrect || !node("bin")->containsWorldPoint(touch.location)) return false;
        onCorrectDrop(item);
        return true;
    };
    onDrag(item, {.dropped = dropped});
}

void GarbageActivityLayer::onCorrectDrop(Node* item) {
    playSound(clip("crunch"));
    item->remove();
    if (--remainingCorrectItems > 0) return;
    const Action nextTurn = call([this] { loadSecondScene(); });
    // The beach ends with the car, whose carMove also clears away the bin and the character; a
    // sorting round goes straight on to the next one.
    if (isSorting)
        play(sequence(say(clip("right_selection")), wait(2.5f), nextTurn));
    else
        play(sequence(wait(1.5f), call([this] { carMove(Heading::LeftToRight); }), wait(4.5f), nextTurn));
}

}  // namespace WhApp::ActivityCommon
