// From the home page over a subject and a shelf to a game, and back.
#include "common/Navigator.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "schema/PageSchema.h"
#include "tests/play/Player.h"
#include "tests/support/nodes.h"

using namespace WhApp;
using play::Player;

namespace {

const std::string Home = "appprotocol://scene/?id=Tallycove";
const std::string QuizUri = "appprotocol://page?id=PlayGroundPage&q1={id=BalloonPopQuiz}";

std::string uriOf(const std::string& page) {
    return "appprotocol://page?id=Tallycove_" + page + "&id=HomePage";
}

// A page whose tiles lead to these places, and are named by their number.
void shelve(play::Tablet& tablet, const std::string& id, const std::vector<std::string>& targets,
            const std::string& version = "") {
    // The comma stands before each tile but the first, so an empty list of targets still makes
    // valid JSON, a page with "data": []. A tile's name is its index here: a tile that isn't shown
    // leaves a gap and the others keep their numbers.
    std::string tiles;
    for (std::size_t i = 0; i < targets.size(); ++i)
        tiles += std::string(i ? "," : "") + R"({"type": "smallTileTemplateV2", "name": ")" + std::to_string(i) +
                 R"(", "data": {"image": "common/tiles/)" + (version.empty() ? "numbers" : "thinking_finding") +
                 R"(.png", "clicktarget": ")" + targets[i] + "\"}}";
    const std::string file = "json/pages/" + id + ".json";
    // The page names itself as the requestUri of its only cluster, so that one replaced file holds
    // both the panel and the viewBlocks. The version is joined to the block's type: "V2" gives
    // HomeTilesListViewBlockV2.
    tablet.replaces(file, R"({"panel": {"clusters": [{"requestUri": ")" + file +
                              R"("}]}, "viewBlocks": [{"type": "HomeTilesListViewBlock)" + version + R"(", "data": [)" +
                              tiles + "]}]}");
}

std::vector<Node*> tiles() {  // also those beyond the screen's edge
    std::vector<Node*> found;
    for (WhButton* button : testing_support::all<WhButton>(stage().scene()))
        if (button->name() == "homeTile") found.push_back(button);
    return found;
}

// Gives nullptr when no tile has the name. Inside ElementsAre that matches no entry, because
// tiles() holds no null, so a missing tile fails the test there.
Node* tileNamed(const std::string& name) {
    for (Node* tile : tiles())
        if (DomUtils::getData<SmallTileTemplateV2Schema>(tile, "SmallTileTemplateV2Schema")->name == name) return tile;
    return nullptr;
}

// Swipes until the tile has come into the screen.
Node* swipesTo(Player& child, const std::string& name) {
    const float width = stage().visibleSize().width;
    Node* tile = tileNamed(name);
    if (!tile) throw std::runtime_error("no tile is named " + name);
    // Swipes lead one way only, towards the later tiles. On a screen 1024 wide each stroke goes
    // from x 924 to 774, and the loop ends when the tile's x is 994 or less. A tile already that
    // far left gets no swipe at all. After twenty swipes the tile is returned wherever it is.
    for (int swipes = 0; swipes < 20 && tile->worldPosition().x > width - 30; ++swipes) {
        child.strokes({{width - 100, 150}, {width - 250, 150}});
        child.waits(1.5f);
    }
    return tile;
}

void opensTile(Player& child, const std::string& name) {
    child.taps(swipesTo(child, name));
    child.waits(0.5f);
}

void goesBack(Player& child) {
    child.taps("backButton");
    child.waits(0.5f);
}

}  // namespace

TEST(Shelves, ThreeTapsOpenAGameAndTheWayBackGoesLevelByLevel) {
    play::play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        EXPECT_FALSE(child.sees("backButton"));
        opensTile(child, "numbers");
        // The last "id" chooses the kind of page, the first its file.
        EXPECT_EQ(child.page(), "appprotocol://page?id=Tallycove_numbers&id=HomePage");
        opensTile(child, "numbers_numerals");
        child.takesPicture("shelf");
        opensTile(child, "BalloonPopQuiz");
        child.waitsFor("quizLayer");
        child.pressesBack();
        child.waits(0.5f);
        EXPECT_EQ(child.page(), uriOf("numbers_numerals"));
        goesBack(child);
        EXPECT_EQ(child.page(), uriOf("numbers"));
        goesBack(child);
        EXPECT_EQ(child.page(), Home);

        // The same two ids the other way round: now the last one is no kind of page, and the child
        // stays at home.
        child.opens("appprotocol://page?id=HomePage&id=Tallycove_numbers");
        child.waits(0.5f);
        EXPECT_EQ(child.page(), Home);
    });
}

TEST(Shelves, OnlyWhatLeadsToAGameIsShown) {
    play::Tablet tablet;
    // Tile 3 alone has a game at its end, through subject and shelf to the quiz. The others lead
    // to a page without tiles, to one that leads back to itself, and to one that can't be read.
    // The circle also shows that the search for a game comes to an end.
    shelve(tablet, "Tallycove", {uriOf("empty"), uriOf("circle"), uriOf("broken"), uriOf("subject")});
    shelve(tablet, "Tallycove_empty", {});
    shelve(tablet, "Tallycove_circle", {uriOf("circle"), uriOf("empty")});
    tablet.replaces("json/pages/Tallycove_broken.json", "{");
    shelve(tablet, "Tallycove_subject", {uriOf("empty"), uriOf("shelf")});
    shelve(tablet, "Tallycove_shelf", {QuizUri});
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        EXPECT_THAT(child.log(), testing::HasSubstr("Tallycove_broken"));
        EXPECT_THAT(tiles(), testing::ElementsAre(tileNamed("3")));
        opensTile(child, "3");
        // On the subject's page tile 0 leads to the empty page and is left out, while the shelf
        // keeps its name "1".
        EXPECT_THAT(tiles(), testing::ElementsAre(tileNamed("1")));

        // Even a page without tiles, and with nothing beneath it, lets the child go on.
        Navigator::navStack().clear();
        Navigator::navigateToUri(uriOf("broken"));
        child.waits(0.5f);
        goesBack(child);
        EXPECT_EQ(child.page(), Home);
    });
}

TEST(Shelves, NoRatingQuestionComesBeforeTheChild) {
    play::play([](Player& child) {
        child.waitsForHome();
        for (int pages = 0; pages < 60; ++pages) child.opens(uriOf("numbers"));
        child.waits(3);
        goesBack(child);  // a question would take the touch
        // A single step back is enough after sixty openings of the same page.
        EXPECT_EQ(child.page(), Home);
    });
}

TEST(Shelves, ATileWithoutItsGameLeavesTheOthersWorking) {
    play::Tablet tablet;
    shelve(tablet, "Tallycove", {"appprotocol://page?id=ActivityPage&name=Nobody", QuizUri});
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        opensTile(child, "0");
        EXPECT_THAT(child.log(),
                    testing::HasSubstr("There is no page for appprotocol://page?id=ActivityPage&name=Nobody"));
        opensTile(child, "1");
        child.waitsFor("quizLayer");
    });
}

class TileList : public testing::TestWithParam<const char*> {};

TEST_P(TileList, ItsLastTileOpensAndEachPageStaysWhereItWasLeft) {
    play::Tablet tablet({1024, 768});
    shelve(tablet, "Tallycove", std::vector(6, uriOf("subject")));
    // Only the inner page takes its kind of list from the parameter; the home page above keeps the
    // plain one.
    shelve(tablet, "Tallycove_subject", std::vector(8, QuizUri), GetParam());
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.waits(1);
        // opensTile calls swipesTo again, but the tile is already within the screen, so nothing
        // moves and this stays the place where the page is left.
        const float onHome = swipesTo(child, "5")->worldPosition().x;
        opensTile(child, "5");
        EXPECT_GT(tileNamed("0")->worldPosition().x, 0) << "a new page opens at its beginning";
        const float onSubject = swipesTo(child, "7")->worldPosition().x;
        opensTile(child, "7");
        child.waitsFor("quizLayer");
        child.pressesBack();
        child.waits(0.5f);
        // The tile is looked up by its name again rather than kept from before, so the check holds
        // even if the page was built anew.
        EXPECT_NEAR(tileNamed("7")->worldPosition().x, onSubject, 1);
        goesBack(child);
        EXPECT_NEAR(tileNamed("5")->worldPosition().x, onHome, 1);
    });
}
INSTANTIATE_TEST_SUITE_P(Shelves, TileList, testing::Values("", "V2", "V3", "V4", "V5", "V6", "V7", "V8", "V9", "V10"));
