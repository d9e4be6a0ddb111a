// The story player's rules, on pages written for each: turning, parts, click frames, stages, bad content.
#include "activities/stories/ActivityStoryPageLayer.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "tests/activities/ActivityTest.h"
#include "tests/support/Phone.h"

using namespace WhApp;

namespace {

// Ships a story set with its pages, restarts and puts a new player on the stage. Each call of
// read() does all of this again and overwrites player, so nodes found before a second read()
// belong to the earlier run. The helpers below build JSON from fragments: a keys argument is
// pasted in as it stands, so it must be empty or end in a comma.
struct StoryPages : ActivityTest {
    // The ad test hands the address of ads to AppManager. As a member of the fixture it outlives
    // the test body.
    struct Ads : Settings {
        bool hasActivityFullscreenAdSupport() override { return true; }
    } ads;
    ActivityStoryPageLayer* player = nullptr;
    // Things stand at x = 300 unless a test says otherwise, so a tap here reaches the page and
    // none of its objects.
    static constexpr Point sky{10, 200};
    const std::string turnsAtATap = R"("pageSkipEnableTime": 3, "pageClickEventsType": ["ClickAfterThresholdTime"],)";

    // The set lists "first" ahead of "tale", so an id that isn't in the set has another story to
    // fall back on. storyId goes into the query unescaped, which lets a test append more
    // parameters, as in "tale&assetPack=true".
    void read(const std::vector<std::string>& pages, const std::string& storyId = "tale") {
        ship("json/activities/stories/activities_stories_set.json",
             R"({"stories": [{"name": "first", "jsonUriFormat": "first.json"},
                             {"name": "tale", "jsonUriFormat": "page_{0}.json", "nPages": )" +
                 std::to_string(pages.size()) + "}]}");
        ship("first.json", page("", {thing("first")}));
        // Pages count from 1, as {0} in jsonUriFormat does: the second text becomes page_2.json.
        // nPages above is the number of texts, so the two can't drift apart.
        for (int number = 1; const std::string& text : pages) ship("page_" + std::to_string(number++) + ".json", text);
        restart();
        // Comes last, since the set and the pages must lie in place by the time the player reads
        // them.
        player = onStage(make<ActivityStoryPageLayer>(Url("appprotocol://page?storyId=" + storyId)));
    }
    static std::string page(const std::string& keys, const std::vector<std::string>& things) {
        std::string list;
        // The comma goes before each entry but the first, because JSON allows none after the last:
        // "a" and "b" give a,b.
        for (const std::string& each : things) list += (list.empty() ? "" : ",") + each;
        return "{" + keys + R"("objectsList": [)" + list + "]}";
    }
    static std::string thing(const std::string& id, const std::string& keys = "", int x = 300) {
        return "{" + keys + R"("objectId": ")" + id + R"(", "imgSrc": "box.png", "zIndex": 3, "y": 100, "x": )" +
               std::to_string(x) + "}";
    }
    static std::string clicks(const std::string& action) {
        return R"("hasClickAction": true, "clickActionType": ")" + action + R"(",)";
    }
    // A template, so that it takes a point as well as a node. The 0.6 seconds also count towards
    // the times of the page, so a test has to add them to its own play() calls.
    template <class Target>
    static void tapAndWait(Target target) {
        tap(target);
        stage().play(0.6f);
    }
    // Taking the history empties it, so a second call counts just what has sounded since the
    // first. Ask for one file per stretch of time, or the first question swallows the answer to
    // the next.
    static int heard(std::string_view file) {
        return int(std::ranges::count_if(audio().takeHistory(), [&](auto& sound) { return sound.ends_with(file); }));
    }
};

}  // namespace

TEST_F(StoryPages, ATapTurnsThePageOnceItsTimeIsUpAndTheStoryEndsOnce) {
    stage().setFrameSize({1024, 768});  // the shrunk page doesn't reach the corner that is tapped
    read({page(turnsAtATap, {thing("one")}), page(turnsAtATap, {thing("two")})});
    // The scale is read from the parent of the object, because the page is shrunk as a whole, here
    // to about 0.631.
    EXPECT_NEAR(find("one")->parent()->scale(), 426.67f / 676, 0.001f);
    tapAndWait(sky);
    EXPECT_TRUE(find("one"));
    // The early tap has used 0.6 seconds, so the next one comes at 3.6, past the threshold of 3.
    // The early tap isn't saved up: "one" was still there after it.
    stage().play(3);
    tapAndWait(sky);
    EXPECT_TRUE(find("two") && !find("one"));
    stage().play(3);
    // "two" is the last page, so the first of these taps ends the story and the other two find it
    // ended. They must not add a second replay button, and the last page stays in view behind the
    // first.
    for (int i = 0; i < 3; ++i) tapAndWait(sky);
    EXPECT_TRUE(find("two"));
    EXPECT_EQ(DomUtils::querySelectorAll(player, "replayButton").size(), 1u);
    EXPECT_EQ(timesIn(takeLog(), "(StoryNarrationStart, story_narration_tale)"), 1);
}

TEST_F(StoryPages, PartsTakeOneAnothersPlaceBeforeThePageTurns) {
    // Stops before the value, so each thing adds its part number and the comma, and may add
    // further keys after it.
    const std::string part = R"("customEventListeners": ["item_stage"], "requiredPagePart": )";
    read({page(R"("pageSkipEnableTime": 1, "pageClickEventsType": ["autoProceed"],)",
               {thing("egg", part + "1,"), thing("nest", part + R"(1, "shouldRetainInNextStages": true,)"),
                thing("chick", part + R"(2, "opacity": 0, "finalOpacity": 200, "onAppearAudioUri": "peep.mp3",)")}),
          page("", {thing("hen")})});
    // The parts change at 1 second, the pageSkipEnableTime: at 0.9 the egg is there, at 1.2 it is
    // gone. The nest belongs to part 1 as well and stays only through shouldRetainInNextStages.
    // The chick goes from opacity 0 to its finalOpacity, not to full 255.
    stage().play(0.9f);
    EXPECT_TRUE(find("egg"));
    stage().play(0.3f);
    EXPECT_TRUE(!find("egg") && find("nest"));
    EXPECT_EQ(find("chick")->opacity(), 200);
    EXPECT_EQ(heard("peep.mp3"), 1);
    // This makes 1.7 seconds in all. The turn has come less than 0.8 seconds after the second
    // part, so the last part doesn't wait another full second.
    stage().play(0.5f);
    EXPECT_TRUE(find("hen"));
    // The page of the hen doesn't ask for autoProceed, so time alone doesn't end the story,
    // however long it is.
    stage().play(30);
    EXPECT_FALSE(find("replayButton"));
}

TEST_F(StoryPages, EachTapShowsTheNextFrameUntilTheyRunOut) {
    read({page(
        R"("customEventListeners": ["clickFrameAnim", "clickFrameAnimFinished"],)",
        {thing(
             "egg",
             clicks("clickFrameAnim") +
                 R"("animations": [{"animationType": "clickFrame", "frames": ["1.png", "2.png"], "audioUri": "crack.mp3"}],)"),
         thing("hand", R"("customEventListeners": ["hideOnClickFrameAnim"],)"),
         thing("crumbs", R"("opacity": 0, "customEventListeners": ["visibleOnClickFrameAnim"],)")})});
    tapAndWait(find("egg"));
    EXPECT_TRUE(shows("egg", "1.png") && !find("hand"));
    EXPECT_EQ(find("crumbs")->opacity(), 255);
    // One of two frames has been shown, so the request to move on must be refused. The same call
    // succeeds below, once the frames have run out.
    player->moveToNextPageAfterClickFrameAnim();
    EXPECT_FALSE(find("replayButton"));
    for (int i = 0; i < 2; ++i) tapAndWait(find("egg"));
    EXPECT_TRUE(shows("egg", "2.png"));
    // Three taps, two sounds: the third tap finds no frame left, keeps 2.png and stays silent.
    EXPECT_EQ(heard("crack.mp3"), 2);
    player->moveToNextPageAfterClickFrameAnim();
    EXPECT_TRUE(find("replayButton"));
}

TEST_F(StoryPages, StagesCountTapsInTheirTurnAndMoveTheirFollowers) {
    // Leaves the object and the list of animations open; the plant closes both after adding its
    // frames and, for the second, its stage.
    const std::string changes =
        R"({"animationType": "stageTextureSeq", "dispatchEventOnFinish": "stageAnimStageChanged", )";
    // The key names the moment to act: "1_part_2" is the second counted tap of stage 1, "2_part_1"
    // the first of stage 2.
    const auto follows = [](const std::string& kind, const std::string& key) {
        return R"("customEventListeners": ["stageAnimStageChanged"], "animations": [{"animationType": ")" + kind +
               R"(", "animCustomeName": "stage_anim_follow_stage_)" + key + R"("}],)";
    };
    read({page(
        R"("maxAnimStage": 2, "customEventListeners": ["callCurrentStageAnim", "animStageFinished", "stageAnimStageChanged"],)",
        {thing("rain", clicks("anim_stage") + R"("animStageParts": 2,)", 100),
         thing("sun", clicks("anim_stage") + R"("animStageNumber": 2,)", 200),
         thing("liar", clicks("throwEvent") + R"("onClickEvent": "callCurrentStageAnim",)", 400),
         thing("plant", R"("customEventListeners": ["anim_stage"], "animations": [)" + changes +
                            R"("frames": ["1.png", "2.png"]},)" + changes +
                            R"("animStage": 2, "frames": ["3.png"]}],)"),
         thing("snail", follows("stageRemoveElement", "1_part_2")),
         thing("bee", R"("opacity": 0,)" + follows("stageShowElement", "2_part_1"))})});
    // Stage 1 needs two taps on the rain, stage 2 one on the sun. So the sun does nothing at
    // first, and the liar, which throws the page's own event without being a stage, does nothing
    // either. The rain then brings 1.png, and 2.png together with the snail's leaving. A third tap
    // on it is one too many and changes nothing. Now the sun counts, brings 3.png and shows the
    // bee.
    const struct {
        const char *tapped, *plant;
        bool hasSnail, hasBee;
    } steps[] = {{"sun", "box.png", true, false}, {"liar", "box.png", true, false}, {"rain", "1.png", true, false},
                 {"rain", "2.png", false, false}, {"rain", "2.png", false, false},  {"sun", "3.png", false, true}};
    for (const auto& step : steps) {
        // Asked before each tap, while a stage is still open, and so without effect. If one call
        // got through, the page would end and the later steps would fail.
        player->proceedAfterAnimStages();
        tapAndWait(find(step.tapped));
        EXPECT_TRUE(shows("plant", step.plant)) << step.plant;
        EXPECT_EQ(find("snail") != nullptr, step.hasSnail);
        EXPECT_EQ(find("bee")->opacity() == 255, step.hasBee);
    }
    EXPECT_FALSE(find("replayButton"));
    player->proceedAfterAnimStages();
    EXPECT_TRUE(find("replayButton"));
}

TEST_F(StoryPages, AnimationsKeepTheirTimesAndEndWithTheirPage) {
    const auto does = [](const std::string& kind, const std::string& keys) {
        return R"("animations": [{"animationType": ")" + kind + R"(", )" + keys + "}],";
    };
    read({page("",
               {thing("bell", does("playAudio", R"("delay": 1, "audioId": "ding")")),
                thing("late", does("playAudio", R"("delay": 2, "audioId": "dong")")),
                thing("wheel", does("rotation", R"("rotationSpeed": 90)")),
                thing("ghost", does("hide", R"("delay": 2)")), thing("cloud", does("cloudsFloating", R"("delay": 0)")),
                thing("duck", does("moveToPointWithFrame", R"("finalPosX": 100, "frames": ["1.png", "2.png"])"))}),
          page("", {})});
    // No sound by 1.9 seconds, although the bell has a delay of 1, and exactly one by 2.2. The
    // ghost hides between the same two moments, as its delay of 2 says.
    stage().play(1.9f);
    EXPECT_EQ(heard(""), 0);
    EXPECT_EQ(find("ghost")->opacity(), 255);
    stage().play(0.3f);
    EXPECT_EQ(heard(""), 1);
    EXPECT_EQ(find("ghost")->opacity(), 0);
    // 90 is where the wheel stands after 2.2 seconds; a steady 90 degrees a second would have made
    // 198.
    EXPECT_FLOAT_EQ(find("wheel")->rotation(), 90);
    // An x of 300 in the JSON puts the node at 350. From there the cloud has drifted 44 to the
    // left in 2.2 seconds, which is 20 a second. The duck's finalPosX of 100 becomes 150 by the
    // same shift, while y stays as written.
    EXPECT_NEAR(find("cloud")->position().x, 350 - 44, 1);
    EXPECT_EQ(find("duck")->position(), Point(150, 100));
    EXPECT_TRUE(shows("duck", "2.png"));
    // Leaving the page must cancel what is still pending: five more seconds bring no sound.
    player->moveToNextPage();
    stage().play(5);
    EXPECT_EQ(heard(""), 0);
}

TEST_F(StoryPages, BadContentIsNamedOnceAndTheStoryGoesOn) {
    // The second page is broken JSON. One call of moveToNextPage() therefore has to pass over it
    // and land on "three", with a single line in the log.
    read({page("", {thing("one")}), "{", page("", {thing("three")})});
    player->moveToNextPage();
    EXPECT_TRUE(find("three"));
    EXPECT_EQ(timesIn(takeLog(), "the story page can't be read: page_2.json"), 1);
    // The id isn't in the set, so the player opens the first story listed there.
    read({}, "unknown");
    EXPECT_TRUE(find("first"));
}

TEST_F(StoryPages, WithoutAStoryTheChildIsTakenBack) {
    BigFactory::getInstance()->registerwithFactory("Shelf", [](auto&, auto&) { return Scene::create(); });
    // The last entry is the page being shown. Going back takes it off and leaves the shelf, which
    // is registered above so that it can be built.
    Navigator::navStack() = {"appprotocol://page?id=Shelf", "appprotocol://page?id=ActivityPage"};
    onStage(make<ActivityStoryPageLayer>(Url("")));
    stage().step();
    EXPECT_EQ(timesIn(takeLog(), "there is no story in json/activities/stories/"), 1);
    // Reads the shared stack and empties it in one step, so nothing is left in it for the next
    // test.
    EXPECT_THAT(std::exchange(Navigator::navStack(), {}), testing::ElementsAre("appprotocol://page?id=Shelf"));
}

TEST_F(StoryPages, AnAdFollowsOnlyALongStory) {
    AppManager::get()->setConfigInstance(&ads);
    // The limit lies between the two times: 29 seconds bring no ad, 31 bring one.
    for (auto [seconds, shown] : {std::pair{29.f, 0}, {31.f, 1}}) {
        read({page("", {})});
        stage().play(seconds);
        // Drops what was logged during the story. The ad counted below can then only come from
        // taking the player off the stage.
        takeLog();
        onStage(Node::create());
        EXPECT_EQ(timesIn(takeLog(), "(showAd, WHAdId_ActivityStory_Interstitial)"), shown);
    }
}

TEST_F(StoryPages, PicturesAndFramesComeFromTheStorysPack) {
    testing_support::Phone phone(*this);
    const std::string blinks = R"("animations": [{"animationType": "frame", "frames": ["1.png"], "delay": 1}],)";
    const auto expectPicturesFrom = [&](const std::string& folder) {
        read({page("", {thing("owl", blinks)})}, "tale&assetPack=true");
        EXPECT_TRUE(shows("owl", folder + "box.png")) << folder;
        // The frame animation starts after a delay of 1, so two seconds are enough to see its
        // picture in place of box.png. Both pictures have to come from the same folder.
        stage().play(2);
        EXPECT_TRUE(shows("owl", folder + "1.png")) << folder;
    };
    expectPicturesFrom("");  // it hasn't come yet
    // The pack is named after the story id with "_ap" added. From now on the pictures are expected
    // under the package folder followed by the path of the pack.
    const std::string pack = phone.install("tale_ap");
    for (const char* picture : {"box.png", "1.png"}) shipPicture(pack + picture, 30, 30);
    expectPicturesFrom(files().package() + pack);
}

TEST_F(StoryPages, TheEndOffersTheNextPageWhenThereIsOne) {
    const std::string next = "appprotocol://page?id=Next";
    BigFactory::getInstance()->registerwithFactory("Next", [](auto&&...) { return Scene::create(); });
    for (const char* button : {"replay_button_2", "next_button_4"})
        shipPicture("common/chrome/buttons/" + std::string(button) + ".png", 60, 60);
    ship("next.json",
         R"({"elementList": [{"activityName": "ActivityStoryPageLayer", "nextPageUri": ")" + next + "\"}]}");
    read({page("", {})});
    // No list with a next page has been loaded yet, so the end comes without the button.
    player->moveToNextPage();
    EXPECT_FALSE(find("nextButton"));

    AppManager::get()->loadQuizTimeJson("next.json");
    Navigator::navStack() = {"home", "story"};
    read({page("", {})});
    player->moveToNextPage();
    // The next page takes the place of the story in the stack instead of lying on top of it, so
    // going back from there leads home.
    tapAndWait(find("nextButton"));
    EXPECT_THAT(Navigator::navStack(), testing::ElementsAre("home", next));
    AppManager::get()->loadQuizTimeJson("none.json");
    Navigator::navStack().clear();
}
