// What the games of several pages have in common: reports, ad slots, music and the way back.
#include "tests/play/journeys/Reported.h"

using namespace play;

namespace {

// Takes five activity pages through the same short visit: open, hear the music, count one ad
// request, press back, then read the reports. Every page runs in a play of its own, so counts
// begin anew and SCOPED_TRACE names the page that failed. Both alphabet pages share context and ad
// slot, which leaves pageName as the only thing in their reports that tells them apart.
TEST(Journeys, EachReportsItsVisitAndAsksForItsOwnAd) {
    const struct {
        std::string game, pageName, context, adSlot;
    } journeys[] = {
        {"AlphabetActivityPageV2", "alphabetactivityv2", "Alphabet_activity", "WHAdId_AlphabetActivity_Top"},
        {"AlphabetActivityPageV3", "alphabetactivityv3", "Alphabet_activity", "WHAdId_AlphabetActivity_Top"},
        {"SnailActivityPage", "snailactivity", "Snail_activity", "WHAdId_SnailActivity_Top"},
        {"VaccumActivityPage", "vaccumactivity", "Vacuum_activity", "WHAdId_VaccumCleaner_Top"},
        {"ColoringActivityPageV2", "coloringactivityv2", "coloring_activity",
         "WHAdId_ColoringActivityV2_Interstitial"}};
    for (const auto& journey : journeys)
        play::play([&journey](Player& child) {
            SCOPED_TRACE(journey.game);
            child.opensGame(journey.game);
            EXPECT_TRUE(child.heardId("phonics_background"));
            // Exactly one request is allowed; asking again for the same slot would fail as surely
            // as not asking.
            EXPECT_EQ(child.reported("showAd", journey.adSlot), 1);
            child.pressesBack();
            child.waits(1);
            EXPECT_TRUE(child.page().ends_with("id=Tallycove"));
            EXPECT_EQ(timesReported(child, journey.context + "_start"), 1);
            EXPECT_EQ(timesReported(child, journey.context + "_exit"), 1);
            // The report is copied because operator[] may add a missing key. A report without a
            // context gets an empty one, which fails the prefix test below and is skipped.
            for (Report report : child.reports()) {
                if (!report.parameters["context"].starts_with(journey.context)) continue;
                EXPECT_EQ(report.parameters["pageName"], journey.pageName);
            }
        });
}

}  // namespace
