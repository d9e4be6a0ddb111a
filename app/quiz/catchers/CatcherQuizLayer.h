// The base of the quizzes in which all things are right and someone catches them. When the child taps one, the
// catcher turns, goes beside it and reaches out; it drops into her hands and fades. A game tells the times and
// distances of that in a `CatchStyle`, and finds or makes its `catcher` in `loadView`.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

// In the order in which it happens; times in seconds. What stands here is a girl with a basket.
struct CatchStyle {
    bool oneAtATime = true;  // taps during a catch are dropped
    bool isDrawnFacingLeft = false;
    float beside = 25;  // how far from the thing the catcher stops
    float walk = 0.1f, pause = 0.1f;
    std::vector<int> frames = {1, 2, 3, 4, 5, 5, 5, 5, 5, 6};  // of the catcher, as she reaches out
    float perFrame = 0.1f;
    float reach = 0.4f;  // until the thing lets go
    float drop = 0.2f;
    float aboveCatcher = 30;        // where it lands
    std::optional<float> shrinkTo;  // its scale there
    float shrink = 0.2f;
    float rest = 0.2f;  // before it begins to fade, and again before the catch is over
    float fade = 0.2f;
};

class CatcherQuizLayer : public AttributeBasedQuizLayer {
public:
    void onSolutionSpriteClicked(Node* item) override;

protected:
    explicit CatcherQuizLayer(CatchStyle style = {}) : style_(std::move(style)) {}

    // --- data
    QuizObjects openCatcherSet(QuizOpening::FullBleed fullBleed);  // answers its things; at least one
    // Side by side in a band of the canvas, given in shares of it; every other one is higher.
    std::vector<Point> staggeredRow(Rect shares, int count, float raisedBy = 0) const;
    // A thing to catch. Its `spriteName` is the sound that is played when it is tapped, if any.
    static AttributeSpriteSchema* createQuizSprite(const std::string& image, Point position, float scale,
                                                   const std::string& audioId = {});
    std::string sceneNumber;
    void takeSceneNumberFromBackground();
    void takeSceneNumberFromKey();  // "customKey3": "scene_222"
    std::string scenePicture(std::string_view name) const;

    // --- view
    Node* catcher = nullptr;
    void findCatcher(const std::string& selector);  // in the scene; without her there is nothing to play
    void initializeCatcherObject(int z);            // or else the girl comes to stand at the lower left
    void rock(std::string_view selector, float seconds, float distance) const;  // up and down, if it is there
    void loadProgressBar(float aboveMiddle);
    void showProgress(int steps, Color3 color);
    static constexpr int ProgressSteps = 10;

    // --- a catch
    void beginCatch(Node* item);                 // counts it at once, for the last tap ends the quiz
    Action fadeAway(Node* item, float seconds);  // and out of play
    virtual void catchingAnimation(Node* item);
    virtual void onCatcherMoved(Node* item);
    virtual void onItemCaught(Node* /*item*/) {}  // as it begins to fade
    virtual void onAllCaught() { finishQuiz(); }

private:
    void eatSpriteAndCallComplete(Node* item);

    const CatchStyle style_;
    Sprite* progressBar_ = nullptr;
};

}  // namespace WhApp::Quiz
