#include "services/XlfUtils.h"

#include <tinyxml2.h>
#include <cstdlib>

namespace WhApp::Common {

std::string XlfUtils::getXlfNodeStringValue(const tinyxml2::XMLElement* parent, const char* child,
                                            const std::string& otherwise) {
    const auto* element = parent ? parent->FirstChildElement(child) : nullptr;
    const char* text = element ? element->GetText() : nullptr;
    return text ? text : otherwise;
}
int XlfUtils::getXlfNodeIntValue(const tinyxml2::XMLElement* parent, const char* child, int otherwise) {
    const std::string text = getXlfNodeStringValue(parent, child);
    return text.empty() ? otherwise : std::atoi(text.c_str());
}
const tinyxml2::XMLElement* XlfUtils::find(const tinyxml2::XMLNode* root, std::initializer_list<const char*> path) {
    const tinyxml2::XMLElement* element = nullptr;
    for (const char* name : path) {
        element = root ? root->FirstChildElement(name) : nullptr;
        root = element;
    }
    return element;
}

}  // namespace WhApp::Common
