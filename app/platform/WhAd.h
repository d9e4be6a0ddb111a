// An ad slot on a page. Making it starts the slot's ad, and the slot goes with the node.
#pragma once

#include "common/GlobalEventHub.h"

#include <string>
#include <vector>

namespace WhApp::Common {

class WhAd : public Node {
public:
    static WhAd* create(const std::string& adId);
    explicit WhAd(const std::string& adId) : adId_(adId) {}
    bool init() override;
    void leave() override;

    bool createAd();  // starts the slot; again after `dispose`
    bool show();
    bool hide();
    bool dispose();
    bool isLoaded() const;
    const std::string& getAdId() const { return adId_; }
    // A registration at the global event hub that ends with this node.
    void addGlobalEventHandle(GlobalEventHub::Handle handle) { eventHandles_.push_back(handle); }

private:
    std::string adId_;
    bool isRunning_ = false;
    std::vector<GlobalEventHub::Handle> eventHandles_;
};

}  // namespace WhApp::Common
