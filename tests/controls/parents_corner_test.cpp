// The panel for grown-ups, made of its document.
#include "common/ProtocolHandler.h"
#include "controls/dialogs/ParentsControl.h"
#include "tests/support/ParentsDocument.h"
#include "tests/support/nodes.h"

namespace WhApp {

using testing::ElementsAre;
using testing_support::textsOn;

namespace {

struct ParentsCorner : testing_support::ParentsDocument {
    using ParentsDocument::ship;
    // The using above is needed for the inner call, because this overload would otherwise hide the
    // base's one with two arguments.
    void ship(const std::string& sections) { ship("parentscorner_Android.json", sections); }

    ParentsControl* shown() const {
        const auto corners = testing_support::all<ParentsControl>(scene);
        return corners.empty() ? nullptr : corners.front();
    }
};

constexpr const char* Actions =
    R"({"id": "actions", "list": [{"id": "sound"}, {"id": "music"}, {"id": "rateus", "imgSrc": "38x38.png"}]})";

}  // namespace

TEST_F(ParentsCorner, TheActionRowIsSharedOutAmongItsButtons) {
    ship(Actions);
    // A new control is made on each call, so the changed settings and document are read again.
    // Children that are not a Layout are left out of the widths.
    auto widths = [] {
        std::vector<float> widths;
        for (const auto& cell : make<ParentsControl>()->createActionLayout()->children())
            if (dynamic_cast<Layout*>(cell.get())) widths.push_back(cell->contentSize().width);
        return widths;
    };
    EXPECT_THAT(widths(), ElementsAre(100, 100, 100));
    settings.rateUs = false;
    // The row of 300 is divided by the buttons that remain: three get 100 each, two get 150.
    EXPECT_THAT(widths(), ElementsAre(150, 150));
    ship(R"({"id": "actions", "list": [{"id": "rateus"}]})");
    EXPECT_THAT(widths(), ElementsAre());
}

TEST_F(ParentsCorner, MoreAppsStandInPairsTheLastOneFirst) {
    ship(section("moreapps", 3));
    Layout* apps = make<ParentsControl>()->createMoreAppsLayout();
    // Three apps need two rows, which with a heading of 30 leaves 100 for each.
    EXPECT_EQ(apps->contentSize().height, 230);
    EXPECT_THAT(textsOn(apps), ElementsAre("#heading", "#text_3", "#text_2", "#text_1"));
}

TEST_F(ParentsCorner, LinksAreTextIdsAndCreditsAreWritten) {
    ship(section("links", 5) + "," + section("credits", 2));
    auto* corner = make<ParentsControl>();
    Layout* links = corner->createLinksLayout();
    EXPECT_EQ(links->contentSize().height, 130);
    // The hash sign marks a text id. Credits carry it on their heading alone, as their lines are
    // shown as written.
    EXPECT_THAT(textsOn(links), ElementsAre("#heading", "#text_1", "#text_2", "#text_3", "#text_4", "#text_5"));
    EXPECT_THAT(textsOn(corner->createCreditsLayout()), ElementsAre("#heading", "text_1", "text_2"));
}

TEST_F(ParentsCorner, ATapOnALinkRunsItsAction) {
    // Static, because the handler stays registered in the shared ProtocolHandler after this test
    // has ended.
    static std::string executed;
    ProtocolHandler::getInstance()->registerwithProtocolHandler("tested://", [](const std::string& uri) {
        executed = uri;
        return true;
    });
    ship(section("links", 2));
    settings.moreApps = false;
    ParentsControl::create();
    play(0.1f);
    // Five links made a height of 130 above, so a row is 20 high and the tap at 10 + 30 + 10 meets
    // the middle of the first.
    tap({284, 281 - 50});  // below a gap of 10 and a heading of 30
    EXPECT_EQ(executed, "tested://1");
}

TEST_F(ParentsCorner, BackClosesThePanelAndThenLeavesThePage) {
    BackKey page(scene, say("page"));
    for (const char* sections : {Actions, ""}) {  // without any section there is still a way out
        ship(sections);
        ParentsControl::create();
        play(0.1f);
        ASSERT_TRUE(shown());
        pressBack();
        EXPECT_FALSE(shown());
        // The page registered its key first and must hear nothing while the panel takes the key
        // for itself.
        EXPECT_THAT(said, ElementsAre());
    }
    ParentsControl::create();
    play(0.1f);
    tap({134 + 288, 15 + 278});  // the close button
    play(0.1f);
    EXPECT_FALSE(shown());
    pressBack();
    EXPECT_THAT(said, ElementsAre("page"));
}

TEST_F(ParentsCorner, NothingHappensWithoutAPage) {
    stage().reset();
    // A control is still returned without a page, but it hangs on no parent.
    EXPECT_FALSE(ParentsControl::create()->parent());
}

}  // namespace WhApp
