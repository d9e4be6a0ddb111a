// How one play of a quiz went.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

struct QuizStatsSchema {
    int score = 0;
    int stars = 0;  // 1 to 3
    int totalAttempts = 0;
    int correctAttempts = 0;
    int wrongAttempts = 0;
    int timeTakenSeconds = 0;  // rounded up
};

}  // namespace WhApp::Common
