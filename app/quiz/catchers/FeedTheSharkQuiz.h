// Three or four of a kind drift along the sea bed. Each that the child taps swims into the shark's mouth.
#pragma once

#include "quiz/catchers/CatcherQuizLayer.h"

namespace WhApp::Quiz {

class FeedTheSharkQuiz : public CatcherQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* item) override;
};

}  // namespace WhApp::Quiz
