// A page of the alphabet colouring book: a letter with its picture, a box of crayons that scrolls, and buttons to
// turn back, turn on and begin again. What is coloured is kept for the book's list of letters; a page opens blank.
#pragma once

#include "quiz/colouring/ColorTheObjectsQuiz.h"

namespace WhApp::Quiz {

class ColorTheObjectsAlphabetsQuiz : public ColorTheObjectsQuiz {
public:
    AttributeQuizSchema* getData() override;

private:
    int getCurrentObjectIndex() const override;
    Node* populateCanvasElements() override;
    void populatePalette(Node* box);
    void addPageButtons();
    void keepColouring() const;

    void colorButtonClicked(Node* swatch, const std::string& color);
    void onPrevButtonClicked();
    void onNextButtonClicked();
    void onResetButtonClicked();
    void turnTo(int index);
    void leavePage();
    void animateResultAndCallComplete() override;
};

}  // namespace WhApp::Quiz
