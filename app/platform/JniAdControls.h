// Shows ads through the Java side's ad helpers: one static Java class for each network and kind of ad.
#pragma once

#include "common/Singleton.h"
#include "platform/AdsCoreSchema.h"

#include <jni.h>

#include <map>
#include <string>

namespace WhApp {

struct AdKind;

class JniAdControls : public Singleton<JniAdControls> {
public:
    // A helper holds one ad. A new page makes its ad before the earlier page has gone: then the helper is
    // the new ad's, and the earlier page can neither hide nor dispose it.
    void createAd(const AdsCoreSchema& unit);
    void showAds(const AdsCoreSchema& unit) { tell(unit, "LoadAd"); }
    void hideAds(const AdsCoreSchema& unit) { tell(unit, "Hide"); }
    void disposeAd(const AdsCoreSchema& unit);
    bool isLoaded(const AdsCoreSchema& unit) const;  // most helpers can't tell; their ad counts as loaded
    // A helper has started and can be called. `type` is a global reference, kept from now on.
    void setHelper(std::string_view name, jclass type) { helpers_.insert_or_assign(std::string(name), type); }

private:
    friend Singleton;
    JniAdControls() = default;
    jclass helper(const AdKind& kind) const;
    const AdKind* kindHolding(const AdsCoreSchema& unit) const;  // null unless a helper holds this unit's ad
    void tell(const AdsCoreSchema& unit, std::string_view what) const;

    static inline std::map<std::string, jclass, std::less<>> helpers_;  // of the Java side, which outlives the app
    std::map<const AdKind*, std::string> shown_;                        // the slot whose ad the helper holds
};

}  // namespace WhApp
