// A child earns stickers and looks at them.
#include "common/ProtocolHandler.h"
#include "controls/ui/DomUtils.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"
#include "quiz/framework/rewards/StickersDatabaseManager.h"
#include "quiz/framework/rewards/StoryManager.h"
#include "quiz/framework/rewards/StoryPageLayer.h"
#include "quiz/framework/session/QuizManager.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

// Stops as soon as the scoreboard is up, so a caller can check at once whether the sticker board
// has come as well. The child is still on the quiz's page then.
void playsAQuiz(Player& child) {
    child.opensGame("BalloonPopQuiz");
    child.solves();
    child.waitsForScoreboard();
}

// Along the voyage.
play::Nodes litStickers(const Player& child) {
    // A sticker counts as lit when its picture has the plain colour white; one that is tinted is
    // left out.
    return child.seesAll(
        [](Node* node) { return node->tag() == StoryPageLayer::StickerImageTag && node->color() == Color3::White; });
}

}  // namespace

// Both runs use one tablet, so the second starts with what the first has stored. A new tablet in
// between would make the check of the restart meaningless.
TEST(Stickers, TheThirdQuizEarnsOneThatIsKeptOverARestart) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        tablet.play([](Player& child) {
            for (int quiz = 1; quiz <= 3; ++quiz) {
                if (quiz > 1) child.leaves();
                playsAQuiz(child);
                // For the first two quizzes both sides are false, and for the third both are true,
                // so a board that comes too early fails just as one that doesn't come.
                EXPECT_EQ(child.sees<StickerBoard2Layer>() != nullptr, quiz == 3);
            }
            child.waitsForWords("sticker");
            child.takesPicture("three to choose from");
            child.taps("sticker_bird_set0_parrot");
            child.waits(1);
            child.takesPicture("one is chosen");
            child.tapsPicture("next_button_4");
            child.waits(1);
            EXPECT_FALSE(child.sees<StickerBoard2Layer>());
            // The app ends here without leaving the page, so the choice must have been stored by
            // now.
            child.killsTheApp();
        });
        tablet.play([](Player& child) {
            child.waitsForHome();
            child.taps("sticker");
            child.waitsFor<StickerBoard2Layer>();
            child.takesPicture("the album");
            EXPECT_TRUE(child.seesPicture("parrot"));
            // The lion wasn't chosen. Without this check an album that showed stickers not yet
            // earned would pass.
            EXPECT_FALSE(child.seesPicture("lion"));

            ProtocolHandler::getInstance()->execute(std::string(ProtocolHandler::Stickers));
            child.waits(3);
            child.takesPicture("the voyage");
            const play::Nodes lit = litStickers(child);
            // An assertion, not an expectation, because lit.front() below needs at least one node.
            ASSERT_EQ(lit.size(), 1u);
            EXPECT_THAT(child.pictureOf(lit.front()), testing::HasSubstr("parrot"));
        });
    }
}

// The third quiz earns a sticker, so six hurried quizzes leave two to be chosen. The seventh and
// the eighth quiz then bring the board once each, though neither is a third one.
TEST(Stickers, AChildWhoHurriedOnChoosesEachOneLater) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("BalloonPopQuiz");
        for (int quiz = 0; quiz < 6; ++quiz) {
            child.solves();
            // The tap follows the last answer directly, without a wait for the scoreboard; the
            // next quiz is then solved without opening the game again.
            child.taps("nextButton");
            EXPECT_FALSE(child.sees<StickerBoard2Layer>());
        }
        StoryPageLayer::show();
        child.waits(1);
        EXPECT_TRUE(litStickers(child).empty()) << "none is chosen yet";
        StoryPageLayer::hide();
        for (const char* sticker : {"sticker_bird_set0_parrot", "sticker_animal_set0_lion"}) {
            child.solves();
            child.waitsFor<StickerBoard2Layer>();
            child.waitsForWords("sticker");
            child.takesPicture("one of those from before");
            child.taps(sticker);
            child.waits(1);
            child.tapsPicture("next_button_4");
            child.waits(1);
        }
        EXPECT_EQ(StickersDatabaseManager::getInstance()->getEarnedStickersCount(), 2);
    });
}

// Only the quiz manager is told of the sticker here, whereas the story of the full album below
// also calls markStickerAsEarned. The album still has to show it after a restart.
TEST(Stickers, ThoseFromBeforeThereWasAnAlbumAreInIt) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.waitsForHome();
        QuizManager::getInstance()->onStickerEarned({.sticker = "sticker_bird_set0_parrot"});
        child.killsTheApp();
    });
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.taps("sticker");
        child.waitsFor<StickerBoard2Layer>();
        EXPECT_TRUE(child.seesPicture("parrot"));
    });
}

// No quiz is played: the story manager is told of 420 scores directly, which keeps a whole voyage
// short enough for a test.
TEST(Stickers, TheStoryEarnsEveryOneAndAllPagesShowThem) {
    play::playOnBothFrames([](Player& child) {
        child.waitsForHome();
        StickersDatabaseManager* album = StickersDatabaseManager::getInstance();
        for (int quiz = 0; quiz < 420; ++quiz) {
            StoryManager::getInstance()->onScoreEarnedEvent("", 1, 3);
            // Turns 0 to 314 leave their rewards unclaimed. The remaining 105 turns claim at most
            // one sticker each, so rewards from the hurried part have to be still there for the
            // album to be emptied.
            const bool isInAHurry = quiz < 315;
            if (isInAHurry || !StoryManager::getInstance()->isEligibleForReward()) continue;
            // An eligible child must have something to choose: at(0) throws if the selection is
            // empty.
            const std::string id = album->getStickersForSelection(1).at(0).id;
            album->markStickerAsEarned(id);
            QuizManager::getInstance()->onStickerEarned({.sticker = id});
        }
        EXPECT_EQ(album->getAvailableStickersCount(), 0);

        child.opens(std::string(ProtocolHandler::Storypage));
        child.taps("PaginationItemIndex_10");
        child.waits(1);
        child.takesPicture("a full album");
        EXPECT_EQ(child.seesPictures("common/stickers/").size(), 10u);
        child.opens("appprotocol://page?id=stickerboard");
        child.takesPicture("the cards");
        EXPECT_FALSE(child.seesPicture("lockedStickers"));
        StoryPageLayer::show();
        child.waits(3);
        child.takesPicture("the last island");
        EXPECT_TRUE(child.seesPicture("boat"));
        EXPECT_TRUE(child.seesPicture("end_island"));
        EXPECT_TRUE(child.seesText("Level 22"));
        // The sky has to reach the right edge of the screen, with less than one unit to spare: on
        // a stage 800 wide it must end beyond 799.
        EXPECT_GT(child.seesPicture("stickerboard/sky")->worldBox().maxX(), stage().visibleSize().width - 1);
        EXPECT_NE(child.sees<LoadingBar>()->picture()->shownColor(), Color3::White);
    });
}

// The paused stroke comes first and the same stroke is repeated after resuming. The second result
// proves that the stroke does hit the sea, so the first one fails to move it only because of the
// pause.
TEST(Stickers, TheSeaFollowsTheFingerUnlessItsTouchesArePaused) {
    play::play([](Player& child) {
        child.waitsForHome();
        StoryPageLayer::show();
        StoryPageLayer* page = child.waitsFor<StoryPageLayer>();
        auto isDragged = [&] {
            const Node* sea = page->child(StoryPageLayer::ParallaxTag);
            const float before = sea->position().x;
            child.strokes({{300, 300}, {200, 300}});
            child.waits(2);
            // The finger goes 100 to the left and the sea has to follow by more than 50: from x =
            // 0 it must end below -50. The two seconds before this let a movement that outlasts
            // the touch count too.
            return sea->position().x < before - 50;
        };
        page->pauseTouchEventListener();
        EXPECT_FALSE(isDragged());
        page->resumeTouchEventListener();
        EXPECT_TRUE(isDragged());
    });
}

// The file is valid JSON, but its milestones are the number 5. The story must then give way: the
// scoreboard still comes, and the log names the file.
TEST(Stickers, WithABrokenStoryQuizzesEndOnTheScoreboard) {
    play::Tablet tablet;
    tablet.replaces("json/story/Tallycove.json", R"({"milestones": 5})");
    tablet.play([](Player& child) {
        playsAQuiz(child);
        EXPECT_FALSE(child.sees<StickerBoard2Layer>());
        EXPECT_THAT(child.log(), testing::HasSubstr("no milestones in json/story/Tallycove.json"));
    });
}
