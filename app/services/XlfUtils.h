// Reads the XML layout that the configuration, the texts, the sounds and the ads share.
#pragma once

#include "common/WhApp.h"

namespace tinyxml2 {
class XMLElement;
class XMLNode;
}  // namespace tinyxml2

namespace WhApp::Common {

class XlfUtils {
public:
    static std::string getXlfNodeStringValue(const tinyxml2::XMLElement* parent, const char* child,
                                             const std::string& otherwise = {});
    static int getXlfNodeIntValue(const tinyxml2::XMLElement* parent, const char* child, int otherwise = 0);
    // Follows the first child of each name in turn; null as soon as one is missing.
    static const tinyxml2::XMLElement* find(const tinyxml2::XMLNode* root, std::initializer_list<const char*> path);
};

}  // namespace WhApp::Common
