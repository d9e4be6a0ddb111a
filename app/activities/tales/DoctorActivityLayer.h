// A visit to the doctor. From a menu the child picks four examinations, in any order: the pulse, the heart, the
// weight, and a sore spot that needs a plaster.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

class DoctorActivityLayer : public ActivityLayer {
public:
    explicit DoctorActivityLayer(const Url& uri);

private:
    void loadView() override { loadSecondScene(); }
    void loadSecondScene();  // the menu

    // --- the examinations
    void loadThirdScene();
    void loadFourthScene();
    void loadFifthScene();
    void loadSixthScene();
    bool openExamination(int screen, std::vector<std::string_view> shown, const std::vector<std::string_view>& hidden);
    // A tap puts the instrument to use, and its display counts up.
    void measureOnTap(std::string_view instrument, std::string_view inUse, std::string_view display,
                      std::string_view frames, float secondsToRead);
    void stethoscopeMovingListener(Node* stethoscope);
    void fixingToolTouchListener();
    void loadNextScene();

    // --- the end
    void loadSeventhScene();
    void showReplayButton() override;

    std::set<std::string> visitedIcons;
};

}  // namespace WhApp::ActivityCommon
