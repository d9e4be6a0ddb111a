// A chart to look at: lines lead from three parts of the body to the things that go with them, and a child stands
// beside it. There is nothing to solve, so it stays until it is left by a button.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class BodyPartsQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;

private:
    void addOptionRectangles(const GridSchema& column, std::size_t firstPicture);
    void addJoiningLines(const GridSchema& leftGrid, const GridSchema& rightGrid);
};

}  // namespace WhApp::Quiz
