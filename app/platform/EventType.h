// What an analytics report is about: a number with a name.
#pragma once

#include "common/WhApp.h"

#include <map>
#include <string>

namespace WhApp::Common {

// What a report carries besides its type.
using EventParameters = std::map<std::string, std::string>;

// clang-format off
#define WHAPP_EVENT_TYPES(EVENT) \
    EVENT(0, launch) EVENT(1, suspend) EVENT(2, resume) EVENT(3, sessionStart) EVENT(4, sessionEnd) EVENT(5, pagein) \
    EVENT(6, pageout) EVENT(7, pageskip) EVENT(8, pagecomplete) EVENT(9, colorbookpagein)                            \
    EVENT(10, colorbookpageout) EVENT(11, colorbookpageskip) EVENT(12, colorbookpagecomplete)                        \
    EVENT(13, colorbookpagesave) EVENT(14, colorpagetoolselect) EVENT(15, colorpagecolorselect)                      \
    EVENT(16, colorpagestickerselect) EVENT(17, click) EVENT(18, buttonClick) EVENT(19, SocialShareButtonClick)      \
    EVENT(23, appBarClick) EVENT(24, showAppBar) EVENT(25, launchFinished) EVENT(26, campaignDataReceived)           \
    EVENT(28, adsError) EVENT(29, adsRefresh) EVENT(30, adsEngaged) EVENT(31, adsDisengaged) EVENT(32, adsClick)     \
    EVENT(33, showAd) EVENT(34, hideAd) EVENT(35, showMsgBar) EVENT(36, acceptMsgBar) EVENT(37, dismissMsgBar)       \
    EVENT(38, appPlayButton) EVENT(39, appScoreButton) EVENT(40, sectionin) EVENT(41, sectionout)                    \
    EVENT(42, sectionskip) EVENT(43, showScoreboard) EVENT(44, hideScoreboard) EVENT(45, quizStart)                  \
    EVENT(46, quizComplete) EVENT(47, quizCancelled) EVENT(48, quizExit) EVENT(49, quizSkip)                         \
    EVENT(50, quizCycleComplete) EVENT(52, quizHome) EVENT(53, showStickerboard) EVENT(54, hideStickerboard)         \
    EVENT(55, chooseSticker) EVENT(56, runTimeException) EVENT(57, showGorslingStoryboard)                           \
    EVENT(58, hideGorslingStoryboard) EVENT(59, gorslingStory_chooseSticker) EVENT(60, showParentsControl)           \
    EVENT(61, hideParentsControl) EVENT(62, showFlyout) EVENT(63, hideFlyout) EVENT(64, acceptFlyout)                \
    EVENT(65, rejectFlyout) EVENT(66, facebook) EVENT(68, gameStart) EVENT(69, gameEnd) EVENT(70, gameAbort)         \
    EVENT(71, gamePause) EVENT(72, gameResume) EVENT(73, gameFailed) EVENT(74, gameReplay)                           \
    EVENT(76, facebookLoginInit) EVENT(77, facebookLoginComplete) EVENT(78, facebookLoginAbort)                      \
    EVENT(79, facebookLoginFailed) EVENT(84, gorslingJigsawPromoClicked) EVENT(85, raterShow) EVENT(86, raterAccept) \
    EVENT(87, raterReject) EVENT(88, feedbackShow) EVENT(89, feedbackAccept) EVENT(90, feedbackReject)               \
    EVENT(91, notification) EVENT(92, QuizVariationChange) EVENT(93, QuizNextObject) EVENT(94, QuizPreviousObject)   \
    EVENT(95, FileNotFound) EVENT(97, ScoreboardFacebookShareClicked) EVENT(99, ParentsFacebookShareClicked)         \
    EVENT(100, FacebookShareComplete) EVENT(101, JivOakumbraMoreSectionLink) EVENT(102, ScoreboardHomeButtonClicked) \
    EVENT(103, ArcheryActivityStart) EVENT(104, BasketballActivityStart) EVENT(105, CarActivityStart)                \
    EVENT(106, CarAssemblingActivityCycleRestarted) EVENT(107, UnlimitedBalloonArcheryStarted)                       \
    EVENT(108, UnlimitedBalloonArcheryFinished) EVENT(109, HurdleJumpActivityStart)                                  \
    EVENT(110, HurdleJumpActivityReplay) EVENT(111, HurdleJumpActivityComplete) EVENT(112, BasketballActivityReplay) \
    EVENT(113, BasketballActivityNavigateBack) EVENT(114, LastStageStarted)                                          \
    EVENT(115, BasketballActivityEnterLastStage) EVENT(116, ArcheryActivityEnterStage3)                              \
    EVENT(117, ArcheryActivityEnterStage5) EVENT(118, ArcheryActivityEnterStage7)                                    \
    EVENT(119, ArcheryActivityLastStage) EVENT(120, RushLaneActivityStart) EVENT(121, RushLaneActivityReplay)        \
    EVENT(122, RushLaneActivityComplete) EVENT(123, MatchTheShadowActivityStart)                                     \
    EVENT(124, MatchTheShadowActivityComplete) EVENT(125, AlphabetShadowActivityStart)                               \
    EVENT(126, RunnerFoxActivityStart) EVENT(127, RunnerFoxActivityReplay) EVENT(128, RunnerFoxActivityComplete)     \
    EVENT(129, CallExitAdShow) EVENT(130, CallExitAdCreate) EVENT(131, QueenMakeupActivityStart)                     \
    EVENT(132, SpaceActivityStart) EVENT(133, SpaceActivityPlanetComplete_1)                                         \
    EVENT(134, SpaceActivityPlanetComplete_2) EVENT(135, SpaceActivityPlanetComplete_3)                              \
    EVENT(136, SpaceActivityPlanetComplete_4) EVENT(137, SpaceActivityPlanetComplete_5)                              \
    EVENT(138, HelicopterGameActivityStart) EVENT(139, HelicopterGameActivityReplay)                                 \
    EVENT(140, HelicopterGameActivityComplete) EVENT(141, WhackMouseActivityStart)                                   \
    EVENT(142, WhackMouseActivityReplay) EVENT(143, WhackMouseActivityComplete)                                      \
    EVENT(144, WhackMouseActivityNavigateBack) EVENT(145, AppVersion_Fallback) EVENT(146, offlineLaunch)             \
    EVENT(147, onlineLaunch) EVENT(149, CarRacingActivityLayerV1Start) EVENT(150, CarRacingActivityLayerV1Replay)    \
    EVENT(151, CarRacingActivityLayerV1Complete) EVENT(152, CarRacingActivityLayerV1Exit)                            \
    EVENT(153, CarRacingActivityLayerV1Failed) EVENT(154, TigerActivityStart) EVENT(155, TigerActivityReplay)        \
    EVENT(156, TigerActivityComplete) EVENT(157, MathDrillAdditionStart) EVENT(158, MathDrillAdditionEnd)            \
    EVENT(159, MathDrillSubtractionStart) EVENT(160, MathDrillSubtractionEnd)                                        \
    EVENT(161, MathDrillMultiplicationStart) EVENT(162, MathDrillMultiplicationEnd) EVENT(163, AppExitScreen)        \
    EVENT(164, suggestionListViewClick) EVENT(165, PoppingBallsActivityStart) EVENT(166, PoppingBallsActivityReplay) \
    EVENT(167, PoppingBallsActivityComplete) EVENT(168, TimePlaygroundActivityStart)                                 \
    EVENT(169, TimePlaygroundActivityEnd) EVENT(170, ActivityStart) EVENT(171, ActivityCancelled)                    \
    EVENT(172, ActivityComplete) EVENT(173, ActivitySkip) EVENT(174, ActivityQuit) EVENT(175, ActivityReplay)        \
    EVENT(176, CycleComplete) EVENT(177, IceCreamTruckActivityStart) EVENT(178, GrassHopperActivityStart)            \
    EVENT(179, GrassHopperActivityComplete) EVENT(180, GrassHopperActivityReplay)                                    \
    EVENT(181, RoadCrossingActivityStart) EVENT(182, RoadCrossingActivityReplay)                                     \
    EVENT(183, NumberSequenceActivityStart) EVENT(184, NumberSequenceActivityEnd)                                    \
    EVENT(185, PianoActivityLayerV1Start) EVENT(186, XylophoneActivityLayer) EVENT(187, ColoringActivityLayerStart)  \
    EVENT(188, ColoringSelectionActivityLayerStart) EVENT(189, OctopusSMActivityLayerStart)                          \
    EVENT(190, ArcheryActivityEnterStage1) EVENT(191, ArcheryActivityEnterStage2)                                    \
    EVENT(192, ArcheryActivityEnterStage4) EVENT(193, ArcheryActivityEnterStage6)                                    \
    EVENT(194, ArcheryActivityLastStageComplete) EVENT(195, ArcheryActivityArrowsExhaustedStage1)                    \
    EVENT(196, ArcheryActivityNavigateBackLastStage) EVENT(197, ArcheryActivityEnterStage8)                          \
    EVENT(198, CycleRestarted) EVENT(199, StoryNarrationStart) EVENT(200, StoryNarrationCancelled)                   \
    EVENT(201, LearnToWrite_CapitalAlphabetsTabSelection) EVENT(202, LearnToWrite_SmallAlphabetsTabSelection)        \
    EVENT(203, LearnToWrite_NumbersTabSelection) EVENT(204, LearnToWrite_ShapesAlphabetsTabSelection)                \
    EVENT(205, LearnToWrite_HindiAlphabetsTabSelection) EVENT(206, LearnToWrite_SpanishAlphabetsTabSelection)        \
    EVENT(207, LearnToWrite) EVENT(208, rhymeStart) EVENT(209, rhymeComplete) EVENT(210, rhymeSkip)                  \
    EVENT(211, rhymeCancelled) EVENT(212, rhymeReplay) EVENT(213, rhymeMatchShadowStart)                             \
    EVENT(214, rhymeMatchShadowComplete) EVENT(215, rhymeMatchShadowCancelled) EVENT(216, experiment)                \
    EVENT(217, BabyAmbientMusicActivityStart) EVENT(218, PanoramaPageIn) EVENT(219, PanoramaPageOut)                 \
    EVENT(220, UserMarkedEU) EVENT(221, UserMarkedHU) EVENT(222, UserMarkedSEU) EVENT(223, UserMarkedFAN)            \
    EVENT(224, UserMarkedNE) EVENT(225, HomePageTileClick) EVENT(226, FlyoutButtonClick) EVENT(227, GameStart)       \
    EVENT(228, GameCancelled) EVENT(229, GameComplete) EVENT(230, GameSkipNext) EVENT(231, GameSkipPrev)             \
    EVENT(232, GameQuit) EVENT(233, GameReplay) EVENT(234, GameCycleComplete) EVENT(235, GameStartTotal)             \
    EVENT(236, GameCancelledTotal) EVENT(237, GameCompleteTotal) EVENT(238, GameSkipNextTotal)                       \
    EVENT(239, GameSkipPrevTotal) EVENT(240, GameQuitTotal) EVENT(241, GameReplayTotal)                              \
    EVENT(242, GameCycleCompleteTotal)
// clang-format on

// Written as a number or by name: `logEvent(33)`, `logEvent(EventType::showAd)`.
struct EventType {
#define WHAPP_EVENT_CONSTANT(number, name) name = number,
    enum Named : int { WHAPP_EVENT_TYPES(WHAPP_EVENT_CONSTANT) };
#undef WHAPP_EVENT_CONSTANT

    constexpr EventType(int number) : number(number) {}
    constexpr operator int() const {
        return number;
    }
    int number;
};

}  // namespace WhApp::Common
