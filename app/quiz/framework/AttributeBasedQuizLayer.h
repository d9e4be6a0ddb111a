// The base of most quizzes. A game tells in `getData` what is on the screen, one record for each sprite,
// and the layer plays it: right and wrong taps, pegs that are dragged into holes or fly home, steps along
// a path, lines between pairs, scratching, tracing and filling. What was solved leaves `solutionSet`, and
// the quiz ends when that is empty.
//
//     const QuizRow<FindTheAppleQuiz> row("FindTheAppleQuiz");
//
//     AttributeQuizSchema* FindTheAppleQuiz::getData() {
//         AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
//         quiz->add(createCandidateSprite("common/apple.png", {100, 160}, {80, 80}))->isSolution = true;
//         quiz->add(createCandidateSprite("common/stone.png", {300, 160}, {80, 80}));
//         return quiz;
//     }
//     void FindTheAppleQuiz::loadView(AttributeQuizSchema* quiz) { absolutePositionView(quiz); }
#pragma once

#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "quiz/framework/AttributeQuizSchema.h"
#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Controls {
struct GridSchema;
}

namespace WhApp::Common {
class ResourceLoader;
}

namespace WhApp::RealWorld {
class RealWorldObjectMetaInfoStore;
class RealWorldSceneStore;
}  // namespace WhApp::RealWorld

namespace WhApp::Quiz {

class AttributeBasedQuizLayer : public QuizBaseLayer {
public:
    using QuizSprites = std::vector<Ref<AttributeQuizBaseSprite>>;

    // --- the attributes that give records their roles: `peg->attributes[PegHoleOverlapKey] = "25"`. Those that
    // pair sprites belong into the quiz's `hashKeys`.
    static constexpr const char* PegHoleKey = "pegholehash";  // equal values: this peg, that hole
    static constexpr const char* VmPegHoleKey = "pegholevmhash";
    static constexpr const char* DarkHoleKey = "darkholehash";          // a hole with room for several
    static constexpr const char* SequenceHoleKey = "sequenceholehash";  // steps along a path
    static constexpr const char* PegHoleOverlapKey = "pegholeoverlap";  // percent needed, as a number
    static constexpr const char* SequenceHoleOverlapKey = "sequenceholeoverlap";
    static constexpr const char* PeerUri = "PeerUri";  // links it with the sprites that show this picture
    static constexpr const char* MatchingKey = "matchinghash";
    static constexpr const char* ScratchKey = "scratchit";      // solved when it is scratched free
    static constexpr const char* SwapHoleKey = "swapholehash";  // changes places with the tile in its hole
    static constexpr const char* TargetTooKey = "FFD";          // its target is solved with it

    AttributeBasedQuizLayer();
    bool load(AvailableQuizTypeSetSchema* descriptor) override;
    void tick(float seconds);  // every step: the sprites that move by themselves
    void cleanUp();            // forgets all sprites and the screen's record, and hears no more touches
    ResourceLoader* const resourceLoader;
    RealWorldSceneStore* const sceneStore;
    RealWorldObjectMetaInfoStore* const objectStore;

    // --- what games fill in. `AttributeQuizBaseSprite::of` and `AttributeSpriteSchema::of` tell what was touched.
    virtual AttributeQuizSchema* getData() { return nullptr; }  // null: there is nothing to play
    virtual void loadView(AttributeQuizSchema* quiz);           // base: all in a row
    virtual void onSolutionSpriteClicked(Node* sprite);         // right: counts it and takes it out of play
    virtual void onNonSolutionSpriteClicked(Node* sprite);      // wrong: counts it, with a sound
    virtual void onDropOverWrongHole(Node* sprite);
    // All is solved; comes once, unless more is given to solve. Base: to the scoreboard. An ending of the game's
    // own has `completion()` as its last step.
    virtual void onQuizProcessingComplete();
    virtual void quizSpecificHandler() {}  // after each sprite that was solved by a touch
    virtual void onFillableSpriteFilled(Node* /*sprite*/) {}
    virtual void onCorrectSpriteMatch(Sprite* /*first*/, Sprite* /*second*/) {}
    virtual void onWrongSpriteMatch(Sprite* /*first*/, Sprite* /*second*/) {}  // the second may be null
    virtual bool processSequentialHoles(AttributeQuizBaseSprite* sprite);
    // A sprite has arrived in its hole: counts it as right, with stars. The second one also ends the quiz.
    virtual void endSpriteMoveActionToHole(Node* sprite);
    virtual void endSpriteMoveActionToHoleCallback(Node* sprite);
    virtual void endSpriteMoveActionWithQuizCompleteCallback(Node* sprite);

    // --- the sprites in play
    QuizSprites quizSprites;                     // what can be touched, in the order of making
    QuizSprites referenceSprites;                // holes and other targets
    QuizSprites solutionSet;                     // still to be solved
    QuizSprites solutionSprites;                 // all there ever were to solve
    void prepareAttributeBasedDataStructures();  // fills the two, and links pegs with their holes
    void populatePeerSpritesData();              // its last step: the links through "PeerUri"
    // While the quiz is played: a new sprite on the layer, to be solved if its record says so.
    AttributeQuizBaseSprite* addToPlay(AttributeSpriteSchema* record);
    void addToSolutions(AttributeQuizBaseSprite* sprite);
    void removeFromPlay(AttributeQuizBaseSprite* sprite);  // off the screen and out of all lists, for good
    // A piece and a hole that takes it, where no "PeerUri" links them.
    void linkPeers(AttributeQuizBaseSprite* piece, AttributeQuizBaseSprite* hole);
    bool isInSolutionSet(const Node* sprite) const;
    bool removeSpriteFromSolutionSet(AttributeQuizBaseSprite* sprite);  // and marks it solved
    bool removePeersFromSolutionSet(AttributeQuizBaseSprite* sprite, AttributeQuizBaseSprite* keep);
    Ref<AttributeQuizSchema> quizSchema;
    Ref<Node> backgroundNode;

    // --- the course of the quiz
    bool suppressAutoComplete = false;  // the game ends the quiz itself, by `finishQuiz`
    void finishQuiz();                  // ends the play, and calls `onQuizProcessingComplete`; once
    // The base version of that hook, as the last step of an ending: `run(sequence(say("effect_train"), completion()));`
    // Who asks for it has ended the play.
    Action completion();
    void completeAfter(float seconds) { run(sequence(wait(seconds), completion())); }
    // Between the two, touches decide nothing: for games that play something for each right answer.
    void onStartSpriteProcessing() { isProcessingSprite = true; }
    void onSpriteProcessed() { isProcessingSprite = false; }
    bool isProcessingSprite = false;
    void ShowScoreBoardOnCompletion();  // a moment later
    void ShowHiddenItemsOnCompletion();
    // Points out where to go on, after nine seconds without a right answer.
    void registerQuizForHints(bool enable);
    void showHint();
    void cacheLastRightAttemptTimeStamp() { lastRightAttemptTicks = playedTicks(); }
    std::int64_t lastRightAttemptTicks = 0;

    // --- gestures
    void registerTouchHandlers() override;
    void onTouchesBeganCustom(const Touches& touches) override;
    void onTouchesMovedCustom(const Touches& touches) override;
    void onTouchesEndedCustom(const Touches& touches) override;
    void onTouchesCancelledCustom(const Touches& touches) override;
    Ref<DrawNode> lineNode;  // under the finger, in line-draw mode
    Point lineStart, lineEnd;
    void StartAttributeProcessing();   // forgets which sprites were touched
    void FinishAttributeProcessing();  // judges them
    bool isHoleSprite(const AttributeQuizBaseSprite* sprite) const;
    bool IsDropedOnHole(const AttributeQuizBaseSprite* sprite) const;
    bool isDropedOverWrongHole(const AttributeQuizBaseSprite* sprite) const;
    // Base: when they overlap by as many percent as the peg's record asks for.
    virtual bool isInHole(const AttributeQuizBaseSprite* peg, const AttributeQuizBaseSprite* hole) const;
    bool processHoleSprites(AttributeQuizBaseSprite* sprite);
    bool processPegHole(AttributeQuizBaseSprite* sprite);
    bool processDarkHole(AttributeQuizBaseSprite* sprite);
    void processMatchingPair(AttributeQuizBaseSprite* sprite);
    Action getOnHoleMoveActionCallback(AttributeQuizBaseSprite* sprite, bool isLast);

    // --- records, to be added to the quiz's `sprites`. Images are files or "potsprite://" URIs.
    static AttributeSpriteSchema* createBackgroundSprite(const std::string& image, Point position);
    static AttributeSpriteSchema* createDecorativeSprite(const std::string& image, Point position);
    static AttributeSpriteSchema* createCandidateSprite(const std::string& image, Point position, Size size);
    static AttributeSpriteSchema* createPegSprite(const std::string& image, const std::string& holeId, Point position);
    static AttributeSpriteSchema* createHoleSprite(const std::string& image, const std::string& holeId, Point position);
    static AttributeSpriteSchema* createMatchingSprite(const std::string& image, const std::string& matchKey,
                                                       Point position);
    static AttributeSpriteSchema* createDarkHolePegSprite(const std::string& image, const std::string& darkHoleId,
                                                          const std::string& peerUri, Point position);
    static AttributeSpriteSchema* createDarkHoleSprite(const std::string& image, const std::string& darkHoleId,
                                                       Point position, const GridSchema& grid);
    static void makePartOfPath(AttributeSpriteSchema* record);  // a step, or the one that goes from step to step
    static AttributeSpriteSchema* createGridSprite(Rect area, int rows, int columns, std::string_view bgColor,
                                                   std::string_view boxColor);
    static AttributeSpriteSchema* createRectSprite(float width, float height, std::string_view color, Point position);
    static AttributeSpriteSchema* createTotalCountDecorativeNode(int count, std::string_view color, Point position,
                                                                 Size size);
    static AttributeSpriteSchema* createCountSpriteDecorativeNode(const std::string& bgId, const std::string& numberId,
                                                                  const std::string& numberColor, Point position,
                                                                  Size size, float numberScale);

    // --- the screen
    // Every record at its place; what most games call from `loadView`.
    void absolutePositionView(AttributeQuizSchema* quiz);
    void listView(AttributeQuizSchema* quiz);
    // The sprite of one record, registered for play, without the quiz's `hashKeys`. Add it to the layer.
    AttributeQuizBaseSprite* createSpriteFromAttributeSpriteSchemaObject(AttributeSpriteSchema* record);
    // For a sprite with a picture of the game's own, such as a box with things in it; it gets the keys too.
    void takeIntoPlay(AttributeQuizBaseSprite* sprite, AttributeSpriteSchema* record);
    static float calcScale(const Node* sprite, float width, float height);
    // The part of an item that shows in a window; false when that is less than 70 percent of it.
    static bool boundingRect(Rect& visible, float windowX, float itemX, Size window, Size item);
    Sprite* addHorizontalStripAtTop(std::string_view color, int opacity);
    Sprite* addVerticalStripAtRight(std::string_view color, int opacity);
    Sprite* addVerticalStripAtLeft(std::string_view color, int opacity);
    float topStripHeight = 50, sideStripWidth = 60;
    void showLayoutDebugGrid(const GridSchema& grid, std::string_view color);
    // The whole list n times over.
    template <class T>
    static std::vector<T> duplicateSpriteForMcq(const std::vector<T>& objects, int n) {
        std::vector<T> all;
        for (; n > 0; --n) all.insert(all.end(), objects.begin(), objects.end());
        return all;
    }

    // --- effects and sounds
    bool sparklesTwice = false;  // what arrives in its hole: twice as many stars
    void addSparkleEffectToNode(Node* node);
    void addSparkleEffectToNodeTweakVolume(Node* node, float volume);
    void sparkleAndSay(Node* node, const std::string& sound);  // at the tap, and again as the answer is told
    static void addCorrectSolutionDecorationToNode(Node* node);
    // The node bursts: a picture covers it for a moment, then all is gone. With a mask that is the node's own
    // picture, cut to the mask's shape.
    static void addPopupDecorationWithMaskToNode(Node* node, const std::string& sound, const std::string& maskImage);
    static void addPopupDecorationWithoutMaskToNode(Node* node, const std::string& sound, const std::string& image);
    static void addColorPopupDecorationWithoutMaskToNode(Node* node, const std::string& sound, const std::string& image,
                                                         std::string_view color);
    static void removeNodeChildren(Node* node) { node->removeChildren(); }
    static void playSolutionAudio(const std::string& file);
    static void playSolutionAudioFromId(Node*, const std::string& file) { playSolutionAudio(file); }

private:
    void createBackground(const AttributeQuizSchema& quiz);
    void applyRecord(AttributeQuizBaseSprite* sprite, AttributeSpriteSchema* record);
    bool isSolvedByTouch(const AttributeQuizBaseSprite* sprite) const;
    void solve(AttributeQuizBaseSprite* sprite, bool isInHole);
    void judgeDrawing(AttributeQuizBaseSprite* sprite);
    bool isLastSolution(const AttributeQuizBaseSprite* sprite) const;
    bool isAnyOnItsWay() const;
    void closeDarkHole(AttributeQuizBaseSprite* hole, AttributeQuizBaseSprite* lastPiece);
    bool isLineKept(const Touch& newFinger) const;
    void removeLine();
    void addSparkleParticles(Node* node);
    Sprite* addStrip(Rect area, std::string_view color, int opacity);
    static void burst(Node* node, const std::string& sound, Sprite* picture);

    QuizSprites linkedSprites_;                  // kept for as long as others point at them
    std::vector<std::weak_ptr<bool>> arrivals_;  // of sprites that fly to their holes; true until they are there
    int lineFinger_ = 0;
};

}  // namespace WhApp::Quiz
