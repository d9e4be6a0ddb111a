// What the screens of the space game share: their base layer, some pictures, and a few small helpers.
#pragma once

#include "activities/space/SpaceActivityEvent.h"
#include "controls/interactive/TouchableSprite.h"
#include "kit/kit.h"
#include "platform/WhAd.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

struct SpaceActivityAssetStore {
    static constexpr std::string_view BackgroundSpaceWithStarsWithGradient =
                                          "SpaceActivity/backgrounds/background_screen_1.png",
                                      Sky = "SpaceActivity/backgrounds/background_sky_blank.png",
                                      Stars = "SpaceActivity/backgrounds/background_solar_stars.png",
                                      Earth = "SpaceActivity/planets/solar_planet_earth_big.png",
                                      Star = "SpaceActivity/obstacles/solar_star.png",
                                      HomeButton = "SpaceActivity/buttons/space_activity_home_button.png",
                                      PlanetsButton = "SpaceActivity/buttons/planet_selection_home_button.png";
};

class SpaceActivityBase : public ColorLayer {
public:
    void onFirstEnter() override { loadView(); }
    void leave() override { banner_.dispose(); }

    // --- also for the nodes on a screen
    static TouchableSprite* createTouchable(std::string_view image, Point at, std::function<void()> tapped,
                                            SpriteTouchEffect effect = SpriteTouchEffect::Normal);
    static Point inLeftCorner(std::string_view image);
    static Point inRightCorner(std::string_view image);
    // The list that the parser makes of a file. An empty one is logged.
    template <class Parser>
    static RecordOf<Parser> loadList(const std::string& file, Parser parse) {
        const auto list = DataController::getInstance()->Request({.localPath = file}, parse);
        if (list && !list->empty()) return *list;
        log("Missing content: nothing can be read from " + file);
        return {};
    }

protected:
    virtual void loadView() = 0;  // once, when the screen comes on stage
    void showAds(const std::string& bannerAdId);
    div* createActivityHomeNavButton(Point at, std::string message = {});  // back to the introduction

private:
    AdSlot banner_;
};

}  // namespace WhApp::ActivityCommon
