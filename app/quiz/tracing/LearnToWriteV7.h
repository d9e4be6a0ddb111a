// Tracing capital, small and cursive letters on an art board, with seven coloured pencils.
#pragma once

#include "quiz/tracing/TracingBoardQuiz.h"

namespace WhApp::Quiz {

class LearnToWriteV7 : public TracingBoardQuiz {
public:
    LearnToWriteV7();
    void loadView(AttributeQuizSchema* quiz) override;

private:
    static const TracingSettings settings;
    void addButtons();
};

}  // namespace WhApp::Quiz
