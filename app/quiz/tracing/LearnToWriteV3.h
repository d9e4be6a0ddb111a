// Tracing with chalk on a blackboard. Sweets pop up on the finished character, and jump into the mouth of the monster
// that has been waiting for them.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class LearnToWriteV3 : public TracingQuizLayer {
public:
    LearnToWriteV3();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    std::string scenePicture(std::string_view name) const;
    void addMonster(Rect area);
    void addChalks(Rect area);
    void patternMatchedEvent(TraceableSprite* character) override;
    void loadCandies(Node* character);
    void playQuizCompleteAnimations();

    struct Candy {
        Ref<Sprite> sprite;
        std::string frames;
    };
    std::vector<Point> candyPositions;  // on the character
    std::vector<Candy> candySprites;
    Sprite* monster = nullptr;
    Point monsterShift;  // how far a narrow screen moved it, and its mouth with it
};

}  // namespace WhApp::Quiz
