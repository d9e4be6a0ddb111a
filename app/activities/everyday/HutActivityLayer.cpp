/*
 * Tells a story in five scenes, three of which build a hut and run on the same code, driven by the
 * HutScenes table. In those, showClickableItem and placePart take turns until the hut is complete;
 * then sceneEndGameplay sends the pigs in and wolfAction brings the wolf. The first two huts fly
 * away and lead to the next hut scene, while the brick one stands and leads to the last scene.
 * sceneNumber selects the table row at every later step, so it must stay that of the scene on
 * screen.
 */
#include "activities/everyday/HutActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings hutSettings{.name = "HutActivityLayer",
                                   .folder = "activities/hut_activity/",
                                   .reports = Reports::ActivityByName,
                                   .contentZ = 0};
const GameRow<HutActivityLayer> row{hutSettings.name};

using Names = std::vector<std::string_view>;
const Names ThreePigs = {"pig_1_normal", "pig_2_normal", "pig_3_normal"};

// The folder of the walking frames, and the picture shown once the walk is over. The map below is
// keyed by node name and read with at(), so a new walker needs an entry before it can be animated.
struct Walker {
    std::string_view frames, still;
};
const std::map<std::string_view, Walker> Walkers = {
    {"pig_1_normal", {"pig_animation/pig_1", "pig_1/pig_1_normal_2.png"}},
    {"pig_2_normal", {"pig_animation/pig_2", "pig_2/pig_2_normal_2.png"}},
    {"pig_3_normal", {"pig_animation/pig_3", "pig_3/pig_3_normal_2.png"}},
    {"pig_1_scared", {"pig_animation/pig_1/scary_run", "pig_1/pig_1_scared_2.png"}},
    {"pig_2_scared", {"pig_animation/pig_2/scary_run", "pig_2/pig_2_scared_2.png"}},
    {"wolf_normal", {"wolf_animation", "wolf/wolf_normal_2.png"}},
    {"wolf_defeated", {"wolf_animation", "wolf/wolf_defeated_2.png"}}};

struct HutScene {
    int parts;
    // The last dweller is taken to be the builder of the hut, so the order of that list matters.
    Names walkers, dwellers;  // who walks as it begins, and who goes into the hut
    // The second time counts from the first: in scene 2 the intro is spoken after 5 seconds and
    // the first part offered at 17.
    float secondsToIntro, introSeconds;
    std::string_view intro, built, wolfComes, wolfBlows, pigsFlee;  // clips
    float secondsToEnter;
    // How far the dwellers move from where they stand, not a place on the screen.
    Point wayIn;
    // From the wolf's entrance to his blowing, and from there to the hut's flight; the clouds
    // start to fade after blowSeconds too.
    float secondsToBlow, blowSeconds;
};
// clang-format off
const std::map<int, HutScene> HutScenes = {
    {2, {7, ThreePigs, {"pig_1_normal"}, 5, 12,
         "pig_1_screen/2", "pig_1_screen/5", "pig_1_screen/6", "pig_1_screen/7", "pig_1_screen/8",
         3, {250, 0}, 16, 2.8f}},
    {3, {5, {"pig_1_scared"}, {"pig_1_scared", "pig_2_normal"}, 6, 7,
         "pig_2_screen/9", "pig_2_screen/12", "pig_2_screen/13", "pig_2_screen/14", "pig_2_screen/15",
         5, {263, 19}, 16, 2}},
    {4, {5, {"pig_1_scared", "pig_2_scared"}, {"pig_1_scared", "pig_2_scared", "pig_3_normal"}, 6, 7,
         "pig_3_screen/16", "pig_3_screen/20", "pig_3_screen/21", "pig_3_screen/22", "",
         3, {263, 19}, 15, 2}}};
// clang-format on

constexpr int BrickScene = 4, WalkFrames = 8, SmokeFrames = 11;
// Eight walking frames of 0.2 seconds make a stride of 1.6.
constexpr float FrameSeconds = 0.2f, HintSeconds = 10;
constexpr Point LongWalk{510, 0}, ShortWalk{460, 0};
// The material lies on the bar, and the hut's parts go above both, from 1001 upwards.
constexpr int BarZ = 2, MaterialZ = 100, HutZ = 1000;
// Names the repeating hint so that placePart can stop it.
constexpr std::string_view HintKey = "HintActionKey";

// Whoever plays a film here also takes a step forwards; the scene files allow for it.
void playDrifting(Node* node, const std::string& frames, int frameCount, int repeatCount, float frameSeconds) {
    // Also reveals the wolf and the cloud, which loadHutScene has hidden.
    node->setVisible(true);
    executeFrameAnimation(node, frames, frameCount, repeatCount, frameSeconds, 1);
    node->run(moveBy(1.5f, {50, 0}));
}

}  // namespace

HutActivityLayer::HutActivityLayer(const Url& uri) : ActivityLayer(hutSettings, uri) {}

// --- the scenes

void HutActivityLayer::loadFirstScene() {
    if (!showSceneFile(1, ThreePigs)) return;
    for (std::string_view pig : ThreePigs) pigMoveIn(pig);
    play(timeline({{19.5f, say(clip("game_start/1"))}, {28, [this] { loadHutScene(2); }}}));
    speak(clip("game_start/0"));
}

// Takes 2, 3 or 4, the keys of the table; at() throws for any other number.
void HutActivityLayer::loadHutScene(int number) {
    const HutScene& scene = HutScenes.at(number);
    Names needed = {"wolf_normal", "blow_1"};
    for (const Names& pigs : {scene.walkers, scene.dwellers}) needed.insert(needed.end(), pigs.begin(), pigs.end());
    if (!showSceneFile(number, needed)) return;
    // Scene numbers run one ahead of the huts: scene 2 builds hut_1.
    currentHutName = filled("hut_{0}", number - 1);
    hutPartTotal = scene.parts;
    // Has to be zero before showClickableItem runs, which sets up the bar and the spoken hint only
    // for the first part.
    placedPartCount = 0;
    for (auto later : {"wolf_normal", "blow_1"}) node(later)->setVisible(false);
    for (std::string_view pig : scene.walkers) sceneMoveIn(pig);
    play(script(
        {{scene.secondsToIntro, say(clip(scene.intro))}, {scene.introSeconds, [this] { showClickableItem(); }}}));
}

void HutActivityLayer::loadFifthScene() {
    if (!showSceneFile(5, {"wolf_defeated"})) return;
    speak(clip("pig_3_screen/23"));
    play(script({{4, [this] { pigMoveOut("wolf_defeated"); }}, {6, [this] { completeActivity(); }}}));
}

bool HutActivityLayer::showSceneFile(int number, const std::vector<std::string_view>& neededObjects) {
    if (!loadScene(asset("hut_activity_scene_{0}.json", number), neededObjects)) return false;
    // Set only once the file has loaded, so a failed load leaves the old number in place.
    sceneNumber = number;
    showScene();
    return true;
}

void HutActivityLayer::showReplayButton() {
    newScreen(sceneData->bgImageSrc);
    speak(clip("replay_screen/24"));
    const std::string picture = asset("reload_button.png");
    // Button and picture are moved by the same half height in opposite directions, so the button's
    // top edge lies on the middle of the screen.
    const Point halfUp{0, sizeOf(picture).height / 2};
    addButton(contentNode, picture, visibleSize.center() - halfUp, Topmost, "replayButton",
              [this] { replayActivity(); });
    addPicture(contentNode, asset("replay.png"), visibleSize.center() + halfUp, Topmost);
}

// --- building

void HutActivityLayer::showClickableItem() {
    if (placedPartCount == 0) {
        const std::string picture = asset("hut_assets/background_bar.png");
        const auto [width, height] = sizeOf(picture);
        // This puts the bar's left edge a tenth of its own width from the screen's edge, and its
        // lower edge at 5% of the screen's height.
        addPicture(contentNode, picture, {0.6f * width, 0.05f * visibleSize.height + height / 2}, BarZ,
                   "itemHighlight");
        // A child who has tapped once knows how.
        speak(clip("tap_object"));
        contentNode->every(HintSeconds, HintKey, [this] { speak(clip("tap_object")); });
    }
    const Node* bar = node("itemHighlight");
    const std::string number = std::to_string(placedPartCount + 1);
    Sprite* material = addPicture(contentNode, asset("bar_hut_assets/{0}/{1}.png", currentHutName, number),
                                  bar->position(), MaterialZ, number);
    // Shrinks a large material to fit within 80% of the bar; the limit of 1 keeps a small one at
    // its own size.
    material->setScale(std::min(1.f, Utilities::getScaleF(material->contentSize(), bar->contentSize() * 0.8f)));
    materialTouchListener(material);
}

// It clicks as it is pressed, and goes into the hut as it is let go.
void HutActivityLayer::materialTouchListener(Node* material) {
    onTap(material, [this] { playSound(clip("music/tap_sound")); }, {.when = Tap::Pressed, .swallow = false});
    onTapOnce(material, [this, material] {
        // The old material goes first, because placePart may put the next one in the same spot.
        material->remove();
        placePart();
    });
}

// Each part has its place in a picture as large as the whole hut.
void HutActivityLayer::placePart() {
    contentNode->unschedule(HintKey);
    // Counted up before use, so the first tap brings part_1 and the z below grows with each part,
    // later ones in front.
    const std::string picture = asset("hut_assets/{0}/part_{1}.png", currentHutName, ++placedPartCount);
    const Point half = sizeOf(picture).center();
    // Sets the picture into the lower right corner: one of 600 by 400 on a screen 1000 wide has
    // its middle at {700, 200}. All parts share the id "hut", by which hutItemsFlyAway finds them.
    addPicture(contentNode, picture, {visibleSize.width - half.x, half.y}, HutZ + placedPartCount, "hut");
    if (placedPartCount < hutPartTotal) return showClickableItem();
    node("itemHighlight")->remove();
    sceneEndGameplay();
}

void HutActivityLayer::sceneEndGameplay() {
    const HutScene& scene = HutScenes.at(sceneNumber);
    const bool isSafe = sceneNumber == BrickScene;
    speak(clip(scene.built));
    const Action goIn = sequence(wait(scene.secondsToEnter), moveBy(3, scene.wayIn));
    // In the brick hut the pigs fade out once inside; in the others they stay visible, as they
    // have yet to run off.
    for (std::string_view pig : scene.dwellers) node(pig)->run(isSafe ? sequence(goIn, fadeOut(2)) : goIn);
    // In scene 2 the pigs are in after 6 seconds (3 + 3) and the wolf comes at 9; in the brick
    // scene he comes as soon as they have arrived.
    after(goIn.duration() + (isSafe ? 0 : 3), [this] { wolfAction(); });
    if (isSafe) return;
    // When the hut has flown away, its builder is found with a fright.
    after(goIn.duration(), [this, builder = scene.dwellers.back()] {
        // Scene 2 gives pig_1 and scene 3 gives pig_2. The picture changes when the pig has
        // arrived, before the wolf is even there.
        sprite(builder)->setTexture(asset("pig_animation/pig_{0}/scary_run/frame_1.png", sceneNumber - 1));
    });
}

// --- the wolf

void HutActivityLayer::wolfAction() {
    const HutScene& scene = HutScenes.at(sceneNumber);
    playSound(clip("music/wolf_howl"));
    speak(clip(scene.wolfComes));
    sceneMoveIn("wolf_normal");
    if (sceneNumber == BrickScene) {
        // The hut stands, so the wolf just blows at 15 seconds, and the last scene follows 6 later
        // (2 + 4).
        play(script(
            {{scene.secondsToBlow, [this] { wolfBlows(2); }}, {scene.blowSeconds + 4, [this] { loadFifthScene(); }}}));
        return;
    }
    // The reference to the scene outlives this method because it points into the constant table.
    auto flee = [this, &scene] {
        speak(clip(scene.pigsFlee));
        for (std::string_view pig : scene.dwellers) pigMoveOut(pig);
    };
    // The times add up: in scene 2 he blows at 16 seconds, the hut flies at 18.8, the pigs flee at
    // 21.6 and the next scene loads at 25.6.
    play(script({{scene.secondsToBlow, [this] { wolfBlows(1); }},
                 {scene.blowSeconds, [this] { hutItemsFlyAway(); }},
                 {scene.blowSeconds, flee},
                 {4, [this] { loadHutScene(sceneNumber + 1); }}}));
}

// The number of puffs sets both how many clouds there are and how often each plays its film.
void HutActivityLayer::wolfBlows(int puffs) {
    const HutScene& scene = HutScenes.at(sceneNumber);
    speak(clip(scene.wolfBlows));
    playDrifting(node("wolf_normal"), asset("wolf_animation/wolf_rore/frame_{0}.png"), 2, 4, FrameSeconds);

    const std::string frames = asset("wolf_animation/smoke_animation/frame_{0}.png");
    std::vector<Node*> clouds = {node("blow_1")};
    if (puffs > 1)
        clouds.push_back(
            addPicture(contentNode, filled(frames, 1), clouds[0]->position() + Point{10, 0}, clouds[0]->z(), "blow_2"));
    for (Node* cloud : clouds) {
        playDrifting(cloud, frames, SmokeFrames, puffs, 0.25f);
        // The fade runs alongside the film and may end it early: at the brick hut a cloud is gone
        // after 4 seconds (2 + 2), though two rounds of 11 frames would take 5.5.
        cloud->run(sequence(wait(scene.blowSeconds), fadeOut(2)));
    }
}

void HutActivityLayer::hutItemsFlyAway() {
    const std::vector<Node*> parts = DomUtils::querySelectorAll(contentNode, "hut");
    const std::vector<int> heights = Utilities::getNRandomNumbersV1(unsigned(parts.size()), 0, 200);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        // Each part gets its own height: a draw of 0 sinks it by 50, one of 120 lifts it by 70.
        parts[i]->run(moveBy(2, {0.7f * visibleSize.width, float(heights[i] - 50)}));
        // Takes the part out of the "hut" group, so a later search for that id no longer finds it.
        DomUtils::setSelector(parts[i], "itemProcessed");
    }
}

// --- walking

void HutActivityLayer::pigMoveIn(std::string_view name) {
    Node* pig = node(name);
    pig->setOpacity(0);
    displace(pig, -LongWalk);
    pig->run(script({{7, together(moveBy(4, LongWalk), fadeIn(1), call([=, this] { pigMoveFrameAnim(name, 4); }))},
                     {8.5f, [=, this] { pigMoveOut(name); }}}));
}

// The two who have yet to build walk on; all others come in from the left.
void HutActivityLayer::sceneMoveIn(std::string_view name) {
    Node* walker = node(name);
    Action walk;
    if (name == "pig_2_normal" || name == "pig_3_normal") {
        // Three of its own widths past the right edge, so that it ends well out of sight, at the
        // same height.
        walk = moveTo(10, {visibleSize.width + 3 * walker->contentSize().width, walker->position().y});
    } else {
        // The short walk is 50 less, which is just the step that playDrifting adds.
        const Point way = name == "pig_1_normal" ? LongWalk : ShortWalk;
        displace(walker, -way);
        walk = moveBy(6, way);
    }
    walker->run(walk);
    // The film needs the length of the walk chosen above: 10 seconds for leaving, 6 for coming in.
    pigMoveFrameAnim(name, walk.duration());
}

void HutActivityLayer::pigMoveOut(std::string_view name) {
    node(name)->run(moveBy(5, LongWalk));
    pigMoveFrameAnim(name, 5);
}

// In whole strides, and then standing.
void HutActivityLayer::pigMoveFrameAnim(std::string_view name, float seconds) {
    constexpr float StrideSeconds = WalkFrames * FrameSeconds;
    // Rounded up, so the legs do not stop before the body does: 4 seconds make 2.5 strides, played
    // as 3, or 4.8 seconds.
    const float strides = std::ceil(seconds / StrideSeconds);
    const Walker& looks = Walkers.at(name);
    Sprite* walker = sprite(name);
    // The "{0}" put in for {1} keeps a placeholder for the frame number.
    playDrifting(walker, asset("{0}/frame_{1}.png", looks.frames, "{0}"), WalkFrames, int(strides), FrameSeconds);
    // A moment later than the film's last frame, which would stay otherwise.
    walker->run(script(
        {{strides * StrideSeconds + 0.01f, [walker, still = asset(looks.still)] { walker->setTexture(still); }}}));
}

}  // namespace WhApp::ActivityCommon
