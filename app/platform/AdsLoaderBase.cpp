/*
 * Turns the network's reports into state and then into calls of the owner's handlers. An ad that
 * ends is marked as down and reported to AdsManager before the owner hears of it.
 */
#include "platform/AdsLoaderBase.h"

#include "common/AppManager.h"
#include "platform/AdsManager.h"
#include "platform/WhAd.h"

namespace WhApp::Common {

void AdsLoaderBase::report(JniAdCallbacks::Handler JniAdCallbacks::*handler) {
    const Ref<AdsLoaderBase> alive = this;  // its owner may drop a loader that failed
    // A copy, because the handler may clear callbacks_ while it runs, as a rotator's retry does.
    const JniAdCallbacks::Handler heard = callbacks_.*handler;
    if (heard) heard(unit_.adId);
}

void AdsLoaderBase::end(JniAdCallbacks::Handler JniAdCallbacks::*handler) {
    const Ref<AdsLoaderBase> alive = this;
    isUp_ = false;
    AdsManager::getInstance()->adEnded();
    report(handler);
}

void AdsLoaderBase::onLoaded() {
    loaded_ = true;
    report(&JniAdCallbacks::onLoaded);
}

void AdsLoaderBase::onComplete() {
    // The exit ad skips AdsManager and the handlers.
    if (unit_.adId != "WHAdId_Interstitial_ExitApp") return end(&JniAdCallbacks::onComplete);
    isUp_ = false;
    AppManager::get()->exitInterstitialAd = nullptr;
}

void AdsLoaderBase::onCancel() {
    end(&JniAdCallbacks::onCancelled);
}
void AdsLoaderBase::onError() {
    end(&JniAdCallbacks::onError);
}

}  // namespace WhApp::Common
