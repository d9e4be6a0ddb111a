// Two or four cookies lie on napkins, and one character wants only those of its own shape and colour, which glows
// on its tray. The others stay where they are.
#pragma once

#include "quiz/sorting/CookieQuiz.h"

namespace WhApp::Quiz {

class SortTheObjectsV2Quiz : public CookieQuiz {
public:
    AttributeQuizSchema* getData() override;
};

}  // namespace WhApp::Quiz
