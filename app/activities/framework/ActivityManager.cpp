/*
 * Makes the activity that the URI names, adds it as a child and puts the ads around it. If the
 * activity can't be made, it logs that and navigates back.
 */
#include "activities/framework/ActivityManager.h"

#include "activities/framework/ActivityBaseLayer.h"
#include "activities/framework/ActivityFactory.h"
#include "common/Navigator.h"

namespace WhApp::ActivityCommon {

ActivityManager* ActivityManager::createWithUri(const std::string& uri) {
    return make<ActivityManager>(uri);
}

void ActivityManager::onFirstEnter() {
    loadActivityLayer();
    createAds();
    showAds();
}

void ActivityManager::loadActivityLayer() {
    std::string name = Url::getParam(uri_, "name");
    activityLayer_ = ActivityFactory::createQuizLayer(name, uri_);
    if (!activityLayer_) {
        log("the activity " + name + " couldn't be made; going back");
        Navigator::navigateBack();
        return;
    }
    // The layer has set its slots by now, and they must be copied before `onFirstEnter` goes on to
    // `createAds`, which reads them.
    bannerAdId = activityLayer_->getAdId();
    interstitialAdId = activityLayer_->getInterstitialAdId();
    add(activityLayer_);
}

}  // namespace WhApp::ActivityCommon
