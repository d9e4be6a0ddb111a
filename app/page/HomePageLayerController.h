// Loads the home page's description and builds the page from it: a backdrop, and on it the home screen with
// the page's clusters.
#pragma once

#include "common/Promise.h"
#include "controls/ui/ControllerBase.h"
#include "page/HomeTilesViewBlock.h"

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Page {

class HomePageLayerController : public ControllerBase {
public:
    explicit HomePageLayerController(std::string pageId);
    ~HomePageLayerController() override;

    static std::unique_ptr<PageDataSchema> parsePageDataJson(const JsonDictionary& json);  // null without clusters
};

class HomePageLayerView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

class HomePageLayerPanelView : public ViewBlock {
public:
    explicit HomePageLayerPanelView(std::optional<Shelf> shelf = {}) : shelf_(std::move(shelf)) {}
    Node* render(const ViewData& data) override;

private:
    std::optional<Shelf> shelf_;
};

}  // namespace WhApp::Page
