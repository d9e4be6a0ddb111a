// Whose turn it is in a quiz: sets, the things in them, counted plays.
#pragma once

#include "kit/Turns.h"
#include "quiz/framework/QuizDataSchema.h"

namespace WhApp::Quiz {

class QuizBaseLayer;

// Counts this play under the key, round and round through `total`, and answers its number, from 0. Analytics
// hears "NAME_7" for each play, and "NAME_restart" before the last of a round.
int countPlay(const QuizBaseLayer& quiz, std::string_view key, const std::string& name, std::size_t total);

// Each play gets the next set, and of that set the next item; both are remembered over restarts. One for each
// quiz, for as long as the process runs:
//
//     SetRotation rotation("STRQ");
//     openQuizSet({.chooseSet = [](std::size_t count) { return rotation.getLocalSetIndex(count); }});
//     auto& item = quizSet->objects[rotation.getLocalListIndex(quizSetIndex, quizSet->objects.size())];
class SetRotation {
public:
    explicit SetRotation(std::string_view keyPrefix) : keyPrefix_(keyPrefix) {}

    int getLocalSetIndex(std::size_t setCount);
    std::size_t getLocalListIndex(std::size_t set, std::size_t itemCount);  // no items end the opening
    void updateIdxListOnQuit();  // the child has left: the item that was handed out last comes again
    static std::size_t getTotalElementsFromAllSets(const std::vector<QuizSetDataSchema>& sets);

private:
    std::string keyPrefix_;
    std::map<std::size_t, int> nextItems_;  // by set
    std::size_t currentSet_ = 0;
    std::optional<int> currentItem_;
};

}  // namespace WhApp::Quiz
