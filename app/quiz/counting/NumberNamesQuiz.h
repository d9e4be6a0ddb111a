// Number words. A flower shows a number, and two cards each show so many flowers above their number's name. The
// child carries the butterfly to the card that names the flower's number.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class NumberNamesQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* butterfly) override;

protected:
    virtual AttributeSpriteSchema* createOption(const RealWorldObjectSchema& number, Point place);
    virtual AttributeSpriteSchema* createButterfly(Point place);
    void playNumberAudio() const;

    const RealWorldObjectSchema* answerObject_ = nullptr;  // its name is the number in digits, its text the word

private:
    std::string answerUri_;
};

}  // namespace WhApp::Quiz
