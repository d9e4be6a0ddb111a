/*
 * Registers one function for two action URIs and tells them apart when it is called: one shows the
 * sticker story, the other puts a parental gate before the page.
 */
#include "quiz/framework/QuizProtocolHandler.h"

#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "controls/dialogs/ParentalFlyout.h"
#include "quiz/framework/rewards/StoryPageLayer.h"

namespace WhApp::Common {

void QuizProtocolHandler::registerWithProtocolFactory() {
    ProtocolHandler* actions = ProtocolHandler::getInstance();
    actions->registerwithProtocolHandler(ProtocolHandler::ParentsControlV2, execute);
    actions->registerwithProtocolHandler(ProtocolHandler::Stickers, execute);
}

// Compares the whole URI, so one with anything appended answers false. True means the URI was
// taken up, not that the parent has passed the gate.
bool QuizProtocolHandler::execute(const std::string& uri) {
    if (uri == ProtocolHandler::Stickers) {
        StoryPageLayer::show();
    } else if (uri == ProtocolHandler::ParentsControlV2) {
        // Straight to the page: its URI would only open the next gate.
        const auto accept = [uri] { Navigator::navigateToUri(uri); };
        const auto reject = [] { logDetail("WhFnlog : Name QuizProtocolHandler::ParentsFlyoutInterceptReject"); };
        // The accept callback holds its own copy of the URI, as it may run after this method has
        // returned.
        make<ParentalFlyout>(accept, reject)->show();
    } else {
        return false;
    }
    return true;
}

}  // namespace WhApp::Common
