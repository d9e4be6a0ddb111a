// Tile lists that are submarines, with a tile in each porthole: a low one with one row, a yellow one with two.
#include "common/AppManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/LoadingNode.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "kit/Pictures.h"
#include "page/HomeTilesViewBlock.h"
#include "page/lists/HomeTilesListViewBlock.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Page {

namespace {

// Both end with a slash, as file names are joined on directly. The yellow submarine also takes its
// ping and its glass from Low.
const std::string Low = "common/scenes/scene215/", Yellow = "common/scenes/scene226/";

class Submarine : public HomeTilesListViewBlock {
public:
    using HomeTilesListViewBlock::HomeTilesListViewBlock;

    void loadBubbleParticals() {
        Particles* bubbles = Particles::snow(50);
        bubbles->setTexture("common/chrome/bubble.png");
        bubbles->settings.life = {10, 5};
        bubbles->settings.speed = {20, 20};
        bubbles->settings.rate = 0;
        bubbles->settings.gravity = {};
        bubbles->setPosition(Utilities::getVisibleSize().width / 2, Utilities::getVisibleSize().height);
        add(bubbles, Topmost);
    }

protected:
    void decorate() override {}

    static Sprite* createPing() {
        Sprite* ping = Utilities::createSprite(Low + "ping_1.png");
        ping->run(forever(animate(Utilities::numberedFrames(Low + "ping_{0}.png", 1, 3), 0.75f)));
        return ping;
    }

    // Glints once. `foot` is the middle of its lower edge.
    static void addGlass(Node* item, Point foot, float scale) {
        Sprite* glass = addPicture(item, Low + "glass_window_1.png", foot, 2);
        glass->setAnchor(0.5f, 0);
        glass->setScale(scale);
        glass->run(animate(Utilities::numberedFrames(Low + "glass_window_{0}.png", 1, 5), 0.2f));
    }

    static Widget* createStern(const std::string& folder, const std::string& picture, Point shift) {
        Layout* item = Layout::create();
        Sprite* stern = addEndPicture(item, folder + picture, shift);
        Sprite* fan = addPicture(stern, folder + "fan_1.png", shareOf(stern, 0.93f, 0.5f), 0);
        // The frames run up to 5 and back to 2, so that the loop joins without showing frame 1 or
        // 5 twice in a row.
        fan->run(forever(animate(Utilities::numberedFrames(folder + "fan_{0}.png", {1, 2, 3, 4, 5, 4, 3, 2}), 0.1f)));
        return item;
    }
};

// Where the app has two sets of tiles, the two children in its bow switch between them.
class HomeTilesListViewBlockV2 : public Submarine {
public:
    HomeTilesListViewBlockV2()
        : Submarine({.margin = 20,
                     .raised = -45,
                     .unscrolledPercent = -15,
                     .promotionHeight = std::trunc(Utilities::getSpriteDimensions(Low + "submarine_front.png").height),
                     .waitsForPacks = true}) {}

private:
    // Shared by the button and the download mark, so that the two move together when the
    // porthole's place changes.
    static constexpr Point PortholeShift{-2.3f, -30};

    Widget* createFront() override {
        Layout* item = Layout::create();
        Sprite* bow = addEndPicture(item, Low + "submarine_front.png", {9, 0});
        addOption(bow, createPing(), 1, 0.7f);
        addOption(bow, Utilities::createSprite(Low + "char2.png"), 2, 0.3f);
        Sprite* periscope = addPicture(bow, Low + "periscope.png", {}, -1);
        // Starts at the bow's upper right corner and goes on by a quarter of the periscope's width
        // and 0.45 of its height. A bow of 200 by 100 and a periscope of 40 by 60 give (210, 127).
        periscope->setPosition(shareOf(bow, 1, 1) + shareOf(periscope, 0.25f, 0.45f));
        return item;
    }

    static void addOption(Node* bow, Sprite* child, int option, float height) {
        // The div has the picture's size, so the touch area is as large as the picture. The
        // handler below holds its own copy of `option`, as it runs after this method has returned.
        div* box = div::create(child->contentSize());
        box->addChildInCenter(child);
        box->setPosition(shareOf(bow, 0.5f, height));
        box->setDivTouchEffect(DivTouchEffect::TouchBegin);
        box->onClick([option] { chooseOption(option); });
        DomUtils::setSelector(box, "kidNode" + Utilities::itos(option));
        bow->add(box);
    }

    // The option has to be stored before the homepage is opened again, since createTileWidget
    // compares the tiles with it when the new list is built. The stack is cleared in between,
    // which drops the pages built with the earlier choice. With the toggle off, a tap does
    // nothing.
    static void chooseOption(int option) {
        if (!config()->isLayoutToggleEnabledOnHomepage()) return;
        AppManager::get()->homeLayoutToggle = option;
        AppManager::get()->getPlatformInterop()->sendFBAEvent(
            "HomepageLayoutToggleButtonClicked", {{"context", "onOption1Clicked_" + Utilities::itos(option)}});
        Navigator::navStack().clear();
        Navigator::navigateToUri(config()->getHomePageUri());
    }

    Widget* createTileWidget(const Tile& tile, int) override {
        // With the toggle on, a tile of the other set yields no widget: after option 2 was chosen,
        // a tile whose type is 1 returns null here. With the toggle off, the type is not looked
        // at.
        if (config()->isLayoutToggleEnabledOnHomepage() &&
            tile.homeListToggleViewType != AppManager::get()->homeLayoutToggle)
            return nullptr;
        WhButton* button = createTileButton(tile);
        Layout* item = createItem(button->contentSize());
        const Point middle = item->contentSize().center();
        button->setPosition(middle + PortholeShift);
        addGlass(item, {middle.x - 2, -63.5f}, 1);
        // From back to front: the body at -1, the button, the glass at 2.
        addPicture(item, Low + "submarin_body_tile.png", {middle.x, -65}, -1)->setAnchor(0.5f, 0);
        item->add(button);
        addCaptionAndStars(button, tile, StarTypes::Submarine);
        return item;
    }

    Widget* createBack() override { return createStern(Low, "submarine_back.png", {-9, 0}); }

    void showDownload(const std::string& pack, Node* tile) override {
        LoadingNode* loading = LoadingNode::create("common/tiles/tile_rounded_quillhaven/downloading.png");
        loading->setPosition(tile->contentSize().center() + PortholeShift);
        DomUtils::setSelector(loading, pack);
        tile->add(loading);
        // The mark is hidden, not removed, once the event named after its pack arrives: for a pack
        // "abc" that is "abc_DownLoaded".
        loading->on(pack + "_DownLoaded", [loading](void*) { loading->hide(); });
    }
};

// A tile of the lower row takes no room in the list: it hangs under the one before it.
class HomeTilesListViewBlockV8 : public Submarine {
public:
    HomeTilesListViewBlockV8() : Submarine({.raised = -5, .unscrolledPercent = -15}) {}

private:
    struct Row {
        float itemShare;  // of the tile's picture
        Point button, glass;
        float frameLeft, frameDown;  // in points, and in heights of the tile
    };
    // The tile is drawn at 0.8 of its picture but gets 0.9 of it as room, which leaves a tenth of
    // the picture's width free beside it.
    static constexpr Row Upper{0.9f, {-1.5f, -7}, {-1.5f, 31}, 1, 0.09f};
    // A share of 0 gives an item without size, so the offsets lead back to the left and down. For
    // a picture of 150 by 140 the scaled middle is (60, 56); the button goes to (-52.16, -159) and
    // the window frame to (-51.5, -212.92).
    static constexpr Row Lower{0, {-5.5f - 106.66f, -215}, {-111.5f, -176.5f}, 111.5f, 2.4011f};
    static constexpr float TileScale = 0.8f;

    Widget* createFront() override {
        const std::string picture = Yellow + "submarine_yellow_front.png";
        Layout* item = Layout::create();
        Sprite* bow = addEndPicture(item, picture, {7.5f, 0.035f * Utilities::getSpriteDimensions(picture).height});
        Sprite* ping = createPing();
        ping->setPosition(shareOf(bow, 0.5f, 0.66f));
        bow->add(ping);
        Sprite* periscope = addPicture(bow, Yellow + "submarine_yellow_periscope.png", {}, 1);
        periscope->setPosition(shareOf(bow, 1, 1) + shareOf(periscope, 0.16f, 0.33f));
        Node* moreApps = HomeTilesViewBlock::createMoreAppsButton();
        moreApps->setPosition(shareOf(bow, 0.5f, 0.33f));
        bow->add(moreApps);
        return item;
    }

    Widget* createTileWidget(const Tile& tile, int) override {
        // Reads the flag and flips it in one step, so the tiles go upper, lower, upper in the
        // order of the calls; the index plays no part. The flag is not set back: after an odd
        // number of tiles, the next call makes a lower one.
        const bool isUpper = std::exchange(isUpperNext_, !isUpperNext_);
        const Row& row = isUpper ? Upper : Lower;
        WhButton* button = createTileButton(tile);
        button->setScale(TileScale);
        const Size picture = button->contentSize();
        // The content size leaves the scale out, so the middle is scaled by hand; positions in the
        // item are measured in scaled points.
        const Point middle = picture.center() * TileScale;
        Layout* item = createItem({picture.width * row.itemShare, picture.height * row.itemShare});
        button->setPosition(middle + row.button);
        addGlass(item, Point{middle.x, -65} + row.glass, TileScale);
        // One body picture serves a pair of tiles, so the upper one brings it, and it lies behind
        // the window frame, the button and the glass.
        if (isUpper) addPicture(item, Yellow + "submarine_yellow_body_without_window.png", {middle.x, -18.5f}, -5);
        addPicture(item, Yellow + "submarine_yellow_window.png",
                   middle - Point{row.frameLeft, row.frameDown * picture.height * TileScale}, -2);
        item->add(button);
        // A tile may have no badge, and then nothing is added. The badge is a child of the button
        // and so shrinks with it.
        if (Node* stars = QuizManager::getInstance()->getQuizScoreBadge(tile.name, StarTypes::Submarine)) {
            stars->setPosition(middle.x - stars->contentSize().width / 2 + 12, 6.5f);
            button->add(stars, Topmost - 5);
        }
        return item;
    }

    Widget* createBack() override {
        // createStern puts the folder in front itself, so the name stays bare here and gets the
        // folder just for the size lookup. A picture 200 high is shifted up by 1.
        const std::string picture = "submarine_yellow_back.png";
        return createStern(Yellow, picture, {-15.5f, 0.005f * Utilities::getSpriteDimensions(Yellow + picture).height});
    }

    bool isUpperNext_ = true;
};

const TileListRow<HomeTilesListViewBlockV2> low{"HomeTilesListViewBlockV2"};
const TileListRow<HomeTilesListViewBlockV8> yellow{"HomeTilesListViewBlockV8"};

}  // namespace

}  // namespace WhApp::Page
