// Which banner a quiz asks for, in an edition with a slot for each quiz and in one without.
#include "common/Utilities.h"
#include "tests/play/Player.h"

namespace {

// {0} becomes "true" or "false" and decides whether the edition allows quizzes their own slots.
constexpr std::string_view Settings = R"(<xliff><app id="Tallycove"><platform id="Android"><custom>
    <gamePageAdSupport>true</gamePageAdSupport><globalAdSkipThresshold>0</globalAdSkipThresshold>
    <hasIndividualQuizAdIdSupport>{0}</hasIndividualQuizAdIdSupport></custom></platform></app></xliff>)";
// This list holds a single slot, the one the case expects, under the platforms android and linux.
constexpr std::string_view Slots = R"(<xliff><app><platform id="android,linux">
    <ad-unit id="{0}"><ad><type>banner</type></ad></ad-unit></platform></app></xliff>)";

TEST(QuizBanners, MostQuizzesHaveASlotOfTheirOwnWhereTheEditionAllowsIt) {
    // The same quiz can change its slot with the setting: MonkeyQuiz has its own when it is on and
    // shares QuizPage when it is off. Some rows don't follow the setting, such as SightWordsQuiz,
    // which keeps its own slot without it, and JigsawWordQuiz, which shares even with it.
    const struct {
        const char* game;
        bool hasOwnSlots;
        const char* slot;
    } cases[] = {{"MonkeyQuiz", true, "WHAdId_MonkeyQuiz_Top"},
                 {"MonkeyQuiz", false, "WHAdId_QuizPage_Top"},
                 {"JigsawWordQuiz", true, "WHAdId_QuizPage_Top"},
                 {"SightWordsQuiz", false, "WHAdId_SightWordsQuiz_Top"},
                 {"BodyPartsV2Quiz", false, "WHAdId_Charts_Top"},
                 {"LearnToWriteWords", true, "WHAdId_LearnToWriteWords_Top"},
                 {"LearnToWriteV3", true, "WHAdId_QuizPage_Top"},
                 {"ColorTheObjects", true, "WHAdId_ColorTheObjectsQuiz_Top"},
                 {"ColorTheObjectsQuizV3", true, "WHAdId_QuizPage_Top"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.game);
        play::Tablet tablet;
        // Both files must be replaced before the tablet plays, and each case gets a fresh tablet
        // so that none inherits the settings of another.
        tablet.replaces("config/Tallycove.xlf",
                        WhApp::Utilities::format(Settings, each.hasOwnSlots ? "true" : "false"));
        tablet.replaces("ads/TallycoveAdsInfo.xlf", WhApp::Utilities::format(Slots, each.slot));
        tablet.play([&each](play::Player& child) {
            child.opensGame(each.game);
            child.waits(1);
            // One second after opening, the slot must have been asked for exactly once.
            EXPECT_EQ(child.reported("showAd", each.slot), 1);
        });
    }
}

}  // namespace
