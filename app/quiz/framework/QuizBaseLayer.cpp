/*
 * Carries a quiz layer from its load to its leaving, with what quizzes share: network check,
 * touches, selectors and analytics. A derived `load` calls the base one first, which stores the
 * descriptor that the later steps read, then builds its screen and ends with `beginPlay`.
 * `tryLoad` wraps that path and turns an exception into false. The listener registered on entering
 * sends the completion report when the scoreboard is called, and `leave` releases listeners,
 * sounds and textures. The four analytics hooks meet in `logQuizEvent`, which fills in the word
 * for the event.
 */
#include "quiz/framework/QuizBaseLayer.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/BaseSprite.h"
#include "common/Utilities.h"
#include "controls/dialogs/NetworkChecker.h"
#include "controls/ui/DomUtils.h"
#include "platform/AdsCoreSchema.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Quiz {

namespace {

constexpr float TouchesEnabledAfter = 0.5f;
constexpr float NetworkCheckInterval = 1;

// The word that replaces "{0}" in reports. Types without a case of their own, `quizStart` among
// them, give "start".
std::string_view wordFor(EventType type) {
    switch (type) {
        case EventType::quizComplete:
            return "complete";
        case EventType::quizExit:
            return "exit";
        case EventType::quizSkip:
            return "skip";
        default:
            return "start";
    }
}

}  // namespace

// Members are initialised in the order of their declaration, so `canvasOrigin` and `canvasSize`
// must stay declared above the layout numbers that read them. A visible height of 768 gives a
// canvas of 732.
QuizBaseLayer::QuizBaseLayer()
    : canvasOrigin(Utilities::getVisibleOrigin()),
      canvasSize(Utilities::getVisibleSize().width, Utilities::getVisibleSize().height - BannerHeight),
      layoutHeight(canvasSize.height),
      layoutWidth(canvasSize.width),
      layoutX(canvasOrigin.x),
      layoutY(canvasOrigin.y) {}

bool QuizBaseLayer::load(AvailableQuizTypeSetSchema* play) {
    // A copy of its own, because `getSetIndex` writes the order of the sets into it. It has to
    // come before `needsNetwork`, which answers false while there is no descriptor.
    descriptor = std::make_unique<AvailableQuizTypeSetSchema>(*play);
    initWithColor(Color3::White);
    if (needsNetwork())
        every(NetworkCheckInterval, "checkNetwork", [] { NetworkChecker::getInstance()->handleAsPerNetworkState(); });
    return true;
}

bool QuizBaseLayer::needsNetwork() const {
    return descriptor && descriptor->networkConstraint && config()->getKey("forceInternetRequirement") == "true";
}

bool QuizBaseLayer::tryLoad(AvailableQuizTypeSetSchema* play) {
    try {
        return load(play);
    } catch (const std::exception& error) {
        // The name falls back on the argument, since the exception may come before `takeQuizName`
        // has run or the descriptor is copied.
        log("the quiz " + quizPath(quizName.empty() ? play->quizId : quizName) + " is passed over: " + error.what());
        removeTouchEventListener();  // it may be half built
        return false;
    }
}

void QuizBaseLayer::beginPlay(const AttributeQuizSchema& quiz) {
    onQuizLoadEvent();
    logDetail("question: " + quiz.questionAudioId);
    AudioManager::getInstance()->playQuestionEffect(quiz.questionAudioId);
    renderNavigationMenu(quiz.questionText, quiz.titleText, quiz.questionBgColor, quiz.questionAudioId,
                         quiz.questionSprite ? quiz.questionSprite->imageUri : "", quiz.showQuestionBubble);
    once(TouchesEnabledAfter, "enableTouches", [this] { enableTouches(); });
    // The factor scales `getMaxTime` and `getMaxScore`: at 2 they are 20000 ms and 100 points.
    setComplexityFactor(descriptor->complexity);
    descriptorCopy = *descriptor;
    startTimer();
    // No banner gives an empty id; otherwise a custom id goes before the general one. The record
    // lives on the stack, so a listener mustn't keep the pointer after `send` returns.
    WhAdSchema banner(!hasGamePageBanner ? "" : customBannerAdId.empty() ? getGamePageBannerAdId() : customBannerAdId);
    events().send(GameLayer::GameLayerEvent_RaiseGameLoadEvent, &banner);
}

void QuizBaseLayer::onEnter() {
    BaseLayer::onEnter();
    registerEvents();
}

void QuizBaseLayer::leave() {
    deregisterEvents();
    AudioManager::getInstance()->stopAllSoundEffects();
    purgeCacheEnemies();
    if (needsNetwork()) NetworkChecker::getInstance()->disposeNoInternetDialog();
    removeTouchEventListener();
    BaseLayer::leave();
}

void QuizBaseLayer::registerEvents() {
    // Makes a second call harmless: with two listeners each completion would be reported twice.
    deregisterEvents();
    // Not bound to this node: it has to be heard while the game's touches are switched off.
    scoreBoardListener_ = events().on(GameLayer::GameLayerEvent_RaiseScoreBoardCalledEvent, 1,
                                      [this](void*) { onShowScoreBoardEvent(); });
}

void QuizBaseLayer::deregisterEvents() {
    if (scoreBoardListener_) scoreBoardListener_->remove();
    scoreBoardListener_ = nullptr;
}

void QuizBaseLayer::purgeCacheEnemies() {
    for (const std::string& path : texturesToPurge) textures().drop(path);
    texturesToPurge.clear();
}

float QuizBaseLayer::heightBelowBanner() const {
    // A full-bleed canvas still includes the banner's strip, while the usual one lost it in the
    // constructor. With a visible height of 768 both answer 732.
    return canvasSize.height - (hasNavButtonsOffset ? BannerHeight : 0);
}

void QuizBaseLayer::resetCanvasSizeForFullBleed() {
    canvasSize = Utilities::getVisibleSize();
    // Only the height differs from what the constructor set, so the other layout numbers stay
    // right.
    layoutHeight = canvasSize.height;
    hasNavButtonsOffset = true;
}

// --- selectors

Node* QuizBaseLayer::findNode(std::string_view selector) const {
    return DomUtils::querySelector(this, selector);
}

std::vector<Node*> QuizBaseLayer::findNodes(std::initializer_list<std::string_view> selectors) const {
    std::vector<Node*> found;
    for (std::string_view selector : selectors) {
        // Results follow the order of the selectors, and a node that matches two of them is in the
        // list twice.
        std::ranges::copy(DomUtils::querySelectorAll(this, selector), std::back_inserter(found));
    }
    return found;
}

void QuizBaseLayer::changeNodeSelector(Node* node, std::string_view selector) {
    DomUtils::setSelector(node, selector);
}

// --- touches

void QuizBaseLayer::enableTouches() {
    // The delayed call from `beginPlay` may come after the last answer, and mustn't open the
    // touches again.
    if (isComplete) return;
    touchesEnabled = true;
    resumeTouchEventListener();
}

void QuizBaseLayer::disableTouches() {
    touchesEnabled = false;
    // The fingers that hold something now will lift unheard.
    for (const Ref<Node>& child : children()) {
        if (auto* sprite = dynamic_cast<BaseSprite*>(child.get())) sprite->touchActive = false;
    }
    pauseTouchEventListener();
}

void QuizBaseLayer::pauseTouchEventListener() {
    pauseListeners();
}
void QuizBaseLayer::resumeTouchEventListener() {
    resumeListeners();
}
void QuizBaseLayer::removeTouchEventListener() {
    removeListeners();
}

void QuizBaseLayer::onTouchesBeganCustom(const Touches& touches) {
    // Counts one for each call, however many fingers it brings, and before the base class handles
    // the touches.
    incInteraction();
    BaseLayer::onTouchesBeganCustom(touches);
}

// --- analytics

QuizReport QuizBaseLayer::getQuizReport(EventType) const {
    // The type isn't needed here: "{0}" stays in the text until `logQuizEvent` puts the word in.
    return {.context = Utilities::getTokenizedName(quizName) + "_{0}"};
}

void QuizBaseLayer::logQuizEvent(EventType type, const QuizReport& report) const {
    EventParameters parameters;
    for (const auto& [name, value] : report.more) parameters[name] = Utilities::format(value, wordFor(type));
    // Set after the report's `more`, so an entry there called "quizName" is overwritten; "context"
    // and "event" below win in the same way when the report has them.
    parameters["quizName"] = quizName;
    if (!report.context.empty()) parameters["context"] = Utilities::format(report.context, wordFor(type));
    if (report.event) {
        parameters["event"] = quizName + "_" + InstEvent::GetStringFromInstType(*report.event);
        Utilities::tolower(parameters["event"]);
    }
    AppManager::get()->getInstMgr()->logFBAEvent(type, parameters);
}

void QuizBaseLayer::onQuizLoadEvent() {
    logQuizEvent(EventType::quizStart, getQuizReport(EventType::quizStart));
}
void QuizBaseLayer::onQuizSkippedEvent() {
    logQuizEvent(EventType::quizSkip, getQuizReport(EventType::quizSkip));
}
void QuizBaseLayer::onQuizQuitEvent() {
    logQuizEvent(EventType::quizExit, getQuizReport(EventType::quizExit));
}
void QuizBaseLayer::onShowScoreBoardEvent() {
    logQuizEvent(EventType::quizComplete, getQuizReport(EventType::quizComplete));
}

void QuizBaseLayer::setQuizRehydrationParameters(const std::string& setId, const std::string& flavorId,
                                                 const std::string& permutationId) {
    quizSetId = setId;
    quizFlavorId = flavorId;
    quizSetPermId = permutationId;
}

}  // namespace WhApp::Quiz
