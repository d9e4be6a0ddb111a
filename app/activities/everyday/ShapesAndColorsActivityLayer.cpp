/*
 * Plays a show of six turns, each about one colour or one shape, driven by fixed cues instead of
 * touches. A colour's turn runs from loadScene1 through loadScene2, showColorObjects and
 * loadSneezeAnim; a shape's runs from loadScene3 through loadScene4, startShapeObjectAnim and
 * showShapeObjects. Both end in loadSplashAnim, which counts the turn and starts the next or
 * completes the activity. star() derives the current subject from firstStar and turnCount, so
 * pictures, sounds and tints agree within a turn. Frames are loaded ahead of their cues, often by
 * the scene before.
 */
#include "activities/everyday/ShapesAndColorsActivityLayer.h"

#include "common/AppManager.h"
#include "controls/ui/LayoutHelper.h"
#include "platform/PlatformInteropBase.h"

namespace WhApp::ActivityCommon {

namespace {

using Star = ShapesAndColorsActivityLayer::Star;

const ActivitySettings showSettings{.name = "ShapesAndColorsActivityLayer",
                                    .folder = "activities/shapes_n_color_activity/",
                                    .reports = Reports::ActivityByName,
                                    .color = {226, 243, 251, 255},
                                    .sceneKeys = {.rotation = true, .flips = true, .childLevels = 1},
                                    .music = {"activities/shapes_n_color_activity/bg_music.mp3"},
                                    .replay = loneReplay("common/chrome/buttons/replay_button.png")};
const GameRow<ShapesAndColorsActivityLayer> row{showSettings.name};

// Both lists must have this length, because star() picks from either with the same remainder and
// loadSplashAnim ends the show after as many turns.
constexpr int Turns = 6;
constexpr Star colorList[Turns] = {
    {"red", {"cherries", "heart", "tomato"}, "e41f27"}, {"blue", {"butterfly", "socks", "whale"}, "25aae1"},
    {"yellow", {"banana", "fish", "honey"}, "eeea1b"},  {"green", {"caterpillar", "leaves", "watermelon"}, "52b947"},
    {"orange", {"ball", "carrot", "orange"}, "f47721"}, {"purple", {"eggplant", "grapes", "popsickle"}, "7f3f98"}};
// These carry no hexCode, so colorOf is for a colour's turn only.
constexpr Star shapeList[Turns] = {
    {"circle", {"basket_ball", "sun", "table_clock"}}, {"hexagon", {"bee_hive", "nut", "sign"}},
    {"oval", {"bread", "mirror", "rugby_ball"}},       {"rectangle", {"brief_case", "cupboard", "letter"}},
    {"square", {"frame", "gift_box", "television"}},   {"triangle", {"mountain", "pizza", "watermelon"}}};

// The show has a size of its own, and shrinks to fit the screen. Scene files are narrower.
constexpr float Width = 676, Height = 320, SceneFileWidth = 568;
// Many cues below are sums of film lengths written out as numbers: 11 frames last 1.375 s, 22 last
// 2.75 s. A change of FrameSeconds or of a frame count means working those cues out anew.
constexpr float FrameSeconds = 0.125f, SecondsPerObject = 5, BlinkPause = 2, SecondsToMakeFilm = 3;
constexpr int SplashFrames = 17;

constexpr Point onStage(float x, float y) {
    return {x * Width, y * Height};
}

// The show has many hundreds of frames. Those of a film that is shown once are made in the background shortly before
// its cue, and leave the memory after it.
Action playsAt(float cue, const std::string& frames, int count, int first = 0) {
    // The last frame is included: 6 frames from number 8 are 8 to 13.
    const int last = first + count - 1;
    // A cue at 7.75 s waits 4.75 s, starts loading, and plays 3 s later. A cue at 1 s loads at
    // once, and a cue at 0 has no lead at all, so its frames should be loaded by an earlier step.
    const float lead = std::min(cue, SecondsToMakeFilm);
    auto forget = [=] {
        for (int number = first; number <= last; ++number) textures().drop(filled(frames, number));
    };
    return sequence(wait(cue - lead), call([=] { preloadFilm(frames, first, last); }), wait(lead),
                    film(frames, first, last, FrameSeconds), call(forget));
}

// For a film that is shown again and again.
Action readyFilm(const std::string& frames, int count) {
    // Loading starts when the action is built, not when it runs. Nothing is dropped afterwards,
    // because the next round needs the same frames.
    preloadFilm(frames, 0, count - 1);
    return film(frames, 0, count - 1, FrameSeconds);
}

// A scene needs the first frames of all its films at once, so the scene before has them made.
void preloadFirstFrames(std::initializer_list<std::string> films) {
    for (const std::string& frames : films) preloadFilm(frames, 0, 0);
}

// The sprite shows frame 0 from the moment it is added. One that should appear later has to be
// hidden by the caller.
Sprite* addFilm(Node* parent, const std::string& frames, Point at, int z, std::string_view selector = {}) {
    return addPicture(parent, filled(frames, 0), at, z, selector);
}

Action blinks(const std::string& frames, int count) {
    // The pause runs alongside the film, not after it, so a round lasts 2 s: five frames take
    // 0.625 s and the rest is stillness.
    return forever(together(readyFilm(frames, count), wait(BlinkPause)));
}

// The x is read when the action is built, so the node must already be in its place.
Action fliesOff(const Node* node, float seconds, float height) {
    return together(moveTo(seconds, {node->position().x, height * Height}), scaleTo(seconds, 0));
}

void moveUpDownAnim(Node* node, float height) {
    DomUtils::upDownEffect(node, 1.5f, height);
}

Point facePlace(const Node* balloon, const std::string& frames) {
    // Positions are centres, so half the film's own height is taken off. Faces of different
    // heights thus share one upper edge on the balloon and do not jump when one film follows
    // another.
    return shareOf(balloon, 0.4f, 0.9f) - Point{0, sizeOf(filled(frames, 0)).height / 2};
}

Color3 colorOf(const Star& star) {
    return Utilities::parseHexColor(star.hexCode);
}

}  // namespace

// isColors reads sceneType and relies on being declared after it. Any scene but "colors" gives the
// shapes.
ShapesAndColorsActivityLayer::ShapesAndColorsActivityLayer(const Url& uri)
    : ActivityLayer(showSettings, uri), sceneType(uri.getParam("scene")), isColors(sceneType == "colors") {}

void ShapesAndColorsActivityLayer::loadView() {
    scaleFactor = std::min(1.f, Utilities::getScaleF({Width, Height}, visibleSize));
    contentNode->setContentSize(Width, Height);
    contentNode->setScale(scaleFactor);
    // Places the middle of the show in the middle of the screen. At a scale of 0.5 the origin lies
    // 169 to the left of it and 80 below.
    contentNode->setPosition(visibleSize.center() - onStage(0.5f, 0.5f) * scaleFactor);
    firstStar = Utilities::getRandomNumberWithinRange(0, Turns);
    AppManager::get()->getPlatformInterop()->sendFBAEvent(activityName, {{"pageName", sceneType}});
    isColors ? loadScene1() : loadScene3();
}

void ShapesAndColorsActivityLayer::showReplayButton() {
    addReplayButton(activitySettings.replay, onStage(0.5f, 0.5f));
}

// --- a colour's turn

void ShapesAndColorsActivityLayer::loadScene1() {
    // Without the scene and its named nodes the lookups below would have nothing to work on, so
    // the turn goes no further.
    if (!showPonies("colors_activity_scene_1", {"balloon_1", "balloon_2"})) return;
    Node* balloon = node("balloon_1");
    balloon->setColor(colorOf(star()));
    // The second balloon wears the colour of the coming turn. In the last turn the remainder in
    // star() brings it round to the colour the show began with.
    node("balloon_2")->setColor(colorOf(star(1)));
    balloon->run(fliesOff(balloon, 4, 0.83f));
    preloadFirstFrames({asset("colors/baloon/{0}.png"), framesOf("ani_1"), framesOf("ani_2")});
    after(4, [this] { loadScene2(); });
}

void ShapesAndColorsActivityLayer::loadScene2() {
    newScreen(asset("bg2.png"));
    const std::string swaying = asset("colors/baloon/{0}.png"), looking = asset("colors/eye_move/{0}.png"),
                      blinking = asset("colors/blink/{0}.png");
    // The balloon starts with its upper edge at the bottom of the show, then rises 0.8 of the
    // height, 256, in 3 s.
    const auto [width, height] = sizeOf(filled(swaying, 0));
    Sprite* balloon = addFilm(contentNode, swaying, {Width - 0.7f * width, -height / 2}, 5, "balloon");
    Sprite* eyes = addFilm(balloon, looking, facePlace(balloon, looking), 1);
    Sprite* lids = addFilm(balloon, blinking, facePlace(balloon, blinking), 2);
    // The eyes are left out of the tint and keep the colours of their own pictures.
    for (Sprite* skin : {balloon, lids}) skin->setColor(colorOf(star()));

    balloon->run(sequence(moveBy(3, {0, 0.8f * Height}), forever(readyFilm(swaying, 12))));
    eyes->run(playsAt(3, looking, 3));
    // The eye film starts at 3 s and has 3 frames, so the blinking takes over as it ends, at 3.375
    // s.
    lids->run(script({{3.375f, blinks(blinking, 5)}}));
    addCaption(framesOf("ani_1"), 20, onStage(0.35f, 0.85f), 10, 3, 6);
    addCaption(framesOf("ani_2"), 9, onStage(0.35f, 0.85f), 10, 6, 8.25f);
    play(timeline({{3, say(clip("colors/{0}/hi", star().name))},
                   {6, say(clip("colors/{0}/meet_friends", star().name))},
                   {8.25f, [this] { showColorObjects(); }}}));
}

void ShapesAndColorsActivityLayer::showColorObjects() {
    showParade(node("balloon")->position(), "ani_3/{0}", 0.7f, {onStage(0.06f, 0.06f), {0.5f * Width, 0.1f * Height}});
    addCaption(asset("colors/there_are_more/{0}.png"), 8, onStage(0.35f, 0.85f), 20, 15, 17.3f)
        ->setColor(colorOf(star()));
    // The three things of showParade take 5 s each, so the closing words start at 15 s.
    play(timeline({{15, say(clip("colors/and_more"))}, {17.3f, [this] { loadSneezeAnim(); }}}));
}

void ShapesAndColorsActivityLayer::loadSneezeAnim() {
    Node* balloon = node("balloon");
    // Takes the eyes and lids away, as the sneeze film brings a face of its own.
    balloon->removeChildren();
    const std::string frames = asset("colors/sneeze/{0}.png");
    // With a cue of 0 there is no time to load, so the frames come from the step at the end of
    // showParade. The film's length, 17 frames or 2.125 s, also sets when the splash begins.
    const Action sneeze = playsAt(0, frames, 17);
    addFilm(balloon, frames, facePlace(balloon, frames), 1)->run(sneeze);
    playSound(clip("sneeze"));
    after(sneeze.duration(), [this] { loadSplashAnim(); });
}

// --- a shape's turn

void ShapesAndColorsActivityLayer::loadScene3() {
    if (!showPonies("shapes_activity_scene_1", {"rocket"})) return;
    Node* rocket = node("rocket");
    rocket->run(sequence(playsAt(0, asset("bg1/rocket_launch/{0}.png"), 11), noise(clip("shapes/rocket_fy")),
                         fliesOff(rocket, 1.5f, 0.85f)));
    preloadFirstFrames({asset("shapes/star_burst/{0}.png"), framesOf("ani_1"), framesOf("ani_2"), framesOf("ani_4"),
                        framesOf("text_hi_i_am"), framesOf("text_meet_my")});
    textures().preload(asset("shapes/rocket_second_screen.png"));
    // The launch film of 11 frames takes 1.375 s and the flight 1.5 s, which makes 2.875 s.
    after(2.875f, [this] { loadScene4(); });
}

void ShapesAndColorsActivityLayer::loadScene4() {
    newScreen(asset("bg2.png"));
    const Point middle = onStage(0.5f, 0.5f);
    const std::string rocket = asset("shapes/rocket_second_screen.png"), burst = asset("shapes/star_burst/{0}.png");
    addPicture(contentNode, rocket, {middle.x, -sizeOf(rocket).height / 2}, 5)
        ->run(sequence(moveTo(1, middle), hide()));
    addFilm(contentNode, burst, middle, 6)->run(sequence(playsAt(1, burst, 9), hide()));
    // startShapeObjectAnim plays this film at cue 0, so its 11 frames are loaded during the second
    // in which the rocket rises.
    preloadFilm(framesOf("ani_1"), 0, 10);
    play(timeline({{1, noise(clip("shapes/cracker_burst"))}, {1, [this] { startShapeObjectAnim(); }}}));
}

// It is drawn, coloured in, comes alive, and jumps aside to make room for its friends.
void ShapesAndColorsActivityLayer::startShapeObjectAnim() {
    const std::string_view name = star().name;
    const Point start = onStage(0.5f, 0.48f);
    addFilm(contentNode, framesOf("ani_1"), start, 6)
        ->run(together(playsAt(0, framesOf("ani_1"), 11), playsAt(4.125f, framesOf("ani_3"), 5),
                       timeline({{4.75f, hide()}})));
    Sprite* filling = addFilm(contentNode, framesOf("ani_2"), start, 5);
    Sprite* shape = addFilm(contentNode, framesOf("ani_4"), start, 8, "shapeObj");
    Sprite* eyes = addFilm(shape, framesOf("eye_move"), shareOf(shape, 0.5f, 0.5f), 1);
    Sprite* lids = addFilm(shape, framesOf("eye_blink"), shareOf(shape, 0.5f, 0.5f), 2);
    // Otherwise their first frames would be seen before their cues.
    for (Sprite* later : {filling, shape, eyes, lids}) later->setVisible(false);

    filling->run(together(timeline({{1.375f, show()}, {4.75f, hide()}}), playsAt(1.375f, framesOf("ani_2"), 22)));
    const Action boing = noise(clip("shapes/boing"));
    // Movement and films run as two separate actions on the one sprite. The jump takes from 8.875
    // to 9.875 s and ends with the shape's right edge at the edge of the show, where
    // showShapeObjects later finds it.
    shape->run(timeline({{4.75f, sequence(show(), boing)},
                         {7.75f, boing},
                         {8.875f, jumpTo(1, {Width - shape->contentSize().width / 2, start.y}, 30, 1)},
                         {9.875f, noise(clip("shapes/boing_end"))}}));
    shape->run(together(playsAt(4.75f, framesOf("ani_4"), 12), playsAt(7.75f, framesOf("ani_5"), 9),
                        playsAt(9.875f, framesOf("ani_5"), 6, 8)));
    eyes->run(together(timeline({{10.875f, show()}}), playsAt(10.875f, framesOf("eye_move"), 3)));
    // Here the second delay counts from the first: the lids appear at 11.25 s, as the eye film
    // ends, and start to blink at 13.25 s.
    lids->run(script({{11.25f, show()}, {BlinkPause, blinks(framesOf("eye_blink"), 4)}}));

    const std::string nameFrames = framesOf(filled("text_{0}", name));
    // The top at twice the caption's height leaves one height free below it: 40 high, it spans 40
    // to 80.
    addCaption(nameFrames, 8, {start.x, 2 * sizeOf(filled(nameFrames, 0)).height}, 15, 4.75f, 7.75f);
    addCaption(framesOf("text_hi_i_am"), 21, onStage(0.35f, 0.75f), 10, 11.875f, 14.875f);
    addCaption(framesOf("text_meet_my"), 8, onStage(0.35f, 0.85f), 10, 14.875f, 17.125f);
    play(timeline({{11.875f, say(clip("shapes/{0}/hi_{1}", name, name))},
                   {14.875f, say(clip("shapes/{0}/meet_{1}", name, name))},
                   {17.125f, [this] { showShapeObjects(); }}}));
}

void ShapesAndColorsActivityLayer::showShapeObjects() {
    // The position is read after the jump, so the things come out of the shape where it landed.
    showParade(node("shapeObj")->position(), "text_{0}", 0.75f, {onStage(0.06f, 0.04f), {0.6f * Width, 0.2f * Height}});
    addCaption(asset("shapes/text_and_there/{0}.png"), 8, onStage(0.35f, 0.75f), 20, 15, 17.3f);
    addCaption(asset("shapes/text_find_them/{0}.png"), 8, onStage(0.35f, 0.7f), 20, 17.3f, 19.3f);
    play(timeline({{15, say(clip("shapes/there_are_more"))},
                   {17.3f, say(clip("shapes/find_them"))},
                   {19.3f, [this] { loadSplashAnim(); }}}));
}

// --- what both share

bool ShapesAndColorsActivityLayer::showPonies(std::string_view file, std::vector<std::string_view> needed) {
    // The ponies are required in both kinds of turn, and the lookups further down count on them.
    needed.insert(needed.end(), {"pony_1", "pony_2", "pony_3"});
    if (!loadScene("json/" + asset("{0}.json", file), needed)) return false;
    showScene([this](Sprite* picture, SceneObjectDataSchema& object) {
        // Moves the narrower scene to the middle of the show: (676 - 568) / 2 = 54 to the right.
        picture->setPosition(object.position() + Point{(Width - SceneFileWidth) / 2, 0});
        if (!object.hasAnimation) return;
        for (const AnimationSchema& animation : object.animations) runAnimation(picture, animation);
    });
    narrate();
    moveUpDownAnim(node("pony_1"), 20);
    moveUpDownAnim(node("pony_2"), -20);
    moveUpDownAnim(node("pony_3"), 20);
    // The ponies' scene gives time to load what the coming scenes show: their background and the
    // three things of this turn.
    textures().preload(asset("bg2.png"));
    for (std::string_view name : star().objects)
        textures().preload(asset("{0}/{1}/{2}.png", branch(), star().name, name));
    return true;
}

// Each thing comes out of the turn's star, is named below its label, and lines up in the row.
void ShapesAndColorsActivityLayer::showParade(Point from, std::string_view labelFilm, float labelTop, Rect lineUp) {
    const GridSchema grid = LayoutHelper::getLocationsInGrid(lineUp, LayoutGrid::Regular, 1, 3);
    const Point top = onStage(0.35f, labelTop);
    for (std::size_t i = 0; i < star().objects.size(); ++i) {
        const std::string_view name = star().objects[i];
        const std::string file = filled("{0}/{1}/{2}", branch(), star().name, name);
        const float start = float(i) * SecondsPerObject;
        const Sprite* label = addCaption(framesOf(filled(labelFilm, name)), 9, top, 15, start + 1, start + 4);

        Sprite* object = addPicture(contentNode, asset(file + ".png"), from, 15, name);
        object->setScale(0);
        // Half the picture's height would make it touch the label; 0.7 leaves room for the pulse
        // to 1.2. A picture 100 high under a label 20 high is centred 90 below the top, and at its
        // largest still keeps 10 clear of the label.
        const Point spotlight = top - Point{0, label->contentSize().height + 0.7f * object->contentSize().height};
        // Shapes' things shrink to their cell but are never enlarged; colours' things keep their
        // full size.
        const float fit = isColors ? 1 : std::min(1.f, Utilities::getScaleF(object->contentSize(), grid.cellSize));
        object->run(sequence(wait(start), together(moveTo(1, spotlight), scaleTo(1, 1)), repeat(3, pulse(0.5f, 1.2f)),
                             together(moveTo(1, grid.cells[i]), scaleTo(1, fit))));
        play(timeline({{start + 1, noise(clip("bell_ring"))}, {start + 2, say(clip(file))}}));
    }
    // Sneeze and splash both play at cue 0 and cannot load their own frames in time. This runs at
    // 15 s, over 2 s before the sneeze and over 4 s before the splash.
    after(float(star().objects.size()) * SecondsPerObject, [this] {
        if (isColors) preloadFilm(asset("colors/sneeze/{0}.png"), 0, 16);
        preloadFilm(asset("{0}/splash/{1}.png", branch(), "{0}"), 0, SplashFrames - 1);
    });
}

// It covers the screen however small the show is, and its many frames may be small ones.
void ShapesAndColorsActivityLayer::loadSplashAnim() {
    const std::string frames = asset("{0}/splash/{1}.png", branch(), "{0}");
    Sprite* splash = addFilm(contentNode, frames, onStage(0.5f, 0.5f), 100, "splash");
    // Dividing by scaleFactor undoes the scale of contentNode. A frame 338 wide in a show at 0.5
    // gets 676 / 338 / 0.5 = 4, and so is 676 wide on the screen. The lower bound of 1 prevents a
    // division by zero when a frame has no width.
    splash->setScale(Width / std::max(1.f, splash->contentSize().width) / scaleFactor);
    splash->run(playsAt(0, frames, SplashFrames));
    if (isColors)
        splash->setColor(colorOf(star()));
    else
        playSound(clip("shapes/transition"));
    // For a colour this is just the film, 17 frames or 2.125 s; a shape gets half a second more.
    after(isColors ? 2.125f : 2.625f, [this] {
        // The only place where the turn advances. Raised any earlier, star() would switch to the
        // next subject while this one is still being shown.
        if (++turnCount == Turns) return completeActivity();
        isColors ? loadScene1() : loadScene3();
    });
}

// Hides the caption at the end but does not remove it. The sprite is returned so that callers can
// tint it or measure its height; its film starts at the moment it is shown.
Sprite* ShapesAndColorsActivityLayer::addCaption(const std::string& frames, int frameCount, Point top, int z,
                                                 float from, float until) {
    Sprite* caption = addFilm(contentNode, frames, top - Point{0, sizeOf(filled(frames, 0)).height / 2}, z);
    caption->setVisible(false);
    caption->run(together(timeline({{from, show()}, {until, hide()}}), playsAt(from, frames, frameCount)));
    return caption;
}

const Star& ShapesAndColorsActivityLayer::star(int turnsAhead) const {
    // Wraps round the list: starting at 4, the turns take 4, 5, 0, 1, 2 and 3. The result refers
    // to a constant table and stays valid.
    const int turn = (firstStar + turnCount + turnsAhead) % Turns;
    return isColors ? colorList[turn] : shapeList[turn];
}

std::string ShapesAndColorsActivityLayer::framesOf(std::string_view filmName) const {
    // Puts "{0}" back in for the frame number, giving for example "colors/red/ani_1/{0}.png"
    // within the activity's assets. The result is a pattern for film helpers, not yet the name of
    // a picture.
    return asset("{0}/{1}/{2}/{3}.png", branch(), star().name, filmName, "{0}");
}

}  // namespace WhApp::ActivityCommon
