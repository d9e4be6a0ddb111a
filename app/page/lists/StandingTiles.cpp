// Tile lists whose tiles stand on soft shadows: one above a box of crayons, and one for large tiles.
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "page/lists/HomeTilesListViewBlock.h"

namespace WhApp::Page {

namespace {

class StandingTiles : public HomeTilesListViewBlock {
public:
    using HomeTilesListViewBlock::HomeTilesListViewBlock;

private:
    Widget* createTileWidget(const Tile& tile, int) override {
        // Four per cent of the screen's height: on a screen 400 points high the button's middle
        // drops by 16. The item is as large as the button, so the button's lower edge then lies at
        // -16, the height at which the shadow is placed.
        const float lowered = 0.04f * Utilities::getVisibleSize().height;
        WhButton* button = createTileButton(tile);
        Layout* item = createItem(button->contentSize());
        const Point middle = item->contentSize().center();
        button->setPosition(middle - Point{0, lowered});
        addPicture(item, "app/common/tile_shadow.png", {middle.x, -lowered}, -1);
        item->add(button);
        addCaptionAndStars(button, tile, StarTypes::App);
        return item;
    }
};

class HomeTilesListViewBlockV4 : public StandingTiles {
public:
    HomeTilesListViewBlockV4() : StandingTiles({.raised = -25, .promotionHeight = 185}) {}

private:
    void decorate() override {
        Sprite* light = Utilities::createSprite("app/common/ping_purple.png");
        div* row = div::create({Utilities::getVisibleSize().width, light->contentSize().height});
        row->setPadding(0, 0, 5, 0);
        row->addChildToRight(light);

        Sprite* crayon = Utilities::createSprite("app/common/crayon_single.png");
        row->addChildToBottom(crayon);
        // The bottom place is read before the crayon is raised, because the box is measured from
        // it too. With a place of (100, 20) and a box of 80 by 40, the box goes to (20, 30).
        const Point place = crayon->position();
        crayon->setPosition(place + Point{0, crayon->contentSize().width / 8});
        DomUtils::pendulamEffect(crayon);
        Sprite* box = addPicture(row, "app/common/crayon_set.png", place, 0);
        box->setPosition(place + Point{-box->contentSize().width, box->contentSize().height / 4});

        // A seventh of the list's height below its lower edge: at a height of 140 the row's y is
        // -20.
        row->setPosition(contentSize().width / 2, -contentSize().height / 7);
        add(row);
    }
};

class HomeTilesListViewBlockV5 : public StandingTiles {
public:
    HomeTilesListViewBlockV5() : StandingTiles({.height = 165.83f, .margin = 15, .promotionHeight = 165}) {}

private:
    Widget* createFront() override {
        // The item has no size of its own: the picture hangs on its origin and reaches to the
        // right, with a quarter of its height below.
        Layout* item = createItem({});
        addPicture(item, "app/common/ping_green.png", {}, 1)->setAnchor(0, 0.25f);
        return item;
    }
    void decorate() override {}
};

const TileListRow<HomeTilesListViewBlockV4> crayons{"HomeTilesListViewBlockV4"};
const TileListRow<HomeTilesListViewBlockV5> large{"HomeTilesListViewBlockV5"};

}  // namespace

}  // namespace WhApp::Page
