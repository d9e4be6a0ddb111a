#include "quiz/framework/QuizBaseLayer.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/BaseSprite.h"
#include "common/Utilities.h"
#include "platform/Instrumentation.h"

namespace WhApp::Quiz {

namespace {

constexpr float TopBand = 36;  // kept free above the canvas

void logQuizEvent(EventType type, std::string_view contextTemplate, const std::string& quizName) {
    AppManager::get()->getInstMgr()->logFBAEvent(
        type, {{"context", Utilities::format(contextTemplate, Utilities::getTokenizedName(quizName))},
               {"quizName", quizName}});
}

}  // namespace

QuizBaseLayer::QuizBaseLayer()
    : canvasOrigin(Utilities::getVisibleOrigin()),
      canvasSize(Utilities::getVisibleSize().width, Utilities::getVisibleSize().height - TopBand),
      layoutHeight(canvasSize.height),
      layoutWidth(canvasSize.width),
      layoutX(canvasOrigin.x),
      layoutY(canvasOrigin.y) {}

bool QuizBaseLayer::load(AvailableQuizTypeSetSchema* play) {
    descriptor = std::make_unique<AvailableQuizTypeSetSchema>(*play);
    return true;
}

void QuizBaseLayer::onEnter() {
    BaseLayer::onEnter();
    registerEvents();
}

void QuizBaseLayer::leave() {
    deregisterEvents();
    AudioManager::getInstance()->stopAllSoundEffects();
    purgeCacheEnemies();
    if (!isComplete) stopTimer();
    removeTouchEventListener();
    BaseLayer::leave();
}

void QuizBaseLayer::registerEvents() {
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

void QuizBaseLayer::resetCanvasSizeForFullBleed() {
    canvasSize = Utilities::getVisibleSize();
    layoutHeight = canvasSize.height;
}

// --- touches

void QuizBaseLayer::enableTouches() {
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
    incInteraction();
    BaseLayer::onTouchesBeganCustom(touches);
}

// --- analytics

void QuizBaseLayer::onQuizLoadEvent() {
    logQuizEvent(EventType::quizStart, "{0}_start", quizName);
}
void QuizBaseLayer::onQuizSkippedEvent() {
    logQuizEvent(EventType::quizSkip, "{0}_skip", quizName);
}
void QuizBaseLayer::onQuizQuitEvent() {
    logQuizEvent(EventType::quizExit, "{0}_exit", quizName);
}
void QuizBaseLayer::onShowScoreBoardEvent() {
    logQuizEvent(EventType::quizComplete, "{0}_complete", quizName);
}

void QuizBaseLayer::setQuizRehydrationParameters(const std::string& setId, const std::string& flavorId,
                                                 const std::string& permutationId) {
    quizSetId = setId;
    quizFlavorId = flavorId;
    quizSetPermId = permutationId;
}

}  // namespace WhApp::Quiz
