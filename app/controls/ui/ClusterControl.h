// Fetches a cluster file and shows it.
#pragma once

#include "common/Promise.h"
#include "controls/ui/ControllerBase.h"

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Controls {

class ModelBase {
public:
    // Reads a cluster file. The components of all its blocks go into one block, of the last block's type.
    static ClusterDataSchema processClusterDataSchema(const JsonDictionary& json);
};

class ClusterControl : public ControllerBase {
public:
    ClusterControl();
    Node* fetchAndRender(const ClusterConfigSchema& config);
};

}  // namespace WhApp::Controls
