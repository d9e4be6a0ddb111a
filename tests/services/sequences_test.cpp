/*
 * Checks the number sequences that are offered to a child and how progress through them is kept. A
 * SequencePool puts sequences in order from easy to hard, and a SequenceManager holds an index
 * into that order, moves it after each recorded result and makes questions from the sequence it
 * points to. Progress is stored under the manager's name and has to outlast a restart. Chance
 * plays a part in the order and in the questions, so several tests compare without order or count
 * over many draws.
 */
#include "services/SequenceManager.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing::ElementsAre;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {

struct Sequences : PackageTest {
    Ref<SequenceManager> manager = SequenceManager::create("game", 5);
};

}  // namespace

TEST_F(Sequences, GoFromEasyToHard) {
    const SequencePool pool(5);
    ASSERT_EQ(pool.size(), 235);
    std::vector<std::vector<int>> first;
    // All four start at 1, with steps of 1 to 4. Their order among themselves is left open.
    for (int i = 0; i < 4; ++i) first.push_back(pool.getSequenceAtIndex(i));
    EXPECT_THAT(first, UnorderedElementsAre(ElementsAre(1, 2, 3, 4, 5), ElementsAre(1, 3, 5, 7, 9),
                                            ElementsAre(1, 4, 7, 10, 13), ElementsAre(1, 5, 9, 13, 17)));
    std::vector<int> starts;
    for (int i = 0; i < pool.size(); ++i) starts.push_back(pool.getSequenceAtIndex(i).front());
    // Sorting the pairs (2, 3), (4, 5) up to (232, 233) undoes a swap of neighbours: starts of 3
    // and 2 in one pair become 2 and 3. A sequence that strayed further would still break the
    // order.
    for (std::size_t i = 2; i + 1 < starts.size(); i += 2) std::sort(&starts[i], &starts[i] + 2);
    EXPECT_TRUE(std::ranges::is_sorted(starts)) << "but for neighbours that changed places";
    EXPECT_THAT(pool.getSequenceAtIndex(234), ElementsAre(87, 90, 93, 96, 99));
    // The index just past the end gives an empty sequence.
    EXPECT_THAT(pool.getSequenceAtIndex(235), SizeIs(0));
    const SequencePool other(5);
    int moved = 0;
    for (int i = 0; i < pool.size(); ++i) moved += pool.getSequenceAtIndex(i) != other.getSequenceAtIndex(i);
    EXPECT_GT(moved, 0) << "a little variety";
}

TEST_F(Sequences, ThoseMadeByHandComeFirst) {
    // The three numbers are taken as they are, although the pool is made for a length of 5.
    ship("json/sequences/initial_sequence_data.json",
         R"({"Tallycove": [{"items": [7, 8, 9]}], "Other": [{"items": [1]}]})");
    EXPECT_THAT(SequencePool(5).getSequenceAtIndex(0), ElementsAre(7, 8, 9));
}

TEST_F(Sequences, TheChildMovesOnWithoutMistakesAndBackWithAny) {
    EXPECT_EQ(manager->getProgressionIndex(), 0);
    // The index is already 0, so mistakes can't move it lower. The calls after that lead from 0 to
    // 1 to 2, and the single mistake back to 1.
    manager->recordExperience(2);
    EXPECT_EQ(manager->getProgressionIndex(), 0);
    manager->recordExperience(0);
    manager->recordExperience(0);
    manager->recordExperience(1);
    restart();
    EXPECT_EQ(SequenceManager::create("game", 5)->getProgressionIndex(), 1);
    EXPECT_EQ(SequenceManager::create("other", 5)->getProgressionIndex(), 0);
}

TEST_F(Sequences, AChildWhoseProgressIsDamagedBeginsAgain) {
    // An index below 0 counts as 0, so the next success leads to 1 and not to -4.
    manager->setProgressionIndex(-5);
    EXPECT_THAT(manager->getSubSequence(), SizeIs(5));
    manager->recordExperience(0);
    EXPECT_EQ(manager->getProgressionIndex(), 1);
}

TEST_F(Sequences, AfterTheLastOneComeLateOnesByChance) {
    manager->setProgressionIndex(10000);
    std::set<std::vector<int>> seen;
    for (int i = 0; i < 100; ++i) seen.insert(manager->getSubSequence());
    EXPECT_GT(seen.size(), 20u);
    // The set sorts its sequences by their first number, so begin() holds the smallest start that
    // was seen, and all of the others are above 40 too.
    EXPECT_GT(seen.begin()->front(), 40);
    manager->recordExperience(0);
    // After a success the index is brought down from 10000 to the size of the pool, one past its
    // last sequence.
    EXPECT_EQ(manager->getProgressionIndex(), SequencePool::getInstance(5)->size());
}

TEST_F(Sequences, OptionsHoldTheAnswerAndWrongOnesBesides) {
    // The answer is the last number, 20, and the wrong options go on in steps of 4.
    EXPECT_THAT(manager->getOptions({4, 8, 12, 16, 20}, 4), UnorderedElementsAre(20, 24, 28, 32));
    for (int i = 0; i < 50; ++i) ASSERT_THAT(manager->getSequenceData(4)->commonValues, SizeIs(1)) << "a beginner";
    int secondBlanks = 0;
    manager->setProgressionIndex(50);
    for (int i = 0; i < 200; ++i) {
        const auto data = manager->getSequenceData(4);
        ASSERT_THAT(data->options, SizeIs(4));
        ASSERT_THAT(data->commonValues, testing::Contains(data->sequence.back()));
        for (int blank : data->commonValues) ASSERT_THAT(data->sequence, testing::Contains(blank));
        secondBlanks += data->commonValues.size() == 2;
    }
    // 31 of 100 makes 62 of 200. The standard deviation is about 6.5, so a margin of 40 is some
    // six times that and chance will hardly fail the test.
    EXPECT_NEAR(secondBlanks, 62, 40) << "in 31 of 100 cases";
}
