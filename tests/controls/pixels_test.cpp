// Filling and scratching the pixels of a picture, and the ways through a grid.
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/PathFinder.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "tests/support/OnStage.h"

#include <cstring>
#include <random>

namespace WhApp {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr Color4 White{Color3::White}, Black{Color3::Black}, Red{Color3::Red}, Green{Color3::Green};

// Copies the bytes of the colour as they lie in memory, so Color4 has to be laid out like a pixel.
// The place is not checked and must be inside the picture.
void put(Image* image, Coordinate at, Color4 color) {
    std::memcpy(image->pixel(at.x, at.y), &color, sizeof color);
}
Color4 colorAt(Image* image, Coordinate at) {
    return SpriteFillUtils(image).getColor(at);
}
Image* plain(int width, int height, Color4 color) {
    Image* image = Image::create(width, height);
    for (int i = 0; i < width * height; ++i) put(image, {i % width, i / width}, color);
    return image;
}

using Pixels = testing_support::OnStage;

// --- filling

void fillPixelByPixel(Image* image, Coordinate at) {
    // Neighbours may lie outside the picture, for example at x = -1, and the recursion relies on
    // isWhite to refuse them.
    if (!SpriteFillUtils(image).isWhite(at)) return;
    // Painted before the neighbours are visited, since a pixel that is still white would be
    // entered again without end.
    put(image, at, Red);
    for (Coordinate d : {Coordinate{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) fillPixelByPixel(image, {at.x + d.x, at.y + d.y});
}

TEST_F(Pixels, SpansFillEveryMazeAsSinglePixelsWould) {
    constexpr int Side = 24;
    // The default seed gives the same mazes in each run, so a failure can be repeated.
    std::minstd_rand chance;
    for (int maze = 0; maze < 300; ++maze) {
        Image* bySpans = plain(Side, Side, White);
        Image* byPixels = plain(Side, Side, White);
        auto anywhere = [&] { return Coordinate{int(chance() % Side), int(chance() % Side)}; };
        // The maze's number is also its count of walls, from 0 to 299, though some may fall on the
        // same pixel.
        for (int walls = 0; walls < maze; ++walls) {
            const Coordinate wall = anywhere();
            for (Image* image : {bySpans, byPixels}) put(image, wall, Black);
        }
        // The seed can hit a wall, and then both pictures have to stay as they are.
        const Coordinate seed = anywhere();
        SpriteFillUtils(bySpans).floodFill(seed, Red);
        fillPixelByPixel(byPixels, seed);
        ASSERT_EQ(std::memcmp(bySpans->data(), byPixels->data(), Side * Side * 4), 0) << maze;
    }
}

TEST_F(Pixels, AFillEndsAlsoWithTheRegionsOwnColour) {
    Image* image = plain(250, 120, White);
    put(image, {9, 9}, Black);  // something to go round and round
    // White on white leaves no trace of what has been visited, so the fill cannot end by looking
    // at colours alone.
    EXPECT_TRUE(SpriteFillUtils(image).floodFill({0, 0}, White));
    EXPECT_TRUE(SpriteFillUtils(image).floodFill({0, 0}, ColorPicker::GoldTexture));  // white here, and smaller
    EXPECT_EQ(colorAt(image, {249, 119}), Color4(255, 255, 254, 255));
}

TEST_F(Pixels, WithoutItsTextureAFillLeavesTheRegionForAnotherColour) {
    files().setStandIn({});
    SpriteFillUtils fill(plain(4, 4, White));
    fill.fillMode = SpriteFillUtils::FreeFill;
    EXPECT_FALSE(fill.floodFillWithCoordinates({1, 1}, ColorPicker::BlueTexture));
    // This succeeds only if the failed fill has left the region white.
    EXPECT_TRUE(fill.floodFillWithCoordinates({1, 1}, Red));
}

// --- scratching

TEST_F(Pixels, GreyLeavesOutWhatIsTransparent) {
    Image* image = plain(3, 1, Red);
    put(image, {1, 0}, Green);
    put(image, {2, 0}, {255, 0, 0, 0});
    EXPECT_EQ(SpriteScratchUtils(image).transformToGrayScale(), 2);
    // The greys agree with an eighth of 255 for red and a half for green, both cut down to 31 and
    // 127.
    EXPECT_EQ(colorAt(image, {0, 0}), Color4(31, 31, 31, 255));
    EXPECT_EQ(colorAt(image, {1, 0}), Color4(127, 127, 127, 255));
    EXPECT_EQ(colorAt(image, {2, 0}), Color4(255, 0, 0, 0));
}

TEST_F(Pixels, AScratchBringsBackADiscAlongTheLastBend) {
    Image* image = plain(200, 200, White);
    SpriteScratchUtils(image).scratch(Coordinate{0, 0}, plain(200, 200, Red));
    // The disc reaches just short of 25: (24, 6) is about 24.7 from the centre, while (20, 15) is
    // exactly 25 and stays white.
    EXPECT_EQ(colorAt(image, {24, 6}), Red);
    EXPECT_EQ(colorAt(image, {20, 15}), White);
    SpriteScratchUtils(image).scratch({{0, 100}, {160, 100}, {160, 199}}, plain(200, 200, Green));
    // The bend runs from (80, 100), halfway along the first leg, towards the middle of the second,
    // with the corner as control point. Its own middle is about (140, 112), while (20, 100) lies
    // 60 before its start.
    EXPECT_EQ(colorAt(image, {140, 112}), Green);
    EXPECT_EQ(colorAt(image, {20, 100}), White);

    const SpriteScratchUtils::Stroke corner{{0, 0}, {10, 0}, {10, 10}};
    // The curve runs between the middles (5, 0) and (10, 5). A third of the way along it is at
    // (7.8, 0.6), cut down to (7, 0).
    const SpriteScratchUtils::Stroke curve{{5, 0}, {7, 0}, {9, 2}, {10, 5}};
    EXPECT_EQ(SpriteScratchUtils::getSmoothPoints(corner), curve);
    EXPECT_EQ(SpriteScratchUtils::getSmoothPoints(corner, 9), curve);  // more than it has
}

TEST_F(Pixels, LinesAreFoundWithoutChangingThePicture) {
    constexpr Color4 Grey{200, 200, 200, 255};
    Image* image = plain(30, 30, White);
    put(image, {15, 20}, Black);
    for (int y : {3, 4, 5}) put(image, {8, y}, Grey);
    put(image, {26, 2}, Grey);  // beyond the only cell
    SpriteScratchUtils pixels(image);
    // The black pixel is found from 5 away but not from 6.
    EXPECT_EQ(pixels.detectTrace({10, 20}), (Coordinate{15, 20}));
    EXPECT_FALSE(pixels.detectTrace({9, 20}));
    // The three grey pixels above each other shrink to the middle one.
    EXPECT_THAT(pixels.generateTracePath().points(), ElementsAre(Coordinate{8, 4}));
    EXPECT_THAT(pixels.getSmoothedTracePoints({{0, 0}}), ElementsAre(Point{26, 2}, Point{8, 4}));
    EXPECT_EQ(colorAt(image, {8, 4}), Grey);
}

// --- ways through a grid

TEST(PathFinder, FindsEveryWayThatDoesNotRunAlongsideItself) {
    using Path = PathFinder::Path;
    // A way through (1, 0), (1, 1) and (0, 1) is missing, because (0, 1) touches the start again.
    EXPECT_THAT(PathFinder(3, 3).getPath(0, 0, 0, 2),
                ElementsAre(Path{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}, {1, 2}, {0, 2}},
                            Path{{0, 0}, {1, 0}, {1, 1}, {1, 2}, {0, 2}}, Path{{0, 0}, {0, 1}, {0, 2}}));
    EXPECT_THAT(PathFinder(3, 3).getPath(0, 0, 2, 2), SizeIs(6));
    EXPECT_THAT(PathFinder(4, 3).getPath(0, 0, 3, 1), SizeIs(8));
    // Three steps right and one up can be ordered in four ways, each of five cells. The other four
    // ways above are longer and fall away.
    EXPECT_THAT(PathFinder(4, 3).getPath(0, 0, 3, 1, 3, 5), testing::AllOf(SizeIs(4), testing::Each(SizeIs(5))));
    EXPECT_THAT(PathFinder(2, 2).getPath(1, 1, 1, 1), ElementsAre(SizeIs(1)));
    EXPECT_THAT(PathFinder(2, 2).getPath(0, 0, 2, 0), IsEmpty());
}

}  // namespace
}  // namespace WhApp
