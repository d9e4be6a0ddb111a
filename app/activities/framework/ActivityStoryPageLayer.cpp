// The story from its first page to the replay button.
#include "activities/framework/ActivityStoryPageLayer.h"

#include "activities/framework/ActivityFactory.h"
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "kit/Pictures.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

namespace {

const std::string pageName = "ActivityStoryPageLayer";
// Stands below `pageName` because it reads it: statics of one source file are initialised from top
// to bottom.
const ActivityRow row{pageName, withCreateWithUri<ActivityStoryPageLayer>};

const std::string storySetPath = "json/activities/stories/activities_stories_set.json";
constexpr std::string_view replayImage = "common/chrome/buttons/replay_button_2.png";
constexpr std::string_view nextImage = "common/chrome/buttons/next_button_4_large.png";
constexpr std::string_view topBarColor = "A99067";
constexpr Color4 CrowColor{167, 255, 230, 255}, StoryColor{201, 221, 86, 255};
constexpr double SecondsPerTick = 0.05;
constexpr float ButtonGap = 10;

void logContext(EventType event, const std::string& context) {
    Instrumentation::getInstance()->logFBAEvent(event, {{"context", context}});
}

void logButton(std::initializer_list<EventType> types, const std::string& storyId) {
    for (EventType type : types)
        Instrumentation::getInstance()->logFBAEvent(
            type, {{"pageName", pageName}, {"context", "activityStoryStart_" + storyId}});
}

div* createPulsingButton(std::string_view image, std::string_view selector, std::function<void()> clicked) {
    auto* picture = TouchableSprite::create([clicked = std::move(clicked)](TouchableSprite*, Press) { clicked(); },
                                            true, SpriteTouchEffect::Button);
    picture->setTexture(image);
    DomUtils::setSelector(picture, selector);
    // The box takes the size of the replay picture whichever picture it holds, so both buttons
    // take up equal room in the row. The pulse runs on the box, the touch effect on the picture
    // inside.
    div* button = div::create(Utilities::getSpriteDimensions(replayImage));
    button->addChildInCenter(picture);
    DomUtils::pulseEffect(button);
    return button;
}

}  // namespace

ActivityStoryPageLayer* ActivityStoryPageLayer::createWithUri(const std::string& uri) {
    return makeWith(new (std::nothrow) ActivityStoryPageLayer(uri), [](ActivityStoryPageLayer& layer) {
        // The colour can be chosen here because the constructor has already read the story id from
        // the URI.
        return layer.initWithColor(layer.storyId_ == "the_thirsty_crow" ? CrowColor : StoryColor);
    });
}

ActivityStoryPageLayer::ActivityStoryPageLayer(const std::string& uri)
    : storyId_(Url::getParam(uri, "storyId")), ads_(make<ActivityAds>()) {
    packLocation = assetPackRootOf(uri);
    Instrumentation::getInstance()->logEventWithName(EventType::StoryNarrationStart, "story_narration_" + storyId_);
    // The slots must be set before `onFirstEnter` calls `createAds`. As `ads_` was made without a
    // counter, its full-screen ad falls due by time.
    ads_->bannerAdId = banner_ad_top_id;
    ads_->interstitialAdId = interstitial_ad_id;
    add(ads_);
    Utilities::countScreen(this);
}

// A story has its own buttons and records, not those of the other activities.
void ActivityStoryPageLayer::onFirstEnter() {
    pageContainer_ = Node::create();
    pageContainer_->setContentSize(Utilities::getVisibleSize());
    add(pageContainer_, 1);
    add(Utilities::getTopBarForAdsSafety(topBarColor), Topmost);
    nudge(addPicture(this, "common/chrome/story_garland.png", onScreen(0.5f, 1), Topmost), 0, -0.5f);
    ads_->createAds();
    // Made at once, so that it has the whole visit to load; when the time is up,
    // `makeInterstitialDue` finds it and needn't create one.
    if (config()->hasActivityFullscreenAdSupport()) ads_->createInterstitialAd();
    ads_->showAds();
    addChromeElements();
    logContext(EventType::StoryNarrationStart, "activityStoryStart_" + storyId_);
    // The order matters: `chooseStory` fills `story_`, and the view isn't tried without it. If
    // either fails, the page is left again.
    if (!chooseStory() || !loadView()) Navigator::navigateBack();
}

void ActivityStoryPageLayer::leave() {
    stopBgMusic();
    BaseActivityLayer::leave();
}

void ActivityStoryPageLayer::addChromeElements() {
    addHomeButton();
}

bool ActivityStoryPageLayer::chooseStory() {
    const auto set = loadStoryJson(storySetPath);
    if (!set || set->stories.empty()) {
        log("there is no story in " + storySetPath);
        return false;
    }
    // An id that isn't in the set gets the first story, so just an unreadable or empty set makes
    // this fail. The story is copied, as the set goes away with this call.
    const auto named = std::ranges::find(set->stories, storyId_, &ActivityStoryDataSchema::name);
    story_ = named == set->stories.end() ? set->stories.front() : *named;
    return true;
}

// --- the page's clock

void ActivityStoryPageLayer::scheduleTimer() {
    // The key keeps a second call from starting a second timer, with which the page's clock would
    // run twice as fast.
    if (!isScheduled(StoryTimerKey)) every(float(SecondsPerTick), StoryTimerKey, [this] { updateTick(); });
}

void ActivityStoryPageLayer::updateTick() {
    pageClock_ += SecondsPerTick;
}

bool ActivityStoryPageLayer::isPageTimeUp() const {
    // Steps of 0.05 have no exact binary form, so after twenty ticks the clock may stand a hair
    // below 1. The margin lets a page time of 1 second still be reached on that tick and not one
    // tick later.
    constexpr double roundingError = 0.001;
    return page_ && pageClock_ + roundingError >= page_->pageSkipEnableTime;
}

// --- moving on

void ActivityStoryPageLayer::moveToNextPageOnTimer() {
    if (isPageTimeUp()) moveToNextPage();
}

void ActivityStoryPageLayer::moveToNextPage() {
    // After the end, late taps and timers change nothing.
    if (isComplete_) return;
    // Dropped before the page changes, so that a timer still waiting under this key can't turn the
    // next page as well.
    unschedule(AutoProceedKey);
    // A page that can't be read is passed over.
    while (pageNumber_++ < story_.nPages)
        if (loadView()) return logPage();
    // The loop counts up even when its test fails: of three pages, the call on page 3 leaves the
    // number at 4. It goes back to 1 here.
    pageNumber_ = 1;
    completeActivity();
    stopBgMusic();
    AudioManager::getInstance()->stopEffectById(loopedSound_);
}

void ActivityStoryPageLayer::moveToPage(int number) {
    resetTimer();
    // With five pages, 0 and 6 both give page 1, while 5 stays 5.
    pageNumber_ = number < 1 || number > story_.nPages ? 1 : number;
    // Tests the argument, since `pageNumber_` has already been brought into range. Past the last
    // page the clock isn't started again.
    if (number > story_.nPages) return playNextStory();
    stopBgMusic();
    scheduleTimer();
    logPage();
}

void ActivityStoryPageLayer::logPage() const {
    logContext(EventType::StoryNarrationStart, "activityStoryPage_" + Utilities::itos(pageNumber_));
}

void ActivityStoryPageLayer::playNextStory() {
    // Set before navigating, because `leave` of the ads reads it to hold back the full-screen ad.
    ads_->isGoingOn = true;
    navigateToUri("");
}

void ActivityStoryPageLayer::stopBgMusic() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
}

// --- the end

void ActivityStoryPageLayer::completeActivity() {
    // The first call finds false and goes on; later ones return, so the end is recorded once and
    // one set of buttons is added.
    if (std::exchange(isComplete_, true)) return;
    for (EventType type : {EventType::ActivityComplete, EventType::GameComplete})
        Instrumentation::getInstance()->logFBAEvent(type, {{"pageName", pageName}});
    showReplayButton();
}

void ActivityStoryPageLayer::showReplayButton() {
    std::vector<Node*> buttons{createPulsingButton(replayImage, "replayButton", [this] { replayActivity(); })};
    // The next button appears only when there is a page to go to. Its handler holds a copy of the
    // URI, as `next` ends with this statement.
    if (const std::string next = AppManager::get()->getNextPageUri(pageName); !next.empty())
        buttons.push_back(createPulsingButton(nextImage, "nextButton", [this, next] { navigateNext(next); }));
    div* holder = createRow(buttons, ButtonGap);
    holder->setPosition(Utilities::getWinCenter());
    add(holder, Topmost);
}

void ActivityStoryPageLayer::replayActivity() {
    logButton({EventType::ActivityReplay, EventType::GameReplay}, storyId_);
    Navigator::reloadCurrentPage();
}

void ActivityStoryPageLayer::navigateNext(const std::string& uri) {
    if (uri.empty()) return;
    logButton({EventType::ActivitySkip, EventType::GameSkipNext}, storyId_);
    navigateToUri(uri);
}

void ActivityStoryPageLayer::navigateCallback() {
    // Leaving by the home button is recorded as a cancelled narration with the story's id.
    // `onActivityExitHandle` isn't called on this way out.
    logContext(EventType::StoryNarrationCancelled, "activityStoryExit_" + storyId_);
    Navigator::navigateBack();
}

}  // namespace WhApp::ActivityCommon
