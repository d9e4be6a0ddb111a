/*
 * Plays both train games through the helper functions and checks positions, sounds and reports
 * after each move. In the first game a thing's tint names the coach it belongs to, so the tests
 * read the colour, drag the thing there and wait for the next one. In the second game the Journeys
 * table says what is loaded and where, and the things are taken off again in the order of their
 * row. Positions are read before a drag and compared afterwards, so most steps depend on the wait
 * just before them.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// The one in the tiger's cloud.
Node* waitsForItem(Player& child) {
    // The lambda leaves its result in `found`, which is what gets returned. Things called "item"
    // that don't listen to touches are passed over, and if several listen, the last one wins.
    Node* found = nullptr;
    auto isThere = [&] {
        for (Node* item : child.seesAll("item"))
            if (item->hearsTouches()) found = item;
        return found != nullptr;
    };
    child.waitsUntil(isThere, "a thing in the cloud");
    // Callers read the thing's position straight away, so it gets a second to come to rest first.
    child.waits(1);
    return found;
}

std::string colourOf(const Node* item) {
    // Red is asked first, then blue, and anything else counts as green. A tint of {200, 40, 40}
    // gives "red" and {40, 40, 200} gives "blue", but white would give "red" too.
    const Color3 tint = item->color();
    return tint.r > 128 ? "red" : tint.b > 128 ? "blue" : "green";
}

Node* coach(Player& child, const std::string& colour) {
    return child.sees("objectType_" + colour);
}

// The name serves twice, as the name of the node to drag and as the stem of the sound to wait for:
// "tiger" leads to "tiger.mp3".
struct Load {
    std::string name, colour;
};
// The order within a row matters, because the things are loaded and later taken off from left to
// right. Journeys[0] is also the load of the tests that need just one journey.
const std::vector<Load> Journeys[] = {{{"turtle", "green"}, {"turkey", "brown"}, {"tiger", "orange"}},
                                      {{"tape", "green"}, {"table", "brown"}, {"teapot", "orange"}},
                                      {{"tshirt", "green"}, {"teddy", "brown"}, {"telephone", "orange"}},
                                      {{"tub", "green"}, {"television", "brown"}, {"trophy", "orange"}}};

void waitsAtTheStation(Player& child) {
    child.waitsForWords("begin with T");
    child.waits(1);
}

void loadsTheTrain(Player& child, const std::vector<Load>& loads) {
    for (const auto& [name, colour] : loads) {
        child.drags(child.sees(name), coach(child, colour));
        // Waiting for the name keeps the next drag from starting before this thing has been taken
        // in.
        child.waitsForSound(name + ".mp3");
    }
}

}  // namespace

TEST(TrainActivityLayer, SixThingsAreSortedAWrongOneIsDumpedAndTheTrainComesAgain) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("TrainActivityLayer");
        child.waitsForWords("coach of the same colour");
        Node* wrong = waitsForItem(child);
        child.takesPicture("the tiger thinks");
        const Point inCloud = child.middleOf(wrong);
        // This short drag ends on no coach, so the thing has to return to exactly where it was.
        child.drags(wrong, inCloud + Point{60, -30});
        EXPECT_EQ(child.middleOf(wrong), inCloud);

        const float width = wrong->worldBox().width;
        // A red thing goes to the blue coach and one of another colour to the red coach, so the
        // coach is wrong whatever came up.
        child.drags(wrong, coach(child, colourOf(wrong) == "red" ? "blue" : "red"));
        EXPECT_TRUE(child.heardId("negative_ding_1"));
        child.waits(0.5f);
        EXPECT_LT(child.middleOf(wrong).distanceTo(inCloud), 1) << "it waits for the claw in the cloud";
        // The width shows that the thing has its old size again, and not only its old place.
        EXPECT_NEAR(wrong->worldBox().width, width, 0.1);
        child.waits(2);
        child.takesPicture("the claw");
        // The result isn't needed. The call only waits until the next thing listens to touches,
        // and by then the wrong one must lie in the dumpster.
        waitsForItem(child);
        const Point dumped = child.middleOf(wrong);
        EXPECT_TRUE(child.sees("dumpster")->worldBox().contains(dumped));
        child.drags(wrong, coach(child, colourOf(wrong)));
        EXPECT_EQ(child.middleOf(wrong), dumped) << "what is thrown away stays there";

        // The dumped thing doesn't count, so six more have to be sorted before the signal turns
        // green.
        for (int i = 0; i < 6; ++i) {
            Node* item = waitsForItem(child);
            const std::string colour = colourOf(item);
            child.drags(item, coach(child, colour));
            child.waitsForWords(colour);
            EXPECT_TRUE(coach(child, colour)->worldBox().contains(child.middleOf(item)));
        }
        EXPECT_EQ(colourOf(child.sees("TrainActivityScene_signal_colour")), "green");
        child.waits(1);
        child.takesPicture("all aboard");
        // The opening words come a second time without a tap on any button, and that is reported
        // as one replay.
        child.waitsForWords("coach of the same colour");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        child.leaves();
        EXPECT_EQ(child.reported("ActivityCancelled"), 2);
    });
}

TEST(TrainActivityLayer, ADropBetweenTwoCoachesCountsOnlyForTheRightOne) {
    play::play([](Player& child) {
        child.opensGame("TrainActivityLayer");
        Node* item = waitsForItem(child);
        // The neighbour is blue, or red for a blue thing, so it can't be the thing's own coach.
        // The drop lands halfway between the middles of the two.
        const std::string colour = colourOf(item), neighbour = colour == "blue" ? "red" : "blue";
        child.drags(item, (child.middleOf(coach(child, colour)) + child.middleOf(coach(child, neighbour))) / 2);
        child.waits(6);
        EXPECT_TRUE(child.said(colour));
        EXPECT_FALSE(child.heardId("negative_ding_1"));
        // After six seconds the sorted thing is still there and the next one has joined it, which
        // makes two.
        EXPECT_EQ(child.seesAll("item").size(), 2u);
    });
}

TEST(TrainActivityLayer, WithoutItsTrainTheChildIsLedBack) {
    play::Tablet tablet;
    // An empty object can be read but holds no scene. It has to be in place before the tablet
    // starts to play.
    tablet.replaces("json/RealWorldScenes.json", "{}");
    tablet.play([](Player& child) {
        child.waitsForHome();
        // The home page is noted before the game is opened, to have something to compare with
        // afterwards.
        const std::string home = child.page();
        child.opens("appprotocol://page?id=ActivityPage&name=TrainActivityLayer");
        child.waits(0.5f);
        EXPECT_EQ(child.page(), home);
        EXPECT_THAT(child.log(), testing::HasSubstr("is missing or incomplete"));
    });
}

TEST(TrainActivityLayerV2, FourJourneysCarryAllTwelveThingsAndThenTheButtonComes) {
    play::play([](Player& child) {
        child.opensGame("TrainActivityLayerV2");
        for (const auto& loads : Journeys) {
            waitsAtTheStation(child);
            child.takesPicture("at the station");
            loadsTheTrain(child, loads);
            for (const auto& [name, colour] : loads) {
                child.waitsForWords("on the sign");
                // The words come while the train is still rolling, so two more seconds let it stop
                // before the thing is taken.
                child.waits(2);
                Node* thing = child.sees(name);
                child.drags(thing, Point{150, 50});
                // The drop is at x = 150, yet the thing ends up near the middle of the screen, so
                // the stop decides the place and not the finger.
                EXPECT_NEAR(child.middleOf(thing).x, stage().visibleSize().width / 2, 10);
                child.waitsForSound(name + ".mp3");
                // `loads` is a reference into the table, so its address equals Journeys in the
                // first journey only, and just that one is photographed.
                if (&loads == Journeys) child.takesPicture(name + " gets off");
            }
        }
        child.waitsFor("replayButton");
        // Four journeys have three changes between them, hence three replays before the button is
        // touched.
        EXPECT_EQ(child.reported("ActivityReplay"), 3);
        child.taps("replayButton");
        child.waitsForWords("Tiger, turtle and turkey");
        child.leaves();
    });
}

TEST(TrainActivityLayerV2, AThingSetDownBeforeItsStopGoesBackIntoItsCoach) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("TrainActivityLayerV2");
        waitsAtTheStation(child);
        loadsTheTrain(child, Journeys[0]);
        Node* turtle = child.sees("turtle");
        const Point seat = child.middleOf(turtle);
        // The sign hasn't been spoken of yet, so this drop comes too early. The same drop after
        // the words, further down, is accepted and leaves the turtle at least 50 below its seat.
        child.drags(turtle, Point{150, 50});
        EXPECT_LT(child.middleOf(turtle).distanceTo(seat), 1);

        child.waitsForWords("on the sign");
        child.drags(turtle, Point{150, 50});
        EXPECT_TRUE(child.sees("turtle"));
        EXPECT_LT(child.middleOf(turtle).y, seat.y - 50);
    });
}

TEST(TrainActivityLayerV2, AThingSetDownWhileTheTrainStillRollsLeavesTheNextStopInItsPlace) {
    play::play([](Player& child) {
        child.opensGame("TrainActivityLayerV2");
        waitsAtTheStation(child);
        loadsTheTrain(child, Journeys[0]);
        child.waitsForWords("on the sign");
        // There is no pause after the words here, unlike in the full journey, so the turtle is
        // dropped before the train has stopped. The turkey's stop must still be in the middle.
        child.drags(child.sees("turtle"), Point{150, 50});
        child.waitsForSound("turtle.mp3");
        child.waitsForWords("on the sign");
        child.waits(2);
        Node* turkey = child.sees("turkey");
        child.drags(turkey, Point{150, 50});
        EXPECT_NEAR(child.middleOf(turkey).x, stage().visibleSize().width / 2, 10);
    });
}

TEST(TrainActivityLayerV2, AWrongThingGoesBackAndTheWantedColourIsSaid) {
    play::play([](Player& child) {
        child.opensGame("TrainActivityLayerV2");
        waitsAtTheStation(child);
        // Home is read before the drag. The hint must come within a second, and by then the thing
        // must lie where it was.
        auto triesInVain = [&](Node* thing, Point to, const char* hint) {
            const Point home = child.middleOf(thing);
            child.drags(thing, to);
            child.waitsForWords(hint, 1);
            EXPECT_LT(child.middleOf(thing).distanceTo(home), 1);
        };
        triesInVain(child.sees("tiger"), child.middleOf(coach(child, "green")), "orange");
        // Brushing the coach next door does no harm.
        child.drags(child.sees("tiger"), child.middleOf(coach(child, "orange")) + Point{35, 0});
        EXPECT_FALSE(child.heardId("negative_ding_1"));
        // The tiger is already in its coach, so only the turtle and the turkey are left to load.
        loadsTheTrain(child, {Journeys[0][0], Journeys[0][1]});
        child.waitsForWords("on the sign");
        child.waits(2);
        // The first stop is the turtle's, so the turkey is refused and the hint names the turtle's
        // green.
        triesInVain(child.sees("turkey"), {200, 50}, "green");
    });
}
