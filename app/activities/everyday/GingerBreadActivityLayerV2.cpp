/*
 * Runs a story as a chain of scenes: a loader opens its scene with openScene, a tap or drop
 * listener does the work, and endScene closes the curtain and calls the next loader. The first
 * scene has no scene file, and the last one completes the activity instead of calling a loader.
 * One counter, progressCount, serves both the ingredients and the decorations. The curtain halves
 * are nodes of the current screen, so showTransitionEnd must have run there before
 * showTransitionStart looks them up.
 */
#include "activities/everyday/GingerBreadActivityLayerV2.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings bakingSettings{.name = "GingerBreadActivityLayerV2",
                                      .folder = "activities/gingerbread_v2/",
                                      .contentZ = 1,
                                      .music = {"gingerbreadv2_background_music", 0.2f}};
const GameRow<GingerBreadActivityLayerV2> row{bakingSettings.name};

// In the order in which they are asked for.
const struct Ingredient {
    // The id of the node to tap; with "_animation" added it is the id of the node that plays the
    // film.
    std::string name;
    int dialogue;
    // Kept apart from the name because the two do not always match: ginger_spices has no
    // "_animation" in its folder.
    std::string folder;
    int frames;
    std::string sound;
} Ingredients[] = {{"flour", 4, "flour_animation", 6, "gingerbreadv2_flour_drop"},
                   {"salt", 5, "salt_animation", 4, "gingerbreadv2_sugar_spices_salt"},
                   {"butter", 6, "butter_animation", 5, "gingerbreadv2_butter_drop"},
                   {"milk", 7, "milk_animation", 4, "gingerbreadv2_milk_drop"},
                   {"egg", 8, "egg_animation", 4, "gingerbreadv2_egg_crack"},
                   {"sugar", 9, "sugar_animation", 5, "gingerbreadv2_sugar_spices_salt"},
                   {"ginger_spices", 10, "ginger_spices", 6, "gingerbreadv2_sugar_spices_salt"}};
// Each name is the id of a sweet on the table; "body_" before it gives the id of the same sweet on
// the man.
const std::vector<std::string> Decorations = {"hat", "tie", "band", "face", "button"};
constexpr int Men = 3;
// Indexed by man - 1, so man 1 has two frames and the others three.
constexpr int DanceFrames[Men] = {2, 3, 3};

constexpr struct {
    std::string_view name;
    // A half is half a screen wide, so the left one at 0.25 covers 0 to 0.5, and at -0.25 it lies
    // from -0.5 to 0, just out of sight.
    float closed, open;  // its middle, as a share of the screen's width
} CurtainHalves[] = {{"left_screen", 0.25f, -0.25f}, {"right_screen", 0.75f, 1.25f}};
constexpr float CurtainSeconds = 1.5f;
// The curtain has to stay above everything a scene raises, used sweets at 300 included.
constexpr int UsedIngredientZ = 10, UsedDecorationZ = 300, CurtainZ = 1000;

std::string dialogue(int number) {
    return filled("gingerbreadv2_dialogue_{0}", number);
}

}  // namespace

GingerBreadActivityLayerV2::GingerBreadActivityLayerV2(const Url& uri) : ActivityLayer(bakingSettings, uri) {}

void GingerBreadActivityLayerV2::loadFirstScene() {
    newScreen(asset("screen_1/background_1.png"));
    showTransitionEnd();
    speak(dialogue(1));
    after(8.5f, [this] {
        speak(dialogue(2));
        endScene(4.5f, 2, [this] { loadSecondScene(); });
    });
}

// --- the dough

void GingerBreadActivityLayerV2::loadSecondScene() {
    Ids shown = {"bowl"}, hidden = {"doe_animation"};
    for (const Ingredient& ingredient : Ingredients) {
        shown.push_back(ingredient.name);
        hidden.push_back(ingredient.name + "_animation");
    }
    if (!openScene("gingerbreadv2_scene_2.json", shown, hidden)) return;
    speak(dialogue(3));
    after(5, [this] { nextIngredient(); });
}

// Only the ingredient being asked for gets a listener, which is what keeps the order of the table.
// After the seventh, the count equals the table's size and the bowl takes its turn.
void GingerBreadActivityLayerV2::nextIngredient() {
    if (progressCount == std::size(Ingredients)) return bowlTouchListener();
    const Ingredient& ingredient = Ingredients[progressCount];
    speak(dialogue(ingredient.dialogue));  // a quick child would hear two tasks at once
    onTapOnce(node(ingredient.name), [this] { runIngredientAnimation(); });
}

void GingerBreadActivityLayerV2::runIngredientAnimation() {
    // Takes the tapped ingredient first and then moves the count on, so that nextIngredient below
    // asks for the following one.
    const Ingredient& ingredient = Ingredients[progressCount++];
    node(ingredient.name)->setZ(UsedIngredientZ);
    showFilm(ingredient.name + "_animation", "screen_2/ingredients/" + ingredient.folder + "/frame_{0}.png",
             ingredient.frames, 0.3f);
    nextIngredient();
    playSound(ingredient.sound);
}

void GingerBreadActivityLayerV2::bowlTouchListener() {
    speak(dialogue(11));
    onTapOnce(node("bowl"), [this] {
        // The film lasts 2.2 seconds (11 frames of 0.2), well within the 6.5 before the curtain
        // starts to close.
        showFilm("doe_animation", "screen_2/ingredients/doe_mixing_animation/frame_{0}.png", 11, 0.2f);
        endScene(6.5f, 2, [this] { loadThirdScene(); });
    });
}

void GingerBreadActivityLayerV2::loadThirdScene() {
    if (!openScene("gingerbreadv2_scene_3.json", {"rolling_animation"}, {})) return;
    speak(dialogue(13));
    onTapOnce(node("rolling_animation"), [this] { rollingAnimation(); });
}

// The node that was tapped plays the film itself, for 3 seconds; the curtain follows 1.5 seconds
// after its end.
void GingerBreadActivityLayerV2::rollingAnimation() {
    showFilm("rolling_animation", "screen_3/rolling_animation/frame_{0}.png", 10, 0.3f);
    endScene(4.5f, 4, [this] { loadFourthScene(); });
}

void GingerBreadActivityLayerV2::loadFourthScene() {
    if (openScene("gingerbreadv2_scene_4.json", {"1"}, {"2", "3", "cut_1", "cut_2", "cut_3"})) cutterTouchListener(1);
}

// Each cutter fits any place that is still free.
void GingerBreadActivityLayerV2::cutterTouchListener(int number) {
    Node* cutter = node(std::to_string(number));
    auto cutOut = [this, cutter, number](const Touch& touch) {
        for (int place = 1; place <= Men; ++place) {
            Sprite* cut = sprite(filled("cut_{0}", place));
            // Visibility doubles as the mark of a used place: a cut that already shows is passed
            // over.
            if (cut->isVisible() || !cut->boundingBox().contains(touch.location)) continue;
            cutter->setPosition(cut->position());
            cut->setVisible(true);
            // The picture follows the cutter, not the place: cutter 2 dropped on place 3 shows
            // cut_2.png in the node cut_3.
            cut->setTexture(asset("screen_4/gingerbread_cuts/cut_{0}.png", number));
            if (number < Men)
                cutterTouchListener(number + 1);
            else
                endScene(4.5f, 5, [this] { loadFifthScene(); });
            playSound("gingerbreadv2_cookie_cutter");
            return true;
        }
        // Reached when the drop hit no free place; nothing has changed, and the same cutter is
        // still the current one.
        return false;
    };
    cutter->setVisible(true);
    onDrag(cutter, {.dropped = cutOut, .goesHome = false});
    speak(dialogue(14));
}

// --- the gingerbread men

void GingerBreadActivityLayerV2::loadFifthScene() {
    if (!openScene("gingerbreadv2_scene_5.json", {}, {"countdown", "oven_door_animation"})) return;
    speak(dialogue(15));
    ovenTouchListener();
}

// A tap anywhere will do.
void GingerBreadActivityLayerV2::ovenTouchListener() {
    auto bake = [this] {
        contentNode->removeListeners();
        showFilm("oven_door_animation", "screen_5/oven_door_animation/frame_{0}.png", 5, 0.3f);
        // Each time counts from the step before: the countdown starts 2 seconds after the tap,
        // when the 1.5 seconds of the door film are over, runs for 3, and is removed at 5.5.
        play(script({{2, [this] { showFilm("countdown", "screen_5/countdown_screen/{0}.png", 3, 1); }},
                     {3.5f, [this] { removeCountdown(); }}}));
    };
    onTap(contentNode, bake, {.when = Tap::ReleasedAnywhere, .once = true});
}

void GingerBreadActivityLayerV2::removeCountdown() {
    speak("gingerbreadv2_oven_sound");
    node("countdown")->setVisible(false);
    node("oven_door_animation")->setVisible(false);
    endScene(6.5f, 3, [this] { loadSixthScene(1); });
}

// Runs once for each man, with a scene file of his own but the same ids in it, so one list of
// names serves all three.
void GingerBreadActivityLayerV2::loadSixthScene(int man) {
    Ids places;
    for (const std::string& decoration : Decorations) places.push_back("body_" + decoration);
    if (!openScene(filled("gingerbread_{0}.json", man), Decorations, places)) return;
    speak(dialogue(16));
    // The count still stands at 7 from the ingredients, or at 5 from the man before; without this
    // the scene would end at the first tap.
    progressCount = 0;
    for (const std::string& decoration : Decorations) breadAssetDragListener(decoration, man);
}

// A tap puts it on; the sweet itself stays on the table.
void GingerBreadActivityLayerV2::breadAssetDragListener(const std::string& decoration, int man) {
    onTapOnce(node(decoration), [this, decoration, man] {
        node(decoration)->setZ(UsedDecorationZ);
        node("body_" + decoration)->setVisible(true);
        // Sweets may be tapped in any order; only the fifth goes on to the next man or, after man
        // 3, to the dance.
        if (++progressCount < Decorations.size()) return;
        if (man < Men)
            endScene(2.5f, 4, [this, man] { loadSixthScene(man + 1); });
        else
            endScene(4.5f, 5, [this] { loadSeventhScene(); });
    });
}

void GingerBreadActivityLayerV2::loadSeventhScene() {
    if (!openScene("gingerbreadv2_scene_7.json", {}, {})) return;
    // The men are not among the needed objects of this scene, so one that is not found is skipped.
    for (int man = 1; man <= Men; ++man)
        if (Sprite* dancer = sprite(filled("gingerbread_{0}", man)))
            loopFilm(dancer, asset("screen_7/animations/gingerman_{0}/frame_{1}.png", man, "{0}"), 1,
                     DanceFrames[man - 1], 0.5f);
    speak(dialogue(17));
    after(5, [this] { completeActivity(); });
}

// --- what the scenes share

bool GingerBreadActivityLayerV2::openScene(std::string_view file, const Ids& shown, const Ids& hidden) {
    std::vector<std::string_view> needed(shown.begin(), shown.end());
    needed.insert(needed.end(), hidden.begin(), hidden.end());
    if (!loadScene(asset(file), needed)) return false;
    showScene();
    // Done before the curtain opens, so that the child does not see these things vanish.
    for (const std::string& id : hidden) node(id)->setVisible(false);
    showTransitionEnd();
    return true;
}

// The film makes its node visible first, so it can be played on a node that openScene has hidden.
// Frames count from 1, and the {0} in the path is left for the frame number.
void GingerBreadActivityLayerV2::showFilm(std::string_view selector, std::string_view frames, int count,
                                          float secondsPerFrame) {
    node(selector)->run(sequence(show(), film(asset(frames), 1, count, secondsPerFrame)));
}

// Adds both halves in their closed position and slides them apart, so a new screen starts out
// covered.
void GingerBreadActivityLayerV2::showTransitionEnd() {
    for (const auto& [name, closed, open] : CurtainHalves) {
        Sprite* half =
            addPicture(contentNode, asset("transition_screen/{0}.png", name), onScreen(closed, 0.5f), CurtainZ, name);
        half->setContentSize({visibleSize.width / 2, visibleSize.height});  // on any screen it covers all, or nothing
        half->run(moveTo(CurtainSeconds, onScreen(open, 0.5f)));
    }
}

void GingerBreadActivityLayerV2::showTransitionStart() {
    for (const auto& half : CurtainHalves) node(half.name)->run(moveTo(CurtainSeconds, onScreen(half.closed, 0.5f)));
}

// The second time should be no shorter than CurtainSeconds, or the scene would change before the
// halves meet; the shortest in use is 2 seconds.
void GingerBreadActivityLayerV2::endScene(float untilCurtain, float untilNext, std::function<void()> next) {
    play(script({{untilCurtain, [this] { showTransitionStart(); }}, {untilNext, std::move(next)}}));
}

}  // namespace WhApp::ActivityCommon
