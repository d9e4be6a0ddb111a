// Soothing sounds without end, each with its own scenery. Two buttons go round the list, a third pauses.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::Controls {
class ToggleButton;
}

namespace WhApp::ActivityCommon {

struct BabyAmbientMusicEffect {
    std::string type, background, bgMusic;
};

class BabyAmbientMusicActivityLayer : public ActivityLayer {
public:
    explicit BabyAmbientMusicActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadChromeElements();
    void playBackgroundMusic();
    void loadBgAnimation(const std::string& type);

    void goRound(int steps, const std::string& event);
    void playToggleButtonClicked();
    void report(Moment moment) override;

    std::vector<std::string> effectTypes;  // in playing order
    std::map<std::string, BabyAmbientMusicEffect> effects;
    int currentEffectIndex = 0;
    ToggleButton* toggle = nullptr;  // pressed while the music plays
};

}  // namespace WhApp::ActivityCommon
