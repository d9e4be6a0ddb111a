// The child makes up Jojo the clown, by dragging six things onto his face. Then comes his show, with another trick
// for each tap.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class JokerActivityLayer : public ActivityLayer {
public:
    explicit JokerActivityLayer(const Url& uri);

private:
    void loadView() override { loadFirstScene(); }
    void loadFirstScene();

    // --- the make-up
    void loadSecondScene();
    void loadFaceMakeup();
    void displayNextMakeup();
    void displayMakeupOnFace();
    void loadThirdScene();

    // --- the show
    void loadFourthScene();
    void characterAnimation(Sprite* joker);
    void loadFifthScene();
    void showReplayButton() override;

    std::size_t currentMakeup = 0;   // the one in the kit
    std::size_t jokerShowIndex = 0;  // the trick of the next tap
};

}  // namespace WhApp::ActivityCommon
