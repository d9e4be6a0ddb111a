// Builds a page, or a part of one, from its content file. The page exists when the constructor returns.
#pragma once

#include "controls/ui/ViewBlock.h"

namespace WhApp::Controls {

class ControllerBase {
public:
    virtual ~ControllerBase() = default;
    ControllerBase() = default;
    ControllerBase(const ControllerBase&) = delete;
    ControllerBase& operator=(const ControllerBase&) = delete;

    virtual bool initialize() { return true; }  // makes the view; a page's controller also fetches and renders
    Node* getRoot() const { return root_; }     // null when there is nothing to show
    virtual Node* render(const ViewData& data) { return root_ = view_ ? view_->render(data) : nullptr; }

    // For a controller whose page comes later. None of those here needs them.
    virtual bool fetchAndRenderAsync() { return true; }
    virtual bool fetchAsync() { return true; }
    virtual bool renderAsync() { return true; }

protected:
    Ref<ViewBlock> view_;
    Ref<Node> root_;
};

}  // namespace WhApp::Controls
