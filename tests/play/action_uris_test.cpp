// Every URI that asks for an action, in the running app: what children may do, and the ways out, which are
// for grown-ups.
#include "common/ProtocolHandler.h"
#include "controls/dialogs/ParentsControl.h"
#include "controls/dialogs/WhButton.h"
#include "tests/play/grown_ups.h"

using namespace WhApp;
using play::passesTheGate;
using play::Player;
using testing::HasSubstr;

namespace {

constexpr const char* Home = "appprotocol://scene/?id=Tallycove";

// Has the same signature as passesTheGate, so that both can stand in a list of steps. The ASSERT
// leaves only this helper; the story goes on, and its later checks still run.
void agrees(Player& child) {
    ASSERT_TRUE(child.sees<Flyout>());
    child.taps(child.seesText("OK"));
    child.waits(0.5f);
}

}  // namespace

// Tries three ways past the gate: the "=" key with no answer given, the back key, and the right
// answer. The first two have to close the dialog and leave the child at home; only the third may
// open the parents' page.
TEST(Actions, AChildDoesntReachTheParentsPage) {
    for (Size frame : {Size{1366, 768}, Size{1024, 768}})
        play::play(
            [frame](Player& child) {
                child.waitsForHome();
                child.taps("parents_section");
                child.waits(0.5f);
                ASSERT_TRUE(child.sees<ParentalFlyout>());
                // The width in the name, as in "gate_1366" and "gate_1024", keeps the second run
                // from overwriting the first one's pictures.
                child.takesPicture("gate_" + std::to_string(int(frame.width)));

                const std::string home = child.page();
                child.taps(child.seesText("="));
                EXPECT_FALSE(child.sees<ParentalFlyout>());
                child.taps("parents_section");
                child.waits(0.5f);
                // With the dialog open, back may close only the dialog; the page beneath has to
                // stay.
                child.pressesBack();
                EXPECT_FALSE(child.sees<ParentalFlyout>());
                EXPECT_EQ(child.page(), home);

                child.taps("parents_section");
                child.waits(0.5f);
                passesTheGate(child);
                EXPECT_FALSE(child.sees<ParentalFlyout>());
                EXPECT_EQ(child.page(), ProtocolHandler::ParentsControlV2);
                child.takesPicture("parents_" + std::to_string(int(frame.width)));
                child.pressesBack();
                EXPECT_EQ(child.page(), home);
            },
            frame);
}

// Both stories run on one tablet: the second starts the app anew and finds only what the first one
// stored.
TEST(Actions, SoundThatParentsSwitchedOffStaysOff) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.opens("appprotocol://parentscontrol");
        child.waits(0.3f);
        passesTheGate(child);
        ASSERT_TRUE(child.sees<ParentsControl>());
        child.takesPicture("action_parentscontrol");
        for (std::string_view uri : {ProtocolHandler::MusicToggle, ProtocolHandler::SoundToggle}) {
            const auto switches = child.seesAll([uri](Node* node) {
                const auto* data = CustomUserData::of(node);
                // Nodes without user data give null here and are passed over.
                return data && data->uri == uri;
            });
            // A failed ASSERT leaves the story's lambda, so switches[0] is never read from an
            // empty list.
            ASSERT_EQ(switches.size(), 1u) << uri;
            child.taps(switches[0]);
        }
        child.pressesBack();
        EXPECT_FALSE(child.sees<ParentsControl>());
    });
    tablet.play([](Player& child) {
        const auto isSilent = [] { return audio().musicVolume() == 0 && audio().effectsVolume() == 0; };
        child.waitsForHome();
        EXPECT_TRUE(isSilent());
        // Coming back from the background mustn't turn the volume up again, nor may a quiz that
        // starts, as checked below.
        stage().enterBackground();
        stage().enterForeground();
        EXPECT_TRUE(isSilent());
        child.opens("appprotocol://playnow");
        child.waitsFor("quizLayer");
        child.waits(3);
        EXPECT_TRUE(isSilent());
    });
}

// Each row gives a URI, the dialogs to get through in their order, and a piece of the log line
// that proves the action happened. A row without steps has to act at once.
TEST(Actions, LeadOutOnlyWithAGrownUp) {
    using Steps = std::vector<void (*)(Player&)>;
    const struct {
        std::string_view uri;
        Steps steps;
        const char* result;  // in the log
    } cases[] = {
        {ProtocolHandler::HomePageSocialMediaShare, {passesTheGate}, "shareOnSocialMedia com.wrenhollow.tallycove, "},
        {ProtocolHandler::HomePageSocialShare, {agrees, passesTheGate}, "shareOnFacebook https://www.wrenhollow"},
        {ProtocolHandler::HomePageMoreApps, {passesTheGate, agrees}, "openUrl https://store.wrenhollow.example/apps"},
        {ProtocolHandler::RateUs, {passesTheGate}, "ShowDialog RATEUS_DIALOG"},
        {ProtocolHandler::DownloadQuarrydell, {passesTheGate, agrees}, "openUrl https://www.wrenhollow.example/apps"},
        {ProtocolHandler::DownloadHeronsby, {passesTheGate, agrees}, "openUrl https://store.wrenhollow.example/her"},
        {"https://www.wrenhollow.example/help", {agrees}, "openUrl https://www.wrenhollow.example/help"},
        {"market://details?id=com.wrenhollow.heronsby", {agrees}, "openUrl market://details"},
        {"youtube://wrenhollow", {agrees}, "openUrl youtube://wrenhollow"},
        {ProtocolHandler::parentsFacebookConnect, {passesTheGate}, "There is no social network"},
        {ProtocolHandler::parentsFacebookDisconnect, {}, "There is no social network"},
        {"assetspack://page?id=storypage&storyId=zoo", {}, "fetch assetPack"},
    };
    play::play([&](Player& child) {
        child.waitsForHome();
        for (const auto& expected : cases) {
            SCOPED_TRACE(expected.uri);
            // The log only grows during a story, so the text from this offset on belongs to this
            // case, and an earlier case can't satisfy its check.
            const std::size_t before = child.log().size();
            child.opens(std::string(expected.uri));
            child.waits(0.3f);
            // The pointer difference is the row's index, so the third case is saved as "action_2".
            // It needs the loop variable to be a reference into the array.
            child.takesPicture("action_" + std::to_string(&expected - cases));
            for (auto step : expected.steps) {
                // Asked before each step: with two steps, the action must not have happened on
                // opening, nor after the first dialog alone.
                EXPECT_THAT(child.log().substr(before), Not(HasSubstr(expected.result)));
                step(child);
            }
            EXPECT_THAT(child.log().substr(before), HasSubstr(expected.result));
            // No dialog may be left and home has to be showing, which is also where the next case
            // begins.
            EXPECT_FALSE(child.sees<Flyout>());
            EXPECT_EQ(child.page(), Home);
        }
    });
}

// Goes from page to page within one story, and returns home both by URI and by the back key.
TEST(Actions, LeadChildrenToTheirPages) {
    play::play([](Player& child) {
        child.waitsForHome();
        child.opens("appprotocol://playnow");
        child.waitsFor("quizLayer");
        child.opens("appprotocol://home");
        EXPECT_EQ(child.page(), Home);
        child.opens("appprotocol://stickers");
        child.waits(2);
        child.takesPicture("action_stickers");
        child.pressesBack();
        child.waits(2);
        EXPECT_EQ(child.page(), Home);
        child.opens("appprotocol://score");
        child.waits(2);
        child.takesPicture("action_score");
        child.pressesBack();
        child.waits(1);
        // These two URIs lead to no page, so home has to stay.
        for (std::string_view nothing : {ProtocolHandler::NoAction, ProtocolHandler::playEffect}) {
            child.opens(std::string(nothing));
            EXPECT_EQ(child.page(), Home);
        }
        // This comes last because a step after the app has ended fails the story. opens() copes
        // with it, as its wait stops once the app has left.
        child.opens("appprotocol://quitgame");
        EXPECT_TRUE(child.hasLeft());
    });
}
