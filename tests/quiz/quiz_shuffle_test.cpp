/*
 * Checks the shuffle, through the code it returns and the spread of its results, and the choice of
 * score button by screen shape.
 */
#include "quiz/framework/QuizUtils.h"
#include "tests/support/package.h"

using namespace WhApp;

TEST(QuizShuffle, ReportsWhereEachElementStood) {
    for (int count : {0, 1, 2, 17, 256}) {
        std::vector<int> before(std::size_t(count), 0);
        std::iota(before.begin(), before.end(), 100);
        std::vector<int> after = before;
        // The code has two hex digits per element, giving its old index. The largest index that
        // fits is ff, or 255, hence 256 elements as the upper case.
        const std::string code = QuizUtils::random_shuffle_quiz(after.begin(), after.end());
        ASSERT_EQ(code.size(), 2 * after.size());
        for (std::size_t i = 0; i < after.size(); ++i)
            EXPECT_EQ(after[i], before[std::stoul(code.substr(2 * i, 2), nullptr, 16)]) << code;
    }
}

TEST(QuizShuffle, GivesEveryOrder) {
    std::map<std::string, int> orders;
    for (int i = 0; i < 600; ++i) {
        std::string three = "abc";
        QuizUtils::random_shuffle_quiz(three.begin(), three.end());
        ++orders[three];
    }
    ASSERT_EQ(orders.size(), 6u);
    // Three letters have 6 orders, so about 100 of the 600 rounds fall on each. Asking for more
    // than 50 leaves wide room for chance.
    for (const auto& [order, times] : orders) EXPECT_GT(times, 50) << order;
}

TEST_F(PackageTest, TheScoreButtonIsSmallerOnNarrowScreens) {
    for (const auto& [name, width] : {std::pair{"score_button.png", 100}, {"score_button_small.png", 60}})
        ship(std::string("common/chrome/buttons/") + name, Image::create(width, 40));
    // At scale 1 the width in points equals the width of the picture in pixels, so it tells which
    // picture was taken.
    stage().setContentScale(1);
    const std::pair<Size, float> screens[] = {{{1366, 768}, 100}, {{1024, 768}, 60}};
    for (const auto& [frame, width] : screens) {
        stage().setFrameSize(frame);
        EXPECT_EQ(QuizUtils::createScoreButton()->contentSize().width, width);
    }
}
