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
        bool hasOwnColors = false;    // which overrule the palette's
        std::string_view firstColor;  // when the colour that the child comes with isn't kept
        std::vector<int> keptColors;  // by their codes; empty: the whole palette
        Point markShift;              // the crayon in use stands out by so much
    };
    // What analytics hears beside the usual.
    struct Reports {
        enum class Walk { Silent, ByName, InFull };  // each play's set, and each new round through it
        enum class Start { Usual, Own, Both };
        Walk walk = Walk::Silent;
        std::string context;  // of start, end, exit and skip; "{0}" is the character
        bool namesEvent = true;
        Start start = Start::Usual;
        std::map<std::string, EventType> setButtons;  // those with an event of their own
    };

    SetChoice setChoice = SetChoice::Buttons;
    std::string QuizSetDataSchema::*setName = &QuizSetDataSchema::id;  // for its button and its brush
    bool ownBanner = true;
    EventType buttonEvent = EventType::LearnToWrite;  // under which analytics hears of the buttons
    Crayons crayons;
    std::map<std::string, float> brushScales;  // of the sets with thinner lines
    float hindiDotScale = 0.7f;                // of a finished character of that set
    bool redrawsGlitter = true;                // else the strokes of the gold and the blue brush stay
    Reports reports;
};

// How far a quiz has come through its sets and their characters. Each quiz keeps one while the app runs.
struct TracingTurn {
    int currentSetIndex = 0;
    std::map<std::size_t, int> nextObjectIndex;  // by set, or a short set would cut off the walk through a long one
};

class TracingQuizLayer : public AttributeBasedQuizLayer {
public:
    static constexpr std::string_view TraceableSelector = "traceable";
    QuizReport getQuizReport(EventType type) const override;
    void onQuizLoadEvent() override;

protected:
    TracingQuizLayer(const TracingSettings& settings, TracingTurn& turn) : settings_(settings), turn_(turn) {}

    // --- the opening
    void openTracingSet();
    // Moves the turn on, round and round. Without a list: through the set's characters that have a model path.
    const RealWorldObjectSchema& takeNextObject();
    const RealWorldObjectSchema& takeNextObject(const QuizObjects& objects);
    const RealWorldObjectSchema* currentObject = nullptr;
    // The screen's record. The word is what to trace: the id of its text or, as letters may be, the word itself.
    AttributeQuizSchema* createQuestion(const std::string& word, const std::string& soundWord = {}) const;

    // --- the screen
    // One for each set, from the top of the column down; none where there is nothing to choose. The column
    // gives way to the hint button.
    using ButtonFace = std::function<std::string(const std::string& setName, bool isPlayed)>;
    std::vector<Node*> createOptionButtons(Rect column, int z, const ButtonFace& face);
    void createNextPreviousButtons(Rect row, int z, const std::string& previousFace, const std::string& nextFace);
    static std::string setButtonFace(const std::string& setName, bool isPlayed);  // the usual one
    enum class Side { Left, Right };
    void createPlainButtons(Side side);  // the usual set buttons on that side, and an arrow on each of the character's
    // As many crayons as the area has rows and columns. Add the board to the layer.
    Node* createColorBoard(Rect area, int rows, int columns);
    void putCoverOnCrayons(std::string_view picture, int z);
    void putStripesOnCrayons();
    virtual void setCrayonActive(Node* crayon);  // at the start, and after each tap
    TraceableSprite* createTraceableSprite(const RealWorldObjectSchema& character) const;
    TraceableSprite* addCharacter(Point position);  // the one whose turn it is, ready to be traced
    // Where the set asks for it: the thing of this file that begins with the character, still hidden.
    void addInteractingObject(const std::string& file, Point position);
    bool wantsInteractingObject() const { return quizSet->customKey2 == "completionFrameAnimation"; }

    // Their pieces, for crayons of another make.
    std::vector<ColorBoardSchema> crayonsIn(Rect area, int rows, int columns) const;
    void watchCrayons(Node* board);
    std::vector<Node*> crayons() const;

    // --- the play
    void startTracing(TraceableSprite* character);
    // Comes once for each character, which then stands there perfectly written and takes no more touches.
    virtual void patternMatchedEvent(TraceableSprite* character) = 0;
    static bool isSpokenKind(std::string_view kind);  // a finished character of this kind says its name

    // --- steps of an ending
    static Action particalExplosion(Node* node, Point point);  // stars, with their sound
    // The character makes room for its thing, if it has one, which says its three sounds. Then the next step.
    Action showCompletionEffects(Node* character);
    Action callQuizProcessingComplete();  // puts the crayons to rest, and completes

private:
    Node* addButton(const std::string& name, const std::string& face, Point position, int z, EventType report,
                    std::function<void()> changeTurn);
    void chooseFirstColor() const;
    void checkAndSetCrayonActive();
    void reportWalk(const std::string& context) const;

    const TracingSettings& settings_;
    TracingTurn& turn_;
    int objectIndex_ = 0, objectCount_ = 1;
    Node* colorBoard_ = nullptr;
    Node* activeCrayon_ = nullptr;
    std::vector<std::string> interactingSounds_;
};

}  // namespace WhApp::Quiz
