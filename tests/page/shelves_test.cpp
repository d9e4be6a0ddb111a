// The subjects, shelves and tiles as they are shipped, against the games that are built.
#include "activities/framework/ActivityFactory.h"
#include "common/Configuration.h"
#include "common/Url.h"
#include "desktop/PictureRow.h"
#include "page/TilePages.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/JsonDictionary.h"
#include "services/ResourceLoader.h"
#include "tests/support/http_server.h"
#include "tests/support/package.h"

#include <set>

using namespace WhApp;
using namespace Page::TilePages;

namespace {

using Names = std::set<std::string>;

// Pages that only another game opens.
const Names SubPages{"activity CarRacingActivityLayerV1",
                     "activity ColoringActivityLayer",
                     "activity BasketLeafMatchingGame",
                     "activity BugLeafMatchingGame",
                     "activity CoconutGame",
                     "activity TrickyMaze",
                     "activity LadyBugActivityFindLadybug",
                     "activity LadyBugActivityMazeGame",
                     "activity LadyBugActivityV2EatLeaves",
                     "activity LadyBugActivityV2LeafMatching"};
// They go on until the child leaves.
const Names WithoutEnd{"BalloonPopUnlimitedQuiz", "ChristmasTreeDecorationQuiz", "MusicInstrumentQuiz",
                       "MusicInstrumentV2Quiz"};
// One without content, and the two screens that make and try tracing data.
const Names NotForChildren{"quiz CountTheFeaturesQuiz", "quiz LearnToWriteTrain", "quiz LearnToWriteTest"};

// Gives a game the same name as builtGames() does, so that the two can be compared as text: an id
// of PlayGroundPage with q1_id=X becomes "quiz X", ActivityPage with name=Y "activity Y", and
// another id Z "page Z".
std::string gameOf(const std::string& uri) {
    const Url url(uri);
    const std::string page = url.getParam("id");
    if (page == "PlayGroundPage") return "quiz " + url.getParam("q1_id");
    return page == "ActivityPage" ? "activity " + url.getParam("name") : "page " + page;
}

Names builtGames() {
    Names games;
    for (const auto& name : QuizFactory::getQuizNames()) games.insert("quiz " + name);
    for (const auto& name : ActivityFactory::getActivityNames()) games.insert("activity " + name);
    for (const auto& id : ActivityFactory::getManagerPageIds())
        if (id != "ActivityPage") games.insert("page " + id);
    for (const auto& id : QuizFactory::getPageNames())
        if (id.starts_with("ActivityCommon.")) games.insert("page " + id);
    return games;
}

std::vector<JsonDictionary> itemsOf(const std::string& file, std::string_view list) {
    JsonDictionary json;
    // ASSERT_TRUE can't be used in a function that returns a value. A file that can't be read
    // therefore fails the test, but the caller still gets a list to go on with.
    EXPECT_TRUE(json.initWithDescription(files().text(file))) << file << " can't be read";
    return json.getItems(list);
}

struct Shelves : PackageTest {
    // Reads the content folder of the source tree instead of files made up by a test, so a change
    // to a shelf there can fail these tests.
    Shelves() { files().setPackage(SOURCE_FOLDER "/content"); }

    // The tiles of the games that so many taps open.
    std::vector<Tile> gamesWithin(int taps, const std::string& page = "Tallycove") {
        std::vector<Tile> games;
        // Ends the recursion, also for shelves that lead back to each other. What lies behind one
        // tap too many is silently left out, and shows up later as a game that can't be reached.
        if (taps == 0) return games;
        for (const Tile& tile : tilesOf(page)) {
            // No page id means that the tile opens a game itself and costs its one tap. Otherwise
            // the shelf behind it is searched with one tap less. A game on two shelves comes out
            // twice.
            const std::string next = pageIdOf(tile->clicktarget);
            EXPECT_TRUE(next.empty() || load(next)) << page << " leads to " << next << ", which has no file";
            std::ranges::copy(next.empty() ? std::vector{tile} : gamesWithin(taps - 1, next),
                              std::back_inserter(games));
        }
        return games;
    }
};

}  // namespace

TEST_F(Shelves, EveryTileLeadsToAGameAndEveryGameIsThreeTapsFromHome) {
    const Names built = builtGames();
    Names reached;
    for (const Tile& tile : gamesWithin(3)) {
        const std::string game = gameOf(tile->clicktarget);
        EXPECT_TRUE(built.contains(game)) << "a tile leads to the " << game << ", which doesn't exist";
        // Stars are kept under the tile's name, so a quiz's tile has to be named exactly like the
        // quiz. Activities and pages are free to differ.
        EXPECT_TRUE(!game.starts_with("quiz ") || game == "quiz " + tile->name) << game << " gets another's stars";
        EXPECT_EQ(Url::getParam(tile->clicktarget, "assetPack"), "") << game << " would wait for a pack in vain";
        reached.insert(game);
    }
    // The other direction: a game that was built but not reached has to be in one of the two lists
    // of exceptions.
    for (const std::string& game : built)
        EXPECT_TRUE(reached.contains(game) || SubPages.contains(game) || NotForChildren.contains(game))
            << "no tile leads to the " << game << ": see content/json/pages/README.md";
}

TEST_F(Shelves, TheQuizzesThatAreBuiltAreOffered) {
    const Names built = builtGames();
    Names offered;
    for (const auto& line : itemsOf("json/quiz/TallycoveSupportedQuizList.json", "quizList")) {
        const std::string quiz = "quiz " + line.getItemStringValue("id");
        EXPECT_TRUE(built.contains(quiz)) << "the " << quiz << " is offered, but doesn't exist";
        // insert() says false in its second value if the name was there already, which is how a
        // double line is noticed.
        EXPECT_TRUE(offered.insert(quiz).second) << "the " << quiz << " is offered twice";
    }
    for (const std::string& game : built)
        EXPECT_TRUE(!game.starts_with("quiz ") || offered.contains(game) || NotForChildren.contains(game))
            << "the " << game << " isn't offered: see content/json/pages/README.md";
}

// What can't be finished would show three grey stars, and parents an empty row, for ever.
TEST_F(Shelves, JustTheQuizzesThatCanBeFinishedHaveStarsAndARowForParents) {
    QuizManager quizzes;
    quizzes.Initialize();
    Names finishable, withStars, withRow;
    std::vector<Tile> tiles = gamesWithin(3);
    // gamesWithin() leaves out the tiles that open shelves. Those of the home page are added, so
    // that a shelf wrongly given stars would stand out; it can't be in finishable, because its
    // address names no quiz.
    std::ranges::copy(tilesOf("Tallycove"), std::back_inserter(tiles));
    for (const Tile& tile : tiles) {
        if (gameOf(tile->clicktarget) == "quiz " + tile->name && !WithoutEnd.contains(tile->name))
            finishable.insert(tile->name);
        if (quizzes.getQuizScoreBadge(tile->name, StarTypes::App)) withStars.insert(tile->name);
    }
    EXPECT_EQ(withStars, finishable);

    // Parents see the available quizzes minus the excluded ones, so the set is filled first and
    // then thinned out.
    for (const QuizMetaInfo* quiz : quizzes.getAvailableQuizzes()) withRow.insert(quiz->id);
    JsonDictionary corner;
    ASSERT_TRUE(corner.initWithDescription(files().text("json/parents/parentscorner_V2_Android.json")));
    for (const std::string& title : corner.getStrings("excludedQuizes"))
        EXPECT_TRUE(withRow.erase(title.substr(title.rfind('_') + 1))) << title << " is no quiz";
    EXPECT_EQ(withRow, finishable);
}

TEST_F(Shelves, EveryTileAndQuizHasATitleOfItsOwnAndEveryTileAPicture) {
    AppManager::get()->setConfigInstance(Configuration::getInstance());  // which knows all files of texts
    ResourceLoader texts;
    texts.load("en");
    desktop::PictureRows pictures;
    pictures.read(SOURCE_FOLDER "/content/pictures");
    std::map<std::string, std::string> idsByTitle;
    // emplace() keeps the first id under a title and returns that entry. The same id may come
    // again, as a tile and its quiz can share one; a different id with the same title fails. A
    // text that begins with # counts as missing.
    const auto expectTitle = [&](const std::string& id) {
        const std::string title = texts.getLocString(id);
        EXPECT_FALSE(title.empty() || title.starts_with('#')) << "no text for \"" << id << '"';
        EXPECT_EQ(idsByTitle.emplace(title, id).first->second, id) << "two are called " << title;
    };
    // Stands outside the loop, so a picture may not be repeated on another page either.
    Names images;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/json/pages")) {
        const std::string name = file.path().filename();
        // The folder holds other files too, such as the README, which aren't pages of tiles.
        if (!name.starts_with("Tallycove") || !name.ends_with(".json")) continue;
        for (const auto& tile : itemsOf("json/pages/" + name, "viewBlocks").at(0).getItems("data")) {
            SCOPED_TRACE(name + ": " + tile.getItemStringValue("name"));
            // Promo tiles are exempt from having a title and a picture of their own.
            if (tile.getItemStringValue("type") == "promoTileTemplate") continue;
            EXPECT_EQ(tile.getItemStringValue("type"), "smallTileTemplateV2");
            expectTitle(tile.getItemStringValue("title"));
            const std::string image = tile.getSubDictionary("data").getItemStringValue("image");
            // A picture may be a file of the package or be made from a row in the pictures folder.
            // A row that was merely guessed doesn't count.
            EXPECT_TRUE(files().exists(image) || !pictures.find(image).guessed) << "no row for " << image;
            EXPECT_TRUE(images.insert(image).second) << "two tiles show " << image;
        }
    }
    // Without this, a folder in which no page matched would pass, since the loop would have
    // checked nothing.
    EXPECT_FALSE(images.empty());
    for (const auto& quiz : itemsOf("json/quiz/QuizInfoStore.json", "quizList"))
        expectTitle("tiletitle_Tallycove_" + quiz.getItemStringValue("id"));
}

TEST_F(Shelves, FrenchParentsCanTellTheQuizzesApartToo) {
    AppManager::get()->setConfigInstance(Configuration::getInstance());
    ResourceLoader texts;
    texts.load("fr");
    Names titles;
    for (const auto& quiz : itemsOf("json/quiz/QuizInfoStore.json", "quizList")) {
        const std::string title = texts.getLocString("tiletitle_Tallycove_" + quiz.getItemStringValue("id"));
        EXPECT_TRUE(titles.insert(title).second) << "two are called " << title;
    }
    // Texts in another language would be distinct as well, so one known French title proves that
    // the French ones were loaded.
    EXPECT_TRUE(titles.contains("Colorie"));
}

// A server was reached for the page, but not for the list that it names.
TEST(NewerPages, WaitForTheirLists) {
    // A fixture can't be created without a TestBody(). As a local object, it can be used next to
    // the server in a plain TEST.
    struct : PackageTest {
        void TestBody() override {}
    } package;
    HttpServer server;
    package.ship("config/Tallycove.xlf", "<xliff><app><platform id=\"Android\"><custom><ResourceServer>http://" +
                                             server.host() + "</ResourceServer></custom></platform></app></xliff>");
    // Builds a page that does nothing but name the list where its tiles are.
    const auto page = [](const std::string& list) {
        return R"({"panel": {"clusters": [{"requestUri": ")" + list + "\"}]}}";
    };
    const std::string list = R"({"viewBlocks": [{"type": "HomeTilesListViewBlock", "data": [
        {"type": "smallTileTemplateV2", "data": {"clicktarget": "a game"}}]}]})";
    package.ship("json/pages/shelf.json", page("json/pages/list.json"));
    package.ship("json/pages/list.json", list);
    const std::string resources = "/app/Resources/Android/Tallycove/1.0/json/pages/";
    // The newer page is on the server, but the list it names isn't yet, which is the state that is
    // tried here.
    server.answer(resources + "shelf.json", {.body = page("json/pages/newer_list.json")});

    // Reads the shelf as the app would after being closed and opened, so what was fetched in the
    // meantime gets its chance to be used.
    const auto tilesAtNextStart = [] {
        PackageTest::restart();
        return tilesOf("shelf").size();
    };
    EXPECT_EQ(tilesAtNextStart(), 1u);
    // The fetched page is kept under its path on the server; an empty value means that it hasn't
    // arrived yet.
    const auto hasNewerPage = [] {
        return AppManager::get()->getDataStoreManager()->getFileCache()->getKey(queryFor("shelf").serverPath) != "";
    };
    ASSERT_TRUE(waitFor(hasNewerPage));
    // The newer page is now at hand, yet the shelf must still show the one shipped tile. Using the
    // page without its list would leave the shelf empty.
    EXPECT_EQ(tilesAtNextStart(), 1u);

    server.answer(resources + "newer_list.json", {.body = list});
    // The restart is part of the condition because the list has to be fetched first and the page
    // can change over only at a start after that.
    EXPECT_TRUE(waitFor([&] {
        PackageTest::restart();
        return load("shelf")->panel->clusters.front()->requestUri == "json/pages/newer_list.json";
    }));
}
