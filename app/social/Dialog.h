// The share dialog of the social network's own app, where the device has that: ask `canPresent`, then `present`.
#pragma once

#include "social/platform/DialogPlatform.h"

namespace WhApp::Social {

class Dialog : public DialogPlatform {
public:
    static void presentShareLink(const std::string& link, const std::string& name, const std::string& caption,
                                 const std::string& description, const std::string& picture, Callback callback) {
        const ValueMap params = {
            {"link", link}, {"name", name}, {"caption", caption}, {"description", description}, {"picture", picture}};
        present(GraphObject::of<ShareDialogParams>(params), std::move(callback));
    }
};

}  // namespace WhApp::Social
