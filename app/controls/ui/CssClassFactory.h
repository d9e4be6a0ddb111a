// Named style classes: the sizes, margins and places of tiles and tables, worked out from the screen.
#pragma once

#include "schema/PageSchema.h"

namespace WhApp::Controls {

// What a template leaves on the node that it builds.
struct UINodeData {
    static constexpr std::string_view Key = "UINodeData";
    IUIComponentData component;
    std::map<std::string, std::string> properties = {};

    static void attach(Node* node, IUIComponentData component);
    static UINodeData* of(const Node* node);  // null for a node without one
};

struct CssClass {
    int height = 0, width = 0;
    int marginRight = 0, marginLeft = 0, marginTop = 0, marginBottom = 0;  // of a cell in a horizontal table
    int offsetY = 0, offsetX = 0;                                          // where a table stands

    Size size() const { return {float(width), float(height)}; }
    Point offset() const { return {float(offsetX), float(offsetY)}; }
};

class CssClassFactory {
public:
    static CssClass GetCssClass(std::string_view name);  // zeros for an unknown name
    static std::optional<CssClass> GetCssClass(const Node* node);
    // In place of an earlier class. Only for a node that carries `UINodeData`.
    static void addClass(Node* node, std::string_view name);
};

}  // namespace WhApp::Controls
