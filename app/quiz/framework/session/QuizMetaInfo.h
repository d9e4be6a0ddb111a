// A quiz as the catalogue lists it, and the praise that follows a finished one.
#pragma once

#include "common/WhApp.h"

#include <string>
#include <vector>

namespace WhApp::Quiz {

struct QuizMetaInfo {
    std::string id;  // the quiz name
    std::string name;
    std::string titleId;
    std::string complexity;  // "low", "medium" or "high"; none for an endless quiz, which earns no stars
    bool networkConstraint = false;
    bool setAvailabilityConstraint = false;
    bool skipPlay = false;
    int minage = 0;
    int maxage = 0;
    int nSkipped = 0;
    int nCompleted = 0;
    int setIndex = 0;                 // place of the next play in the set order
    std::vector<std::string> sets;    // sets of the description file that the app plays, in this order
    std::vector<int> setPermutation;  // the shuffled set order; empty until the first play
    std::string uri;                  // of the quiz's page, written when a play list is built
};

struct KudosInfo {
    std::string caption;  // in the child's language
    std::string audioId;  // the applause that says it
};

}  // namespace WhApp::Quiz
