// Bingo. One picture of the card is called, and the child taps all that are like it in the set's property (their
// name, colour or shape); each jumps into the jar beside the card.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class BingoQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* card) override;

protected:
    static constexpr std::string_view Sink = "#sink";

    // Answers the places of the cards, and adds what lies under them.
    virtual GridSchema setupLayoutProperties(AttributeQuizSchema* quiz, int rowCount, int columnCount);
    virtual void addSink(AttributeQuizSchema* quiz, const RealWorldObjectSchema& sink);
    virtual void sendToSink(Node* card, const Node* sink);
    static Action jumpInto(Point place, float scale);

    const RealWorldObjectSchema* calledItem_ = nullptr;
    int mostColumns_ = 3, cardZ_ = 0;

private:
    QuizObjects getFilteredBingoObjectList() const;
    AttributeQuizSchema* setupPageProperties();
    void setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& candidates, const GridSchema& gridLocations);

    std::string primaryProperty_, secondaryProperty_;  // the second may be empty
    std::string answerAudioId_;
};

}  // namespace WhApp::Quiz
