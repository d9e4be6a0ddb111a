// Runs a quiz page: plays the page's quizzes one after the other, records each finished one, shows the
// scoreboard or the sticker board and moves on, from the last quiz back to the first.
#pragma once

#include "platform/EventType.h"
#include "platform/WhAd.h"
#include "quiz/framework/session/QuizMetaInfo.h"

#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Common {
struct QuizStatsSchema;
}  // namespace WhApp::Common
namespace WhApp::Controls {
class SuggestionListView;
}

namespace WhApp::Quiz {

class QuizBaseLayer;
class ScoreboardLayer;

class QuizController : public Node {
public:
    static constexpr std::string_view InterstitialAdId = "WHAdId_Interstitial_Gamepage";
    static constexpr std::string_view PanelAdId = "WHAdId_GamePage_Panel";
    static constexpr std::string_view FullScreenAdCountKey = "showFullScreenAdThresHold";
    static constexpr int EndSequenceTag = 5646;  // of the actions between a finished quiz and its board
    static constexpr int MaxStars = 3;

    static QuizController* createWithUri(const std::string& uri);
    explicit QuizController(const std::string& uri);
    void onFirstEnter() override;
    void leave() override;

    // --- playing
    void loadQuizList(const std::string& uri);
    const std::vector<QuizMetaInfo*>& getPlayList() const { return playList_; }
    // The quiz that the URI names, or else the one whose turn it is.
    void LoadQuizLayer(const std::string& uri);
    void registerEvents();
    void deregisterEvents() { removeListeners(); }
    void onQuizLoad(const std::string& bannerAdId);
    void showScoreBoard(const QuizStatsSchema& stats);
    void displayScoreBoard(const QuizStatsSchema& stats);
    void onQuizComplete();
    void onQuizSkipped(bool comesAgain = false);
    void onQuizQuit();
    void onQuizReplay();
    void recordIfSolved();  // it counts, though the child leaves before its ending is over
    void cleanAndPrepareForNextQuiz();
    void scoreboardCleanup();
    QuizMetaInfo* getNextQuiz() const;  // whose turn it is; null when there is nothing to play
    QuizBaseLayer* getCurrentQuizLayer() const { return currentQuizLayer_; }
    std::string getCurrentQuizType() const;
    float getFirstEffectDelay() const;
    void playKudosEffect();
    void playClapEffect();
    void playChooseYourRewardEffect();

    void addSuggestionListView();  // with what suits the current quiz

    // --- ads
    void createBannerAds(const std::string& adId);
    void createGamePageBannerAds(const std::string& adId);
    void createScoreboardBannerAds();
    void createInterstitialAd();
    void createPanelAd();
    void showGamePageBannerAds() { gamePageBannerAd_.show(); }
    void showScoreboardBannerAds();
    void showInterstitialAd();
    void showPanelAd() { panelAd_.show(); }
    void showFullscreenAdOnBackButton();
    void disposeGamePageBannerAds() { gamePageBannerAd_.dispose(); }
    void disposeScoreboardBannerAds();
    void disposeAds();
    bool isTimeToShowFullScreenAd() const;
    void updateShowFullScreenAdThresHold();

    // --- analytics
    void logInstEvent(EventType event);
    void logExperimentEvent();

private:
    void goOn(std::string_view reason);
    void skipFailedQuiz();
    void record(const QuizStatsSchema& stats);  // and reports it; once for each quiz
    void createAd(AdSlot& slot, std::string_view adId);
    void disposeBanners();

    std::string pageUri_;
    std::string setId_;                    // the set that the page asks for
    std::vector<QuizMetaInfo*> playList_;  // the catalogue's own entries
    int fullscreenAdThreshold_;            // finished quizzes between two full-screen ads
    int scoreboardCounter_ = 1;            // place in the cycle of quizzes of which only the last has a board
    const KudosInfo* kudosInfo_ = nullptr;
    AdSlot interstitialAd_, panelAd_, gamePageBannerAd_, scoreboardBannerAd1_, scoreboardBannerAd2_;
    SuggestionListView* suggestionList_ = nullptr;
    QuizBaseLayer* currentQuizLayer_ = nullptr;
    ScoreboardLayer* scoreboard_ = nullptr;
    std::size_t currentIndex_ = 0;
    int loadedCount_ = 0;
    std::size_t fruitlessLoads_ = 0;  // quizzes in a row that couldn't be played
    bool isFinished_ = false;         // the current quiz's ending is over
    bool isRecorded_ = false;
};

}  // namespace WhApp::Quiz
