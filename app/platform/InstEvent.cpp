#include "platform/InstEvent.h"

namespace WhApp::Common {

std::string InstEvent::GetStringFromInstType(EventType type) {
#define WHAPP_EVENT_CASE(number, name) \
    case number:                       \
        return #name;
    switch (int(type)) {
        WHAPP_EVENT_TYPES(WHAPP_EVENT_CASE)
        case 51:
            return "quizSkip";  // by the quiz itself, as 49 is by the child
        default:
            return "none";
    }
#undef WHAPP_EVENT_CASE
}

}  // namespace WhApp::Common
