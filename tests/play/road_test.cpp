// The main road through the app: from the start over the home page into the games and out again.
#include "common/AppManager.h"
#include "quiz/framework/rewards/ScoreboardLayer.h"
#include "quiz/framework/session/QuizManager.h"
#include "tests/play/Player.h"
#include "tests/support/http_server.h"

#include <filesystem>
#include <fstream>

using namespace WhApp;
using play::Player;

namespace {

// Compared as a whole with what page() gives, so it must be spelled exactly like that, slash
// included.
constexpr const char* Home = "appprotocol://scene/?id=Tallycove";

// The big button in the middle of the home page's lower edge.
void tapsPlay(Player& child) {
    // The middle is taken from the stage, so the tap fits wide and narrow frames alike.
    child.taps(Point{stage().center().x, 35});
}

// The tests pick tiles by index and rely on the order of the cluster file: the activity is at 0,
// the quizzes follow from 1.
std::vector<Node*> tilesOf(const Player& child) {
    return child.seesAll("homeTile");
}

// A cluster file of an activity's tile, and after it so many of a quiz.
std::string stripWithQuizzes(int count) {
    const auto tile = [](const std::string& page) {
        return R"({"type": "smallTileTemplateV2", "data": {"image": "common/tiles/BalloonPopQuiz.png",
                   "clicktarget": "appprotocol://page?id=)" +
               page + "\"}}";
    };
    // The activity's tile comes on top of the count, so 3 quizzes make 4 tiles. As it stands
    // first, each quiz can bring its comma along, and a count of 0 still gives a valid list.
    std::string tiles = tile("ActivityPage&name=PoppingBallsActivityLayer");
    for (int i = 0; i < count; ++i) tiles += "," + tile("PlayGroundPage&q1={id=BalloonPopQuiz}");
    return R"({"viewBlocks": [{"type": "HomeTilesListViewBlock", "data": [)" + tiles + "]}]}";
}

// With a home page of its own, whose tiles open games at once.
struct TabletWithGames : play::Tablet {
    explicit TabletWithGames(int quizzes, Size frame = {1366, 768}) : Tablet(frame) {
        // The page only names its cluster file. Both are replaced, so the tiles are exactly those
        // of the strip.
        replaces("json/pages/Tallycove.json", R"({"panel": {"clusters": [{"requestUri": "json/pages/games.json"}]}})");
        replaces("json/pages/games.json", stripWithQuizzes(quizzes));
    }
};

void waitsForQuiz(Player& child) {
    child.waitsFor("quizLayer");
}

// Solves the quiz without a mistake and waits until the stars are lit.
void winsTheQuiz(Player& child) {
    waitsForQuiz(child);
    child.solves();
    child.waitsFor(ScoreboardLayer::Selector);
    child.waits(5);
}

}  // namespace

TEST(Road, PlayLeadsToBalloonsStarsAndTheNextGame) {
    play::Tablet tablet;
    tablet.offers({"BalloonPopQuiz"});
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        child.takesPicture("home");
        tapsPlay(child);
        for (int game = 1; game <= 4; ++game) {
            // The third game gives a sticker instead of the usual scoreboard, and the way on is a
            // different one: first the sticker, then its next button.
            const bool earnsSticker = game == 3;
            waitsForQuiz(child);
            child.solves();
            child.waitsFor(earnsSticker ? "sticker_animal_set0_lion" : ScoreboardLayer::Selector);
            child.waits(5);
            child.takesPicture("scoreboard_" + std::to_string(game));
            // A quiz without a mistake brings three stars, so the totals are 3, 6, 9 and 12.
            EXPECT_EQ(QuizManager::getInstance()->getQuizTotalStars("BalloonPopQuiz"), 3 * game);
            // The finished quiz can still be there under the scoreboard. Its node is kept so that
            // the wait below isn't content with the old layer.
            Node* played = child.sees("quizLayer");
            if (earnsSticker) {
                child.taps("sticker_animal_set0_lion");
                child.waits(1);
                child.tapsPicture("next_button_4");
            } else {
                child.taps(stage().center());  // anywhere on the scoreboard leads on
            }
            // This also ends when there is no quiz layer for a moment. The wait at the head of the
            // loop then covers the rest of the way.
            child.waitsUntil([&] { return child.sees("quizLayer") != played; }, "for the next game");
        }
        child.killsTheApp();
    });
    // The start after the kill has to find all four games' stars in the store: 4 times 3.
    tablet.play([](Player& child) {
        child.waitsForHome();
        EXPECT_EQ(QuizManager::getInstance()->getQuizTotalStars("BalloonPopQuiz"), 12);
    });
}

TEST(Road, TheBackKeyLeadsHomeAndThenToTheExitScreen) {
    play::play([](Player& child) {
        child.waitsForHome();
        tapsPlay(child);
        waitsForQuiz(child);
        child.pressesBack();
        child.waits(0.5f);
        EXPECT_EQ(child.page(), Home);
        // From a game the key leads home. From the home page the same key brings the exit screen,
        // which stays for a while before the app is left.
        child.pressesBack();
        child.waits(1);
        child.takesPicture("exit");
        EXPECT_FALSE(child.hasLeft());
        child.pressesBack();  // more than once doesn't hold the goodbye up
        // Together with the second above, the app has to be gone 1.7 seconds after the key that
        // brought the exit screen, in spite of the further press.
        child.waits(0.7f);
        EXPECT_TRUE(child.hasLeft());
    });
}

TEST(Road, ATileLeadsToItsGameAndTheHomeButtonBack) {
    TabletWithGames(1).play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        // The tile at 0 is the activity's, so what comes up is a game with balls and no quiz
        // layer.
        child.taps(tilesOf(child).at(0));
        child.waitsFor("ball_1");
        child.waits(3);
        child.taps(Point{24, 24});
        child.waitsUntil([&] { return child.page() == Home; }, "for the home page");
        EXPECT_FALSE(tilesOf(child).empty());
    });
}

TEST(Road, TwoHandsOnTwoTilesOpenOneGame) {
    TabletWithGames(2).play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        // Indices 1 and 2 pass over the activity's tile, so both hands lie on quizzes.
        child.tapsTogether({tilesOf(child)[1]->worldPosition(), tilesOf(child)[2]->worldPosition()});
        waitsForQuiz(child);
        // Press and release go out as bare events with no game time between them. The first press
        // is enough to lead home, and the second must not lead any further.
        for (bool pressed : {true, false, true, false}) events().key(KeyEvent::Back, pressed);  // twice at once
        child.waits(0.5f);
        EXPECT_EQ(child.page(), Home);
    });
}

TEST(Road, TheTilesStayWhereTheChildLeftThem) {
    // Four quizzes and the activity make five tiles, on the narrower frame.
    TabletWithGames(4, {1024, 768}).play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        child.taps("fwdButton");
        child.waits(1);
        Node* last = tilesOf(child).back();
        // The place is kept as a number and the tile is looked up again after the game, because
        // the node from before need not outlive the home page.
        float place = last->worldPosition().x;
        child.taps(last);
        waitsForQuiz(child);
        child.pressesBack();
        child.waits(0.5f);
        EXPECT_NEAR(tilesOf(child).back()->worldPosition().x, place, 1);
    });
}

TEST(Road, SessionsAreCountedOverRestarts) {
    play::Tablet tablet;
    // Each play is one start of the app on the same tablet. The counter is stored as text and
    // already stands at 1 in the first.
    for (const char* sessions : {"1", "2", "3"})
        tablet.play([&](Player& child) { EXPECT_EQ(child.stored("SessionCounter"), sessions); });
}

TEST(Road, SettingsSurviveAKill) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.waitsForHome();
        // The address switches the music over, and a new tablet begins with music on. So one call
        // has to leave "false" in the store.
        child.opens("appprotocol://musicToggle");
        child.waits(1);
        child.killsTheApp();
    });
    tablet.play([](Player& child) { EXPECT_EQ(child.stored("music_enabled"), "false"); });
}

TEST(Road, ProgressOutlivesADamagedStore) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame("BalloonPopQuiz");
        winsTheQuiz(child);
        child.waits(2);
    });
    int damaged = 0;
    // Done between two plays, while the app isn't running. Opening the stream for writing empties
    // the file, so nothing of the database is left but these two words.
    for (const auto& file : std::filesystem::directory_iterator(tablet.data())) {
        if (file.path().extension() != ".sqlite") continue;
        std::ofstream(file.path(), std::ios::binary) << "no database";
        ++damaged;
    }
    // With no file damaged the rest would prove nothing, and with a second one there would be a
    // store this test doesn't know of.
    ASSERT_EQ(damaged, 1);
    tablet.play([](Player& child) {
        child.waitsForHome();
        // The three stars must have been kept somewhere besides the .sqlite file.
        EXPECT_EQ(QuizManager::getInstance()->getQuizTotalStars("BalloonPopQuiz"), 3);
    });
}

TEST(Road, ANewerHomePageComesFromTheServerAndStays) {
    TabletWithGames tablet(3);
    // One start of the app. It compares the number of tiles at once and only then waits until the
    // log matches the answer, so the count is what the tablet had before this start's download. An
    // empty answer matches any log and waits for nothing.
    const auto startsWithTiles = [&](std::size_t count, const std::string& answer) {
        tablet.play([&](Player& child) {
            child.waitsForHome();
            EXPECT_EQ(tilesOf(child).size(), count);
            // One of the answers below carries a quiz list without this quiz. What the app knew
            // about it must survive that.
            EXPECT_TRUE(QuizManager::getInstance()->getQuizInfo("BalloonPopQuiz"));
            // The server needs real time, of which playing takes next to none.
            const auto isAnswered = [&] {
                // A short real pause in each check gives the server's thread and the download time
                // to get on.
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
                return testing::Matches(testing::ContainsRegex(answer))(child.log());
            };
            child.waitsUntil(isAnswered, answer, 60);
        });
    };
    {
        HttpServer server;
        // The app finds its server through this configuration, so it has to be written before the
        // first start.
        tablet.replaces("config/Tallycove.xlf", "<xliff><app><platform id='Android'><custom><ResourceServer>http://" +
                                                    server.host() +
                                                    "</ResourceServer></custom></platform></app></xliff>");
        // The server has no answers yet, so the download fails and the 3 quizzes and the activity
        // stay. This start also shows which addresses the app asks for; the loop below answers
        // just those.
        startsWithTiles(4, "Failed:[^\n]*games.json");
        for (const auto& request : server.requests())  // well formed, but there is nothing in it
            server.answer(request.target, {.body = R"({"panel": 5, "viewBlocks": [], "quizList": [{"id": "None"}]})"});
        startsWithTiles(4, "Failed:[^\n]*games.json");
        // Only the cluster file gets a good answer now: one quiz and the activity, two tiles.
        for (const auto& request : server.requests())
            if (request.target.ends_with("/games.json")) server.answer(request.target, {.body = stripWithQuizzes(1)});
        // The download succeeds, but this start still shows the old four tiles. The new ones come
        // with the next.
        startsWithTiles(4, "Success:[^\n]*games.json");
        startsWithTiles(2, "");
    }
    // The server is gone with the block above, so the two tiles must come from what the tablet has
    // kept.
    startsWithTiles(2, "");
}

// --- what is missing or broken

struct Damage {
    const char* file;
    const char* content;
};
class BrokenContent : public testing::TestWithParam<Damage> {};

TEST_P(BrokenContent, IsLoggedAndTheChildCanGoOn) {
    play::Tablet tablet;
    // Only the case with the broken sound file gets a sound device.
    tablet.hasSoundDevice = std::string_view(GetParam().file).ends_with(".mp3");
    tablet.offers({"BalloonPopQuiz"});
    tablet.replaces(GetParam().file, GetParam().content);
    tablet.play([](Player& child) {
        child.allowsMissing("");
        child.waitsForHome();
        std::string name = std::filesystem::path(GetParam().file).filename();
        tapsPlay(child);
        // A fixed time rather than a wait for the quiz, since with some of these files no quiz may
        // come up.
        child.waits(10);
        // The log must name the file, so that whoever reads it knows which one is broken.
        EXPECT_THAT(child.log(), testing::HasSubstr(name));
        while (child.page() != Home) child.pressesBack();
        child.waits(1);
        // The loop stops pressing as soon as the home page is reached. One press more would lead
        // to the exit screen.
        EXPECT_FALSE(child.hasLeft());
        child.takesPicture("broken_" + name);
    });
}
// The files are broken in different ways: cut off, empty, well formed but without content, of the
// wrong JSON type, or not of their format at all.
INSTANTIATE_TEST_SUITE_P(Files, BrokenContent,
                         testing::Values(Damage{"config/Tallycove.xlf", "<xliff"},
                                         Damage{"language/en/resource_chrome_en.xlf", ""},
                                         Damage{"audioxlf/audio_chrome_en.xlf", "<xliff version='1.2'/>"},
                                         Damage{"json/pages/Tallycove.json", "{"},
                                         Damage{"json/quiz/BalloonPopQuiz.json", "{\"quizSet\": [7, null]}"},
                                         Damage{"json/quiz/QuizInfoStore.json", "[]"},
                                         Damage{"json/quiz/TallycoveSupportedQuizList.json", "no list"},
                                         Damage{"json/RealWorldObjectMetaInfo.json", "{\"types\": 3}"},
                                         Damage{"app/common/background.png", "no picture"},
                                         Damage{"audio_mid/common/chrome/effects/button_pressed.mp3", "no sound"}),
                         [](const auto& damage) {
                             // GoogleTest takes only letters, digits and underscores in these
                             // names, so QuizInfoStore.json becomes QuizInfoStore_json. The folder
                             // is dropped, so two cases with the same file name would clash.
                             std::string name = std::filesystem::path(damage.param.file).filename();
                             std::ranges::replace(name, '.', '_');
                             return name;
                         });

TEST(Road, SenselessPlacesLeaveTheChildAtHome) {
    play::play([](Player& child) {
        child.waitsForHome();
        for (const char* uri :
             {"appprotocol://page?id=Nowhere", "appprotocol://page", "appprotocol://", "?", "",
              "appprotocol://layer?id=Nothing", "appprotocol://page?id=ActivityPage&name=Nobody", "potsprite://"}) {
            child.opens(uri);
            child.waits(2);
            EXPECT_EQ(child.page(), Home) << uri;
            // Staying at home isn't enough: the play button must still work after each address.
            // The back key then makes sure that the next address starts from home too.
            tapsPlay(child);
            waitsForQuiz(child);
            child.pressesBack();
        }
    });
}
