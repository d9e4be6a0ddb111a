/*
 * Holds the code behind the graph values: marking an object for creation, filling one from a
 * value, checking ids, and putting an action into dialog parameters.
 */
#include "social/GraphObject.h"

namespace WhApp::Social {

GraphObject* GraphObject::createForPost() {
    return of(ValueMap{{"fbsdk:create_object", 1}});
}

bool GraphObject::init(const Value& value) {
    getValue() = Value(value);  // which may be a part of the present one
    return true;
}

// Refuses an empty id and, for example, "../x", because dots and slashes aren't in the list.
bool GraphUser::isPlainId(std::string_view id) {
    constexpr std::string_view Plain = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-";
    return !id.empty() && id.find_first_not_of(Plain) == id.npos;
}

void OpenGraphActionShareDialogParams::setAction(const OpenGraphAction* action) {
    if (action)
        set("action", action->getValue());
    else
        clear("action");
}

}  // namespace WhApp::Social
