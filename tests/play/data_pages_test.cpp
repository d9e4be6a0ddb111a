// Pages that are built from their files alone.
#include "common/WhApp.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;
using testing::HasSubstr;

namespace {

// Serves twice: as the click target of the dog tile and as the page expected after that tile is
// tapped.
const std::string ToTheBalloons = "appprotocol://page?id=PlayGroundPage&type=BalloonPopQuiz";

std::string picture(const std::string& animal) {
    return "common/animals/animal_set14/" + animal + ".png";
}

// data is the inside of a JSON object without its braces, which are added here, so an empty string
// gives "data": {}. Nothing is escaped: a quote inside an argument would break the JSON.
std::string item(const std::string& type, const std::string& data) {
    return R"({"type": ")" + type + R"(", "data": {)" + data + "}}";
}

// For "cow" this writes the title english_cow, the text cow and the cow picture. Without a target,
// clicktarget is still written, as an empty string.
std::string tile(const std::string& type, const std::string& animal, const std::string& target = "") {
    return item(type, R"("image": ")" + picture(animal) + R"(", "title": "english_)" + animal + R"(", "text": ")" +
                          animal + R"(", "clicktarget": ")" + target + '"');
}

// A page whose clusters have one block each.
void shipPage(play::Tablet& tablet, const std::string& id, const std::string& block,
              const std::vector<play::Texts>& clusters) {
    // Cluster i goes into a file of its own, named after the page and i. "Farm" with two clusters
    // gives Farm0.json and Farm1.json, and Farm.json then lists both as requestUri.
    std::string list;
    for (std::size_t i = 0; i < clusters.size(); ++i) {
        const std::string path = "json/pages/" + id + std::to_string(i) + ".json";
        std::string items;
        // items is still empty at the first block, so a comma comes only between blocks, as JSON
        // demands.
        for (const std::string& one : clusters[i]) items += (items.empty() ? "" : ",") + one;
        tablet.replaces(path, R"({"viewBlocks": [{"type": ")" + block + R"(", "data": [)" + items + "]}]}");
        list += std::string(i ? "," : "") + R"({"requestUri": ")" + path + "\"}";
    }
    tablet.replaces("json/pages/" + id + ".json",
                    R"({"title": "word_animals", "panel": {"clusters": [)" + list + "]}}");
    // A second call on the same tablet writes the same text to the same path, so several pages can
    // be shipped for one test.
    tablet.replaces("sounds/test_pages.json", R"({"audio/Tallycove/{0}.mp3": "say {0}"})");
}

// The link holds id twice, the page's own first and HomePage after it. page() is compared with
// this whole string, so links to open and pages to expect both come from here.
std::string uriOf(const std::string& id) {
    return "appprotocol://page?id=" + id + "&id=HomePage";
}

// Nothing checks that the end was reached, so five strokes have to be enough for the longest page
// here. The wait lets the page come to rest before anything is tapped or looked up.
void scrollsToTheEnd(Player& child, Point from, Point to) {
    for (int i = 0; i < 5; ++i) child.strokes({from, to}, 0.6f);
    child.waits(2);
}

}  // namespace

TEST(DataPages, TilesAndCardsStandInColumnsThatScrollSideways) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        // The first three tiles have different kinds of target: the cow a sound, the pig "Home",
        // which has to leave this page open, and the dog a link to another page. The second
        // cluster holds the cards that are reached only by scrolling.
        shipPage(tablet, "Farm", "GridViewBlock",
                 {{tile("homePageModuletilev2", "cow", "ms-audio:///app/cow.mp3"),
                   tile("smallTileTemplateV2", "pig", "Home"), tile("smallTileTemplateV2", "dog", ToTheBalloons),
                   item("moreButtonTileTemplateV5", R"("image": "common/chrome/buttons/next_button_4.png")"),
                   tile("largeImgTileTemplate", "horse"), tile("largeImgTileTemplate", "goat")},
                  {item("numbersBigObjectTemplate", R"("subItems": [{"image": ")" + picture("lion") + R"("}])"),
                   item("alphabetBigObjectTemplate",
                        R"("letter": "C", "letterAudio": "ms-audio:///app/see.mp3", "word": "Cat", "image": ")" +
                            picture("cat") + R"(", "imageAudio": "ms-audio:///app/cat.mp3")")}});
        tablet.play([](Player& child) {
            child.opens(uriOf("Farm"));
            child.takesPicture("a page of tiles");
            EXPECT_TRUE(child.seesText("ANIMALS"));
            child.tapsPicture("cow.png");
            child.waitsForWords("cow");
            child.tapsPicture("pig.png");
            child.waits(1);
            EXPECT_EQ(child.page(), uriOf("Farm"));

            // Scrolling from a tile doesn't open it.
            const Point dog = child.middleOf(child.seesPicture("dog.png"));
            // The stroke begins in the middle of the dog tile and goes 300 to the left. Had it
            // counted as a tap, the balloon page would be open and the page check below would
            // fail.
            child.strokes({dog, dog - Point{300, 0}}, 2);
            child.takesPicture("scrolled");
            scrollsToTheEnd(child, {400, 160}, {50, 160});
            child.takesPicture("its cards");
            EXPECT_EQ(child.page(), uriOf("Farm"));
            // The card has two sounds, "see" for its letter and "cat" for its picture. A tap on
            // the letter may play only the first.
            child.taps(child.seesText("C"));
            child.waitsForWords("see");
            EXPECT_FALSE(child.said("cat"));

            // The strokes now go the other way, to bring the dog tile back. Its tap comes last
            // because it leaves the page.
            scrollsToTheEnd(child, {50, 160}, {400, 160});
            child.tapsPicture("dog.png");
            child.waits(1);
            EXPECT_EQ(child.page(), ToTheBalloons);
        });
    }
}

TEST(DataPages, ChartsScrollUpAndDown) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        const std::string header = item("wideHeaderTemplate", R"("title": "word_animals")");
        // A chart is one cluster whose first block is the header, so both lists start with it
        // before their tiles are added.
        play::Texts numbers{header}, animals{header};
        for (int n = 1; n <= 6; ++n)
            numbers.push_back(item("numberChartTemplate",
                                   R"("alpha": "many", "color": "E51400", "number": ")" + std::to_string(n) + '"'));
        for (const char* animal : {"cow", "pig", "dog"}) animals.push_back(tile("alphabetsChartTemplate", animal));
        shipPage(tablet, "FarmChartPage", "ChartViewBlock",
                 {numbers, animals, {header, tile("genericChartTemplate", "cat", "ms-audio:///app/cat.mp3")}});
        tablet.play([](Player& child) {
            child.opens(uriOf("FarmChartPage"));
            child.takesPicture("a chart");
            // 1 and 6 are the first and the sixth tile. Their x is equal when a row holds five
            // tiles and 6 begins the second row.
            EXPECT_EQ(child.middleOf(child.seesText("6")).x, child.middleOf(child.seesText("1")).x);
            // The cat is in the third cluster, so it may not be in sight before the page is
            // scrolled.
            EXPECT_FALSE(child.seesPicture("cat.png"));
            scrollsToTheEnd(child, {200, 40}, {200, 280});
            child.takesPicture("the last chart");
            child.tapsPicture("cat.png");
            child.waitsForWords("cat");
            child.leaves();
        });
    }
}

TEST(DataPages, ARhymePlaysInPlaceOfTheHomeMusic) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        // A rhyme needs no clusters: its page file names just a background picture and a sound.
        tablet.replaces("json/pages/lamb.json", R"({"bgImage": "common/stickerboard_2/background.png",
                                                    "bgAudio": "common/backgrounds/game_music_loop.mp3"})");
        tablet.play([](Player& child) {
            // The id in this link is HomePage. It's kind and rhymeid that lead to
            // json/pages/lamb.json.
            child.opens("appprotocol://page?id=HomePage&kind=RhymePage&app=Tallycove&rhymeid=lamb");
            child.takesPicture("a rhyme");
            EXPECT_TRUE(child.seesPicture("stickerboard_2/background.png"));
            // ElementsAre allows exactly one sound, so the test also fails if the home music goes
            // on beside the rhyme's.
            EXPECT_THAT(child.playing(), testing::ElementsAre(HasSubstr("game_music_loop")));
            child.leaves();
        });
    }
}

TEST(DataPages, BadContentIsLoggedAndThePageCanBeLeft) {
    play::Tablet tablet;
    // A lone brace can't be parsed. The log line expected for it is the same as for a page without
    // a file.
    tablet.replaces("json/pages/Broken.json", "{");
    // This page file can be read, but the cluster it names doesn't exist, so the fault shows one
    // step later than in Broken.
    tablet.replaces("json/pages/Lost.json", R"({"panel": {"clusters": [{"requestUri": "json/pages/none.json"}]}})");
    // Both blocks of this page are bad in their own way, which is why "Odd" stands twice in the
    // table below: each block has to be logged.
    shipPage(tablet, "Odd", "GridViewBlock", {{item("promoTileTemplate", ""), item("numbersBigObjectTemplate", "")}});
    shipPage(tablet, "ShortChartPage", "ChartViewBlock", {{item("wideHeaderTemplate", "")}});
    tablet.play([](Player& child) {
        // Each row pairs a page id with a part of the line it must log. uriOf("RhymePage") gives
        // no rhymeid, so the name quoted in its line is empty.
        const std::pair<std::string, std::string> cases[] = {{"Broken", "no page file for \"Broken\""},
                                                             {"../quiz/QuizInfoStore", "no page file for \"../quiz"},
                                                             {"NoChartPage", "no page file for \"NoChartPage\""},
                                                             {"RhymePage", "no page file for \"\""},
                                                             {"Lost", "no cluster file json/pages/none.json"},
                                                             {"Odd", "no template draws \"promoTileTemplate\""},
                                                             {"Odd", "has no \"subItems\""},
                                                             {"ShortChartPage", "a chart needs a header and a tile"}};
        for (const auto& [id, line] : cases) {
            child.opens(uriOf(id));
            // The page counts as opened even though its content is bad, and the child must then be
            // able to leave it. All cases run in one app, so a page that couldn't be left would
            // disturb the next.
            EXPECT_EQ(child.page(), uriOf(id));
            EXPECT_THAT(child.log(), HasSubstr(line));
            child.leaves();
        }
    });
}
