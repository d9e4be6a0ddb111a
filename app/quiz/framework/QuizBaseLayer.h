// The base of every quiz. The page makes the layer, gives it its catalogue entry and calls `load` with the
// descriptor of the play; from then on the layer runs the quiz: it counts and times the child's answers,
// offers the buttons and bubbles around the game, and tells the page when the quiz is finished.
#pragma once

#include "common/BaseLayer.h"
#include "platform/EventType.h"
#include "quiz/framework/AttributeQuizSchema.h"
#include "quiz/framework/AvailableQuizTypeSetSchema.h"
#include "quiz/framework/GameLayer.h"
#include "quiz/framework/NothingToPlay.h"
#include "quiz/framework/QuizDataSchema.h"
#include "quiz/framework/QuizStatsSchema.h"
#include "services/DataController.h"

#include <deque>

namespace WhApp::Controls {
class div;
}

namespace WhApp::Schema {
struct RealWorldObjectSchema;
}

namespace WhApp::Quiz {

struct QuizMetaInfo;

inline constexpr float BannerHeight = 36;  // kept free for the question, at the top of the screen

// Where a quiz's opening differs from the usual one.
struct QuizOpening {
    enum class FullBleed { AsTheSetSays, Always, Never };
    std::string name;       // of its description, its banner slot and in analytics; empty: the descriptor's
    bool ownBanner = true;  // "WHAdId_NAME_Top", where the app has a slot for each quiz
    FullBleed fullBleed = FullBleed::AsTheSetSays;
    // The place of the set to play among `count`, in place of `getSetIndex`. Out of range: the first.
    std::function<int(std::size_t count)> chooseSet;
};

// What analytics hears of an event of the quiz, beside its "quizName". A "{0}" becomes "start", "complete" ...
struct QuizReport {
    std::string context;             // a "{0}" in it becomes "start", "complete", "exit" or "skip"; empty: none
    std::optional<EventType> event;  // adds "event": the names of the quiz and of this type, in small letters
    std::map<std::string, std::string> more;
};

class QuizBaseLayer : public BaseLayer {
public:
    static constexpr std::string_view tileTitleKeyPrefix = "tiletitle_";

    QuizBaseLayer();
    void onEnter() override;
    void leave() override;

    // --- the play. Builds the screen; false when there is nothing to play, and the page then goes on to the
    // next quiz. The base version only keeps a copy of the descriptor: call it first, and `beginPlay` last.
    using BaseLayer::load;
    virtual bool load(AvailableQuizTypeSetSchema* descriptor);
    bool tryLoad(AvailableQuizTypeSetSchema* descriptor);  // for the page: `load`, and false when that throws
    // The screen stands: reports the start, asks the question, puts up the buttons and starts the timer.
    void beginPlay(const AttributeQuizSchema& quiz);
    std::unique_ptr<AvailableQuizTypeSetSchema> descriptor;  // of this play; null before `load`
    AvailableQuizTypeSetSchema descriptorCopy;               // filled once the quiz stands
    QuizMetaInfo* quizMetaInfo = nullptr;                    // the catalogue's entry, set by the page
    std::string quizName;                                    // as analytics knows the quiz
    bool hasOwnMusic = false;                                // or silence; its constructor tells the page

    // --- the quiz description
    // The opening steps: takes over the quiz's name, finds the set that the page asks for or else the one whose
    // turn it is, and fits the canvas, the hint button and the banner slot to it. Throws `NothingToPlay`.
    const QuizSetDataSchema& openQuizSet(const QuizOpening& opening = {});
    const QuizDataSchema* quizDescription = nullptr;  // what it found; both belong to the catalogue
    const QuizSetDataSchema* quizSet = nullptr;
    std::size_t quizSetIndex = 0;
    // The screen's record, with the background, colour and question of a set or of the whole description. The
    // keys ("number_5") fill the question's blanks: as texts in the shown one, as they are in the spoken one's id.
    static AttributeQuizSchema* createQuizSchema(const QuizTextsSchema& texts, const std::string& key0 = {},
                                                 const std::string& key1 = {}, const std::string& key2 = {});
    // A number in the page's link, such as "q1_set". When the quiz comes again it has been heeded: nothing.
    std::optional<int> getLinkNumber(std::string_view name) const;
    // The catalogue's things that this set plays with, in the catalogue's order. Throws when there are none.
    std::vector<RealWorldObjectSchema*> getSetObjects() const;
    // The place of the set to play among `count` sets, which come in a random order that is kept while the
    // app runs. -1 when there are none.
    int getSetIndex(std::size_t count);
    // The whole description, as file or server have it. A newer one that the server sends later replaces
    // `quizData`; what was answered first stays as long as this layer.
    std::shared_ptr<const QuizDataSchema> loadQuizJson(const std::string& quizId);
    std::shared_ptr<const QuizDataSchema> quizData;
    // For quizzes with a format of their own, which do without `openQuizSet`.
    void takeQuizName(const std::string& name, bool ownBanner = true);
    template <class Parser>
    auto loadQuizJson(const std::string& quizId, Parser parser) {
        return DataController::getInstance()->Request({.localPath = quizPath(quizId)}, std::move(parser));
    }
    static std::string quizPath(const std::string& quizId) { return "json/quiz/" + quizId + ".json"; }
    static std::unique_ptr<QuizDataSchema> parseQuizDataSchema(const JsonDictionary& json);
    // Its steps, for formats that add to this one.
    static void parseQuizWrapperDataSchema(const JsonDictionary& json, QuizDataSchema& quiz);
    static void parseQuizSetDataSchema(const JsonDictionary& json, const QuizDataSchema& quiz, QuizSetDataSchema& set);
    static void parseQuizSetWrapperDataSchema(const JsonDictionary& json, const QuizDataSchema& quiz,
                                              QuizSetDataSchema& set);
    static void parseObjectsDataInSet(std::string_view key, const JsonDictionary& json,
                                      std::vector<QuizSetObjectDataSchema>& objects);
    static void parseRealWorldSet(const JsonDictionary& json, QuizSetDataSchema& set);
    static void parseRealWorldSceneObjectList(std::string_view key, const JsonDictionary& json,
                                              std::deque<RealWorldSceneObjectSchema>& keeper,
                                              std::vector<RealWorldSceneObjectSchema*>& list);

    // --- the canvas: where the game lays things out. The visible area less `BannerHeight` at the top,
    // or all of it when the set is full-bleed.
    Rect canvas() const { return {canvasOrigin, canvasSize}; }
    float heightBelowBanner() const;  // the canvas's, but without the banner also where the set is full-bleed
    void resetCanvasSizeForFullBleed();
    Point canvasOrigin;
    Size canvasSize;
    float layoutHeight, layoutWidth, layoutX, layoutY;  // the same in single numbers
    bool hasNavButtonsOffset = false;                   // full-bleed; for the games' own layouts

    // --- finding things by their selectors
    Node* findNode(std::string_view selector) const;                                        // or null
    std::vector<Node*> findNodes(std::initializer_list<std::string_view> selectors) const;  // one after the other
    static void changeNodeSelector(Node* node, std::string_view selector);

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
    std::int64_t startTicks = playedTicks(), endTicks = startTicks;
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

    // --- the end
    // The last answer is given: the timer stops, and the layer hears no more touches, so nothing more is judged or
    // counted. A game that listens elsewhere asks `isComplete`.
    void endPlay();
    bool isComplete = false;
    void complete();               // ends the play if need be, and tells the page, which shows the scoreboard
    float scoreboardDelay = 0.5f;  // seconds before the applause; longer where the game plays an ending

    // --- touches
    void enableTouches();  // unless the play is over
    void disableTouches();
    bool touchesEnabled = true;               // games ask it before they handle a touch
    void pauseTouchEventListener() override;  // of this layer, not of its children
    void resumeTouchEventListener() override;
    void removeTouchEventListener() override;
    void onTouchesBeganCustom(const Touches& touches) override;  // also counts an interaction
    bool isLineDrawMode = false;                                 // a line follows the finger
    Color4F lineColor{0, 0, 0, 1};

    // --- around the game: home and next, and the question that comes up for a while
    void renderNavigationMenu(const std::string& question, const std::string& title, const std::string& color,
                              const std::string& questionAudio, const std::string& hintImage, bool withQuestion);
    // Pressed "homeButton" or "nextButton".
    void quizBaseLayerMenuCallback(Node* sender);
    div* createQuestionBubble(const std::string& question, const std::string& color, const std::string& questionAudio);
    void createQuestionBubbleControlButton(const std::string& questionAudio);
    Sprite* createHintBubble(const std::string& image);  // above the hint button; null without one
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

    // --- analytics. Each of the four hooks sends what `getQuizReport` answers for its type, so that is the one
    // to override: `return {"building_" + robot.name + "_{0}"};`
    virtual QuizReport getQuizReport(EventType type) const;
    void logQuizEvent(EventType type, const QuizReport& report) const;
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
    bool needsNetwork() const;  // then a dialog tells while there is none

    Ref<Listener> scoreBoardListener_;
    Ref<Promise> quizRequest_;
    std::shared_ptr<const QuizDataSchema> playedQuizData_;  // the game points into it
};

}  // namespace WhApp::Quiz
