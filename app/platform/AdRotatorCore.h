// Runs one ad slot: starts its first unit and moves on to the next when a unit fails. The pages hear of
// it through the global event `InterstitialAdStatusChanged`: 1 loaded, 0 completed, -1 cancelled or all
// units failed, with the slot's id.
#pragma once

#include "platform/AdsLoaderBase.h"

#include <string>
#include <vector>

namespace WhApp::Common {

class AdRotatorCore {
public:
    explicit AdRotatorCore(std::vector<AdsCoreSchema> units) : units_(std::move(units)) {}
    ~AdRotatorCore() { dispose(); }
    AdRotatorCore(const AdRotatorCore&) = delete;
    AdRotatorCore& operator=(const AdRotatorCore&) = delete;

    bool createAd();  // unless it runs
    bool show();
    bool hide();
    bool isLoaded() const { return loader_ && loader_->isLoaded(); }
    bool dispose();
    bool isFullScreen() const;
    bool isUp() const { return loader_ && loader_->isUp(); }

private:
    void onError(const std::string& adId);
    void retry();  // with the next unit

    std::vector<AdsCoreSchema> units_;
    std::size_t index_ = 0;  // of the unit that runs
    Ref<AdsLoaderBase> loader_;
};

}  // namespace WhApp::Common
