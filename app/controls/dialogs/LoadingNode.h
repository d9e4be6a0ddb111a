// Shows a picture in its middle until what it stands for has been loaded.
#pragma once

#include "controls/ui/div.h"

#include <string>
#include <string_view>

namespace WhApp::Controls {

class LoadingNode : public div {
public:
    static constexpr std::string_view DoneSelector = "assetPackLoadingDone";

    static LoadingNode* create(std::string_view imagePath);
    explicit LoadingNode(std::string_view imagePath) : imagePath_(imagePath) {}
    void onFirstEnter() override;
    void hide();  // behind its neighbours, with the selector above

private:
    std::string imagePath_;
};

}  // namespace WhApp::Controls
