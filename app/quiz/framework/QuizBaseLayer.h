// The base of every quiz. The page makes the layer, gives it its catalogue entry and calls `load` with the
// descriptor of the play; from then on the layer runs the quiz: it counts and times the child's answers,
// offers the buttons and bubbles around the game, and tells the page when the quiz is finished.
#pragma once

#include "common/BaseLayer.h"
#include "quiz/framework/AvailableQuizTypeSetSchema.h"
#include "quiz/framework/GameLayer.h"
#include "quiz/framework/QuizDataSchema.h"
#include "quiz/framework/QuizStatsSchema.h"
#include "services/DataController.h"

namespace WhApp::Controls {
class div;
}

namespace WhApp::Schema {
struct RealWorldObjectSchema;
}

namespace WhApp::Quiz {

struct QuizMetaInfo;

class QuizBaseLayer : public BaseLayer {
public:
    static constexpr std::string_view tileTitleKeyPrefix = "tiletitle_";

    QuizBaseLayer();
    void onEnter() override;
    void leave() override;

    // --- the play. Builds the screen; false when there is nothing to play, and the page then goes on to the
    // next quiz. The base version only keeps a copy of the descriptor.
    using BaseLayer::load;
    virtual bool load(AvailableQuizTypeSetSchema* descriptor);
    std::unique_ptr<AvailableQuizTypeSetSchema> descriptor;  // of this play; null before `load`
    AvailableQuizTypeSetSchema descriptorCopy;               // filled once the quiz stands
    QuizMetaInfo* quizMetaInfo = nullptr;                    // the catalogue's entry, set by the page
    std::string quizName;                                    // as analytics knows the quiz

    // --- the quiz description
    // The opening steps that most quizzes share: takes over the descriptor's quiz name, finds the set whose
    // turn it is, or the one that the page asks for, and fits the canvas, the hint button and the banner slot
    // to it. Null when there is no set to play. Quizzes that share a description name it.
    QuizSetDataSchema* openQuizSet(const std::string& description = {});
    QuizSetDataSchema* quizSet = nullptr;  // what it found; belongs to the catalogue
    // The catalogue's things that this set plays with, in the catalogue's order; none for an unknown set.
    std::vector<RealWorldObjectSchema*> getSetObjects() const;
    // The place of the set to play among `count` sets, which come in a random order that is kept while the
    // app runs. -1 when there are none.
    int getSetIndex(std::size_t count);
    // The whole description, as file or server have it. A newer one that the server sends later replaces
    // `quizData`; what was answered first stays as long as this layer.
    std::shared_ptr<const QuizDataSchema> loadQuizJson(const std::string& quizId);
    std::shared_ptr<const QuizDataSchema> quizData;
    // For quizzes with a format of their own.
    template <class Parser>
    auto loadQuizJson(const std::string& quizId, Parser parser) {
        return DataController::getInstance()->Request({.localPath = quizPath(quizId)}, std::move(parser));
    }
    static std::string quizPath(const std::string& quizId) { return "json/quiz/" + quizId + ".json"; }
    static std::unique_ptr<QuizDataSchema> parseQuizDataSchema(const JsonDictionary& dictionary);

    // --- the canvas: where the game lays things out. The visible area less a band of 36 points at the top,
    // or all of it when the set is full-bleed.
    Rect canvas() const { return {canvasOrigin, canvasSize}; }
    void resetCanvasSizeForFullBleed();
    Point canvasOrigin;
    Size canvasSize;
    float layoutHeight, layoutWidth, layoutX, layoutY;  // the same in single numbers
    bool hasNavButtonsOffset = false;                   // full-bleed; for the games' own layouts

    // --- answers and score
    void correctAttempt() { ++correctAttempts; }
    void wrongAttempt() { ++wrongAttempts; }
    void incInteraction() { ++interactionCount; }
    int getCorrectAttempts() const { return correctAttempts; }
    int getWrongAttempts() const { return wrongAttempts; }
    int getInteractionCount() const { return interactionCount; }
    int correctAttempts = 0, wrongAttempts = 0, interactionCount = 0;
    // Played time in milliseconds: it stands still while the app is in the background.
    static std::int64_t playedTicks();
    void startTimer() { startTicks = playedTicks(); }
    void stopTimer() { endTicks = playedTicks(); }
    std::int64_t getTimeTaken() const { return endTicks - startTicks; }
    std::int64_t startTicks = 0, endTicks = 0;
    void setComplexityFactor(std::string_view complexity);  // "low" 1, "medium" 2, "high" 3
    int complexityFactor = 1;
    QuizStatsSchema getGameStats() const;
    QuizStatsSchema getGameScore() const { return getGameStats(); }
    int getScore() const;
    int getStars() const;  // 1 to 3
    float getTimingFactor() const;
    std::int64_t getMaxTime() const { return 10000 * complexityFactor; }  // slower than this earns least
    int getMaxScore() const { return 50 * complexityFactor; }             // without a bonus
    std::string getFinalScoreStr() const;                                 // "40/50"

    // --- the end: stops the timer and tells the page, which shows the scoreboard
    void complete();
    float scoreboardDelay = 0.5f;  // seconds before the applause; longer where the game plays an ending
    bool isComplete = false;       // set by games that end by themselves

    // --- touches
    void enableTouches();
    void disableTouches();
    bool touchesEnabled = true;               // games ask it before they handle a touch
    void pauseTouchEventListener() override;  // of this layer, not of its children
    void resumeTouchEventListener() override;
    void removeTouchEventListener() override;
    void onTouchesBeganCustom(const Touches& touches) override;  // also counts an interaction
    bool isLineDrawMode = false;                                 // a line follows the finger
    Color4F lineColor{0, 0, 0, 1};

    // --- around the game: home and next, and the question that comes up from below
    void renderNavigationMenu(const std::string& question, const std::string& title, const std::string& color,
                              const std::string& questionAudio, const std::string& hintImage, bool withQuestion);
    // Pressed "homeButton" or "nextButton".
    void quizBaseLayerMenuCallback(Node* sender);
    div* createQuestionBubble(const std::string& question, const std::string& questionAudio);
    void createQuestionBubbleControlButton(const std::string& questionAudio);
    Sprite* createHintBubble(const std::string& image);
    void showQuestionBubble(const std::string& questionAudio);
    void hideQuestionBubble();
    void moveQuestionBubbleOutOfscreen();
    void setIsHintOnLeftValue(bool left) { isHintOnLeft = left; }
    // Leaves only the picture: a board that covers the quiz mustn't share its touches.
    void removeNavigationMenu();
    div* questionBubble = nullptr;
    div* hintButton = nullptr;
    Sprite* hintBubble = nullptr;
    bool isQuestionBubbleShown = false;
    bool isHintOnLeft = false;

    // --- ads
    virtual bool isAdmobSmartBannerCompatible() { return false; }
    virtual std::string getGamePageBannerAdId() { return "WHAdId_QuizPage_Top"; }
    virtual void setCustomBannerAdId(const std::string& adId) { customBannerAdId = adId; }
    const std::string& getCustomBannerAdId() const { return customBannerAdId; }
    bool isPanelAdSuppoted() const { return panelAdSupported; }
    std::string customBannerAdId;  // in place of the one above
    bool hasGamePageBanner = true;
    bool panelAdSupported = false;

    // --- analytics
    virtual void onQuizLoadEvent();
    virtual void onQuizSkippedEvent();
    virtual void onQuizQuitEvent();
    virtual void onShowScoreBoardEvent();
    // What exactly was played, reported with the completion.
    void setQuizRehydrationParameters(const std::string& setId, const std::string& flavorId,
                                      const std::string& permutationId);
    const std::string& getQuizSetId() const { return quizSetId; }
    const std::string& getQuizFlavorId() const { return quizFlavorId; }
    const std::string& getQuizSetPermId() const { return quizSetPermId; }
    std::string quizSetId, quizFlavorId, quizSetPermId;

    // --- coming and going
    virtual void registerEvents();
    virtual void deregisterEvents();
    void purgeCacheEnemies();
    std::vector<std::string> texturesToPurge;  // large pictures, dropped from the cache with the quiz

private:
    Ref<Listener> scoreBoardListener_;
    Ref<Promise> quizRequest_;
    std::shared_ptr<const QuizDataSchema> playedQuizData_;  // the game points into it
};

}  // namespace WhApp::Quiz
