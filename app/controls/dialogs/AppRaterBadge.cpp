/*
 * Decides while it is being initialised whether to ask, and places each box of the prompt directly
 * among its own children.
 */
#include "controls/dialogs/AppRaterBadge.h"

#include "common/UserDataManager.h"
#include "controls/ui/div.h"

namespace WhApp::Controls {

AppRaterBadge* AppRaterBadge::create() {
    return make<AppRaterBadge>();
}

AppRaterBadge::AppRaterBadge() : RatingPrompt(true) {}

bool AppRaterBadge::init() {
    if (!RatingPrompt::init()) return false;
    if (isTimeToShowRateMessage()) ask();
    return true;
}

bool AppRaterBadge::isTimeToShowRateMessage() {
    return !UserDataManager::getInstance()->hasUserRatedTheApp() && !hasOptForRateNaver();
}

void AppRaterBadge::present(div* box, const std::string&) {
    // A new box replaces the one before. The size is taken over first, because the centre is
    // reckoned from it.
    removeChildren();
    setContentSize(box->contentSize());
    box->setPosition(contentSize().center());
    add(box);
}

}  // namespace WhApp::Controls
