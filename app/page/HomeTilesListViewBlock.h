// The home page's strip of quiz and activity tiles. It shows where the child left it.
#pragma once

#include "controls/ui/ViewBlock.h"

namespace WhApp::Page {

class HomeTilesListViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
    void onEnter() override;

protected:
    // `index` chooses the tile's mask; -1 for none.
    virtual Widget* createTileWidget(const SmallTileTemplateV2Schema& tile, int index);
    virtual Widget* createSkillBasedTileWidget(const std::vector<Widget*>& tiles, const std::string& skillType);
    // A tile whose asset pack may still have to come.
    void onDemandTileClickCallback(const std::string& uri, Node* tile);
    void rateingDialogCallBack();  // asks grown-ups what they think of the app, when it is time

private:
    void fill(const ListViewData& data);
    void addScrollButtons(Node* container, float step);
    void addCaption(Node* button, const SmallTileTemplateV2Schema& tile, float& captionHeight);

    Ref<ListView> list_;
    std::vector<std::string> tileNames_;  // of each item
};

}  // namespace WhApp::Page
