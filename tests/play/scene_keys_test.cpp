// A scene file may say more than its game wants. One that says everything shows what each game makes of it.
#include "controls/ui/div.h"
#include "tests/play/Player.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace fs = std::filesystem;
using namespace engine;
using play::Player;

namespace {

// One row of the table. The entries of obeyed go from the outer object inwards, and an object that
// isn't shown has no entry. So {"scale"} means that only the outer one appears, while {""} means
// that it appears and obeys none of the keys.
struct Case {
    std::string game;
    std::string path;    // a scene file of the activities, or a folder of them
    play::Texts obeyed;  // the keys of an object, its child and its grandchild, as far as they are seen
    std::string parameters = {};
    std::string tapped = {};  // a picture that leads to the scene
};

// The words of an entry must stand in the order in which obeyedKeys adds them: scale, rotation,
// anchor, flips, clicks, animations.
const Case Cases[] = {
    {"LadyBugActivityPageLayer",
     "ladybug/home_scene.json",
     {"scale rotation anchor clicks animations", "scale anchor clicks animations"},
     "scene=home_scene"},
    {"ZooActivityLayer", "zoo_activity/scene_1.json", {"scale clicks animations"}},
    {"ZooActivityLayer", "zoo_activity/scene_2.json", {"scale"}},
    {"MonkeyActivityLayer", "monkey_activity", {"scale", "scale"}},
    {"ParrotActivityLayer", "parrot_activity", {"scale"}},
    {"RocketActivityLayer", "r_rocket/rocketActivity_scene_2.json", {"scale rotation"}},
    {"SpringRideActivityLayer", "spring_ride_activity", {"scale rotation"}},
    {"ColorMixActivityLayer", "color_mix_activity", {"scale rotation"}},
    {"ChristmasActivityLayer", "christmas_activity", {"scale rotation"}},
    {"SantaChristmasActivityLayer", "santa_christmas_activity", {"scale rotation"}},
    {"AlphabetFindingActivityLayer", "alphabet_finding_activity", {"scale rotation"}, "", "menu_room1"},
    {"HalloweenMonstersActivityLayer", "halloween_monsters", {"scale rotation"}, "", "monsters/monster_1"},
    {"BeeActivityLayer", "b_bee", {"scale rotation flips animations", "scale rotation flips animations"}},
    {"ShapesAndColorsActivityLayer",
     "shapes_n_color_activity",
     {"scale rotation flips animations", "scale rotation flips"}},
    {"SeasonActivityLayer", "season_activity", {"scale animations"}},
    {"ZebraCrossingActivityLayer", "zebra_crossing", {""}},
};

// Each value differs from what obeyedKeys takes for untouched: scale 0.5 and not 1, a rotation
// that isn't 0, an anchor out of the middle. A key that is obeyed therefore shows. An empty child
// leaves an empty list of objects.
std::string thing(const std::string& name, int rotation, const std::string& child) {
    return R"({"objectId": "thing", "imgSrc": "test/)" + name + R"(.png", "x": 150, "y": 80, "scale": 0.5,
        "rotation": )" +
           std::to_string(rotation) + R"(, "anchor": "zero", "isFlippedX": true, "hasClickAction": true,
        "hasAnimation": true, "animations": [{"type": "time", "name": "emit", "attributes": {"distance": 5}}],
        "objects": [)" +
           child + "]}";
}

void addThing(play::Tablet& tablet, const fs::path& file) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    std::string scene = text.str();
    const std::string start = R"("objects": [)";
    // Only the first list in the file is used, and it must be written exactly like this, with one
    // space. In a file written otherwise the search fails, and the assertion names the file.
    const std::size_t at = scene.find(start);
    ASSERT_NE(at, scene.npos) << file;
    // Three objects in one another go in before the scene's own. The comma after them counts on at
    // least one object being there already.
    scene.insert(at + start.size(), thing("whole", -30, thing("part", 30, thing("detail", -30, ""))) + ",");
    // The tablet wants the path without the content folder: content/json/activities/a.json becomes
    // json/activities/a.json. The file on disk is only read.
    tablet.replaces(file.lexically_relative("content"), scene);
}

// An animation that is started twice is named twice: each start emits a copy.
std::string obeyedKeys(const play::Nodes& copies) {
    const auto* picture = dynamic_cast<Sprite*>(copies.front());
    // An object that can be clicked is a picture inside a div. Scale, rotation and anchor are then
    // read from the div, while the flip is read from the picture itself.
    const bool isButton = dynamic_cast<WhApp::div*>(picture->parent()) != nullptr;
    const Node* placed = isButton ? picture->parent() : picture;
    std::string keys;
    if (placed->scale() != 1) keys += " scale";
    if (placed->rotation() != 0) keys += " rotation";
    if (placed->anchor() != Point{0.5f, 0.5f}) keys += " anchor";
    if (picture->isFlippedX()) keys += " flips";
    if (isButton) keys += " clicks";
    // The first copy is the object, each further one a start of its animation. Two copies give
    // "animations" once, three give it twice.
    for (std::size_t i = 1; i < copies.size(); ++i) keys += " animations";
    // Each word brings a space in front. The first space is cut off, which an empty text hasn't
    // got.
    return keys.empty() ? "" : keys.substr(1);
}

}  // namespace

TEST(SceneKeys, EachGameObeysItsOwnAndNoOthers) {
    for (const Case& expected : Cases) {
        SCOPED_TRACE(expected.game + " " + expected.path);
        play::Tablet tablet;
        tablet.replaces("pictures/scene_keys.json", R"({"test/{0}.png": {"size": 40, "draw": "shape star red"}})");
        fs::path place = "content/json/activities/" + expected.path;
        // The scenes lie under one of two folders. The second is taken when the first hasn't got
        // the path.
        if (!fs::exists(place)) place = "content/activities/" + expected.path;
        // For a folder each file gets the object, so it doesn't matter which of the scenes the
        // game opens.
        if (fs::is_directory(place))
            for (const auto& file : fs::directory_iterator(place)) addThing(tablet, file);
        else
            addThing(tablet, place);
        tablet.play([&](Player& child) {
            child.opensGame(expected.game, expected.parameters);
            if (!expected.tapped.empty()) child.taps(child.waitsForPicture(expected.tapped));
            child.waitsForPicture("test/", 60);
            child.waits(1);
            play::Texts obeyed;
            // From the outside inwards, as in the table. What isn't seen is left out rather than
            // noted as empty, so that "not shown" and "shown without any key" stay apart.
            for (auto name : {"test/whole", "test/part", "test/detail"})
                if (const play::Nodes copies = child.seesPictures(name); !copies.empty())
                    obeyed.push_back(obeyedKeys(copies));
            EXPECT_EQ(obeyed, expected.obeyed);
        });
    }
}
