// The views of whole pages, and of the panel of clusters on them. Without a record each is an empty page.
#pragma once

#include "controls/ui/ViewBlock.h"

namespace WhApp::Controls {

// A white page with its title.
class PageView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// The clusters side by side.
class PanelView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// The clusters one below the other.
class VerticalPanelView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// The page's "bgImage", and its "bgAudio" over and over.
class RhymePageView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
    void onEnter() override;

private:
    std::string rhyme_;
};

class ChartPageView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

class ColorPageView : public ViewBlock {};

// A component for each cluster of a panel, in a list of this style class.
std::shared_ptr<ListViewData> listOfClusters(const ViewData& panel, std::string_view layout);

}  // namespace WhApp::Controls
