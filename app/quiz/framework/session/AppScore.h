// What the child has achieved so far, as it is stored.
#pragma once

#include "common/WhApp.h"

#include <map>
#include <string>
#include <vector>

namespace WhApp::Quiz {

struct QuizStats {
    std::string id;  // only in the copies for the parents' page; the app score keeps it as the map's key
    int totalScore = 0;
    int maxScore = 0;
    int totalAttempts = 0;
    int correctAttempts = 0;
    int wrongAttempts = 0;
    int totalTimeSpent = 0;  // seconds
    int stars = 0;
    int maxStars = 0;
    int nQuizPlayed = 0;
    int nQuizCancelled = 0;
};

struct ProgressGraphSchema {
    int dateStamp = 0;  // the local date as year * 10000 + month * 100 + day
    int accuracyPercentage = 0;
    int nQuizPlayed = 0;
    int nQuizWithoutAttempts = 0;  // of those; they have no share in the accuracy
};

struct AppScore {
    int totalScore = 0;
    int maxScore = 0;
    int stars = 0;
    int maxStars = 0;
    int nQuizPlayed = 0;
    int nQuizCancelled = 0;
    int level = 0;
    std::vector<std::string> stickers;  // ids, in the order earned
    std::map<std::string, QuizStats> quizList;
    std::vector<ProgressGraphSchema> progressGraphData;  // days, oldest first
};

}  // namespace WhApp::Quiz
