// The two action URIs that belong to the quizzes: the sticker story, and the parents' page behind its gate.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class QuizProtocolHandler {
public:
    static void registerWithProtocolFactory();
    static bool execute(const std::string& uri);
};

}  // namespace WhApp::Common
