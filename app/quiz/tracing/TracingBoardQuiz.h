// What the quizzes on the gear board and on the art board share: crayons that stick out of the right edge, the
// question by the set's kind of character (its `customKey1`), and the ending with the thing that comes out of a letter.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class TracingBoardQuiz : public TracingQuizLayer {
public:
    AttributeQuizSchema* getData() override;

protected:
    using TracingQuizLayer::TracingQuizLayer;
    static TracingSettings boardSettings(std::string crayonId, int rotation, bool isTinted,
                                         std::map<std::string, float> brushScales = {});

    Point boardPosition() const { return canvas().center() - Point{0, 20}; }
    void addCharacterOnBoard(float belowMiddle, const std::string& interactingObjects);
    void addCrayons(int count, float top, float length);  // as shares of the canvas's height
    // None where the set's `customKey2` says so.
    std::vector<Node*> addSetButtons(float left, Size cell, const ButtonFace& face);
    void patternMatchedEvent(TraceableSprite* character) override;
};

}  // namespace WhApp::Quiz
