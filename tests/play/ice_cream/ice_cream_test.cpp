/*
 * Serves ice cream in two versions of a game by reading the order from the screen and then
 * fulfilling it. The order isn't fixed here: picturesIn turns the pictures on the card or the
 * ticket into names, and those names decide which options are right. In the first version the
 * pieces are dragged to a plate and a button leads on; in the second a tap on the right option is
 * enough. Before the right pieces the tests try wrong ones, and they tap twice where a page
 * changes, to see that the second tap does no harm.
 */
#include "controls/ui/DomUtils.h"
#include "tests/play/Player.h"

#include <cstring>
#include <filesystem>

using namespace engine;
using play::Player;
using play::Texts;
using WhApp::Common::DomUtils;

namespace {

// The names of the pictures below a node, in drawing order, without folders and endings.
Texts picturesIn(Player& child, Node* node) {
    Texts names;
    // The node itself is left out, and a picture comes before those below it. If the node holds a
    // and c, and a holds b, the result is a, b, c.
    for (Node* part : node->children()) {
        names.push_back(std::filesystem::path(child.pictureOf(part)).stem());
        std::ranges::copy(picturesIn(child, part), std::back_inserter(names));
    }
    return names;
}

// Returns the first option whose selector is the id if fits is true, and the first one with
// another selector if it is false. A test can so get a right and a wrong option from the same
// page.
Node* optionOf(Player& child, const std::string& page, const std::string& id, bool fits) {
    for (Node* option : child.seesAll(page))
        if ((DomUtils::getSelector(option) == id) == fits) return option;
    child.fails("no such option among the " + page);
}

// The second tap comes when the next page is there already.
void tapsImpatiently(Player& child, Node* thing) {
    const Point place = child.middleOf(thing);
    child.taps(place);
    child.waits(0.15f);
    child.taps(place);
}

void buildsTheOrderOnTheCard(Player& child) {
    // The card is read once, before the first page, and the list is then filtered by prefix on
    // each of the four pages.
    const Texts order = picturesIn(child, child.waitsFor("orderCard"));
    Node* plate = child.sees("iceCreamComponent");
    for (auto [page, prefix] :
         {std::pair{"cones", "cone_"}, {"scoops", "icecream_"}, {"sprinkles", "sprinkle_"}, {"fruits", "fruit_"}}) {
        child.waitsForWords("Drag");
        child.waitsForSilence();
        std::string last;
        for (const std::string& id : order) {
            if (!id.starts_with(prefix) || id == "cone_4" || id == "cone_8") continue;  // those two are fronts
            child.drags(optionOf(child, page, id, false), plate);
            EXPECT_TRUE(child.heard("error"));
            // The piece is still missing from the plate, so the button must answer with an error
            // and stay on this page.
            child.taps("nextButtonInside");
            child.waitsForSound("error");
            child.taps(optionOf(child, page, id, true));
            EXPECT_FALSE(child.heard("sucess")) << "it has to be brought to the plate";
            // Dropped 50 to the left of the plate's position and 70 below it, which must still
            // count as bringing it there.
            child.drags(optionOf(child, page, id, true), plate->position() - Point{50, 70});
            EXPECT_TRUE(child.heard("sucess"));
            last = id;
        }
        // An extra piece would add nodes, so an unchanged number shows that the repeated drag left
        // nothing on the plate.
        const std::size_t nodes = child.nodeCount();
        child.drags(optionOf(child, page, last, true), plate);  // once too often
        EXPECT_EQ(child.nodeCount(), nodes);
        child.takesPicture(page);
        tapsImpatiently(child, child.sees("nextButtonInside"));
        EXPECT_FALSE(child.heard("error"));
    }
}

}  // namespace

TEST(IceCreamActivityLayerV2, TheOrderIsBuiltAndAReplaySkipsTheTruck) {
    play::play([](Player& child) {
        child.opensGame("IceCreamActivityLayerV2");
        EXPECT_TRUE(child.isPlaying("icecreamtruck"));
        child.waits(10);
        child.takesPicture("the truck");
        for (int round = 0; round < 2; ++round) {
            // Only the first round has the truck before it. After a replay the speech bubble is
            // given one second instead of four.
            child.waitsForPicture("speechbubble", round == 0 ? 4 : 1);
            EXPECT_FALSE(child.isPlaying("icecreamtruck"));
            child.waits(1.5f);
            child.takesPicture("the order");
            buildsTheOrderOnTheCard(child);
            child.waitsFor("replayButton");
            EXPECT_TRUE(child.heardId("word_icecream") && child.seesPicture("heart"));
            child.takesPicture("the end");
            child.taps("replayButton");
            child.waitsUntilGone("replayButton");
        }
        // One start comes from opening the game and two from the replay button, which is tapped at
        // the end of both rounds.
        EXPECT_EQ(child.reported("ActivityStart", "IceCreamActivityLayerV2Start"), 3);
        child.leaves();
        child.opensGame("IceCreamActivityLayerV2");
        EXPECT_TRUE(child.seesPicture("sun_1"));
    });
}

TEST(IceCreamActivityLayerV3, TheTicketIsFollowedPieceByPiece) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("IceCreamActivityLayerV3");
        child.waitsForWords("please", 26);
        child.takesPicture("the order");
        const Texts ticket = picturesIn(child, child.waitsFor("ticket"));
        ASSERT_EQ(ticket.size(), 5u);
        EXPECT_FALSE(child.isPlaying("icecreamtruck"));
        EXPECT_EQ(child.cutOff(), Texts{});

        // One entry for each piece of the ticket, in the ticket's order. The two scoops share a
        // folder, so that entry is there twice.
        const std::pair<std::string, std::string> pages[] = {{"/cones/", "_stack"},
                                                             {"/ice_cream/", ".png"},
                                                             {"/ice_cream/", ".png"},
                                                             {"/syrups/", "_bottle"},
                                                             {"/toppings/", "_tub"}};
        // Kept outside the loop because the last wrong option is tapped once more after the final
        // piece.
        Node* wrong = nullptr;
        for (int piece = 0; piece < 5; ++piece) {
            child.waitsForWords("ticket");
            child.waitsForSilence();
            const auto& [folder, ending] = pages[piece];
            // Turns a name on the ticket into that of the option: ticket_mint_scoop would become
            // mint and be looked for as /ice_cream/mint.png.
            std::string item = ticket[piece].substr(std::strlen("ticket_"));
            if (item.ends_with("_scoop")) item.resize(item.rfind('_'));
            Node* right = child.waitsForPicture(folder + item + ending);
            // The picture's parent is the option and the parent above that holds the whole page,
            // so this goes through everything offered next to the right one.
            for (Node* option : right->parent()->parent()->children()) {
                if (option->childCount() == 0) continue;  // the background
                // The right edge of every option has to lie within the scene, also on the wider or
                // narrower of the two frames.
                EXPECT_LE(option->worldBox().x + option->worldBox().width, right->scene()->contentSize().width);
                if (option != right->parent()) wrong = option;
            }
            child.taps(wrong);
            child.waits(1);
            EXPECT_TRUE(child.heardId("negative_ding_1"));
            child.takesPicture("a wrong pick");
            tapsImpatiently(child, right);
            // The second tap hits the same point after the right pick, and must not be taken for a
            // wrong one.
            EXPECT_FALSE(child.heardId("negative_ding_1"));
        }
        child.taps(wrong);  // too late to spoil it
        child.waitsFor("replayButton");
        EXPECT_FALSE(child.heardId("negative_ding_1"));
        EXPECT_TRUE(child.said("Enjoy") && child.heardId("word_icecream"));
        EXPECT_FALSE(child.sees("ticket"));
        Node* cone = child.sees("cone");
        // The cone itself isn't counted by picturesIn, so these are the four pieces that were put
        // on it.
        EXPECT_EQ(picturesIn(child, cone).size(), 4u);
        EXPECT_NEAR(cone->worldPosition().x, cone->scene()->contentSize().width / 2, 1);
        child.takesPicture("served");

        child.taps("replayButton");
        child.waitsForPicture("tire");
        child.leaves();
    });
}
