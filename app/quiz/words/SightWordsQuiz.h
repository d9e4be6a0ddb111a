// A boy at a table with three cupcakes, each with a word on a note. The child taps the one whose word is in the
// bubble. The boy walks to the tapped cake and looks at it; the right one he eats, and its word is shown and spoken.
#pragma once

#include "quiz/words/WordQuizLayer.h"
#include "schema/SightWordsSchema.h"

namespace WhApp::Quiz {

class SightWordsQuiz : public WordQuizLayer {
public:
    std::string getGamePageBannerAdId() override { return "WHAdId_SightWordsQuiz_Top"; }
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* cake) override;
    void onNonSolutionSpriteClicked(Node* cake) override;
    void leave() override;

private:
    void addHintBubble();
    void loadItems(AttributeQuizSchema* quiz, const std::vector<SightWordsSchema>& sightWords);
    void addNote(const SightWordsSchema& word, Point place, float scale, std::size_t index);
    void onCakeTouched(Node* cake, bool isSolution);
    void startBoyLookingAnimation(bool isSolution);
    void startBoyPickingAnimation(Node* cake);
    void startBoyReactionAnimation();
    void boyPlays(Action film);
    void showPopupPanel();

    SightWordsSchema solution_;
    Sprite* boy_ = nullptr;
};

}  // namespace WhApp::Quiz
