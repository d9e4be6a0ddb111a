// An action game about one letter. The base keeps what such games count and show: the score on a board of digits or
// in a box, the high score, and the lives. A game takes what it needs in its `loadView`.
#pragma once

#include "activities/kit/OwnPageActivityLayer.h"

namespace WhApp::ActivityCommon {

struct LetterGameSettings {
    OwnPageSettings page;
    std::string_view instruction;   // the sound that tells the task, at the start
    std::string_view highScoreKey;  // empty: it keeps none
    Point replayShift;              // of the replay button from the screen's middle, in its own size
};

// Shows the high score at first, and then the score in digits.
struct DigitBoard {
    std::string_view selector = "scoreboard";
    std::string_view picture;
    Point textAt{0.5f, 0.5f};  // as shares of the picture
    std::string_view textColor = "FFFF00", digitColor = "FFFF00";
    int digitCount = 6;
    float digitHeight = 16;
    Point digitsOffset;  // from the text
};

// A row that empties from the left.
struct Hearts {
    std::string_view picture;
    int maxHearts = 0, lives = 0;  // places, and how many are filled at the start
    float scale = 1;
    float fadeOutSeconds = 1;
    float pitch = 0;          // from one place to the next; 0: edge to edge
    bool isFromLeft = false;  // it empties from the right
    std::string_view selector = "heartSet_{0}";
    // Where it stands, unless it is given a corner:
    Point inset;     // from the screen's top right corner; x = 0: by its own width
    float foot = 0;  // instead of y, a share of the screen's height, less the room of the top bar
};

Point standingOn(Point foot, std::string_view picture);  // where the picture's middle lies then
Action blinkAfterHit();

// An icon, an "X" and the number of lives.
struct LifeCounter {
    std::string_view icon;
    int lives = 0;
    std::string_view color;  // of the text
    bool isBold = false;
};

class LetterGameActivityLayer : public OwnPageActivityLayer {
protected:
    LetterGameActivityLayer(const LetterGameSettings& game, const Url& uri);
    void enterPage() override;
    void onTapAnywhere(std::function<void(const Touch&)> tapped);  // until the game is over
    bool isTaskTold = false;                                       // the sentence at the start is over

    // --- the score
    Sprite* addDigitBoard(const DigitBoard& look, Point at, Point anchor);  // this point of the board lies `at`
    // The score as a text across a board of the game's own, its foot at this share of the board's height.
    void addPointsBox(Node* board, float foot, float fontSize, std::string_view textColor);
    void addPoints(int points);  // shows them, and stores a new high score
    int currentScore = 0;

    // --- lives
    void addHearts(const Hearts& look, Point corner);  // the upper one where the first stands
    void addHearts(const Hearts& look);
    Label* addLifeCounter(const LifeCounter& look, Node* parent, Point iconAt, Point numberAt);  // answers the number
    void loseLife();  // with the last one the game ends
    int lives() const { return lives_; }
    bool gainLife();  // false when no place is empty
    bool isHeartMissing() const { return lives_ < int(hearts_.size()); }

    // --- the end
    void callComplete();           // once: all timers end, `stopPlaying`, the report, `showReplayButton`
    virtual void stopPlaying() {}  // what moves stands still
    void showReplayButton() override;
    void endVisitClock();  // a game that is over by now neither counts as a screen nor earns a timed ad

private:
    void updateScoreBoard();
    int getHighScore() const;
    void keepHighScore() const;

    const LetterGameSettings game_;
    std::vector<Ref<Sprite>> digits_, hearts_;  // both from the right
    Ref<Label> pointsLabel_, livesLabel_;
    int lives_ = 0;
    float heartFadeOutSeconds_ = 0;
};

}  // namespace WhApp::ActivityCommon
