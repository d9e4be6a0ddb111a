/*
 * Plays the lessons on sizes and on positions, which share one pattern: a question, a right thing
 * named main_character and wrong ones beside it. A table ties each question word to a test of what
 * is really on the screen, and answersAll plays a whole lesson against it. So a picture that
 * contradicts its spoken word fails, even if the game accepts the tap. The other tests cover
 * wrong, early and doubled taps, and coming back to a stored place.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char *Sizes = "SizeComparisionActivityLayer", *Positions = "PositionActivityLayer";
const std::string SizeKey = "SizeComparisionActivityLayer_CurrentRunningJson";

// The middle decides, so a thing that only overlaps the edge of the box counts as outside.
bool isInBox(Player& child, Node* thing) {
    return child.seesPicture("box_front")->containsWorldPoint(child.middleOf(thing));
}

// Whether the right one is what the question's word says, beside a wrong one.
using Truth = std::function<bool(Player&, Node* right, Node* wrong)>;
// The keys are the endings of the praise sounds, as in yes_big. Most entries compare the two
// things by world size, position or z, where a greater y is higher up and a greater z nearer the
// front. Weight is judged by width, and short by the picture's name. For same and different, the
// right thing's picture is counted on the screen: two means it has a twin, one means it has none.
const std::map<std::string, Truth> Truths{
    {"big", [](Player&, Node* a, Node* b) { return a->worldBox().width > b->worldBox().width; }},
    {"small", [](Player&, Node* a, Node* b) { return a->worldBox().width < b->worldBox().width; }},
    {"tall", [](Player&, Node* a, Node* b) { return a->worldBox().height > b->worldBox().height; }},
    {"long", [](Player&, Node* a, Node* b) { return a->worldBox().width > b->worldBox().width; }},
    {"short", [](Player& child, Node* a, Node*) { return child.shows(a, "short"); }},
    {"different", [](Player& child, Node* a, Node*) { return child.seesPictures(child.pictureOf(a)).size() == 1; }},
    {"same", [](Player& child, Node* a, Node*) { return child.seesPictures(child.pictureOf(a)).size() == 2; }},
    {"above", [](Player&, Node* a, Node* b) { return a->position().y > b->position().y; }},
    {"below", [](Player&, Node* a, Node* b) { return a->position().y < b->position().y; }},
    {"under", [](Player&, Node* a, Node* b) { return a->position().y < b->position().y; }},
    {"on", [](Player&, Node* a, Node* b) { return a->position().y > b->position().y; }},
    {"inside", [](Player& child, Node* a, Node*) { return isInBox(child, a); }},
    {"outside", [](Player& child, Node* a, Node*) { return !isInBox(child, a); }},
    {"heavy", [](Player&, Node* a, Node* b) { return a->worldBox().width > b->worldBox().width; }},
    {"light", [](Player&, Node* a, Node* b) { return a->worldBox().width < b->worldBox().width; }},
    // Walkers and trains head left.
    {"before", [](Player&, Node* a, Node* b) { return a->position().x < b->position().x; }},
    {"after", [](Player&, Node* a, Node* b) { return a->position().x > b->position().x; }},
    {"behind", [](Player&, Node* a, Node* b) { return a->z() < b->z(); }},
    {"front", [](Player&, Node* a, Node* b) { return a->z() > b->z(); }},
    {"left", [](Player&, Node* a, Node* b) { return a->position().x < b->position().x; }},
    {"right", [](Player&, Node* a, Node* b) { return a->position().x > b->position().x; }},
};

// Answers 28 questions rightly, then replays and expects the opening words again. The opening must
// be what is said when the game opens, since it is checked at once, without waiting.
void answersAll(Player& child, const char* game, const std::string& opening) {
    child.opensGame(game);
    EXPECT_TRUE(child.said(opening)) << child.words();
    for (int scene = 0; scene < 28; ++scene) {
        Node* right = child.waitsFor("main_character");
        // The tap comes after the pause and the silence, because a tap during the question is
        // ignored, as NothingCutsOffTheQuestionOrThePraise shows.
        child.waits(2.6f);
        child.waitsForSilence();
        child.takesPicture("a question");
        child.taps(right);
        child.waitsForWords("Yes");
        // The loop runs through all the words rather than stopping at the first match. Zero means
        // a praise that the table does not know, two or more that the praise is ambiguous; both
        // fail.
        int checked = 0;
        for (const auto& [word, holds] : Truths) {
            if (!child.heard("yes_" + word)) continue;
            ++checked;
            EXPECT_TRUE(holds(child, right, child.sees("extra_character0"))) << word << " in scene " << scene;
        }
        EXPECT_EQ(checked, 1) << "scene " << scene;
        child.waits(1.6f);
    }
    child.waitsFor("replayButton");
    EXPECT_EQ(child.cutOff(), play::Texts{});
    EXPECT_EQ(child.reported("GameComplete"), 1);
    child.taps("replayButton");
    child.waitsForWords(opening);
    child.leaves();
}

}  // namespace

TEST(SizeLesson, EveryQuestionHasItsTrueAnswer) {
    play::play([](Player& child) { answersAll(child, Sizes, "This bear is big"); });
}

TEST(SizeLesson, AWrongOneOnlyClicksAndTheRightOneCountsOnce) {
    play::play([](Player& child) {
        child.opensGame(Sizes);
        child.taps(child.waitsFor("extra_character0"));
        child.waits(4);
        EXPECT_TRUE(child.heard("select_sound"));
        // The second tap falls into the praise. If it counted as well, a scene would be skipped
        // and the small teddy would not be asked for next.
        child.taps("main_character");
        child.taps("main_character");
        child.waits(8);
        EXPECT_TRUE(child.said("Tap the small teddy"));
        EXPECT_TRUE(child.seesPicture("teddy"));
    });
}

TEST(SizeLesson, AChildWhoComesBackSkipsTheIntroductionUnlessItsFileIsGone) {
    // The first two files exist, so the lesson opens with their own pictures. The third is the one
    // that is gone, so the introduction's start_screen is expected.
    const std::pair<std::string, std::string> places[] = {
        {"big_and_small", "elephant"}, {"long_and_short", "long_train"}, {"wide_and_narrow", "start_screen"}};
    play::play([&](Player& child) {
        child.waitsForHome();
        for (const auto& [file, picture] : places) {
            child.stores(SizeKey, "activities/size_comparision_activity/" + file + ".json");
            child.opensGame(Sizes);
            EXPECT_TRUE(child.seesPicture(picture)) << file;
            child.leaves();
        }
    });
}

TEST(PositionLesson, EveryQuestionHasItsTrueAnswer) {
    play::play([](Player& child) { answersAll(child, Positions, "The sun is above"); });
}

TEST(PositionLesson, NothingCutsOffTheQuestionOrThePraise) {
    play::play([](Player& child) {
        child.opensGame(Positions);
        // Too early: the question is still being spoken, so even the right thing must stay silent
        // and must not lead on.
        child.taps(child.waitsFor("main_character"));
        EXPECT_FALSE(child.heard("select_sound"));
        child.waits(2.5f);
        child.taps("extra_character0");
        EXPECT_TRUE(child.heard("select_sound"));
        child.taps("main_character");
        // The right answer has just been given, so a wrong tap during the praise must make no
        // sound that would cut it off.
        child.taps("extra_character0");
        EXPECT_FALSE(child.heard("select_sound"));
        child.waitsForPicture("bee");
        EXPECT_EQ(child.stored("PositionActivityLayer_CurrentRunningJson"),
                  "activities/position_activity/above_below.json");
    });
}
