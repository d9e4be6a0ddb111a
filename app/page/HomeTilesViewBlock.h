// The home screen: the background with its moving things, the header with the buttons, the footer with the
// big play button, and the first cluster of tiles between them.
#pragma once

#include "controls/ui/ViewBlock.h"
#include "controls/ui/div.h"

namespace WhApp::Page {

class HomeTilesViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;

protected:
    virtual div* createPageFooter();
    virtual void navigateToUriCallback(std::string_view uri);

private:
    Node* createBackground();
    div* createPageHeader();
    div* createPageTitle();
    void addMoreAppsButton(div* footer);
    static void animateBgChromeObjects(const Node* background);
    static void animateQuizTimeButton(Node* button);
    static void animateMoreAppsButton(Node* button);
};

}  // namespace WhApp::Page
