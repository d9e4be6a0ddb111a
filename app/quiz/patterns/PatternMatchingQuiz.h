// A row of things follows a pattern, and its last place shows a question mark. The child drags there the one of four
// that comes next; then the rocket or ship that carries the row leaves with it.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

class PatternMatchingQuiz : public AttributeBasedQuizLayer {
public:
    struct Kind {  // how the pattern quizzes differ
        std::size_t destinationCount = 5, optionCount = 4;
        bool startsEasy = true;  // the first plays have the simplest pattern, and pairs stay together
        float itemScale = 1;
        float secondsBeforeLeaving = 1;
    };

    PatternMatchingQuiz();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* option) override;
    void onQuizProcessingComplete() override;

protected:
    explicit PatternMatchingQuiz(const Kind& kind) : kind_(kind) {}

    using Objects = std::vector<QuizSetObjectDataSchema>;
    virtual Objects getOptionObjects() const;
    virtual AttributeSpriteSchema* createOptionSprite(const QuizSetObjectDataSchema& object, Point place) const;
    virtual Node* animateEffect();  // answers what carries the row away
    const QuizSetObjectDataSchema& answer() const { return objects_[pattern_[kind_.destinationCount - 1]]; }
    std::string rowSelector() const { return scene_->named("destination_item"); }

    const Kind& kind_;
    std::optional<QuizScene> scene_;

private:
    void setUpQuizParameters();
    void loadBackground();

    Objects objects_;                       // the set's, in this play's order
    std::array<std::size_t, 6> pattern_{};  // places in `objects_`
};

// The same with a row of six, and any pattern from the first play on.
class PatternMatchingQuizV3 : public PatternMatchingQuiz {
public:
    PatternMatchingQuizV3();
};

}  // namespace WhApp::Quiz
