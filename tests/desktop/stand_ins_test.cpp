/*
 * Checks that a request for a file the package lacks is answered with a made-up file from a cache
 * folder. The fixture builds a package with one picture, sets the search paths and then switches
 * the made-up files on; the tests ask through engine::files() and look at the paths and sizes that
 * come back. These settings belong to the shared engine, so the destructor takes them back.
 * Pictures are painted in the background, so code that cuts or deletes their files waits first.
 */
#include "desktop/StandIns.h"

#include "engine/coming_pictures.h"
#include "engine/files.h"
#include "engine/texture.h"

#include <filesystem>
#include <fstream>
#include <ranges>

namespace fs = std::filesystem;

// A package with one picture of its own; everything else is made up.
class StandInsTest : public testing::Test {
protected:
    StandInsTest() {
        fs::create_directories(root + "/content/ipad");
        std::ofstream(root + "/content/ipad/real.png") << "a real picture";
        engine::files().setPackage(root + "/content");
        engine::files().setSearchPaths({"audio_mid", "ipad"});
        desktop::useStandIns(root + "/content", root + "/cache");
    }
    // A picture still being painted could otherwise be written into the folder while it is being
    // removed.
    ~StandInsTest() override {
        engine::files().setStandIn(nullptr);
        engine::files().setSearchPaths({});
        engine::awaitAllPictures();
        fs::remove_all(root);
    }
    bool isMadeUp(std::string_view path) { return engine::files().openable(path).starts_with(root + "/cache/"); }
    std::string root = engine::files().writable() + "stand_ins";
};

TEST_F(StandInsTest, FillInOnlyWhatThePackageLacks) {
    EXPECT_THAT(engine::files().openable("real.png"), testing::EndsWith("content/ipad/real.png"));
    for (const char* path : {"missing.png", "deep/er/missing.jpg", "word.mp3", "ipad/missing.png"})
        EXPECT_TRUE(isMadeUp(path)) << path;
    // "ipad" is a search path, so both spellings must lead to the same made-up file.
    EXPECT_EQ(engine::files().openable("ipad/apple.png"), engine::files().openable("apple.png"));
    EXPECT_THAT(engine::files().openable("fonts/round.ttf"), testing::EndsWith(".ttf"));
}

TEST_F(StandInsTest, NeverAnswerForOtherPlacesOrKinds) {
    // The second path enters one folder and climbs out of two, so it ends outside the package like
    // the first.
    for (std::string path : {std::string("../missing.png"), std::string("a/../../missing.png"),
                             std::string("/missing.png"), engine::files().writable() + "photo.png",
                             std::string("json/missing.json"), std::string("missing"), std::string("")})
        EXPECT_EQ(engine::files().openable(path), "") << path;
}

TEST_F(StandInsTest, LeaveExistenceTestsTruthful) {
    EXPECT_FALSE(engine::files().exists("missing.png"));
    EXPECT_EQ(engine::files().fullPath("missing.png"), "");
}

TEST_F(StandInsTest, AreMadeAnewWhereAPowerCutHasLeftThemEmpty) {
    for (const char* path : {"apple.png", "word.mp3"}) {
        // A painting that ended after the cut below would fill the file by itself and hide whether
        // the second request made it anew.
        const auto made = [path] {
            const std::string file = engine::files().openable(path);
            engine::awaitAllPictures();
            return file;
        };
        fs::resize_file(made(), 0);
        EXPECT_GT(fs::file_size(made()), 0u) << path;
    }
}

TEST_F(StandInsTest, HaveTheirTrueSizeWhileTheyAreStillBeingPainted) {
    std::vector<engine::Ref<engine::Texture>> asked;
    for (int i = 0; i < 30; ++i) asked.push_back(engine::textures().get("apple_" + std::to_string(i) + ".png"));
    // Going backwards begins with the picture asked for last, the one most likely to be unpainted
    // still.
    for (const auto& texture : asked | std::views::reverse) {
        ASSERT_TRUE(texture);
        const engine::Image* painted = engine::Image::fromFile(texture->path());
        ASSERT_TRUE(painted);
        EXPECT_EQ(painted->width(), texture->pixelWidth());
        EXPECT_EQ(painted->height(), texture->pixelHeight());
    }
    engine::textures().dropAll();
}
