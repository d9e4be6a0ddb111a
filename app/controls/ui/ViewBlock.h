// Draws one record. Every view of a page that is described by data is a `ViewBlock`.
#pragma once

#include "schema/PageSchema.h"

namespace WhApp::Controls {

class ViewBlock : public ColorLayer {
public:
    // Answers the node that shows the record, as a rule this one. A record of another kind shows nothing.
    virtual Node* render(const ViewData& data);
};

// Lays out the view blocks of a cluster file, each by the kind that its type names.
class ClusterViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

}  // namespace WhApp::Controls
