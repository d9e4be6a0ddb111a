// A strip of tiles that scrolls sideways and shows where the child left it. This is the plain one; the themed
// ones beside it (a train, a submarine ...) bring their settings, their tile and what stands around the tiles.
// A cluster file chooses one by its block's type.
#pragma once

#include "controls/ui/ViewBlock.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizManager.h"

namespace WhApp::Controls {
class WhButton;
}

namespace WhApp::Page {

struct TileListSettings {
    float height = 185.25f;
    float margin = 10;            // between two items
    float raised = 0;             // above the middle of the page
    float unscrolledPercent = 0;  // below 0, the strip's beginning stands a little inside the screen
    float promotionHeight = 0;    // 0: no promotion tiles
    // A plain list: no bounce, buttons to scroll, skill groups, masks and reports of its tiles, no rating question.
    bool isPlain = false;
    bool waitsForPacks = false;  // a tile's asset pack may still have to come
    ListView::Gravity gravity = ListView::Gravity::Start;
};

class HomeTilesListViewBlock : public ViewBlock {
public:
    using Tile = SmallTileTemplateV2Schema;
    static constexpr int InSkillGroup = -1;  // in place of a tile's index

    HomeTilesListViewBlock();
    Node* render(const ViewData& data) override;
    void onEnter() override;

protected:
    explicit HomeTilesListViewBlock(TileListSettings settings) : settings_(settings) {}

    // --- what a theme brings
    // `index` counts all components before the tile. Null leaves the tile out.
    virtual Widget* createTileWidget(const Tile& tile, int index);
    virtual Widget* createFront() { return nullptr; }  // before the tiles, and after them; not in an empty list
    virtual Widget* createBack() { return nullptr; }
    virtual void decorate();  // when the strip stands
    // Marks a tile whose pack is on its way, by a node with the pack's name as its selector.
    virtual void showDownload(const std::string& pack, Node* tile);

    // --- what it builds with
    WhButton* createTileButton(const Tile& tile);
    static Layout* createItem(Size size);
    static Sprite* addPicture(Node* parent, std::string_view path, Point place, int z);
    // An item as large as its picture, which is moved by `shift` to join its neighbour. Answers the picture.
    static Sprite* addEndPicture(Widget* item, std::string_view path, Point shift);
    // The caption at the button's foot, and above it the stars of a quiz that can earn some.
    static void addCaptionAndStars(Node* button, const Tile& tile, StarTypes type, bool isPlainList = false);
    static void addMask(Node* button, int index);
    void addScrollButtons(Point middle, float tileWidth);
    ListView* list() const { return list_; }
    bool showsSkillGroups() const { return showsSkillGroups_; }

    // Another app's advertisement, for a component that is no tile. Null leaves it out.
    static Widget* createPromoTileWidget(const Tile& tile, float height);
    static Widget* createSkillBasedTileWidget(const std::vector<Widget*>& tiles, const std::string& skillType);
    void onTileSelect();  // remembers where the strip stands
    void onDemandTileClickCallback(const std::string& uri, Node* tile);
    void rateingDialogCallBack();  // asks grown-ups what they think of the app, when it is time

private:
    void fill(const ListViewData& data);
    Widget* createComponent(const IUIComponentData& component, int index);
    static float addCaption(Node* button, const Tile& tile, bool isPlainList);  // answers its height

    TileListSettings settings_;
    Ref<ListView> list_;
    std::string pageId_;
    bool showsSkillGroups_ = false;
};

// Makes a list known under the type that cluster files call it by.
template <class List>
struct TileListRow : PageRow {
    explicit TileListRow(const std::string& type)
        : PageRow("VaveZoz." + type, [](const std::string&) { return make<List>(); }) {}
};

}  // namespace WhApp::Page
