/*
 * Takes the queen through her story page by page: she is woken, gets a skin, make-up, jewels, a
 * dress and a crown, and ends as the ruler of a realm. The helpers turn pages and pick things by
 * picture, and a short wait after each press lets the page settle. What is chosen on one page has
 * to be worn on the later ones, which is why many checks come after a page has been turned.
 * Further tests cover the realm's score limits, early or doubled taps and unreadable page files.
 */
#include "tests/play/Player.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Queen = "QueenActivityPage";

// Starts at any page by its short name: "Dress" becomes "name=QueenDressPageLayer".
void opensAt(Player& child, const std::string& page) {
    child.opensGame(Queen, "name=Queen" + page + "PageLayer");
}

// A template because the callers press points, nodes and selectors alike. The half second lets a
// page turn or a change of picture end before the next step.
template <class What>
void presses(Player& child, What what) {
    child.taps(what);
    child.waits(0.5f);
}

// The arrow is pressed by place, 25 units in from the right and from the bottom, and worked out
// anew from the visible width so that it fits the frame in use.
void goesOn(Player& child) {
    presses(child, Point{stage().visibleSize().width - 25, 25});
}

void goesBack(Player& child) {
    presses(child, "homeButtonSp");
}

// Of the things with this selector, the one that shows the picture.
void picks(Player& child, std::string_view selector, const std::string& picture) {
    // The first match is pressed and ends the search, so a later thing with the same picture is
    // never reached.
    for (Node* node : child.seesAll(selector))
        if (child.shows(node, picture)) return presses(child, node);
    child.fails("nothing offers " + picture);
}

bool wears(const Player& child, const std::string& picture) {
    return child.shows(child.sees("queen"), picture);
}

bool isAtHome(const Player& child) {
    return child.page().ends_with("id=Tallycove");
}

TEST(QueenStory, SheIsWokenDressedAndCrowned) {
    play::play([](Player& child) {
        opensAt(child, "Home");
        child.waitsForWords("crown");
        // Nothing is tapped up to the skins: the first page turns by itself after about 4 seconds
        // and the bed page after about 9, and the limits leave a tenth of a second to spare.
        child.waitsForPicture("q_sleep", 4.1f);
        child.waitsForWords("wake her");
        child.takesPicture("asleep");
        child.waitsForPicture("skins/skin1", 9.1f);
        // The pages that turned by themselves must have let their sounds finish.
        EXPECT_TRUE(child.cutOff().empty());
        presses(child, "skin3");
        EXPECT_EQ(child.seesPictures("skins/").size(), 1u);
        child.takesPicture("her skin");

        goesOn(child);
        for (const auto& [tool, colour] : {std::pair<std::string, std::string>{"blush", "red"},
                                           {"eyes", "green"},
                                           {"eyeshadow", "purple"},
                                           {"lips", "red"}}) {
            presses(child, child.seesPicture("tool_" + tool + ".png"));
            // The arrows go round in a circle. This goes from design 1 to 2, the swatch returns to
            // 1, and the back arrow then wraps to the last one, which is why design 3 is expected
            // below.
            presses(child, "nextArrow");
            picks(child, "swatch", colour);  // shows the first again
            presses(child, "backArrow");
            // Leafing through designs and choosing a colour must not put anything on her; only
            // pressing the option does.
            EXPECT_FALSE(wears(child, tool + "_" + colour));
            presses(child, "option");
            EXPECT_TRUE(wears(child, tool + "_" + colour + "_3"));
            child.takesPicture(tool);
        }

        goesOn(child);
        // Moves to design 2, which the swatch keeps here, so both the hair and the jewels are
        // picked as number 2.
        presses(child, "nextArrow");
        picks(child, "swatch", "red");  // keeps the design
        picks(child, "option", "hair_red_2");
        picks(child, "option", "jewel_red_2");
        child.takesPicture("hair and jewels");

        goesOn(child);
        child.takesPicture("the wardrobe");
        picks(child, "swatch", "green");
        picks(child, "option", "dress_green_1");
        // The second dress must take the place of the first, as the crown page and the last page
        // look for number 2.
        picks(child, "option", "dress_green_2");
        picks(child, "option", "shoe_green_2");
        child.takesPicture("dressed");

        goesOn(child);
        for (int i = 0; i < 4; ++i) presses(child, "nextArrow");  // once round
        picks(child, "option", "crown_blue_1");
        // The crown page draws her from the "screen4" and "large" pictures and the last page from
        // "screen6" and "small", so each choice must carry over as a choice and not as a picture.
        for (const char* worn : {"screen4/skin3", "large/lips_red_3", "large/hair_red_2", "large/dress_green_2"})
            EXPECT_TRUE(wears(child, worn)) << worn;
        child.takesPicture("her crown");

        goesOn(child);
        child.waitsForWords("queen of the earth");
        EXPECT_TRUE(child.seesPicture("screen8/earth_queen"));
        for (const char* worn : {"screen6/skin3", "small/blush_red_3", "small/jewel_red_2", "small/shoe_green_2",
                                 "small/dress_green_2", "small/crown_blue_1"})
            EXPECT_TRUE(wears(child, worn)) << worn;
        goesOn(child);
        EXPECT_TRUE(isAtHome(child));
        // Each page visited must report one start and one end: the opening, the bed, the skin, the
        // make-up, the hair and jewels, the dress, the crown and the final page make eight. Being
        // home again, she has left the last one too.
        for (const char* event : {"ActivityStart", "ActivityQuit"})
            EXPECT_EQ(std::ranges::count_if(child.reports(),
                                            [event](Report report) {
                                                return report.type == event &&
                                                       report.parameters["context"].starts_with("Queen_activity_");
                                            }),
                      8);
    });
}

TEST(QueenStory, AnotherDressMakesHerTheQueenOfAnotherRealm) {
    play::play([](Player& child) {
        opensAt(child, "Dress");  // no skin has been chosen
        EXPECT_TRUE(wears(child, "skin1"));
        for (const auto& [colour, realm] :
             {std::pair<std::string, std::string>{"blue", "water"}, {"purple", "air"}, {"red", "fire"}}) {
            // Purple uses the third design and the others the first, so the realm is seen to
            // follow the colour with more than one design.
            const std::string dress = "dress_" + colour + (colour == "purple" ? "_3" : "_1");
            picks(child, "swatch", colour);
            picks(child, "option", dress);
            // Remembered to show that the dress hangs in the same place after two pages forward
            // and two back.
            const Point place = child.sees("dress")->position();
            goesOn(child);
            // This is the crown page already, so the option pressed next is a crown; her realm
            // must still be that of the dress.
            presses(child, "backArrow");
            presses(child, "option");
            goesOn(child);
            child.waitsForWords(realm);
            child.takesPicture(realm);
            // The first step back leads from the final page to the crown, the second to the
            // wardrobe.
            goesBack(child);
            goesBack(child);
            EXPECT_TRUE(wears(child, dress));
            EXPECT_EQ(child.sees("dress")->position(), place);
            EXPECT_TRUE(child.seesPicture("shown/shoe_" + colour));  // the wardrobe has kept its colour
        }
    });
}

TEST(QueenStory, TheScoreNamesHer) {
    // The scores stand in pairs on both sides of each border: water runs from 30 to 58, earth from
    // 59 to 87 and air from 88 to 113. Fire takes what lies below and above, so it appears at 29
    // and again at 114.
    const std::pair<int, const char*> cases[] = {{29, "fire"},  {30, "water"}, {58, "water"}, {59, "earth"},
                                                 {87, "earth"}, {88, "air"},   {113, "air"},  {114, "fire"}};
    for (const auto& [score, realm] : cases) {
        // Each score needs a tablet of its own, because the file has to be replaced before the app
        // starts. The dress is the only object in it, so its points are the whole score.
        Tablet tablet;
        tablet.replaces("json/activities/queen_activity_v2/queen_final_page.json",
                        R"({"queen": {"objects": [{"objectId": "dress", "points": )" + std::to_string(score) + "}]}}");
        tablet.play([background = std::string(realm) + "_queen"](Player& child) {
            opensAt(child, "Final");
            EXPECT_TRUE(child.seesPicture(background));
        });
    }
}

TEST(QueenStory, TurningEarlyEndsTheWaitAndBackFromTheFirstPagesLeadsHome) {
    play::play([](Player& child) {
        opensAt(child, "Home");
        goesOn(child);
        // Longer than the 4 seconds of the page just left and shorter than the 9 of the bed page,
        // so a leftover timer of the first page would show as a turned page.
        child.waits(6);
        EXPECT_TRUE(child.sees("bed"));
        goesOn(child);
        // Outlasts the bed page's 9 seconds, so its wait must have ended with the early turn as
        // well.
        child.waits(11);
        EXPECT_TRUE(child.sees("skin1"));
        goesBack(child);
        goesBack(child);
        EXPECT_TRUE(isAtHome(child));
        opensAt(child, "Home");
        goesBack(child);
        EXPECT_TRUE(isAtHome(child));
    });
}

TEST(QueenStory, ASecondTapOnTheArrowSkipsNoPage) {
    play::play([](Player& child) {
        opensAt(child, "Color");
        child.waits(1);
        // The arrow is tapped directly and not through goesOn, whose half second would let the
        // page finish turning before the second tap.
        const Point arrow{stage().visibleSize().width - 25, 25};
        child.taps(arrow);
        child.waits(0.2f);
        child.taps(arrow);
        child.waits(0.5f);
        // The page after the skins must be showing; had the second tap counted, the make-up would
        // already have been passed.
        EXPECT_TRUE(child.seesPicture("tool_blush.png"));
    });
}

TEST(QueenStory, PagesWithBrokenFilesLetTheChildGoOn) {
    Tablet tablet;
    // The text breaks off in the middle of a name, so it can't be parsed as JSON.
    for (const std::string page : {"makeup", "jewel", "dress", "crown", "final"})
        tablet.replaces("json/activities/queen_activity_v2/queen_" + page + "_page.json", R"({"queen": {"obj)");
    tablet.play([](Player& child) {
        opensAt(child, "MakeUp");
        // Five turns, one for each broken page from the make-up to the final one, must end at
        // home.
        for (int page = 0; page < 5; ++page) {
            // A page without its data may have no arrows to press, but where they are shown
            // pressing them must do no harm.
            if (child.sees("nextArrow")) presses(child, "nextArrow");
            goesOn(child);
        }
        EXPECT_TRUE(isAtHome(child));
    });
}

}  // namespace
