// Balls pop up out of six holes in random colours, and sink with a boing when the child taps them. After half
// a minute there is applause and a sky full of balloons to pop; then it begins anew.
#pragma once

#include "activities/framework/ActivityBaseLayer.h"

namespace WhApp::ActivityCommon {

class PoppingBallsActivityLayer : public ActivityBaseLayer {
public:
    static constexpr std::string_view asset_background = "activities/popping_balls/background_2280x1080.png";
    static constexpr std::string_view asset_clock = "activities/popping_balls/clock_center.png";
    static constexpr std::string_view asset_hole = "activities/popping_balls/hole.png";
    static constexpr std::string_view asset_ball_frame_format = "activities/popping_balls/ball_up/ball_u_{0}.png";
    static constexpr std::string_view schedulerCheckKey = "show_ball";

    static PoppingBallsActivityLayer* create(std::string_view operationType);
    PoppingBallsActivityLayer();
    void onEnter() override;

private:
    void loadView();
    void createHoleAndBallSprites(const std::vector<Point>& centers);

    void popABall();
    void ballTouched(Sprite* ball);
    void ballMoveDown(Sprite* ball);

    void completeActivity();
    void addBalloonsToScreen();
    void balloonTouched(Sprite* balloon);
    void resetBalloon(Sprite* balloon);
    void rise(Sprite* balloon, int seconds);
    void replayActivity();

    std::vector<Sprite*> balls_;
    bool isActivityComplete_ = false;
};

}  // namespace WhApp::ActivityCommon
