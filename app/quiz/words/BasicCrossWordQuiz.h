// A crossword of three pictured words: the first crosses the second with its first letter and the third with its
// last. Two boxes are empty, and the child drags the right ones of four letters into them.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class BasicCrossWordQuiz : public WordQuizLayer {
public:
    struct Layout;

    AttributeQuizSchema* getData() override;

private:
    void setupCrossWordGridElements(AttributeQuizSchema* quiz, const Layout& layout, const QuizObjects& words) const;
    void setupOptionGridElements(AttributeQuizSchema* quiz, const QuizObjects& options);
    std::string tileUri(const std::string& letter, const std::string& color) const;
};

}  // namespace WhApp::Quiz
