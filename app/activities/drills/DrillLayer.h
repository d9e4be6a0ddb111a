// What the drills share: a colour theme, a progress bar, a scoreboard that is followed by a new run, and reports that
// carry a context.
#pragma once

#include "activities/framework/ColorThemeManager.h"
#include "activities/framework/ProgressBar.h"
#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class DrillLayer : public ActivityLayer {
protected:
    static constexpr std::string_view SolutionPicture = "activities/math_practice/solution_background.png";
    static constexpr std::string_view ProgressPicture = "common/progressbar/progressbar_1/{0}.png";
    static constexpr Color3 neutralColor{0x9E, 0x8A, 0x8B};  // of what can be chosen
    static constexpr float FontSize = 35, FlipSeconds = 0.2f;

    // The variant, if there is one, is named in the reports.
    DrillLayer(const ActivitySettings& settings, const Url& uri, std::string_view variant = {});

    void loadBackGround();
    void addProgressBar(unsigned count, std::string_view itemImage, std::string_view backgroundImage = {});
    static std::vector<Point> placesInRow(float heightShare, float width, int count);  // centred on the screen
    Color3 getRandomFactorItemBgColor() const;
    void finishRun(Node* scoreboard);

    ProgressBar* progressBar = nullptr;

private:
    void onActivityExitHandle() override;
    void report(Moment moment) override;
    void reportInContext(EventType event, std::string_view stageWord) const;

    const ColorSet colorSet;
    std::string context_;
};

}  // namespace WhApp::ActivityCommon
