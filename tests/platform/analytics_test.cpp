/*
 * Drives an Instrumentation recorder and checks what leaves it. A log call queues an event and,
 * unless a post is still open, tries to send a batch as JSON through the platform; a refused
 * attempt leaves the event in the queue. Except in the test with a real server, the platform only
 * records the post, so a test plays the server by calling answer(), and success takes the batch
 * off the queue. Unsent events can also move to the app's cache and back. sent() reads just the
 * newest post, so the order of logging, answering and looking matters.
 */
#include "fixture.h"
#include "platform/Instrumentation.h"
#include "platform/UIInterop.h"
#include "services/JsonDictionary.h"
#include "storage/DataStore.h"
#include "tests/support/http_server.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class AnalyticsTest : public PlatformTest {
protected:
    // Stored events sit in the app's cache, not in the fixture, so they are overwritten here to
    // keep a later test from restoring them.
    ~AnalyticsTest() override { AppManager::getCache()->setKey("InstrumentationDataStore", ""); }

    // What the last batch says under a name, event by event.
    std::vector<std::string> sent(std::string_view member) const {
        std::vector<std::string> texts;
        JsonDictionary json;
        // With no post yet, or a body that doesn't parse, the list stays empty and a matcher such
        // as ElementsAre reports a mismatch.
        if (platform.posts.empty() || !json.initWithDescription(platform.posts.back().body)) return texts;
        for (const JsonDictionary& event : json.getItems("events")) texts.push_back(event.getItemStringValue(member));
        return texts;
    }
    void answer(bool succeeded) {
        // The callback is copied out first: if it led to another post, posts could grow and move
        // its elements while the stored function was still running. There must be at least one
        // post.
        const auto completed = platform.posts.back().completed;
        completed({.succeeded = succeeded});
    }
    Instrumentation recorder;
};

TEST(EventTypeTest, numbersHaveNames) {
    // 49 and 51 share one name, so a name can't be turned back into a single number. Numbers
    // without a name, -1 included, give "none".
    const std::pair<int, std::string> rows[] = {{0, "launch"}, {49, "quizSkip"}, {51, "quizSkip"},
                                                {27, "none"},  {148, "none"},    {242, "GameCycleCompleteTotal"},
                                                {243, "none"}, {-1, "none"},     {145, "AppVersion_Fallback"}};
    for (const auto& [number, name] : rows) EXPECT_EQ(InstEvent::GetStringFromInstType(number), name) << number;
}

TEST_F(AnalyticsTest, sendsAnEventToTheConfiguredServer) {
    EXPECT_TRUE(recorder.logEventWithName(EventType::launch, "onlineLaunch"));
    ASSERT_EQ(platform.posts.size(), 1u);
    EXPECT_EQ(platform.posts[0].url, "https://analytics.example?prod=true&app=Quiz&appversion=1.2%20b");
    EXPECT_THAT(platform.posts[0].headers,
                ElementsAre("X-Parse-Application-Id: app-key", "X-Parse-REST-API-Key: rest-key"));
    EXPECT_THAT(sent("eventType"), ElementsAre("launch"));
    EXPECT_THAT(sent("eventName"), ElementsAre("onlineLaunch"));
    EXPECT_THAT(sent("context"), ElementsAre("NA"));
    EXPECT_THAT(sent("d_osname"), ElementsAre("Android"));
    EXPECT_THAT(platform.posts[0].body, HasSubstr("\"ev_attributes\": []"));
    // The key travels in a header only and must not leak into the body.
    EXPECT_THAT(platform.posts[0].body, testing::Not(HasSubstr("rest-key")));
}

TEST_F(AnalyticsTest, sendsNothingWithoutAServerOrWhenSwitchedOff) {
    configuration.host = "";
    EXPECT_FALSE(recorder.logEvent(EventType::launch));
    configuration.host = "analytics.example";
    configuration.sendsAnalytics = false;
    EXPECT_FALSE(recorder.logEvent(EventType::launch));
    EXPECT_TRUE(platform.posts.empty());
    configuration.sendsAnalytics = true;
    recorder.logEvent(EventType::click);
    // Both refused launches are still queued, so the first permitted call sends three events,
    // oldest first.
    EXPECT_THAT(sent("eventType"), ElementsAre("launch", "launch", "click"));
}

TEST_F(AnalyticsTest, aSessionGoesOnWhileNothingIsSent) {
    configuration.sendsAnalytics = false;
    recorder.logEventWithContext(EventType::pagein, "home");
    recorder.logEventWithContext(EventType::click, "ignored");
    configuration.sendsAnalytics = true;
    recorder.logEvent(EventType::click);
    // Context and ids are fixed when an event is logged, not when it is sent: the page set while
    // sending was off still marks the later click. Only the pagein sets the context, so "ignored"
    // is dropped.
    EXPECT_THAT(sent("context"), ElementsAre("home", "home", "home"));
    EXPECT_THAT(sent("sessionId"), testing::Each(sent("sessionId").at(0)));
    EXPECT_THAT(sent("impressionId"), testing::Each(sent("impressionId").at(0)));
}

TEST_F(AnalyticsTest, whenNothingIsSentForLongTheOldestEventsGiveWay) {
    configuration.sendsAnalytics = false;
    for (int i = 0; i < 7000; ++i) recorder.addEventToQueue({.eventName = std::to_string(i)}, false);
    // The queue holds 6000 events at most. Of 0 to 6999 the first 1000 are dropped, which makes
    // "1000" the oldest one left.
    EXPECT_EQ(recorder.queueLength(), 6000u);
    configuration.sendsAnalytics = true;
    recorder.sendEvent(true);
    EXPECT_EQ(sent("eventName").at(0), "1000");
}

TEST_F(AnalyticsTest, aPageKeepsItsContextForTheEventsThatFollow) {
    recorder.logEventWithContext(EventType::pagein, "home");
    recorder.logEventWithContext(EventType::click, "ignored");
    recorder.logEvent(EventType::pagein);
    answer(true);
    recorder.logEvent(EventType::quizStart, {{"quizName", "Balloons"}});
    // The first pagein went out alone and was confirmed, so this batch starts with the click. The
    // second pagein has no context and resets it to "NA" for quizStart too; it also begins a new
    // impression, while the session stays the same.
    EXPECT_THAT(sent("context"), ElementsAre("home", "NA", "NA"));
    const auto impressions = sent("impressionId"), sessions = sent("sessionId");
    EXPECT_NE(impressions[0], impressions[1]);
    EXPECT_EQ(impressions[1], impressions[2]);
    EXPECT_EQ(sessions[0], sessions[2]);
    EXPECT_THAT(platform.posts.back().body, HasSubstr("\"key\": \"quizName\""));
}

TEST_F(AnalyticsTest, aBatchLeavesTheQueueOnceItIsConfirmed) {
    recorder.logEvent(EventType::launch);
    for (int i = 0; i < 25; ++i) recorder.logEventWithName(EventType::click, std::to_string(i));
    EXPECT_EQ(platform.posts.size(), 1u);  // one at a time
    answer(false);
    // A failed post removes nothing: the launch and all 25 clicks wait for another attempt, which
    // the next logged event sets off.
    EXPECT_EQ(recorder.queueLength(), 26u);
    recorder.logEvent(EventType::click);
    // A batch takes 20 events from the front of the 27 queued: the launch and clicks "0" to "18".
    // Confirming it leaves 7, and the next batch begins with "19".
    EXPECT_EQ(sent("eventName").size(), 20u);
    EXPECT_EQ(sent("eventName")[1], "0");
    answer(true);
    EXPECT_EQ(recorder.queueLength(), 7u);
    EXPECT_EQ(platform.posts.size(), 2u);  // the rest doesn't follow at once
    recorder.logEvent(EventType::click);
    EXPECT_EQ(sent("eventName").size(), 8u);
    EXPECT_EQ(sent("eventName")[0], "19");
}

TEST_F(AnalyticsTest, whatIsUnsentSurvivesARestart) {
    recorder.logEvent(EventType::launch, {{"a", "1 \"quoted\""}});
    recorder.storeDataToDisk();
    // Storing moves the events out of the queue even though their post is still open, so the late
    // answer must not remove events logged afterwards.
    EXPECT_EQ(recorder.queueLength(), 0u);
    answer(true);  // comes too late to matter
    recorder.logEvent(EventType::resume);
    recorder.storeDataToDisk();  // the second pause keeps what the first one stored

    Instrumentation restarted;
    restarted.restoreDataFromDisk();
    EXPECT_EQ(restarted.queueLength(), 2u);
    restarted.logEvent(EventType::click);
    EXPECT_THAT(sent("eventType"), ElementsAre("launch", "resume", "click"));
    EXPECT_THAT(platform.posts.back().body, HasSubstr("1 \\\"quoted\\\""));
    Instrumentation another;
    another.restoreDataFromDisk();
    // Restoring also empties the store. Otherwise a second start would send the same events again.
    EXPECT_EQ(another.queueLength(), 0u);
}

TEST_F(AnalyticsTest, aFullQueueIsNotStored) {
    configuration.host = "";
    // 5001 events fit in the queue but are too many to store, so they stay in memory and the cache
    // is left untouched.
    for (int i = 0; i < 5001; ++i) recorder.addEventToQueue({}, false);
    recorder.storeDataToDisk();
    EXPECT_EQ(recorder.queueLength(), 5001u);
    EXPECT_EQ(AppManager::getCache()->getKey("InstrumentationDataStore"), "");
}

TEST_F(AnalyticsTest, aDamagedStoreGivesNoEvents) {
    AppManager::getCache()->setKey("InstrumentationDataStore", "{\"events\": [{");
    recorder.restoreDataFromDisk();
    EXPECT_EQ(recorder.queueLength(), 0u);
}

TEST_F(AnalyticsTest, someReportsAreOnlyForwarded) {
    keepLog(true);
    recorder.logFBAEvent(EventType::quizSkip, {{"quizName", "Balloons"}});
    // A missing context only brings a log message; the report is forwarded all the same, as
    // "49:1", meaning type 49 with one parameter.
    EXPECT_THAT(takeLog(), HasSubstr("No context provided. Please provide one"));
    recorder.logFBAEvent(EventType::quizSkip, {{"quizName", "Balloons"}, {"context", "home"}});
    EXPECT_EQ(takeLog(), "");
    keepLog(false);
    EXPECT_THAT(platform.forwarded, ElementsAre("49:1", "49:2"));
    EXPECT_EQ(recorder.queueLength(), 0u);
}

TEST_F(AnalyticsTest, reachesARealServer) {
    HttpServer server;
    server.answer("/", {.body = "{}"});
    configuration.host = "http://" + server.host() + "/";
    PlatformInteropBase real;
    app().setPlatformInteropInstance(&real);
    recorder.logEvent(EventType::launch);
    // The queue empties on a confirmed answer, not on sending, so this waits for the whole round
    // trip.
    EXPECT_TRUE(waitFor([&] { return recorder.queueLength() == 0; }));
    ASSERT_EQ(server.requests().size(), 1u);
    EXPECT_EQ(server.requests()[0].target, "/?prod=true&app=Quiz&appversion=1.2%20b");
    EXPECT_THAT(server.requests()[0].body, HasSubstr("\"eventType\": \"launch\""));
}

TEST_F(AnalyticsTest, anAccessTokenIsKeptSecret) {
    keepLog(true);
    UIInterop::getInstance()->onFacebookConnectSuccess("t0ken");
    EXPECT_THAT(takeLog(), testing::Not(HasSubstr("t0ken")));
    keepLog(false);
    EXPECT_EQ(secrets().get("facebookAccessToken"), "t0ken");
    platform.onFacebookConnectError("");
    // A failed connection removes the stored token, so an old one doesn't outlive it.
    EXPECT_EQ(secrets().get("facebookAccessToken"), std::nullopt);
}

}  // namespace
