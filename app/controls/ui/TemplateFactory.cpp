#include "controls/ui/TemplateFactory.h"

#include "controls/ui/ClusterControl.h"
#include "controls/ui/div.h"

namespace WhApp::Controls {

Node* TemplateFactory::Load(const IUIComponentData& component) {
    if (component.templateName == "ClusterWrapperTemplate")
        if (auto* cluster = dynamic_cast<const ClusterConfigSchema*>(component.templateData.get()))
            return Load_ClusterWrapperTemplate(*cluster);
    return nullptr;
}

Node* TemplateFactory::Load_ClusterWrapperTemplate(const ClusterConfigSchema& cluster) {
    Node* node = ClusterControl().fetchAndRender(cluster);
    div* wrapper = div::create(node->contentSize());
    wrapper->add(node);
    return wrapper;
}

}  // namespace WhApp::Controls
