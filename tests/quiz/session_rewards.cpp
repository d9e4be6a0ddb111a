// Stickers, and the story along which they are earned.
#include "controls/interactive/TouchableSprite.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"
#include "quiz/framework/rewards/StickersDatabaseManager.h"
#include "quiz/framework/rewards/StoryPageLayer.h"
#include "tests/quiz/session_page.h"

using namespace session;

namespace {

// Sets up the sticker collection and puts boards straight onto the stage, without a quiz page
// around them. The tests write files or stored settings first and then call start, since that is
// when the managers take them up.
struct Rewards : QuizPageTest {
    StickersDatabaseManager& stickers = *StickersDatabaseManager::getInstance();
    StoryManager& story = *StoryManager::getInstance();

    void shipStickers(int count) {
        std::string list;
        for (int i = 1; i <= count; ++i)
            list += (i > 1 ? ", " : "") + ("{\"id\": \"s" + std::to_string(i) + "\", \"path\": \"s.png\"}");
        ship("json/stickerboard_v2/stickers.json", "{\"stickersList\": [" + list + "]}");
        start();
    }
    static std::vector<std::string> ids(const std::vector<StickerV2MetaSchema>& list) {
        std::vector<std::string> names;
        for (const auto& sticker : list) names.push_back(sticker.id);
        return names;
    }
    template <class Board>
    Board* put(Board* board) {
        Scene* scene = Scene::create();
        scene->add(board);
        stage().replaceScene(scene);
        stage().step();
        return board;
    }
};
using Ids = std::vector<std::string>;

}  // namespace

TEST_F(Rewards, TheCollectionGrowsAndIsKept) {
    EXPECT_EQ(stickers.getAvailableStickersCount(), 0);  // nothing is shipped, and nothing breaks
    shipStickers(6);
    // Earned out of order on purpose, so that the checks below can tell the order of earning from
    // the order of the list.
    for (auto id : {"s2", "s5", "s4", "s1"}) stickers.markStickerAsEarned(id);
    // After the restart the answers must come from what was stored.
    start();
    // Six less the four earned leaves s3 and s6. Asking for three gives the two there are.
    EXPECT_EQ(ids(stickers.getStickersForSelection(3)), (Ids{"s3", "s6"}));
    // Skips two of s2, s5, s4, s1 and takes up to three, which leaves s4 and s1 in the order of
    // earning. A start beyond the end, such as 9, gives an empty list.
    EXPECT_EQ(ids(stickers.getEarnedStickers(2, 3)), (Ids{"s4", "s1"}));
    EXPECT_EQ(ids(stickers.getEarnedStickers(9, 3)), Ids{});
    EXPECT_TRUE(stickers.isStickerAlreadyEarned("s5"));
}

TEST_F(Rewards, AChildMayChangeItsMindAboutASticker) {
    shipStickers(4);
    auto* board = put(StickerBoard2Layer::create(StickerBoard2Layer::Selection));
    int left = 0;
    board->setOnHideCallback([&](Node*) { ++left; });
    auto sticker = [&](const char* id) { return static_cast<StickerSprite*>(DomUtils::querySelector(board, id)); };
    // A sticker that was picked has left its original place, so the position tells which one is
    // chosen.
    auto isHome = [&](const char* id) { return sticker(id)->position() == sticker(id)->getOriginalPosition(); };

    board->onTouchesBegan({{.location = sticker("s1")->worldPosition()}});
    // Much shorter than the full second below, so the second touch follows close on the first.
    stage().play(0.1f);  // and at once another one
    board->onTouchesBegan({{.location = sticker("s2")->worldPosition()}});
    stage().play(1);
    EXPECT_TRUE(isHome("s1"));
    EXPECT_FALSE(isHome("s2"));

    board->onNextButtonTouched();
    EXPECT_EQ(left, 1);
    // The last choice alone is kept, and it must reach both the sticker collection and the app
    // score. s1 was touched too but appears in neither.
    EXPECT_EQ(stickers.getEarnedStickersList(), Ids{"s2"});
    EXPECT_EQ(QuizManager::getInstance()->getAppScore().stickers, Ids{"s2"});
}

TEST_F(Rewards, ABoardWithoutPicturesCanBeLeft) {
    ship("json/stickerboard_v2/stickers.json", R"({"stickersList": [{"id": "lost", "path": "lost.jpg"}]})");
    start();
    auto* board = put(StickerBoard2Layer::create(StickerBoard2Layer::Selection));
    int left = 0;
    board->setOnHideCallback([&](Node*) { ++left; });
    stage().play(1);
    // Loops over a copy, because a tap may change the board's children while the loop runs.
    for (const auto& child : std::vector(board->children()))
        if (dynamic_cast<TouchableSprite*>(child.get())) tap(child->worldPosition());
    stage().play(1);
    EXPECT_EQ(left, 1);
    // Leaving without a choice earns nothing, so the sticker is still available.
    EXPECT_EQ(stickers.getAvailableStickersCount(), 1);
}

TEST_F(Rewards, TheAlbumShowsTenToAPage) {
    shipStickers(30);
    for (int i = 1; i <= 25; ++i) stickers.markStickerAsEarned("s" + std::to_string(i));
    auto* album = put(StickerBoard2Layer::create(StickerBoard2Layer::EarnedStickers));
    auto shown = [&] {
        int count = 0;
        // Adds one for a child that is a StickerSprite and zero for others, such as buttons or
        // page marks.
        for (const auto& child : album->children()) count += dynamic_cast<StickerSprite*>(child.get()) != nullptr;
        return count;
    };
    EXPECT_EQ(shown(), 10);
    // 25 earned stickers fill pages of 10, 10 and 5, so there is a third mark but no fourth. The
    // five that are shipped but not earned don't count.
    EXPECT_TRUE(DomUtils::querySelector(album, "PaginationItemIndex_3"));
    EXPECT_FALSE(DomUtils::querySelector(album, "PaginationItemIndex_4"));
    // Pages count from one: page 3 holds the 21st to the 25th sticker.
    album->handleStickerboardPageUpdate(3);
    EXPECT_EQ(shown(), 5);
}

TEST_F(Rewards, GoodQuizzesLeadAlongTheStory) {
    ship("json/story/Tallycove.json",
         R"({"milestones": [{"nStickers": 2, "minStarPerSticker": 2, "goldCoins": 5}, {}]})");
    start();
    EXPECT_FALSE(story.isEligibleForReward());
    std::string rewards;
    // Three quizzes with at least two stars make a sticker here. 3, 2 and 3 count and the 1
    // between them doesn't, so the fourth quiz brings the first reward. After another 1, three
    // more good ones bring the second with the eighth quiz.
    for (int stars : {3, 1, 2, 3, 1, 3, 3, 3}) {
        story.onScoreEarnedEvent("SortItOut", stars, 3);
        rewards += story.isEligibleForReward() ? 'x' : '.';
    }
    EXPECT_EQ(rewards, "...x...x");

    start();
    // Read after a restart, so this is the stored state. Two stickers completed milestone 0, which
    // paid its 5 coins once and moved the story to milestone 1, sticker 0. The last earned sticker
    // is still number 1 of milestone 0.
    const StoryStateSchema& state = *story.getState();
    EXPECT_EQ((std::vector{state.currMilestoneIdx, state.currStickerIdx, state.lastEarnedStickerMilestoneIdx,
                           state.lastEarnedStickerIdx, state.totalGoldCollected}),
              (std::vector{1, 0, 0, 1, 5}));
}

TEST_F(Rewards, AStoryTakesUpStickersThatWereEarnedBefore) {
    ship("json/objectMeta/sticker_animal_set0.json", R"({"name": "sticker_animal_set0", "objectList": [
        {"objectId": "a1"}, {"objectId": "a2"}, {"objectId": "a3"}, {"objectId": "a4"}, {"objectId": "a5"}]})");
    start();
    // Goes through QuizManager, so the stickers are on record before a story exists. a4 is left
    // out and is the one still to be earned below.
    for (auto id : {"a1", "a2", "a3", "a5"}) QuizManager::getInstance()->onStickerEarned({.sticker = id});
    start();
    EXPECT_EQ(story.getState()->currStickerIdx, 0);  // there is no story yet
    const StickerDataSchema sets = QuizManager::getInstance()->getStickersData();
    ASSERT_EQ(sets.size(), 1u);
    EXPECT_EQ(sets[0].earnedstickers.size(), 4u);
    EXPECT_EQ(sets[0].stickers.size(), 1u);

    ship("json/story/Tallycove.json", R"({"milestones": [{}, {}]})");
    start();
    // Four earlier stickers are enough to pass a milestone with default values, and its coin is
    // paid as well.
    EXPECT_EQ(story.getState()->currMilestoneIdx, 1);
    EXPECT_EQ(story.getState()->totalGoldCollected, 1);

    // With stickers to offer, the answer below can't be false merely because the collection is
    // empty.
    shipStickers(6);
    story.onScoreEarnedEvent("SortItOut", 3, 3);
    EXPECT_FALSE(story.isEligibleForReward());  // nothing is owed from before
}

TEST_F(Rewards, StickersComeEverMoreRarely) {
    // Each case gives stickers earned, quizzes played and whether a sticker is due. With none
    // earned, 3 and 7 are due but 4 isn't; with 14 earned, 4 is due, so the count of stickers
    // shifts the rhythm.
    const std::tuple<int, int, bool> cases[] = {
        {0, 3, true}, {0, 4, false}, {0, 7, true}, {14, 4, true}, {105, 11, false}};
    for (const auto& [earned, played, due] : cases) {
        AppScore score;
        score.nQuizPlayed = played;
        score.stickers.assign(std::size_t(earned), "x");
        // Written straight into the stored settings, which saves playing the quizzes. The restart
        // makes the manager read it.
        AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(score));
        start();
        EXPECT_EQ(QuizManager::getInstance()->isEligibleForSticker(), due) << earned << ", " << played;
    }
}

TEST_F(Rewards, TheBoatSailsOnWhenTheStickerIsChosen) {
    ship("json/story/Tallycove.json", R"({"milestones": [{"nStickers": 2, "nQuizPerSticker": 1}, {}]})");
    start();
    // One quiz per sticker and two stickers per milestone, so two good quizzes complete the first
    // milestone.
    for (int i = 0; i < 2; ++i) story.onScoreEarnedEvent("SortItOut", 3, 3);
    auto* page = make<StoryPageLayer>();
    page->load("", true);
    put(page);
    EXPECT_TRUE(DomUtils::querySelector(page, "handHint"));
    page->onStickerClick();
    stage().step();
    EXPECT_FALSE(DomUtils::querySelector(page, "handHint"));
    stage().play(4);  // the milestone's treasure comes on board
    // No check follows: a second click after the milestone is done just has to go through without
    // breaking.
    page->onStickerClick();
}

TEST_F(Rewards, ClosingTheStoryUncoversThePageBeneath) {
    open(PlayAll);
    // The story lies on top of the current scene and doesn't replace it. One press of back must
    // take away the layer alone, leaving the same controller and quiz on stage.
    StoryPageLayer::show();
    stage().step();
    pressBack();
    EXPECT_FALSE(stage().scene()->child(StoryPageLayer::SceneTag));
    EXPECT_TRUE(isOnPage());
    EXPECT_EQ(played(), "SortItOut");
}

TEST_F(Rewards, AShortRowShowsEarnedAndLockedStickers) {
    std::string objects;
    for (int i = 0; i < 12; ++i)
        objects += (i ? ", " : "") + ("{\"objectId\": \"sticker_animal_set0_" + std::to_string(i) + "\"}");
    ship("json/objectMeta/sticker_animal_set0.json", "{\"objectList\": [" + objects + "]}");
    QuizManager& manager = *QuizManager::getInstance();
    // Each case gives stickers earned, row length, open and locked. Of 12 stickers, 6 earned and a
    // row of 4 show 2 and 2. When one kind runs short the other fills up: 2 earned leave 4 of 6
    // places locked, and 11 earned leave one locked sticker, so 5 are open.
    const std::tuple<int, int, int, int> cases[] = {{2, 6, 2, 4}, {11, 6, 5, 1}, {6, 4, 2, 2}, {0, 0, 0, 0}};
    for (const auto& [earned, count, open, locked] : cases) {
        AppScore score;
        for (int i = 0; i < earned; ++i) score.stickers.push_back("sticker_animal_set0_" + std::to_string(i));
        AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(score));
        start();
        int shownOpen = 0, shownLocked = 0;
        // The choice yields the counter itself, so the increment lands on one of the two.
        for (const Sprite* sticker : manager.getFirstNStickers(count))
            ++(DomUtils::getData<StickerSchema>(sticker, "StickerSchema")->isearned ? shownOpen : shownLocked);
        EXPECT_EQ(std::pair(shownOpen, shownLocked), std::pair(open, locked)) << earned << " earned";
    }
}

TEST_F(Rewards, EachStickerThatWasNotChosenIsOfferedAgain) {
    ship("json/story/Tallycove.json", R"({"milestones": [{"nStickers": 3, "nQuizPerSticker": 1}]})");
    for (const auto& [shipped, expected] : {std::pair{6, "xxx."}, {2, "xx.."}}) {
        // Clears what the first round stored, or its chosen stickers and story would carry over
        // into the second. shipStickers then restarts with the cleared state.
        for (auto key : {StoryManager::StateDbKey, StoryManager::AlbumDbKey, StickersDatabaseManager::DatabaseKey})
            AppManager::userSettings()->setKey(key, "");
        shipStickers(shipped);
        // Earns all three stickers of the milestone without choosing one, so three are owed.
        for (int i = 0; i < 3; ++i) story.onScoreEarnedEvent("SortItOut", 3, 3);
        std::string offered;
        for (int i = 0; i < 4; ++i) {
            // What is owed has to outlast a restart before each offer.
            start();
            story.onScoreEarnedEvent("SortItOut", 3, 3);
            offered += story.isEligibleForReward() ? 'x' : '.';
            // Choosing one settles one debt. With 6 shipped, three rounds offer and the fourth has
            // nothing owed; with 2 shipped, the collection is empty after two. The at(0) relies on
            // an offer being made just when a sticker is left.
            if (story.isEligibleForReward()) stickers.markStickerAsEarned(stickers.getStickersForSelection(1).at(0).id);
        }
        EXPECT_EQ(offered, expected) << shipped << " stickers";
    }
}

// An earlier version stored how many the album held when the last one was earned.
TEST_F(Rewards, AStickerThatWaitsSinceAnEarlierVersionIsOfferedOnce) {
    shipStickers(6);
    // Set after the restart, so the story manager must look at this value later than at its start.
    AppManager::userSettings()->setKey(StoryManager::AlbumDbKey, "1");
    std::string offered;
    // With s1 the album holds 1, the same as the stored count, so a sticker still waits and is
    // offered. With s2 it holds 2, more than the stored 1, so that one counts as chosen and
    // nothing more is offered.
    for (auto chosen : {"s1", "s2", "s3"}) {
        stickers.markStickerAsEarned(chosen);
        story.onScoreEarnedEvent("SortItOut", 3, 3);
        offered += story.isEligibleForReward() ? 'x' : '.';
    }
    EXPECT_EQ(offered, "x..");
}

TEST_F(Rewards, TheStoryPageNeedsNoPictures) {
    ship("json/story/Tallycove.json", R"({"milestones": [{"nQuizPerSticker": 1}]})");
    start();
    files().setStandIn({});
    // Pictures already loaded would hide the lack of files, so they are dropped as well.
    textures().dropAll();
    auto* page = put(make<StoryPageLayer>());
    page->load("", false);
    page->onScoreEarnedEvent();
    // The highlight has to appear even though its pictures can't be loaded.
    EXPECT_TRUE(DomUtils::querySelector(page, "stickerHighlight"));
}
