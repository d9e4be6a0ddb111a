/*
 * Two tables drive the activity: Makeups for the dressing table and Tricks for the show. In the
 * first half one item and one pot are reused for every step; a drop on the clown adds that step's
 * layers to his face, moves currentMakeup on and puts the next pictures into the same two sprites.
 * In the second half each tap plays the trick at jokerShowIndex, and the show lasts until the next
 * button is pressed. The remaining screens pass on by timers.
 */
#include "activities/tales/JokerActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings jokerSettings{.name = "JokerActivityLayer",
                                     .folder = "activities/joker_activity/",
                                     .reports = Reports::ActivityByName,
                                     .contentZ = 0,
                                     .replay = loneReplay("activities/joker_activity/replay.png")};
const GameRow<JokerActivityLayer> row{jokerSettings.name};

constexpr const char* ShowFile = "activities/joker_activity/JokerActivity_screen_4_new.json";
constexpr float SecondsPerFrame = 0.2f, ShowMusicVolume = 0.4f;
constexpr int WelcomeFrames = 19, SplashFrames = 19, AudienceFrames = 14;
constexpr int BodyZ = 2, FeaturesZ = 100, PotZ = 111, ItemZ = 113;

struct FaceLayer {
    std::string_view file, selector;
    int z;
};
struct Makeup {
    std::string_view item, pot, prompt;  // the item is dragged; its pot, if it has one, stays
    std::vector<FaceLayer> layers;
};
// The order here is the order in the kit. The z values fit around the body at 2 and the features
// at 100: the hat has one part at 5 in front of the white face at 4 and one at 3 behind it, while
// the nose at 110 lies over the features but under the pot and the item.
const Makeup Makeups[] = {
    {"white_face_makeup_2", "white_face_makeup_1", "2_swipe_white_face", {{"white_face", "whiteface", 4}}},
    {"lipstick", "", "3_swipe_lipstick", {{"lipstick_face", "lipstick", 5}}},
    {"blue_eyeliner_2", "blue_eyeliner_1", "4_swipe_blue_eye", {{"eyeliner_face", "eyeliner", 5}}},
    {"hat", "", "5_drag_hat", {{"hat_face_1", "hat1", 5}, {"hat_face_2", "hat2", 3}}},
    {"nose", "", "6_drag_nose", {{"nose_face", "nose", 110}}},
    {"blush_makeup_2", "blush_makeup_1", "7_swipe_blush", {{"blush_face", "blush", 4}}}};

constexpr struct {
    std::string_view frames;
    int count;
    bool splashes = false;
} Tricks[] = {{"screen_4/animation/fountain/fountain_{0}.png", 19},
              {"screen_4/animation/splash/joker/Joker_{0}.png", SplashFrames, true},
              {"screen_4/animation/unicycle/Unicycle_{0}.png", 30},
              {"screen_4/animation/welcome/joker_{0}.png", WelcomeFrames}};

}  // namespace

JokerActivityLayer::JokerActivityLayer(const Url& uri) : ActivityLayer(jokerSettings, uri) {}

void JokerActivityLayer::loadFirstScene() {
    newScreen(asset("screen_1/welcome_screen.png"));
    Sprite* joker = addPictureInCenter(contentNode, {}, 10);
    loopFilm(joker, asset("screen_1/welcome/joker_{0}.png"), 1, WelcomeFrames, SecondsPerFrame);
    nudge(joker, 0.3f, -0.2f);
    play(script({{1.5f, say(clip("screen_1"))}, {6, [this] { loadSecondScene(); }}}));
}

// --- the make-up

void JokerActivityLayer::loadSecondScene() {
    newScreen(asset("screen_2/makeup_background.png"));
    Sprite* body =
        addPictureInCenter(contentNode, asset("screen_2/character_base_layer.png"), BodyZ, "Scene2character");
    nudge(body, 0.75f, -0.005f);
    addPicture(contentNode, asset("screen_2/character_top_layer.png"), body->position(), FeaturesZ);
    speak(clip("screen_2/1_help_jojo_ready"));
    // The kit is put up only after the greeting has had 3.5 s, so nothing can be dragged before
    // then.
    after(3.5f, [this] { loadFaceMakeup(); });
}

void JokerActivityLayer::loadFaceMakeup() {
    const Point kit = onScreen(1.f / 3, 0.5f);
    // Both sprites start without a picture and are filled by displayNextMakeup, which finds them
    // by these names. They share one spot, with the item above its pot.
    addPicture(contentNode, {}, kit, PotZ, "makeupItem2");
    Sprite* item = addPicture(contentNode, {}, kit, ItemZ, "makeupItem1");
    auto apply = [this, item](const Touch&) {
        if (!node("Scene2character")->boundingBox().contains(item->position())) return false;
        // The layers must be added before the index moves on, or the face would get the next
        // item's picture.
        displayMakeupOnFace();
        ++currentMakeup;
        displayNextMakeup();
        return false;  // it goes back to the kit, as the next thing
    };
    onDrag(item, {.dropped = apply});
    displayNextMakeup();
}

void JokerActivityLayer::displayNextMakeup() {
    Sprite* item = sprite("makeupItem1");
    Sprite* pot = sprite("makeupItem2");
    // Past the last entry there is nothing to show: after the blush the index is 6, the size of
    // the table, and the kit is hidden before the table could be read out of range.
    if (currentMakeup == std::size(Makeups)) {
        item->setVisible(false);
        pot->setVisible(false);
        after(2, [this] { loadThirdScene(); });
        return;
    }
    constexpr std::string_view picture = "screen_2/makeup_kit/{0}.png";
    const Makeup& makeup = Makeups[currentMakeup];
    item->setTexture(asset(picture, makeup.item));
    // Items such as the hat have no pot, so the sprite is hidden and no picture is looked up under
    // an empty name.
    pot->setVisible(!makeup.pot.empty());
    if (pot->isVisible()) pot->setTexture(asset(picture, makeup.pot));
    speak(clip("screen_2/{0}", makeup.prompt));
}

void JokerActivityLayer::displayMakeupOnFace() {
    // The layers are put at the body's position, so their pictures must be drawn to line up with
    // the body when centred on it. They stay on the screen and build up from step to step.
    for (const auto& [file, selector, z] : Makeups[currentMakeup].layers)
        addPicture(contentNode, asset("screen_2/final_makeup_on_character/{0}.png", file),
                   node("Scene2character")->position(), z, selector);
}

void JokerActivityLayer::loadThirdScene() {
    newScreen(asset("screen_3/background.png"));
    nudge(addPicture(contentNode, asset("screen_3/final_joker_character.png"), onScreen(1, 0.5f), 3), -1.25f, -0.12f);
    play(script({{1, say(clip("screen_3"))}, {4, [this] { loadFourthScene(); }}}));
}

// --- the show

void JokerActivityLayer::loadFourthScene() {
    if (!loadScene(ShowFile)) return;
    showScene([this](Sprite* picture, const SceneObjectDataSchema& object) {
        for (std::string side : {"left", "right"})
            if (object.objectId == "audience_" + side)
                loopFilm(picture, asset("screen_4/back_anime/{0}/back_anime_{1}.png", side, "{0}"), 1, AudienceFrames,
                         SecondsPerFrame);
    });
    AudioManager::getInstance()->playBackgroundMusicFromFile(clip("screen_4/show_background_music"), ShowMusicVolume,
                                                             true);

    auto goOn = [this] { loadFifthScene(); };
    nudge(addButton(contentNode, "common/chrome/buttons/next_button_4.png", onScreen(1, 0), 3, "next", goOn), -0.75f,
          0.75f);

    // The sprite is looked up at the tap, not here, because it gets its name only after the button
    // has been made.
    div* button = addButton(contentNode, asset("screen_4/animation/welcome/joker_1.png"), visibleSize.center(), 100,
                            "joker", [this] { characterAnimation(sprite("jokerSprite")); });
    // The films run on the picture inside the button, which is taken to be its first child; a
    // change in how addButton builds a button would matter here.
    DomUtils::setSelector(button->children().front(), "jokerSprite");
}

void JokerActivityLayer::characterAnimation(Sprite* joker) {
    const auto& trick = Tricks[jokerShowIndex];
    // The reference to the trick is taken first, so the step affects only the next tap. The fourth
    // tap plays index 3 and sets 0, and the fifth starts again with the fountain.
    jokerShowIndex = (jokerShowIndex + 1) % std::size(Tricks);
    loopFilm(joker, asset(trick.frames), 1, trick.count, SecondsPerFrame);
    // The old splash goes at every tap, since it loops and would otherwise stay behind the next
    // trick.
    if (Node* splash = node("splashSprite")) splash->remove();
    // The splash has as many frames as the clown's own film, 19 of 0.2 s, so the two loops keep
    // the same length of 3.8 s.
    if (trick.splashes)
        loopFilm(addPictureInCenter(contentNode, {}, 8, "splashSprite"),
                 asset("screen_4/animation/splash/splash/Splash_{0}.png"), 1, SplashFrames, SecondsPerFrame);
}

void JokerActivityLayer::loadFifthScene() {
    // The music was started on the AudioManager rather than by this screen, so it is stopped there
    // before the farewell.
    AudioManager::getInstance()->stopAllBackgroundAudio();
    newScreen(asset("screen_5/background.png"));
    addPicture(contentNode, asset("screen_5/final_joker_character.png"), {300, 120}, 3, "scene5Joker")
        ->run(forever(film(asset("screen_5/welcome/joker_{0}.png"), 1, WelcomeFrames, SecondsPerFrame)));
    play(script({{1, say(clip("screen_5"))}, {5, [this] { completeActivity(); }}}));
}

void JokerActivityLayer::showReplayButton() {
    // The clown of the fifth screen must still be present here; he makes room before the base
    // class shows its button.
    node("scene5Joker")->remove();
    ActivityLayer::showReplayButton();
}

}  // namespace WhApp::ActivityCommon
