/*
 * Checks that a data folder can be claimed only once and that the program still starts where
 * nothing can be written.
 */
#include "desktop/Launch.h"

#include "engine/files.h"
#include "engine/system.h"

using namespace engine;

TEST(Launch, ADataFolderServesOneProgramAtATime) {
    keepLog(true);
    EXPECT_TRUE(desktop::claimData(files().writable() + "claimed"));
    EXPECT_TRUE(desktop::claimData(files().writable() + "another"));
    // The closing slash doesn't make it another folder.
    EXPECT_FALSE(desktop::claimData(files().writable() + "claimed/"));
    EXPECT_THAT(takeLog(), testing::HasSubstr("already running"));
    keepLog(false);
}

TEST(Launch, AFullDiskStillGivesWhatItHolds) {
    const auto startOnAFullDisk = [] {
        desktop::prepare({.data = "/proc/self"});  // where files lie, and no byte more fits
        // Ends at once, without running destructors or exit handlers.
        std::_Exit(files().exists(files().writable() + "status") ? 0 : 1);
    };
    EXPECT_EXIT(startOnAFullDisk(), testing::ExitedWithCode(0), "");
}
