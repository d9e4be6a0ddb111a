// M is for mouse. Mice pop up from nine holes, and the child bops them with a toy hammer while the app counts along.
// Twenty clear a stage, and in each of the four the mice are quicker. A tap on an empty hole costs one of seven
// hammers.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

class WhackMouseActivityLayer : public LetterGameActivityLayer {
public:
    explicit WhackMouseActivityLayer(const Url& uri);

private:
    void loadView() override;
    void createMouseOptions();
    void showMouse(int index);
    Action hideMouse(Sprite* mouse) const;
    void hitMouse(Sprite* mouse);
    void showHammerAnimation(Point at);
    void loadNextStage();
    void stopPlaying() override;
    void replayActivity() override;
    void showCompleteEffect();

    int stageLevel_;
    std::vector<Sprite*> mice_;  // each is named by its state
};

}  // namespace WhApp::ActivityCommon
