// Hide and seek with letters: the child picks one of three rooms and taps the nine letters that hide in it. Each one
// that is found is shown large and spoken.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class AlphabetFindingActivityLayer : public ActivityLayer {
public:
    explicit AlphabetFindingActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadRoom(int room);
    void alphabetTouchListener(Node* place, const std::string& letter);
    void alphabetFound(const std::string& letter);
    void showReplayButton() override;

    int roomIndex = 1;
    int foundCount = 0;
};

}  // namespace WhApp::ActivityCommon
