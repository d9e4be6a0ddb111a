#include "platform/AdsLoaderBase.h"

#include "common/AppManager.h"
#include "platform/WhAd.h"

namespace WhApp::Common {

void AdsLoaderBase::report(JniAdCallbacks::Handler JniAdCallbacks::*handler) {
    const Ref<AdsLoaderBase> alive = this;  // its owner may drop a loader that failed
    const JniAdCallbacks::Handler heard = callbacks_.*handler;
    if (heard) heard(unit_.adId);
}

void AdsLoaderBase::onLoaded() {
    loaded_ = true;
    report(&JniAdCallbacks::onLoaded);
}

void AdsLoaderBase::onComplete() {
    const Ref<AdsLoaderBase> alive = this;
    if (unit_.adId == "WHAdId_Interstitial_ExitApp")
        AppManager::get()->exitInterstitialAd = nullptr;
    else
        report(&JniAdCallbacks::onComplete);
}

void AdsLoaderBase::onCancel() {
    report(&JniAdCallbacks::onCancelled);
}
void AdsLoaderBase::onError() {
    report(&JniAdCallbacks::onError);
}

}  // namespace WhApp::Common
