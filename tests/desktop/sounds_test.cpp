/*
 * Checks how sounds are made from rows of text: the rows choose what is spoken, played or sung for
 * a path, and the tests measure the resulting audio instead of comparing it with stored
 * recordings. The fixture writes a small content folder, builds a StandInSounds on it, and the
 * helpers read the found file back as 16-bit samples to judge length, loudness and pitch. Speech
 * is tested more directly, through its wave or its phonemes. The last tests run the same
 * measurements over the shipped content, with the test's own folder taking the output.
 */
#include "desktop/StandInSounds.h"
#include "desktop/Voices.h"
#include "engine/files.h"

#include <cmath>
#include <complex>
#include <cstring>
#include <filesystem>
#include <numbers>

using namespace desktop;
using engine::files;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

using Samples = std::vector<std::int16_t>;

// Skips the 44 header bytes and copies the rest as 16-bit samples. An empty optional throws at
// value(), which fails the calling test, so a sound that was not found can't pass as silence. The
// file must hold at least the header, because the subtraction is unsigned.
Samples samplesOf(const std::optional<std::string>& file) {
    constexpr std::size_t Header = 44;
    const std::string bytes = files().text(file.value());
    Samples samples((bytes.size() - Header) / 2);
    std::memcpy(samples.data(), bytes.data() + Header, samples.size() * 2);
    return samples;
}

// The samples are widened to int first, so that -32768 has an absolute value; it gives a peak of
// exactly 1.
double peakOf(const Samples& samples) {
    double peak = 0;
    for (int sample : samples) peak = std::max(peak, std::abs(sample) / 32768.0);
    return peak;
}

// How much of that pitch is in a stretch of a quarter of a second.
double strengthOf(const Samples& samples, double hertz, double from) {
    // The stretch is cut short where the recording ends. It must begin inside the recording, or
    // the unsigned difference wraps round.
    const std::size_t begin = Wave::samplesIn(from), count = std::min(Wave::samplesIn(0.25), samples.size() - begin);
    std::complex<double> sum;
    // Each sample is multiplied by a point turning at the wanted pitch. Parts at that pitch add up
    // in one direction and others mostly cancel, so the length of the sum is the strength,
    // whatever the phase.
    for (std::size_t i = 0; i < count; ++i)
        sum += double(samples[begin + i]) * std::polar(1.0, 2 * std::numbers::pi * hertz * double(i) / Wave::Rate);
    return std::abs(sum);
}

// In semitones above middle C: the lowest note that stands out.
int noteOf(const Samples& samples, double from = 0.02) {
    // Candidates run from an octave below middle C to 30 semitones above it. A note outside this
    // range can't be reported, so a test that expects higher notes needs a larger Highest.
    constexpr int Lowest = -12, Highest = 30;
    std::vector<double> strengths;
    for (int note = Lowest; note <= Highest; ++note)
        strengths.push_back(strengthOf(samples, 261.63 * std::exp2(note / 12.0), from));
    // Overtones may be stronger than the note itself, so the loudest candidate is not taken. The
    // lowest one above 30% of the maximum is.
    const double enough = std::ranges::max(strengths) * 0.3;
    // A strong note also leaks into the semitone below it, which may pass the threshold first. The
    // loop after this climbs while the next semitone is stronger, and so ends on the peak itself.
    auto note = std::ranges::find_if(strengths, [&](double strength) { return strength > enough; });
    while (note + 1 != strengths.end() && note[1] > note[0]) ++note;
    return Lowest + int(note - strengths.begin());
}

// The target holds the sound's id, which is its path without ".mp3", and the source holds what is
// to be heard.
std::string unit(const std::string& source, const std::string& target) {
    return "<trans-unit id=\"x\"><source>" + source + "</source><target>" + target + "</target></trans-unit>";
}

class Sounds : public testing::Test {
protected:
    ~Sounds() override { fs::remove_all(root); }

    // Takes the members of a JSON object without the outer braces. A second call in the same test
    // overwrites both files but keeps the cache folder, which lets a test change a row and look
    // for stale sounds.
    StandInSounds with(const std::string& rows, const std::string& units = "") {
        files().makeFolder(root + "/sounds");
        files().makeFolder(root + "/audioxlf");
        files().write(root + "/sounds/game.json", "{" + rows + "}");
        files().write(root + "/audioxlf/audio_game_en.xlf",
                      "<xliff><file><body><group>" + units + "</group></body></file></xliff>");
        return {root, root + "/cache"};
    }
    // The row goes into a JSON string as it is, so a quote or backslash in it would have to be
    // escaped by the caller.
    Samples hear(const std::string& row) { return samplesOf(with(R"("a.mp3": ")" + row + '"').find("a.mp3")); }

    std::string root = files().writable() + "sounds";
};

}  // namespace

TEST_F(Sounds, AnIdSaysItsSourceAndTheMostExactRowWins) {
    StandInSounds sounds =
        with(R"("{pet}": {"daisy": "poodle"}, "zoo/{0}.mp3": "say It is a {0}.",
        "zoo/big_{0}.mp3": "effect pop | say (giant) A big {0}!", "pets/{pet}.mp3": "say {pet.0} is a {pet}.",
        "effect pop": "tone 300-900 0.1", "zoo/own.mp3": "say My own.", "zoo/none.mp3": "absent")",
             unit("Which shape is red?", "zoo/red") + unit("[effect pop]", "zoo/pop") + unit("a note", "zoo/own"));
    // An exact row beats a unit, as zoo/own shows, and a unit beats a pattern, as zoo/red shows,
    // which "zoo/{0}.mp3" would match too. Of two patterns the one with more fixed text wins for
    // big_cat. In pets/daisy, {pet.0} gives the key "daisy" and {pet} its value "poodle".
    const std::pair<const char*, const char*> said[] = {
        {"zoo/red.mp3", "Which shape is red?"}, {"zoo/pop.mp3", ""},        {"zoo/cat.mp3", "It is a cat."},
        {"zoo/big_cat.mp3", "A big cat!"},      {"zoo/own.mp3", "My own."}, {"pets/daisy.mp3", "daisy is a poodle."}};
    for (const auto& [path, words] : said) EXPECT_EQ(sounds.words(path), words);
    EXPECT_FALSE(fs::exists(root + "/cache")) << "asking for the words makes no sound";
    EXPECT_NEAR(sounds.seconds("zoo/pop.mp3"), 0.1, 0.001);
    EXPECT_FALSE(sounds.find("zoo/none.mp3"));
    EXPECT_EQ(sounds.seconds("zoo/none.mp3"), 0);
    EXPECT_THAT(sounds.slips(), testing::IsEmpty());
}

TEST_F(Sounds, StepsFollowOneAnotherAndTracksSoundTogether) {
    // Steps joined by | add up, and tracks joined by & last as long as the longest: 0.2 against
    // 0.1 + 0.3 gives 0.4. Three repeats every 0.2 start at 0, 0.2 and 0.4, so the last ends at
    // 0.5. A leading "for" sets the whole length, longer or shorter than what it holds.
    const std::pair<const char*, double> rows[] = {{"tone 440 0.2 | wait 0.3 | air 900 0.5", 1},
                                                   {"tone 440 0.2 & wait 0.1 | buzz 90 0.3", 0.4},
                                                   {"tone 440 0.1 times=3 every=0.2", 0.5},
                                                   {"for 2 tone 440 0.3", 2},
                                                   {"for 0.5 play piano C4:8", 0.5}};
    for (const auto& [row, seconds] : rows) EXPECT_NEAR(double(hear(row).size()) / Wave::Rate, seconds, 0.001) << row;
    EXPECT_NEAR(peakOf(hear("tone 440 0.2 *0.5")), peakOf(hear("tone 440 0.2")) / 2, 0.01);
}

TEST_F(Sounds, AChangedRowIsHeardAlsoInTheRowsThatNameIt) {
    // The row of a.mp3 is the same in both calls and only the effect it names changes. A cached
    // sound recognised by its own row alone would still last 0.2 seconds in the second call.
    EXPECT_NEAR(with(R"("a.mp3": "effect x", "effect x": "tone 440 0.2")").seconds("a.mp3"), 0.2, 0.001);
    EXPECT_NEAR(with(R"("a.mp3": "effect x", "effect x": "tone 440 0.3")").seconds("a.mp3"), 0.3, 0.001);
}

TEST_F(Sounds, WhatIsMissingOrWrongIsToldOnceAndStillSounds) {
    // Each of these rows must give exactly one slip, naming the sound, and still something longer
    // than 0.1 seconds to hear.
    for (std::string row : {"effect unheard_of", "play kazoo C4", "play piano H4", "play piano C4:x", "play piano",
                            "play drums C4", "music grim", "say (robot) Hi", "say /qq-x/", "say ", "tone 440",
                            "tone 440 1 loud", "tone 0 1", "wait", "a.mp3", "tone 440 1 *x", ""}) {
        StandInSounds sounds = with(R"("a.mp3": ")" + row + '"');
        EXPECT_THAT(sounds.slips(), testing::ElementsAre(HasSubstr("a.mp3"))) << row;
        EXPECT_GT(sounds.seconds("a.mp3"), 0.1) << row;
    }
    EXPECT_THAT(with(R"("a.mp3": "say A", "a.mp3": "say B")").slips(), testing::SizeIs(1));
    EXPECT_THAT(with(R"("a.mp3" "say A")").slips(), testing::ElementsAre(HasSubstr("game.json")));
    // Repeating a unit with the same source is accepted; only the different source for the same id
    // counts, hence one slip for three units.
    EXPECT_THAT(with("", unit("One", "a") + unit("One", "a") + unit("Two", "a")).slips(), testing::SizeIs(1));

    StandInSounds sounds = with("");
    // The capture begins before the first request and spans both, so the exact comparison also
    // proves that words() and find() together report the missing row just once.
    testing::internal::CaptureStderr();
    EXPECT_EQ(sounds.words("zoo/feed_the_cat.mp3"), "feed the cat");
    sounds.find("zoo/feed_the_cat.mp3");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "Missing content: sound zoo/feed_the_cat.mp3 has no row\n");
    EXPECT_GT(samplesOf(sounds.find("zoo/kids_playing.mp3", true)).size(), Wave::samplesIn(15)) << "played as music";
}

TEST_F(Sounds, ALineSoundsTheSameWhateverWasSaidBefore) {
    const Wave first = speak("Six fish swim fast.");
    speak("Something else.");
    // Compared sample by sample without tolerance, so any state that speak carried over from the
    // line between would show.
    EXPECT_TRUE(speak("Six fish swim fast.").samples == first.samples);
}

// Neither after a breath nor without its soft beginning.
TEST_F(Sounds, AWordBeginsAtOnceAndWhole) {
    for (const char* line : {"(boy) Snow is falling softly.", "(boy) Hello, snowman!", "(boy) Go!", "(girl) Lemon!",
                             "(grandpa) Caw, caw!", "(tiny) Cheep!", "/s/", "leopard", "fish"}) {
        const Wave said = speak(line);
        // Finds the time of the first sample above a share of the highest one. The upper limit
        // below catches a breath or silence before the word; the lower one catches a word whose
        // soft start was cut away, since it would be loud from its first samples.
        const auto secondsUntil = [&](float shareOfPeak) {
            const auto loud = std::ranges::find_if(
                said.samples, [=, most = std::ranges::max(said.samples)](float s) { return s > shareOfPeak * most; });
            return double(loud - said.samples.begin()) / Wave::Rate;
        };
        EXPECT_LT(secondsUntil(0.1f), 0.18) << line;
        EXPECT_GT(secondsUntil(0.1f), 0.005) << line;
    }
}

// A breath before it would make "he" of "E", and "high" of "I".
TEST_F(Sounds, AFirstVowelIsVoicedAtOnce) {
    for (const char* line : {"A", "E", "I", "O", "8", "ice cream", "/ee/", "(girl) Oh!"}) {
        const std::vector<float> said = speak(line).samples;
        // The first 0.05 seconds must already reach 40% of the highest sample. Each line has to
        // last at least that long for this range to be valid.
        const auto soon = said.begin() + std::ptrdiff_t(Wave::samplesIn(0.05));
        EXPECT_GT(*std::max_element(said.begin(), soon), 0.4 * std::ranges::max(said)) << line;
    }
}

TEST_F(Sounds, ALettersNameAndItsSoundDiffer) {
    // A lone letter is read as its name and one between slashes as its sound. The article "a"
    // becomes "ax" before "cat", but "ey" where it stands as a letter, and "the" turns to "dh iy"
    // before that vowel. Phonemes joined by hyphens are taken as written, without the stress
    // digit.
    const std::pair<const char*, const char*> lines[] = {{"A", "ey"},
                                                         {"/a/", "ae"},
                                                         {"C says /c/.", "s iy s eh z k ah"},
                                                         {"Pop the a!", "p aa p dh iy ey"},
                                                         {"A is a cat. A cat!", "ey ih z ax k ae t ax k ae t"},
                                                         {"(girl) /sh/, /m-uw1/", "sh m uw"}};
    for (const auto& [line, phonemes] : lines) EXPECT_EQ(phonemesOf(line), phonemes);
    for (char letter = 'a'; letter <= 'z'; ++letter)
        EXPECT_NE(phonemesOf(std::string{letter}), phonemesOf(std::string{'/', letter, '/'}));
}

TEST_F(Sounds, WhatTheDictionaryGetsWrongIsSaidRight) {
    // "to" is weak before another word, "t ax", and full at the end of a sentence, "t uw".
    const std::pair<const char*, const char*> lines[] = {{"Shh, shh!", "sh sh"},
                                                         {"Lead it to me!", "l iy d ih t t ax m iy"},
                                                         {"The word: to!", "dh ax w er d t uw"},
                                                         {"Oh, I'm Ellie.", "ow ay m eh l iy"},
                                                         {"/b-aa1/, /b-aa1/, /b-aa1/!", "b aa b aa b aa"}};
    for (const auto& [line, phonemes] : lines) EXPECT_EQ(phonemesOf(line), phonemes);
}

TEST_F(Sounds, NotesAreTrue) {
    for (std::string instrument : {"piano", "electric_piano", "xylophone", "guitar", "flute", "trumpet", "violin"}) {
        for (const auto& [name, note] : {std::pair{"C5", 12}, {"F#4", 6}, {"Bb4", 10}})
            EXPECT_EQ(noteOf(hear("play " + instrument + " " + name)), note) << instrument << " " << name;
    }
    // At 60 beats a minute a beat is a second: G4 fills the first, the rest the second, D5 sounds
    // from 2 to 4 and E4 from 4. Listening at 3.4 falls in the second beat of D5, so it also
    // checks the ":2".
    const Samples tune = hear("play flute 60 G4 - D5:2 E4");
    EXPECT_EQ(noteOf(tune, 0.4), 7);
    EXPECT_EQ(noteOf(tune, 3.4), 14);
    EXPECT_EQ(noteOf(tune, 4.5), 4);
}

TEST_F(Sounds, MusicEndsWhereItBeginsAndEachPieceIsItsOwn) {
    StandInSounds sounds = with(R"("{0}.mp3": "music racing")");
    const Samples music = samplesOf(sounds.find("one.mp3"));
    // 64 beats at 152 a minute last about 25.3 seconds. The piece must have exactly that many
    // samples, and end close to the level it starts from, so that it can repeat without a jump.
    EXPECT_EQ(music.size(), Wave::samplesIn(16 * 4 * 60.0 / 152));
    EXPECT_LT(std::abs(music.back() - music.front()), 1500);
    EXPECT_NE(music, samplesOf(sounds.find("two.mp3")));
}

TEST_F(Sounds, EveryShippedRowAndIdCanBeMade) {
    EXPECT_THAT(StandInSounds(SOURCE_FOLDER "/content", root).slips(), testing::IsEmpty());
}

TEST_F(Sounds, EveryShippedEffectIsHeardAndNotCutOff) {
    StandInSounds sounds(SOURCE_FOLDER "/content", root);
    // The rows are read a second time here only to learn the names; the sounds themselves come
    // from the StandInSounds above.
    RowFiles rows("sound");
    rows.read(SOURCE_FOLDER "/content/sounds");
    for (const char* file : {"effects.json", "animals.json"}) {
        // Without this an empty or renamed file would leave the loop nothing to check, and the
        // test would pass.
        ASSERT_THAT(rows.paths(file), testing::Not(testing::IsEmpty()));
        for (const std::string& name : rows.paths(file)) {
            const Samples samples = samplesOf(sounds.find(name));
            EXPECT_THAT(peakOf(samples), testing::AllOf(testing::Gt(0.08), testing::Lt(0.9))) << name;
            EXPECT_LT(std::abs(samples.back()), 400) << name << " ends with a click";
        }
    }
}

TEST_F(Sounds, TheShippedKeyboardsPlayTheScale) {
    StandInSounds sounds(SOURCE_FOLDER "/content", root);
    const std::pair<std::string, int> scale[] = {{"do", 0},  {"re", 2}, {"mi", 4},  {"fa", 5},
                                                 {"sol", 7}, {"la", 9}, {"ti", 11}, {"doo", 12}};
    // The second value is the semitone of "do". The three pianos are expected at the same pitch
    // and the xylophone an octave higher, so its "doo" is 24, still within the range of noteOf.
    for (const auto& [keyboard, lowest] :
         {std::pair{"piano_", 0}, {"piano_2_", 0}, {"piano_4_", 0}, {"xylophone_", 12}}) {
        for (const auto& [name, note] : scale) {
            const std::string path = "common/instruments/" + (keyboard + name) + ".mp3";
            EXPECT_EQ(noteOf(samplesOf(sounds.find(path))), lowest + note) << path;
        }
    }
}

TEST_F(Sounds, EveryShippedTuneCanBePlayed) {
    RowFiles rows("sound");
    rows.read(SOURCE_FOLDER "/content/sounds");
    ASSERT_THAT(rows.paths("tunes.json"), testing::Not(testing::IsEmpty()));
    for (const std::string& tune : rows.paths("tunes.json")) {
        // A tune's path may have blanks, so they are filled with "piano" to get a path that a row
        // can be found for. The row's text is then tried as the only row of a fresh content
        // folder, so a tune can't lean on other rows.
        const auto row = rows.find(replaceBlanks(tune, [](const std::string&) { return "piano"; }));
        EXPECT_THAT(with(R"("a.mp3": ")" + textOf(row->value) + '"').slips(), testing::IsEmpty()) << tune;
    }
}
