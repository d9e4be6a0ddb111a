// Scene files: where their objects stand, what their animations do, and how they answer taps.
#include "activities/framework/BaseActivityLayer.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "tests/activities/ActivityTest.h"

using namespace WhApp;
using testing::HasSubstr;

namespace {

// Makes `sceneData` reachable, so that a test can load a scene file into the layer and render it
// step by step.
struct SceneLayer : BaseActivityLayer {
    using BaseActivityLayer::sceneData;
};

struct SceneFiles : ActivityTest {
    SceneLayer* layer = nullptr;

    // Writes the objects into a scene file, loads it into a new layer and renders that. `more`
    // stands before the objects in the file, so it has to end with a comma. The layer goes on the
    // stage before anything is rendered. A failed assertion here ends only this method, not the
    // test that called it.
    void show(const std::string& objects, const std::string& more = "") {
        ship("scene.json", "{" + more + R"("objects": [)" + objects + "]}");
        layer = onStage(make<SceneLayer>());
        layer->sceneData = layer->loadSceneJson("scene.json");
        ASSERT_TRUE(layer->sceneData) << objects;
        layer->renderSceneData();
    }
    // A box at 100, 50 of its parent.
    static std::string box(const std::string& id, const std::string& more = "") {
        // `more` is given without a leading comma, which is added only when there is something to
        // separate.
        return R"({"objectId": ")" + id + R"(", "imgSrc": "box.png", "x": 100, "y": 50)" + (more.empty() ? "" : ",") +
               more + "}";
    }
    static std::string animation(const std::string& type, const std::string& name, const std::string& attributes,
                                 const std::string& id = "") {
        return R"({"type": ")" + type + R"(", "name": ")" + name + R"(", "animId": ")" + id + R"(", "attributes": {)" +
               attributes + "}}";
    }
    static std::string animated(const std::string& animations) {
        // Both keys belong together: `animations` without `hasAnimation` are reported in the log.
        return R"("hasAnimation": true, "animations": [)" + animations + "]";
    }
    static void tapAndWait(std::string_view selector) {
        stage().play(0.1f);
        tap(find(selector));
        // Gives whatever the tap set off half a second to run before the test looks.
        stage().play(0.5f);
    }
};

}  // namespace

TEST_F(SceneFiles, ObjectsStandByTheirAnchors) {
    const struct {
        std::string name;
        // The file says 100 and the screen adds 50, so a box of 40 by 20 is centred on (150, 50).
        // "bottomLeft" moves the position by half the size to (130, 40), which leaves the picture
        // in place. "middleBottom" and "one" change the anchor alone and keep (150, 50).
        Point anchor, position;
    } cases[] = {{"", {0.5f, 0.5f}, {150, 50}},          {"bottomLeft", {0, 0}, {130, 40}},
                 {"topRight", {1, 1}, {170, 60}},        {"middleTop", {0.5f, 1}, {150, 60}},
                 {"middleBottom", {0.5f, 0}, {150, 50}}, {"one", {1, 1}, {150, 50}}};
    for (const auto& expected : cases) {
        show(box("a",
                 R"("width": 40, "height": 20, "zIndex": 2.9, "rotation": -30, "anchor": ")" + expected.name + '"'));
        EXPECT_EQ(find("a")->anchor(), expected.anchor) << expected.name;
        EXPECT_EQ(find("a")->position(), expected.position) << expected.name;
        // A fraction in `zIndex` is cut off, so 2.9 gives 2. The rotation of -30 in the file does
        // not turn the node.
        EXPECT_EQ(find("a")->z(), 2);
        EXPECT_EQ(find("a")->rotation(), 0);
        // The data kept with a node still has the position from the file, without the shift.
        EXPECT_EQ(BaseActivityLayer::getObjectData(find("a"))->position(), Point(100, 50));
    }
}

TEST_F(SceneFiles, AGroupHoldsTwoLevelsAndShowsNoPictureOfItsOwn) {
    const auto holding = [](const std::string& child) { return R"("objects": [)" + child + "]"; };
    // Four levels are written, but below the group only the child and the grandchild are built;
    // "deeper" is dropped.
    show(box("group", holding(box("child", holding(box("grandchild", holding(box("deeper"))))))));
    EXPECT_FALSE(dynamic_cast<Sprite*>(find("group")));
    // The group is no sprite, yet it takes its size from the picture it names.
    EXPECT_EQ(find("group")->contentSize(), Size(40, 20));
    // The shift for the wide screen applies to the outermost objects only; inside a group the
    // file's numbers stand as they are.
    EXPECT_EQ(find("child")->position(), Point(100, 50));
    EXPECT_EQ(find("grandchild")->parent(), find("child"));
    EXPECT_FALSE(find("deeper"));
}

TEST_F(SceneFiles, EachAnimationDoesWhatItsNameSays) {
    using Measure = float (*)(Node*);
    const Measure x = [](Node*node) { return node->position().x; }, y = [](Node*node) { return node->position().y; },
                  turn = [](Node*node) { return node->rotation(); }, size = [](Node*node) { return node->scale(); },
                  opacity = [](Node*node) { return float(node->opacity()); },
                  z = [](Node*node) { return float(node->z()); };
    const struct {
        std::string name, attributes;
        Measure measure;
        // The map keeps the times in ascending order, which the loop below needs, as it can only
        // play forward.
        std::map<float, float> atSeconds;
    } cases[] = {
        {"wiggling", R"("duration": 2)", turn, {{1, -10}, {3, 10}, {5, 0}}},
        {"toandfro", R"("duration": 2, "nRepeate": 2)", turn, {{1, -10}, {3, -10}, {5, 0}}},
        {"nodding", "", turn, {{1, -5}, {3, 5}, {5, -5}}},
        {"rotate", R"("angle": 90, "repeatForever": true, "duration": 1)", turn, {{0.5f, 90}, {3, 180}}},
        {"pulsating", R"("repeatForever": true)", opacity, {{1, 230}, {2, 255}, {3, 230}}},
        {"pulsating", "", opacity, {{1, 255}}},
        {"poping", R"("duration": 2, "scaleF": 2)", size, {{1, 2}, {3, 1}}},
        {"scaleto", R"("scale": 3)", size, {{1, 3}}},
        {"hint", R"("duration": 1, "nRepeate": 2)", size, {{0.8f, 1.1f}, {1.8f, 1.1f}, {2.8f, 1}}},
        {"hint", R"("duration": 1, "nRepeate": 2)", opacity, {{2.2f, 255}, {2.4f, 0}}},
        {"fadeto", R"("duration": 1, "opacity": 50, "repeatForever": true)", opacity, {{1, 50}, {2, 150}}},
        {"bounce", R"("duration": 2, "distance": 30.7)", y, {{1, 80}, {3, 50}}},
        {"pulsating_v2", R"("duration": 2, "distance": 30)", y, {{1, 80}, {3, 80}}},
        {"moveto", R"("duration": 1, "direction": "-x", "distance": 20)", x, {{2, 130}}},
        {"moveto", R"("duration": 1, "distance": 20)", x, {{2, 150}}},
        {"moveto", R"("direction": "xy", "nRepeate": 2, "points": [{"x": 1}, {"x": 20}])", x, {{1, 70}}},
        {"moveto", R"("direction": "xy", "points": [{"x": 1}])", x, {{1, 150}}},
        {"movetovec", R"("duration": 1, "x": 200, "hasXfactor": true, "repeatForever": true)", x, {{1, 250}, {2, 150}}},
        {"wonder", R"("duration": 2, "points": [{"x": 200}, {"x": 10}])", x, {{1, 250}, {3, 60}}},
        {"wonder", "", x, {{1, 150}}},
        {"jumpto", R"("duration": 2, "x": 10, "y": 50)", y, {{1, 150}, {3, 50}}},
        {"cloud_move_animation", R"("duration": 1, "distance": 5)", x, {{1, 198}, {2, 202}}},
        {"cloud_endless_animation", R"("speed": 170)", x, {{0.5f, 65}, {2, 518}}},
        {"cloud_endless_animation", "", x, {{1, 150}}},
        {"zindex", R"("zIndex": 7)", z, {{1, 7}}},
        {"frame", "", x, {{1, 150}}},
    };
    for (const auto& expected : cases) {
        // Each case gets a scene of its own, so no animation runs into the next one, and the clock
        // starts again at 0.
        show(box("a", animated(animation("time", expected.name,
                                         R"("delay": 0)" + std::string(expected.attributes.empty() ? "" : ",") +
                                             expected.attributes))));
        float now = 0;
        for (const auto& [seconds, value] : expected.atSeconds) {
            // Plays only the time since the last look: for looks at 1, 3 and 5 seconds it plays 1,
            // 2 and 2. `std::exchange` stores the new time and gives back the old one.
            stage().play(seconds - std::exchange(now, seconds));
            // An animation starts a step after it was asked for.
            EXPECT_NEAR(expected.measure(find("a")), value, 0.01f + std::abs(value) * 0.05f + (value == 0 ? 0.2f : 0))
                << expected.name << " at " << seconds;
        }
    }
}

TEST_F(SceneFiles, FramesRunTheirNumberOfTimesWithTheirSound) {
    show(box("a", animated(animation(
                      "time", "frame",
                      R"("frames": ["1.png", "2.png"], "frameDelay": 0.5, "nRepeate": 2, "sfxId": "flap")"))));
    // Two pictures shown twice make four changes, and then the last picture stays.
    for (const char* picture : {"1.png", "2.png", "1.png", "2.png", "2.png", "2.png"}) {
        // A little more than `frameDelay`, so that each look falls just after a change: at 0.52,
        // 1.04, 1.56 and 2.08 seconds.
        stage().play(0.52f);
        EXPECT_TRUE(shows("a", picture)) << picture;
    }
    // The sound belongs to a run through the frames and not to a picture: two runs, two sounds.
    EXPECT_EQ(audio().takeHistory().size(), 2u);
}

TEST_F(SceneFiles, ThingsInGroupsAndButtonsAreHitAndLandWhereTheyAreSeen) {
    const std::string bounces = animated(animation("click", "bounce", R"("duration": 1, "distance": 20)"));
    show(box("group", R"("scale": 2, "objects": [)" + box("child", bounces) + "]") + "," +
         box("button", R"("hasClickAction": true,)" + animated(animation("time", "bounce", R"("duration": 1)"))));
    const Point home = find("child")->worldPosition();
    stage().play(0.1f);
    // These are the child's numbers within its group, but on the screen it stands elsewhere. A hit
    // test that forgot the parent would take this tap for the child.
    tap({100, 50});
    stage().play(0.5f);
    EXPECT_EQ(find("child")->worldPosition(), home);
    tapAndWait("child");
    // The child bounces by 20 in a group drawn at double size, which makes up to 40 on the screen.
    // More than 20 shows that the scale counts.
    EXPECT_GT(find("child")->worldPosition().y, home.y + 20);
    stage().play(1);
    EXPECT_EQ(find("child")->worldPosition(), home);
    EXPECT_EQ(find("button")->worldPosition(), Point(150, 50));
}

TEST_F(SceneFiles, TapsAreCountedAndSetOffOtherObjects) {
    const auto moves = [](const char* way) { return R"("distance": 10, "direction": ")" + std::string(way) + '"'; };
    const std::string after = R"(, "afterAnimations": [)" + animation("time", "zindex", R"("zIndex": 5)") + "]";
    // A tap on the switch looks for "nobody", who does not exist, and must still reach the lamp.
    // Of the lamp's two animations only "right" is named, so its height stays at 50.
    show(box("switch", R"("dClickIds": ["nobody", "lamp"], "dClickAnim": ["right"],)" +
                           animated(animation("click", "poping", R"("nRepeate": 2)" + after))) +
         "," +
         box("lamp", animated(animation("dClick", "moveto", moves("x") + after, "right") + "," +
                              animation("dClick", "moveto", moves("y"), "up"))));
    // `nRepeate` is 2, so two taps count. The first moves the lamp from 150 to 160; the second
    // moves it to 170 and sets off the animations that come after, which bring both things to z 5.
    // The third changes nothing.
    const std::pair<float, int> afterEachTap[] = {{160, 0}, {170, 5}, {170, 5}};
    for (const auto& [x, z] : afterEachTap) {
        tapAndWait("switch");
        EXPECT_EQ(find("lamp")->position(), Point(x, 50));
        EXPECT_EQ(find("lamp")->z(), z);
        EXPECT_EQ(find("switch")->z(), z);
    }
    // Counting the taps must not use up the number that came from the file: loaded again, it is
    // still 2.
    EXPECT_EQ(layer->loadSceneJson("scene.json")->find("switch")->animations[0].attributes->nRepeate, 2);
}

TEST_F(SceneFiles, EmittedCopiesGoOnceTheyHaveLeftTheScreen) {
    show(box("a", animated(animation("click", "emit", R"("duration": 1, "distance": 400)"))));
    const auto before = layer->childCount();
    tapAndWait("a");
    // The copy is a child of the layer, beside the thing it was made from. That one stays, so the
    // count later returns to `before` and not below it.
    EXPECT_EQ(layer->childCount(), before + 1);
    stage().play(2);
    EXPECT_EQ(layer->childCount(), before);
}

TEST_F(SceneFiles, AThingChangesItsParentInPlaceUnlessItHasGone) {
    const std::string joins = animated(animation("time", "readd", R"("parentId": "basket")"));
    // The basket is told to join itself, which must leave it where it is. "eaten" is removed
    // before its animation has run, which must do no harm.
    show(box("basket", joins) + "," + box("apple", joins) + "," + box("eaten", joins));
    find("eaten")->remove();
    stage().play(1);
    EXPECT_EQ(find("apple")->parent(), find("basket"));
    // The new parent has its own origin, so the apple's position is converted to keep it in place
    // on the screen.
    EXPECT_EQ(find("apple")->worldPosition(), Point(150, 50));
    EXPECT_EQ(find("basket")->parent(), layer);
    EXPECT_FALSE(find("eaten"));
}

TEST_F(SceneFiles, NarrationKeepsItsTimesAndPlaysEachClipOnce) {
    show(
        "",
        R"("narationAudios": [{"audioId": "a"}, {"audioId": "b", "startTime": 2}, {"audioId": "b", "startTime": 4}],)");
    layer->scheduleNarationAudios(layer->sceneData->narationAudios);
    // Clip "a" plays at once. "b" is listed for 2 and for 4 seconds and plays only at the later
    // time, so the looks after about 1 and 4 seconds find one clip each. Taking the history
    // empties it.
    for (std::size_t clips : {1, 0, 0, 1, 0}) {
        stage().play(1.01f);
        EXPECT_EQ(audio().takeHistory().size(), clips);
    }
}

TEST_F(SceneFiles, AGroupLeadsOnOnceHoweverOftenItIsTapped) {
    // Static, because the function registered below captures nothing and may stay registered after
    // the test. It is set to 0 apart from its declaration, so that a repeated run starts afresh.
    static int pages;
    pages = 0;
    // Counts the request and answers null, so the stage has no page to change to.
    BigFactory::getInstance()->registerwithFactory("Beyond", [](auto&, auto&) -> Node* { return ++pages, nullptr; });
    show(box(
        "door",
        R"("hasClickAction": true, "clickAction": {"clickUri": "appprotocol://page?id=Beyond", "transitionDelay": 3},
                        "objects": [{}])"));
    // The four rounds wait 0.6 seconds each, 2.4 together, which is less than the delay of 3. The
    // door is therefore tapped again while its first tap is still pending.
    for (int i = 0; i < 4; ++i) tapAndWait("door");
    EXPECT_EQ(pages, 0);
    // Long enough for the delays of all four taps to pass, had each of them started its own.
    stage().play(5);
    EXPECT_EQ(pages, 1);
}

TEST_F(SceneFiles, BadContentIsNamedOnceAndTheRestIsShown) {
    // "Bounce" with a capital is not the animation "bounce", and "forgetful" has animations but no
    // `hasAnimation`.
    show(R"({"objectId": "lost", "imgSrc": "lost.png"},)" + box("odd", animated(animation("time", "Bounce", ""))) +
         "," + box("forgetful", R"("animations": [])"));
    ship("broken.json", "{");
    EXPECT_FALSE(layer->loadSceneJson("broken.json"));
    EXPECT_TRUE(layer->loadSetJson("no_set.json").empty());
    stage().play(1);
    // An object whose picture cannot be found still gets a node, and a fault in an animation does
    // not cost the object its place.
    EXPECT_TRUE(find("lost") && find("odd") && find("forgetful"));
    const std::string log = takeLog();
    for (const char* line : {"no scene animation \"Bounce\"", "without \"hasAnimation\"", "scene file broken.json",
                             "set file no_set.json"})
        EXPECT_EQ(timesIn(log, line), 1) << line;
}
