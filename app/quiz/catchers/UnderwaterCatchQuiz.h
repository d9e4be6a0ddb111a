// A girl in a boat lets down her line for whatever the child taps under the water. When she is fishing
// ("customKey3" is "fish"), new fish keep coming and are counted aloud, up to ten.
#pragma once

#include "quiz/catchers/CatcherQuizLayer.h"

namespace WhApp::Quiz {

class UnderwaterCatchQuiz : public CatcherQuizLayer {
public:
    UnderwaterCatchQuiz();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    bool isFishing() const;
    std::string sceneName() const;
    static AttributeSpriteSchema* createFish(const std::string& image, Point position, const std::string& audioId);
    void catchingAnimation(Node* item) override;
    void onCatcherMoved(Node* item) override;
    void onItemCaught(Node* item) override;

    int fishCount_ = 0;
};

}  // namespace WhApp::Quiz
