// The story from its first page to the replay button.
#include "activities/stories/ActivityStoryPageLayer.h"

#include "common/AppManager.h"
#include "common/Navigator.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

namespace {

const std::string storySetPath = "json/activities/stories/activities_stories_set.json";
constexpr Color4 CrowColor{167, 255, 230, 255}, StoryColor{201, 221, 86, 255};
constexpr double SecondsPerTick = 0.05;

ActivitySettings settingsOf(const Url& uri) {
    return {.name = "ActivityStoryPageLayer",
            .usesAssetPack = true,
            .hasAds = false,  // of its page: it keeps its own
            .color = uri.getParam("storyId") == "the_thirsty_crow" ? CrowColor : StoryColor,
            .contentZ = 1};
}
const GameRow<ActivityStoryPageLayer> row{"ActivityStoryPageLayer"};

void logContext(EventType event, const std::string& context) {
    Instrumentation::getInstance()->logFBAEvent(event, {{"context", context}});
}

}  // namespace

ActivityStoryPageLayer::ActivityStoryPageLayer(const Url& uri)
    : ActivityLayer(settingsOf(uri), uri), storyId_(uri.getParam("storyId")), ads_(make<ActivityAds>()) {
    packLocation = assetPackRoot;
    recordEvent(EventType::StoryNarrationStart, "story_narration_" + storyId_);
    // The ids are set here so that they are in place before enterPage creates the ads.
    ads_->bannerAdId = "WHAdId_ActivityStory_Top";
    ads_->interstitialAdId = "WHAdId_ActivityStory_Interstitial";
    add(ads_);
    Utilities::countScreen(this);
}

// A story has its own buttons and records, not those of the other activities.
void ActivityStoryPageLayer::enterPage() {
    add(Utilities::getTopBarForAdsSafety("A99067"), Topmost);
    // The settings turn off the page's own ads, so the story creates and shows those of ads_
    // itself.
    ads_->createAds();
    if (config()->hasActivityFullscreenAdSupport()) ads_->createInterstitialAd();
    ads_->showAds();
    addHomeButton();
    logContext(EventType::StoryNarrationStart, "activityStoryStart_" + storyId_);
}

void ActivityStoryPageLayer::leave() {
    setActivityName("ActivityBaseLayer");  // so the records of all pages name it
    ActivityLayer::leave();
}

void ActivityStoryPageLayer::loadView() {
    // Without a page the story is still to be chosen; later calls keep it and open the page that
    // pageNumber_ names. If either step fails, the player gives up.
    if ((!page_ && !chooseStory()) || !openPage()) giveUp({});  // the log has told
}

bool ActivityStoryPageLayer::chooseStory() {
    const auto set = loadStoryJson(storySetPath);
    if (!set || set->stories.empty()) {
        log("there is no story in " + storySetPath);
        return false;
    }
    // An id that isn't in the set leads to the first story, which exists because an empty set was
    // turned away above. The story is copied into the member, so it doesn't depend on the set
    // afterwards.
    const auto named = std::ranges::find(set->stories, storyId_, &ActivityStoryDataSchema::name);
    story_ = named == set->stories.end() ? set->stories.front() : *named;
    return true;
}

// --- the page's clock

void ActivityStoryPageLayer::scheduleTimer() {
    // Without this check, a second call while the clock runs could start it again under the same
    // key.
    if (!isScheduled(StoryTimerKey)) every(float(SecondsPerTick), StoryTimerKey, [this] { updateTick(); });
}

void ActivityStoryPageLayer::updateTick() {
    pageClock_ += SecondsPerTick;
}

bool ActivityStoryPageLayer::isPageTimeUp() const {
    // Since 0.05 has no exact binary form, the sum of 60 ticks can end just below 3. The allowance
    // lets a page of 3 seconds turn at that tick and not one later.
    constexpr double roundingError = 0.001;
    return page_ && pageClock_ + roundingError >= page_->pageSkipEnableTime;
}

// --- moving on

void ActivityStoryPageLayer::moveToNextPageOnTimer() {
    if (isPageTimeUp()) moveToNextPage();
}

// Of 5 pages, page 4 passes the test as 4 < 5, becomes 5 and is opened. From page 5 the test fails
// and the story ends. A page that opens leaves the method at once, so the lines after the loop run
// only at the end.
void ActivityStoryPageLayer::moveToNextPage() {
    if (isComplete()) return;
    // An automatic turn that is still waiting would otherwise strike the page opened next.
    unschedule(AutoProceedKey);
    // A page that can't be read is passed over.
    while (pageNumber_++ < story_.nPages)
        if (openPage()) return logPage();
    // The failed test has also counted up, to 6 in a story of 5 pages, so the number goes back to
    // the first page for a replay.
    pageNumber_ = 1;
    completeActivity();
    AudioManager::getInstance()->stopAllBackgroundAudio();
    // The looped sound is an effect with an id of its own, so it is stopped apart from the
    // background audio.
    AudioManager::getInstance()->stopEffectById(loopedSound_);
}

void ActivityStoryPageLayer::moveToPage(int number) {
    resetTimer();
    // With 5 pages, 0 becomes 1, 3 stays 3, and 6 becomes 1. The next line therefore has to test
    // the argument, as the member no longer shows that the end was passed.
    pageNumber_ = number < 1 || number > story_.nPages ? 1 : number;
    if (number > story_.nPages) return playNextStory();
    AudioManager::getInstance()->stopAllBackgroundAudio();
    scheduleTimer();
    logPage();
}

void ActivityStoryPageLayer::logPage() const {
    logContext(EventType::StoryNarrationStart, "activityStoryPage_" + Utilities::itos(pageNumber_));
}

void ActivityStoryPageLayer::playNextStory() {
    ads_->isGoingOn = true;
    navigateToUri("");
}

// --- the end

void ActivityStoryPageLayer::report(Moment moment) {
    // Completion is left to the base class. A replay and a skip each go out as two events, one for
    // the activity and one for the game, both with this story as context. Other moments send
    // nothing.
    const EventParameters story{{"context", "activityStoryStart_" + storyId_}};
    if (moment == Moment::Complete) return ActivityLayer::report(moment);
    if (moment == Moment::Replay)
        for (EventType type : {EventType::ActivityReplay, EventType::GameReplay}) reportEvent(type, story);
    if (moment == Moment::Next)
        for (EventType type : {EventType::ActivitySkip, EventType::GameSkipNext}) reportEvent(type, story);
}

void ActivityStoryPageLayer::navigateCallback() {
    // The exit is recorded first, while this page is still the current one.
    logContext(EventType::StoryNarrationCancelled, "activityStoryExit_" + storyId_);
    Navigator::navigateBack();
}

}  // namespace WhApp::ActivityCommon
