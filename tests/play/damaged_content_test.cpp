// Each game with its own description missing, empty or cut off: one line of the log names the file, and the
// child is led on to something that can be played.
#include "tests/play/Player.h"

#include "common/Navigator.h"
#include "desktop/Games.h"
#include "services/DataController.h"

#include <filesystem>
#include <fstream>
#include <random>
#include <set>
#include <span>
#include <sstream>

namespace fs = std::filesystem;
using namespace engine;
using play::Player;

namespace {

// Missing leaves the file out, Empty keeps it with no bytes, and CutOff keeps the first half of
// its text.
enum class Damage { Missing, Empty, CutOff };
// The names serve twice, in the trace of a failure and as the folder of the damaged copy, so they
// have to differ from each other.
constexpr std::pair<Damage, const char*> Damages[] = {
    {Damage::Missing, "missing"}, {Damage::Empty, "empty"}, {Damage::CutOff, "cut off"}};

// One row is one test: the game to open and what is damaged for it, given from the content folder
// on. The last two have defaults, so most rows need only a game and a path.
struct Description {
    std::string game;
    std::string path;  // a file, or a folder with all that is in it
    std::string parameters = {};
    play::Story leadsToIt = {};  // where taps alone don't reach the screen that reads it
};

// The same item is put on six times, each time after the voice has ended. Taps at random would
// hardly drag it to the face, so the screen that reads the description would not be reached.
void makesUpTheClown(Player& child) {
    Node* item = child.waitsFor("makeupItem1");
    for (int layer = 0; layer < 6; ++layer) {
        child.waitsForSilence();
        child.drags(item, child.sees("Scene2character"));
    }
}

// The activities that have a description, and the quizzes whose file has another name than they have. The other
// activities are laid out in code.
const std::vector<Description> Listed = {
    {"ActivityCommon.AlphabetShadowActivityLayer", "json/objectMeta/alphabet_object_set12.json"},
    {"ActivityCommon.QueenMakeupActivityLayer", "json/objectMeta/queen_activity.json"},
    {"ActivityCommon.RingTossActivityLayer", "json/objectMeta/ringTossActivityObjects.json"},
    {"ActivityCommon.RushLanesActivityLayer", "json/objectMeta/car_set1_x_large.json"},
    {"ActivityCommon.SpaceActivityScene", "json/activities/space_activity/space_activity_spaceship_assembly_meta.json"},
    {"ActivityCommon.TrickyMaze", "json/activities/ladybug"},
    {"ActivityStoryPageLayer", "json/activities/stories"},
    {"AeroplaneActivityLayer", "json/activities/aeroplane_activity"},
    {"AeroplaneActivityLayerV2", "json/activities/aeroplane_activity"},
    {"AlphabetActivityPageV2", "json/activities/alphabet_activity"},
    {"AlphabetActivityPageV3", "json/activities/alphabet_activity"},
    {"AlphabetFindingActivityLayer", "activities/alphabet_finding_activity"},
    {"AnimalAndFoodActivityLayer", "activities/animal_food_activity"},
    {"AnimalAndSoundActivityLayer", "activities/animal_sound_activity"},
    {"AnimalSlideActivityLayer", "activities/animal_slide"},
    {"AnimalsAndHomesActivity", "json/activities/animal_homes"},
    {"BabyAmbientMusicActivityLayer", "json/activities/BabyAmbientMusic.json"},
    {"BasketLeafMatchingGame", "json/activities/ladybug/sets/baskets.json"},
    {"BeeActivityLayer", "json/activities/b_bee"},
    {"BugLeafMatchingGame", "json/activities/ladybug/sets/bugs.json"},
    {"BurgerActivityLayer", "activities/burger_activity"},
    {"CarRacingActivityLayerV1", "json/activities/car_racing_activity_v1"},
    {"CarV2ActivityLayer", "activities/car_activity"},
    {"ChristmasActivityLayer", "activities/christmas_activity"},
    {"CoconutGame", "json/activities/ladybug"},
    {"ColorBookSelectionLayer", "json/quiz/ColorTheObjectsAlphabetsQuiz.json"},
    {"ColorMixActivityLayer", "activities/color_mix_activity"},
    {"ColoringActivityLayer", "json/activities/coloring_activity"},
    {"ColoringActivityPageV2", "json/activities/coloring_activity_v2/a.json"},
    {"ColoringSelectionActivityLayer", "json/activities/coloring_activity"},
    {"CommunityHelpActivityLayer", "activities/community_help_activity"},
    {"DinosaurActivityLayer", "activities/dinosaur_activity"},
    {"DoctorActivityLayer", "activities/doctor_activity"},
    {"FamilyTreeActivityLayer", "activities/family_tree_activity"},
    {"FishActivityLayer", "activities/fish_activity"},
    {"GingerBreadActivityLayer", "activities/gingerbread_activity"},
    {"GingerBreadActivityLayerV2", "activities/gingerbread_v2"},
    {"HalloweenMonstersActivityLayer", "activities/halloween_monsters"},
    {"HutActivityLayer", "activities/hut_activity"},
    {"JokerActivityLayer", "activities/joker_activity", "", makesUpTheClown},
    {"KangarooActivityLayerV2", "box2d/plist/kangaroo.plist"},
    {"LadyBugActivityFindLadybug", "json/activities/ladybug_v2"},
    {"LadyBugActivityMazeGame", "json/activities/ladybug_v2"},
    {"LadyBugActivityPageLayer", "json/activities/ladybug", "scene=home_scene"},
    {"LadyBugActivityPageLayerV2", "json/activities/ladybug_v2", "scene=welcome_screen"},
    {"LadyBugActivityV2EatLeaves", "json/activities/ladybug_v2"},
    {"LadyBugActivityV2LeafMatching", "json/activities/ladybug_v2"},
    {"MathPracticeActivityLayer", "activities/math_practice"},
    {"MonkeyActivityLayer", "json/activities/monkey_activity"},
    {"NoodlesActivityLayer", "json/activities/noodles_activity"},
    {"NumberSequenceActivityLayer", "activities/math_practice"},
    {"OctopusSMActivityLayer", "json/activities/octopus_activity"},
    {"OppositeWordHuntActivityLayer", "activities/opposite_word_hunt"},
    {"ParrotActivityLayer", "json/activities/parrot_activity"},
    {"PianoActivityLayerV1", "json/RealWorldScenes.json"},
    {"PizzaActivityLayer", "activities/pizza_activity"},
    {"PositionActivityLayer", "activities/position_activity"},
    {"PuzzleActivityLayer", "activities/puzzle_activity"},
    {"QueenActivityPage", "json/activities/queen_activity_v2", "name=QueenMakeUpPageLayer"},
    {"RoadAdventures", "json/activities/car_racing_physics"},
    {"RoadSafetyActivityLayer", "activities/road_safety_activity"},
    {"RocketActivityLayer", "json/activities/r_rocket"},
    {"SandCastleActivityLayer", "activities/sand_castle_activity"},
    {"SantaChristmasActivityLayer", "activities/santa_christmas_activity"},
    {"SeasonActivityLayer", "activities/season_activity"},
    {"ShapesAndColorsActivityLayer", "json/activities/shapes_n_color_activity"},
    {"SizeComparisionActivityLayer", "activities/size_comparision_activity"},
    {"SnailActivityPage", "json/activities/snail_activity"},
    {"SortByColourActivityLayer", "activities/sort_by_colour_activity"},
    {"SpringRideActivityLayer", "activities/spring_ride_activity"},
    {"TimeActivityLayer", "activities/time_activity"},
    {"TrainActivityLayer", "json/RealWorldScenes.json"},
    {"VaccumActivityPage", "json/activities/vacuume_cleaner_activity"},
    {"WhaleActivityLayer", "json/activities/whale_activity", "screenId=welcome_screen"},
    {"ZebraActivityLayer", "json/activities/zebra_crossing_v2"},
    {"ZebraCrossingActivityLayer", "activities/zebra_crossing"},
    {"ZooActivityLayer", "json/activities/zoo_activity"},
    {"ColorTheObjects", "json/quiz/ColorTheObjectsQuiz.json"},
    {"CountItem", "json/quiz/CountingItemsQuiz.json"},
    {"HiddenItems", "json/quiz/HiddenItemsQuiz.json"},
    {"JigsawPuzzle", "json/quiz/JigsawPuzzleQuiz.json"},
    {"MathsAddSubtract", "json/quiz/MathsAddSubtractQuiz.json"},
    {"MathsGreaterLess", "json/quiz/MathsGreaterLessQuiz.json"},
    {"MathsMatchCount", "json/quiz/MathsMatchCountQuiz.json"},
    {"MemoryGame", "json/quiz/MemoryGameQuiz.json"},
    {"MemoryGameV2", "json/quiz/MemoryGameQuizV2.json"},
    {"OddItems", "json/quiz/FindOddItems.json"},
    {"OddOneOut", "json/quiz/OddOneOutQuiz.json"},
    {"SameVsDifferent", "json/quiz/SameVsDifferentQuiz.json"},
    {"ScratchPad", "json/quiz/ScratchPadQuiz.json"},
    {"SpotDifferences", "json/quiz/FindDifferencesQuiz.json"},
    {"VerticalMatch", "json/quiz/VerticalMatchQuiz.json"},
    {"WhatComesNext", "json/quiz/WhatComesNextQuiz.json"},
};

// Files that a game reads only after its first one.
const std::vector<Description> Later = {
    {"ColoringActivityLayer", "json/activities/coloring_activity/color_list.json"},
    {"FishActivityLayer", "activities/fish_activity/fish_activity_scene_2.json"},
    {"RoadAdventures", "json/activities/car_racing_physics/meadow_road.plist"},
    {"SizeComparisionActivityLayer", "activities/size_comparision_activity/big_and_small.json"},
};

// These go on without their file, with colours of their own or to their next screen; all others lead home.
const std::set<std::string> PlayOn = {"ActivityCommon.AlphabetShadowActivityLayer",
                                      "ActivityCommon.SpaceActivityScene",
                                      "LadyBugActivityPageLayer",
                                      "LadyBugActivityPageLayerV2",
                                      "MathPracticeActivityLayer",
                                      "NumberSequenceActivityLayer",
                                      "PianoActivityLayerV1",
                                      "QueenActivityPage"};

std::vector<Description> descriptions() {
    // Starts from the rows with a path of their own and adds each other quiz under the usual name:
    // NumberFunQuiz gets json/quiz/NumberFunQuiz.json. A new quiz is thus tested without a new
    // row, unless its file is named differently.
    std::vector<Description> all = Listed;
    for (const std::string& game : desktop::gameNames()) {
        // CountItem, for one, reads CountingItemsQuiz.json and is listed with it. Adding it again
        // would look for a file that isn't its own and give two tests the same name.
        const bool isListed = std::ranges::find(Listed, game, &Description::game) != Listed.end();
        if (desktop::isQuiz(game) && !isListed && game != "CountTheFeaturesQuiz")  // that one is always passed over
            all.push_back({game, "json/quiz/" + game + ".json"});
    }
    return all;
}

bool liesIn(const fs::path& path, const fs::path& place) {
    // The slash at both ends compares whole names: "json/activities/ladybug_v2" doesn't lie in
    // "json/activities/ladybug", though its text begins with it. A path lies in itself, so a
    // single file can be the place as well.
    return (path.string() + "/").starts_with(place.string() + "/");
}

// Links to what is shipped, but for what lies in `damaged`: those files are the copy's own, or left out.
void copyDamaged(const fs::path& shipped, const fs::path& copy, const fs::path& damaged, Damage damage) {
    // Neither inside the damage nor on the way to it: one link stands for the file or for the
    // whole folder. The second test keeps the folders above the damage from being linked, for then
    // the damaged file would be written through the link into the shipped content.
    if (!liesIn(shipped, damaged) && !liesIn(damaged, shipped)) {
        fs::create_symlink(shipped, copy);
    } else if (fs::is_directory(shipped)) {
        // Folders above the damage and inside it are real ones, filled entry by entry. A damaged
        // folder therefore exists even when its files are missing. The parent has to be there
        // already, as only one level is made.
        fs::create_directory(copy);
        for (const fs::path& entry : fs::directory_iterator(shipped))
            copyDamaged(entry, copy / entry.filename(), damaged, damage);
    } else if (damage != Damage::Missing) {
        // The text is read from the shipped file and written to a new one. CutOff keeps size / 2
        // bytes, so 101 become 50. For Missing nothing is written at all, and the name doesn't
        // exist in the copy.
        const std::string text = files().text(shipped.string());
        std::ofstream(copy) << text.substr(0, damage == Damage::Empty ? 0 : text.size() / 2);
    }
}

void useDamagedPackage(const std::string& folder, const std::string& path, Damage damage) {
    // It has to be absolute: a link with a relative target would be looked up from the copy's
    // folder and lead nowhere.
    const fs::path shipped = fs::absolute("content");
    copyDamaged(shipped, folder, shipped / path, damage);
    files().setPackage(folder);
    // Comes after the change of package, so that what was read from the one before doesn't stand
    // in for the damaged file.
    WhApp::DataController::getInstance()->forget();
}

// The lines that name a description, without the log's details. Some games leave out the leading "json/".
play::Texts linesAbout(std::string path, const std::string& log) {
    // Makes "quiz/MemoryGameQuiz.json" of "json/quiz/MemoryGameQuiz.json", which is found in a
    // line with either form of the path.
    if (path.starts_with("json/")) path.erase(0, path.find('/') + 1);
    // Lines that begin with a tab belong to an entry above them and would count the same message
    // twice. For a folder, a line about any file in it counts.
    play::Texts found;
    std::istringstream lines(log);
    for (std::string line; std::getline(lines, line);)
        if (!line.starts_with('\t') && line.find(path) != line.npos) found.push_back(line);
    return found;
}

// Some games read their file only after a title or a menu.
void tapsAboutUntil(Player& child, const std::function<bool()>& holds) {
    // Sixty taps with half a second after each make about 30 seconds. Running out of them is no
    // failure here; the caller's expectations tell what didn't happen.
    constexpr int MostTaps = 60;
    const Size screen = stage().visibleSize();
    // Leaves out an eighth of the width on each side and the first 20 of the height, where a tap
    // could leave the game. On a screen 1024 wide, x goes from 128 to 896.
    const Rect awayFromButtons{screen.width / 8, 20, screen.width * 3 / 4, screen.height - 20};
    // Seeded from the child, so a run with the same seed makes the same choices and a failure can
    // be played again.
    std::minstd_rand chance(child.seed());
    for (int taps = 0; taps < MostTaps && !holds(); ++taps) {
        // Looked for anew before each tap, since the last one may have changed the page and taken
        // its sprites away.
        const play::Nodes things = child.seesAll([&](Node* node) {
            return dynamic_cast<Sprite*>(node) && awayFromButtons.contains(node->worldBox().center());
        });
        // The tap goes to a point, as a finger would, and so reaches whatever takes touches there.
        // When no sprite is in reach, the round only waits for one.
        if (!things.empty()) child.taps(things[chance() % things.size()]->worldBox().center());
        child.waits(0.5f);
    }
}

void expectToldAndLedOn(Player& child, const Description& description) {
    // Several damages of one file may share a start, and their lines name the same path. Only what
    // the log gains from here on is counted, or the second damage would find the line of the
    // first.
    const std::size_t earlier = child.log().size();
    const auto told = [&] { return linesAbout(description.path, child.log().substr(earlier)); };
    child.opens(desktop::uriOfGame(description.game, description.parameters));
    child.waits(0.5f);
    if (description.leadsToIt) description.leadsToIt(child);
    // Ends as soon as the file is named or the child is home. If the game does this on opening,
    // nothing is tapped.
    tapsAboutUntil(child, [&] { return !told().empty() || WhApp::Navigator::isHome(); });
    // Gives the game time to finish its way home, and a second line time to appear, which the next
    // check would refuse.
    child.waits(0.5f);
    // Exactly one: none would hide the damage, and more would mean that the game tries again or
    // goes on with what it lacks.
    EXPECT_THAT(told(), testing::SizeIs(1));
    // Works in both directions: a game in PlayOn that goes home fails just as one outside it that
    // stays. A game whose behaviour changes has to be moved in or out of that set.
    EXPECT_EQ(WhApp::Navigator::isHome(), !PlayOn.contains(description.game)) << child.page();
    // Closes what may still be open, so that the next damage starts from the same place.
    child.leaves();
}

std::string asTestName(const testing::TestParamInfo<Description>& row) {
    // GoogleTest takes only letters, digits and underscores in a name, so
    // "ActivityCommon.TrickyMaze" becomes "ActivityCommon_TrickyMaze".
    std::string name = row.param.game;
    std::ranges::replace(name, '.', '_');
    return name;
}

class DamagedDescription : public testing::TestWithParam<Description> {};

}  // namespace

TEST_P(DamagedDescription, IsToldAndTheChildGoesOn) {
    const Description& description = GetParam();
    // A mistyped path would damage nothing, for the copy would link to all the shipped files. It
    // is better to stop here than to look for the fault in the game.
    ASSERT_TRUE(fs::exists("content/" + description.path));
    // Those that go on may keep what stands in for the file until the app ends, so each damage gets its own start.
    // So it is with the files of the real world, which are read, or given up, once.
    const bool isShared = description.path.starts_with("json/RealWorld") || liesIn(description.path, "json/objectMeta");
    // The condition as a whole chooses: 1 gives three starts with one damage each, 3 gives one
    // start with all of them in turn. Both divide the three damages evenly, which subspan needs
    // below, since it must not reach past the end.
    const std::size_t perStart = isShared || PlayOn.contains(description.game) ? 1 : std::size(Damages);
    for (std::size_t first = 0; first < std::size(Damages); first += perStart) {
        play::Tablet tablet;
        tablet.play([&](Player& child) {
            child.waitsForHome();
            // Names the one path that may be absent, so that its damage isn't held against the
            // child's play while other files are still watched.
            child.allowsMissing(description.path);
            for (const auto& [damage, name] : std::span(Damages).subspan(first, perStart)) {
                SCOPED_TRACE(description.path + " is " + name);
                // Each damage gets a folder of its own under the tablet's data, because the links
                // and folders of a copy can't be made where an earlier copy already stands.
                useDamagedPackage(tablet.data() + "/" + name, description.path, damage);
                expectToldAndLedOn(child, description);
            }
        });
    }
}
INSTANTIATE_TEST_SUITE_P(Games, DamagedDescription, testing::ValuesIn(descriptions()), asTestName);
// The games of Later are also in Listed, so they need a prefix of their own; under the same one
// their test names would clash.
INSTANTIATE_TEST_SUITE_P(LaterFiles, DamagedDescription, testing::ValuesIn(Later), asTestName);

// The parts of these are cut from a drawing, as its rows tell; a file of that name in the package comes first.
TEST(DamagedParts, AreToldAndTheChildIsLedHome) {
    // The second value names the rows under pictures/ from which the parts are cut. Two of the
    // games share "assembly".
    const std::pair<Description, const char*> games[] = {
        {{"ActivityCommon.AlphabetShadowActivityLayer",
          "json/activities/alphabet_parts/alphabet_parts_alphabet_a.json"},
         "letter_pieces"},
        {{"ActivityCommon.CarPartsAssemblingActivityLayer", "json/activities/vehicle_parts/vehicle_parts_set10.json"},
         "assembly"},
        {{"ActivityCommon.CarPartsAssemblingShapesActivityLayer", "json/activities/car_shapes_colour/car_1.json"},
         "assembly"},
        {{"ActivityCommon.ShipPartsAssemblingActivityLayer", "json/activities/ship_parts/ship_parts_set9.json"},
         "ships"}};
    for (const auto& [description, rows] : games) {
        for (const auto& [damage, name] : Damages) {
            SCOPED_TRACE(description.path + " is " + name);
            play::Tablet tablet;
            // With no such file in the package there is nothing to leave out, so Missing empties
            // the rows instead and the parts can't be made. For the other two a file is put in
            // under the description's name, which comes before the rows: one empty, one broken off
            // in the middle of a text.
            if (damage == Damage::Missing)
                tablet.replaces(std::string("pictures/") + rows + ".json", "{}");
            else
                tablet.replaces(description.path, damage == Damage::Empty ? "" : R"({"partsList": [{"objectId": "wh)");
            tablet.play([&](Player& child) {
                child.waitsForHome();
                child.opens(desktop::uriOfGame(description.game));
                child.waits(1);
                // The tablet is new for each of the twelve cases, so the whole log can be searched
                // without marking where it began.
                EXPECT_THAT(linesAbout(description.path, child.log()), testing::SizeIs(1));
                EXPECT_TRUE(WhApp::Navigator::isHome());
            });
        }
    }
}
