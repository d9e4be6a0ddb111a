// An ad on a page. Making it starts its slot, which goes with the node: only a full-screen ad stays up until it is
// closed.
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

// Where a page keeps one of its ads. It may be empty.
class AdSlot {
public:
    void create(Node* page, std::string_view adId);  // in place of the one before
    void show() const;
    void dispose();
    explicit operator bool() const { return ad_; }
    WhAd* operator->() const { return ad_; }

private:
    Ref<WhAd> ad_;
};

}  // namespace WhApp::Common
