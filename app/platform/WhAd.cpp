/*
 * Ties an ad slot of `AdsManager` to a node. `init` starts the slot and registers the node as the
 * loaded ad's handle, `show` and `hide` pass the id on and log an event, and `leave` undoes it all
 * through `dispose`. `AdSlot` holds at most one such node for a page.
 */
#include "platform/WhAd.h"

#include "common/AppManager.h"
#include "platform/AdsManager.h"
#include "platform/Instrumentation.h"

namespace WhApp::Common {

WhAd* WhAd::create(const std::string& adId) {
    return make<WhAd>(adId);
}

bool WhAd::init() {
    return Node::init() && createAd();
}

bool WhAd::createAd() {
    logDetail("WhLog::WhAd::createAd");
    // A running slot isn't started twice. If the start fails the flag stays false, and the next
    // call tries again.
    if (!isRunning_) isRunning_ = AdsManager::getInstance()->createAd(adId_);
    AdsManager::getInstance()->setLoadedAdHandle(this);
    return true;
}

void WhAd::leave() {
    dispose();
    Node::leave();
}

bool WhAd::show() {
    logDetail("WhLog::WhAd::show");
    AdsManager::getInstance()->showAd(adId_);
    AppManager::get()->getInstMgr()->logEventWithName(EventType::showAd, adId_);
    return true;
}

bool WhAd::hide() {
    logDetail("WhLog::WhAd::hide");
    AdsManager::getInstance()->hideAd(adId_);
    AppManager::get()->getInstMgr()->logEventWithName(EventType::hideAd, adId_);
    return true;
}

bool WhAd::dispose() {
    logDetail("WhLog::WhAd::dispose");
    // The list is emptied before the loop and the flag below is cleared the same way, so the
    // second `dispose` that `leave` brings finds nothing left to undo.
    for (const GlobalEventHub::Handle handle : std::exchange(eventHandles_, {}))
        GlobalEventHub::getInstance()->deregisterEvent(handle);
    AdsManager::getInstance()->unsetLoadedAdHandle(this);
    if (std::exchange(isRunning_, false)) AdsManager::getInstance()->disposeAd(adId_);
    return true;
}

bool WhAd::isLoaded() const {
    return AdsManager::getInstance()->isLoaded(adId_);
}

void AdSlot::create(Node* page, std::string_view adId) {
    if (ad_) ad_->remove();
    ad_ = WhAd::create(std::string(adId));
    page->add(ad_, Node::Topmost);
}

void AdSlot::show() const {
    if (ad_) ad_->show();
}

void AdSlot::dispose() {
    if (!ad_) return;
    ad_->hide();
    // The slot is already empty while the node is being removed.
    std::exchange(ad_, nullptr)->remove();
}

}  // namespace WhApp::Common
