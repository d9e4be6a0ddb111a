// Lines lead from three parts of the body to the things that go with them. The child drags each thing along its line.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class BodyPartsQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void addPair(AttributeQuizSchema* quiz, std::size_t leftRow);
    void addJoiningLines();

    GridSchema leftGrid, rightGrid;
};

}  // namespace WhApp::Quiz
