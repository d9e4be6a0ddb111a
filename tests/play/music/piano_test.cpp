/*
 * Plays the piano, drums and xylophone as a child would and checks what sounds, what is drawn and
 * what is reported. Each test opens a screen through a Player, touches it and waits; the helpers
 * turn key numbers into points and search the reports gathered so far. The count of sounds begins
 * anew with a touch but runs on through a wait, and the tests lean on both. The rhyme tests share
 * a helper that reads playing times from the scene store, so a rhyme must be playing when it is
 * called.
 */
#include "desktop/Hearing.h"
#include "realworld/RealWorldSceneStore.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

const std::string Notes[] = {"do", "re", "mi", "fa", "sol", "la", "ti", "doo"};
// The tests can't tell which rhyme will come, so they ask for the folder and not for a file.
constexpr const char* Rhymes = "piano_activity_v2/rhymes/";

// The navSrc given here comes back as the navigationSource "home" in the reports, which the test
// of switching instruments checks.
void opensPiano(Player& child, const std::string& instrument = "piano") {
    child.opensGame("PianoActivityLayerV1", "params={instrumentType=" + instrument + ",navSrc=home}");
}

// A button answers once it has sprung back.
void presses(Player& child, std::string_view button) {
    child.taps(button);
    child.waits(0.3f);
}

// Keys count from 1 and Notes from 0: key 1 sounds "do" and key 8 sounds "doo".
Point key(Player& child, int number) {
    return child.middleOf(child.sees("key_" + std::to_string(number)));
}

// The value in the last report that has this parameter.
std::string lastReported(const Player& child, const std::string& parameter) {
    // The search runs on after a match, so a later report overwrites an earlier one. The text
    // stays empty if no report has the parameter, and std::stoi would throw on that.
    std::string value;
    for (const play::Report& report : child.reports())
        if (report.parameters.contains(parameter)) value = report.parameters.at(parameter);
    return value;
}

int reportedContext(const Player& child, const std::string& context) {
    return int(std::ranges::count_if(child.reports(), [&](const play::Report& report) {
        return report.parameters.contains("context") && report.parameters.at("context") == context;
    }));
}

// The sound is the start of a file name: "piano_4_" with the first note must give a path ending in
// "piano_4_do.mp3". The instrument must already show its keys. A failed ASSERT ends this helper
// but not the test that called it.
void playsScaleAndChord(Player& child, const std::string& sound) {
    const std::size_t nodes = child.nodeCount();
    // One stroke from the first key to the last crosses the six between them, so eight notes must
    // sound in order.
    child.strokes({key(child, 1), key(child, 8)});
    // This must be an ASSERT, because the loop below indexes the sounds and would read past the
    // end if there were fewer.
    ASSERT_EQ(child.sounds().size(), std::size(Notes));
    for (std::size_t i = 0; i < std::size(Notes); ++i)
        EXPECT_THAT(child.sounds()[i], testing::EndsWith(sound + Notes[i] + ".mp3"));

    // The notes of the slide have to be gone before the chord's are counted. Three keys send up
    // two each, which makes the six expected below.
    child.waits(1);
    child.tapsTogether({key(child, 1), key(child, 3), key(child, 5)});
    EXPECT_EQ(child.sounds().size(), 3u);
    EXPECT_TRUE(child.heardId(sound + "sol"));
    EXPECT_EQ(child.seesPictures("music_notes/").size(), 6u);
    child.putsDown(key(child, 3));
    EXPECT_TRUE(child.seesPicture("keys/mi2.png")) << "a key that is held looks pressed";
    child.takesPicture("a key is held");
    child.lifts();
    child.waits(1);
    EXPECT_EQ(child.nodeCount(), nodes) << "the notes that have risen are gone";
}

// Finds the rhyme that is playing by the end of its path, then waits for its customKey2 in seconds
// and one more: "40" would wait 41. The wait counts from the call and not from the start of the
// rhyme, so call it soon after the rhyme begins.
void waitsForGap(Player& child) {
    const std::string playing = audio().music();
    for (int number = 152; number <= 160; ++number) {
        const auto* rhyme =
            WhApp::RealWorldSceneStore::getInstance()->getScene("RealWorldScene_" + std::to_string(number));
        if (playing.ends_with(rhyme->bgMusicSrc)) return child.waits(std::stof(rhyme->customKey2) + 1);
    }
    child.fails("no rhyme plays");
}

}  // namespace

TEST(Piano, ASlidePlaysTheScaleAndThreeFingersAChord) {
    play::playOnBothFrames([](Player& child) {
        opensPiano(child);
        playsScaleAndChord(child, "piano_4_");
        presses(child, "xylo_button");
        // Without this wait the key positions might still be taken from the piano.
        child.waitsForPicture("xylo/keys");
        playsScaleAndChord(child, "xylophone_");
    });
}

TEST(Piano, EachAnimalAnswers) {
    play::play([](Player& child) {
        opensPiano(child, "trombone");  // what it doesn't know is the piano
        for (const std::string animal : {"tiger", "horse", "elephant", "goat", "hen", "cat", "dog"}) {
            presses(child, animal);
            EXPECT_TRUE(child.heardId("sound_" + animal + "_v2"));
            // Reports pile up over the whole visit, but each animal has its own context, so one
            // press gives exactly one.
            EXPECT_EQ(reportedContext(child, animal + "_button_clicked"), 1);
        }
    });
}

TEST(Piano, DrumsAndCymbalsSoundAndComeToRestAfterARoll) {
    play::play([](Player& child) {
        opensPiano(child, "drums");
        for (const std::string pad : {"drum_sound_1", "drum_sound_2", "drum_sound_3", "drum_sound_4", "drum_sound_5",
                                      "disk_sound_1", "disk_sound_2"}) {
            const Point middle = child.middleOf(child.sees(pad));
            child.putsDown(middle, 0);
            // Short enough to catch the pad while its frames still run; after the 0.6 seconds
            // below they must be gone.
            child.waits(0.05f);
            EXPECT_EQ(child.sounds().size(), 1u);
            EXPECT_TRUE(child.heardId(pad));
            EXPECT_TRUE(child.seesPicture("drum_frames/"));
            // Compares two truths: a drum must send up notes and a disk must not.
            EXPECT_EQ(child.seesPicture("music_notes/") != nullptr, pad.starts_with("drum"));
            if (pad == "drum_sound_1") child.takesPicture("a beat");
            // The second finger lands on the same pad before the first is lifted, which makes the
            // roll.
            child.putsDown(middle, 1);
            child.lifts(0);
            child.lifts(1);
            child.waits(0.6f);
            EXPECT_FALSE(child.seesPicture("drum_frames/"));
        }
    });
}

TEST(Piano, ASlideStrikesOnlyTheFirstDrumAndTwoFingersStrikeTwo) {
    play::playOnBothFrames([](Player& child) {
        opensPiano(child, "drums");
        auto pad = [&](const char* name) { return child.middleOf(child.sees(name)); };
        // The finger passes over three more drums after drum 3. Unlike the keys, they must stay
        // silent.
        child.strokes({pad("drum_sound_3"), pad("drum_sound_1"), pad("drum_sound_5"), pad("drum_sound_4")});
        using testing::EndsWith;
        EXPECT_THAT(child.sounds(), testing::ElementsAre(EndsWith("drum_3.mp3")));
        child.tapsTogether({pad("drum_sound_2"), pad("disk_sound_2")});
        EXPECT_THAT(child.sounds(), testing::ElementsAre(EndsWith("drum_2.mp3"), EndsWith("disk_2.mp3")));
    });
}

TEST(Piano, SwitchingInstrumentsDoesNotLengthenTheWayBack) {
    play::play([](Player& child) {
        opensPiano(child);
        EXPECT_TRUE(child.said("play the piano")) << child.words();
        EXPECT_EQ(lastReported(child, "navigationSource"), "home");
        for (const std::string type : {"xylo", "drums", "drums"}) {
            presses(child, type + "_button");
            EXPECT_TRUE(child.seesPicture(type + "/bottom.png"));
            EXPECT_TRUE(child.said("play the " + type)) << child.words();
            EXPECT_EQ(lastReported(child, "navigationSource"), type + "_button");
            child.waits(0.5f);
        }
        // Drums are chosen twice in a row and both presses count, whereas the piano is left just
        // once.
        EXPECT_EQ(reportedContext(child, "drum_button_clicked"), 2);
        EXPECT_EQ(reportedContext(child, "piano_activity_exit"), 1);
        child.leaves();
    });
}

TEST(Piano, RhymesPauseAndGoOnAndOnlyTheirPlayingTimeIsReported) {
    play::play([](Player& child) {
        opensPiano(child);
        // No rhyme has been chosen yet, so play has nothing to go on with.
        presses(child, "play_button");
        EXPECT_FALSE(child.isPlaying(Rhymes));
        presses(child, "rhyme_button");
        EXPECT_TRUE(child.isPlaying(Rhymes));
        child.waits(5);
        presses(child, "pause_button");
        // Coming back from the background must not wake a rhyme that the child has paused.
        child.goesToBackground();
        child.waits(60);
        EXPECT_FALSE(child.isPlaying(Rhymes));
        presses(child, "play_button");
        EXPECT_TRUE(child.isPlaying(Rhymes));
        child.waits(5);
        child.leaves();
        // In milliseconds: two stretches of 5 seconds and the 0.3 after the rhyme and play buttons
        // make about 10600. The paused minute would push it far out of range.
        EXPECT_NEAR(std::stoi(lastReported(child, "accumulatedRhymePlayTime")), 10500, 500);
        // Here the pause does count: 5 + 60 + 5 seconds and four presses of 0.3 make about 71200.
        EXPECT_NEAR(std::stoi(lastReported(child, "pianoPlayTotalTime")), 72000, 2000);
    });
}

TEST(Piano, OneRhymeFollowsAnotherUnlessItIsPausedBetweenThem) {
    play::play([](Player& child) {
        opensPiano(child);
        presses(child, "rhyme_button");
        const float start = child.seconds();
        waitsForGap(child);
        const double silence = 4;  // at the end of each
        // The wait should end in the silence after the song. If it took 41 seconds, the file must
        // last between 43 and 47.
        EXPECT_NEAR(desktop::secondsOfSound(audio().music()) - silence, child.seconds() - start, 2);
        // Still the first rhyme alone; two seconds later the next has begun by itself and the
        // count is 2.
        EXPECT_EQ(child.sounds().size(), 1u);
        child.waits(2);
        EXPECT_EQ(child.sounds().size(), 2u);

        waitsForGap(child);
        presses(child, "play_button");
        presses(child, "pause_button");
        // Longer than the 2 seconds after which a rhyme followed above, so silence now means that
        // the pause held.
        child.waits(5);
        EXPECT_FALSE(child.isPlaying(Rhymes));
    });
}

TEST(Piano, ARhymeAskedForDuringAnotherIsPlayedWhole) {
    play::play([](Player& child) {
        opensPiano(child);
        presses(child, "rhyme_button");
        child.waits(15);
        presses(child, "rhyme_button");
        waitsForGap(child);
        // The wait is measured by the second rhyme. If the end of the first one's time still
        // brought on a successor, there would be two sounds.
        EXPECT_EQ(child.sounds().size(), 1u);
    });
}

TEST(Piano, WithoutItsRhymesItStillPlays) {
    play::Tablet tablet;
    // An empty object leaves the store without rhymes. Their buttons must then do no harm, and the
    // keys must sound as before.
    tablet.replaces("json/RealWorldScenes.json", "{}");
    tablet.play([](Player& child) {
        opensPiano(child);
        for (const char* button : {"rhyme_button", "pause_button", "play_button"}) presses(child, button);
        EXPECT_THAT(child.log(), testing::HasSubstr("lacks the rhyme"));
        EXPECT_FALSE(child.isPlaying(Rhymes));
        child.taps(key(child, 1));
        EXPECT_TRUE(child.heardId("piano_4_do"));
        child.leaves();
    });
}

TEST(Piano, MusicThatAParentSwitchedOffStaysOff) {
    play::play([](Player& child) {
        opensPiano(child);
        // Stored when the piano is already open, so the setting must also hold for a screen that
        // didn't start with it.
        child.stores("music_enabled", "false");
        for (const char* button : {"rhyme_button", "pause_button", "play_button"}) {
            presses(child, button);
            EXPECT_FALSE(child.isPlaying(Rhymes)) << button;
        }
    });
}

TEST(Xylophone, GreetsAndPlaysWhateverInstrumentThePageNames) {
    play::play([](Player& child) {
        child.opensGame("XylophoneActivityLayer", "params={instrumentType=drums}");
        EXPECT_TRUE(child.said("xylophone")) << child.words();
        EXPECT_FALSE(child.sees("rhyme_button"));
        playsScaleAndChord(child, "xylophone_");
        child.leaves();
        // The reports keep the name that the page gave, although the keys sound as a xylophone.
        EXPECT_EQ(reportedContext(child, "drums_activity_start"), 1);
        EXPECT_EQ(reportedContext(child, "drums_activity_exit"), 1);
    });
}
