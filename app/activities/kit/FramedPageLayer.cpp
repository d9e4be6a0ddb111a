/*
 * Builds a page from a background and a box over it that is split into header and footer, and
 * reports the start and the exit under the page's context. A managed page skips both the screen
 * count and the menu in enterPage, but its reports are sent all the same.
 */
#include "activities/kit/FramedPageLayer.h"

#include "common/Navigator.h"

namespace WhApp::ActivityCommon {

FramedPageLayer::FramedPageLayer(const FramedPageSettings& page, const Url& uri)
    : ActivityLayer({.name = page.name, .folder = page.folder, .startEvent = page.startEvent, .color = Color3::Black},
                    uri),
      page_(page) {}

void FramedPageLayer::enterPage() {
    if (page_.isManaged) return;
    Utilities::countScreen(this);
    add(Utilities::createActivityNavigationMenu([this] { navigateCallback(); }, {}), Topmost);
}

void FramedPageLayer::navigateCallback() {
    Navigator::navigateBack();
}

void FramedPageLayer::leave() {
    reportInContext(EventType::ActivityQuit, "_exit");
    ActivityLayer::leave();
}

void FramedPageLayer::loadBg(std::string_view background) {
    loadBackground(background);
    bgDiv = div::create(visibleSize);
    bgDiv->setPosition(visibleSize.center());
    contentNode->add(bgDiv, 2);
    bgDiv->addChildToTop(headerDiv = div::create({visibleSize.width, HeaderHeight}));
    // Takes what the header leaves, so the two fill bgDiv exactly: on a screen 400 high, 50 and
    // 350.
    bgDiv->addChildToBottom(footerDiv = div::create({visibleSize.width, visibleSize.height - HeaderHeight}));
}

void FramedPageLayer::report(Moment moment) {
    // Other moments are dropped here; the exit is reported by leave.
    if (moment == Moment::Start) reportInContext(EventType::ActivityStart, "_start");
}

void FramedPageLayer::reportInContext(EventType event, std::string_view ending) const {
    // A copy, because tolower changes the string in place.
    std::string name = activityName;
    Utilities::tolower(name);
    reportEvent(event, {{"pageName", name}, {"context", std::string(page_.context) + std::string(ending)}});
}

}  // namespace WhApp::ActivityCommon
