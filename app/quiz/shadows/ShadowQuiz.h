// The base of the quizzes in which pictures are dragged onto their shadows. A piece fits every shadow of its own
// picture, and needn't cover more than a quarter of it.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ShadowQuiz : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void endSpriteMoveActionToHole(Node* piece) override;
    void onDropOverWrongHole(Node* piece) override;
    QuizReport getQuizReport(EventType type) const override;

protected:
    static constexpr std::string_view MatchTheShadowCounter = "MatchTheShadowCounter";

    // Opens the set, and answers its screen without sprites. With `fillsQuestion` the set's "customKey2" fills the
    // blank in the ids of its question.
    AttributeQuizSchema* openShadowQuiz(bool fillsQuestion = false);
    // The name is the id of the thing's sound.
    static AttributeSpriteSchema* createQuizSprite(const std::string& image, const std::string& name, Point place);
    static AttributeSpriteSchema* createReferenceQuizSprite(const std::string& image, const std::string& name,
                                                            Point place);

    std::optional<int> playNumber;  // of the quizzes that count their plays, for analytics
};

}  // namespace WhApp::Quiz
