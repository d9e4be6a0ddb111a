/*
 * Describes the screens of three trips in one table and runs the one that screenIndex picks.
 * startScreen checks the scene, resets the state, starts the traffic and any special setup, and
 * plays the prompt, after which the touch listeners are attached. Packing, answering, walking,
 * shopping and throwing all end in reachFinalPosition, which stops the screen, plays the closing
 * sound and loads the next view. The members set in startScreen are shared with the road, shop and
 * court methods.
 */
#include "activities/lessons/RoadSafetyActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

using Screen = RoadSafetyActivityLayer::Screen;
using enum RoadSafetyActivityLayer::Button;
using enum Screen::Kind;

const SceneChainSettings lesson{
    .activity = {.name = "RoadSafetyActivityLayer", .folder = "activities/road_safety_activity/"},
    .firstFile = "subMenu.json"};
const GameRow<RoadSafetyActivityLayer> row{lesson.activity.name};
// The numbers 1, 5 and 15 are the places in Screens, counted from 1, where the trips begin. They
// run from 1 to 4, 5 to 14 and 15 to 21, so adding or removing a row shifts the start of each trip
// after it.
const TaskMenu menu{.sound = "subMenu_background_music",
                    .tasks = {{"submenu_task1_tile", "task_1_0.json", 1},
                              {"submenu_task2_tile", "task_2_0.json", 5},
                              {"submenu_task3_tile", "task_3_0.json", 15}},
                    .backButtonZ = 25};

constexpr float ShortPause = 2.3f, RestOfWarningSeconds = 2;
constexpr float RedSeconds = 1.75f, YellowSeconds = 1.25f, WalkOffSeconds = 2.5f;
constexpr float MusicVolume = 0.5f;
constexpr std::string_view RedLight = "traffic_light_red", YellowLight = "traffic_light_yellow";
const std::vector<std::string_view> ThingsToPack{"object_1", "object_2", "object_3"};

// The walker has to pass 78% of the screen's height while vehicles can push her back. Without a
// prompt no line is added, so the arrows are attached with no wait before them.
Screen manyLanes(int wave, std::string_view praise, std::string_view prompt = {}) {
    Screen screen{.kind = Walk,
                  .traffic = {.wave = wave, .collides = true},
                  .walker = "girl",
                  .buttons = {Left, Right, Down, Up},
                  .goal = {Up, 0.78f},
                  .closing = {praise, ShortPause}};
    if (!prompt.empty()) screen.prompt = {{prompt}};
    return screen;
}

// From screen 1 on.
// clang-format off
const Screen Screens[] = {
    // --- to school
    {.kind = Bag, .prompt = {{"task_1_audio_1", 4.4f}, {"task_1_audio_2", 2}}, .closing = {"task_1_audio_3", 4.5f}},
    {.kind = Question, .prompt = {{"task_1_audio_4", 3.5f}, {"task_1_audio_5", 4.3f}}, .traffic = {1, 4.5f},
     .buttons = {ThumbUp, ThumbDown}, .rightAnswer = ThumbDown, .wrongSound = "task_1_wrong_2",
     .closing = {"task_1_audio_6", 5}},
    {.kind = WalkThenCross, .prompt = {{"task_1_audio_7", 5}}, .traffic = {1}, .walker = "boy_side",
     .buttons = {Left, Right, Down, Up}, .goal = {Up, 0.56f}, .closing = {"task_1_audio_10", 4.3f}},
    {.kind = Question, .prompt = {{"task_1_audio_11", 4}}, .walker = "boy_side", .buttons = {ThumbUp, ThumbDown},
     .wrongSound = "task_1_wrong_4", .closing = {"task_1_audio_12", ShortPause}},

    // --- to the shop, and home with an old man
    {.kind = Bag, .prompt = {{"task_2_audio_1", 6}, {"task_2_audio_2", 4}}, .closing = {"", 1.5f}},
    {.kind = Walk, .prompt = {{"task_2_pavement"}}, .traffic = {2, 4.5f}, .music = "task_1_background_road_traffic",
     .walker = "boy", .buttons = {Left, Right}, .goal = {Right, 0.875f}, .closing = {"audio", ShortPause}},
    {.kind = Walk, .prompt = {{"task_2_audio_3"}}, .traffic = {2, 4.5f}, .walker = "boy", .buttons = {Down, Up},
     .goal = {Up, 0.78f}, .closing = {"audio", ShortPause}},
    {.kind = Walk, .prompt = {{"task_2_audio_4"}}, .traffic = {2, 4.5f}, .walker = "boy", .buttons = {Down, Up},
     .goal = {Up, 0.87f}, .closing = {"audio", ShortPause}},
    {.kind = Walk, .prompt = {{"task_2_audio_5"}}, .walker = "boy", .buttons = {Left, Right}, .goal = {Left, 0.35f},
     .closing = {"audio", ShortPause}},
    {.kind = Shop, .prompt = {{"task_2_audio_6", 8}}, .closing = {"task_2_audio_7", 5.7f}},
    {.kind = Question, .prompt = {{"task_2_audio_8", 7}}, .traffic = {1}, .buttons = {ThumbUp, ThumbDown},
     .wrongSound = "task_2_wrong_1", .closing = {"task_2_audio_9", 7}},
    {.kind = Walk, .walker = "boy", .companion = "old_man", .buttons = {Left, Right}, .goal = {Right, 0.63f},
     .closing = {"", ShortPause}},
    {.kind = Walk, .prompt = {{"task_2_audio_10", 6.5f}}, .traffic = {.wave = 1, .collides = true}, .walker = "boy",
     .companion = "old_man", .buttons = {Down, Up}, .goal = {Up, 0.523f}, .closing = {"task_2_audio_11", 4.8f}},
    {.kind = Walk, .prompt = {{"task_2_audio_12", 3.5f}}, .walker = "boy", .buttons = {Left, Right},
     .goal = {Right, 0.8f, true}, .closing = {"task_2_audio_13", 4.5f}},

    // --- to the basketball court
    {.kind = Bag, .prompt = {{"task_3_audio_1", 6.8f}, {"task_3_audio_2", 3.5f}}, .closing = {"", 1.5f}},
    manyLanes(4, "task_3_correct_4", "task_3_audio_3"),
    manyLanes(4, "task_3_correct_6"),
    manyLanes(4, "task_3_correct_1"),
    manyLanes(3, "task_3_correct_2"),
    {.kind = Basketball, .prompt = {{"task_3_audio_5"}}, .closing = {"task_3_audio_4", ShortPause}},
    {.kind = Walk, .prompt = {{"task_3_audio_6"}}, .walker = "girl", .buttons = {Left, Right},
     .goal = {Right, 0.53f, true}, .closing = {"", ShortPause}},
};
// clang-format on

}  // namespace

RoadSafetyActivityLayer::RoadSafetyActivityLayer(const Url& uri) : TaskMenuActivityLayer(lesson, menu, uri) {}

void RoadSafetyActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    // The shop reads this tag back as the price of an item.
    picture->setTag(object.answer);
    if (!object.objectId.empty()) DomUtils::setSelector(picture, object.objectId);
}

void RoadSafetyActivityLayer::startScreen() {
    // screenIndex counts from 1: 21 picks the last row, and 22 has no row and stops here.
    if (screenIndex > std::ssize(Screens)) return;
    screen = &Screens[screenIndex - 1];
    // sceneIsWhole reads screen, so the pointer has to be set before this check. If a node is
    // missing, the screen gets no traffic, prompt or listeners.
    if (!sceneIsWhole()) return;
    // A crossingReached left over from an earlier trip would let the walker skip the stop at the
    // stripes.
    crossingReached = isWarning = false;
    heldArrow = nullptr;

    startTraffic();
    if (!screen->music.empty())
        AudioManager::getInstance()->playBackgroundMusicFromFile(clip(screen->music), MusicVolume, true);
    if (screen->kind == Shop) setUpShop();
    if (screen->kind == Basketball) setUpBasketball();
    if (screen->kind == WalkThenCross) {
        // The road is crossed only at the stripes.
        for (Button across : {Down, Up}) node(selectorOf(across))->setVisible(false);
        // The green light lies beneath these two.
        node(RedLight)->run(sequence(wait(RedSeconds), hide()));
        // Both waits start together: red goes after 1.75 seconds and yellow after 1.75 + 1.25 = 3,
        // which leaves green in view.
        node(YellowLight)->run(sequence(wait(RedSeconds + YellowSeconds), hide()));
    }

    std::vector<Action> steps;
    // The steps form one sequence, with the listeners last. Screen 1 says its first line, waits
    // 4.4 seconds, says the second, waits 2 and then accepts touches.
    for (const Screen::Line& line : screen->prompt) steps.push_back(sequence(saying(line.sound), wait(line.seconds)));
    steps.push_back(call([this] { directionAndThumbTouchInitializer(); }));
    play(sequence(std::move(steps)));
}

// Looks for the nodes that this kind of screen later fetches by name and uses without a null test.
// A new kind that relies on further nodes needs them checked here too.
bool RoadSafetyActivityLayer::sceneIsWhole() {
    for (Button button : screen->buttons)
        if (!sceneHas({selectorOf(button)})) return false;
    for (std::string_view person : {screen->walker, screen->companion})
        if (!person.empty() && !sceneHas({person})) return false;
    if (screen->kind == Bag) return sceneHas({"bag"}) && sceneHas(ThingsToPack);
    if (screen->kind == Shop) return sceneHas({ShopItem});
    return screen->kind != WalkThenCross || sceneHas({RedLight, YellowLight});
}

// --- touches

void RoadSafetyActivityLayer::directionAndThumbTouchInitializer() {
    if (screen->kind == Bag) dragAndDropInitializer();
    if (screen->kind == Shop)
        for (Node* item : DomUtils::querySelectorAll(contentNode, ShopItem)) fruitsAndVegetablesTouchListener(item);
    // Bag, Shop and Basketball rows list no buttons, so this loop does nothing for them. Elsewhere
    // a Question takes thumbs and the other kinds take arrows. The hidden Up and Down of a
    // WalkThenCross screen are passed over and get their listeners in reachCrossing.
    for (Button button : screen->buttons) {
        if (screen->kind == Question)
            onTap(node(selectorOf(button)), [this, button] { answer(button); }, {.when = Tap::Pressed});
        else if (node(selectorOf(button))->isVisible())
            listenToArrow(button);
    }
}

void RoadSafetyActivityLayer::dragAndDropInitializer() {
    droppedObjectCount = 0;
    const auto packed = [this] {
        if (++droppedObjectCount == std::ssize(ThingsToPack)) reachFinalPosition();
    };
    for (std::string_view thing : ThingsToPack) onDropInto(node(thing), node("bag"), packed, {.heldZ = std::nullopt});
}

void RoadSafetyActivityLayer::answer(Button thumb) {
    // A wrong thumb only plays its sound and leaves the listeners in place, so the child can try
    // again.
    if (thumb != screen->rightAnswer) return playAudioFromFile(screen->wrongSound);
    if (!screen->walker.empty()) {
        Node* walker = node(screen->walker);
        walker->run(sequence(moveTo(WalkOffSeconds, {visibleSize.width / 2, walker->position().y}), hide()));
    }
    reachFinalPosition();
}

// --- the end of a screen

void RoadSafetyActivityLayer::reachFinalPosition() {
    // This also drops the timer that would clear isWarning, so the flag keeps its value for the
    // choice below. The calls to after must follow this line, or they might be dropped as well.
    contentNode->unscheduleAll();  // no more vehicles, collisions or steps
    for (Button button : screen->buttons)
        if (Node* shown = node(selectorOf(button))) shown->removeListeners();
    const float pause = isWarning ? RestOfWarningSeconds : 0;  // the praise doesn't cut a warning short
    if (isWarning)
        after(pause, [this] { playAudioFromFile(screen->closing.sound); });
    else
        playAudioFromFile(screen->closing.sound);
    // A closing of 4.3 seconds leads on after 4.3, or after 2 + 4.3 = 6.3 when a warning is being
    // spoken. isLast is fixed now, so that it describes the screen that has ended whatever
    // loadView does to screenIndex.
    after(pause + screen->closing.seconds, [this, isLast = screenIndex == std::ssize(Screens)] {
        loadView();
        if (isLast) completeActivity();
    });
}

}  // namespace WhApp::ActivityCommon
