// The base of the quizzes that ask for one of several rising balloons, or for all of them ("customKey4" is
// "burst_all"). A game's `getData` chooses the balloons, asks, and adds them on a grid of its own.
#pragma once

#include "quiz/balloons/BalloonParts.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class BalloonQuizLayer : public AttributeBasedQuizLayer {
public:
    // Pops it as the theme has it, and counts it.
    void onSolutionSpriteClicked(Node* balloon) override;

protected:
    bool isBurstAll() const;
    bool hasBubbles() const;                // in place of balloons: the theme "bubble"
    void chooseBalloons(std::size_t most);  // fills the two below
    QuizObjects objectList;                 // one for each balloon
    std::size_t askedIndex = 0;
    std::size_t anyIndex() const { return std::size_t(randomBelow(int(objectList.size()))); }
    // The screen's record with the question for this value of the set's type; without one, for the asked object.
    AttributeQuizSchema* createQuestion(std::string value = {});
    // In rows, every other column half a cell higher. Answers their places.
    std::vector<Point> addBalloons(AttributeQuizSchema* quiz, Rect area, int columns);

    // The balloon for this one of the objects. Base: in one of six shapes, with "balloon_N" as its selector.
    virtual AttributeSpriteSchema* createQuizSprite(std::size_t index, Point position) const;
    static AttributeSpriteSchema* createRisingBalloon(const std::string& image, Point position);
    // The theme ("customKey3") "balloon". Base: it bursts in its colour, and its value is said.
    virtual void popBalloon(Node* balloon);
    void sayValue(const std::string& value) const;  // of the set's type

private:
    std::string permutation_;
};

}  // namespace WhApp::Quiz
