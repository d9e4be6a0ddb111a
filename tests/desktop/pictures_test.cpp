/*
 * Tests the pictures that are drawn from descriptions. Rows in JSON files turn a picture's path
 * into an answer, a painter makes pixels of that answer from SVG drawings, emoji, shapes and text,
 * and the finished picture is kept in a cache folder. The small helpers each enter this path at
 * another point, some with JSON, some with an answer made by hand. Tests on the Drawings fixture
 * write their own files and remove them, while the others that read "content" need it in the
 * working directory.
 */
#include "desktop/EmojiList.h"
#include "desktop/Glyphs.h"
#include "desktop/MadeFile.h"
#include "desktop/PictureFault.h"
#include "desktop/PictureSheet.h"
#include "desktop/StandInPictures.h"

#include "engine/coming_pictures.h"
#include "engine/files.h"
#include "engine/system.h"

#include <SDL_image.h>

#include <cstring>
#include <filesystem>
#include <fstream>
#include <set>
#include <thread>

using namespace desktop;

namespace {

// The name "test" stands for the file and turns up in messages about its rows.
PictureRows rowsFrom(const std::string& json) {
    PictureRows rows;
    EXPECT_TRUE(rows.add(json, "test"));
    return rows;
}

// Gives an empty text for an answer without layers instead of reading the front of an empty list.
std::string drawnFirst(const PictureRows& rows, const std::string& path) {
    PictureAnswer answer = rows.find(path);
    return answer.row.layers.empty() ? "" : answer.row.layers.front().draw;
}

struct Coverage {
    // The last one counts the pixels that are not fully transparent.
    int width = 0, height = 0, visible = 0;
};
Coverage coverageOf(const PictureAnswer& answer, const std::string& path) {
    Coverage c;
    auto pixels = Painter("content/drawings").draw(answer, path, 1).canvas->pixels(c.width, c.height);
    // Pixels are four bytes with the opacity last, hence the start at 3 and the step of 4.
    for (std::size_t i = 3; i < pixels.size(); i += 4) c.visible += pixels[i] > 0;
    return c;
}

// An empty text means that the drawing succeeded. Exceptions of other types are not caught and
// fail the test.
std::string faultOf(Painter& painter, const PictureAnswer& answer, const std::string& path = "a.png") {
    try {
        painter.draw(answer, path, 0.1);
        return "";
    } catch (const PictureFault& fault) {
        return fault.what();
    }
}

// An answer without any row file, so a test can try a drawing on its own.
PictureAnswer showing(const std::string& drawing) {
    return {.row = {.layers = {{drawing}}}};
}

// Red is in the highest byte and opacity in the lowest, just as Pixels packs them below.
constexpr std::uint32_t Clear = 0, Red = 0xFF0000FF, Green = 0x00FF00FF, Blue = 0x0000FFFF;
constexpr std::uint32_t Black = 0x000000FF, White = 0xFFFFFFFF;

struct Pixels {
    // Width and height are filled in by the call in the body, so they are 0 until then.
    explicit Pixels(Picture picture) : place(picture.place) {
        std::vector<std::uint8_t> bytes = picture.canvas->pixels(width, height);
        for (std::size_t i = 0; i < bytes.size(); i += 4)
            all.push_back(std::uint32_t(bytes[i]) << 24 | bytes[i + 1] << 16 | bytes[i + 2] << 8 | bytes[i + 3]);
    }
    // Checks only the end of the whole list: an x beyond the width gives a pixel of the next row.
    std::uint32_t at(int x, int y) const { return all.at(std::size_t(y) * width + x); }

    Box place;
    int width = 0, height = 0;
    std::vector<std::uint32_t> all;
};

// Content of its own: a cart of 40 by 20 points, whose left half is its body and whose lamp is another file's.
class Drawings : public testing::Test {
protected:
    Drawings() {
        std::filesystem::create_directories(folder + "/drawings");
        std::filesystem::create_directories(folder + "/pictures");
        // The body fills the left half in the main colour. The lamp covers x 20 to 30 and y 10 to
        // 20 and moves 10 to the right when the word "drive" is given. Tests below take their
        // sample points from these numbers.
        write("drawings/cart.svg", R"(<svg viewBox="0 0 40 20" colors="main=f00" stroke="none">
            <rect id="body" width="20" height="20" fill="main"/>
            <g id="lamp"><move when="drive" x="0 10"/><use href="props#lamp" x="20" y="10" width="10"/></g>
        </svg>)");
        writeLamp("0f0");
    }
    ~Drawings() override {
        // Pictures still in the making may need the folder, so they are awaited before it is
        // removed.
        engine::awaitAllPictures();
        std::filesystem::remove_all(folder);
    }

    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // when the next line reads it. The folder has to exist.
    void write(const std::string& file, const std::string& text) { std::ofstream(folder + "/" + file) << text; }
    // Apart from the constructor, so that a test can change the file that the cart only refers to.
    void writeLamp(const std::string& color) {
        write("drawings/props.svg", R"(<svg><symbol id="lamp" viewBox="0 0 2 2" stroke="none" colors="main=)" + color +
                                        R"("><switch><rect when="off" width="2" height="2" fill="000"/>
                                           <rect width="2" height="2" fill="main"/></switch></symbol></svg>)");
    }
    // The frame number goes into the file name, and the pattern's blank reads it back from there.
    // Each call has a new painter, which knows nothing of earlier drawings.
    Pixels draw(const std::string& row, int frame = 0) {
        std::string path = "a_" + std::to_string(frame) + ".png";
        return Pixels(Painter(folder + "/drawings").draw(rowsFrom("{\"a_{0}.png\": " + row + "}").find(path), path, 1));
    }

    const std::string folder = engine::files().writable() + "drawn";
};

}  // namespace

TEST(PictureRows, AnExactRowWinsOverAPatternAndAPatternOverAGuess) {
    PictureRows rows = rowsFrom(R"({
        "zoo/{0}.png": "emoji {0}",
        "zoo/{0}/walk_{1}.png": {"draw": "emoji {0}", "size": [40, 30], "move": "walk", "frames": 20},
        "zoo/gate.png": "shape fence",
        "zoo/ghost.png": "absent"
    })");
    // The path also fits the pattern of the first row.
    EXPECT_EQ(drawnFirst(rows, "zoo/gate.png"), "shape fence");
    EXPECT_EQ(drawnFirst(rows, "zoo/lion.png"), "emoji lion");
    EXPECT_TRUE(rows.find("zoo/ghost.png").row.absent);
    PictureAnswer walk = rows.find("zoo/tiger/walk_12.png");
    EXPECT_EQ(walk.row.layers.front().draw, "emoji tiger");
    // The number is taken from the second blank, while the first has gone into the drawing.
    EXPECT_EQ(walk.frame.index, 12);
    EXPECT_FALSE(walk.guessed);
    EXPECT_TRUE(rows.find("zoo/a/b/lion.png").guessed);  // a blank never spans folders
}

TEST(PictureRows, AGuessReadsThePathAsAPersonWould) {
    PictureRows rows;
    // Guessing needs the words of the real content, so this test doesn't bring its own rows.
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
    // Compares only the beginning, since a guess may add further words. In the path with the
    // monkey and the tiger, the name nearer to the file wins, and a bare frame number is passed
    // over.
    for (auto [path, drawing] : cases) EXPECT_THAT(drawnFirst(rows, path), testing::StartsWith(drawing)) << path;
}

TEST(PictureRows, TablesFillBlanksAndTheMostExactPatternWins) {
    // A named blank takes only the keys of its table. In a row, {dog.0} is the key itself, {dog}
    // the first value and {dog.2} the second, so rex gives "rex", "wolf" and the size [30, 20].
    PictureRows rows = rowsFrom(R"({
        "{dog}": {"rex": ["wolf", [30, 20]], "daisy": ["poodle", 50]},
        "{food}": ["bone"],
        "{0}/{1}.png": "text {0} {1}",
        "{0}/walk_{1}.png": {"draw": "text walk", "frames": [1, 3]},
        "{dog}/{0}.png": {"draw": "{dog.0} is a {dog}", "size": "{dog.2}"},
        "bowl/{food}.png": "emoji {food}"
    })");
    EXPECT_EQ(drawnFirst(rows, "rex/sit.png"), "rex is a wolf");
    EXPECT_EQ(rows.find("rex/sit.png").row.height, 20);
    // tom is not in the table, so the row for dogs doesn't fit, and the one with two free blanks
    // is used.
    EXPECT_EQ(drawnFirst(rows, "tom/sit.png"), "text tom sit");
    EXPECT_EQ(drawnFirst(rows, "tom/walk_1.png"), "text walk");
    EXPECT_EQ(drawnFirst(rows, "bowl/bone.png"), "emoji bone");
    EXPECT_EQ(rows.find("tom/walk_1.png").frame.progress(), 0);
    // Frames run from 1 to 3, so frame 1 is at progress 0 and frame 3 at 1. The leading zero
    // doesn't matter.
    EXPECT_EQ(rows.find("tom/walk_03.png").frame.progress(), 1);
    // Blanks from tables and counted frames are filled in, while a free blank stays as it is.
    EXPECT_THAT(rows.paths("test", 8), testing::IsSupersetOf({"daisy/{0}.png", "{0}/walk_3.png", "bowl/bone.png"}));
}

TEST(PictureRows, ASlipInAFileIsOneLogLineWithItsNameAndTheOthersStillCount) {
    // Among the slips are files cut short, lists nested 100000 deep and more, which must not
    // exhaust the stack, rows that exist already and blanks without a table. The pattern c_{1}
    // counts as a repeat of c_{0}.
    const std::string slips[] = {R"({"a.png": )",
                                 R"({"words": null})",
                                 R"({"words": {"bg": []}})",
                                 std::string(200000, '['),
                                 "{\"a.png\":" + std::string(100000, '[') + std::string(100000, ']') + "}",
                                 "[]",
                                 R"({"b.png": "shape heart"})",
                                 R"({"c_{1}.png": "shape heart"})",
                                 R"({"{dog}.png": "emoji dog"})",
                                 R"({"{dog}": 7})"};
    for (const std::string& json : slips) {
        // New rows for each slip, so that the count below is of this slip alone.
        PictureRows rows = rowsFrom(R"({"b.png": "shape star", "c_{0}.png": "shape star"})");
        engine::keepLog(true);
        EXPECT_FALSE(rows.add(json, "broken.json")) << json.substr(0, 40);
        EXPECT_THAT(engine::takeLog(), testing::HasSubstr("Missing content: picture file broken.json: "));
        engine::keepLog(false);
        EXPECT_EQ(rows.slips().size(), 1u);
        // The row that was there before must survive a later file that is refused.
        EXPECT_EQ(drawnFirst(rows, "b.png"), "shape star");
    }
}

TEST_F(Drawings, ASetFileHasEachPartWhereItIsDrawn) {
    // The knee lies inside the leg and so is no part of its own, and the hat is drawn only with
    // the word "party". Neither may turn up in the set.
    write("drawings/pair.svg", R"(<svg viewBox="0 0 40 20" stroke="none"><rect id="body" width="40" height="8"/>
        <g id="leg"><rect id="knee" y="8" width="4" height="12"/></g><rect id="leg_2" x="36" y="8" width="4" height="12"/>
        <rect id="hat" when="party" width="9" height="9"/></svg>)");
    write("pictures/sets.json", R"({"json/bad.json": {"draw": "svg pair"}, "json/pair.json":
        {"name": "pair", "draw": "svg pair", "at": [100, 50], "parts": {"body": {"isShadow": false}}}})");
    StandInPictures pictures(folder, folder + "/cache");
    // This entry has a drawing but lacks the other keys of a set, so no file is made.
    EXPECT_FALSE(pictures.findSet("json/bad.json"));
    std::string text;
    // With a zero byte as the delimiter, one call reads the whole text.
    std::getline(std::ifstream(pictures.findSet("json/pair.json").value()), text, '\0');
    rapidjson::Document made, expected;
    made.Parse(text.c_str());
    // The lower left corner is at (100, 50), and a part's place is its middle, with y upwards. The
    // leg spans y 8 to 20 in a drawing 20 high, so its middle 14 becomes 50 + 20 - 14 = 56, and x
    // is 100 + 2. The second leg shares the picture of the first.
    expected.Parse(R"({"name": "pair", "partsList": [
        {"objectId": "body", "imageUri": "pair/body.png", "isShadow": false, "zorder": 1, "w": 40, "h": 8, "x": 120, "y": 66},
        {"objectId": "leg", "imageUri": "pair/leg.png", "isShadow": true, "zorder": 2, "w": 4, "h": 12, "x": 102, "y": 56},
        {"objectId": "leg_2", "imageUri": "pair/leg.png", "isShadow": true, "zorder": 3, "w": 4, "h": 12, "x": 138, "y": 56}]})");
    // Compares the parsed values, so spacing and the order of keys don't count.
    EXPECT_TRUE(made.operator==(expected)) << text;
}

TEST_F(Drawings, ASlipInARowOrADrawingIsNamed) {
    write("drawings/torn.svg", "<svg>\n<g></svg>");
    write("drawings/loop.svg", R"(<svg viewBox="0 0 9 9"><use href="loop"/></svg>)");
    write("drawings/odd.svg", "<svg viewBox='0 0 9 9'>\n<rect fill='bleu'/></svg>");
    // Each row is paired with a piece of the message that must come. It names the offending word
    // or, for a broken drawing, its file and line.
    const std::pair<const char*, const char*> cases[] = {
        {"7", "\"draw\" takes a text (test)"},
        {R"({"size": "large", "draw": "shape star"})", "\"size\" takes"},
        {R"({"draw": {"draw": "shape star", "att": 1}})", "att"},
        {R"({"draw": "shape star", "move": "dance"})", "dance"},
        {R"({"draw": "shape star", "cut": "jigsaw 2x2 2 0"})", "no such piece"},
        {R"("emoji {3}")", "{3}"},
        {R"("tile qwertz sky")", "qwertz"},
        {R"("svg none")", "none.svg"},
        {R"("svg ../drawings/cart")", "no drawing"},
        {R"("svg cart sadd")", "sadd"},
        {R"("svg cart only=wheel")", "wheel"},
        {R"("svg cart hair=red")", "hair"},
        {R"("svg torn")", "torn.svg, line 2"},
        {R"("svg loop")", "uses itself"},
        {R"("svg odd")", "odd.svg, line 2: there is no colour \"bleu\""},
    };
    // One painter for all cases, so a fault in one drawing must not disturb the next.
    Painter painter(folder + "/drawings");
    for (auto [row, named] : cases)
        EXPECT_THAT(faultOf(painter, rowsFrom(std::string("{\"a.png\": ") + row + "}").find("a.png")),
                    testing::HasSubstr(named));
}

TEST_F(Drawings, OneFileGivesVariantsPartsAndFrames) {
    const struct {
        const char* row;
        int frame;
        std::uint32_t body, lamp;
    } cases[] = {
        {R"("svg cart")", 0, Red, Green},
        {R"("svg cart 00f")", 0, Blue, Green},
        {R"("svg cart off")", 0, Red, Black},
        {R"("svg cart only=lamp")", 0, Clear, Green},
        {R"("svg cart without=lamp")", 0, Red, Clear},
        {R"("silhouette 0000ff svg cart")", 0, Blue, Blue},
        {R"({"draw": "svg cart drive", "frames": [1, 3]})", 1, Red, Green},
        {R"({"draw": "svg cart drive", "frames": [1, 3]})", 3, Red, Clear},
        {R"({"draw": "svg cart", "frames": [1, 3]})", 3, Red, Green},
        {R"({"draw": ["svg cart only=body", {"draw": "svg cart 00f", "inside": true}]})", 0, Blue, Clear},
    };
    // (10, 10) is inside the body and (25, 15) inside the lamp at rest. In frame 3 of 3 the lamp
    // has moved by 10 to x 30, so its sample point is clear. Without the word "drive" the same
    // frame changes nothing.
    for (const auto& each : cases) {
        Pixels pixels = draw(each.row, each.frame);
        EXPECT_EQ(pixels.at(10, 10), each.body) << each.row;
        EXPECT_EQ(pixels.at(25, 15), each.lamp) << each.row;
    }
}

TEST_F(Drawings, ASeeThroughGroupIsKeptInALayerThatIsFlippedOrTurned) {
    // Only the right half is painted, and the square size below stretches the drawing to 40 by 40.
    // The opacity belongs to the group and not to the rectangle.
    write("drawings/pane.svg", R"(<svg viewBox="0 0 20 10" stroke="none" preserveAspectRatio="none">
        <g opacity="0.6"><rect x="10" width="10" height="10" fill="00f"/></g></svg>)");
    const struct {
        std::string keys;
        int x, y;
        std::uint32_t color;
    } cases[] = {
        {R"("flip": true)", 10, 20, 0x0000FF99},
        {R"("flip": true, "opacity": 0.334)", 10, 20, 0x0000FF33},
        {R"("turn": 45)", 28, 28, 0x0000FF99},
        {R"("turn": 180)", 10, 20, 0x0000FF99},
    };
    for (const auto& each : cases) {
        Pixels pixels = draw(R"({"size": [40, 40], "draw": {"draw": "svg pane", )" + each.keys + "}}");
        EXPECT_EQ(pixels.at(each.x, each.y), each.color) << each.keys;
        // The point opposite through the middle must be empty, which shows that the half was
        // really moved and not doubled.
        EXPECT_EQ(pixels.at(40 - each.x, 40 - each.y), Clear) << each.keys;
    }
}

TEST_F(Drawings, OneOfOursTakesTheEmojisPlace) {
    std::filesystem::create_directories(folder + "/drawings/things");
    // Twice as wide as high, so that the size of the result shows that the drawing was used and
    // not the emoji. The second symbol has a name that no emoji has.
    write("drawings/things/fruit.svg", R"(<svg><symbol id="red_apple" viewBox="0 0 40 20" colors="main=f00">
        <rect width="40" height="20" fill="main" stroke="none"/></symbol><symbol id="whatnot" viewBox="0 0 40 20">
        <rect width="40" height="20" fill="0f0" stroke="none"/></symbol></svg>)");
    const std::pair<const char*, std::uint32_t> cases[] = {
        {"emoji red apple", Red},
        {"emoji apples", Red},
        {"emoji whatnot", Green},
        {"emoji 0000ff apple", Blue},
        {"silhouette 0000ff emoji apple", Blue},
        {"outline emoji apple", White},
    };
    for (auto [drawing, color] : cases) {
        Pixels pixels = draw(std::string(R"({"size": 60, "draw": ")") + drawing + "\"}");
        // The size 60 is for the longer side, so the height is 30.
        EXPECT_EQ(std::pair(pixels.width, pixels.height), std::pair(60, 30)) << drawing;
        EXPECT_EQ(pixels.at(30, 15), color) << drawing;
    }
    EXPECT_EQ(draw(R"({"size": [60, 60], "draw": "tile apple sky"})").at(30, 30), Red);
}

TEST_F(Drawings, APartCutOutKeepsTheScaleOfTheWholeAndTellsItsPlace) {
    // The whole is 40 wide and is drawn at 80, so everything doubles: the lamp at (20, 10) with 10
    // by 10 comes to (40, 20) with 20 by 20.
    Pixels lamp = draw(R"({"size": 80, "draw": "svg cart only=lamp", "cut": "tight"})");
    EXPECT_EQ(std::tuple(lamp.place.x, lamp.place.y, lamp.width, lamp.height), std::tuple(40, 20, 20, 20));
    EXPECT_THAT(lamp.all, testing::Each(Green));
    // Named with #, the part is a drawing of its own and is as wide as it is in the cart.
    Pixels alone = draw(R"("svg cart#lamp")");
    EXPECT_EQ(alone.width, 10);
    EXPECT_THAT(alone.all, testing::Each(Green));
}

TEST_F(Drawings, APartWithStraightLinesIsNoLargerThanItsInk) {
    // The two lines have no height of their own, only their stroke. They lie within the rectangle,
    // so the part must measure just the rectangle's 20 by 10.
    write("drawings/wall.svg", R"(<svg viewBox="0 0 100 100" stroke="none"><g id="brick">
        <rect x="60" y="70" width="20" height="10" fill="f00"/>
        <path fill="none" stroke="000" stroke-width="2" d="M64 73h12m-12 4h12"/></g></svg>)");
    Pixels brick = draw(R"("svg wall#brick")");
    EXPECT_EQ(std::pair(brick.width, brick.height), std::pair(20, 10));
}

TEST_F(Drawings, JigsawPiecesMakeTheWholeWithoutGapOrOverlap) {
    constexpr int Width = 120, Height = 80;
    // Sums up the opacity that all pieces together give each pixel of the whole.
    std::vector<int> cover(Width * Height);
    int knobs = 0;
    for (int piece = 1; piece <= 6; ++piece) {
        Pixels pixels =
            draw(R"({"size": [120, 80], "draw": "scene sky", "cut": "jigsaw 3x2", "frames": [1, 6]})", piece);
        // A cell is 40 by 40, and a piece has a margin around it for knobs. The two points, 50
        // apart, lie in the left and the right margin at half height.
        knobs += (pixels.at(5, 30) != Clear) + (pixels.at(55, 30) != Clear);
        for (int i = 0; i < pixels.width * pixels.height; ++i) {
            // A piece tells its place in the whole, so its pixels can be put back there. Clear
            // pixels are skipped first, since the margin may reach beyond the whole.
            int x = int(pixels.place.x) + i % pixels.width, y = int(pixels.place.y) + i / pixels.width;
            if (pixels.all[i] != Clear) cover.at(y * Width + x) += int(pixels.all[i] & 255);
        }
    }
    EXPECT_EQ(knobs, 4);  // one on each upright seam
    // Along a seam two partly covered pixels should add up to about 255. A gap would stay below
    // the range, and a doubled pixel would reach 510.
    EXPECT_THAT(cover, testing::Each(testing::AllOf(testing::Gt(200), testing::Lt(310))));
}

TEST(Pictures, OutlinesArePureAndTheirWhiteIsEnclosed) {
    Painter painter("content/drawings");
    for (std::string thing : {"svg house", "svg dog", "shape star", "emoji red apple", "letter A"}) {
        Pixels pixels(painter.draw(showing("outline " + thing), "a.png", 2.4));
        // As a set this allows no half-tones at the edges, so there is no softening of lines at
        // all.
        EXPECT_EQ(std::set(pixels.all.begin(), pixels.all.end()), std::set({Clear, Black, White})) << thing;
        int leaks = 0;
        // Starts at 1, because each pixel is compared with the one to its left and the one above.
        for (int y = 1; y < pixels.height; ++y)
            for (int x = 1; x < pixels.width; ++x)
                for (std::uint32_t neighbour : {pixels.at(x - 1, y), pixels.at(x, y - 1)})
                    leaks += (pixels.at(x, y) ^ neighbour) == (White ^ Clear);
        // Only a white pixel beside a clear one differs in all 32 bits. Black differs from white
        // in the colour alone and from clear in the opacity alone.
        EXPECT_EQ(leaks, 0) << thing;
    }
}

TEST(Pictures, HaveTheSizeThatTheirRowNames) {
    PictureRows rows = rowsFrom(R"({
        "both.png": {"size": [100, 20], "draw": "emoji dog"},
        "long.png": {"size": 60, "draw": "shape bar"},
        "frame_{0}.png": {"size": 50, "draw": "shape circle", "move": "grow"}
    })");
    // Gives the real size of the canvas, not what the row says.
    auto sizeOf = [&](const char* path) {
        Coverage c = coverageOf(rows.find(path), path);
        return std::pair(c.width, c.height);
    };
    EXPECT_EQ(sizeOf("both.png"), std::pair(100, 20));
    // A single number is the longer side, and the height follows from the shape.
    EXPECT_EQ(sizeOf("long.png").first, 60);
    EXPECT_EQ(sizeOf("frame_1.png"), sizeOf("frame_7.png"));  // or an animation would jump
    // The canvas stays the same and the circle on it grows.
    EXPECT_LT(coverageOf(rows.find("frame_1.png"), "frame_1.png").visible,
              coverageOf(rows.find("frame_7.png"), "frame_7.png").visible);
}

TEST(Pictures, LinesOfOneHeightAreWrittenEquallyLarge) {
    // The ink of a line is the number of its visible pixels.
    auto inkOf = [](const std::string& word) {
        PictureAnswer answer = showing("line " + word);
        answer.row.width = 200, answer.row.height = 20;
        return coverageOf(answer, "a.png").visible;
    };
    // If letters were fitted to the line's own outline, "arm", which has nothing above or below
    // its small letters, would come out larger than "fly". Then the two words apart would have
    // more ink than together.
    EXPECT_NEAR(inkOf("arm") + inkOf("fly"), inkOf("arm fly"), inkOf("arm") / 10);
}

TEST(Pictures, LetteringCanBePaintedOnManyThreadsAtOnce) {
    std::string letters;  // more than the font library keeps for all sizes
    for (char letter = '!'; letter <= '~'; ++letter) letters += letter;
    std::vector<std::thread> painters;
    // The threads differ by 0.07 to 0.35 in size and the steps by 0.5, so none of the 900 sizes is
    // used twice. Nothing is compared: the test passes if the threads get through without a crash.
    for (int painter = 0; painter < 6; ++painter)
        painters.emplace_back([&letters, painter] {
            for (int size = 0; size < 150; ++size) {  // each size has glyphs of its own
                Canvas canvas(30 + size * 0.5 + painter * 0.07, 20, 1);
                drawText(canvas, letters, Lettering::Outlined);
            }
        });
    for (std::thread& painter : painters) painter.join();
}

TEST(PictureContent, EveryFileIsReadNoRowStandsTwiceAndEveryRowCanBeDrawn) {
    PictureRows rows;
    rows.read("content/pictures");
    EXPECT_THAT(rows.slips(), testing::IsEmpty());
    Painter painter("content/drawings");
    for (const std::string& pattern : rows.paths("", 2)) {
        // Puts examples into the free blanks, so that the pattern becomes a path that can be
        // looked up.
        const std::string path = withExamples(pattern, rows, painter);
        const PictureAnswer answer = rows.find(path);
        // A guess here would mean that the path made from a row doesn't lead back to any row.
        EXPECT_FALSE(answer.guessed) << path;
        EXPECT_EQ(answer.row.absent ? "" : faultOf(painter, answer, path), "") << path;
    }
}

// A row like "emoji {0}" is only as good as the names that catalogues and scenes put into it.
TEST(PictureContent, WhatTheContentPutsIntoARowsBlanksCanBeDrawn) {
    PictureRows rows;
    rows.read("content/pictures");
    const std::set<std::string> paths = picturesNamedIn("content/json");
    // Without this the loop would pass with nothing to check.
    EXPECT_THAT(paths, testing::Not(testing::IsEmpty()));
    Painter painter("content/drawings");
    for (const std::string& path : paths) {
        const PictureAnswer answer = rows.find(path);
        // A path that is its own pattern has no blanks, and the test above draws such rows
        // already.
        if (answer.guessed || answer.row.absent || answer.pattern == path) continue;
        EXPECT_EQ(faultOf(painter, answer, path), "") << path;
    }
}

TEST(PictureContent, EveryDrawingCanBeDrawnWithEachOfItsWords) {
    Painter painter("content/drawings");
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/drawings")) {
        if (file.path().extension() != ".svg") continue;
        // The name that a row would use is the path below the folder without its ending, for
        // example things/fruit.
        std::string name = file.path().lexically_relative("content/drawings").replace_extension();
        // The painter lists the ways to order each drawing, so a new word in a file is tested
        // without a change here.
        for (const std::string& order : painter.drawings().ordersOf(name))
            EXPECT_EQ(faultOf(painter, showing("svg " + order)), "") << order;
    }
}

TEST(PictureContent, EveryKnownWordNamesSomethingThatCanBeDrawn) {
    Painter painter("content/drawings");
    std::ifstream file("content/pictures/words.json");
    std::string text(std::istreambuf_iterator<char>(file), {});
    for (std::string kind : {"emoji ", "shape ", "scene ", "sign "}) {
        // Searches the raw text instead of parsing it, so drawings are found at any depth. Each
        // one ends at the next quote or semicolon.
        for (auto at = text.find('"' + kind); at != std::string::npos; at = text.find('"' + kind, at + 1)) {
            std::string drawing = text.substr(at + 1, text.find_first_of("\";", at + 1) - at - 1);
            // The kind followed by three dots is no drawing and is let through.
            EXPECT_TRUE(drawing == kind + "..." || faultOf(painter, showing(drawing)).empty()) << drawing;
        }
    }
}

TEST(Pictures, EmojiAreFoundByWhatChildrenCallThem) {
    const std::pair<const char*, const char*> cases[] = {
        {"apple", "🍎"},   {"apples", "🍎"},      {"dog", "🐕"},          {"car", "🚗"},
        {"ladybug", "🐞"}, {"green apple", "🍏"}, {"strawberries", "🍓"}, {"ice cream", "🍨"},
        {"bus", "🚌"},     {"leaves", "🍁"},      {"qwertz", ""},        {"", ""},
    };
    // Plurals, phrases and everyday names have to be found. An unknown or empty word gives an
    // empty text.
    for (auto [word, emoji] : cases) EXPECT_EQ(emojiFor(word), emoji) << word;
}

TEST_F(Drawings, AreDrawnOnceAndAnewWhenTheirRowOrAFileTheyUseChanges) {
    auto find = [&](const char* json) {
        write("pictures/a.json", json);
        // Each call makes a new object, so only the cache folder is left from the call before. The
        // same path means that the kept picture was used, another that it was drawn anew.
        return StandInPictures(folder, folder + "/cache").find("a.png", 2).value_or("none");
    };
    std::string cart = find(R"({"a.png": "svg cart"})");
    EXPECT_EQ(find(R"({"a.png": "svg cart"})"), cart);
    EXPECT_NE(find(R"({"a.png": {"draw": "svg cart", "size": 9}})"), cart);
    writeLamp("00f");
    // The row is the first one again. Only the lamp's file has changed, which the cart uses from
    // another file.
    EXPECT_NE(find(R"({"a.png": "svg cart"})"), cart);
    EXPECT_EQ(find(R"({"a.png": "absent"})"), "none");
}

TEST_F(Drawings, WhatIsMissingIsLoggedAlsoWhenItsStandInWasKept) {
    write("pictures/a.json", R"({"a.png": "emoji qwertz"})");
    // The second round finds the pictures in the cache and must log the same as the first.
    for (int start = 0; start < 2; ++start) {
        engine::keepLog(true);
        StandInPictures pictures(folder, folder + "/cache");
        // Even a row that can't be drawn and a path without a row give a picture.
        EXPECT_TRUE(pictures.find("a.png", 1));
        EXPECT_TRUE(pictures.find("dog.png", 1));
        std::string log = engine::takeLog();
        engine::keepLog(false);
        EXPECT_THAT(log, testing::HasSubstr("Missing content: picture a.png can't be drawn: there is no emoji"));
        EXPECT_THAT(log, testing::HasSubstr("Missing content: picture dog.png has no row"));
    }
}

TEST(StandInPictures, CanBeReadBackPixelForPixel) {
    // Runs, small and large steps, changes of opacity, and a colour that comes again.
    std::vector<std::uint8_t> pixels;
    // A fixed start value gives the same pixels on each run.
    std::minstd_rand random(1);
    for (int i = 0; i < 64 * 40; ++i) {
        // Three of seven pixels repeat the one before, which the first can't do. The byte four
        // places back is the same channel of the previous pixel, because bytes are added one at a
        // time.
        bool run = i % 7 < 3 && i > 0;
        for (int c = 0; c < 4; ++c)
            pixels.push_back(run ? pixels[pixels.size() - 4] : std::uint8_t(i % 5 ? 100 + random() % 6 : random()));
    }
    std::string file = engine::files().writable() + "packed.qoi";
    engine::files().write(file, packPicture(pixels, 64, 40));
    // Read by SDL's own loader, so the packing is checked against another implementation.
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> read(IMG_Load(file.c_str()), SDL_FreeSurface);
    ASSERT_TRUE(read);
    ASSERT_EQ(read->format->format, SDL_PIXELFORMAT_RGBA32);
    // Compared row by row, because the surface may have padding after the 256 bytes of a row.
    for (int y = 0; y < 40; ++y)
        ASSERT_EQ(std::memcmp(static_cast<char*>(read->pixels) + y * read->pitch, &pixels[y * 64 * 4], 64 * 4), 0) << y;
}
