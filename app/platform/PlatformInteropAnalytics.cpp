// How reports reach the analytics services that the Java side talks to.

#include "engine/java.h"
#include "platform/InstEvent.h"
#include "platform/JAVABridge.h"
#include "platform/PlatformInterop.h"

#include <set>

namespace WhApp::Common {
namespace {

// Whether an event is forwarded as a pair of category and label. Two numbers can share a name.
bool isForwarded(const std::string& name) {
    using enum EventType::Named;
    // clang-format off
    static constexpr EventType::Named types[] = {
        ActivityStart, ActivityComplete, ActivityCancelled, showFlyout, hideFlyout, acceptFlyout, rejectFlyout,
        sessionStart, sessionEnd, showParentsControl, hideParentsControl, showScoreboard, hideScoreboard,
        showStickerboard, hideStickerboard, quizStart, quizComplete, quizCancelled, quizSkip, quizHome,
        showGorslingStoryboard, hideGorslingStoryboard, notification, ScoreboardFacebookShareClicked,
        ParentsFacebookShareClicked, FacebookShareComplete, ScoreboardHomeButtonClicked,
        BasketballActivityStart, LearnToWrite_CapitalAlphabetsTabSelection,
        LearnToWrite_SmallAlphabetsTabSelection, LearnToWrite_NumbersTabSelection,
        LearnToWrite_ShapesAlphabetsTabSelection, LearnToWrite_HindiAlphabetsTabSelection,
        LearnToWrite_SpanishAlphabetsTabSelection, CarActivityStart, CarAssemblingActivityCycleRestarted,
        UnlimitedBalloonArcheryFinished, UnlimitedBalloonArcheryStarted, HurdleJumpActivityStart,
        HurdleJumpActivityReplay, HurdleJumpActivityComplete, ArcheryActivityStart, ArcheryActivityEnterStage1,
        ArcheryActivityEnterStage2, ArcheryActivityEnterStage3, ArcheryActivityEnterStage4,
        ArcheryActivityEnterStage5, ArcheryActivityEnterStage6, ArcheryActivityEnterStage7,
        ArcheryActivityEnterStage8, ArcheryActivityLastStage, ArcheryActivityLastStageComplete,
        ArcheryActivityArrowsExhaustedStage1, ArcheryActivityNavigateBackLastStage, BasketballActivityReplay,
        BasketballActivityNavigateBack, LastStageStarted, BasketballActivityEnterLastStage,
        AlphabetShadowActivityStart, CallExitAdShow, CallExitAdCreate, RunnerFoxActivityStart,
        RunnerFoxActivityReplay, RunnerFoxActivityComplete, QueenMakeupActivityStart, WhackMouseActivityStart,
        WhackMouseActivityReplay, onlineLaunch, offlineLaunch, SpaceActivityStart,
        SpaceActivityPlanetComplete_1, SpaceActivityPlanetComplete_2, SpaceActivityPlanetComplete_3,
        SpaceActivityPlanetComplete_4, SpaceActivityPlanetComplete_5, AppVersion_Fallback, TigerActivityStart,
        TigerActivityReplay, TigerActivityComplete, MathDrillAdditionStart, MathDrillSubtractionStart,
        MathDrillAdditionEnd, MathDrillSubtractionEnd, MathDrillMultiplicationStart, MathDrillMultiplicationEnd,
        AppExitScreen, PoppingBallsActivityStart, PoppingBallsActivityReplay, PoppingBallsActivityComplete,
        TimePlaygroundActivityStart, TimePlaygroundActivityEnd, GrassHopperActivityStart,
        GrassHopperActivityComplete, GrassHopperActivityReplay, RoadCrossingActivityStart,
        RoadCrossingActivityReplay, HelicopterGameActivityStart, HelicopterGameActivityComplete,
        HelicopterGameActivityReplay, IceCreamTruckActivityStart, CarRacingActivityLayerV1Start,
        CarRacingActivityLayerV1Exit, CarRacingActivityLayerV1Replay, CarRacingActivityLayerV1Complete,
        CarRacingActivityLayerV1Failed, NumberSequenceActivityStart, NumberSequenceActivityEnd, LearnToWrite,
        rhymeStart, experiment, BabyAmbientMusicActivityStart, XylophoneActivityLayer, UserMarkedEU,
        UserMarkedHU, UserMarkedFAN, UserMarkedSEU, UserMarkedNE, SocialShareButtonClick, CycleRestarted,
        StoryNarrationStart, StoryNarrationCancelled,
    };
    // clang-format on
    static const std::set<std::string> all = [] {
        // Runs once, at the first call, and the set is then kept for the life of the program. It
        // holds names rather than numbers, so an event whose number isn't listed still counts as
        // forwarded when it shares its name with a listed one.
        std::set<std::string> made;
        // The loop variable turns each listed enumerator into an `EventType`, which the name
        // lookup is called with. Shared names collapse into one entry.
        for (const EventType type : types) made.insert(InstEvent::GetStringFromInstType(type));
        return made;
    }();
    return all.count(name) > 0;
}

}  // namespace

// Works in two steps. Three event types have a form of their own and are sent in it first; then
// any event whose name is in the forwarded list goes out as name and label. The steps don't
// exclude each other: adding one of the three types to the list would report it twice.
void PlatformInterop::logGoogleAnalyticsEvent(EventType type, EventParameters* parameters) {
    const std::string name = InstEvent::GetStringFromInstType(type);
    // Tests the pointer before the map, so the lambda answers false for null parameters and the
    // `at` calls that it guards can't throw.
    const auto has = [&](const char* key) { return parameters && parameters->count(key) > 0; };
    // A page without a "context" has no screen name to report and passes on to the list check.
    if (type == EventType::pagein && has("context")) {
        JAVABridge::logScreen(parameters->at("context"));
    } else if (type == EventType::quizExit && parameters) {
        // `[]` rather than `at`: a missing key becomes an empty string and stays in the caller's
        // map. With "sourceQuizName" = "Shapes" and no target, the event gets "Shapes_Exit" and an
        // empty label.
        JAVABridge::logEvent(name, (*parameters)["sourceQuizName"] + "_Exit", (*parameters)["targetQuizName"]);
    } else if (type == EventType::suggestionListViewClick && parameters) {
        // The one form with three values after the name. Keys that are missing are filled in as
        // above.
        JAVABridge::logEvent(name, (*parameters)["eventName"], (*parameters)["sourceQuizName"],
                             (*parameters)["targetQuizName"]);
    }
    // Decides only about the pair below; what the branches above sent has already gone out.
    if (!isForwarded(name)) return;
    // The caller's "eventName" wins, even when it is empty. Without parameters or without that
    // key, the event's own name serves as both category and label.
    const std::string label = has("eventName") ? parameters->at("eventName") : name;
    logDetail("logGoogleAnalyticsEvent EventType::" + name + " and EventName::" + label);
    JAVABridge::logEvent(name, label);
}

// Adds the suffix and leaves the sending to `sendFBAEvent`. An event named "quizStart" would go
// out as "quizStart_v2".
void PlatformInterop::logFBAEvent(EventType type, const EventParameters& parameters) {
    const std::string name = InstEvent::GetStringFromInstType(type);
    // "none" is the name that marks an event as not meant for this service, so nothing is sent for
    // it.
    if (name != "none") sendFBAEvent(name + "_v2", parameters);
}

// Sends the name exactly as given: a caller that comes here directly gets no "_v2". The Java
// method is picked by a string, so a renaming on the Java side goes unnoticed when this code is
// compiled.
void PlatformInterop::sendFBAEvent(const std::string& name, const EventParameters& parameters) {
    java::callStatic(JavaClass::Utilities, "sendFBAEvent", name, parameters);
}

void PlatformInterop::setUserProperty(const std::string& name, const std::string& value) {
    java::callStatic(JavaClass::Utilities, "setUserProperty", name, value);
}

}  // namespace WhApp::Common
