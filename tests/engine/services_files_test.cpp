/*
 * Checks how files are found, written and kept apart, and how values convert and survive a
 * property list. The file tests work in a folder of their own below the writable one and make a
 * subfolder of it the package. As files() is shared, the fixture remembers the package and search
 * paths and puts them back. The value tests need none of this.
 */
#include "engine/files.h"
#include "engine/value.h"

#include <climits>
#include <filesystem>

using namespace engine;

namespace {

class FilesTest : public ::testing::Test {
protected:
    // The old settings are read in the initializers, before the body replaces the package.
    FilesTest()
        : folder_(files().writable() + "files_test/"), package_(files().package()), paths_(files().searchPaths()) {
        files().makeFolder(folder_ + "package/ipad");
        files().makeFolder(folder_ + "package/fonts");
        files().setPackage(folder_ + "package");
    }
    ~FilesTest() override {
        files().setStandIn(nullptr);
        files().setSearchPaths(paths_);
        files().setPackage(package_);
        files().remove(folder_);
    }
    const std::string folder_, package_;
    const std::vector<std::string> paths_;
};

TEST_F(FilesTest, whatAKilledProcessLeftHalfWrittenGoesAtTheNextStart) {
    // A temporary file carries the id of the process writing it. 999999999 is above the largest id
    // Linux gives out, so its writer can't be running.
    const std::string leftOver = folder_ + "progress.json.999999999-26.tmp";
    const std::string inWork = folder_ + "progress.json." + std::to_string(getpid()) + "-1.tmp";
    for (const std::string& file : {leftOver, inWork, folder_ + "other.tmp"}) files().write(file, "{");
    // Setting the writable folder, even to the same one, clears up as a start does. It keeps the
    // file with this process's id and the one whose name has no id at all.
    files().setWritable(files().writable());
    EXPECT_FALSE(files().exists(leftOver));
    EXPECT_TRUE(files().exists(inWork));
    EXPECT_TRUE(files().exists(folder_ + "other.tmp"));
}

TEST_F(FilesTest, whatWasWrittenIntoARelativeFolderIsFoundAgain) {
    const std::string before = files().writable();
    // Writing into a missing folder fails, so setWritable() has to create this one.
    files().setWritable(std::filesystem::relative(folder_ + "mine"));
    const std::string drawing = files().writable() + "drawing.png";
    files().write(drawing, "a house");
    EXPECT_EQ(files().text(drawing), "a house");
    // The fixture doesn't restore the writable folder, so the test does.
    files().setWritable(before);
}

TEST_F(FilesTest, looksAlongTheSearchPathsThenInThePackage) {
    files().write(folder_ + "package/a.png", "root");
    files().write(folder_ + "package/ipad/a.png", "ipad");
    files().write(folder_ + "package/b.png", "only here");
    // "a.png" isn't in fonts, so ipad answers before the package's root. "ipad/a.png" is in
    // neither search path and is found from the root. A full path is taken as it stands.
    files().setSearchPaths({"fonts", "ipad"});
    EXPECT_EQ(files().text("a.png"), "ipad");
    EXPECT_EQ(files().text("ipad/a.png"), "ipad");
    EXPECT_EQ(files().text("b.png"), "only here");
    EXPECT_EQ(files().text(folder_ + "package/a.png"), "root");
    EXPECT_EQ(files().fullPath("c.png"), "");
    EXPECT_EQ(files().read("c.png"), std::nullopt);
    EXPECT_TRUE(files().folderExists("ipad"));
    EXPECT_FALSE(files().exists("ipad"));
    EXPECT_FALSE(files().exists(""));
}

TEST_F(FilesTest, namesFromOutsideDontLeadOutOfThePackage) {
    // The file really exists, so a false below comes from the path and not from a missing file.
    files().write(folder_ + "secret.json", "{}");
    files().write(folder_ + "package/a..b.json", "{}");
    // The second goes down one folder and up two; the "." in the third doesn't count as a step
    // down. Dots within a name, or a ".." that stays inside the package, do no harm.
    for (const char* path : {"../secret.json", "ipad/../../secret.json", "./../secret.json"})
        EXPECT_FALSE(files().exists(path)) << path;
    for (const char* path : {"a..b.json", "ipad/../a..b.json"}) EXPECT_TRUE(files().exists(path)) << path;
}

TEST_F(FilesTest, writesWholeOrNotAtAll) {
    const std::string file = folder_ + "saved";
    ASSERT_TRUE(files().write(file, "first"));
    // The length, 4 + 1 + 4 = 9, is needed because a plain literal would end at the zero.
    ASSERT_TRUE(files().write(file, std::string("with\0zero", 9)));
    EXPECT_EQ(files().text(file), std::string("with\0zero", 9));
    // A folder can't be replaced by a file: the failure is told and leaves nothing behind.
    files().makeFolder(folder_ + "taken/inside");
    EXPECT_FALSE(files().write(folder_ + "taken", "text"));
    EXPECT_FALSE(files().write(folder_ + "missing/file", "text"));
    EXPECT_TRUE(files().folderExists(folder_ + "taken/inside"));
    // A temporary file left by one of the failed writes would be a fourth entry.
    int left = 0;
    for ([[maybe_unused]] const auto& entry : std::filesystem::directory_iterator(folder_)) ++left;
    EXPECT_EQ(left, 3);  // the package, the saved file and the folder
}

TEST_F(FilesTest, aFileWithAnUnreadableBlockIsLikeAMissingOne) {
    // On Linux this opens, but reading from its start fails because nothing is mapped at address
    // 0. A read error must give nullopt and not an empty text.
    std::filesystem::create_symlink("/proc/self/mem", folder_ + "broken");
    ASSERT_TRUE(files().exists(folder_ + "broken"));
    EXPECT_EQ(files().read(folder_ + "broken"), std::nullopt);
}

TEST_F(FilesTest, standInsAnswerOnlyForWhatIsToBeOpened) {
    std::vector<std::string> asked;
    files().setStandIn([&](std::string_view path) -> std::optional<std::string> {
        // Sounds are looked for on a thread of their own, perhaps still those of an earlier test.
        if (!path.ends_with(".png")) return std::nullopt;
        asked.emplace_back(path);
        return path == "ball.png" ? std::optional<std::string>("/made/ball.png") : std::nullopt;
    });
    files().write(folder_ + "package/real.png", "picture");
    EXPECT_FALSE(files().exists("ball.png"));
    EXPECT_EQ(files().openable("ball.png"), "/made/ball.png");
    EXPECT_EQ(files().openable("none.png"), "");
    EXPECT_EQ(files().openable("real.png"), folder_ + "package/real.png");
    EXPECT_EQ(files().openable(folder_ + "gone.png"), "");
    // exists() doesn't ask, nor does openable() for a file that is there or for a full path. Only
    // the two missing names of the package get this far.
    EXPECT_THAT(asked, ::testing::ElementsAre("ball.png", "none.png"));
}

TEST(ValueTest, convertsWithoutFailing) {
    struct Row {
        Value value;
        int number;
        double real;
        bool truth;
        std::string text;
    };
    // Text gives the number it begins with, or 0. Only "0" and "false" are false as text, so "no"
    // and even the empty text are true. 1e300 is held at INT_MAX, and 0.1f is compared as a
    // widened float, which isn't the double 0.1. Lists and maps give 0, false and no text.
    const Row rows[] = {
        {{}, 0, 0, false, ""},
        {7, 7, 7, true, "7"},
        {-1, -1, -1, true, "-1"},
        {0.1f, 0, 0.1f, true, "0.1"},
        {2.5, 2, 2.5, true, "2.5"},
        {1e300, INT_MAX, 1e300, true, "1e+300"},
        {true, 1, 1, true, "true"},
        {"12.7 apples", 12, 12.7, true, "12.7 apples"},
        {"0", 0, 0, false, "0"},
        {"false", 0, 0, false, "false"},
        {"no", 0, 0, true, "no"},
        {"", 0, 0, true, ""},
        {ValueList{1, 2}, 0, 0, false, ""},
        {ValueMap{{"a", 1}}, 0, 0, false, ""},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.value.description());
        EXPECT_EQ(row.value.asInt(), row.number);
        EXPECT_DOUBLE_EQ(row.value.asDouble(), row.real);
        EXPECT_EQ(row.value.asBool(), row.truth);
        EXPECT_EQ(row.value.asString(), row.text);
    }
    EXPECT_TRUE(Value(3).asList().empty());
}

TEST(ValueTest, propertyListsComeBackAsTheyWere) {
    // The hard cases for XML: signs to be escaped, a "\r\n" that a parser would turn into "\n",
    // blanks that might be trimmed, and an empty key.
    const ValueMap map{
        {"text", "<a> & \"b\"\r\n"},
        {"blank", "  "},
        {"empty", ""},
        {"emoji", "🐄"},
        {"number", -42},
        {"real", 0.1},
        {"yes", true},
        {"no", false},
        {"list", ValueList{1, "two", ValueList{}, ValueMap{{"x", 1.5}}}},
        {"map", ValueMap{{"", "no key"}}},
    };
    EXPECT_EQ(parsePropertyList(toPropertyList(map)), map);
    // A list that breaks off gives an empty map and not the part already read. In the next one, a
    // key without a value is dropped and the rest kept.
    EXPECT_EQ(parsePropertyList("<plist><dict><key>a</key><integer>1"), ValueMap());
    EXPECT_EQ(parsePropertyList("<plist><dict><key>a</key><key>b</key><true/></dict></plist>"),
              (ValueMap{{"b", true}}));
}

}  // namespace
