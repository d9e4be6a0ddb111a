// The base of the quizzes in which a child traces letters, digits and words with a crayon. It knows whose turn it
// is, the buttons that change that, the crayons, and when a character counts as traced. A quiz brings its settings,
// says where things stand, and plays its ending; `LearnToWrite` is the one to read first.
#pragma once

#include "controls/interactive/TraceableSprite.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

struct TracingSettings {
    enum class SetChoice {
        Buttons,        // the same set until the child chooses another
        ButtonsOrLink,  // the page's "q1_set" chooses too
        InTurn,         // as in most quizzes
    };
    struct Crayons {
        std::string objectId;  // in the catalogue; "{0}" counts from 1
        int rotation = 0;
        bool isTinted = true;
        std::string_view firstColor;  // when the colour that the child comes with isn't kept
        std::vector<int> keptColors;  // by their codes; empty: the whole palette
    };

    SetChoice setChoice = SetChoice::Buttons;
    std::string QuizSetDataSchema::*setName = &QuizSetDataSchema::id;  // for its button and its brush
    bool ownBanner = true;
    EventType buttonEvent = EventType::LearnToWrite;  // under which analytics hears of the buttons
    Crayons crayons;
    std::map<std::string, float> brushScales;  // of the sets with thinner lines
};

// How far a quiz has come through its sets and their characters. Each quiz keeps one while the app runs.
struct TracingTurn {
    int currentSetIndex = 0;
    int nextObjectIndex = 0;
};

class TracingQuizLayer : public AttributeBasedQuizLayer {
public:
    static constexpr std::string_view TraceableSelector = "traceable";

protected:
    TracingQuizLayer(const TracingSettings& settings, TracingTurn& turn) : settings_(settings), turn_(turn) {}

    // --- the opening
    void openTracingSet();
    // Moves the turn on, round and round. Without a list: through the set's characters that have a model path.
    const RealWorldObjectSchema& takeNextObject();
    const RealWorldObjectSchema& takeNextObject(const QuizObjects& objects);
    const RealWorldObjectSchema* currentObject = nullptr;

    // --- the screen
    // One for each set, from the top of the column down; none where there is nothing to choose.
    using ButtonFace = std::function<std::string(const std::string& setName, bool isPlayed)>;
    void createOptionButtons(Rect column, int z, const ButtonFace& face);
    void createNextPreviousButtons(Rect row, int z, const std::string& previousFace, const std::string& nextFace);
    // As many crayons as the area has rows and columns. Add the board to the layer.
    Node* createColorBoard(Rect area, int rows, int columns);
    TraceableSprite* createTraceableSprite(const RealWorldObjectSchema& character) const;

    // --- the play
    void startTracing(TraceableSprite* character);
    // Comes once for each character, which then stands there perfectly written and takes no more touches.
    virtual void patternMatchedEvent(TraceableSprite* character) = 0;
    static Action particalExplosion(Node* node, Point point);  // a step of an ending: stars, with their sound

private:
    void addButton(const std::string& name, const std::string& face, Point position, int z, EventType report,
                   std::function<void()> changeTurn);
    void chooseFirstColor() const;

    const TracingSettings& settings_;
    TracingTurn& turn_;
    int objectIndex_ = 0, objectCount_ = 1;
};

}  // namespace WhApp::Quiz
