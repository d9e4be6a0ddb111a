// Two to twelve cookies lie between two characters, and the child drags each onto the tray of the one that it looks
// like. In the end both eat up.
#pragma once

#include "quiz/sorting/CookieQuiz.h"

namespace WhApp::Quiz {

class SortTheObjectsQuiz : public CookieQuiz {
public:
    AttributeQuizSchema* getData() override;

private:
    void finalAnimation() override;
};

}  // namespace WhApp::Quiz
