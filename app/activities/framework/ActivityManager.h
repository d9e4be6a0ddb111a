// Runs one activity, with its ads around it.
#pragma once

#include "activities/framework/ActivityAds.h"

namespace WhApp::ActivityCommon {

class ActivityBaseLayer;

class ActivityManager : public ActivityAds {
public:
    static ActivityManager* createWithUri(const std::string& uri);
    explicit ActivityManager(std::string uri) : uri_(std::move(uri)) {}

    void onFirstEnter() override;
    void loadActivityLayer();

private:
    std::string uri_;
    ActivityBaseLayer* activityLayer_ = nullptr;
};

}  // namespace WhApp::ActivityCommon
