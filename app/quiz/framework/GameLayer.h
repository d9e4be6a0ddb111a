// The events between a quiz and the page that plays it, sent with `events().send`. What a sender hands
// over stays its own: a listener copies what it wants to keep.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Quiz {

struct GameLayer {
    // Raised by quizzes. A skip with the quiz itself plays it again, as the child has just changed it.
    static constexpr std::string_view GameLayerEvent_RaiseGameLoadEvent =
        "GameLayerEvent_RaiseGameLoadEvent";  // the screen stands; with a `WhAdSchema*`: the page's banner slot
    static constexpr std::string_view GameLayerEvent_RaiseLevelCompleteEvent =
        "GameLayerEvent_RaiseLevelCompleteEvent";  // finished; with a `QuizStatsSchema*`
    static constexpr std::string_view GameLayerEvent_RaiseGameSkipEvent = "GameLayerEvent_RaiseGameSkipEvent";
    static constexpr std::string_view GameLayerEvent_RaiseGameQuitEvent = "GameLayerEvent_RaiseGameQuitEvent";
    // Raised by the page, just before it shows the scoreboard.
    static constexpr std::string_view GameLayerEvent_RaiseScoreBoardCalledEvent =
        "GameLayerEvent_RaiseScoreBoardCalledEvent";
    // Takes the scoreboard's banner ads away.
    static constexpr std::string_view GameLayerEvent_RaiseScoreBoardBannerAdDisposeEvent =
        "GameLayerEvent_RaiseScoreBoardBannerAdDisposeEvent";
};

}  // namespace WhApp::Quiz
