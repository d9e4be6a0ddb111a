// The layer on which a page that is described by data is shown, above all the app's home page.
#pragma once

#include "common/BaseLayer.h"
#include "controls/ui/ControllerBase.h"

namespace WhApp::Common {
class WhAd;
}

namespace WhApp::Page {

class HomePageLayer : public BaseLayer {
public:
    // Picks the page's controller by the URI. A page without a file is empty.
    bool load(const std::string& uri) override;
    void dispose() override;
    void onEnter() override;

    void createPanelAd();
    void showPanelAd();
    void disposePanelAd();

private:
    std::unique_ptr<ControllerBase> controller_;
    Ref<WhAd> panelAd_;
};

}  // namespace WhApp::Page
