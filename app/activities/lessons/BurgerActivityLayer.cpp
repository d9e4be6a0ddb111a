/*
 * Walks through the making of a burger in nine steps, with the scene's number as the step. Scenes
 * without a task play timed cues through tell and move on. The others wait for taps or drags, and
 * call tell once the task is done. By then applyRole has given the pictures their selectors and
 * hidden the stages, which a task shows again when it needs them.
 */
#include "activities/lessons/BurgerActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{.activity = {.name = "b_BurgerActivityLayer", .folder = "activities/burger_activity/"},
                                .firstFile = "scene_1.json",
                                .beginsSilent = true};
const GameRow<BurgerActivityLayer> row{"BurgerActivityLayer"};

// Counts from 1 in the order of the scenes, because startScene compares these values with
// sceneCounter.
enum Step { Opening = 1, Greeting, Choice, Mixing, Kneading, Baking, Baked, Filling, Eating };

// An object's role is its selector. The stages are hidden at first; the first is also the oven and the plate.
const std::vector<std::string_view> Options{"4", "5", "6"}, Ingredients{"11", "12", "13", "14"},
    Stages{"10", "20", "30", "40"};
// Bun has the selector of the first ingredient, and FirstStage that of the first stage, so one
// number plays different parts: 11 is an ingredient in Mixing and Filling, and the bun in Baking.
constexpr std::string_view RightOption = "5", Bun = "11", FirstStage = "10", Dough = "kneeding_1";

// What is heard after each ingredient, and which stage the mixture has then reached.
struct Progress {
    std::string_view sound;
    std::size_t stage;
};
// Indexed by how many ingredients were added before, not by which one it is, so the child may take
// them in any order. Stages count from 0: picture 20 shows after the first, 30 after the second
// and third, 40 after the fourth.
constexpr Progress AfterIngredient[] = {{"correct_1", 1}, {"correct_2", 2}, {"correct_2", 2}, {"correct_3", 3}};

constexpr int KneadingFrames = 10, KneadingRepeats = 5, HeldZ = 1000;
// Ten frames of 0.1 s, five times over, take 5 s. KneadingSeconds is longer, so that the film ends
// before the scene does.
constexpr float SecondsPerFrame = 0.1f, KneadingSeconds = 6.25f, ChosenSeconds = 2.5f, AllAddedSeconds = 3;

bool isAmong(const std::vector<std::string_view>& roles, std::string_view role) {
    return std::ranges::find(roles, role) != roles.end();
}

}  // namespace

BurgerActivityLayer::BurgerActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void BurgerActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    const std::string role = std::to_string(object.answer);
    if (isAmong(Options, role) || isAmong(Ingredients, role) || isAmong(Stages, role))
        DomUtils::setSelector(picture, role);
    else if (object.objectId == Dough)
        DomUtils::setSelector(picture, Dough);
    picture->setVisible(!isAmong(Stages, role));
}

void BurgerActivityLayer::startScene() {
    auto line = [this](std::string_view name) { return say(clip(name)); };
    switch (sceneCounter) {
        case Opening:
            return tell({{0, line("background_music")}}, 4.5f);
        case Greeting:
            return tell({{0.5f, line("screen_1")}}, 2.7f);
        case Choice:
            play(
                script({{0.5f, line("screen_2")}, {4.25f, line("screen_3")}, {1.75f, [this] { setBurgerOptions(); }}}));
            return;
        case Mixing:
            speak(clip("screen_4"));
            // The last stage is the target from the start, although it stays hidden until the
            // fourth ingredient. All stages are checked because addIngredient switches each of
            // them in this scene.
            if (sceneHas(Stages)) offerIngredients(Stages.back());
            return;
        case Kneading:
            speak(clip("screen_5"));
            return setRollTouchListener();
        case Baking:
            speak(clip("screen_7"));
            return dragBunToOven();
        case Baked:
            return tell({{0, line("screen_8")}}, 5.2f);
        case Filling:
            return offerIngredients(FirstStage);
        case Eating:
            return tell({{0, line("screen_9")}, {3.25f, line("crunching")}, {5.5f, line("screen_10")}}, 4.25f);
    }
}

// Takes its own copy of the cues to add the step to the next scene, whose delay counts from the
// last cue. In Eating that is 0 + 3.25 + 5.5 + 4.25 = 13 s. Without cues it is a plain wait.
void BurgerActivityLayer::tell(std::vector<Cue> cues, float thenSeconds) {
    cues.emplace_back(thenSeconds, nextScene());
    play(script(cues));
}

// --- the child's tasks

void BurgerActivityLayer::setBurgerOptions() {
    if (!sceneHas(Options)) return;
    for (std::string_view option : Options) {
        onTap(node(option), [this, option] {
            // A wrong choice leaves the options open, so the child can try again.
            if (option != RightOption) return speak(clip("wrong_1"));
            speak(clip("correct_1"));
            for (std::string_view any : Options) node(any)->removeListeners();
            tell({}, ChosenSeconds);
        });
    }
}

void BurgerActivityLayer::offerIngredients(std::string_view target) {
    if (!sceneHas({FirstStage}) || !sceneHas(Ingredients)) return;
    node(FirstStage)->setVisible(true);
    // Must be 0 before the first drop, as it is the index into the four entries of
    // AfterIngredient.
    placedIngredientCount = 0;
    for (std::string_view ingredient : Ingredients) dragInto(ingredient, target, [this] { addIngredient(); });
}

void BurgerActivityLayer::addIngredient() {
    const Progress& progress = AfterIngredient[placedIngredientCount++];
    speak(clip(progress.sound));
    // In Filling the pictures stay as they are: that scene was checked for the first stage only,
    // and this loop looks up all four.
    if (sceneCounter == Mixing)
        for (std::string_view stage : Stages) node(stage)->setVisible(stage == Stages[progress.stage]);
    // Four drops finish the task, since a piece that misses its target doesn't reach this method.
    if (placedIngredientCount == std::ssize(Ingredients)) tell({}, AllAddedSeconds);
}

void BurgerActivityLayer::setRollTouchListener() {
    if (!sceneHas({Dough})) return;
    // A single tap is taken, so that neither the film nor the way to the next scene starts twice.
    onTapOnce(node(Dough), [this] {
        const std::string frames = asset("kneeding_animation/kneeding_{0}.png");
        node(Dough)->run(film(frames, 1, KneadingFrames, SecondsPerFrame, KneadingRepeats));
        tell({}, KneadingSeconds);
    });
}

void BurgerActivityLayer::dragBunToOven() {
    if (!sceneHas({Bun, FirstStage})) return;
    node(FirstStage)->setVisible(true);
    dragInto(Bun, FirstStage, [this] {
        // Counted from the drop, the ticking starts at 0.5 s, the bell rings at 4.5 s and the next
        // scene comes at 6.5 s.
        tell({{0.5f, [this] { playAlone(clip("oven_ticking")); }}, {4, [this] { playAlone(clip("oven_bell")); }}}, 2);
    });
}

// A miss only speaks, so the count and the scene stay as they were. The held piece is raised to
// HeldZ to stay above the other pictures.
void BurgerActivityLayer::dragInto(std::string_view piece, std::string_view target, std::function<void()> arrived) {
    onDropInto(node(piece), node(target), std::move(arrived),
               {.missed = [this] { speak(clip("wrong_1")); }, .heldZ = HeldZ});
}

}  // namespace WhApp::ActivityCommon
