// How reports reach the analytics services that the Java side talks to.

#include "engine/java.h"
#include "platform/InstEvent.h"
#include "platform/JAVABridge.h"
#include "platform/PlatformInterop.h"

#include <set>

namespace WhApp::Common {
namespace {

// What is forwarded as a pair of category and label.
constexpr EventType::Named Forwarded[] = {
    EventType::ActivityStart,
    EventType::ActivityComplete,
    EventType::ActivityCancelled,
    EventType::showFlyout,
    EventType::hideFlyout,
    EventType::acceptFlyout,
    EventType::rejectFlyout,
    EventType::sessionStart,
    EventType::sessionEnd,
    EventType::showParentsControl,
    EventType::hideParentsControl,
    EventType::showScoreboard,
    EventType::hideScoreboard,
    EventType::showStickerboard,
    EventType::hideStickerboard,
    EventType::quizStart,
    EventType::quizComplete,
    EventType::quizCancelled,
    EventType::quizSkip,
    EventType::quizHome,
    EventType::showGorslingStoryboard,
    EventType::hideGorslingStoryboard,
    EventType::notification,
    EventType::ScoreboardFacebookShareClicked,
    EventType::ParentsFacebookShareClicked,
    EventType::FacebookShareComplete,
    EventType::ScoreboardHomeButtonClicked,
    EventType::BasketballActivityStart,
    EventType::LearnToWrite_CapitalAlphabetsTabSelection,
    EventType::LearnToWrite_SmallAlphabetsTabSelection,
    EventType::LearnToWrite_NumbersTabSelection,
    EventType::LearnToWrite_ShapesAlphabetsTabSelection,
    EventType::LearnToWrite_HindiAlphabetsTabSelection,
    EventType::LearnToWrite_SpanishAlphabetsTabSelection,
    EventType::CarActivityStart,
    EventType::CarAssemblingActivityCycleRestarted,
    EventType::UnlimitedBalloonArcheryFinished,
    EventType::UnlimitedBalloonArcheryStarted,
    EventType::HurdleJumpActivityStart,
    EventType::HurdleJumpActivityReplay,
    EventType::HurdleJumpActivityComplete,
    EventType::ArcheryActivityStart,
    EventType::ArcheryActivityEnterStage1,
    EventType::ArcheryActivityEnterStage2,
    EventType::ArcheryActivityEnterStage3,
    EventType::ArcheryActivityEnterStage4,
    EventType::ArcheryActivityEnterStage5,
    EventType::ArcheryActivityEnterStage6,
    EventType::ArcheryActivityEnterStage7,
    EventType::ArcheryActivityEnterStage8,
    EventType::ArcheryActivityLastStage,
    EventType::ArcheryActivityLastStageComplete,
    EventType::ArcheryActivityArrowsExhaustedStage1,
    EventType::ArcheryActivityNavigateBackLastStage,
    EventType::BasketballActivityReplay,
    EventType::BasketballActivityNavigateBack,
    EventType::LastStageStarted,
    EventType::BasketballActivityEnterLastStage,
    EventType::AlphabetShadowActivityStart,
    EventType::CallExitAdShow,
    EventType::CallExitAdCreate,
    EventType::RunnerFoxActivityStart,
    EventType::RunnerFoxActivityReplay,
    EventType::RunnerFoxActivityComplete,
    EventType::QueenMakeupActivityStart,
    EventType::WhackMouseActivityStart,
    EventType::WhackMouseActivityReplay,
    EventType::onlineLaunch,
    EventType::offlineLaunch,
    EventType::SpaceActivityStart,
    EventType::SpaceActivityPlanetComplete_1,
    EventType::SpaceActivityPlanetComplete_2,
    EventType::SpaceActivityPlanetComplete_3,
    EventType::SpaceActivityPlanetComplete_4,
    EventType::SpaceActivityPlanetComplete_5,
    EventType::AppVersion_Fallback,
    EventType::TigerActivityStart,
    EventType::TigerActivityReplay,
    EventType::TigerActivityComplete,
    EventType::MathDrillAdditionStart,
    EventType::MathDrillSubtractionStart,
    EventType::MathDrillAdditionEnd,
    EventType::MathDrillSubtractionEnd,
    EventType::MathDrillMultiplicationStart,
    EventType::MathDrillMultiplicationEnd,
    EventType::AppExitScreen,
    EventType::PoppingBallsActivityStart,
    EventType::PoppingBallsActivityReplay,
    EventType::PoppingBallsActivityComplete,
    EventType::TimePlaygroundActivityStart,
    EventType::TimePlaygroundActivityEnd,
    EventType::GrassHopperActivityStart,
    EventType::GrassHopperActivityComplete,
    EventType::GrassHopperActivityReplay,
    EventType::RoadCrossingActivityStart,
    EventType::RoadCrossingActivityReplay,
    EventType::HelicopterGameActivityStart,
    EventType::HelicopterGameActivityComplete,
    EventType::HelicopterGameActivityReplay,
    EventType::IceCreamTruckActivityStart,
    EventType::CarRacingActivityLayerV1Start,
    EventType::CarRacingActivityLayerV1Exit,
    EventType::CarRacingActivityLayerV1Replay,
    EventType::CarRacingActivityLayerV1Complete,
    EventType::CarRacingActivityLayerV1Failed,
    EventType::NumberSequenceActivityStart,
    EventType::NumberSequenceActivityEnd,
    EventType::LearnToWrite,
    EventType::rhymeStart,
    EventType::experiment,
    EventType::BabyAmbientMusicActivityStart,
    EventType::XylophoneActivityLayer,
    EventType::UserMarkedEU,
    EventType::UserMarkedHU,
    EventType::UserMarkedFAN,
    EventType::UserMarkedSEU,
    EventType::UserMarkedNE,
    EventType::SocialShareButtonClick,
    EventType::CycleRestarted,
    EventType::StoryNarrationStart,
    EventType::StoryNarrationCancelled,
};

bool isForwarded(const std::string& name) {
    static const std::set<std::string> names = [] {
        std::set<std::string> all;
        for (const EventType type : Forwarded) all.insert(InstEvent::GetStringFromInstType(type));
        return all;
    }();
    return names.count(name) > 0;
}

}  // namespace

void PlatformInterop::logGoogleAnalyticsEvent(EventType type, EventParameters* parameters) {
    const std::string name = InstEvent::GetStringFromInstType(type);
    const auto has = [&](const char* key) { return parameters && parameters->count(key) > 0; };
    if (type == EventType::pagein && has("context")) {
        JAVABridge::logScreen(parameters->at("context"));
    } else if (type == EventType::quizExit && parameters) {
        JAVABridge::logEvent(name, (*parameters)["sourceQuizName"] + "_Exit", (*parameters)["targetQuizName"]);
    } else if (type == EventType::suggestionListViewClick && parameters) {
        JAVABridge::logEvent(name, (*parameters)["eventName"], (*parameters)["sourceQuizName"],
                             (*parameters)["targetQuizName"]);
    }
    if (!isForwarded(name)) return;
    const std::string label = has("eventName") ? parameters->at("eventName") : name;
    log("logGoogleAnalyticsEvent EventType::" + name + " and EventName::" + label);
    JAVABridge::logEvent(name, label);
}

void PlatformInterop::logFBAEvent(EventType type, const EventParameters& parameters) {
    const std::string name = InstEvent::GetStringFromInstType(type);
    if (name != "none") sendFBAEvent(name + "_v2", parameters);
}

void PlatformInterop::sendFBAEvent(const std::string& name, const EventParameters& parameters) {
    java::callStatic(JavaClass::Utilities, "sendFBAEvent", name, parameters);
}

void PlatformInterop::setUserProperty(const std::string& name, const std::string& value) {
    java::callStatic(JavaClass::Utilities, "setUserProperty", name, value);
}

}  // namespace WhApp::Common
