// O is for octopus. Its four arms have four colours, and the child taps the one that is like its hat. Seven wrong
// arms end the game. Meanwhile fish swim by, and bubbles rise that can be popped.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

class OctopusActivityLayer : public LetterGameActivityLayer {
public:
    explicit OctopusActivityLayer(const Url& uri);

private:
    struct Part {
        Sprite* node;
        Ref<Image> pixels;
    };

    void loadView() override;
    void addChromeElements();
    void addSeaCreatures();
    void createOctopus();
    Part addPart(const std::string& picture, Point at, int z, std::string_view selector);
    void reloadNextColor();
    void createBubbles();

    void tap(const Touch& touch);
    void armTouched(const Sprite* arm);
    void showReplayButton() override;

    Node* octopus_ = nullptr;
    Sprite* hat_ = nullptr;
    std::vector<Part> arms_, covers_;  // the body and the hat hide what goes on behind them
    std::vector<Sprite*> bubbles_;  // whole, and still rising
    Color3 currentColor_;
};

}  // namespace WhApp::ActivityCommon
