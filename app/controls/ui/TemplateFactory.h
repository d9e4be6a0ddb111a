// Makes the node of one component, by the name of its template.
#pragma once

#include "schema/PageSchema.h"

namespace WhApp::Controls {

class TemplateFactory {
public:
    static Node* Load(const IUIComponentData& component);  // null for a template that nobody draws
    static Node* Load_ClusterWrapperTemplate(const ClusterConfigSchema& cluster);
};

}  // namespace WhApp::Controls
