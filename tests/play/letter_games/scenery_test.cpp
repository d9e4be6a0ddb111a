/*
 * Watches the moving scenery of several games for 45 seconds and checks two things: that each
 * strip covers the screen at every step, and that neighbouring pictures fit together. While the
 * game runs, the test only collects which picture follows which; the picture files are compared
 * afterwards, pixel by pixel along the joint. The direction of scrolling decides both how the
 * screen is measured and which edges meet.
 */
#include "tests/play/letter_games/LetterGames.h"

#include <set>

using namespace engine;
using namespace play;

namespace {

struct Scenery {
    std::string game;
    Texts strips;  // a part of their pictures' paths
    bool scrollsDown = false;
};

// Found by GoogleTest through its name and used in failure messages, which then show the game
// instead of raw bytes.
void PrintTo(const Scenery& scenery, std::ostream* out) {
    *out << scenery.game;
}

// The share of the joint along which the end of one picture and the beginning of the next plainly differ.
float mismatchBetween(const std::string& first, const std::string& second, bool isAboveIt) {
    constexpr int Noticeable = 24;  // of 255
    const Ref<Image> a = Image::fromFile(first), b = Image::fromFile(second);
    // Pictures of unequal size are compared only along the part of the joint that both have.
    const int length = isAboveIt ? std::min(a->width(), b->width()) : std::min(a->height(), b->height());
    int differing = 0;
    for (int i = 0; i < length; ++i) {
        // When scrolling down, the second picture lies above the first, so the first one's top row
        // meets the second one's bottom row. Otherwise the last column of the first meets the
        // first column of the second.
        const std::uint8_t* end = isAboveIt ? a->pixel(i, 0) : a->pixel(a->width() - 1, i);
        const std::uint8_t* beginning = isAboveIt ? b->pixel(i, b->height() - 1) : b->pixel(0, i);
        // One channel that differs is enough, and a pixel counts once however many do.
        differing += std::ranges::any_of(std::array{0, 1, 2, 3}, [&](int channel) {
            auto seen = [channel](const std::uint8_t* pixel) {
                // Colour is weighed by its opacity, so what a clear pixel hides doesn't count: 200
                // at alpha 0 is seen as 0, at alpha 128 as 100. Alpha itself is compared as it is.
                return channel == 3 ? pixel[3] : pixel[channel] * pixel[3] / 255;
            };
            return std::abs(seen(end) - seen(beginning)) > Noticeable;
        });
    }
    return float(differing) / float(length);
}

class LetterGameScenery : public testing::TestWithParam<Scenery> {};

}  // namespace

TEST_P(LetterGameScenery, ItScrollsWithoutAGapAndItsPicturesJoin) {
    playOnBothFrames([](Player& child) {
        const Scenery& scenery = GetParam();
        child.opensGame("ActivityCommon." + scenery.game + "ActivityLayer");
        // A set, because the same neighbours are seen at nearly every step and need comparing only
        // once.
        std::set<std::pair<std::string, std::string>> joints;
        while (child.seconds() < 45) {  // the slowest strip has come round by then
            for (const std::string& strip : scenery.strips) {
                Nodes parts = child.seesPictures(strip);
                ASSERT_TRUE(spansTheScreen(parts, scenery.scrollsDown)) << strip << " after " << child.seconds();
                // Parts of one strip differ in only one coordinate, so the sum puts them in order
                // for both directions of scrolling.
                std::ranges::sort(parts, {}, [](Node* part) { return part->position().x + part->position().y; });
                for (std::size_t i = 1; i < parts.size(); ++i)
                    joints.emplace(child.pictureOf(parts[i - 1]), child.pictureOf(parts[i]));
            }
            child.waits(Stage::Step);
        }
        // Without this, a game that never showed two parts side by side would pass with nothing
        // compared.
        EXPECT_GE(joints.size(), scenery.strips.size());
        for (const auto& [first, second] : joints)
            EXPECT_LT(mismatchBetween(first, second, scenery.scrollsDown), 0.02f) << first << " and " << second;
    });
}

// The game's name becomes the end of each test's name, so it must be unique and made of letters,
// digits or underscores only.
INSTANTIATE_TEST_SUITE_P(Games, LetterGameScenery,
                         testing::Values(Scenery{"RushLanes", {"road_devider"}, true},
                                         Scenery{"RunnerFox", {"rws201_background_1", "rws201_background_2"}},
                                         Scenery{"GrassHopperGame",
                                                 {"rws203_background_1", "rws203_background_2", "rws203_background_3"}},
                                         Scenery{"HelicopterGame", {"backgrounds/sky_"}},
                                         Scenery{"Circus", {"backgroud"}}, Scenery{"Nail", {"conveyor_belt"}}),
                         [](const auto& row) { return row.param.game; });
