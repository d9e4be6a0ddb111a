// Every quiz has a number, its type, and a name. The name is its identity everywhere else: in the
// catalogue, in page URIs, in the name of its description file and in analytics.
#pragma once

#include "common/WhApp.h"

#include <string>

namespace WhApp::Common {

using QuizType = int;

class QuizName {
public:
    static constexpr QuizType First = 100;
    static constexpr QuizType Last = 256;

    static std::string getQuizNameFromQuizType(QuizType type);  // "none" for a number without a quiz
};

}  // namespace WhApp::Common
