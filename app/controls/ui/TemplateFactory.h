// Makes the node of one component, by the name of its template.
#pragma once

#include "controls/ui/ViewBlock.h"

namespace WhApp::Controls {

class TemplateFactory {
public:
    // Null, and a log line, for a template that nobody draws and for a record of another template.
    static Node* Load(const IUIComponentData& component);

    // Each of these needs the record of its own template.
    static Node* Load_ClusterWrapperTemplate(const IUIComponentData& component);
    static Node* Load_AdTile300x250Template(const IUIComponentData& component);  // keeps the room free
    static Node* Load_WideHeaderTemplate(const IUIComponentData& component);
    // --- pictures with a title
    static Node* Load_SmallTileTemplateV2(const IUIComponentData& component);
    static Node* Load_LargeImgTileTemplate(const IUIComponentData& component);
    static Node* Load_HomePageModuletileV2(const IUIComponentData& component);
    static Node* Load_MoreButtonTileTemplateV5(const IUIComponentData& component);
    static Node* Load_AbsolutePositionTemplate(const IUIComponentData& component);
    // --- the tiles of charts
    static Node* Load_GenericChartTemplate(const IUIComponentData& component);
    static Node* Load_AlphabetChartTemplate(const IUIComponentData& component);
    static Node* Load_NumberChartTemplate(const IUIComponentData& component);
    // --- cards, whose parts are tapped
    static Node* Load_NumbersBigObjectTemplate(const IUIComponentData& component);
    static Node* Load_AlphabetBigObjectTemplate(const IUIComponentData& component);

    static Sprite* getTitle(std::string_view text, Size size);  // a band along the foot of a tile of this size
    static void Add_Vertical_Title(Sprite* image, std::string_view titleId);  // beside the image, on its parent
};

// A picture with its caption on a strip.
class imageTileView : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

}  // namespace WhApp::Controls
