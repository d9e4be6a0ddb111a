// Fetches a cluster file and shows it.
#pragma once

#include "controls/ui/ControllerBase.h"
#include "controls/ui/Models.h"

namespace WhApp::Controls {

class ClusterControl final : public ControllerBase {
public:
    ClusterControl() { initialize(); }
    bool initialize() override;
    Node* fetchAndRender(const ClusterConfigSchema& config);  // without a file: a node of size zero

private:
    ClusterModelBase model_;
};

}  // namespace WhApp::Controls
