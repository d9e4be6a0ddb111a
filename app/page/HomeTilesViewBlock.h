// The home screen: the background with its moving things, the header with the buttons, the footer with the
// big play button, and the first cluster of tiles between them.
#pragma once

#include "controls/ui/ViewBlock.h"
#include "controls/ui/div.h"

namespace WhApp::Page {

// A subject or shelf below the home page. It has a way back and its own title, and an empty footer.
struct Shelf {
    std::string title;       // a text id
    std::string background;  // empty: the home page's
};

class HomeTilesViewBlock : public ViewBlock {
public:
    explicit HomeTilesViewBlock(std::optional<Shelf> shelf = {}) : shelf_(std::move(shelf)) {}
    Node* render(const ViewData& data) override;
    static Node* createMoreAppsButton();  // swinging
    static Node* createTheBigPlayButton();

protected:
    virtual div* createPageFooter();
    virtual void navigateToUriCallback(std::string_view uri);

private:
    Node* createBackground();
    div* createPageHeader();
    div* createPageTitle();
    div* createShelfTitle() const;
    static Node* createBackButton();
    static void addMoreAppsButton(div* footer);
    static void animateBgChromeObjects(const Node* background);
    static void animateQuizTimeButton(Node* button);
    static void animateMoreAppsButton(Node* button);

    std::optional<Shelf> shelf_;
};

}  // namespace WhApp::Page
