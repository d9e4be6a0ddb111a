/*
 * Leads through five screens in a fixed order, each opening the next by a timer once its task is
 * done. The two tapping screens share offerIngredients, which counts the taps in placedCount and
 * hands the index of the tapped thing to a callback; the callback decides what changes and when
 * the screen is finished. The screens after the first are set up by openScreen, and nothing may be
 * attached to their objects if it returns false.
 */
#include "activities/tales/GingerBreadActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The replay picture lies in the joker activity's folder, so this activity depends on that folder
// too.
const ActivitySettings gingerbreadSettings{.name = "GingerBreadActivityLayer",
                                           .folder = "activities/gingerbread_activity/",
                                           .reports = Reports::ActivityByName,
                                           .replay = loneReplay("activities/joker_activity/replay.png")};
const GameRow<GingerBreadActivityLayer> row{gingerbreadSettings.name};

using Ids = std::vector<std::string_view>;
const Ids Ingredients = {"screen2_ingredient1", "screen2_ingredient2", "screen2_ingredient3", "screen2_ingredient4"};
// Sweets and Decorations are matched by index: tapping the third sweet shows the third decoration.
// Keep both lists in the same order and of the same length.
const Ids Sweets = {"screen4_ingredient1", "screen4_ingredient2", "screen4_ingredient3", "screen4_ingredient4"};
const Ids Decorations = {"screen4_decorate1ai", "screen4_decorate2", "screen4_decorate3", "screen4_decorate4"};
constexpr std::string_view Batter = "screen2_batter0", Whisk = "screen2_whisk", BeatingWhisk = "whisk1";
constexpr std::string_view Oven = "screen3_oven2", Cookie = "screen3_cookie1";

constexpr Color3 Used{166, 166, 166};
constexpr int WhiskFrames = 5, WhiskLoops = 2, BakingFrames = 4;
constexpr float SecondsPerWhiskFrame = 0.2f, SecondsPerBakingFrame = 1.5f;
// Once matters for the counting: an ingredient that answered twice would be counted twice, and the
// screen would finish with another still untouched.
const Tap AnyOneTap{.when = Tap::ReleasedAnywhere, .once = true};

}  // namespace

GingerBreadActivityLayer::GingerBreadActivityLayer(const Url& uri) : ActivityLayer(gingerbreadSettings, uri) {}

void GingerBreadActivityLayer::loadFirstScene() {
    newScreen(asset("screen1/screen1_background.png"));
    play(script({{1.5f, say(clip("gingerbreadaudio1"))}, {9.5f, [this] { loadSecondScene(); }}}));
}

// --- mixing

void GingerBreadActivityLayer::loadSecondScene() {
    // The whisk is added to a copy, because the size of Ingredients is the number of taps to wait
    // for.
    Ids shown = Ingredients;
    shown.push_back(Whisk);
    if (!openScreen(2, "gingerbreadaudio2", shown, {BeatingWhisk, Batter})) return;
    offerIngredients(Ingredients, [this](std::size_t) {
        sprite(Batter)->setVisible(true);
        // The bowl follows the number of taps, not which ingredient was tapped: the first tap
        // shows batter0, the fourth batter3. The whisk is on view from the start but can be
        // dragged only after the fourth.
        sprite(Batter)->setTexture(asset("screen2/screen2_batter{0}.png", placedCount - 1));
        if (placedCount == Ingredients.size()) whiskTouchListener();
    });
}

void GingerBreadActivityLayer::whiskTouchListener() {
    Node* whisk = node(Whisk);
    auto beat = [this, whisk](const Touch&) {
        if (!node(Batter)->boundingBox().contains(whisk->position())) return false;
        whisk->remove();
        runWhiskAnimation();
        return true;
    };
    onDrag(whisk, {.dropped = beat});
    speak(clip("gingerbreadaudio3"));
}

void GingerBreadActivityLayer::runWhiskAnimation() {
    auto beating = [this](std::string_view frames) {
        return film(asset(frames), 1, WhiskFrames, SecondsPerWhiskFrame, WhiskLoops);
    };
    // Five frames of 0.2 s, played twice, take 2 s, so the beating is over when the whisk is
    // removed at 2.5 s. The delays of a script count from the step before, hence the 0 for the
    // narration that follows at once.
    node(Batter)->run(beating("screen2/whiskanimation/batter{0}.png"));
    node(BeatingWhisk)->run(sequence(show(), beating("screen2/whiskanimation/whisk{0}.png")));
    play(script({{2.5f, [this] { node(BeatingWhisk)->remove(); }},
                 {0, say(clip("gingerbreadaudio4"))},
                 {5, [this] { loadThirdScene(); }}}));
}

// --- baking and decorating

void GingerBreadActivityLayer::loadThirdScene() {
    if (!openScreen(3, "gingerbreadaudio4.2", {Oven}, {Cookie})) return;
    auto bake = [this] {
        // The {0} is left unfilled here for the film to put the frame numbers in.
        const std::string frames = asset("screen3/screen3_cookie{0}.png");
        node(Cookie)->run(sequence(show(), film(frames, 1, BakingFrames, SecondsPerBakingFrame)));
        // The fourth and last picture appears after 3 x 1.5 = 4.5 s, just as the toaster sounds.
        play(script({{4.5f, noise(clip("toasteraudio"))}, {2, [this] { loadFourthScene(); }}}));
    };
    onTap(node(Oven), bake, AnyOneTap);
}

void GingerBreadActivityLayer::loadFourthScene() {
    if (!openScreen(4, "gingerbreadaudio5", Sweets, Decorations)) return;
    offerIngredients(Sweets, [this](std::size_t sweet) {
        node(Decorations[sweet])->setVisible(true);
        if (placedCount == Sweets.size()) after(2, [this] { loadFifthScene(); });
    });
}

void GingerBreadActivityLayer::loadFifthScene() {
    if (openScreen(5, "gingerbreadaudio6", {}, {})) after(6, [this] { completeActivity(); });
}

// --- what the screens share

bool GingerBreadActivityLayer::openScreen(int screen, std::string_view narration, Ids shown, const Ids& hidden) {
    // The list is taken by value so that the hidden objects can be added to it; loadScene is asked
    // for both kinds.
    shown.insert(shown.end(), hidden.begin(), hidden.end());
    if (!loadScene(asset("gingerbread_activity_screen_{0}.json", screen), shown)) return false;
    showScene();
    for (std::string_view id : hidden) node(id)->setVisible(false);
    speak(clip(narration));
    return true;
}

void GingerBreadActivityLayer::offerIngredients(const Ids& ids, const std::function<void(std::size_t)>& used) {
    // Each screen counts from zero, or the taps of the mixing screen would carry over to the
    // decorating.
    placedCount = 0;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        Node* ingredient = node(ids[i]);
        // The callback is copied into the handler, since the parameter refers to an object that
        // may be gone after this call. The count goes up before the callback runs, so the callback
        // sees its own tap included.
        auto use = [this, ingredient, used, i] {
            ingredient->setColor(Used);
            ++placedCount;
            used(i);
        };
        onTap(ingredient, use, AnyOneTap);
    }
}

}  // namespace WhApp::ActivityCommon
