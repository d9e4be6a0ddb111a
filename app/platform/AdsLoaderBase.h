// Drives one ad unit. A platform's loader overrides the four steps; this one does nothing.
#pragma once

#include "platform/AdsCoreSchema.h"
#include "platform/JniAdCallbacks.h"

namespace WhApp::Common {

class AdsLoaderBase : public Object {
public:
    explicit AdsLoaderBase(const AdsCoreSchema& unit) : unit_(unit) {}

    bool createAd() { return createImpl(); }
    bool show() {
        isUp_ = true;
        return showImpl();
    }
    bool hide() {
        isUp_ = false;
        return hideImpl();
    }
    bool dispose() { return disposeImpl(); }
    virtual bool isLoaded() const { return loaded_; }
    bool isUp() const { return isUp_; }  // shown, and neither hidden nor over
    void setAdEventCallbacks(JniAdCallbacks callbacks) { callbacks_ = std::move(callbacks); }

    // The network's reports.
    void onLoaded();
    void onComplete();
    void onCancel();
    void onError();

protected:
    virtual bool createImpl() { return true; }
    virtual bool showImpl() { return true; }
    virtual bool hideImpl() { return true; }
    virtual bool disposeImpl() { return true; }

    const AdsCoreSchema unit_;

private:
    void report(JniAdCallbacks::Handler JniAdCallbacks::*handler);
    void end(JniAdCallbacks::Handler JniAdCallbacks::*handler);

    JniAdCallbacks callbacks_;
    bool loaded_ = false;  // also after the ad was shown
    bool isUp_ = false;
};

}  // namespace WhApp::Common
