/*
 * Plays the doctor's four examinations, which start from icons and return to them when done. The
 * first test goes through them in a mixed order until the patient gives thanks, then replays. The
 * others look at timing: a stethoscope taken away too soon, and a plaster dropped twice, whose
 * effects must not reach into the next examination.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "DoctorActivityLayer";

void opensExamination(Player& child, std::string_view icon, std::string_view words) {
    child.taps(child.waitsFor(icon));
    EXPECT_TRUE(child.said(words)) << child.words();
    child.takesPicture("an examination");
    child.waits(0.5f);  // an impatient second tap in the same place doesn't count
}

// Looks for either of two sore places and gives null when neither is there. The null is how a test
// sees that the plaster has worked, so call it for a drag target just while a spot is still
// showing.
Node* soreSpot(Player& child) {
    return child.sees("pain_1") ? child.sees("pain_1") : child.sees("pain_2");
}

}  // namespace

TEST(DoctorActivityLayer, FourExaminationsInAnyOrderMakeThePatientWell) {
    play::play([](Player& child) {
        child.opensGame(Game);
        opensExamination(child, "icon3", "scales");
        child.taps("weighingmachine");
        child.waitsForPicture("weightanimation_9");
        EXPECT_TRUE(child.sees("shoes"));
        child.takesPicture("weighed");

        // Tapping a finished examination must not open it again: the icon stays in view, now grey.
        child.taps(child.waitsFor("icon3"));
        ASSERT_TRUE(child.sees("icon3")) << "it has been done";
        EXPECT_EQ(child.sees("icon3")->color(), (Color3{166, 166, 166}));

        opensExamination(child, "icon1", "pulse");
        child.taps("pulsemonitor");
        child.waitsForPicture("pulseanimation_9");
        child.takesPicture("the pulse");

        opensExamination(child, "icon2", "stethoscope");
        child.taps("stethoscope");
        child.drags(child.sees("stethoscopemoving"), child.sees("patientchest"));
        child.waitsForSound("heartbeat");

        opensExamination(child, "icon4", "plaster");
        // A plaster dropped beside the sore spot must heal nothing and leave the tool usable after
        // a long wait.
        child.drags(child.sees("fixingtool"), Point{300, 280});
        child.waits(8);
        child.drags(child.sees("fixingtool"), soreSpot(child));
        child.waits(3.5f);
        EXPECT_FALSE(soreSpot(child));

        child.waitsForWords("Thank you");
        child.takesPicture("well again");
        child.taps(child.waitsFor("replayButton"));
        child.waitsFor("icon1");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
    });
}

TEST(DoctorActivityLayer, TheStethoscopeHasToRestOnTheChest) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.taps("icon2");
        child.taps("stethoscope");
        child.drags(child.sees("stethoscopemoving"), child.sees("patientchest"));
        child.waits(3);
        // A rest of 3 on the chest is too short. The long wait after pulling it away shows that
        // the listening was stopped and not merely delayed.
        child.drags(child.sees("stethoscopemoving"), Point{300, 260});
        child.waits(8);
        EXPECT_FALSE(child.heard("heartbeat"));
        child.drags(child.sees("stethoscopemoving"), child.sees("patientchest"));
        child.waitsFor("icon1", 6);
        child.leaves();
    });
}

TEST(DoctorActivityLayer, ASecondDropOfThePlasterDoesNotCutTheNextExaminationShort) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.taps("icon4");
        // The place is saved as a point because the sore spot goes away after the first plaster,
        // and the second drop still needs it.
        const Point spot = child.middleOf(soreSpot(child));
        child.drags(child.sees("fixingtool"), spot);
        child.waits(4);
        child.drags(child.sees("fixingtool"), spot + Point{2, 2});
        child.taps(child.waitsFor("icon1"));
        // Long enough for a late ending set off by the second drop to show itself by closing the
        // pulse examination.
        child.waits(10);
        EXPECT_TRUE(child.sees("pulsemonitor"));
    });
}
