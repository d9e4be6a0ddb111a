#include "desktop/Glyphs.h"
#include "desktop/MadeFile.h"
#include "desktop/StandInPictures.h"

#include "engine/files.h"
#include "engine/system.h"

#include <SDL_image.h>

#include <cstring>
#include <fstream>

using namespace desktop;

namespace {

PictureRows rowsFrom(const std::string& json) {
    PictureRows rows;
    EXPECT_TRUE(rows.add(json, "test"));
    return rows;
}

std::string drawnFirst(const PictureRows& rows, const std::string& path) {
    PictureAnswer answer = rows.find(path);
    return answer.row.layers.empty() ? "" : answer.row.layers.front().draw;
}

struct Coverage {
    int width = 0, height = 0, visible = 0;
};
Coverage coverageOf(const PictureAnswer& answer, const std::string& path) {
    Coverage c;
    auto pixels = drawPicture(answer, path, 1)->pixels(c.width, c.height);
    for (std::size_t i = 3; i < pixels.size(); i += 4) c.visible += pixels[i] > 0;
    return c;
}

}  // namespace

TEST(PictureRows, AnExactRowWinsOverAPatternAndAPatternOverAGuess) {
    PictureRows rows = rowsFrom(R"({
        "zoo/{0}.png": "emoji {0}",
        "zoo/{0}/walk_{1}.png": {"draw": "emoji {0}", "size": [40, 30], "move": "walk"},
        "zoo/gate.png": "shape fence",
        "zoo/ghost.png": "absent"
    })");
    EXPECT_EQ(drawnFirst(rows, "zoo/gate.png"), "shape fence");
    EXPECT_EQ(drawnFirst(rows, "zoo/lion.png"), "emoji lion");
    EXPECT_TRUE(rows.find("zoo/ghost.png").row.absent);
    PictureAnswer walk = rows.find("zoo/tiger/walk_12.png");
    EXPECT_EQ(walk.row.layers.front().draw, "emoji tiger");
    EXPECT_EQ(walk.frame, 12);
    EXPECT_FALSE(walk.guessed);
    EXPECT_TRUE(rows.find("zoo/a/b/lion.png").guessed);  // a blank never spans folders
}

TEST(PictureRows, AGuessReadsThePathAsAPersonWould) {
    PictureRows rows;
    rows.read("content/pictures");
    const std::pair<const char*, const char*> cases[] = {
        {"activities/fish_activity/background.png", "scene"},
        {"activities/ocean_animals/screen_1/bg.png", "scene underwater"},
        {"somewhere/home_button_5.png", "button home"},
        {"somewhere/next_button_2.png", "button next"},
        {"activities/zoo/red_balloon.png", "shape balloon red"},
        {"activities/zoo/elephant_3.png", "emoji elephant"},
        {"activities/monkey_activity/tiger_walk/4.png", "emoji tiger"},
        {"common/letters/a.png", "letter a"},
        {"common/numbers/7.png", "letter 7"},
        {"common/xyzzy.png", "shape friendly"},
    };
    for (auto [path, drawing] : cases) EXPECT_THAT(drawnFirst(rows, path), testing::StartsWith(drawing)) << path;
}

TEST(PictureRows, ABrokenFileIsOneLogLineAndTheOthersStillCount) {
    engine::keepLog(true);
    PictureRows rows;
    EXPECT_FALSE(rows.add(R"({"a.png": )", "broken.json"));
    EXPECT_TRUE(rows.add(R"({"b.png": "shape star", "c.png": 7, "d.png": {"size": "large", "draw": []}})", "odd.json"));
    EXPECT_THAT(engine::takeLog(), testing::HasSubstr("broken.json"));
    engine::keepLog(false);
    EXPECT_EQ(drawnFirst(rows, "b.png"), "shape star");
    for (const char* path : {"c.png", "d.png"}) EXPECT_GT(coverageOf(rows.find(path), path).width, 0);
}

TEST(Pictures, HaveTheSizeThatTheirRowNames) {
    PictureRows rows = rowsFrom(R"({
        "both.png": {"size": [100, 20], "draw": "emoji dog"},
        "long.png": {"size": 60, "draw": "shape bar"},
        "frame_{0}.png": {"size": 50, "draw": "shape ball circle", "move": "grow"}
    })");
    auto sizeOf = [&](const char* path) {
        Coverage c = coverageOf(rows.find(path), path);
        return std::pair(c.width, c.height);
    };
    EXPECT_EQ(sizeOf("both.png"), std::pair(100, 20));
    EXPECT_EQ(sizeOf("long.png").first, 60);
    EXPECT_EQ(sizeOf("frame_1.png"), sizeOf("frame_7.png"));  // or an animation would jump
    EXPECT_LT(coverageOf(rows.find("frame_1.png"), "frame_1.png").visible,
              coverageOf(rows.find("frame_7.png"), "frame_7.png").visible);
}

TEST(Pictures, EveryRowAndEveryKnownWordNamesSomethingThatCanBeDrawn) {
    PictureRows rows;
    rows.read("content/pictures");
    for (const std::string& drawing : rows.drawings())
        EXPECT_TRUE(drawing.find('{') != std::string::npos || canDraw(drawing)) << drawing;

    std::ifstream file("content/pictures/words.json");
    std::string text(std::istreambuf_iterator<char>(file), {});
    for (std::string kind : {"emoji ", "shape ", "scene ", "sign "}) {
        for (auto at = text.find('"' + kind); at != std::string::npos; at = text.find('"' + kind, at + 1)) {
            std::string drawing = text.substr(at + 1, text.find_first_of("\";", at + 1) - at - 1);
            EXPECT_TRUE(drawing == kind + "..." || canDraw(drawing)) << drawing;
        }
    }
}

TEST(Pictures, EmojiAreFoundByWhatChildrenCallThem) {
    const std::pair<const char*, const char*> cases[] = {
        {"apple", "🍎"},   {"apples", "🍎"},      {"dog", "🐕"},          {"car", "🚗"},
        {"ladybug", "🐞"}, {"green apple", "🍏"}, {"strawberries", "🍓"}, {"ice cream", "🍨"},
        {"bus", "🚌"},     {"leaves", "🍁"},      {"qwertz", ""},        {"", ""},
    };
    for (auto [word, emoji] : cases) EXPECT_EQ(emojiFor(word), emoji) << word;
}

TEST(StandInPictures, AreDrawnOnceAndAnewWhenTheirRowChanges) {
    std::string folder = engine::files().writable() + "pictures";
    engine::files().makeFolder(folder + "/rows");
    auto find = [&](const char* json) {
        std::ofstream(folder + "/rows/a.json") << json;
        return StandInPictures(folder + "/rows", folder + "/cache").find("a.png", 2).value_or("none");
    };
    std::string star = find(R"({"a.png": "shape star red"})");
    EXPECT_EQ(find(R"({"a.png": "shape star red"})"), star);
    EXPECT_NE(find(R"({"a.png": "shape star blue"})"), star);
    EXPECT_EQ(find(R"({"a.png": "absent"})"), "none");
}

TEST(StandInPictures, CanBeReadBackPixelForPixel) {
    // Runs, small and large steps, changes of opacity, and a colour that comes again.
    std::vector<std::uint8_t> pixels;
    std::minstd_rand random(1);
    for (int i = 0; i < 64 * 40; ++i) {
        bool run = i % 7 < 3 && i > 0;
        for (int c = 0; c < 4; ++c)
            pixels.push_back(run ? pixels[pixels.size() - 4] : std::uint8_t(i % 5 ? 100 + random() % 6 : random()));
    }
    std::string file = engine::files().writable() + "packed.qoi";
    engine::files().write(file, packPicture(pixels, 64, 40));
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> read(IMG_Load(file.c_str()), SDL_FreeSurface);
    ASSERT_TRUE(read);
    ASSERT_EQ(read->format->format, SDL_PIXELFORMAT_RGBA32);
    for (int y = 0; y < 40; ++y)
        ASSERT_EQ(std::memcmp(static_cast<char*>(read->pixels) + y * read->pitch, &pixels[y * 64 * 4], 64 * 4), 0) << y;
}
