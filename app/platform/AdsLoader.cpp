/*
 * Passes each step for its unit on to UIInterop and feeds the ad's reports into the base class,
 * which keeps the state and calls the owner's handlers. The id in a report is dropped, as the base
 * class uses the unit's own.
 */
#include "platform/AdsLoader.h"

#include "platform/UIInterop.h"

namespace WhApp::Common {

void* AdsLoader::injectCreateDependency(void* unit) {
    // Cast to the base before it becomes a `void*`, because the receiver casts it back to exactly
    // that type.
    return static_cast<AdsLoaderBase*>(new AdsLoader(*static_cast<const AdsCoreSchema*>(unit)));
}

bool AdsLoader::createImpl() {
    logDetail("WhLog::AdsLoader::createImpl");
    return UIInterop::getInstance()->createJniAd(unit_, {.onLoaded = [this](const std::string&) { onLoaded(); },
                                                         .onComplete = [this](const std::string&) { onComplete(); },
                                                         .onCancelled = [this](const std::string&) { onCancel(); },
                                                         .onError = [this](const std::string&) { onError(); }});
}

bool AdsLoader::showImpl() {
    logDetail("WhLog::AdsLoader::showImpl");
    return UIInterop::getInstance()->showJniAd(unit_);
}

bool AdsLoader::hideImpl() {
    logDetail("WhLog::AdsLoader::hideImpl");
    return UIInterop::getInstance()->hideJniAd(unit_);
}

bool AdsLoader::disposeImpl() {
    logDetail("WhLog::AdsLoader::disposeImpl");
    return UIInterop::getInstance()->disposeJniAd(unit_);
}

}  // namespace WhApp::Common
