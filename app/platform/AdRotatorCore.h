// Runs one ad slot: starts its first unit and moves on to the next when a unit fails. The pages hear of
// it through the global event `InterstitialAdStatusChanged`: 1 loaded, 0 completed, -1 cancelled or all
// units failed, with the slot's id.
#pragma once

#include "platform/AdsCoreSchema.h"

#include <string>
#include <vector>

namespace WhApp::Common {

class AdsLoaderBase;

class AdRotatorCore : public Node {
public:
    static AdRotatorCore* create(std::vector<AdsCoreSchema> units);
    explicit AdRotatorCore(std::vector<AdsCoreSchema> units) : units_(std::move(units)) {}
    void leave() override;

    bool createAd();
    bool show();
    bool hide();
    bool isLoaded() const;
    bool dispose();
    void retry();  // with the next unit

    void onLoaded(const std::string& adId);
    void onComplete(const std::string& adId);
    void onCancelled(const std::string& adId);
    void onError(const std::string& adId);

private:
    std::vector<AdsCoreSchema> units_;
    std::size_t index_ = 0;  // of the unit that runs
    AdsLoaderBase* loader_ = nullptr;  // a child of this node
};

}  // namespace WhApp::Common
