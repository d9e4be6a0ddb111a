// The child bakes a gingerbread man: taps four ingredients into the bowl, whisks them, turns the oven on, and taps
// four decorations onto him.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class GingerBreadActivityLayer : public ActivityLayer {
public:
    explicit GingerBreadActivityLayer(const Url& uri);

private:
    void loadView() override { loadFirstScene(); }
    void loadFirstScene();
    void loadSecondScene();
    void whiskTouchListener();
    void runWhiskAnimation();
    void loadThirdScene();
    void loadFourthScene();
    void loadFifthScene();

    bool openScreen(int screen, std::string_view narration, std::vector<std::string_view> shown,
                    const std::vector<std::string_view>& hidden);
    // Each answers one tap, is counted and turns grey.
    void offerIngredients(const std::vector<std::string_view>& ids, const std::function<void(std::size_t)>& used);

    std::size_t placedCount = 0;  // on this screen
};

}  // namespace WhApp::ActivityCommon
