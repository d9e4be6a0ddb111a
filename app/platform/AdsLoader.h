// Drives an ad unit through the Java side's ad helpers.
#pragma once

#include "platform/AdsLoaderBase.h"

namespace WhApp::Common {

class AdsLoader : public AdsLoaderBase {
public:
    using AdsLoaderBase::AdsLoaderBase;
    // For the page registry, under "create::adsloader": from an `AdsCoreSchema*` a new `AdsLoaderBase*`,
    // whose one reference is the caller's.
    static void* injectCreateDependency(void* unit);

protected:
    bool createImpl() override;
    bool showImpl() override;
    bool hideImpl() override;
    bool disposeImpl() override;
};

}  // namespace WhApp::Common
