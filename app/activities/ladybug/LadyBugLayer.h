// A page of one of the two ladybug series. Its URI names its scene file, and a game's scene file names the page that
// follows it.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view FirstSeries = "activities/ladybug/", SecondSeries = "activities/ladybug_v2/";

constexpr ActivitySettings ladybugSettings(std::string_view series, std::string_view name, std::string_view adId = {},
                                           std::string_view interstitialAdId = {}) {
    return {.name = name,
            .folder = series,
            .adId = adId,
            .interstitialAdId = interstitialAdId,
            .reports = Reports::None,
            .music = {"ladybug_background", 0.3f}};
}

// All games of the second series report under its hub's name.
inline constexpr ActivitySettings SecondSeriesGame =
    ladybugSettings(SecondSeries, "LadyBugActivityPageLayerV2", "WHAdId_LadyBugActivityV2_Top",
                    "WHAdId_LadyBugActivityV2_Interstitial");

class LadyBugLayer : public ActivityLayer {
public:
    void onActivityComplete() override;  // once; the next page follows a second later

protected:
    static constexpr std::string_view LastStarsKey = "LadyBugActivityV2Score";
    static constexpr std::string_view DigitColor = "256C03";
    static constexpr std::string_view LeafPointPicture = "leaf_point_assets/leaf_point.png";

    // `usualScene` serves when the URI names none, or names something that is no plain name.
    LadyBugLayer(const ActivitySettings& settings, const Url& uri, std::string_view usualScene = {});

    bool openScene();  // its background and narration. False: it is broken, and the child goes back
    void addScenery();
    void completeWithStars(std::string_view scoreKey, int stars);  // for the second series' score screen

    static GridSchema rowIn(Rect area, int columns);
    static void tintByChance(Sprite* whiteBug);
    static void addDigit(Node* board, const GridSchema& row, int column, std::string_view selector);
    void showDigit(std::string_view selector, int value);

    bool isFinished = false;
};

}  // namespace WhApp::ActivityCommon
