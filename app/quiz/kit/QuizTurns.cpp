/*
 * Keeps turns in the store, so that plays, sets and items go on after a restart. A rotation also
 * remembers in memory which item of each set comes next, and that memory goes before the store
 * once a set has been used.
 */
#include "quiz/kit/QuizTurns.h"

#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Quiz {

int countPlay(const QuizBaseLayer& quiz, std::string_view key, const std::string& name, std::size_t total) {
    // Without a total the round is so long that it practically never ends. With a total of 3, play
    // 2 makes `next` 0, which logs the restart.
    const std::size_t round = total > 0 ? total : INT_MAX;
    const int number = storedIndex(key, round);
    const int next = indexOrFirst(number + 1, round);
    if (next == 0) quiz.logQuizEvent(EventType::quizStart, {name + "_restart", EventType::quizComplete});
    storeIndex(key, next);
    quiz.logQuizEvent(EventType::quizStart, {name + "_" + std::to_string(number), EventType::quizStart});
    return number;
}

int SetRotation::getLocalSetIndex(std::size_t setCount) {
    const std::string key = keyPrefix_ + "_setIndex";
    const int set = storedIndex(key, setCount);
    storeIndex(key, set + 1);
    return set;
}

// The store keeps the item that is shown, so after a restart that one comes again.
std::size_t SetRotation::getLocalListIndex(std::size_t set, std::size_t itemCount) {
    requireContent(itemCount > 0, "a set is empty");
    const std::string key = keyPrefix_ + "_set_" + std::to_string(set) + "_index";
    // The store is asked only for a set's first item in this process; later ones come from
    // `nextItems_`.
    const int item = nextItems_.contains(set) ? indexOrFirst(nextItems_[set], itemCount) : storedIndex(key, itemCount);
    nextItems_[set] = item + 1;
    currentSet_ = set;
    currentItem_ = item;
    storeIndex(key, item);
    return std::size_t(item);
}

void SetRotation::updateIdxListOnQuit() {
    // Takes back the step to `item + 1`. Before any item was handed out there is nothing to take
    // back.
    if (currentItem_) nextItems_[currentSet_] = *currentItem_;
}

std::size_t SetRotation::getTotalElementsFromAllSets(const std::vector<QuizSetDataSchema>& sets) {
    std::size_t total = 0;
    for (const QuizSetDataSchema& set : sets) total += set.objects.size();
    return total;
}

}  // namespace WhApp::Quiz
