// Fetches a cluster file and shows it.
#pragma once

#include "common/Promise.h"
#include "controls/ui/ControllerBase.h"

namespace WhApp::Services {
class JsonDictionary;
struct Query;
}  // namespace WhApp::Services

namespace WhApp::Controls {

class ModelBase {
public:
    // Reads a cluster file. The components of all its blocks go into one block, of the last block's type.
    static ClusterDataSchema processClusterDataSchema(const JsonDictionary& json);
    // A shipped file with the copy that the resource server may have of it for this kind of user.
    static Query queryWithServerCopy(const std::string& localPath);
};

class ClusterControl : public ControllerBase {
public:
    ClusterControl();
    Node* fetchAndRender(const ClusterConfigSchema& config);
};

}  // namespace WhApp::Controls
