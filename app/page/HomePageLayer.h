// The layer on which a page that is described by data is shown, above all the app's home page.
#pragma once

#include "common/BaseLayer.h"
#include "controls/ui/ControllerBase.h"
#include "platform/WhAd.h"

namespace WhApp::Page {

class HomePageLayer : public BaseLayer {
public:
    // Picks the page's controller by the URI. A page without a file is empty.
    bool load(const std::string& uri) override;
    void dispose() override;
    void onEnter() override;

    void createPanelAd();
    void showPanelAd() { panelAd_.show(); }
    void disposePanelAd() { panelAd_.dispose(); }

private:
    std::unique_ptr<ControllerBase> controller_;
    AdSlot panelAd_;
};

}  // namespace WhApp::Page
