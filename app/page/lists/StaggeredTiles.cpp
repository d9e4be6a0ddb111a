// Tile lists that zigzag: the tiles stand low and high in turn, and their pictures may move.
#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "page/lists/HomeTilesListViewBlock.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Page {

namespace {

struct Stagger {
    float rows;  // the list's height, in heights of a row
    float lowered;
    float lowTileRaised;
    bool alwaysHasPicture;  // a sprite over the button's face, also on a tile that doesn't move
};

class StaggeredTiles : public HomeTilesListViewBlock {
public:
    explicit StaggeredTiles(Stagger stagger)
        : HomeTilesListViewBlock({.height = stagger.rows * rowHeight(),
                                  .margin = config()->isSkillBasedHomepage() ? 4.f : 0.f,
                                  .raised = -stagger.lowered,
                                  .promotionHeight = std::trunc(rowHeight()),
                                  .isPlain = true}),
          stagger_(stagger) {}

private:
    static constexpr float TileWidth = 146.25f, SkillTileWidth = 110;
    static constexpr float HeightOnPage = 185;  // between the page's header and footer

    static float rowHeight() { return config()->isSkillBasedHomepage() ? 261 : 148.33f; }
    float tileWidth() const { return showsSkillGroups() ? SkillTileWidth : TileWidth; }

    Widget* createTileWidget(const Tile& tile, int index) override {
        WhButton* button = createTileButton(tile);
        const Size size = button->contentSize();
        Layout* item =
            createItem({tileWidth() / 2.2f, showsSkillGroups() ? rowHeight() : list()->contentSize().height});
        const bool isHigh = index % 2 != 0;
        button->setPosition(size.width / 4 + 50,
                            isHigh ? size.height * 4 / 3 : size.height / 2 + stagger_.lowTileRaised);
        item->add(button);
        if (tile.isAnimationSupported || stagger_.alwaysHasPicture) {
            Sprite* picture = addPicture(button, tile.image, size.center(), stagger_.alwaysHasPicture ? 0 : Topmost);
            if (tile.isAnimationSupported && !tile.animationFrames.empty())
                picture->run(forever(Utilities::createAnimateFromFrameList(tile.animationFrames, size,
                                                                           tile.animationFrameRate, 1, false)));
        }
        addMask(button, index);
        return item;
    }

    void decorate() override {
        list()->append(createItem({tileWidth() / 1.4f, rowHeight()}));  // for the last tile, which overhangs its item
        addScrollButtons({contentSize().width / 2, 0}, tileWidth());
        // Centred with its whole height, the list would push its buttons off the screen.
        if (!config()->isSkillBasedHomepage()) setContentSize({contentSize().width, HeightOnPage});
    }

    Stagger stagger_;
};

struct HomeTilesListViewBlockV9 : StaggeredTiles {
    HomeTilesListViewBlockV9()
        : StaggeredTiles({.rows = 1.8f, .lowered = 36, .lowTileRaised = 10, .alwaysHasPicture = false}) {}
};
struct HomeTilesListViewBlockV10 : StaggeredTiles {
    HomeTilesListViewBlockV10()
        : StaggeredTiles({.rows = 2, .lowered = 16, .lowTileRaised = 0, .alwaysHasPicture = true}) {}
};

const TileListRow<HomeTilesListViewBlockV9> low{"HomeTilesListViewBlockV9"};
const TileListRow<HomeTilesListViewBlockV10> tall{"HomeTilesListViewBlockV10"};

}  // namespace

}  // namespace WhApp::Page
