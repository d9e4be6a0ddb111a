// Counts the first attempt at each question of a drill, and makes the panel that shows the result.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

class ScoreboardType1 : public Node {
public:
    static ScoreboardType1* create();

    void record(int index, bool correct) { attempts_.try_emplace(index, correct); }
    int getCorrectAttempts() const;
    int getIncorrectAttempts() const;
    Node* build() const;  // the caller places and adds it
    // Of counts that are kept elsewhere; with a colour, on a board.
    static Node* build(int correct, int incorrect, std::optional<Color3> boardColor = {});

private:
    std::map<int, bool> attempts_;
};

}  // namespace WhApp::ActivityCommon
