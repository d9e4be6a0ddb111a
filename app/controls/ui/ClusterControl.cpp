/*
 * Fetches the view data behind a config's request URI and passes it to the inherited `render`,
 * which keeps the result as the root node.
 */
#include "controls/ui/ClusterControl.h"

#include "common/AppProfiler.h"

namespace WhApp::Controls {

bool ClusterControl::initialize() {
    view_ = make<ClusterViewBlock>();
    return true;
}

Node* ClusterControl::fetchAndRender(const ClusterConfigSchema& config) {
    auto* profiler = AppProfiler::getInstance();
    profiler->markS("ClusterControl::fetchAndRender");
    const Query query = Query::withServerCopy(config.requestUri, "viewBlocks");
    logDetail("QuizClusterJson path: " + query.serverPath);
    const ViewData cluster = model_.fetchData(query);
    // Only logged: the empty data still goes on to `render`, so there is no early return.
    if (!cluster) log("no cluster file " + config.requestUri);
    profiler->markS("ClusterControl::render");
    Node* node = render(cluster);
    profiler->markE("ClusterControl::render");
    profiler->markE("ClusterControl::fetchAndRender");
    return node;
}

}  // namespace WhApp::Controls
