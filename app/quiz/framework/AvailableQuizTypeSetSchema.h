// The descriptor of one play: which quiz, which of its sets, in which order they come.
#pragma once

#include "common/WhApp.h"

#include <cstdint>
#include <string>
#include <vector>

namespace WhApp::Schema {

struct AvailableQuizTypeSetSchema {
    std::string quizId;
    std::string extraId;
    std::string setId;       // plays the set of this id, when there is one
    std::string complexity;  // "low", "medium" or "high"
    std::string extraText;
    bool networkConstraint = false;
    bool setAvailabilityConstraint = false;
    std::uint64_t setCount = 0;       // written with `setPermutation`
    int setIndex = 0;                 // goes up by one each time the quiz is played
    std::vector<int> setPermutation;  // the order in which the sets come
    std::string uri;
};

struct AvailableQuizTypeDataSchema {
    std::vector<AvailableQuizTypeSetSchema> quizzes;

    AvailableQuizTypeDataSchema() = default;
    // A copy starts each quiz anew: it takes what names the quiz, its complexity and its order of sets.
    AvailableQuizTypeDataSchema(const AvailableQuizTypeDataSchema& other);
    AvailableQuizTypeDataSchema& operator=(const AvailableQuizTypeDataSchema& other);
};

}  // namespace WhApp::Schema
